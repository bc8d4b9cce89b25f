#pragma once

#include "vorlane.h"

// Some things on the map are seen from near, others from afar: they change places when the player crosses kNearZoom.
namespace vorlane {

constexpr float kNearZoom = 1.75f;

void fadeForZoom(CCNodeRGBA* node, bool shown, float duration);  // 0: at once

}  // namespace vorlane
