#pragma once

#include "vorlane.h"

namespace vorlane {

class Popup;

// Lets a new player choose how he looks.
class AvatarCreatorPopup {
public:
    static Popup* create() { return nullptr; }  // null: nothing to show
};

}  // namespace vorlane
