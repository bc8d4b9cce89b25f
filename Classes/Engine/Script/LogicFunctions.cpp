/*
 * Implements the logic, comparison, arithmetic and lookup functions and lists them by name with
 * the number of arguments they take. Each gets its arguments unevaluated and resolves them by
 * index, so the order of those reads decides which errors appear and what is skipped. The
 * functions don't check how many arguments there are; they rely on the limits in the table being
 * enforced before run is called.
 */
#include "Script/Functions.h"
#include "Script/Interpreter.h"
#include "Script/Lexer.h"

namespace vorlane::NativeLang {

namespace {

// Stops at the first false argument, so the later ones are not evaluated and can't fail.
DataTypePtr andFunction(const Arguments& arguments) {
    for (size_t i = 0; i < arguments.count(); i++) {
        if (!arguments.truth(i)) return makeBool(false);
    }
    return makeBool(true);
}

DataTypePtr orFunction(const Arguments& arguments) {
    for (size_t i = 0; i < arguments.count(); i++) {
        if (arguments.truth(i)) return makeBool(true);
    }
    return makeBool(false);
}

// Only the chosen branch is evaluated; when the condition is true, the third argument is not
// touched.
DataTypePtr ifFunction(const Arguments& arguments) { return arguments.value(arguments.truth(0) ? 1 : 2); }

DataTypePtr notFunction(const Arguments& arguments) { return makeBool(!arguments.truth(0)); }

// True when one of the others equals the first.
DataTypePtr inFunction(const Arguments& arguments) {
    // Evaluated once and kept, while the others are evaluated one by one until the first match.
    const DataTypePtr needle = arguments.value(0);
    for (size_t i = 1; i < arguments.count(); i++) {
        if (arguments.value(i)->equals(*needle)) return makeBool(true);
    }
    return makeBool(false);
}

DataTypePtr modFunction(const Arguments& arguments) {
    const uint32_t divisor = arguments.number(1);
    if (divisor == 0) throw RuntimeException("Division by zero");
    return makeUInt32(arguments.number(0) % divisor);
}

DataTypePtr addFunction(const Arguments& arguments) {
    const uint32_t first = arguments.number(0);
    const uint32_t second = arguments.number(1);
    // Stops at the largest number instead of wrapping. The test itself can't overflow: for
    // 4294967290 and 10, only 5 are left, so the result is 4294967295.
    return makeUInt32(second > UINT32_MAX - first ? UINT32_MAX : first + second);
}

DataTypePtr subFunction(const Arguments& arguments) {
    const uint32_t first = arguments.number(0);
    const uint32_t second = arguments.number(1);
    // Unsigned numbers can't go below zero, so 3 minus 5 gives 0.
    return makeUInt32(second > first ? 0 : first - second);
}

DataTypePtr ltFunction(const Arguments& arguments) {
    const uint32_t first = arguments.number(0);
    return makeBool(first < arguments.number(1));
}

DataTypePtr gtFunction(const Arguments& arguments) {
    const uint32_t first = arguments.number(0);
    return makeBool(first > arguments.number(1));
}

DataTypePtr betweenFunction(const Arguments& arguments) {
    const uint32_t value = arguments.number(0);
    const uint32_t low = arguments.number(1);
    const uint32_t high = arguments.number(2);
    // Both ends belong to the range; with low above high, nothing does.
    return makeBool(low <= value && value <= high);
}

DataTypePtr coalesceFunction(const Arguments& arguments) {
    for (size_t i = 0; i < arguments.count(); i++) {
        const DataTypePtr value = arguments.value(i);
        // Only null is passed over; 0 and an empty string are returned.
        if (!value->isNull()) return value;
    }
    return makeNull();
}

DataTypePtr globalFunction(const Arguments& arguments) {
    const std::string name = arguments.string(0);
    if (!isName(name)) throw RuntimeException("malformed global name ['" + name + "'] in global() call");
    // An unknown global gives null, which coalesce can replace.
    return arguments.interpreter().getGlobal(name);
}

}  // namespace

const FunctionTable& logicFunctions() {
    // Built on the first call and kept until the program ends, so pointers to its entries stay
    // valid.
    static const FunctionTable table = {
        {"and", {1, Function::kAny, "at least one argument", andFunction}},
        {"or", {1, Function::kAny, "at least one argument", orFunction}},
        {"if", {3, 3, "3 arguments", ifFunction}},
        {"not", {1, 1, "1 argument", notFunction}},
        {"equal", {2, 2, "2 arguments", inFunction}},
        {"in", {2, Function::kAny, "at least 2 arguments", inFunction}},
        {"mod", {2, 2, "2 arguments", modFunction}},
        {"add", {2, 2, "2 arguments", addFunction}},
        {"sub", {2, 2, "2 arguments", subFunction}},
        {"lt", {2, 2, "2 arguments", ltFunction}},
        {"gt", {2, 2, "2 arguments", gtFunction}},
        {"between", {3, 3, "3 arguments", betweenFunction}},
        {"coalesce", {0, Function::kAny, "", coalesceFunction}},
        {"global", {1, 1, "1 argument", globalFunction}},
    };
    return table;
}

}  // namespace vorlane::NativeLang
