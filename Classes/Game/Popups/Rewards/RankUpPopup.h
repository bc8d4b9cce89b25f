#pragma once

#include "vorlane.h"

namespace vorlane {

class Popup;

// Celebrates a new rank.
class RankUpPopup {
public:
    static Popup* create() { return nullptr; }  // null: nothing to show
};

}  // namespace vorlane
