#pragma once

#include <string>

namespace vorlane {

// A line for whoever looks into a crash: screen changes, popups, failures of files.
void crashLog(const std::string& line);
void crashLogSetUser(const std::string& id);

}  // namespace vorlane
