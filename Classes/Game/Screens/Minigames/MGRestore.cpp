/*
 * Lets the player put a torn picture together from pieces that are dragged with one or more
 * fingers. buildGame() reads the pieces and the tapes from the layout, and each tape names two
 * pieces that belong side by side. Pieces lie in _resting and move to _lifted while a finger holds
 * them, so the parent tells whether a piece is free. A drop near a partner leads to _join(), which
 * merges groups and lowers _groups until one is left and the game ends. All positions are those of
 * the window, with the origin in its lower left corner.
 */
#include "Screens/Minigames/MGRestore.h"

#include <algorithm>
#include <cstdlib>

#include "Player/Player.h"
#include "Screens/Minigames/MGRestorePiece.h"
#include "Screens/Minigames/MinigameTopBar.h"
#include "Screens/Stage/DragHand.h"
#include "Sound/SoundManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "json/CCJSONObject.h"

namespace vorlane {

namespace {

constexpr const char* kSparkle = "data/app/ui/minigames/restore/restore_sparkle";
// The distance between where a group is and where it belongs beside its partner must be below this
// for it to snap.
constexpr float kSnapDistance = 80;
constexpr float kTopShare = 0.94f;  // of the window, up to which pieces may lie
constexpr float kMargin = 30;
constexpr int kTapeZ = 1;

// "120,45.5" becomes (120, 45.5). Text that does not split into exactly two parts gives (0, 0).
CCPoint readPlace(CCJSONObject* places, const std::string& name) {
    const std::vector<std::string> numbers = utils::split(places->getObject(name)->getString("position"), ",");
    return numbers.size() == 2 ? CCPoint(std::strtof(numbers[0].c_str(), nullptr), std::strtof(numbers[1].c_str(), nullptr)) : CCPointZero;
}

// How much of a strip lies on a piece: points of a coarse grid where both are opaque.
int countShared(const MGRestorePiece& strip, const MGRestorePiece& piece) {
    // A box of 100 by 40 is tested at 50 * 20 = 1000 points. The counts are only compared with
    // each other, so the coarse grid is enough.
    constexpr float kStep = 2;
    const CCRect box = strip.getHomeBox();
    int count = 0;
    for (float y = box.getMinY(); y < box.getMaxY(); y += kStep) {
        for (float x = box.getMinX(); x < box.getMaxX(); x += kStep) count += strip.isOpaqueAtHome({x, y}) && piece.isOpaqueAtHome({x, y});
    }
    return count;
}

}  // namespace

MGRestore* MGRestore::create(ClueNode* clue) { return autoreleased(new MGRestore(clue)); }

MGRestore::MGRestore(ClueNode* clue) : MinigameScreen(clue, MinigameKind::Restore) { loadSheet(findResource(0, ".plist")); }

// The table may outlive this object and must not call it afterwards.
MGRestore::~MGRestore() {
    if (_table) _table->setDelegate(nullptr);
}

std::vector<std::string> MGRestore::getSoundEffects() {
    std::vector<std::string> sounds = MinigameScreen::getSoundEffects();
    for (const char* name : {"rfstart", "restoreselect", "restorefb", "restoredrop"}) sounds.push_back(std::string("minigames/mg_") + name);
    return sounds;
}

// --- building

void MGRestore::buildGame() {
    _table = SimpleLayer::create("", false);
    _table->setDelegate(this);
    // Puts the table's origin in the lower left corner of the window, so that touch locations and
    // piece positions can be subtracted from each other directly.
    _table->setPosition(-getWindowSize().width / 2, -getWindowSize().height / 2);
    getBackgroundLayer()->addChild(_table);
    _resting = CCNode::create();
    _lifted = CCNode::create();
    _table->addChild(_resting);
    // Added after _resting, so held pieces, hints and sparks are drawn above everything that lies
    // on the table.
    _table->addChild(_lifted);
    _buildPieces();
    // Starts with every piece as a group of its own, and each join takes one off. At 1 the picture
    // is whole.
    _groups = static_cast<int>(_pieces.size());
    setScoreDivisor(_groups);
}

// They wait below the window.
void MGRestore::_buildPieces() {
    constexpr float kShare = 0.85f / 1024;
    CCJSONObject* layout = readLayout();
    CCJSONObject* places = layout ? layout->getObject("pieces") : nullptr;
    if (!places) return;
    for (const std::string& name : places->keys()) {
        MGRestorePiece* piece = MGRestorePiece::create(name, readPlace(places, name));
        if (!piece) continue;
        // The pieces grow with the window: a height of 1024 gives a scale of 0.85, one of 1536
        // gives 1.275.
        piece->setScale(getWindowSize().height * kShare);
        piece->setPosition(getWindowSize().width / 2, -piece->getContentSize().height);
        _resting->addChild(piece);
        _pieces.push_back(piece);
    }
    // Has to follow the pieces, because each tape looks among them for its two neighbours.
    if (CCJSONObject* tapes = layout->getObject("tapes")) _buildTapes(tapes);
}

// Each joins the two pieces that it covers most. One that reaches fewer is left out.
void MGRestore::_buildTapes(CCJSONObject* places) {
    for (const std::string& name : places->keys()) {
        MGRestorePiece* strip = MGRestorePiece::create(name, readPlace(places, name));
        if (!strip) continue;
        std::vector<std::pair<int, MGRestorePiece*>> covered;
        for (MGRestorePiece* piece : _pieces) {
            // The boxes are compared first, which spares the count of points for pieces that are
            // far away.
            if (piece->getHomeBox().intersectsRect(strip->getHomeBox())) covered.emplace_back(countShared(*strip, *piece), piece);
        }
        if (covered.size() < 2) continue;
        // Only the two largest counts need to be in order: of 40, 310 and 275 the tape gets the
        // pieces with 310 and 275.
        std::partial_sort(covered.begin(), covered.begin() + 2, covered.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
        _tapes.push_back({strip, covered[0].second, covered[1].second});
    }
}

// --- the beginning

void MGRestore::playStartSound() { SoundManager::getInstance()->playEffect("minigames/mg_rfstart"); }

void MGRestore::onShown() {
    runAction(CCSequence::create(CCDelayTime::create(0.8f), CCCallFunc::create(this, &MGRestore::showIntroBanner)));
    const bool inTutorial = Player::getInstance()->isInTutorial();
    for (std::size_t i = 0; i < _pieces.size(); ++i) {
        const CCSize size = _pieces[i]->boundingBox().size;
        const CCPoint place = inTutorial ? _getTutorialPlace(static_cast<int>(i), size) : _getScatterPlace(size);
        // Each piece takes between 0.8 and 1.3 s, so they do not all arrive at the same moment.
        _pieces[i]->runAction(CCEaseExponentialOut::create(CCMoveTo::create(0.8f + utils::randomFloat(0, 0.5f), place)));
    }
}

CCPoint MGRestore::_getScatterPlace(const CCSize& size) const {
    const float width = getWindowSize().width, height = getWindowSize().height;
    // The random shares are meant for the middle of the piece, hence the half sizes. In a window
    // 1000 wide, a share of 0.5 puts a piece 200 wide at x = 400, and it reaches to 600.
    return {width * utils::randomFloat(0.2f, 0.8f) - size.width / 2, height * utils::randomFloat(0.25f, 0.75f) + size.height / 2};
}

// Always the same, so that no piece hides another.
CCPoint MGRestore::_getTutorialPlace(int index, const CCSize& size) const {
    constexpr CCPoint kPlaces[] = {{0.65f, 0.9f}, {0.35f, 0.9f}, {0.52f, 0.4f}, {0.1f, 0.9f}, {0.2f, 0.5f}};
    // From the sixth piece on the share is (0, 0), which the limits below turn into the lower left
    // corner, one margin away from the edges.
    const CCPoint share = index < 5 ? kPlaces[index] : CCPointZero;
    const float highest = getWindowSize().height - static_cast<float>(getTopBar()->getHeight()) - kMargin;
    return {std::clamp(share.x * getWindowSize().width, kMargin, getWindowSize().width - kMargin - size.width),
            std::clamp(share.y * getWindowSize().height, size.height + kMargin, highest)};
}

void MGRestore::onGameStarted() {
    _table->setTouchEnabled(true);
    // Only tapes can join pieces, so without one the picture could never be finished.
    if (_groups < 2 || _tapes.empty()) endGame();  // nothing to put together
    else _showHand();
}

// In the first case, until two pieces are together: who only clicks would never get on. It takes the shortest way that ends in the window.
void MGRestore::_showHand() {
    // The old hand goes in any case. Picking up a piece therefore hides it, because _held is not
    // empty then, and letting go without a join brings a new one.
    if (_hand) _hand->removeFromParent();
    _hand = nullptr;
    if (!Player::getInstance()->isInTutorial() || !_held.empty() || _groups < static_cast<int>(_pieces.size())) return;
    MGRestorePiece* piece = nullptr;
    CCPoint way;
    for (const Tape& tape : _tapes) {
        // Each tape is tried both ways, since either piece could be the one to move. A place
        // counts only if _keepInWindow() leaves it unchanged, which means that the whole group
        // fits there.
        for (const auto& [moving, resting] : {std::pair(tape.first, tape.second), std::pair(tape.second, tape.first)}) {
            const CCPoint place = moving->getPlaceBeside(resting), newWay = place - moving->getPosition();
            if (!(_keepInWindow(moving, place) == place) || (piece && newWay.getLength() >= way.getLength())) continue;
            piece = moving;
            way = newWay;
        }
    }
    if (!piece) return;
    const CCRect box = piece->getGroupBox();
    // The group box is relative to the position of the piece, so the hand starts in the middle of
    // the group and not at its origin.
    const CCPoint from = piece->getPosition() + CCPoint(box.getMidX(), box.getMidY());
    _hand = DragHand::create([=] { return DragHand::Way(from, from + way); }, piece->renderGroup());
    _table->addChild(_hand);
}

// --- the player's hand

bool MGRestore::layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) {
    constexpr float kTopBarShare = 0.95f;
    if (_isWon || touch->getLocation().y > kTopBarShare * getWindowSize().height) return false;
    if (_pickUp(touch)) SoundManager::getInstance()->playEffect("minigames/mg_restoreselect");
    // Also true when no piece was hit, because only then do the moves of this finger arrive, and
    // layerTouchMoved() can pick something up later.
    return true;
}

// A finger that slides onto a piece takes it, too.
void MGRestore::layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) {
    if (_isWon) return;
    // Held pieces are looked up by touch, so several fingers can each drag their own.
    const auto held = std::find_if(_held.begin(), _held.end(), [touch](const Held& one) { return one.touch == touch; });
    if (held != _held.end()) _drag(*held);
    else _pickUp(touch);
}

void MGRestore::layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) {
    const auto found = std::find_if(_held.begin(), _held.end(), [touch](const Held& one) { return one.touch == touch; });
    if (found == _held.end()) return;
    // Copied before the entry is erased. The entry must be gone before _showHand(), which shows
    // nothing while something is held.
    const Held held = *found;
    _held.erase(found);
    _drop(held);
    _showHand();
}

// The uppermost one below the finger.
bool MGRestore::_pickUp(CCTouch* touch) {
    // Goes backwards because later children are drawn on top. The cast below needs _resting to
    // hold nothing but pieces, which is why hints and sparks are put into _lifted.
    CCArray* candidates = _resting->getChildren();
    for (int i = candidates->count() - 1; i >= 0; --i) {
        // Keeps the piece alive between leaving _resting and entering _lifted.
        const RefPtr<MGRestorePiece> piece = static_cast<MGRestorePiece*>(candidates->objectAtIndex(i));
        if (!piece->isOpaqueAt(touch->getLocation())) continue;
        // A piece that is still gliding in would otherwise go on moving against the finger.
        piece->stopAllActions();
        piece->removeFromParentAndCleanup(false);
        _lifted->addChild(piece);
        piece->setLifted(true);
        // The third value is the distance from the piece's position to the finger. _drag()
        // subtracts it, so the piece does not jump to the fingertip.
        _held.push_back({touch, piece, touch->getLocation() - piece->getPosition(), nullptr});
        _showHand();
        _drag(_held.back());
        return true;
    }
    return false;
}

// All of the group, below the top bar.
CCPoint MGRestore::_keepInWindow(const MGRestorePiece* piece, const CCPoint& wanted) const {
    // The limits come from a box relative to the position: with a box from -50 to 250 in a window
    // 1000 wide, x stays between 50 and 750. For a group larger than the window the max() keeps
    // the upper limit from falling below the lower one, which std::clamp does not allow.
    const CCRect box = piece->getGroupBox();
    return {std::clamp(wanted.x, -box.getMinX(), std::max(-box.getMinX(), getWindowSize().width - box.getMaxX())),
            std::clamp(wanted.y, -box.getMinY(), std::max(-box.getMinY(), kTopShare * getWindowSize().height - box.getMaxY()))};
}

void MGRestore::_drag(Held& held) {
    held.piece->setPosition(_keepInWindow(held.piece, held.touch->getLocation() - held.grip));
    // Looked up again with each move and kept for _drop(), so the piece snaps to the partner that
    // the hint showed last.
    held.partner = _findPartner(held.piece);
    if (held.partner) held.piece->showHint(_lifted, held.piece->getPlaceBeside(held.partner));
    else held.piece->hideHint();
}

// A resting group that a tape joins to this one, and that is close to where it belongs.
MGRestorePiece* MGRestore::_findPartner(MGRestorePiece* piece) const {
    // The piece must stand for its whole group, since it is compared with what getGroup() returns.
    // The first tape that fits wins, not the nearest partner. Groups in another finger's hold are
    // passed over.
    for (const Tape& tape : _tapes) {
        MGRestorePiece *first = tape.first->getGroup(), *second = tape.second->getGroup();
        MGRestorePiece* other = first == piece ? second : second == piece ? first : nullptr;
        if (!other || other->getParent() != _resting) continue;
        if (piece->getPosition().getDistance(piece->getPlaceBeside(other)) < kSnapDistance) return other;
    }
    return nullptr;
}

void MGRestore::_drop(const Held& held) {
    // Leaving _lifted could release the piece, so it is held until its new parent has it.
    const RefPtr<MGRestorePiece> piece = held.piece;
    piece->setLifted(false);
    piece->hideHint();
    piece->removeFromParentAndCleanup(false);
    // Somebody else's finger may have taken the partner meanwhile.
    const bool snaps = held.partner && held.partner->getParent() == _resting;
    SoundManager::getInstance()->playEffect(snaps ? "minigames/mg_restorefb" : "minigames/mg_restoredrop");
    if (snaps) _join(held.partner, piece);
    else _resting->addChild(piece, -static_cast<int>(piece->getChildrenCount()));
}

// What was laid down in its place earlier may now have a neighbour, too.
void MGRestore::_join(MGRestorePiece* group, MGRestorePiece* piece) {
    // The resting group takes in the other one and so stays a child of _resting, which the next
    // search and the reordering rely on.
    group->join(piece);
    --_groups;
    // Must come before the next search. It drops the tapes that are now inside the group, and with
    // one of those _findPartner() could return the group itself.
    _showTapes();
    // Each further join lowers _groups, so this comes to an end. The last call in the chain does
    // the reordering and checks for the end.
    if (MGRestorePiece* next = _findPartner(group)) return _join(group, next);
    // The more children a group has, the lower it lies: one with five gets -5 and a piece without
    // any gets 0, so small pieces are not buried below large groups.
    _resting->reorderChild(group, -static_cast<int>(group->getChildrenCount()));
    if (_groups == 1) endGame();
}

void MGRestore::_showTapes() {
    const auto isJoined = [](const Tape& tape) { return tape.first->getGroup() == tape.second->getGroup(); };
    for (const Tape& tape : _tapes) {
        if (!isJoined(tape)) continue;
        tape.first->getGroup()->join(tape.strip, kTapeZ);
        const CCSize size = tape.strip->getContentSize();
        // Sparks at the middle and at two opposite corners of the strip. World coordinates fit
        // here because the table starts at the corner of the window.
        for (const float share : {0.5f, 0.0f, 1.0f}) _sparkle(tape.strip->convertToWorldSpace({size.width * share, size.height * share}));
    }
    // A joined tape is removed, so it is stuck on and sparkles only once.
    _tapes.erase(std::remove_if(_tapes.begin(), _tapes.end(), isJoined), _tapes.end());
}

void MGRestore::_sparkle(const CCPoint& place) {
    const float size = getWindowSize().height * 0.02f;
    CCParticleExplosion* sparks = CCParticleExplosion::createWithTotalParticles(50);
    sparks->setTexture(CCTextureCache::sharedTextureCache()->addImage(utils::getPvrPath(kSparkle)));
    // All sparks come in one short burst and live 0.3 to 0.5 s, after which the emitter removes
    // itself.
    sparks->setDuration(0.05f);
    sparks->setLife(0.4f);
    sparks->setLifeVar(0.1f);
    sparks->setSpeed(110);
    sparks->setStartSize(size);
    sparks->setStartSizeVar(size / 4);
    sparks->setEndSize(size * 0.4f);
    sparks->setEndSizeVar(0);
    sparks->setEndSpin(90);
    sparks->setEndSpinVar(180);
    sparks->setStartColor({1, 1, 1, 0.8f});
    sparks->setStartColorVar({0, 0, 0, 0});
    sparks->setEndColor({1, 1, 1, 0.4f});
    sparks->setEndColorVar({0, 0, 0, 0});
    sparks->setAutoRemoveOnFinish(true);
    sparks->setScale(2);
    sparks->setPosition(place);
    _lifted->addChild(sparks, 1);
}

// --- the end

void MGRestore::onGameEnded() {
    _isWon = true;
    SoundManager::getInstance()->playEffect("case/cse_positivefb");
    showWinText("MGRestoreWin", {getWindowSize().width / 2, getWindowSize().height / 2});
    if (_pieces.empty()) return _openEndPopup();
    // The two factors cancel out, so the picture returns to whatever scale it had. This takes 0.4
    // s and is over before _centrePicture() starts at 0.5 s.
    _pieces.front()->getGroup()->runAction(
        CCSequence::create(CCEaseOut::create(CCScaleBy::create(0.2f, 1.1f), 1.5f), CCEaseIn::create(CCScaleBy::create(0.2f, 1 / 1.1f), 1.5f)));
    runAction(CCSequence::create(CCDelayTime::create(0.5f), CCCallFunc::create(this, &MGRestore::_centrePicture)));
}

void MGRestore::_centrePicture() {
    MGRestorePiece* picture = _pieces.front()->getGroup();
    const CCRect box = picture->getGroupBox();
    const CCPoint middle(getWindowSize().width * 0.5f, getWindowSize().height * 0.48f);
    // The middle of the group box is taken off, so that the middle of the picture and not its
    // origin lands on the target. The popup follows 0.6 + 0.5 = 1.1 s later.
    picture->runAction(CCSequence::create(CCEaseExponentialInOut::create(CCMoveTo::create(0.6f, middle - CCPoint(box.getMidX(), box.getMidY()))),
                                          CCDelayTime::create(0.5f), CCCallFunc::create(this, &MGRestore::_openEndPopup)));
}

}  // namespace vorlane
