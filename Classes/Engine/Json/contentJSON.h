#pragma once

#include <string>

#include "Util/FileUtils.h"

namespace vorlane {

// The text of a JSON file of the content, for those who parse it: of its downloaded copy, or of the shipped one where that one is
// damaged. "" when none can be read. An encrypted file is read with FileUtils::readContentFile.
std::string readContentJSON(const std::string& name, std::string (*read)(const std::string& path) = FileUtils::readFile);

}  // namespace vorlane
