#pragma once

#include <stdexcept>
#include <string>
#include <vector>

// A play that can't go on: what was asked for isn't there, or the line makes no sense.
class PlayFailed : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// One line of a play. Its words are read from left to right; a text in double quotes is one word.
class Step {
public:
    Step(int line, const std::string& text);

    int getLine() const { return _line; }
    const std::string& getText() const { return _text; }

    bool hasMore() const { return _next < _words.size(); }
    std::string word();     // fails when there is none
    float number();         // fails when the next word is none
    std::size_t ordinal();  // #2; fails when the next word is none
    bool isNext(const std::string& word) const;
    bool accept(const std::string& word);  // reads the word if it comes next
    void end() const;                      // fails when words are left

private:
    int _line;
    std::string _text;
    std::vector<std::string> _words;
    std::size_t _next = 0;
};

std::vector<Step> readScript(const std::string& path);
