/*
 * Looks a name up in the logic table first, so that one wins over a string function of equal name.
 */
#include "Script/Functions.h"

namespace vorlane::NativeLang {

const Function* findFunction(const std::string& name) {
    for (const FunctionTable* table : {&logicFunctions(), &stringFunctions()}) {
        const auto found = table->find(name);
        if (found != table->end()) return &found->second;
    }
    return nullptr;
}

}  // namespace vorlane::NativeLang
