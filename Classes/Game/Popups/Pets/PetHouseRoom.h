#pragma once

#include <functional>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class Pet;
class PetDataItem;
class PetFigure;
class Textfield;

// What happens in the room of the pet house: the animal on its rug, its bowl with what is in it, how long the meal still takes, and what a
// hungry animal thinks of. Lies over the picture of the room, from the same middle.
class PetHouseRoom : public CCNode {
public:
    static PetHouseRoom* create(const Pet* pet, const PetDataItem* item);

    void refresh();  // after a change, and each second
    // The food goes from the shelf into the bowl, or straight to the animal. It is glad of it.
    void serve(int foodId, bool intoBowl, const CCPoint& from, std::function<void()> served);

    void greet();  // it was touched

    // --- another pet comes. To the left: -1, to the right: 1
    void slideIn(int direction);
    void slideOut(int direction);
    void drag(float distance);
    void letGo();

private:
    PetHouseRoom(const Pet* pet, const PetDataItem* item) : _pet(pet), _item(item) {}
    void _build();
    void _buildBowl();
    void _showClock(bool on);
    void _showBubble(bool on);
    void _fillBowl(int foodId);
    void _dropIntoBowl(int foodId);
    void _serveInBowl(int foodId, const CCPoint& from);
    void _serveAtOnce(int foodId, const CCPoint& from);
    void _showHearts();
    void _moveAnimal(float time, const CCPoint& place);

    const Pet* const _pet;
    const PetDataItem* const _item;
    PetFigure* _animal = nullptr;
    CCNode *_bowl = nullptr, *_bowlFood = nullptr;
    CCNode* _bubble = nullptr;  // while it is hungry
    CCNode* _clock = nullptr;   // while it eats
    Textfield* _timeLeft = nullptr;
};

}  // namespace vorlane
