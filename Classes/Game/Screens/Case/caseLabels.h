#pragma once

#include <string>

#include "Font/TextStyle.h"
#include "vorlane.h"

namespace vorlane {

class Textfield;

// A centred white text with a dark outline, which languages with dense signs go without.
Textfield* createCaseLabel(const std::string& text, float fontSize = 32, float outline = 2, const CCSize& dimensions = CCSizeZero);
// The same in the game language and in capitals.
Textfield* createCaseTitle(const std::string& textKey);

}  // namespace vorlane
