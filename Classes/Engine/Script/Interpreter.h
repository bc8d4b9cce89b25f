#pragma once

#include "Script/Resolvable.h"

#include <unordered_map>
#include <vector>

namespace vorlane::NativeLang {

class Lexer;
struct Token;

// Evaluates the expressions in texts: what stands between "{{" and "}}". A pack gives it the constants and macros of a language. The text
// manager owns the game's one interpreter and empties it by assigning a new one.
class Interpreter {
public:
    using Frame = std::vector<DataTypePtr>;  // the arguments of a text or macro: $1 comes first

    // An expression that fails adds nothing to the text. Never throws for it.
    std::string evaluateText(const std::string& text, const std::vector<std::string>& arguments);
    std::string expandTemplate(const std::string& text, const Frame& arguments);

    // One expression, without its braces; throws when it can't be read or evaluated.
    std::string evaluate(const std::string& expression, const Frame& arguments);

    // Adds the definitions of a pack; a later one replaces an earlier one. Throws ParseException, and then adds none.
    void loadPack(const std::string& text);

    // Reads the rest of a call, whose name was read already. `depth` counts the calls around it.
    std::shared_ptr<ResolvableCall> parseCall(Lexer& lexer, const std::string& name, int depth = 0);

    void setGlobal(const std::string& name, const DataTypePtr& value);  // a null value removes the global
    void setGlobalUInt32(const std::string& name, uint32_t value) { setGlobal(name, makeUInt32(value)); }
    void setGlobalString(const std::string& name, const std::string& value) { setGlobal(name, makeString(value)); }
    DataTypePtr getGlobal(const std::string& name) const;
    std::shared_ptr<Resolvable> getMacro(const std::string& name) const;

    // Used by the nodes of an expression while it is evaluated.
    void enterCall();
    void leaveCall() { _callDepth--; }
    void pushArguments(Frame arguments) { _argumentStack.push_back(std::move(arguments)); }
    void popArguments() { _argumentStack.pop_back(); }
    void clearArguments() { _argumentStack.clear(); }
    DataTypePtr getArgument(uint32_t index) const;

private:
    std::shared_ptr<Resolvable> _parseExpression(const std::string& expression);
    std::shared_ptr<Resolvable> _parseArgument(Lexer& lexer, const Token& token, int depth);
    void _parseDefinitions(Lexer& lexer);

    std::unordered_map<std::string, DataTypePtr> _globals;
    std::unordered_map<std::string, std::shared_ptr<Resolvable>> _macros;
    int _callDepth = 0;
    std::vector<Frame> _argumentStack;
};

}  // namespace vorlane::NativeLang
