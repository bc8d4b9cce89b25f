#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

class ComposedPopupIllustration;

constexpr const char* kPrizeSheet = "data/app/ui/popup/sqreward/sqreward_popup.plist";

// A prize among turning light and stars that come and go, in the middle of a popup's picture. The frame is one of kPrizeSheet. Null
// when it is missing.
CCSprite* addPrizePicture(ComposedPopupIllustration* illustration, const std::string& frame);

}  // namespace vorlane
