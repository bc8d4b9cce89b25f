#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

// Scallops of velvet side by side, on a rod: as many as fill the width. y is the upper edge.
void addValance(CCNode* parent, const std::string& scallop, float width, float y);

}  // namespace vorlane
