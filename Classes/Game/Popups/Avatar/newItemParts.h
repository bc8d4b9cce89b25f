#pragma once

#include <vector>

#include "vorlane.h"

namespace vorlane {
class ComposedPopupIllustration;
}

// What the popups of new avatar items add to their parts.
namespace vorlane::newItemParts {

void addFigure(ComposedPopupIllustration* picture, const std::vector<int>& items);  // the player, who wears them, in festive light
void addPriceFlag(ComposedPopupIllustration* picture, int price);

}  // namespace vorlane::newItemParts
