/*
 * Turns text with embedded expressions into plain text and keeps the globals and macros they refer
 * to. A template is cut at its braces, and each expression is lexed, parsed into nodes and
 * resolved, with the nodes asking back here for what they need. Macros of a pack go through the
 * same call parser but are stored unresolved. The call depth and the argument stack belong to the
 * evaluation in progress, so evaluate must not be entered again while one is running.
 */
#include "Script/Interpreter.h"

#include "Script/Lexer.h"

namespace vorlane::NativeLang {

namespace {

const int kMaxCallDepth = 16;
const int kMaxNesting = 500;  // of calls in a source: reading and freeing them must not exhaust the stack

DataTypePtr literalOf(const Token& token) { return token.isNumber ? makeUInt32(token.value) : makeString(token.text); }

}  // namespace

std::string Interpreter::evaluateText(const std::string& text, const std::vector<std::string>& arguments) {
    Frame values;
    values.reserve(arguments.size());
    for (const std::string& argument : arguments) values.push_back(makeString(argument));
    return expandTemplate(text, values);
}

std::string Interpreter::expandTemplate(const std::string& text, const Frame& arguments) {
    std::string expanded;
    size_t position = 0;
    while (true) {
        // Braces are taken in pairs from the left, so "{x" passes through, and a third "{" belongs to the expression.
        const size_t brace = text.find('{', position);
        // Without another brace the length is huge, and append cuts it to what is left of the
        // text.
        expanded.append(text, position, brace - position);
        if (brace == std::string::npos || brace + 1 == text.size()) return expanded;
        if (text[brace + 1] != '{') {
            expanded.append(text, brace, 2);
            position = brace + 2;
            continue;
        }
        // The first closing pair ends the expression, even one inside a quoted string.
        const size_t end = text.find("}}", brace + 2);
        if (end == std::string::npos) return expanded;
        try {
            expanded += evaluate(text.substr(brace + 2, end - brace - 2), arguments);
        } catch (const std::exception&) {
            // The text is shown without this expression; the error told itself when it was made.
        }
        position = end + 2;
    }
}

std::string Interpreter::evaluate(const std::string& expression, const Frame& arguments) {
    // enterCall counts before it throws, so a failed evaluation can leave a depth behind that
    // would shorten the next one.
    _callDepth = 0;
    clearArguments();
    // Without arguments there is no frame, so $1 at the top level throws; with one argument, $2
    // reads as null.
    if (!arguments.empty()) pushArguments(arguments);
    try {
        const std::string value = _parseExpression(expression)->resolve(*this)->asString();
        clearArguments();
        return value;
    } catch (...) {
        clearArguments();
        throw;
    }
}

void Interpreter::loadPack(const std::string& text) {
    // Definitions are stored as they are read, so both maps are copied first and put back when a
    // later one fails.
    auto globals = _globals;
    auto macros = _macros;
    try {
        Lexer lexer(text);
        _parseDefinitions(lexer);
    } catch (...) {
        _globals = std::move(globals);
        _macros = std::move(macros);
        throw;
    }
}

void Interpreter::_parseDefinitions(Lexer& lexer) {
    while (true) {
        const Token name = lexer.next({TT_END_OF_STREAM, TT_VAR_GLOBAL, TT_MACRO_NAME});
        if (name.type == TT_END_OF_STREAM) return;
        lexer.next({TT_ASSIGNMENT});
        if (name.type == TT_VAR_GLOBAL) {
            _globals[name.text] = literalOf(lexer.next({TT_LITERAL}));
        } else {
            const Token function = lexer.next({TT_MACRO_NAME});
            _macros[name.text] = parseCall(lexer, function.text);
        }
    }
}

// An expression is one call or one argument; a bare literal or global is refused, as is whatever
// follows the expression.
std::shared_ptr<Resolvable> Interpreter::_parseExpression(const std::string& expression) {
    Lexer lexer(expression);
    const auto node = _parseArgument(lexer, lexer.next({TT_VAR_ARGUMENT, TT_MACRO_NAME}), 0);
    lexer.next({TT_END_OF_STREAM});
    return node;
}

std::shared_ptr<ResolvableCall> Interpreter::parseCall(Lexer& lexer, const std::string& name, int depth) {
    // The outermost call has depth 0, so 500 nested calls are read and the next is refused.
    if (depth >= kMaxNesting) throw ParseException(lexer.getLine(), "calls nested too deeply");
    const auto call = std::make_shared<ResolvableCall>(name);
    lexer.next({TT_MACRO_CALL_START});
    Token token = lexer.next({TT_MACRO_CALL_END, TT_VAR_GLOBAL, TT_VAR_ARGUMENT, TT_MACRO_NAME, TT_LITERAL});
    while (token.type != TT_MACRO_CALL_END) {
        call->addArgument(_parseArgument(lexer, token, depth + 1));
        if (lexer.next({TT_MACRO_CALL_END, TT_MACRO_CALL_ARG_SEP}).type == TT_MACRO_CALL_END) break;
        // After a comma another argument must follow: f() is accepted, f(1,) is not.
        token = lexer.next({TT_VAR_GLOBAL, TT_VAR_ARGUMENT, TT_MACRO_NAME, TT_LITERAL});
    }
    return call;
}

std::shared_ptr<Resolvable> Interpreter::_parseArgument(Lexer& lexer, const Token& token, int depth) {
    switch (token.type) {
        case TT_MACRO_NAME: return parseCall(lexer, token.text, depth);
        case TT_VAR_ARGUMENT: return std::make_shared<ResolvableVarArgument>(token.value);
        case TT_VAR_GLOBAL: return std::make_shared<ResolvableVarGlobal>(token.text);
        default: return literalOf(token);
    }
}

void Interpreter::setGlobal(const std::string& name, const DataTypePtr& value) {
    if (!isName(name)) throw RuntimeException("Malformed name");
    // A missing global reads as null anyway, so erasing it gives the same answer as storing null.
    if (value->isNull()) {
        _globals.erase(name);
    } else {
        _globals[name] = value;
    }
}

DataTypePtr Interpreter::getGlobal(const std::string& name) const {
    const auto found = _globals.find(name);
    return found == _globals.end() ? makeNull() : found->second;
}

std::shared_ptr<Resolvable> Interpreter::getMacro(const std::string& name) const {
    const auto found = _macros.find(name);
    return found == _macros.end() ? nullptr : found->second;
}

void Interpreter::enterCall() {
    // With a limit of 16, 15 calls may be open at once; the 16th throws.
    if (++_callDepth < kMaxCallDepth) return;
    throw RuntimeException("function/macro maximum call stack depth (" + std::to_string(kMaxCallDepth) + ") exceeded");
}

DataTypePtr Interpreter::getArgument(uint32_t index) const {
    if (_argumentStack.empty()) throw RuntimeException("empty stack - implementation bug");
    // Only the innermost frame can be seen, not those beneath it.
    const Frame& frame = _argumentStack.back();
    return index < frame.size() ? frame[index] : makeNull();
}

}  // namespace vorlane::NativeLang
