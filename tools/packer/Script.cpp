/*
 * Reads the source language: lines nested by indentation, each cut into words and options, and the
 * sums in them. readLines builds the tree; expandBraces makes several lines out of one whose first
 * word lists choices, fillIn puts values for $names into text, and evaluate works out a sum with
 * the names it is given. Words stay text until then, so a sum may use names that get their values
 * only later. Errors go through Line::fault, which needs the line's file and number.
 */
#include "Script.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <cstdlib>
#include <functional>
#include <random>
#include <sstream>

#include "Maker.h"

namespace packer {

void Line::fault(const std::string& what) const { throw Fault(*file, number, what); }

namespace {

// Cuts one line into words and options.
class WordReader {
public:
    WordReader(Line& line) : _line(line), _text(line.text) {}

    void read() {
        while (_skipSpaces()) _readWord();
    }

private:
    bool _skipSpaces() {
        while (_at < _text.size() && std::isspace(static_cast<unsigned char>(_text[_at]))) ++_at;
        // A # opens a comment only before a space or at the end, so that "#ff8800" remains a word.
        const bool comment = _at < _text.size() && _text[_at] == '#' && (_at + 1 == _text.size() || _text[_at + 1] == ' ');
        return _at < _text.size() && !comment;
    }

    void _readWord() {
        std::string word;
        size_t equals = std::string::npos;
        while (_at < _text.size() && !std::isspace(static_cast<unsigned char>(_text[_at]))) {
            if (_text[_at] == '"') {
                word += _readQuoted();
                continue;
            }
            // Only the first = outside quotes parts name and value: on="old = grey" becomes the
            // option on with the value old = grey, while "a=b" in quotes stays a word.
            if (_text[_at] == '=' && equals == std::string::npos && !word.empty()) equals = word.size();
            word += _text[_at++];
        }
        if (equals == std::string::npos) {
            _line.words.push_back(word);
        } else {
            _line.options[word.substr(0, equals)] = word.substr(equals + 1);
        }
    }

    std::string _readQuoted() {
        const size_t end = _text.find('"', _at + 1);
        if (end == std::string::npos) _line.fault("a \" without its partner");
        const std::string inside = _text.substr(_at + 1, end - _at - 1);
        _at = end + 1;
        return inside;
    }

    Line& _line;
    const std::string& _text;
    size_t _at = 0;
};

// A sum by recursive descent.
class SumReader {
public:
    SumReader(const std::string& sum, const Names& names, const Line& line) : _sum(sum), _names(names), _line(line) {}

    double read() {
        const double value = _readTerms();
        // Whatever is left over makes the sum invalid, like the px in "12px".
        if (_at != _sum.size()) _refuse();
        return value;
    }

private:
    [[noreturn]] void _refuse() { _line.fault("\"" + _sum + "\" is no number"); }
    bool _take(char sign) {
        if (_at >= _sum.size() || _sum[_at] != sign) return false;
        ++_at;
        return true;
    }

    // Products are read first, so * / % bind tighter than + and -; the loop goes from left to
    // right, so 10-4-3 gives 3.
    double _readTerms() {
        double value = _readFactors();
        while (true) {
            if (_take('+')) value += _readFactors();
            else if (_take('-')) value -= _readFactors();
            else return value;
        }
    }

    double _readFactors() {
        double value = _readOne();
        while (true) {
            if (_take('*')) value *= _readOne();
            else if (_take('/')) value /= _readOne();
            else if (_take('%')) value = std::fmod(value, _readOne());
            else return value;
        }
    }

    double _readOne() {
        if (_take('-')) return -_readOne();
        if (_take('(')) {
            const double value = _readTerms();
            if (!_take(')')) _refuse();
            return value;
        }
        // Letters are tried first, since strtod would read inf or nan as numbers.
        if (_at < _sum.size() && std::isalpha(static_cast<unsigned char>(_sum[_at]))) return _readName();
        const char* begin = _sum.c_str() + _at;
        char* end = nullptr;
        const double value = std::strtod(begin, &end);
        if (end == begin) _refuse();
        _at += end - begin;
        return value;
    }

    double _readName() {
        std::string name;
        while (_at < _sum.size() && std::isalnum(static_cast<unsigned char>(_sum[_at]))) name += _sum[_at++];
        if (_take('(')) {
            const double first = _readTerms();
            if (!_take(',')) _refuse();
            const double second = _readTerms();
            if (!_take(')')) _refuse();
            if (name == "min") return std::min(first, second);
            if (name == "max") return std::max(first, second);
            if (name == "random") return first + (second - first) * _chance();
        }
        const auto found = _names.find(name);
        if (found == _names.end()) _refuse();
        // A value is a sum of its own and is worked out before use: with w = 100+20, w/2 gives 60,
        // where pasting the text would give 110.
        return evaluate(found->second, _names, _line);
    }

    // 0 to 1: always the same for one place in the source and one round of "repeat"; a block called twice varies by its `seed`.
    double _chance() const {
        // _at tells two calls of random in the same sum apart.
        size_t seed = std::hash<std::string>()(_sum) + 31 * _line.number + _at;
        for (const char* name : {"i", "j", "x", "seed"}) {
            const auto round = _names.find(name);
            if (round != _names.end()) seed = seed * 1000003 + std::hash<std::string>()(round->second);
        }
        // The remainder runs from 0 to 10006, so both ends can come up.
        return static_cast<double>(std::minstd_rand(static_cast<unsigned>(seed ^ seed >> 32))() % 10007) / 10006;
    }

    const std::string& _sum;
    const Names& _names;
    const Line& _line;
    size_t _at = 0;
};

void replaceBraces(std::vector<Line>& lines, const Names& chosen) {
    const auto replace = [&chosen](std::string& text) {
        for (const auto& [name, value] : chosen) {
            // Goes on behind the inserted value, so that a $ in it is not replaced again by the
            // same name.
            for (size_t at = text.find("$" + name); at != std::string::npos; at = text.find("$" + name, at + value.size())) {
                text.replace(at, name.size() + 1, value);
            }
        }
    };
    for (Line& line : lines) {
        replace(line.text);
        for (std::string& word : line.words) replace(word);
        for (auto& option : line.options) replace(option.second);
        replaceBraces(line.lines, chosen);
    }
}

// Splits at the first pair of braces and calls itself for the rest: "owl{A,B}{1,2}" gives owlA1,
// owlA2, owlB1 and owlB2. The choices reach the lines below as $1 and $2. `chosen` is a copy, so
// that the branches do not mix.
void expand(const Line& line, const std::string& name, Names chosen, std::vector<Line>& into) {
    const size_t open = name.find('{');
    if (open == std::string::npos) {
        into.push_back(line);
        into.back().words[0] = name;
        replaceBraces(into.back().lines, chosen);
        return;
    }
    const size_t close = name.find('}', open);
    if (close == std::string::npos) line.fault("a { without its partner");
    // Taken before the loop, because `chosen` grows with the first choice while all choices of one
    // pair share the number.
    const std::string number = std::to_string(chosen.size() + 1);
    for (const std::string& choice : split(name.substr(open + 1, close - open - 1))) {
        chosen[number] = choice;
        expand(line, name.substr(0, open) + choice + name.substr(close + 1), chosen, into);
    }
}

}  // namespace

std::vector<std::string> linesOf(const std::string& text) {
    std::vector<std::string> lines;
    std::istringstream stream(text);
    for (std::string line; std::getline(stream, line);) {
        if (!line.empty() && line.back() == '\r') line.pop_back();
        lines.push_back(line);
    }
    return lines;
}

std::vector<std::string> split(const std::string& list) {
    std::vector<std::string> parts = {""};
    int open = 0;
    for (const char letter : list) {
        open += letter == '(' ? 1 : letter == ')' ? -1 : 0;
        // Commas in brackets belong to a call: "1,max(2,3)" gives two parts. An empty list gives
        // one empty part.
        if (letter == ',' && open <= 0) parts.emplace_back();
        else parts.back() += letter;
    }
    return parts;
}

std::vector<Line> readLines(const std::string& file, const std::string& text) {
    const auto name = std::make_shared<const std::string>(file);
    Line root;
    // Each entry counts one more than the indentation, so that the root with its 0 lies outside
    // every line.
    std::vector<std::pair<size_t, Line*>> open = {{0, &root}};  // the line that each indentation belongs to
    int number = 0;
    for (const std::string& content : linesOf(text)) {
        ++number;
        const size_t indentation = content.find_first_not_of(' ');
        if (indentation == std::string::npos || content.compare(indentation, 2, "# ") == 0 || content.substr(indentation) == "#") continue;
        Line line;
        line.file = name;
        line.number = number;
        line.text = content.substr(indentation);
        if (line.text[0] == '\t') line.fault("indent with spaces");
        // Lines that start with < keep only their text, since quotes and = in them are not ours to
        // read.
        if (line.text[0] != '<') WordReader(line).read();
        while (open.size() > 1 && open.back().first >= indentation + 1) open.pop_back();
        std::vector<Line>& siblings = open.back().second->lines;
        // This may move the lines already in the vector. No pointer to them is left in `open`,
        // because the loop above has dropped everything indented as far as this line or further.
        siblings.push_back(line);
        open.push_back({indentation + 1, &siblings.back()});
    }
    return root.lines;
}

std::vector<Line> expandBraces(const Line& line) {
    std::vector<Line> lines;
    if (!line.words.empty()) expand(line, line.words[0], {}, lines);
    return lines;
}

// Values go in as they are and are not searched for further names. A name runs as far as letters
// and digits do: $w2 asks for w2, not for w with a 2 behind it.
std::string fillIn(const std::string& text, const Names& names, const Line& line) {
    std::string filled;
    for (size_t at = 0; at < text.size();) {
        if (text[at] != '$') {
            filled += text[at++];
            continue;
        }
        std::string name;
        while (++at < text.size() && std::isalnum(static_cast<unsigned char>(text[at]))) name += text[at];
        const auto found = names.find(name);
        if (found == names.end()) line.fault("$" + name + " has no value here");
        filled += found->second;
    }
    return filled;
}

double evaluate(const std::string& sum, const Names& names, const Line& line) { return SumReader(sum, names, line).read(); }

}  // namespace packer
