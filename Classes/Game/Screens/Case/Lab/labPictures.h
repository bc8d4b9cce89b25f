#pragma once

#include <string>

#include "vorlane.h"

// Pictures that the laboratory and its popups share.
namespace vorlane::labPictures {

// The laboratory of the city. The frame shows the first city's; null when its sheet isn't loaded.
CCSprite* createRoom(const std::string& firstFrame = "casescreen_lab_bg");

}  // namespace vorlane::labPictures
