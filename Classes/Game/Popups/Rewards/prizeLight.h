#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

class ComposedPopupIllustration;

// Turning light, and stars that come and go around the middle of a popup's picture. What is celebrated is added above them.
void addPrizeLight(ComposedPopupIllustration* picture, const std::string& shineFrame, float shineScale, const std::string& starFrame, float reach);

}  // namespace vorlane
