/*
 * Builds the scanner and animates it: a plate with the clue, a head with the lens, and a row of
 * lamps. The plate must be built first, because the head's resting place and the lamps are both
 * worked out from the detail's place on it. comeIn slides everything into the window and then
 * lowers the head; after that scan, showDetail and setLamp serve each row of photos. Plate, head
 * and lamps are placed in the scanner's points, which match the window's once it has moved to the
 * origin.
 */
#include "Screens/Minigames/MGFindTheSameScanner.h"

#include <algorithm>

#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kHeadHeight = 691, kLensSize = 440, kDetailSize = 456;  // its edge lies below the lens
constexpr CCPoint kLens(0, -kHeadHeight / 2);                           // from the upper edge of the head

// What the city changes.
struct Look {
    CCRect plateInsets;
    CCSize plateSize;  // the width is a share of the window's
    float plateY, plateScale;
    CCPoint plateShadow;
    float lampScale;
};
const Look& getLook(bool ownInterface) {
    static const Look kLooks[] = {{{157, 94, 30, 20}, {0.8f, 796}, 1038, 2, {6, -9}, 1.2f}, {{280, 3, 6, 5}, {0.9f, 845}, 1048, 2, {20, -30}, 1.3f}};
    // The flag is the index: false takes the first look, true the second.
    return kLooks[ownInterface];
}
constexpr float kWidest = 1640;

}  // namespace

MGFindTheSameScanner* MGFindTheSameScanner::create(const std::string& cluePicture, int lamps, bool ownInterface) {
    auto* scanner = autoreleased(new MGFindTheSameScanner);
    scanner->setPosition(0, getWindowSize().height);
    scanner->_buildPlate(cluePicture, ownInterface);
    scanner->_buildHead(ownInterface);
    scanner->_buildLamps(lamps, ownInterface);
    return scanner;
}

// --- building

void MGFindTheSameScanner::_buildPlate(const std::string& cluePicture, bool ownInterface) {
    const Look& look = getLook(ownInterface);
    const float width = getWindowSize().width * look.plateSize.width;
    // Without an interface of its own the plate stops growing at 1640: a window 2732 wide would
    // give 2186. The size is divided by the scale because the whole plate is enlarged by it
    // afterwards.
    const CCSize size = CCSize(ownInterface ? width : std::min(width, kWidest), look.plateSize.height) / look.plateScale;
    _plate = CCNode::create();
    _plate->setContentSize(size);
    _plate->setAnchorPoint({0.5f, 0.5f});
    _plate->setScale(look.plateScale);
    _plate->setPosition(getWindowSize().width / 2, look.plateY);
    addChild(_plate);
    const CCPoint middle = CCPoint(size.width, size.height) / 2;
    const struct {
        const char* frame;
        CCPoint place;
    } parts[] = {{"fts_base_socle_shadow.png", middle + look.plateShadow}, {"fts_base_socle.png", middle}};
    for (const auto& part : parts) {
        addPanel(_plate, part.frame, size, part.place, look.plateInsets);
    }
    CCSprite* clue = cluePicture.empty() ? nullptr : CCSprite::create(cluePicture);
    // Without a picture the plate stays empty; the rest of the scanner works as usual.
    if (!clue) return;
    clue->setScale(utils::getNodeFitScale(clue, size * 0.8f));
    clue->setPosition(middle);
    _plate->addChild(clue);
}

// It waits above the window: the clue is seen whole before it comes.
void MGFindTheSameScanner::_buildHead(bool ownInterface) {
    // The group's origin is the upper edge of the head, so the lower edge waits 0.1 * 691 = 69
    // points above the window, even after the scanner itself has come in.
    _head = addGroup(this, {getWindowSize().width / 2, getWindowSize().height + kHeadHeight * 1.1f});
    CCSprite* head = createSprite("fts_scan.png");
    utils::scaleToHeight(head, kHeadHeight, true);
    head->setPosition(kLens);
    // Must be read after the scaling, as the shadow is sized by the head as it appears.
    const CCSize size = head->boundingBox().size;
    addPanel(_head, "fts_scan_shadow.png", {size.width * 1.1f, size.height * 1.15f}, kLens);
    _head->addChild(head);
    for (const float side : {-1.0f, 1.0f}) {
        // With an interface of its own the head gets no lights; _lights stays empty and _lowerHead
        // has nothing to fade in.
        if (ownInterface) return;
        _lights.push_back(addSprite(_head, "fts_scan_blue_light.png", kLens + CCPoint(side * kHeadHeight * 0.42f, 0)));
        _lights.back()->setOpacity(0);
    }
}

// In a row below where the head will stand.
void MGFindTheSameScanner::_buildLamps(int count, bool ownInterface) {
    for (int i = 0; i < count; ++i) {
        CCSprite* lamp = addSprite(this, "fts_led_off.png");
        const float width = lamp->getContentSize().width * getLook(ownInterface).lampScale;
        lamp->setScale(getLook(ownInterface).lampScale);
        // Centred with one lamp's width between neighbours: three lamps stand at -2, 0 and 2
        // widths.
        const float x = (static_cast<float>(i) - static_cast<float>(count - 1) / 2) * width * 2;
        // The lamps belong to the scanner and not to the head, so they are in place before the
        // head comes down.
        lamp->setPosition(_getHeadPlace() + CCPoint(x, -kHeadHeight - width * 0.6f));
        _lamps.push_back(lamp);
    }
}

// --- the machine at work

void MGFindTheSameScanner::comeIn() {
    // 0.4 + 0.2 s here and 0.8 s for the head make the 1.4 s that the game waits before its first
    // scan.
    runAction(CCSequence::create(CCEaseSineOut::create(CCMoveTo::create(0.4f, CCPointZero)), CCDelayTime::create(0.2f),
                                 CCCallFunc::create(this, &MGFindTheSameScanner::_lowerHead)));
}

// The head lights up when it is there.
void MGFindTheSameScanner::_lowerHead() {
    _head->runAction(CCEaseSineOut::create(CCMoveTo::create(0.8f, _getHeadPlace())));
    for (CCSprite* light : _lights) light->runAction(CCSequence::create(CCDelayTime::create(0.8f), CCFadeTo::create(0.4f, 128)));
}

void MGFindTheSameScanner::scan() {
    constexpr float kSweep = 0.35f;
    // Makes a new sequence at each call, since laser and line can't share one running action.
    const auto fadeOut = [] { return CCSequence::create(CCFadeOut::create(0.2f), CCRemoveSelf::create()); };
    CCSprite* laser = addSprite(_head, "fts_laser.png", kLens + CCPoint(0, kLensSize / 2));
    utils::scaleToWidth(laser, kLensSize, false);
    // Starts at the upper edge of the lens, goes down 440 points and back in 0.7 s. The line below
    // waits just as long, so both fade together and remove themselves before the next scan.
    laser->runAction(CCSequence::create(CCMoveBy::create(kSweep, {0, -kLensSize}), CCMoveBy::create(kSweep, {0, kLensSize}), fadeOut()));
    CCSprite* line = addSprite(_head, "fts_line_bottom.png", kLens - CCPoint(0, kLensSize / 2));
    utils::scaleToWidth(line, kLensSize, false);
    line->runAction(CCSequence::create(CCDelayTime::create(2 * kSweep), fadeOut()));
}

CCPoint MGFindTheSameScanner::_getDetailPlace() const { return {_plate->getContentSize().width * 0.5f, _plate->getContentSize().height * 0.572f}; }

// The detail's place in the scanner's points, raised by half a head so that the lens covers it.
// With the first look that is 1038 + 2 * (0.572 - 0.5) * 398 = 1095, plus 345.5, about 1441.
CCPoint MGFindTheSameScanner::_getHeadPlace() const { return _plate->nodeToParentTransform().apply(_getDetailPlace()) - kLens; }

void MGFindTheSameScanner::showDetail(const std::string& frame) {
    if (_detail) _detail->removeFromParent();
    _detail = addSprite(_plate, frame, _getDetailPlace());
    // The plate enlarges its children, so its scale is divided out. A frame of 228 points needs a
    // factor of 2 to reach 456 and gets 1 on a plate of scale 2.
    _detail->setScale(utils::getNodeFitScale(_detail, {kDetailSize, kDetailSize}) / _plate->getScale());
    _detail->setOpacity(0);
    _detail->runAction(CCFadeIn::create(0.3f));
}

void MGFindTheSameScanner::setLamp(int index, Lamp state) {
    constexpr const char* kFrames[] = {"", "fts_led_blue.png", "fts_led_green.png", "fts_led_red.png"};
    if (index >= static_cast<int>(_lamps.size())) return;
    CCSprite* lamp = _lamps[static_cast<std::size_t>(index)];
    // The unlit lamp stays below as the base; the colour is a child that is replaced each time,
    // and kOff just leaves it away. kFrames must keep the order of the enum.
    lamp->removeAllChildren();
    const CCSize size = lamp->getContentSize();
    if (state != kOff) addSprite(lamp, kFrames[state], {size.width / 2, size.height / 2});
}

CCPoint MGFindTheSameScanner::getLampPlace(int index) const {
    // An index without a lamp gets the middle of the lens.
    return index < static_cast<int>(_lamps.size()) ? _lamps[static_cast<std::size_t>(index)]->getPosition() : _getHeadPlace() + kLens;
}

}  // namespace vorlane
