/*
 * Runs a search for differences between two copies of one picture, shown side by side.
 * buildContent() makes the things twice, then _chooseDifferences() picks pairs and hides one half
 * of each; _differences holds the pairs still to be found. The intro slides the sides apart and
 * ends in a banner, whose callback starts the play and with it the touches. A touch that goes down
 * on either half of a pair leads to _find(), which takes the pair out and stops the play after the
 * last one. Hints and idle help draw their targets from the same list.
 */
#include "Screens/Stage/DifferenceScreen.h"

#include <algorithm>

#include "Case/CurrentCity.h"
#include "Effect/QBDrawNode.h"
#include "Player/Player.h"
#include "Popup/PopupManager.h"
#include "Screens/Stage/Bars/StageBottomBar.h"
#include "Screens/Stage/Bars/StageTopBar.h"
#include "Screens/Stage/HOItem.h"
#include "Screens/Stage/HintGuide.h"
#include "Screens/Stage/IdleHelp.h"
#include "Screens/Stage/WrongTaps.h"
#include "Screens/Stage/backdrop.h"
#include "Screens/Stage/findEffects.h"
#include "Screens/Stage/introBanner.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kGap = 20;              // between the sides, in points of the picture
constexpr float kReach = 30;            // of a finger
constexpr CCSize kHintCorner{267, 66};  // the hint button covers it
constexpr CCSize kUsualSize{2048, 1294};
constexpr int kIntroducingCase = 3;
const std::vector<std::string> kIntroduction{"fx_cat", "newspaper", "napkin"};

}  // namespace

DifferenceScreen::DifferenceScreen(StageNode* stage, Teammate* partner) : StageScreen(stage, partner, "differences") {}

DifferenceScreen* DifferenceScreen::create(StageNode* stage, Teammate* partner) {
    auto* screen = autoreleased(new DifferenceScreen(stage, partner));
    return screen->init() ? screen : nullptr;
}

std::vector<std::string> DifferenceScreen::getSoundEffects() {
    std::vector<std::string> effects = StageScreen::getSoundEffects();
    effects.insert(effects.end(), {"ho/ho_help", "ho/ho_find", "ho/ho_wrong", "bonus/bns_diffstart"});
    return effects;
}

// --- building

void DifferenceScreen::buildContent() {
    loadSheet("data/app/ui/difference/difference.plist");
    getBottomBar()->initForDifferences();
    getBottomBar()->buildHintPanel(getPartner());
    getBottomBar()->getHintPanel()->setDelegate(this);
    getBottomBar()->setEnabled(false);
    _buildSides();
    // The pairs have to hang in both sides before the choice, which measures their boxes and
    // removes some of them; _goalCount is only known after it.
    std::vector<Pair> candidates = _buildItems();
    _chooseDifferences(candidates);
    getBottomBar()->setDifferencesFound(0, _goalCount, false);
    _buildHelp();
    SoundManager::getInstance()->playSceneMusic();
}

// Each side shows half as much of the picture as the window is wide. Which part differs from play to play.
void DifferenceScreen::_buildSides() {
    const CCRect area = getPlayArea();
    _zoom = area.size.height / kUsualSize.height;
    // Measured in points of the picture, before _zoom: an area of 1024 by 647 gives a zoom of 0.5
    // and sides of (2048 - 20) / 2 = 1014.
    _sideSize = CCSize((area.size.width / _zoom - kGap) / 2, kUsualSize.height);
    // With sides of 1014 the offset lies between -1034, which shows the picture's right end, and
    // 0, which shows its left end. The introduction is left out, so that chance does not move its
    // named things out of sight.
    if (!_isIntroduction()) _offset = static_cast<float>(utils::randomInt(static_cast<int>(_sideSize.width - kUsualSize.width), 0));
    _touchLayer = SimpleLayer::create("Differences", false);
    _touchLayer->setDelegate(this);
    CCNode* pictures = CCNode::create();
    pictures->setPosition(area.origin);
    pictures->setScale(_zoom);
    getSceneLayer()->addChild(pictures);
    getSceneLayer()->addChild(_touchLayer);

    // Both lie in the middle until they slide apart.
    const float middle = (_sideSize.width + kGap) / 2;
    if (CCSprite* surroundings = createSurroundings(resolveStagePath(getSceneName() + ".webp"))) {
        surroundings->setPositionX(middle + _offset);
        pictures->addChild(surroundings);
    }
    // The left side is added last, so it covers the right one while both lie in the middle.
    for (CCNode** side : {&_right, &_left}) {
        CCNode*& window = side == &_left ? _leftWindow : _rightWindow;
        window = _createWindow();
        window->setPositionX(middle);
        pictures->addChild(window);
        *side = _createPicture();
        window->addChild(*side);
    }
    _line = addSprite(pictures, "difference_line", {_sideSize.width + kGap / 2, _sideSize.height / 2});
    _line->setScaleY(0);
}

CCNode* DifferenceScreen::_createWindow() const {
    QBDrawNode* shape = QBDrawNode::create();
    // The shape serves as the stencil: whatever of the picture reaches beyond this rectangle is
    // cut off.
    shape->drawRect(CCRect(CCPointZero, _sideSize), {0, 0, 0, 1});
    return CCClippingNode::create(shape);
}

CCNode* DifferenceScreen::_createPicture() const {
    CCNode* picture = CCNode::create();
    picture->setContentSize(kUsualSize);
    picture->setPositionX(_offset);
    if (CCSprite* ground = CCSprite::create(resolveStagePath(getSceneName() + ".webp"))) {
        ground->setAnchorPoint(CCPointZero);
        picture->addChild(ground);
    }
    return picture;
}

std::vector<DifferenceScreen::Pair> DifferenceScreen::_buildItems() {
    loadThings();
    const std::string animations = resolveStagePath("animations/" + getSceneName());
    std::vector<Pair> candidates;
    int z = 0;
    for (const HOItem::Record& record : HOItem::readRecords(resolveStagePath(getSceneName() + ".json"))) {
        // Counted before the skip, so z is the record's place in the list, and both copies get the
        // same depth.
        ++z;
        if (record.nodeId >= 0) continue;
        Pair pair{HOItem::create(record, getSceneName()), HOItem::create(record, getSceneName())};
        pair.left->addTo(_left, z, animations);
        pair.right->addTo(_right, z, animations);
        // The others are built as part of the picture too, but cannot become a difference.
        if (record.itemClass > 0) candidates.push_back(pair);
    }
    return candidates;
}

bool DifferenceScreen::_isWhollySeen(const HOItem* item) const {
    const CCRect box = item->getNode()->boundingBox();
    // The box is in points of the picture; the offset turns it into points of the side. With an
    // offset of -500, 600 to 700 becomes 100 to 200. One test serves both halves, as both pictures
    // are shifted alike.
    const float left = box.getMinX() + _offset, right = box.getMaxX() + _offset;
    const bool isBelowHints = right > _sideSize.width - kHintCorner.width && box.getMinY() < kHintCorner.height;
    return left > 0 && right <= _sideSize.width && !isBelowHints;
}

// Where the rule limits what could differ, the rest goes away on both sides.
void DifferenceScreen::_chooseDifferences(std::vector<Pair>& candidates) {
    // A rule of 5 and 20 keeps up to 20 candidates in the picture and makes up to 5 of them
    // differ.
    const std::vector<int> rule = getGoalsRule();  // how many, and out of how many; -1: all
    const bool isLimited = rule.size() > 1 && rule[1] >= 0;
    const std::size_t most = isLimited ? static_cast<std::size_t>(rule[1]) : candidates.size();
    std::size_t goals = static_cast<std::size_t>(rule[0]);
    // A Fisher-Yates shuffle: from the end on, each place swaps with a random one up to and
    // including itself.
    for (std::size_t i = candidates.size(); i > 1; --i) {
        std::swap(candidates[i - 1], candidates[static_cast<std::size_t>(utils::randomInt(0, static_cast<int>(i) - 1))]);
    }
    // Done after the shuffle, which would scatter the named things again. The number of them that
    // was found replaces the rule's number of goals.
    const std::size_t introducing = _isIntroduction() ? _bringForward(candidates, kIntroduction) : 0;
    if (introducing > 0) goals = introducing;
    std::size_t kept = 0;
    for (const Pair& pair : candidates) {
        // What is not wholly seen goes without counting towards the limit, so a later candidate
        // can take its place.
        if (!_isWhollySeen(pair.left) || kept >= most) {
            pair.left->getNode()->removeFromParent();
            pair.right->getNode()->removeFromParent();
            continue;
        }
        ++kept;
        // These stay in the picture, alike on both sides.
        if (_differences.size() >= goals) continue;
        _differences.push_back(pair);
        // The size already counts the new pair, so the first, third and fifth are missing on the
        // left, the second and fourth on the right.
        _differences.back().isMissingLeft = _differences.size() % 2 == 1;
        _differences.back().getMissing()->getNode()->setVisible(false);
    }
    _goalCount = static_cast<int>(_differences.size());
}

// The first search of a player has the same differences for everybody.
bool DifferenceScreen::_isIntroduction() const {
    const bool isNew = Player::getInstance()->getStageStarScoreTarget(getStageId()) < 1;
    return isNew && !CurrentCity::getInstance()->isCurrentCaseElite() && CurrentCity::getInstance()->getCurrentCaseId() == kIntroducingCase;
}

std::size_t DifferenceScreen::_bringForward(std::vector<Pair>& candidates, const std::vector<std::string>& names) {
    auto place = candidates.begin();
    for (const std::string& name : names) {
        // The search begins at place, so things already brought forward stay there. A name that is
        // not found takes no place: with two of three found, the result is 2.
        const auto found = std::find_if(place, candidates.end(), [&name](const Pair& pair) { return pair.left->getName() == name; });
        if (found != candidates.end()) std::iter_swap(place++, found);
    }
    return static_cast<std::size_t>(place - candidates.begin());
}

void DifferenceScreen::_buildHelp() {
    _wrongTaps = WrongTaps::create();
    _hint = HintGuide::create();
    // The target is drawn when the help asks for one, not here, so it comes from the pairs that
    // are left by then.
    _idleHelp = IdleHelp::create(
        {10, 5}, [this] { return _chooseHintTarget(); }, resolveStagePath("animations/" + getSceneName()));
    getOverlayLayer()->addChild(_wrongTaps);
    getEffectsLayer()->addChild(_hint);
    addChild(_idleHelp);
}

// --- life

void DifferenceScreen::playIntro() {
    // The sides slide from 1 to 2 seconds, the line grows from 1.8 to 2.3, and the banner comes at
    // 2.5, when all of it stands still.
    const auto slide = [](CCNode* window, float x) {
        window->runAction(CCSequence::create(CCDelayTime::create(1), CCEaseSineOut::create(CCMoveTo::create(1, {x, 0}))));
    };
    slide(_leftWindow, 0);
    slide(_rightWindow, _sideSize.width + kGap);
    if (_line) {
        // The content size ignores the scale of 0 from _buildSides(), so this is the factor that
        // stretches the line to the height of a side.
        const float scale = _sideSize.height / _line->getContentSize().height;
        _line->runAction(CCSequence::create(CCDelayTime::create(1.8f), CCEaseSineOut::create(CCScaleTo::create(0.5f, 1, scale))));
    }
    SoundManager::getInstance()->playEffect("bonus/bns_diffstart");
    runAction(CCSequence::create(CCDelayTime::create(2.5f), CCCallFunc::create(this, &DifferenceScreen::_showBanner)));
}

void DifferenceScreen::_showBanner() {
    const CCRect area = getPlayArea();
    showIntroBanner(getEffectsLayer(), {area.getMidX(), area.getMidY()}, "difference_intro_blue_shape", TextManager::getText("DifferencesAppIntro"),
                    [this] { startPlay(); });
}

void DifferenceScreen::onPlayStarted() {
    _touchLayer->setTouchEnabledWithSwallow(true, true);
    getBottomBar()->setEnabled(true);
    getBottomBar()->showDifferencesIntro();
}

void DifferenceScreen::update(float dt) {
    StageScreen::update(dt);
    _hint->setVisible(!_wrongTaps->isPausing());
    // Time is passed on only while the player could be searching, so a pause, a hint or a popup
    // does not count as idling here.
    if (isPlaying() && !isPaused() && !_hint->getItem() && !PopupManager::getInstance()->getTopPopup()) _idleHelp->update(dt);
}

void DifferenceScreen::onPlayStopped() {
    _hint->clear();
    _wrongTaps->endPause();
    _idleHelp->setEnabled(false);
    _touchLayer->setTouchEnabled(false);
    showStageOver();
}

// --- finds

bool DifferenceScreen::_isInPlay(const CCPoint& point) const {
    return isPlaying() && !isPaused() && !_hint->isFlying() && getPlayArea().containsPoint(point);
}

bool DifferenceScreen::_isLeft(const CCPoint& point) const { return point.x < getPlayArea().getMidX(); }

void DifferenceScreen::layerTouchesBegan(Layer* layer, CCSet* touches, CCEvent* event) {
    auto* touch = static_cast<CCTouch*>(touches->anyObject());
    const CCPoint point = touch->getLocation();
    if (!_isInPlay(point)) return;
    const bool isLeft = _isLeft(point);
    std::vector<HOItem*> items;
    // Filled in the order of _differences, so that an item's place in this list is also the index
    // of its pair, which _find() needs.
    for (const Pair& pair : _differences) items.push_back(isLeft ? pair.left : pair.right);
    // The conversion into the picture takes off zoom and offset, so kReach counts in points of the
    // picture.
    HOItem* item = HOItem::findAt(items, (isLeft ? _left : _right)->convertToNodeSpace(point), kReach);
    if (!item) return;
    CCClickSeries::shared().setAnswered(*touch);
    _find(static_cast<std::size_t>(std::find(items.begin(), items.end(), item) - items.begin()), item, point);
}

// What was found was found when the finger came down. That it was a mistake shows when it leaves: another one may have come with it.
void DifferenceScreen::layerTouchesEnded(Layer* layer, CCSet* touches, CCEvent* event) {
    auto* touch = static_cast<CCTouch*>(touches->anyObject());
    const CCPoint point = touch->getLocation();
    if (!_isInPlay(point) || !_wrongTaps->add(touch)) return;
    // The same spot on the other side: with a zoom of 0.5 and sides of 1014 it is (1014 + 20) *
    // 0.5 = 517 to the right of a tap on the left, or as far to the left of one on the right.
    const float otherSide = (_sideSize.width + kGap) * _zoom * (_isLeft(point) ? 1.0f : -1.0f);
    WrongTaps::showMark(_wrongTaps, point + CCPoint(otherSide, 0));
}

void DifferenceScreen::_find(std::size_t index, HOItem* tapped, const CCPoint& point) {
    // A copy, as the erase would leave a reference without its pair.
    const Pair pair = _differences[index];
    _differences.erase(_differences.begin() + static_cast<std::ptrdiff_t>(index));
    _hint->clear();
    _idleHelp->restart();
    // From here on the list is without this pair: it is empty at the last find, and after the
    // first of five the bar gets 5 - 4 = 1.
    addFind(point, _differences.empty());
    getBottomBar()->setDifferencesFound(_goalCount - static_cast<int>(_differences.size()), _goalCount, true);
    SoundManager::getInstance()->playEffect("ho/ho_find");
    HOItem* missing = pair.getMissing();
    // The hidden half takes the frame that its partner shows right now, so that the two look alike
    // once it appears.
    missing->setFrame(pair.getVisible()->getCurrentFrame());
    if (tapped == missing) findEffects::popUp(missing);
    else findEffects::flyCopy(getEffectsLayer(), pair.getVisible(), missing);
    if (_differences.empty()) stopPlay();
}

// --- hints

HOItem* DifferenceScreen::_chooseHintTarget() const {
    if (_differences.empty()) return nullptr;
    // The visible half is the target, since the missing one is hidden and would give nothing to
    // point at.
    return _differences[static_cast<std::size_t>(utils::randomInt(0, static_cast<int>(_differences.size()) - 1))].getVisible();
}

bool DifferenceScreen::onHintPanelPressed() {
    // False tells the panel that no hint was started: one is still there, or the play is not
    // running. The same holds below when nothing is left to find.
    if (_hint->getItem() || !isPlaying() || isPaused()) return false;
    HOItem* target = _chooseHintTarget();
    if (!target) return false;
    _idleHelp->restart();
    _hint->start(target, getBottomBar()->getHintPanel()->getPosition(), [] {});
    SoundManager::getInstance()->playEffect("ho/ho_help");
    return true;
}

}  // namespace vorlane
