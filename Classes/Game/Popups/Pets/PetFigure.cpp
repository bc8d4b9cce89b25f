/*
 * Wraps a pet's node so that it can breathe, hop, dig, eat and fade to a white shape while the
 * figure itself stays where it was put. The movements run as actions on the inner node, so a
 * caller may place or move the figure freely.
 */
#include "Popups/Pets/PetFigure.h"

#include "Effect/pulse.h"
#include "Managers/Pets/PetManager.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

PetFigure* PetFigure::create(int petId, int level, float scale) {
    constexpr float kBreath = 1;  // in, and as long out
    auto* figure = autoreleased(new PetFigure);
    figure->setCascadeOpacityEnabled(true);
    figure->_animal = PetManager::getInstance()->createPetNode(petId, level);
    // The anchor at the feet keeps them on the ground while the height swings by 2 percent, and
    // makes the turns of dig and eat pivot there.
    figure->_animal->setAnchorPoint({0.5f, 0});
    figure->_animal->setScale(scale);
    figure->_animal->runAction(createSwing(CCScaleTo::create(kBreath, scale, scale * 1.02f), CCScaleTo::create(kBreath, scale, scale)));
    figure->addChild(figure->_animal);
    return figure;
}

void PetFigure::hop() {
    // A hop that is cut short would leave the animal in the air, and the next jump is relative; so
    // it is put back on the ground first.
    _animal->stopActionByTag(kHop);
    _animal->setPosition(CCPointZero);
    CCAction* jump = CCJumpBy::create(0.35f, CCPointZero, 50, 1);
    jump->setTag(kHop);
    _animal->runAction(jump);
}

void PetFigure::dig(float time) {
    constexpr float kStroke = 0.1f;
    CCActionInterval* strokes = CCSequence::create(CCRotateTo::create(kStroke, 9), CCRotateTo::create(kStroke, 1));
    // A stroke there and back takes 0.2 seconds and only whole ones are done: 2.4 seconds give 12,
    // 0.5 give 2. Straightening up takes 0.1 more.
    const int count = static_cast<int>(time / (2 * kStroke));
    _animal->runAction(CCSequence::create(CCRepeat::create(strokes, count), CCRotateTo::create(kStroke, 0)));
}

CCSprite* PetFigure::_addShape() {
    auto* picture = dynamic_cast<CCSprite*>(utils::getObjectAtIndex(_animal->getChildren(), 0));
    const CCSize size = _animal->getContentSize();
    CCSprite* shape = picture ? utils::createSilhouette(picture, ccWHITE, static_cast<int>(size.width), static_cast<int>(size.height)) : nullptr;
    // An empty sprite stands in when there is no picture to trace, so that turnWhite and turnBack
    // needn't check for null.
    if (!shape) shape = CCSprite::create();
    _animal->addChild(shape);
    return shape;
}

void PetFigure::turnWhite(float time) {
    CCSprite* shape = _addShape();
    shape->setOpacity(0);
    shape->runAction(CCFadeIn::create(time));
}

// This starts from a new shape at full opacity and removes it when it has faded, so no pointer to
// a shape has to be kept.
void PetFigure::turnBack(float time) { _addShape()->runAction(CCSequence::create(CCFadeOut::create(time), CCRemoveSelf::create())); }

void PetFigure::eat() {
    constexpr float kBend = 0.3f, kBite = 0.14f;
    CCActionInterval* chew = CCSequence::create(CCRotateTo::create(kBite, 11), CCRotateTo::create(kBite, 15));
    _animal->runAction(CCSequence::create(CCEaseSineOut::create(CCRotateTo::create(kBend, 15)), CCRepeat::create(chew, 4),
                                          CCEaseSineInOut::create(CCRotateTo::create(kBend, 0))));
}

}  // namespace vorlane
