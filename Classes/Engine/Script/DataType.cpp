/*
 * Holds the errors, which print themselves to stderr as they are made, and the rules by which
 * values of different kinds are compared.
 */
#include "Script/DataType.h"

#include <cstdio>
#include <typeinfo>

namespace vorlane::NativeLang {

namespace {

const std::string& reported(const std::string& text) {
    std::fprintf(stderr, "%s\n", text.c_str());
    return text;
}

bool isString(const DataType& value) { return typeid(value) == typeid(DataTypeString); }

}  // namespace

ParseException::ParseException(int line, const std::string& message)
    : std::runtime_error(reported("Parse error at line " + std::to_string(line) + ": " + message)) {}

RuntimeException::RuntimeException(const std::string& message) : std::runtime_error(reported("Runtime error: " + message)) {}

// Two values of one kind compare directly, a string with another kind by text, the rest by truth:
// 5 equals "5" but not "05", and 7 equals true.
bool DataType::equals(const DataType& other) const {
    if (typeid(*this) == typeid(other)) return equalsValue(other);
    if (isString(*this) || isString(other)) return asString() == other.asString();
    return asBool() == other.asBool();
}

uint32_t DataTypeString::asUInt32() const { return static_cast<uint32_t>(std::stoull(_value)); }

}  // namespace vorlane::NativeLang
