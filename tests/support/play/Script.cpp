#include "support/play/Script.h"

#include <cctype>
#include <fstream>
#include <sstream>

Step::Step(int line, const std::string& text) : _line(line), _text(text) {
    std::istringstream rest(text);
    for (char c; rest >> std::ws && rest.get(c);) {
        const bool isComment = c == '#' && !std::isdigit(rest.peek());  // #2 is a word
        if (isComment) break;
        std::string word;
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

float Step::number() {
    const std::string text = word();
    std::size_t used = 0;
    try {
        const float value = std::stof(text, &used);
        if (used == text.size()) return value;
    } catch (const std::logic_error&) {
    }
    throw PlayFailed("\"" + text + "\" is no number");
}

bool Step::accept(const std::string& expected) {
    if (!hasMore() || _words[_next] != expected) return false;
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
        if (step.hasMore()) steps.push_back(step);
    }
    return steps;
}
