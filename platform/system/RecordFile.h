#pragma once

#include <map>
#include <string>
#include <vector>

// Small lists that outlive the program: reminders, purchases, accounts. Each is a file of the library folder, written whole.
namespace os {

using Record = std::map<std::string, std::string>;

std::vector<Record> readRecords(const std::string& file);  // none when the file is missing or broken
bool writeRecords(const std::string& file, const std::vector<Record>& records);

}  // namespace os
