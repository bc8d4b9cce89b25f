/*
 * Builds a card from layers on one face node, loads its pictures and animates it. A face-up card
 * shows a spinner until its pictures are there. One that is face down also loads at once, but
 * keeps the picture hidden until reveal() has turned it. For rare cards, turning and loading may
 * end in either order: _onTurned and _showPicture each check whether the other is done, and the
 * later one starts the sweep of light. A null _spinner is the sign that the pictures have arrived.
 */
#include "Screens/Stickers/StickerSprite.h"

#include <algorithm>

#include "Effect/CCFlashAdvancedTintTo.h"
#include "Effect/QBDrawNode.h"
#include "Effect/RTSprite.h"
#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/Endpoints.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// Background, back and spinner share one layer, where the order of adding decides what lies on
// top. The clip lies above the picture's usual place and is empty except during a sweep.
enum { kGlowZ = -2, kShadowZ = -1, kGroundZ = 0, kPictureZ = 1, kClipZ = 2, kBorderZ = 3, kLightZ = 4 };

constexpr float kShort = 318, kLong = 449;  // sides of a picture
constexpr float kPressScale = 1.1f, kPressTime = 0.15f, kFlipTime = 0.2f, kSweepTime = 1.2f;
constexpr float kBadgePulse = 1.1f;

// The rare ones are framed in gold.
std::string getKitFrame(const std::string& part, bool rare) { return "stickers_kit_" + part + (rare ? "_rare" : "_normal"); }

}  // namespace

// --- building

StickerSprite* StickerSprite::create(const StickerId& sticker, bool withShadow) {
    auto* card = autoreleased(new StickerSprite({sticker}, {1, 1}, {0, 0}, false));
    card->_build(withShadow);
    return card;
}

StickerSprite* StickerSprite::createFaceDown(const std::string& key) {
    auto* card = autoreleased(new StickerSprite({StickerCollection::parseStickerKey(key)}, {1, 1}, {0, 0}, true));
    card->_build(false);
    return card;
}

StickerSprite* StickerSprite::createBlock(const std::vector<StickerId>& stickers, const CCSize& grid, const CCSize& gap, bool withShadow) {
    // The constructor calls front() on the stickers, so an empty list has to be turned away before
    // it.
    if (stickers.empty() || grid.width < 1 || grid.height < 1) return nullptr;
    auto* card = autoreleased(new StickerSprite(stickers, grid, gap, false));
    card->_build(withShadow);
    return card;
}

// One rare sticker makes a whole block rare, while the first alone decides whether it lies.
// _turned is just for a single lying card that starts face up: a face-down one is turned by
// reveal(), and a block has its pictures turned in _compose().
StickerSprite::StickerSprite(const std::vector<StickerId>& stickers, const CCSize& grid, const CCSize& gap, bool faceDown)
    : _sheet(StickerCollection::getArt("stickers_kit.plist")),
      _stickers(stickers),
      _columns(static_cast<int>(grid.width)),
      _rows(static_cast<int>(grid.height)),
      _gap(gap),
      _rare(std::any_of(stickers.begin(), stickers.end(), StickerCollection::isRare)),
      _lying(!StickerCollection::isUpright(stickers.front())),
      _faceDown(faceDown),
      _turned(!faceDown && _lying && stickers.size() == 1),
      _sweepIsPending(faceDown && _rare),
      _missing(static_cast<int>(stickers.size())) {}

StickerSprite::~StickerSprite() {
    // Requests still under way outlive the card and would otherwise call back into a deleted
    // object.
    for (const auto& request : _requests) request.first->setDelegate(nullptr);
}

CCSize StickerSprite::_getCardSize(bool asShown) const {
    // A single lying card that starts face up is built upright and then turned, hence its two
    // sizes: 338 x 465 as built (318 + 20, 449 + 16) and 469 x 334 as shown. A face-down card
    // counts as upright until _onTurned, from when on a lying one is 469 x 334 too.
    const bool across = _lying && !_faceDown && (asShown || !_turned);
    const float width = across ? kLong : kShort, height = across ? kShort : kLong;
    return {_gap.width + static_cast<float>(_columns) * width + 20, _gap.height + static_cast<float>(_rows) * height + 16};
}

CCNode* StickerSprite::_addToFace(CCNode* node, int z) {
    // A missing sprite frame gives null, which is passed on so that the field which keeps the node
    // stays null as well.
    if (node) _face->addChild(node, z);
    return node;
}

void StickerSprite::_build(bool withShadow) {
    setCascadeOpacityEnabled(true);
    _face = CCNodeRGBA::create();
    _face->setCascadeOpacityEnabled(true);
    addChild(_face);
    _buildGround(withShadow);
    _buildFrame();
    // Comes after the ground and the frame, because an answer may arrive from within this call and
    // needs their nodes. _isBuilt is still false then, so such a picture appears without fading
    // in.
    _requestPictures();
    _isBuilt = true;
}

void StickerSprite::_buildGround(bool withShadow) {
    // The shadow is never turned, so it takes the size as shown; background and picture take the
    // size as built.
    const CCSize card = _getCardSize(false), shown = _getCardSize(true);
    if (withShadow) {
        CCScale9Sprite* shadow = CCScale9Sprite::createWithSpriteFrameName("stickers_kit_shadow", CCRect(72, 24, 8, 8));
        shadow->setPreferredSize({shown.width + 24, shown.height + 20});
        shadow->setPosition(5, -12);
        _addToFace(shadow, kShadowZ);
    }
    _background = _addToFace(CCSprite::createWithSpriteFrameName("stickers_kit_bg"), kGroundZ);
    if (_background) utils::scaleToSize(_background, card.width - 20, card.height - 16);
    if (_faceDown) _back = _addToFace(CCSprite::createWithSpriteFrameName(getKitFrame("back", _rare)), kGroundZ);
    _spinner = _addToFace(CCSprite::createWithSpriteFrameName("stickers_kit_spinner"), kGroundZ);
    if (_spinner) _spinner->runAction(CCRepeatForever::create(CCRotateBy::create(2, 360)));
    // Both would show beside the card's back; _turnFace brings them out.
    for (CCNode* hidden : {_background, _spinner}) {
        if (hidden && _faceDown) hidden->setVisible(false);
    }
    // Holds the pictures instead of being one, so that fades, tints and moves between parents work
    // alike for a single sticker and a block.
    _picture = autoreleased(new ShaderFlashTint<CCNodeRGBA>);
    _picture->setCascadeOpacityEnabled(true);
    _picture->setVisible(!_faceDown);
    _addToFace(_picture, kPictureZ);
    if (!_turned) return;
    _background->setRotation(-90);
    _picture->setRotation(-90);
}

void StickerSprite::_buildFrame() {
    const CCSize card = _getCardSize(false);
    _stencil = QBDrawNode::create();
    // Slightly smaller than the card, so that what is clipped stays inside the border: for 338 x
    // 465 it is 322 x 445, starting at (-161, -222.5).
    _stencil->drawRect(CCRect(8 - card.width / 2, 10 - card.height / 2, card.width - 16, card.height - 20), {0, 0, 0, 1});
    _clip = CCClippingNode::create(_stencil);
    if (_turned) _clip->setRotation(-90);
    _addToFace(_clip, kClipZ);
    _addToFace(_createBorder(), kBorderZ);
    // Just face-down cards have a glow. press, letGo and reveal return before they touch it once
    // _faceDown is false.
    if (_faceDown) {
        CCScale9Sprite* glow =
            CCScale9Sprite::createWithSpriteFrameName(_rare ? "stickers_kit_rare_glow" : "stickers_kit_normal_glow", CCRect(96, 96, 4, 4));
        glow->setPreferredSize({card.width + 70, card.height + 70});
        glow->setVisible(false);
        _glow = _addToFace(glow, kGlowZ);
    }
    // A child of the card and not of the face, so it stays upright and still while the face flips,
    // skews or turns.
    CCNodeRGBA* badge = CCNodeRGBA::create();
    badge->setCascadeOpacityEnabled(true);
    badge->setVisible(false);
    addChild(_badge = badge, 1);
}

CCScale9Sprite* StickerSprite::_createBorder() const {
    // For a single card 50 + 238 + 50 = 338 and 50 + 365 + 50 = 465, exactly its size as built. A
    // block leaves a patch of 20 x 20 in the middle to stretch both ways.
    const CCRect insets = _stickers.size() > 1 ? CCRect(160, 230, 20, 20) : CCRect(50, 50, 238, 365);
    CCScale9Sprite* border = CCScale9Sprite::createWithSpriteFrameName(getKitFrame("border", _rare), insets);
    border->setPreferredSize(_getCardSize(false));
    if (_turned) border->setRotation(-90);
    return border;
}

// --- pictures

void StickerSprite::_requestPictures() {
    StickerCollection::prepareStickerFolders(_stickers.front());
    for (int i = 0; i < static_cast<int>(_stickers.size()); ++i) _request(i);
}

// Those of a block only have to be in their files.
void StickerSprite::_request(int index) {
    // The same relative path serves for the address and for the file in the collection folder,
    // where _compose() looks for it again.
    const std::string path = StickerCollection::getStickerImagePath(_stickers[index]);
    auto* request = new HttpImageRequest(getEndpoints().stickers + path, _stickers.size() == 1 ? _picture : nullptr);
    request->setImageParams(kShort, kLong, HttpImageRequest::kStretch);
    request->setDelegate(this);
    // Entered before the request is handed over, since an answer from within request() erases it;
    // entered later, it would stay behind.
    _requests[request] = index;
    if (ImageCacheManager::getInstance()->request(request, StickerCollection::getCollectionFolder() + path)) delete request;
}

void StickerSprite::onImageRequestFinished(bool error, int64_t code, HttpImageRequest* request) {
    _requests.erase(request);
    const bool hasPicture = _stickers.size() > 1 || request->getImage();
    // The count goes down last, so a failed request does not lower it. In a block of 4 the
    // successes give 3, 2, 1 and 0, and just the last goes on; after one failure the count stays
    // above 0 and the spinner remains.
    if (!request->isSuccess(error, code) || !hasPicture || --_missing > 0) return;
    if (_stickers.size() > 1) _compose();
    _showPicture();
}

void StickerSprite::_showPicture() {
    if (_spinner) _spinner->removeFromParent();
    _spinner = nullptr;
    // The picture waits below the back; _turnFace or the sweep will show it.
    if (_faceDown) return;
    if (_isBuilt && _sweepIsPending) {
        _sweepLight();
    } else if (_isBuilt) {
        _picture->setOpacity(0);
        // The placeholders stay until the fade is over, or the card would be see-through
        // meanwhile.
        _picture->runAction(CCSequence::create(CCFadeTo::create(0.3f, 255), CCCallFunc::create(this, &StickerSprite::_removePlaceholders)));
    } else {
        _removePlaceholders();
    }
}

void StickerSprite::_removePlaceholders() {
    // Goes through the addresses of the fields to clear them too, so a second call finds null and
    // does nothing.
    for (CCNode** placeholder : {&_background, &_back}) {
        if (*placeholder) (*placeholder)->removeFromParent();
        *placeholder = nullptr;
    }
}

// Draws the pictures side by side into one. Lying ones are turned as they are on their own cards.
void StickerSprite::_compose() {
    constexpr float kLargest = 2048;
    const float width = _lying ? kLong : kShort, height = _lying ? kShort : kLong;
    const CCSize whole(width * static_cast<float>(_columns), height * static_cast<float>(_rows));
    // Keeps the longer side within 2048 pixels: five lying pictures in a row are 2245 wide and are
    // drawn at about 0.91.
    const float scale = std::min(1.0f, kLargest / std::max(whole.width, whole.height));
    std::vector<CCSprite*> parts;
    for (const StickerId& sticker : _stickers) {
        const std::string path = StickerCollection::getCollectionFolder() + StickerCollection::getStickerImagePath(sticker);
        CCSprite* part = CCSprite::create(path);
        if (!part) return;
        parts.push_back(part);
        CCTextureCache::sharedTextureCache()->removeTextureForKey(path);  // nobody needs it any more
    }
    CCRenderTexture* canvas = CCRenderTexture::create(static_cast<int>(whole.width * scale), static_cast<int>(whole.height * scale));
    if (!canvas) return;
    canvas->beginWithClear(0, 0, 0, 0);
    for (int i = 0; i < static_cast<int>(parts.size()); ++i) {
        // Scaling applies before rotation, so a lying picture is also sized as an upright one and
        // fills its wide cell after the quarter turn.
        utils::scaleToSize(parts[i], kShort * scale, kLong * scale);
        if (_lying) parts[i]->setRotation(-90);
        // Reading order starts at the top, but y grows upwards, so rows count down. With 2 x 2
        // upright stickers at full scale, index 1 is centred at (477, 673.5) and index 2 at (159,
        // 224.5).
        parts[i]->setPosition((static_cast<float>(i % _columns) + 0.5f) * width * scale,
                              (static_cast<float>(_rows - 1 - i / _columns) + 0.5f) * height * scale);
        parts[i]->visit();
    }
    canvas->end();
    RTSprite* picture = RTSprite::create(canvas->getSprite()->getTexture());
    // The texture of a render target is upside down.
    picture->setFlipY(true);
    // Stretches the picture over the gap as well, to fill the card up to its margins of 20 and 16.
    utils::scaleToSize(picture, whole.width + _gap.width, whole.height + _gap.height);
    _picture->addChild(picture);
}

// --- under the finger

float StickerSprite::press(const CCPoint& touchPoint) {
    if (!_faceDown || _face->getActionByTag(kFlipTag) || _face->getActionByTag(kPressTag) || _face->getScale() >= kPressScale) return 0;
    _face->stopActionByTag(kReleaseTag);
    // A lift from halfway takes half the time: from scale 1.05 it is 0.075 s instead of 0.15.
    const float way = (kPressScale - _face->getScale()) / (kPressScale - 1), time = kPressTime * way;
    // The face leans away from the finger by a tenth of its distance from the centre. The touch
    // point has to be in the coordinates of the card's parent, as getPosition() is.
    CCAction* lift = CCSpawn::create(CCScaleTo::create(time, kPressScale), CCMoveTo::create(time, (getPosition() - touchPoint) * 0.1f),
                                     CCRotateTo::create(time, 0));
    lift->setTag(kPressTag);
    _face->runAction(lift);
    // A fade-out still running from letGo would end by hiding the glow again.
    _glow->stopAllActions();
    _glow->setVisible(true);
    _glow->runAction(CCFadeIn::create(time));
    return time;
}

float StickerSprite::letGo() {
    if (!_faceDown || _face->getActionByTag(kFlipTag) || _face->getActionByTag(kReleaseTag) || _face->getScale() <= 1) return 0;
    _face->stopActionByTag(kPressTag);
    // The mirror of press: the time shrinks with the height that is left to fall. reveal() waits
    // for it before it flips.
    const float time = kPressTime * (_face->getScale() - 1) / (kPressScale - 1);
    CCAction* lower = CCSpawn::create(CCScaleTo::create(time, 1), CCMoveTo::create(time, {0, 0}), CCRotateTo::create(time, 0));
    lower->setTag(kReleaseTag);
    _face->runAction(lower);
    _glow->stopAllActions();
    _glow->runAction(CCSequence::create(CCFadeOut::create(time), CCHide::create()));
    return time;
}

// --- turning over

void StickerSprite::reveal(bool playSound) {
    // Kept even if the card is already face up, as _showBadge reads it later.
    _playsSound = playSound;
    setRotation(0);
    if (!_faceDown || _face->getActionByTag(kFlipTag)) return;
    const float wait = letGo();
    _glow->setVisible(false);
    // letGo returns early while the scale is still 1, and so leaves a press that has just begun.
    // It would pull at the scale during the flip.
    _face->stopActionByTag(kPressTag);
    // A lying card turns by a quarter after the flip, and _onTurned has to wait for it. Without a
    // lift to undo, the face is edge-on at 0.2 s and open at 0.4 s, and _onTurned comes at 0.4 s,
    // or at 0.6 s if it lies.
    const float endPause = _lying ? kFlipTime : 0;
    if (_lying) _face->runAction(CCSequence::create(CCDelayTime::create(wait + 2 * kFlipTime), CCRotateTo::create(kFlipTime, -90)));
    else _face->setRotation(0);
    CCAction* flip =
        CCSequence::create(CCDelayTime::create(wait), CCScaleTo::create(kFlipTime, 0, 1), CCCallFunc::create(this, &StickerSprite::_turnFace),
                           CCScaleTo::create(kFlipTime, 1, 1), CCDelayTime::create(endPause), CCCallFunc::create(this, &StickerSprite::_onTurned));
    flip->setTag(kFlipTag);
    _face->runAction(flip);
    // The skew jumps from 7 to -7 while the face has no width, so the jump is not seen and the
    // flip seems to have depth.
    _face->runAction(CCSequence::create(CCDelayTime::create(wait), CCSkewBy::create(kFlipTime, 0, 7), CCSkewTo::create(0, 0, -7),
                                        CCSkewTo::create(kFlipTime, 0, 0)));
    if (playSound) SoundManager::getInstance()->playEffect(StickerCollection::getSound(_rare ? "tc_pack_reveal_rare" : "tc_pack_reveal_single"));
}

void StickerSprite::_turnFace() {
    // Runs while the face is edge-on. The picture of a rare card stays hidden, so that the sweep
    // can uncover it over the background.
    if (!_sweepIsPending) _picture->setVisible(true);
    if (_back) _back->removeFromParent();
    _back = nullptr;
    for (CCNode* shown : {_background, _spinner}) {
        if (shown) shown->setVisible(true);
    }
}

void StickerSprite::_onTurned() {
    _faceDown = false;
    // With the spinner still there the picture is missing; _showPicture will start the sweep when
    // it comes, since _faceDown is false from here on.
    if (!_spinner && _sweepIsPending) _sweepLight();
    else if (_isNew) _showBadge(false);
}

// As its art lies: what the player sees on the left.
CCPoint StickerSprite::_getSweepStart() const { return _lying ? CCPoint(0, kLong) : CCPoint(-kShort, 0); }

// A band of light uncovers the picture of a rare sticker from left to right, as the player sees it.
void StickerSprite::_sweepLight() {
    _sweepIsPending = false;
    // Keeps the picture alive between its two parents. Removing it without cleanup leaves its
    // actions in place.
    const RefPtr<CCNode> held = _picture;
    _picture->removeFromParentAndCleanup(false);
    _clip->addChild(_picture);
    _picture->setVisible(true);
    // The mask starts one picture length to the side and slides home. On a lying card it comes
    // from above, which the quarter turn of the face makes the left.
    _stencil->setPosition(_getSweepStart());
    _stencil->runAction(CCMoveTo::create(kSweepTime, {0, 0}));
    if (CCSprite* light = CCSprite::createWithSpriteFrameName("stickers_kit_reveal_fx")) {
        light->setScale(3, (_lying ? kShort : kLong) / light->getContentSize().height);
        light->setRotation(_lying ? 90 : 0);
        // Half the mask's way keeps the light on the mask's edge: on an upright card the edge goes
        // from -157 to 161 and the light from -159 to 159.
        light->setPosition(_getSweepStart() * 0.5f);
        light->runAction(CCSequence::create(CCMoveTo::create(kSweepTime, _getSweepStart() * -0.5f), CCRemoveSelf::create()));
        _addToFace(light, kLightZ);
    }
    _picture->setTintOffset({255, 255, 255, 0});
    // Lasts 1.3 s against the mask's 1.2, so _endSweep takes the picture out of the clip after the
    // mask has arrived.
    _picture->runAction(CCSequence::create(CCFlashAdvancedTintTo::create(kSweepTime + 0.1f, {255, 255, 255, 255}, {0, 0, 0, 0}, true),
                                           CCCallFunc::create(this, &StickerSprite::_endSweep)));
}

void StickerSprite::_endSweep() {
    const RefPtr<CCNode> held = _picture;
    // Called from the picture's own action, which a cleanup would stop while it is running.
    _picture->removeFromParentAndCleanup(false);
    _addToFace(_picture, kPictureZ);
    _removePlaceholders();
    _showRareLabel();
    if (_isNew) _showBadge(false);
}

// --- what is written on it

void StickerSprite::setNew() {
    _isNew = true;
    // A face-down card just remembers it; _onTurned or _endSweep shows the badge later.
    if (!_faceDown) _showBadge(true);
}

void StickerSprite::_showBadge(bool immediately) {
    const CCSize card = _getCardSize(true);
    // The upper left corner of the card as the player sees it: (-149, 216.5) for an upright one.
    _badge->setPosition(20 - card.width / 2, card.height / 2 - 16);
    _badge->setVisible(true);
    const auto add = [this](CCNode* node, const CCPoint& position, int z) {
        node->setPosition(position);
        _badge->addChild(node, z);
        pulseForeverWithDelay(node, node->getScale(), node->getScale() * kBadgePulse, 0.3f, 0.3f, 0.6f);
    };
    TextStyle style(37);
    style.upperCase = true;
    Textfield* text = Textfield::create(TextManager::getText("CollectionStickerNew"), style, TextStroke(3, ccBLACK, {0, -1.5f}));
    text->setRotation(-25);
    add(text, {62, -54}, 1);
    add(createSprite("stickers_kit_new_ico"), {10, -10}, 0);
    if (immediately) return;
    _badge->runAction(CCFadeIn::create(0.2f));
    if (_playsSound) SoundManager::getInstance()->playEffect("ho/ho_clue");
}

void StickerSprite::_showRareLabel() {
    TextStyle style(56, {255, 224, 120});
    Textfield* label = Textfield::create(TextManager::getText("CollectionStickerRare"), style, TextStroke(4, ccBLACK, {0, -1}));
    if (!label) return;
    label->setOpacity(0);
    addChild(label, 2);
    // Fades and rises at the same time: it lives for 1.7 s and climbs during the first. As a child
    // of the card it stays upright above a turned face.
    label->runAction(CCSequence::create(CCFadeIn::create(0.1f), CCDelayTime::create(1.4f), CCFadeOut::create(0.2f), CCRemoveSelf::create()));
    label->runAction(CCEaseSineOut::create(CCMoveBy::create(1, {0, 100})));
}

void StickerSprite::sweepOver(CCNode* light, float duration) {
    light->setRotation(_lying ? 90 : 0);
    // Starts and ends beyond the edges: on an upright card from -190.8 to 190.8, where the picture
    // reaches 159. The clip cuts off the rest, and the light removes itself at the end.
    light->setPosition(_getSweepStart() * 0.6f);
    light->runAction(CCSequence::create(CCMoveTo::create(duration, _getSweepStart() * -0.6f), CCRemoveSelf::create()));
    _clip->addChild(light);
}

// What runs below a hidden card stays hidden with it.
void StickerSprite::setVisible(bool visible) {
    CCNodeRGBA::setVisible(visible);
    // There is no picture before _build.
    if (!_picture) return;
    // Switches the picture's children and not _picture itself, whose own flag keeps the picture of
    // a face-down card hidden.
    for (auto* child : _picture->getChildren()->as<CCNode>()) child->setVisible(visible);
}

}  // namespace vorlane
