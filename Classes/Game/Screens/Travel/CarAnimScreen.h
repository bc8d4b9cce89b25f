#pragma once

#include "vorlane.h"

namespace vorlane {

class Layer;
class StageNode;
class Teammate;

// The ride to a scene, which then begins.
class CarAnimScreen {
public:
    static Layer* create(StageNode* stage, Teammate* partner) { return nullptr; }  // null: the scene begins at once
};

}  // namespace vorlane
