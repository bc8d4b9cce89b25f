#pragma once

#include "vorlane.h"

namespace vorlane {

class ClueNode;
class Layer;

// The game in which a clue is examined.
class MinigameScreen {
public:
    static Layer* create(ClueNode* clue) { return nullptr; }  // null: no game for its mode
};

}  // namespace vorlane
