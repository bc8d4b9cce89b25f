#pragma once

#include "vorlane.h"

namespace vorlane {

class Textfield;

// "2/5", golden as far as it is reached.
Textfield* createTrophyCount(int reached, int total, float fontSize);

}  // namespace vorlane
