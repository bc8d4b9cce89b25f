#pragma once

#include "vorlane.h"

namespace vorlane {

CCSprite* createRankBadge(int rank);  // that of the first rank when it has none; or null

}  // namespace vorlane
