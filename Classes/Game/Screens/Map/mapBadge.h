#pragma once

#include "vorlane.h"

namespace vorlane {

class ControlButton;

// How many new things wait behind a button, on the button's upper right corner. Null for none.
CCNode* addMapBadge(ControlButton* button, int count);

}  // namespace vorlane
