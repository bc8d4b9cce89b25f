#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class User;

// Name and picture of somebody in the car. The player's name stands to the right of the picture, another's to the left.
class CarAnimScreenUserProfil : public CCNodeRGBA {
public:
    static CarAnimScreenUserProfil* create(User* user, bool isPlayer);

private:
    void _build(User* user, bool isPlayer);
    void _addPicture(User* user, float side);
};

}  // namespace vorlane
