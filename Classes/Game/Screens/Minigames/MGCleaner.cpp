/*
 * Builds a table with the vacuum cleaner on the left and the dirty clue on the right, then moves
 * the crumbs once a frame in update(). A crumb rests until _attract() puts it on the list _moving;
 * from there _pull() either brings it to the mouth, where _collect() hides it and passes its kind
 * to cable and bag, or lays it down again. Touches change only _finger, _grip and _mouth, which
 * update() reads. The game ends at 98 percent, after which the remaining crumbs come by
 * themselves, and _finish() runs with the last of them. Mouth and cable are placed in the space of
 * the table, the crumbs in that of the clue, so methods that use both convert by the clue's
 * position.
 */
#include "Screens/Minigames/MGCleaner.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "Case/ClueNode.h"
#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Screens/Minigames/MGCleanerBag.h"
#include "Screens/Minigames/MGCleanerCable.h"
#include "Screens/Minigames/MGCleanerDirt.h"
#include "Screens/Minigames/MinigameCounter.h"
#include "Screens/Minigames/MinigameTopBar.h"
#include "Sound/SoundManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "json/CCJSONObject.h"

namespace vorlane {

namespace {

constexpr const char* kSheet = "common:ui/minigames/cleaner/cleaner";
constexpr const char* kIdleSound = "common:minigames/mg_cleaner_idle";
constexpr const char* kActiveSound = "common:minigames/mg_cleaner_active";
constexpr float kReach = 200, kMouthRadius = 30;
// Limits what _attract() takes on, and is also the number at which the blowing is loudest.
// onGameEnded() goes past it.
constexpr std::size_t kMostMoving = 200;
constexpr float kGaugeWidth = 260;
constexpr float kPanelEdge = -256;  // between the vacuum cleaner and the clue

// "12,-5" gives (12, -5). Text that does not split into exactly two parts gives the origin.
CCPoint readPoint(const std::string& text) {
    const std::vector<std::string> numbers = utils::split(text, ",");
    return numbers.size() == 2 ? CCPoint(std::strtof(numbers[0].c_str(), nullptr), std::strtof(numbers[1].c_str(), nullptr)) : CCPointZero;
}

CCPoint clampInto(const CCRect& area, const CCPoint& place) {
    return {std::clamp(place.x, area.getMinX(), area.getMaxX()), std::clamp(place.y, area.getMinY(), area.getMaxY())};
}

}  // namespace

MGCleaner* MGCleaner::create(ClueNode* clue) { return autoreleased(new MGCleaner(clue)); }

MGCleaner::MGCleaner(ClueNode* clue)
    : MinigameScreen(clue, MinigameKind::Cleaner),
      _sheet(findResource(1, ".plist")),
      _ambienceSound(SoundManager::kNothing),
      _blowSound(SoundManager::kNothing) {
    // Both sheets are loaded here so that their frames can be found by name once buildGame() runs.
    loadSheet(FileUtils::resolveContentPath(utils::resolveResourcePath(kSheet, ".plist")));
    loadSheet(_sheet);
}

MGCleaner::~MGCleaner() {
    // Needed when the screen goes before _finish() has run, while both sounds may still be
    // playing.
    for (const unsigned sound : {_ambienceSound, _blowSound}) SoundManager::getInstance()->stopEffect(sound);
    // The table may be held elsewhere for longer than this object lives, and must not call it
    // then. It is null if buildGame() never ran.
    if (_table) _table->setDelegate(nullptr);
}

// --- building

void MGCleaner::buildGame() {
    _table = SimpleLayer::create("", false);
    _table->setDelegate(this);
    getBackgroundLayer()->addChild(_table);
    // The order matters twice. Later children are drawn over earlier ones, and _buildPicture()
    // sets _dirt, _kinds, _dirtScale and _total, which the cable and the bag are made from.
    _buildGround();
    _buildPicture();
    _buildGauge();
    _buildCable();
    _buildBag();
}

void MGCleaner::_buildGround() {
    const CCSize window = getWindowSize();
    // From the left edge of the window to kPanelEdge. In a window 1600 wide it begins at -800 and
    // is 544 wide.
    const CCRect panel(-window.width / 2, -window.height / 2, window.width / 2 + kPanelEdge, window.height);
    if (utils::hasOwnInterface()) {
        QBDrawNode* shade = QBDrawNode::create();
        shade->drawRect(panel, {0, 0, 0, 0.2f});
        _table->addChild(shade);
        addSprite(_table, "cl_divider", {kPanelEdge, 0})->setScaleY(2);
        return;
    }
    addDesk(_table);
    _buildCupboard(panel);
    constexpr float kEdge = 15;
    constexpr ccColor4F kDark{0, 0, 0, 0.6f}, kClear{0, 0, 0, 0};
    QBDrawNode* edge = QBDrawNode::create();
    edge->drawRect(CCRect(kPanelEdge, panel.getMinY(), kEdge, window.height), {kDark, kClear, kDark, kClear});
    _table->addChild(edge);
}

// It hangs there, above those who live on dust.
void MGCleaner::_buildCupboard(const CCRect& panel) {
    constexpr float kFloorHeight = 148, kPostWidth = 28, kRoomForShelves = 1090;
    if (CCSprite* wall = utils::createRepeatedSprite("data/app/ui/minigames/mga_floor_tiled", panel.size.width, panel.size.height)) {
        wall->setAnchorPoint(CCPointZero);
        wall->setPosition(panel.origin);
        _table->addChild(wall);
    }
    const float middle = panel.getMidX(), bottom = panel.getMinY();
    // x counts from the middle of the panel, y from the middle of the window.
    const auto add = [=](const char* frame, float x, float y) {
        CCSprite* part = addSprite(_table, frame, {middle + x, y});
        part->setScale(2);
        return part;
    };
    utils::scaleToSize(add("cl_lamplight", -504, 688), 1400, 1400);
    utils::scaleToSize(add("cl_floor", 0, bottom + kFloorHeight / 2), panel.size.width, kFloorHeight);
    utils::scaleToSize(add("cl_bag_shadow", 36, -82), 640, 860);
    // Broom and jars stand more than 430 from the middle, so a narrow panel goes without them. The
    // window must be at least 2 * (1090 + 256) = 2692 wide to show them.
    if (panel.size.width >= kRoomForShelves) {
        add("cl_broom", -458, 88);
        add("cl_jars", 438, 88);
    }
    add("cl_bunnies", 0, bottom + 14)->setAnchorPoint({0.5f, 0});
    utils::scaleToSize(add("cl_post", (panel.size.width - kPostWidth) / 2, 0), kPostWidth, panel.size.height);
}

// It waits below the window.
void MGCleaner::_buildPicture() {
    constexpr float kGap = 12;
    const CCSize window = getWindowSize();
    _clue = CCNode::create();
    // Centred between the panel, with a small gap, and the right edge of the window: 278 in a
    // window 1600 wide. onShown() brings it up to y = 0.
    _clue->setPosition((kPanelEdge + kGap + window.width / 2) / 2, -window.height);
    _table->addChild(_clue);
    // Reckoned for the clue at y = 0, where it lies during the game, and not for its place now. In
    // a window 1600 wide it runs from -534 to 522, which is from kPanelEdge to the right edge on
    // the table. The top bar is left out.
    _area = CCRect(kPanelEdge - _clue->getPositionX(), -window.height / 2, window.width / 2 - kPanelEdge,
                   window.height - static_cast<float>(getTopBar()->getHeight()));
    _resting = std::make_unique<QuadTree>(_area, 10, 10);
    CCSprite* picture = CCSprite::create(findResource(0, ".webp"));
    // Without a picture there are no heaps, so _dirt stays null, neither cable nor bag is built,
    // and onTimerStarted() ends the game at once.
    if (!picture) return;
    picture->setScale(2);
    _clue->addChild(picture);
    _buildHeaps(std::max(picture->getContentSize().width, picture->getContentSize().height));
}

// The file of the heaps measures in units of its own: "size" of them are the longer side of the picture.
void MGCleaner::_buildHeaps(float pictureSize) {
    CCJSONObject* file = readLayout();
    CCJSONArray* heaps = file ? file->getArray("heaps") : nullptr;
    const int fileSize = file ? file->getInt("size") : 0;
    _kinds = countFrames(_sheet, "clp_dirt");
    if (!heaps || fileSize <= 0 || _kinds == 0) return;
    // The 2 is the scale of the picture, whose content size is unscaled. A picture of 400 and a
    // file size of 800 give a unit of 1; a heap of size 60 then has a radius of 30 and, at a
    // density of 100, 60 crumbs.
    const float unit = pictureSize / static_cast<float>(fileSize) * 2;
    _dirtScale = unit * 0.25f;
    // A batch draws all its children from one texture, so every kind of crumb has to be on the
    // same sheet as the first.
    _dirt = CCSpriteBatchNode::createWithTexture(CCSprite::createWithSpriteFrameName("clp_dirt1")->getTexture(), 8192);
    _clue->addChild(_dirt);
    for (int i = 0; i < heaps->count(); ++i) {
        CCJSONObject* heap = heaps->getObject(i);
        if (!heap) continue;
        const int size = heap->getInt("size");
        _addHeap(readPoint(heap->getString("position")) * unit, unit * static_cast<float>(size) / 2, size * getClue()->getCleanerDensity() / 100);
    }
}

void MGCleaner::_addHeap(const CCPoint& middle, float radius, int count) {
    for (int i = 0; i < count; ++i) {
        MGCleanerDirt* dirt = MGCleanerDirt::create(utils::randomInt(1, _kinds));
        // The distance is drawn evenly, not the area, so a heap is densest in its middle: about
        // half of the crumbs lie within half the radius, on a quarter of the ground.
        const float angle = utils::randomFloat(0, 2 * static_cast<float>(M_PI)), distance = utils::randomFloat(0, radius);
        dirt->setPosition(clampInto(_area, middle + CCPoint(std::cos(angle), std::sin(angle)) * distance));
        dirt->setScale(_dirtScale);
        dirt->rest();
        _dirt->addChild(dirt);
        // It stays in the tree while it moves, until _collect() removes it, which is why
        // _attract() has to check isMoving().
        _resting->insert(dirt);
        // Counts the crumbs really made. The percentage and the capacity of the bag both rest on
        // it.
        ++_total;
    }
}

void MGCleaner::_buildGauge() {
    CCNode* gauge = addGroup(_table);
    CCSprite* ground = addSprite(gauge, "cl_gauge_bg");
    ground->setScale(2);
    const CCSize size = ground->boundingBox().size, window = getWindowSize();
    // Only one of the two displays is built, so _showPercent() tests each pointer before it uses
    // it.
    if (utils::hasOwnInterface()) {
        gauge->setPosition((kPanelEdge - window.width / 2) / 2, size.height * 0.6f - window.height / 2);
        _counterView = MinigameCounterView::createPercent(size.width * 0.92f);
        _counterView->setPositionY(size.height * 0.05f);
        return gauge->addChild(_counterView);
    }
    gauge->setPosition(kPanelEdge + 35 + size.width / 2, window.height / 2 - static_cast<float>(getTopBar()->getHeight()) - 70);
    const auto createBar = [] { return createPanel("cl_gauge", {kGaugeWidth, 48}, {8, 8, 4, 4}); };
    // One bar serves as the stencil for another of the same size, so the fill can slide in from
    // the left and is seen only within the frame.
    CCClippingNode* frame = CCClippingNode::create(createBar());
    frame->setAlphaThreshold(0.05f);
    frame->setPosition((kGaugeWidth - size.width) / 2 + 22, 4);
    gauge->addChild(frame);
    _gaugeFill = createBar();
    _gaugeFill->setPositionX(-kGaugeWidth);
    frame->addChild(_gaugeFill);
    _buildGaugeSparks();
    if (_gaugeSparks) frame->addChild(_gaugeSparks);
    _percentText = Textfield::create("0%", TextStyle(44), TextStroke(2.5f));
    if (!_percentText) return;
    _percentText->setPosition(size.width / 2 - 80, 4);
    gauge->addChild(_percentText);
}

// They fly back from the front of the bar while it grows.
void MGCleaner::_buildGaugeSparks() {
    _gaugeSparks = CCParticleSystemQuad::createWithTotalParticles(100);
    _gaugeSparks->setDisplayFrame(CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName("mga_particle.png"));
    _gaugeSparks->setEmissionRate(14);
    // In cocos2d this means without end. The system is stopped below and waits for _showPercent()
    // to start it.
    _gaugeSparks->setDuration(-1);
    _gaugeSparks->setPosVar({5, 25});
    _gaugeSparks->setLife(0.5f);
    _gaugeSparks->setLifeVar(0.1f);
    _gaugeSparks->setAngle(180);
    _gaugeSparks->setSpeed(40);
    _gaugeSparks->setSpeedVar(10);
    _gaugeSparks->setStartSize(42);
    _gaugeSparks->setStartSizeVar(3);
    _gaugeSparks->setEndSize(1);
    _gaugeSparks->setEndSpin(180);
    _gaugeSparks->setStartColor({1, 1, 1, 0.6f});
    _gaugeSparks->setEndColor({1, 1, 1, 0.2f});
    _gaugeSparks->setBlendAdditive(true);
    _gaugeSparks->stopSystem();
}

void MGCleaner::_buildCable() {
    if (!_dirt) return;
    // The scale is the one that _pull() brings crumbs towards as they near the mouth, so they
    // don't jump in size when they enter the tube.
    _cable = MGCleanerCable::create(_dirt->getTexture(), _kinds, _dirtScale * getClue()->getCleanerScale());
    if (!_cable) return;
    // Above the top of the window, out of sight until onShown() lowers it.
    _mouth = CCPoint(_clue->getPositionX() - 70, getWindowSize().height / 2 + 200);
    _cable->setPosition(_mouth);
    _tiltCable();
    _table->addChild(_cable);
}

// The farther to the right it works.
void MGCleaner::_tiltCable() { _cable->setRotation(utils::mapRange(_mouth.x, kPanelEdge, getWindowSize().width / 2, 10, 50, true)); }

// The vacuum cleaner itself: its hose, its head and its bag, from above.
void MGCleaner::_buildBag() {
    if (!_dirt) return;
    const bool isDoubled = utils::hasOwnInterface();
    const float top = getWindowSize().height / 2 + 200;
    CCNode* column = CCNode::create();
    column->setPositionX((kPanelEdge - getWindowSize().width / 2) / 2);
    if (!isDoubled) column->setScale(1.1f);
    _table->addChild(column);
    // The capacity is the number of all crumbs, so the heaps must have been laid before.
    _bag = MGCleanerBag::create(_dirt->getTexture(), _total, _kinds, _dirtScale * getClue()->getCleanerScale());
    if (!_bag) return;
    const float headPlace = _bag->getHeight() / 2 + 100, scale = isDoubled ? 2 : 1;
    if (isDoubled) addSprite(column, "cl_bag_background")->setScale(scale);
    column->addChild(_bag);
    const char* ring = isDoubled ? "cl_cable_part_vacuumtop" : "cl_cable_part";
    // The rings run from the head to beyond the top of the window. With a bag 600 high the head is
    // at 400 and the rings at 485, 535 and so on. The head is added after them and covers the
    // lowest.
    for (float y = headPlace + 85; y < top; y += 50) addSprite(column, ring, {0, y})->setScale(scale);
    addSprite(column, "cl_vacuumtop", {0, headPlace})->setScale(scale);
}

// --- the beginning

void MGCleaner::onShown() {
    const CCPoint place(_clue->getPositionX(), 0);
    _clue->runAction(CCSequence::create(CCDelayTime::create(0.5f), CCEaseSineOut::create(CCMoveTo::create(0.5f, place))));
    // The clue has arrived by then, after half a second of waiting and half a second of moving.
    runAction(CCSequence::create(CCDelayTime::create(1), CCCallFunc::create(this, &MGCleaner::showIntroBanner)));
    if (!_cable) return;
    // _mouth is already the goal while the cable is still on its way. update() does not copy it to
    // the cable before scoring begins, so the two agree once the movement is over.
    _mouth = CCPoint(_clue->getPositionX() - 70, -270);
    _cable->runAction(CCSequence::create(CCDelayTime::create(0.75f), CCEaseSineOut::create(CCMoveTo::create(0.7f, _mouth))));
}

void MGCleaner::onTimerStarted() {
    if (_total == 0 || !_cable || !_bag) {  // nothing to clean
        endGame();
        // _finish(), which otherwise opens the popup, is reached only by collecting a crumb.
        return _openEndPopup();
    }
    // Touches are let in only past the test above, so the touch methods can use _cable without a
    // check.
    _table->setTouchEnabled(true);
}

// --- the player's hand

bool MGCleaner::layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) {
    const CCPoint place = _table->convertTouchToNodeSpace(touch);
    // The first finger on the tube keeps it; others are ignored until it lifts.
    if (_isWon || _finger || !_cable->containsPoint(place)) return true;
    _finger = touch;
    // Keeps the tube from jumping to the finger. Gripped at (110, 50) with the mouth at (100, 30),
    // it is held by (10, 20), and a finger at (210, 150) puts the mouth at (200, 130).
    _grip = place - _cable->getPosition();
    return true;
}

void MGCleaner::layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) {
    if (touch == _finger) _moveMouth(_table->convertTouchToNodeSpace(touch) - _grip);
}

void MGCleaner::layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) {
    if (touch == _finger) _finger = nullptr;
}

// It stays where dirt can come to it.
void MGCleaner::_moveMouth(const CCPoint& place) {
    // _area is in the space of the clue, hence the way there and back. The cable itself follows in
    // update(). After the win the mouth stays put, as the goal of the last crumbs.
    if (!_isWon) _mouth = clampInto(_area, place - _clue->getPosition()) + _clue->getPosition();
}

// --- the dirt

void MGCleaner::update(float dt) {
    if (!_cable || !_bag) return;
    if (isScoring()) {
        // The tilt comes first, because the cable's setPosition() uses its rotation to work out
        // how far it went sideways.
        _tiltCable();
        _cable->setPosition(_mouth);
        if (_finger && !_isWon) _attract();
        // After the win no finger is needed. Otherwise a released tube leaves its crumbs to swing
        // out.
        if (_finger || _isWon) _pull();
        else _letDrift();
        _updateSounds();
    }
    // These run outside scoring too, so that the hose goes on swinging and the bag goes on
    // filling.
    _cable->update(dt);
    _bag->update(dt);
    _sinceProgress += dt;
    if (_gaugeSparks && _sinceProgress > 0.3f) _gaugeSparks->stopSystem();
}

// Takes its crumbs anywhere within reach, not the nearest first.
void MGCleaner::_attract() {
    const CCPoint mouth = _mouth - _clue->getPosition();
    std::vector<QuadTreeItem*> near = _resting->queryRadius(mouth, kReach);
    while (_moving.size() < kMostMoving && !near.empty()) {
        // A random crumb is swapped to the end and taken from there, which spares moving the rest
        // of the list. The cast below holds because _addHeap() puts nothing but dirt into the
        // tree.
        std::swap(near[static_cast<std::size_t>(utils::randomInt(0, static_cast<int>(near.size()) - 1))], near.back());
        auto* dirt = static_cast<MGCleanerDirt*>(near.back());
        near.pop_back();
        if (dirt->isMoving() || dirt->getPosition().getDistance(mouth) > kReach) continue;
        dirt->setMoving();
        _moving.push_back(dirt);
    }
}

// The nearer, the faster. When the game is won, the last crumbs come from everywhere.
void MGCleaner::_pull() {
    constexpr float kSpeed = 10;  // a frame
    const CCPoint mouth = _mouth - _clue->getPosition();
    // The lower bound keeps the division by the weight below from failing at 0.
    const float scale = getClue()->getCleanerScale(), weight = std::max(getClue()->getCleanerWeight(), 0.01f);
    // The old list is taken out and walked while _moving fills again with the crumbs still on
    // their way, so nothing is erased during the loop.
    for (MGCleanerDirt* dirt : std::exchange(_moving, {})) {
        const CCPoint way = mouth - dirt->getPosition();
        const float distance = way.getLength(), nearness = std::max(0.0f, (kReach - distance) / kReach);
        // This test comes first also because it leaves a distance above 30 for the division by it
        // further down.
        if (distance <= kMouthRadius) {
            _collect(dirt);
            continue;
        }
        // The mouth has moved away from this crumb, so it is laid where it is and can be attracted
        // again.
        if (!_isWon && distance > kReach) {
            _lay(dirt);
            continue;
        }
        // At a distance of 100 the nearness is 0.5, so a weight of 1 gives 5 units a frame. A tiny
        // weight would shoot past the mouth, hence the limit. After the win the speed is fixed, as
        // crumbs out of reach have a nearness of 0 and would never arrive.
        const float step = _isWon ? kSpeed : std::min(nearness * kSpeed / weight, distance);
        dirt->pullTo(dirt->getPosition() + way * (step / distance));
        dirt->setScale(_dirtScale * utils::lerp(1, scale, nearness));
        _moving.push_back(dirt);
    }
    // With 1000 crumbs, from 980 on. It stands after the loop because onGameEnded() adds to
    // _moving.
    if (!_isWon && static_cast<float>(_collected) >= 0.98f * static_cast<float>(_total)) endGame();
}

void MGCleaner::_letDrift() {
    for (MGCleanerDirt* dirt : std::exchange(_moving, {})) {
        if (dirt->drift()) _moving.push_back(dirt);
        else _lay(dirt);
    }
}

// Its swing may have carried it over the edge, where the mouth would never find it.
void MGCleaner::_lay(MGCleanerDirt* dirt) {
    dirt->setPosition(clampInto(_area, dirt->getPosition()));
    dirt->rest();
}

void MGCleaner::_collect(MGCleanerDirt* dirt) {
    _resting->remove(dirt);
    // It is hidden and remains a child of the batch, so pointers to it stay valid; onGameEnded()
    // tells collected crumbs by this.
    dirt->setVisible(false);
    ++_collected;
    _cable->addDirt(dirt->getKind());
    _bag->addDirt(dirt->getKind());
    _showPercent();
}

void MGCleaner::_showPercent() {
    const float share = static_cast<float>(_collected) / static_cast<float>(_total);
    if (_gaugeFill) {
        // The bar follows every crumb, the number only whole percents. At a quarter it stands at
        // -195, and its front, half a width further right, at -65, which is where the sparks go.
        _gaugeFill->setPositionX(kGaugeWidth * (share - 1));
        if (_gaugeSparks) _gaugeSparks->setPosition(kGaugeWidth * (share - 0.5f), 0);
    }
    // Rounded down, so 999 of 1000 still show 99, and 100 appears only with the last crumb. That
    // crumb therefore always gets past the return below and reaches _finish().
    const int percent = _collected * 100 / _total;
    if (percent == _percent) return;
    _percent = percent;
    if (_counterView) _counterView->setFirstValue(percent);
    // Only after the pause in which update() has stopped them. Restarting a running system would
    // cut off the sparks in flight. The time is set to 0 afterwards, since it is tested here.
    if (_gaugeSparks && _sinceProgress > 0.3f) _gaugeSparks->resetSystem();
    _sinceProgress = 0;
    if (_percentText) {
        _percentText->setString(std::to_string(percent) + "%");
        // The tag marks a pulse that is still running, so that quick progress doesn't pile up
        // several.
        if (!_percentText->getActionByTag(1)) {
            CCAction* pulse = CCSequence::create(CCScaleTo::create(0.1f, percent == 100 ? 1.46f : 1.23f), CCScaleTo::create(0.1f, 1));
            pulse->setTag(1);
            _percentText->runAction(pulse);
        }
    }
    if (_collected == _total) _finish();
}

// --- sounds

void MGCleaner::_updateSounds() {
    constexpr float kQuiet = 30, kLoudest = 0.8f;  // so many crumbs are not heard
    // _finish() has ended the sounds, and the lines below would start them again.
    if (_collected == _total) return;
    SoundManager* sounds = SoundManager::getInstance();
    _setAmbience(_finger ? kActiveSound : kIdleSound);
    if (_blowSound == SoundManager::kNothing) _blowSound = sounds->playEffectWithParams("common:minigames/mg_cleaner_blow", true, 1, 0, 0);
    // 115 moving crumbs lie midway between 30 and 200 and give 0.4.
    const float target = _finger ? utils::mapRange(static_cast<float>(_moving.size()), kQuiet, kMostMoving, 0, kLoudest, true) : 0;
    // Covers a third of the gap each frame, so the gain glides: from 0 towards 0.4 it goes to
    // 0.13, then 0.22.
    _blowGain += (target - _blowGain) / 3;
    sounds->setEffectGain(_blowSound, _blowGain);
}

void MGCleaner::_setAmbience(const std::string& sound) {
    constexpr int kFade = 500;  // ms
    if (sound == _ambience) return;
    SoundManager* sounds = SoundManager::getInstance();
    const auto getGain = [](const std::string& name) { return name == kActiveSound ? 0.68f : 0.8f; };
    // The old sound's gain is looked up by _ambience, so this has to happen before the name is
    // replaced.
    if (_ambienceSound != SoundManager::kNothing) sounds->fadeOutEffect(_ambienceSound, kFade, true, getGain(_ambience));
    _ambience = sound;
    _ambienceSound = sound.empty() ? SoundManager::kNothing : sounds->playEffectWithParams(sound, true, 1, 0, 0);
    if (_ambienceSound != SoundManager::kNothing) sounds->fadeEffect(_ambienceSound, kFade, getGain(sound));
}

// --- the end

void MGCleaner::onGameEnded() {
    if (_isWon) return;
    _isWon = true;
    _table->setTouchEnabled(false);
    // The finger may still be down, and with touches off its end might not be reported.
    _finger = nullptr;
    if (!_dirt) return;
    for (auto* dirt : _dirt->getChildren()->as<MGCleanerDirt>()) {
        // Hidden crumbs are collected already, and moving ones are in the list; a second entry
        // would be counted twice. All the others must come in, since _finish() waits for the full
        // number.
        if (!dirt->isVisible() || dirt->isMoving()) continue;
        dirt->setMoving();
        _moving.push_back(dirt);
    }
}

void MGCleaner::_finish() {
    _cable->finish();
    _setAmbience("");
    SoundManager::getInstance()->stopEffect(_blowSound);
    // Forgotten, so that the destructor does not stop a sound that has already ended.
    _blowSound = SoundManager::kNothing;
    SoundManager::getInstance()->playEffect("common:minigames/mg_cleaner_cleaned");
    showWinText("MGCleanWin", _table->convertToWorldSpace(_mouth));
    // Leaves time for the text and for the cable, whose last part has faded after about 0.74
    // seconds.
    runAction(CCSequence::create(CCDelayTime::create(1.2f), CCCallFunc::create(this, &MGCleaner::_openEndPopup)));
}

}  // namespace vorlane
