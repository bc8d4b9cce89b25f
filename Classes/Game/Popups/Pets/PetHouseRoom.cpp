/*
 * Shows the animal, its bowl and the signs of its meal, and moves them. refresh() compares the
 * item with what is on screen: _clock and _bubble are set just while they are shown, so it can run
 * each second and builds only on a change. serve() plays a feeding as timed actions and then calls
 * back to the owner, who must hold back refresh() until then. Sliding, dragging and letting go
 * share one action tag, so that a new movement replaces the one before.
 */
#include "Popups/Pets/PetHouseRoom.h"

#include "Font/Textfield.h"
#include "Managers/Pets/Pet.h"
#include "Managers/Pets/PetData.h"
#include "Popups/Pets/PetFigure.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

constexpr CCPoint kAnimal{-210, -270}, kBowl{100, -254}, kBubble{-530, 250};
// In the room's coordinates kAboveBowl is (30, 96), while kInBowl counts from the bowl's own
// middle.
constexpr CCPoint kAboveBowl = CCPoint(kBowl.x - 70, kBowl.y + 350), kInBowl{0, 34};  // the latter in the bowl
constexpr float kAnimalScale = 1.7f;
constexpr float kSlideTime = 0.3f, kSlideWay = 500;
constexpr int kMovement = 7002;  // the tag of the animal's way

std::string getFoodFrame(int foodId) { return "pethouse_food" + std::to_string(foodId); }

// A bowl with a place between its back and its front.
CCNode* addBowl(CCNode* parent, const CCPoint& place) {
    CCNode* bowl = addGroup(parent, place);
    addSprite(bowl, "pethouse_potback");
    // Order 2 keeps the front over _bowlFood, which the bowl gets at 1.
    addSprite(bowl, "pethouse_potfront", CCPointZero, 2);
    return bowl;
}

void addDream(CCNode* parent, const CCPoint& place, float scale) {
    GAFAsset* film = GAFAsset::create("data/app/ui/popup/pethouse/Pot.gaf");
    // Without the film there is just no dream; bowl and bubble do without it.
    if (!film) return;
    GAFAnimatedObject* dream = film->createObjectAndRun(true);
    dream->setScale(scale);
    dream->setPosition(place);
    parent->addChild(dream, 1);
}

}  // namespace

PetHouseRoom* PetHouseRoom::create(const Pet* pet, const PetDataItem* item) {
    auto* room = autoreleased(new PetHouseRoom(pet, item));
    room->_build();
    return room;
}

void PetHouseRoom::_build() {
    addChild(_animal = PetFigure::create(_item->getId(), _item->getLevel(), kAnimalScale));
    _animal->setPosition(kAnimal);
    // Has to come before refresh(), which puts food and dreams into _bowlFood.
    _buildBowl();
    refresh();
}

void PetHouseRoom::_buildBowl() {
    _bowl = addBowl(this, kBowl);
    _bowl->addChild(_bowlFood = CCNode::create(), 1);
    _bowlFood->setPosition(kInBowl);
    // The item is enough for animal and bowl; only the name plate needs the pet.
    if (!_pet) return;
    CCNode* plate = addGroup(_bowl, {0, -26}, 3);
    addLabel(plate, _pet->getName(), TextStyle(40), TextStroke(4), CCPointZero, {160, 50});
}

// --- what is seen of its meal

void PetHouseRoom::refresh() {
    const bool isGrown = _item->getLevel() >= PetDataItem::kMaxLevel;
    // The clock goes first, because _showBubble() looks at _clock to decide about the bowl. When
    // the bubble leaves because a meal has begun, the food just put in stays there.
    _showClock(_item->isFed() && !isGrown);
    _showBubble(_item->isHungry() && !isGrown);
}

void PetHouseRoom::_showClock(bool on) {
    // Only a change fills or empties the bowl and makes or removes the clock; otherwise just the
    // time is written. _timeLeft goes with the clock, but is used only while one is on, and each
    // new clock sets it again.
    if (on != (_clock != nullptr)) {
        _fillBowl(on ? _item->getFoodId() : 0);
        if (_clock) _clock->removeFromParent();
        _clock = on ? addGroup(this, kBowl + CCPoint(0, 150)) : nullptr;
        if (!on) return;
        addPanel(_clock, "pethouse_clockbg", {270, 68}, CCPointZero, {28, 28, 4, 4});
        addSprite(_clock, "pethouse_clock", {-100, 2});
        _timeLeft = addLabel(_clock, "", TextStyle(46), TextStroke(4), {28, 0});
    }
    if (on) _timeLeft->setString(utils::formatClock(_item->getRemaining(), 3));
}

void PetHouseRoom::_fillBowl(int foodId) {
    // Also removes a dream over the empty bowl, as that hangs in the same node. With 0 the bowl is
    // left empty.
    _bowlFood->removeAllChildren();
    if (foodId > 0) addSprite(_bowlFood, getFoodFrame(foodId))->setRotation(15);
}

void PetHouseRoom::_showBubble(bool on) {
    if (on == (_bubble != nullptr)) return;
    if (!on) {
        // Without a clock there is only the dream in the bowl, and it goes with the bubble.
        if (!_clock) _fillBowl(0);
        _bubble->runAction(CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(0.2f, 0)), CCRemoveSelf::create()));
        // Forgotten at once, though it still shrinks for 0.2 seconds and then removes itself. A
        // new bubble can be made in the meantime.
        _bubble = nullptr;
        return;
    }
    addDream(_bowlFood, {0, 90}, 1);
    _bubble = addGroup(this, kBubble);
    addSprite(_bubble, "pethouse_bubble");
    addBowl(_bubble, {0, -6})->setScale(0.55f);
    addDream(_bubble, {0, 62}, 0.6f);
    _bubble->setScale(0);
    _bubble->runAction(CCEaseBackOut::create(CCScaleTo::create(0.7f, 1)));
}

// --- feeding

void PetHouseRoom::serve(int foodId, bool intoBowl, const CCPoint& from, std::function<void()> served) {
    // The way into the bowl takes 1.85 seconds: 0.3 and 0.7 for the whirl, then 0.3, 0.35 and
    // twice 0.1 for the food. The other way is the flight of 0.8 seconds in _serveAtOnce(). A
    // change there has to be made here too, or the animal eats too early.
    constexpr float kInBowlTime = 1.9f, kAtOnceTime = 0.8f;
    _showBubble(false);
    if (intoBowl) _serveInBowl(foodId, from);
    else _serveAtOnce(foodId, from);
    // Runs on the room itself, so removing the room ends it and served is not called.
    runAction(CCSequence::create(CCDelayTime::create(intoBowl ? kInBowlTime : kAtOnceTime), CCCallFunc::create([this, intoBowl, served](CCNode*) {
                                     if (intoBowl) _animal->eat();
                                     else _animal->hop();
                                     _showHearts();
                                     served();
                                 })));
}

// A whirl takes it there, and lets it fall.
void PetHouseRoom::_serveInBowl(int foodId, const CCPoint& from) {
    constexpr float kGrowTime = 0.3f, kWay = 0.7f;
    CCNode* whirl = addGroup(this, from, 5);
    addSprite(whirl, "pethouse_cloud_rounded")->setOpacity(150);
    addShine(whirl, "pethouse_helix", CCPointZero, 1);
    CCSprite* inner = addShine(whirl, "pethouse_helix", CCPointZero, 1);
    // Mirrored and smaller, so that the two spirals can be told apart.
    inner->setFlipX(true);
    inner->setScale(0.7f);
    addSparkles(whirl, "data/app/ui/popup/pethouse/pethouse_popup", "pethouse_particle_dot", CCPointZero, 100, 100, 0.05f);
    whirl->setScale(0);
    whirl->runAction(CCSequence::create(CCScaleTo::create(kGrowTime, 1), CCEaseSineOut::create(CCMoveTo::create(kWay, kAboveBowl)),
                                        CCSpawn::create(CCScaleTo::create(kGrowTime, 0), CCFadeOut::create(kGrowTime)), CCRemoveSelf::create()));
    // Waits one second, for the whirl to grow and to arrive, so that the food appears while the
    // whirl shrinks away.
    _bowlFood->runAction(
        CCSequence::create(CCDelayTime::create(kGrowTime + kWay), CCCallFunc::create([this, foodId](CCNode*) { _dropIntoBowl(foodId); })));
}

void PetHouseRoom::_dropIntoBowl(int foodId) {
    constexpr float kBounce = 0.1f;
    _fillBowl(0);
    // The food is a child of _bowlFood, so the place in the room is turned into one from there:
    // (30, 96) less (100, -254) less (0, 34) is (-70, 316).
    CCSprite* food = addSprite(_bowlFood, getFoodFrame(foodId), kAboveBowl - kBowl - kInBowl);
    food->setScale(0);
    // Ends at the middle, turned by 15 degrees, just as _fillBowl() places it. When the next
    // refresh() brings the clock and fills the bowl again, the exchange is not seen.
    food->runAction(CCSequence::create(CCEaseBackOut::create(CCScaleTo::create(0.3f, 1)),
                                       CCSpawn::create(CCEaseSineIn::create(CCMoveTo::create(0.35f, CCPointZero)), CCRotateTo::create(0.35f, 15)),
                                       CCMoveBy::create(kBounce, {0, 10}), CCMoveBy::create(kBounce, {0, -10})));
}

void PetHouseRoom::_serveAtOnce(int foodId, const CCPoint& from) {
    const CCPoint mouth = kAnimal + CCPoint(0, 240);
    CCSprite* food = addSprite(this, getFoodFrame(foodId), from, 5);
    food->setScale(1.8f);
    food->runAction(CCSpawn::create(CCEaseSineOut::create(CCMoveTo::create(0.8f, mouth)), CCScaleTo::create(0.8f, 0.6f)));
    // Runs beside the flight: it waits 0.5 seconds and fades for 0.3, so the food is gone just as
    // it reaches the mouth.
    food->runAction(CCSequence::create(CCDelayTime::create(0.5f), CCFadeOut::create(0.3f), CCRemoveSelf::create()));
}

void PetHouseRoom::_showHearts() {
    constexpr int kCount = 5;
    for (int i = 0; i < kCount; ++i) {
        // Spreads them at -160, -80, 0, 80 and 160 around the animal. The 2 is the middle of five
        // and has to change with kCount.
        CCSprite* heart = addSprite(this, "pethouse_heart", kAnimal + CCPoint(static_cast<float>(i - 2) * 80, utils::randomFloat(350, 410)), 6);
        heart->setScale(0);
        // They start 0.1 seconds apart and live for one second each, so the last one is gone after
        // 1.4 seconds.
        heart->runAction(CCSequence::create(CCDelayTime::create(0.1f * static_cast<float>(i)),
                                            CCSpawn::create(CCScaleTo::create(0.5f, 2.4f), CCMoveBy::create(0.5f, {0, 50})),
                                            CCSpawn::create(CCScaleTo::create(0.5f, 0), CCMoveBy::create(0.5f, {0, 100})), CCRemoveSelf::create()));
    }
}

void PetHouseRoom::greet() { _animal->hop(); }

// --- the next one, please

void PetHouseRoom::slideIn(int direction) {
    _animal->setOpacity(0);
    // Starts on the side the direction names: with 1 from x 290 to -210, going left just as the
    // one before went out.
    _animal->setPositionX(kAnimal.x + static_cast<float>(direction) * kSlideWay);
    _animal->runAction(CCFadeIn::create(kSlideTime));
    _moveAnimal(kSlideTime, kAnimal);
}

void PetHouseRoom::slideOut(int direction) {
    _showBubble(false);
    _animal->runAction(CCFadeOut::create(kSlideTime));
    // Counts from where the animal is now, so a swipe goes on without a jump: dragged to x -360,
    // it leaves with direction 1 towards -860.
    _moveAnimal(kSlideTime, _animal->getPosition() - CCPoint(static_cast<float>(direction) * kSlideWay, 0));
}

void PetHouseRoom::drag(float distance) {
    // Stops a way back that is still running, which would pull against the finger. The distance
    // counts from the resting place, so repeated calls do not add up.
    _animal->stopActionByTag(kMovement);
    _animal->setPositionX(kAnimal.x + distance);
}

void PetHouseRoom::letGo() { _moveAnimal(0.5f, kAnimal); }

// Two movements at once would add up, and end elsewhere.
void PetHouseRoom::_moveAnimal(float time, const CCPoint& place) {
    _animal->stopActionByTag(kMovement);
    // By this tag the next movement or drag() finds it; the fade of a slide has no such tag and
    // goes on.
    _animal->runAction(CCEaseSineOut::create(CCMoveTo::create(time, place)))->setTag(kMovement);
}

}  // namespace vorlane
