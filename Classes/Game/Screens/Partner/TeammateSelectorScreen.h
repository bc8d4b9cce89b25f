#pragma once

#include "vorlane.h"

namespace vorlane {

class Layer;
class StageNode;

// The choice of a partner and of boosters before a scene.
class TeammateSelectorScreen {
public:
    static Layer* create(StageNode* stage) { return nullptr; }  // null: the scene begins with the partner there is
};

}  // namespace vorlane
