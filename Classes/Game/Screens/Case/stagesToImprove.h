#pragma once

#include <vector>

#include "vorlane.h"

namespace vorlane {

class Case;

// The scenes of a case that still lack stars, in the order of their places.
std::vector<int> getStagesToImprove(Case* currentCase, bool elite);

// Changes to the scenes and highlights those. Nothing while another screen than that of the case shows.
void showStagesToImprove(bool elite);

}  // namespace vorlane
