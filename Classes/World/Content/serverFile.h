#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

// A file that ships with the game until the server sends a newer one: that one when it can be read. Null when neither can.
CCDictionary* readServerFile(const std::string& name);

}  // namespace vorlane
