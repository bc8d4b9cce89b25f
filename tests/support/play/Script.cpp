/*
 * Cuts the text of a play into steps: readScript makes a Step of a line, and its constructor
 * splits that into words once. Later reads move one shared position through the words, so their
 * order matters, and what doesn't fit throws PlayFailed.
 */
#include "support/play/Script.h"

#include <cctype>
#include <cstdlib>
#include <fstream>
#include <sstream>

namespace {

float parse(const std::string& text) {
    char* end;
    const float value = std::strtof(text.c_str(), &end);
    // An empty text needs its own test, as strtof then stops at the final zero just as after a
    // good number; "12x" stops at the x.
    if (text.empty() || *end) throw PlayFailed("\"" + text + "\" is no number");
    return value;
}

}  // namespace

Step::Step(int line, const std::string& text) : _line(line), _text(text) {
    std::istringstream rest(text);
    for (char c; rest >> std::ws && rest.get(c);) {
        const bool isComment = c == '#' && !std::isdigit(rest.peek());  // #2 is a word
        if (isComment) break;
        std::string word;
        // Without a closing quote the word runs to the end of the line; "" gives an empty word.
        if (c == '"') {
            std::getline(rest, word, '"');
        } else {
            rest.unget();
            rest >> word;
        }
        _words.push_back(word);
    }
}

std::string Step::word() {
    if (!hasMore()) throw PlayFailed("a word is missing");
    return _words[_next++];
}

float Step::number() { return parse(word()); }

std::size_t Step::ordinal() {
    const std::string text = word();
    if (text.empty() || text[0] != '#') throw PlayFailed("\"" + text + "\" is no #1, #2 ...");
    return static_cast<std::size_t>(parse(text.substr(1)));
}

bool Step::isNext(const std::string& expected) const { return hasMore() && _words[_next] == expected; }

bool Step::accept(const std::string& expected) {
    if (!isNext(expected)) return false;
    ++_next;
    return true;
}

void Step::end() const {
    if (hasMore()) throw PlayFailed("\"" + _words[_next] + "\" is too much");
}

std::vector<Step> readScript(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw PlayFailed("can't read " + path);
    std::vector<Step> steps;
    std::string text;
    for (int line = 1; std::getline(file, text); ++line) {
        Step step(line, text);
        // Lines without words give no step but are still counted, so getLine fits the file.
        if (step.hasMore()) steps.push_back(step);
    }
    return steps;
}
