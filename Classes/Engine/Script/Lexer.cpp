/*
 * Cuts source text into tokens on demand, each checked against the kinds that the parser can take
 * at that point. The constructor first blanks comment lines; after that, next skips white space,
 * chooses a reader by the first character and moves the position past the token. Names, numbers
 * and variables share one collector that also checks what follows them. A token can't be put back,
 * so the caller must name all the kinds it accepts in one call.
 */
#include "Script/Lexer.h"

#include "Script/DataType.h"

#include <algorithm>
#include <cstring>

namespace vorlane::NativeLang {

namespace {

const char* const kSpace = " \r\n\t\f\xA0";

const char* nameOf(TokenType type) {
    // Indexed by the type, so the order must be that of TokenType.
    static const char* const names[] = {
        "TT_MACRO_NAME", "TT_ASSIGNMENT",   "TT_MACRO_CALL_START", "TT_MACRO_CALL_ARG_SEP", "TT_MACRO_CALL_END",
        "TT_LITERAL",    "TT_VAR_ARGUMENT", "TT_VAR_GLOBAL",       "TT_END_OF_STREAM",
    };
    return names[type];
}

// strchr also finds the zero that ends the list, so a zero byte has to be ruled out first.
bool isOneOf(char c, const char* characters) { return c != '\0' && std::strchr(characters, c); }
bool isDigit(char c) { return c >= '0' && c <= '9'; }
bool isNameStart(char c) { return (c >= 'a' && c <= 'z') || c == '_'; }
bool isNameCharacter(char c) { return isNameStart(c) || isDigit(c); }

// Empties blank lines and comments, but keeps their line feeds, so that lines keep their numbers.
std::string withoutComments(const std::string& source) {
    std::string cleaned;
    cleaned.reserve(source.size());
    for (size_t start = 0; start < source.size();) {
        const size_t feed = source.find('\n', start);
        const size_t end = feed == std::string::npos ? source.size() : feed;
        // Line feeds count as space, so the search can run past this line or find nothing; the
        // minimum brings it back to the line's end.
        const size_t first = std::min(source.find_first_not_of(kSpace, start), end);
        const bool hasCode = first != end && source[first] != '#';
        if (hasCode) cleaned.append(source, start, end - start);
        if (!hasCode || feed != std::string::npos) cleaned += '\n';
        start = end + 1;
    }
    return cleaned;
}

}  // namespace

bool isName(const std::string& text) { return !text.empty() && isNameStart(text[0]) && std::all_of(text.begin(), text.end(), isNameCharacter); }

Lexer::Lexer(const std::string& source) : _source(withoutComments(source)) {}

Token Lexer::next(std::initializer_list<TokenType> expected) {
    Token token = _read();
    if (std::find(expected.begin(), expected.end(), token.type) != expected.end()) return token;

    std::string names;
    for (const TokenType type : expected) names += (names.empty() ? "" : ", ") + std::string(nameOf(type));
    _fail("unexpected token [" + std::string(nameOf(token.type)) + "], expected one of: [" + names + "]");
}

void Lexer::_skipSpace() {
    for (; !_atEnd() && isOneOf(_current(), kSpace); _position++) {
        if (_current() == '\n') _line++;
    }
}

Token Lexer::_read() {
    static const char punctuation[] = "(),:";
    static const TokenType types[] = {TT_MACRO_CALL_START, TT_MACRO_CALL_END, TT_MACRO_CALL_ARG_SEP, TT_ASSIGNMENT};

    _skipSpace();
    // An empty token is TT_END_OF_STREAM, and further reads give the same again.
    if (_atEnd()) return {};
    const char c = _current();
    if (isOneOf(c, punctuation)) {
        _position++;
        // Both lists run in parallel: the comma has index 2 and so becomes TT_MACRO_CALL_ARG_SEP.
        return {types[std::strchr(punctuation, c) - punctuation], false, "", 0};
    }
    if (c == '"' || c == '\'') return _readString();
    if (isDigit(c)) return _readNumber();
    if (c == '$') return _readArgument();
    if (c == '@') return _readGlobal();
    if (isNameStart(c)) return _readName();
    _fail("unexpected character doesn't match any expected language construct");
}

Token Lexer::_readString() {
    const char quote = _source[_position++];
    Token token{TT_LITERAL, false, "", 0};
    for (; !_atEnd() && _current() != quote; _position++) {
        if (isOneOf(_current(), "\r\n")) _fail("unexpected newline while parsing [TT_LITERAL]");
        // A backslash takes the next character as it is, so \n gives the letter n; one at the very
        // end breaks off and fails below.
        if (_current() == '\\' && ++_position == _source.size()) break;
        token.text += _current();
    }
    if (_atEnd()) _fail("unexpected end of stream while parsing [TT_LITERAL]");
    _position++;
    return token;
}

Token Lexer::_readNumber() {
    const std::string digits = _collect(TT_LITERAL, isDigit, ",)");
    uint64_t value = 0;
    for (const char digit : digits) {
        value = value * 10 + (digit - '0');
        // Checked after each digit, so the 64 bits can't overflow; 4294967295 passes, 4294967296
        // doesn't.
        if (value > UINT32_MAX) _failInvalid(TT_LITERAL, digits);
    }
    return {TT_LITERAL, true, digits, static_cast<uint32_t>(value)};
}

Token Lexer::_readArgument() {
    _position++;
    const std::string digits = _collect(TT_VAR_ARGUMENT, isDigit, ",)");
    // $1 to $999 are allowed, without leading zeros; $3 gets index 2. With three digits at most,
    // stoul can't overflow.
    if (digits.empty() || digits.size() > 3 || digits[0] == '0') _failInvalid(TT_VAR_ARGUMENT, digits);
    const uint32_t index = std::stoul(digits) - 1;
    return {TT_VAR_ARGUMENT, false, std::to_string(index), index};
}

Token Lexer::_readGlobal() {
    _position++;
    const std::string name = _collect(TT_VAR_GLOBAL, isNameCharacter, ":,)");
    // The collector also takes digits in front, so @9a gets this far and is refused here.
    if (!isName(name)) _failInvalid(TT_VAR_GLOBAL, name);
    return {TT_VAR_GLOBAL, false, name, 0};
}

Token Lexer::_readName() { return {TT_MACRO_NAME, false, _collect(TT_MACRO_NAME, isNameCharacter, ",:("), 0}; }

// Reads the characters that belong to a token; white space or one of `ends` must follow, or nothing.
std::string Lexer::_collect(TokenType kind, bool (*belongs)(char), const char* ends) {
    const size_t start = _position;
    while (!_atEnd() && belongs(_current())) _position++;
    // Without this, 12a would be read as the number 12 and the name a.
    if (!_atEnd() && !isOneOf(_current(), kSpace) && !isOneOf(_current(), ends)) {
        _fail("invalid character while parsing [" + std::string(nameOf(kind)) + "]");
    }
    return _source.substr(start, _position - start);
}

void Lexer::_fail(const std::string& message) const { throw ParseException(_line, message); }

void Lexer::_failInvalid(TokenType kind, const std::string& text) const { _fail("invalid [" + std::string(nameOf(kind)) + "]: [$" + text + "]"); }

}  // namespace vorlane::NativeLang
