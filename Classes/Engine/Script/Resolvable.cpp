/*
 * Evaluates the variable and call nodes of a script against an Interpreter, which supplies
 * arguments, globals and macros. A call looks its name up among the built-in functions, then among
 * the macros. The two scope guards undo what a call did to the interpreter when it returns or
 * throws, so nested calls stay balanced.
 */
#include "Script/Resolvable.h"

#include "Script/Functions.h"
#include "Script/Interpreter.h"

namespace vorlane::NativeLang {

namespace {

struct CallScope {
    explicit CallScope(Interpreter& interpreter) : interpreter(interpreter) { interpreter.enterCall(); }
    ~CallScope() { interpreter.leaveCall(); }
    Interpreter& interpreter;
};

struct ArgumentScope {
    ArgumentScope(Interpreter& interpreter, Interpreter::Frame arguments) : interpreter(interpreter) {
        interpreter.pushArguments(std::move(arguments));
    }
    ~ArgumentScope() { interpreter.popArguments(); }
    Interpreter& interpreter;
};

}  // namespace

DataTypePtr ResolvableVarArgument::resolve(Interpreter& interpreter) { return interpreter.getArgument(_index); }

DataTypePtr ResolvableVarGlobal::resolve(Interpreter& interpreter) { return interpreter.getGlobal(_name); }

DataTypePtr ResolvableCall::resolve(Interpreter& interpreter) {
    const CallScope call(interpreter);
    // Functions are asked first, so a macro with the same name as one is not reached.
    if (const Function* function = findFunction(_name)) return _resolveFunction(*function, interpreter);
    if (const auto body = interpreter.getMacro(_name)) return _resolveMacro(*body, interpreter);
    throw RuntimeException("Call to undefined function/macro [" + _name + "]");
}

DataTypePtr ResolvableCall::_resolveFunction(const Function& function, Interpreter& interpreter) const {
    if (_arguments.size() < function.least || _arguments.size() > function.most) {
        throw RuntimeException(_name + "() function expects " + function.expects);
    }
    // A function gets the argument nodes themselves, while a macro gets values resolved
    // beforehand.
    return function.run(Arguments(_arguments, interpreter));
}

DataTypePtr ResolvableCall::_resolveMacro(Resolvable& body, Interpreter& interpreter) const {
    Interpreter::Frame values;
    values.reserve(_arguments.size());
    // Resolved before the new frame is pushed, so $1 in an argument still means the caller's $1.
    for (const auto& argument : _arguments) values.push_back(argument->resolve(interpreter));
    const ArgumentScope scope(interpreter, std::move(values));
    return body.resolve(interpreter);
}

}  // namespace vorlane::NativeLang
