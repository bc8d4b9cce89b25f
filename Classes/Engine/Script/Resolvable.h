#pragma once

#include "Script/DataType.h"

#include <vector>

namespace vorlane::NativeLang {

struct Function;

// $1, $2 ...: an argument of the text or of the macro around it.
class ResolvableVarArgument : public Resolvable {
public:
    explicit ResolvableVarArgument(uint32_t index) : _index(index) {}
    DataTypePtr resolve(Interpreter& interpreter) override;

private:
    const uint32_t _index;
};

// @name: a constant of the pack, or what the game tells about the player.
class ResolvableVarGlobal : public Resolvable {
public:
    explicit ResolvableVarGlobal(std::string name) : _name(std::move(name)) {}
    DataTypePtr resolve(Interpreter& interpreter) override;

private:
    const std::string _name;
};

// name(...): a built-in function or a macro.
class ResolvableCall : public Resolvable {
public:
    explicit ResolvableCall(std::string name) : _name(std::move(name)) {}
    void addArgument(std::shared_ptr<Resolvable> argument) { _arguments.push_back(std::move(argument)); }
    DataTypePtr resolve(Interpreter& interpreter) override;

private:
    DataTypePtr _resolveFunction(const Function& function, Interpreter& interpreter) const;
    DataTypePtr _resolveMacro(Resolvable& body, Interpreter& interpreter) const;

    const std::string _name;
    std::vector<std::shared_ptr<Resolvable>> _arguments;
};

}  // namespace vorlane::NativeLang
