#pragma once

#include "vorlane.h"

// Pictures that the laboratory and its popups share.
namespace vorlane::labPictures {

CCSprite* createRoom();  // the laboratory of the city; null when its sheet isn't loaded

}  // namespace vorlane::labPictures
