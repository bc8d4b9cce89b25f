#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>

namespace vorlane::NativeLang {

enum TokenType {
    TT_MACRO_NAME,
    TT_ASSIGNMENT,
    TT_MACRO_CALL_START,
    TT_MACRO_CALL_ARG_SEP,
    TT_MACRO_CALL_END,
    TT_LITERAL,
    TT_VAR_ARGUMENT,
    TT_VAR_GLOBAL,
    TT_END_OF_STREAM,
};

struct Token {
    TokenType type = TT_END_OF_STREAM;
    bool isNumber = false;  // of a literal: a number, not a string
    std::string text;       // a name, the content of a string, the digits of a number
    uint32_t value = 0;     // of a number; of an argument its index, so 0 for $1
};

bool isName(const std::string& text);  // of a macro or a global: a to z, "_" and digits, which come later

// Cuts the text of a pack or of one expression into tokens. Every mistake is a ParseException with its line.
class Lexer {
public:
    explicit Lexer(const std::string& source);

    Token next(std::initializer_list<TokenType> expected);  // another kind of token is a mistake
    int getLine() const { return _line; }

private:
    bool _atEnd() const { return _position == _source.size(); }
    char _current() const { return _source[_position]; }
    void _skipSpace();
    Token _read();
    Token _readString();
    Token _readNumber();
    Token _readArgument();
    Token _readGlobal();
    Token _readName();
    std::string _collect(TokenType kind, bool (*belongs)(char), const char* ends);
    [[noreturn]] void _fail(const std::string& message) const;
    [[noreturn]] void _failInvalid(TokenType kind, const std::string& text) const;

    std::string _source;
    size_t _position = 0;
    int _line = 1;
};

}  // namespace vorlane::NativeLang
