#pragma once

#include <istream>
#include <stdexcept>
#include <string>
#include <unordered_map>

// The ".strings" files: lines "key:value", ":more of the value" and "# comment".
namespace vorlane::NativeStrings {

using Map = std::unordered_map<std::string, std::string>;

class ParseException : public std::runtime_error {
public:
    ParseException(int line, const std::string& detail) : std::runtime_error("Parse error at line " + std::to_string(line) + ": " + detail) {}
};

Map parse(std::istream& stream);  // throws ParseException
std::string getValue(const Map& map, const std::string& key);

}  // namespace vorlane::NativeStrings
