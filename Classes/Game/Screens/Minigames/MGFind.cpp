/*
 * Runs a search for a clue under a heap of things that the player drags away. The clue is put on
 * the table before the heap, so it is drawn beneath; the things fly in when the screen is shown,
 * and touches count from the start of the game. A touch is given to the topmost thing under it,
 * and to the clue just where no thing lies. Letting go of the clue ends the game, which sets
 * _isWon; from then on input and updates are ignored while the heap flies apart and the clue moves
 * to its place in the popup.
 */
#include "Screens/Minigames/MGFind.h"

#include <algorithm>
#include <cstdlib>

#include "Case/ClueNode.h"
#include "Effect/AlphaMask.h"
#include "Screens/Minigames/MGFindTrash.h"
#include "Sound/SoundManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kDesignHeight = 600;  // sizes of the heap are told for a window of that height

// How many things hide the clue, and how far apart they lie.
struct HeapLevel {
    int pieces;
    float spread;
};
// The index is the level that readLevel() returns, so a new row here also raises the highest level
// allowed.
constexpr HeapLevel kLevels[] = {{25, 45}, {35, 52}, {50, 60}, {100, 55}};
constexpr int kFirstHidingLevel = 2;  // the clue is not shown until the game begins
constexpr int kScatteredLevel = 3;    // over the whole table, not in one heap

float getHeapScale() { return getWindowSize().height / kDesignHeight; }

// The level is the third part of the mode. A missing part or one that isn't a number gives 0, and
// a number is kept within the table: 7 becomes 3.
int readLevel(const std::vector<std::string>& mode) {
    return mode.size() > 2 ? std::clamp(std::atoi(mode[2].c_str()), 0, static_cast<int>(std::size(kLevels)) - 1) : 0;
}

std::string findSheet(const std::vector<std::string>& mode) {
    return mode.size() > 1 ? FileUtils::resolveContentPath(utils::resolveResourcePath("find_" + mode[1], ".plist")) : "";
}

// From the middle of a heap: a round ground first, then four arms.
std::vector<CCPoint> makeHeapPlaces(float spread) {
    std::vector<CCPoint> places;
    for (int i = 0; i < 25; ++i) {
        const int x = i % 5 - 2, y = i / 5 - 2;
        // Leaves out the four corners of the 5 by 5 grid, where |x * y| is 4, so 21 places remain.
        // The arms add 12 on the diagonals, which makes 33.
        if (std::abs(x * y) < 4) places.emplace_back(static_cast<float>(x) * spread, static_cast<float>(y) * spread);
    }
    for (const float arm : {100.0f, 200.0f, 300.0f}) {
        for (const CCPoint& corner : {CCPoint(1, 1), CCPoint(-1, -1), CCPoint(1, -1), CCPoint(-1, 1)}) places.push_back(corner * arm);
    }
    return places;
}

}  // namespace

MGFind* MGFind::create(ClueNode* clue) { return autoreleased(new MGFind(clue, utils::split(clue->getMode(), "_"))); }

MGFind::MGFind(ClueNode* clue, const std::vector<std::string>& mode)
    : MinigameScreen(clue, MinigameKind::Find), _level(readLevel(mode)), _sheet(findSheet(mode)) {
    loadSheet(_sheet);
}

MGFind::~MGFind() {
    // The table may still be alive when this object is gone, and must not pass touches on to it.
    if (_table) _table->setDelegate(nullptr);
}

std::vector<std::string> MGFind::getSoundEffects() {
    std::vector<std::string> sounds = MinigameScreen::getSoundEffects();
    for (const char* name : {"minigames/mg_restoredrop", "minigames/mg_rfstart", "case/cse_positivefb"}) sounds.emplace_back(name);
    return sounds;
}

// --- building

void MGFind::buildGame() {
    _table = SimpleLayer::create("", false);
    _table->setDelegate(this);
    // Moved by half a window, the table counts its places from the lower left corner, with half
    // the window's size as the middle.
    _table->setPosition(-getWindowSize().width / 2, -getWindowSize().height / 2);
    getBackgroundLayer()->addChild(_table);
    _buildClue();
    _buildHeap();
}

void MGFind::_buildClue() {
    // The clue's own picture comes first, then that of the result. With neither the sprite stays
    // null, and the game ends as soon as it starts.
    const std::string own = findResource(0, ".webp"), path = own.empty() ? findResultPicture() : own;
    _clueSprite = path.empty() ? nullptr : CCSprite::create(path);
    if (!_clueSprite) return;
    _clueMask = std::make_unique<AlphaMask>(_clueSprite);
    const float scale = 2 * getClue()->getFindScale();
    const auto scaleTo = [](float seconds, float factor) { return CCEaseInOut::create(CCScaleTo::create(seconds, factor), 2); };
    _clueSprite->setScale(scale);
    _clueSprite->setRotation(utils::randomFloat(0, 360));
    _clueSprite->setVisible(false);
    // Pulses between its full size and three quarters of it. The first step of the first round
    // changes nothing, so the clue rests for 0.7 s before it shrinks.
    _clueSprite->runAction(CCRepeatForever::create(CCSequence::create(scaleTo(0.7f, scale), scaleTo(0.5f, scale * 0.75f))));
    _table->addChild(_clueSprite);
}

// Things wait below the window. Each round brings all kinds of them, in another order.
void MGFind::_buildHeap() {
    std::vector<Kind> kinds = _readKinds();
    if (kinds.empty()) return;
    const int count = kLevels[_level].pieces;
    // A batch draws from a single texture, that of the first kind, so the frames of the sheet must
    // share it.
    CCSpriteBatchNode* batch = CCSpriteBatchNode::createWithTexture(CCSprite::createWithSpriteFrameName(kinds.front().frame)->getTexture(), count);
    _table->addChild(batch);
    for (int i = 0; i < count; ++i) {
        const int last = static_cast<int>(kinds.size()) - 1, next = i % (last + 1);
        // Shuffles as it goes: the kind for this piece is drawn from those not yet used in this
        // round. With 10 kinds, 25 pieces are two full rounds and 5 different ones.
        std::swap(kinds[static_cast<std::size_t>(next)], kinds[static_cast<std::size_t>(utils::randomInt(next, last))]);
        const Kind& kind = kinds[static_cast<std::size_t>(next)];
        MGFindTrash* piece = MGFindTrash::create(kind.frame, kind.mask);
        piece->setScale(getHeapScale());
        piece->setPosition(getWindowSize().width / 2, -getHeapScale() * piece->getContentSize().height);
        batch->addChild(piece);
        _heap.push_back(piece);
    }
}

// Makes one mask for each kind rather than for each piece. A sheet that is missing or has no
// frames gives an empty list, and the game then goes on without a heap.
std::vector<MGFind::Kind> MGFind::_readKinds() const {
    std::vector<Kind> kinds;
    CCDictionary* frames = _sheet.empty() ? nullptr : utils::getDictionaryForKey(CCDictionary::createWithContentsOfFile(_sheet), "frames");
    if (!frames) return kinds;
    for (auto* frame : frames->allKeys()->as<CCString>()) {
        CCSprite* picture = CCSprite::createWithSpriteFrameName(frame->getString());
        if (picture) kinds.push_back({frame->getString(), std::make_shared<AlphaMask>(picture)});
    }
    return kinds;
}

// --- the beginning

void MGFind::playStartSound() { SoundManager::getInstance()->playEffect("minigames/mg_rfstart"); }

void MGFind::onShown() {
    const float piecesPerSecond = _level == kScatteredLevel ? 180 : 90;
    const CCPoint middle =
        CCPoint(getWindowSize().width / 2, getWindowSize().height / 2) + CCPoint(utils::randomFloat(-300, 300), utils::randomFloat(-250, 250));
    if (_clueSprite) {
        // Up to 200 from the middle of the heap in both directions, so the clue isn't simply at
        // its centre.
        _clueSprite->setPosition(middle + CCPoint(utils::randomFloat(-200, 200), utils::randomFloat(-200, 200)));
        _clueSprite->setVisible(_level < kFirstHidingLevel);
    }
    for (int i = 0; i < static_cast<int>(_heap.size()); ++i) {
        CCActionInterval* flight = CCSpawn::create(CCEaseOut::create(CCMoveTo::create(0.3f, _getPlace(i, middle)), 3),
                                                   CCEaseOut::create(CCRotateTo::create(0.3f, utils::randomFloat(-360, 360)), 3));
        _heap[static_cast<std::size_t>(i)]->runAction(CCSequence::create(CCDelayTime::create(static_cast<float>(i) / piecesPerSecond), flight));
    }
    // Long enough for the last piece to land before the banner: 25 pieces need 24 / 90 + 0.3 =
    // 0.57 s and get 0.71 s, while 100 at the faster rate need 0.85 s and get 1.33 s.
    const float duration = static_cast<float>(_heap.size()) / 120 + 0.5f;
    runAction(CCSequence::create(CCDelayTime::create(duration), CCCallFunc::create(this, &MGFind::showIntroBanner)));
}

CCPoint MGFind::_getPlace(int piece, const CCPoint& middle) const {
    const float step = kLevels[_level].spread * getHeapScale();
    if (_level != kScatteredLevel) {
        const std::vector<CCPoint> places = makeHeapPlaces(step);
        // When the places run out they are used again from the first, so 50 pieces fill the 33
        // places once and lay 17 more on top.
        return middle + places[static_cast<std::size_t>(piece) % places.size()];
    }
    constexpr int kColumns = 7, kRows = 8;  // what doesn't fit into the window comes on top
    // There are 56 places, filled from the left and from the top. Piece 60 is in row 8, which
    // wraps to row 0, and in column 4, one step right of the middle.
    const int row = piece / kColumns % kRows;
    return {getWindowSize().width / 2 + static_cast<float>(piece % kColumns - kColumns / 2) * step,
            getWindowSize().height * 0.83f - static_cast<float>(row) * step};
}

void MGFind::onGameStarted() {
    if (!_clueSprite) return endGame();  // nothing to find
    // Touches are let in after the check above, so the touch methods can rely on the clue and its
    // mask.
    _table->setTouchEnabled(true);
    if (_clueSprite->isVisible()) return;
    _clueSprite->setVisible(true);
    _clueSprite->setOpacity(0);
    _clueSprite->runAction(CCFadeIn::create(0.2f));
}

void MGFind::update(float dt) {
    if (_isWon) return;
    for (MGFindTrash* piece : _heap) piece->update(dt);
}

// --- the player's hand

bool MGFind::layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) {
    constexpr float kTopBarShare = 0.95f, kReach = 50;
    if (_isWon || touch->getLocation().y > kTopBarShare * getWindowSize().height) return false;
    // A thing under the finger comes first, even one that another finger holds, so the clue can't
    // be taken through it. A touch on bare table is accepted as well, because it may slide onto a
    // thing later.
    if (!_pickUp(touch) && _isClueNear(touch->getLocation(), kReach)) _clueTouch = touch;
    return true;
}

// A finger that slides onto a thing takes it, too.
void MGFind::layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) {
    if (_isWon) return;
    if (MGFindTrash* held = _findTrashOf(touch)) held->dragTo(touch->getLocation());
    else _pickUp(touch);
}

void MGFind::layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) {
    constexpr float kReach = 100;
    // Both must be read before the touch is cancelled below, which clears them. A finger that
    // began on the clue but picked up a thing on its way doesn't win, nor does one that ends too
    // far from the clue.
    const bool beganOnClue = touch == _clueTouch, holdsTrash = _findTrashOf(touch) != nullptr;
    layerTouchCancelled(layer, touch, event);
    if (!_isWon && beganOnClue && !holdsTrash && _isClueNear(touch->getLocation(), kReach)) endGame();
}

void MGFind::layerTouchCancelled(Layer* layer, CCTouch* touch, CCEvent* event) {
    if (MGFindTrash* held = _findTrashOf(touch)) held->endDrag();
    if (touch == _clueTouch) _clueTouch = nullptr;
}

MGFindTrash* MGFind::_findTrashAt(const CCPoint& point) const {
    // Pieces were added to the batch in the order of the heap, so searching from the end finds the
    // topmost first. Where a piece is transparent, the search goes on to those beneath.
    const auto found = std::find_if(_heap.rbegin(), _heap.rend(), [&](const MGFindTrash* piece) { return piece->isOpaqueAt(point); });
    return found == _heap.rend() ? nullptr : *found;
}

MGFindTrash* MGFind::_findTrashOf(CCTouch* touch) const {
    const auto found = std::find_if(_heap.begin(), _heap.end(), [touch](const MGFindTrash* piece) { return piece->getTouch() == touch; });
    return found == _heap.end() ? nullptr : *found;
}

// What another finger holds stays with it. True when there is something below the finger.
bool MGFind::_pickUp(CCTouch* touch) {
    MGFindTrash* piece = _findTrashAt(touch->getLocation());
    if (!piece || piece->getTouch()) return piece != nullptr;
    // An action that still moves the piece would pull it away from the finger.
    piece->stopAllActions();
    piece->startDrag(touch);
    SoundManager::getInstance()->playEffect("minigames/mg_restoredrop");
    return true;
}

// Tries points 5 apart in a square around the finger, and one opaque point of the clue is enough.
// A reach of 50 means up to 21 * 21 = 441 tests, and doubling it makes about four times as many.
// The transform takes in the clue's present turn and pulsing size.
bool MGFind::_isClueNear(const CCPoint& point, float reach) const {
    constexpr float kStep = 5;
    const CCAffineTransform toClue = _clueSprite->worldToNodeTransform();
    for (float y = -reach; y <= reach; y += kStep) {
        for (float x = -reach; x <= reach; x += kStep) {
            if (_clueMask->isOpaqueAt(toClue.apply(point + CCPoint(x, y)))) return true;
        }
    }
    return false;
}

// --- the end

void MGFind::onGameEnded() {
    // The end is played once; a second call would start the flights and the popup again.
    if (_isWon) return;
    _isWon = true;
    _table->setTouchEnabled(false);
    playEndSound();
    if (!_clueSprite) return _openEndPopup();
    showWinText("MGFindWin", _clueSprite->getPosition());
    _pushHeapAway();
    _liftClue();
}

void MGFind::_pushHeapAway() {
    for (MGFindTrash* piece : _heap) {
        const CCPoint way = piece->getPosition() - _clueSprite->getPosition();
        piece->stopAllActions();
        // The way grows with the square of the distance: a piece 10 right of and 20 below the clue
        // moves by (200, -400). The 1 keeps offsets below one unit from shrinking further, and a
        // piece exactly on the clue stays there.
        piece->runAction(CCEaseOut::create(CCMoveBy::create(1, way * std::max({1.0f, std::abs(way.x), std::abs(way.y)})), 1.5f));
    }
}

// It swells, and then goes to where the popup shows it, and lies there until the popup has faded in.
void MGFind::_liftClue() {
    constexpr float kGlowSize = 15;
    // The pulsing would work against the scaling below, and a fade-in cut short here would leave
    // the clue half transparent, hence the full opacity after it.
    _clueSprite->stopAllActions();
    _clueSprite->setOpacity(255);
    if (CCSprite* glow = utils::createGlowSprite(_clueSprite, {255, 255, 255, 255}, kGlowSize)) {
        const CCSize size = _clueSprite->getContentSize();
        glow->setPosition(size.width / 2, size.height / 2);
        glow->setOpacity(0);
        glow->runAction(CCSequence::create(CCFadeIn::create(0.3f), CCDelayTime::create(0.4f), CCFadeOut::create(0.3f)));
        // A child counts from the lower left corner of its parent, hence half the size for its
        // place; the negative order puts the glow behind the picture.
        _clueSprite->addChild(glow, -1);
    }
    _clueSprite->runAction(
        CCSequence::create(CCEaseOut::create(CCScaleBy::create(0.2f, 2), 1.5f), CCEaseIn::create(CCScaleBy::create(0.4f, 0.5f), 1.5f)));
    // Left of the middle by 0.231 of the window's height, which is 138.6 in a window 600 high.
    const CCPoint place(getWindowSize().width / 2 - getWindowSize().height * 0.231f, getWindowSize().height / 2);
    const auto ease = [](CCActionInterval* action) { return CCEaseExponentialIn::create(action); };
    // The flight takes from 1 s to 2 s and ends upright at scale 2. The popup opens then, and the
    // clue is removed at 3 s.
    _clueSprite->runAction(CCSequence::create(
        CCDelayTime::create(1), CCSpawn::create(ease(CCRotateTo::create(1, 0)), ease(CCMoveTo::create(1, place)), ease(CCScaleTo::create(1, 2))),
        CCCallFunc::create(this, &MGFind::_openEndPopup), CCDelayTime::create(1), CCRemoveSelf::create()));
}

void MGFind::_openEndPopup() { showEndPopup(true, false); }

}  // namespace vorlane
