#pragma once

#include "Script/Resolvable.h"

#include <unordered_map>

// The functions that are built into the expression language.
namespace vorlane::NativeLang {

// The arguments of a call. Each is evaluated when the function asks for it, so a branch not taken costs and breaks nothing.
class Arguments {
public:
    Arguments(const std::vector<std::shared_ptr<Resolvable>>& nodes, Interpreter& interpreter) : _nodes(nodes), _interpreter(interpreter) {}

    size_t count() const { return _nodes.size(); }
    DataTypePtr value(size_t index) const { return _nodes[index]->resolve(_interpreter); }
    std::string string(size_t index) const { return value(index)->asString(); }
    uint32_t number(size_t index) const { return value(index)->asUInt32(); }
    bool truth(size_t index) const { return value(index)->asBool(); }
    const Interpreter& interpreter() const { return _interpreter; }

private:
    const std::vector<std::shared_ptr<Resolvable>>& _nodes;
    Interpreter& _interpreter;
};

struct Function {
    static constexpr size_t kAny = -1;

    size_t least, most;   // how many arguments it takes
    const char* expects;  // the same in the words of the error
    DataTypePtr (*run)(const Arguments& arguments);
};

using FunctionTable = std::unordered_map<std::string, Function>;
const FunctionTable& logicFunctions();   // logic, comparison, arithmetic and lookup
const FunctionTable& stringFunctions();  // strings and the formatting of numbers

const Function* findFunction(const std::string& name);  // null for a name that is free for a macro

}  // namespace vorlane::NativeLang
