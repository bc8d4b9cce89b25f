/*
 * Runs a tapping game in which one kind of molecule after another is picked out of a drifting
 * crowd. buildGame() sets up the slide, panel, display and tiles, then onShown() spawns the first
 * crowd and brings it into focus. Each kind passes through _showNextKind(), _showTarget(), taps in
 * layerTouchEnded(), _onRight(), _onCollected(), _onKindDone() and _finishKind(), which starts the
 * next kind or ends the game. Delayed actions link these steps, so _isReady, _isWon and _tilt
 * decide whether a tap counts at a given moment. _found counts right taps and _collected arrivals
 * in the display.
 */
#include "Screens/Minigames/MGMicroscope.h"

#include <algorithm>

#include "Case/ClueNode.h"
#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Screens/Minigames/LiquidContainer.h"
#include "Screens/Minigames/MicroscopeTilt.h"
#include "Screens/Minigames/MinigameCounter.h"
#include "Screens/Minigames/MinigameTopBar.h"
#include "Screens/Minigames/Molecule.h"
#include "Screens/Minigames/TwoTextureSprite.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr const char* kFolder = "common:ui/minigames/microscope/";
constexpr float kDesignWidth = 2048, kDesignHeight = 1536;
constexpr ccColor3B kGreen{0, 255, 25}, kRed{255, 0, 0};
constexpr float kDisplayHeight = 210;  // of its middle, above the lower edge of the window
// Applies on both sides: waiting tiles from the fourth on are faded out, and done tiles from the
// fourth on stay invisible.
constexpr std::size_t kShownTiles = 3;
constexpr int kBlushing = 1;  // the action of a molecule that was wrong

std::string findFile(const char* name, const char* extension) {
    return FileUtils::resolveContentPath(utils::resolveResourcePath(std::string(kFolder) + name, extension));
}

void play(const std::string& sound) { SoundManager::getInstance()->playEffect(sound); }

}  // namespace

MGMicroscope* MGMicroscope::create(ClueNode* clue) { return autoreleased(new MGMicroscope(clue)); }

// Both sheets are loaded here because buildGame() already needs their frames. The path of the
// molecule sheet is kept so that the kinds in it can be counted.
MGMicroscope::MGMicroscope(ClueNode* clue) : MinigameScreen(clue, MinigameKind::Microscope), _moleculeSheet(findResource(0, ".plist")) {
    loadSheet(findFile("microscope", ".plist"));
    loadSheet(_moleculeSheet);
}

// The table and a running tilt hold this object as their delegate and may outlive it, so they must
// forget it first.
MGMicroscope::~MGMicroscope() {
    if (_table) _table->setDelegate(nullptr);
    if (_tilt) _tilt->setDelegate(nullptr);
}

// The names must match those that play() is given, or a sound is not announced here: "next"
// becomes "common:minigames/mg_microsc_next".
std::vector<std::string> MGMicroscope::getSoundEffects() {
    std::vector<std::string> sounds = MinigameScreen::getSoundEffects();
    for (const char* name : {"next", "intro", "valid", "invalid"}) sounds.push_back(std::string("common:minigames/mg_microsc_") + name);
    sounds.emplace_back("minigames/mg_findsame_goodchoice");
    return sounds;
}

// --- building

void MGMicroscope::buildGame() {
    // Kinds are numbered from 1 to this count, which is the range _spawnMolecules() draws from.
    _kinds = countFrames(_moleculeSheet, "msc_mol");
    // A window 2560 wide gives 1.25. It has to be set before the build methods, which all size the
    // wide parts by it.
    _stretch = getWindowSize().width / kDesignWidth;
    _table = SimpleLayer::create("", false);
    _table->setDelegate(this);
    getBackgroundLayer()->addChild(_table);
    // The order matters: _buildPanel() creates the holders that _buildTiles() fills, and what is
    // added to the table later is drawn above what came before.
    _buildSlide();
    _panel = CCNode::create();
    _flying = CCNode::create();
    _table->addChild(_panel);
    _buildPanel();
    _buildDisplay();
    _buildTiles();
    _buildFocusing();
    // Added last, so that marks, collected molecules and the tilt are drawn above the slide and
    // the panel.
    _table->addChild(_flying);
}

// Without the liquid there is no slide either, and onShown() then skips the crowd. Without a
// texture the slide still exists, only its background is left out.
void MGMicroscope::_buildSlide() {
    _liquid = LiquidContainer::create({kDesignWidth, kDesignHeight});
    if (!_liquid) return;
    _liquid->setPosition(0, 10 - static_cast<float>(getTopBar()->getHeight()) / 2);
    _liquid->setScaleX(_stretch);
    _table->addChild(_liquid);
    _slide = CCNode::create();
    _liquid->addChild(_slide);
    CCTextureCache* textures = CCTextureCache::sharedTextureCache();
    CCTexture2D* ground = textures->addImage(findFile("mc_background", getCityId() > 3 ? ".webp" : ".png"));
    CCTexture2D* colors = textures->addImage(findResource(1, ".png"));
    if (!ground || !colors) return;
    CCSprite* background = TwoTextureSprite::create(ground, colors, "color_blend", "colorTexture");
    if (!background) return;
    // 2048 / 0.96 is about 2133, and the smallest scale of the slide, 0.96, brings that back to
    // 2048.
    constexpr float kOverlap = 1 / 0.96f;  // it stays full while the microscope is focused
    utils::scaleToSize(background, kDesignWidth * kOverlap, kDesignHeight * kOverlap);
    _slide->addChild(background);
}

// The scale of 2 is only a default: a caller that needs another size sets it afterwards and
// thereby replaces it, as the iris does.
CCSprite* MGMicroscope::_addPart(const char* frame, const CCPoint& anchor, const CCPoint& place, bool mirrored) {
    CCSprite* part = addSprite(_panel, frame, place);
    if (utils::hasOwnInterface()) part->setScale(2);
    part->setFlipX(mirrored);
    part->setAnchorPoint(anchor);
    return part;
}

void MGMicroscope::_buildPanel() {
    const float bottom = -getWindowSize().height / 2;
    const bool ownInterface = utils::hasOwnInterface();
    // With the own interface the frame is half an iris: one copy ends at x = 0 and its mirrored
    // twin begins there. Otherwise one whole iris is centred.
    if (CCSprite* iris = _addPart("mc_iris", {ownInterface ? 1 : 0.5f, 0.5f}, {0, 100})) {
        const float scale = ownInterface ? 4 : 2;
        iris->setScale(scale * _stretch, scale);
        const CCSize size = iris->boundingBox().size;
        if (ownInterface) _addPart("mc_iris", {0, 0.5f}, {0, 100}, true)->setScale(scale * _stretch, scale);
        // The box measures one sprite, so the left edge of the iris is a full width from the
        // middle when it has two halves, and half a width when it is whole. The scale bar goes 40
        // to the right of that edge and 100 above the lower one.
        _addPart("mc_micron", CCPointZero, {40 - size.width / (ownInterface ? 1 : 2), 200 - size.height / 2});
    }
    CCSprite* centre = _addPart("mc_ui_center", {0.5f, 0}, {0, bottom});
    // Leaving here means that the tile holders stay null. _buildTiles() then keeps no tiles,
    // onShown() spawns nothing, and the game ends as soon as the timer starts.
    if (!centre) return;
    const float half = centre->boundingBox().size.width / 2;
    const CCPoint overlap = ownInterface ? CCPointZero : CCPoint(20, 40);
    for (const bool isRight : {false, true}) {
        const float side = isRight ? 1 : -1;
        const CCPoint place(side * (half - overlap.x), bottom + overlap.y);
        CCSprite* base = _addPart("mc_ui_base", {isRight ? 0.0f : 1.0f, 0}, place, isRight);
        // A reference to the member, so that the one assignment below fills the left holder in the
        // first round and the right one in the second.
        CCNode*& tiles = isRight ? _upcomingTiles : _doneTiles;
        tiles = CCNode::create();
        tiles->setPosition(place);
        _panel->addChild(tiles);
        // Only the width is stretched, so that the base reaches the edge of a wide window without
        // growing taller.
        if (base) base->setScaleX(base->getScaleX() * _stretch);
        if (ownInterface) continue;
        if (CCSprite* top = _addPart("mc_ui_top", {isRight ? 0.0f : 1.0f, 0}, {side * (half - 47), bottom}, isRight)) top->setScaleX(_stretch);
    }
    _panel->reorderChild(centre, 1);
}

// Shows one kind of molecule, and how many of it are found.
void MGMicroscope::_buildDisplay() {
    constexpr float kWindow = 355;
    const float bottom = -getWindowSize().height / 2;
    const CCPoint middle(0, bottom + kDisplayHeight);
    if (!utils::hasOwnInterface()) {
        if (CCSprite* ring = _addPart("mc_ui_circle", {0.5f, 0.5f}, CCPointZero)) {
            // Set after creation because it depends on the height of the ring: its lower edge
            // comes to lie 25 above that of the window.
            ring->setPosition(0, bottom + 25 + ring->getContentSize().height / 2);
            ring->runAction(CCRepeatForever::create(CCRotateBy::create(18, 360)));
            _panel->reorderChild(ring, 2);
        }
    }
    // The stencil is a full disc with a radius of 177.5. The display shows its children only
    // inside it, which lets _showTarget() slide a molecule in from x = 300.
    QBDrawNode* stencil = QBDrawNode::create();
    stencil->drawSectorAt(CCPointZero, 48, kWindow / 2, {1, 1, 1, 1}, 0, 360);
    _display = CCClippingNode::create(stencil);
    _display->setPosition(middle);
    _panel->addChild(_display, 3);
    // Either the counter view or the text field is built, never both, and _showCounts() serves
    // whichever exists.
    if (utils::hasOwnInterface()) {
        const std::string prefix = "mg_common_counter_";
        _counterView = MinigameCounterView::create(MinigameCounterView::kTwoNumbers, 1, prefix, prefix + "slash", prefix + "background",
                                                   prefix + "divider", 0.44f);
        _counterView->build(100, 0, 0);
        _counterView->setPosition(0, bottom + 38);
        return _panel->addChild(_counterView, 3);
    }
    _counts = Textfield::create("", TextStyle(64), TextStroke(2.5f));
    if (!_counts) return;
    _counts->setPosition(middle + CCPoint(0, 229));
    _panel->addChild(_counts, 3);
}

void MGMicroscope::_buildTiles() {
    // One tile per step and in the same order, so the front of _upcoming belongs to the step that
    // comes next. The game ends when this list runs out, so its length decides how many kinds are
    // played.
    for (const ClueNode::MicroscopeStep& step : getClue()->getMicroscopeSteps()) {
        MoleculeTile* tile = MoleculeTile::create(step.type, false);
        if (!tile || !_upcomingTiles) return;
        _upcoming.emplace_back(tile);
        _upcomingTiles->addChild(tile);
    }
    _placeTiles(false);
}

// The word, and dots that come and go.
void MGMicroscope::_buildFocusing() {
    constexpr float kRoom = 250, kStep = 0.4f;
    _focusing = CCNodeRGBA::create();
    // Lets the fade in _onFocused() reach the word and the dots, which are children of this node.
    _focusing->setCascadeOpacityEnabled(true);
    _focusing->setPosition(0, kDisplayHeight - getWindowSize().height / 2);
    _panel->addChild(_focusing, 4);
    TextStyle style(64, {223, 246, 252});
    Textfield* word = Textfield::createWithStyle(TextManager::getText("MGMicroscopeFocusing"), style);
    if (!word) return;
    word->fitInto({kRoom, 220}, 1.8f);
    _focusing->addChild(word);
    for (int i = 0; i < 3; ++i) {
        Textfield* dot = Textfield::createWithStyle(".", style);
        const auto order = static_cast<float>(i);
        dot->setPosition(30 * (order - 1), -55);
        dot->setOpacity(0);
        // Every dot has a cycle of 1.6 s, so they stay in step: the waits add up to 0.4 * 3 = 1.2
        // s, the fades to 0.4 s. The dots appear at 0, 0.4 and 0.8 s and all begin to vanish at
        // 1.4 s.
        dot->runAction(CCRepeatForever::create(CCSequence::create(CCDelayTime::create(kStep * order), CCFadeIn::create(0.2f),
                                                                  CCDelayTime::create(kStep * (3 - order)), CCFadeOut::create(0.2f))));
        _focusing->addChild(dot);
    }
}

// --- the beginning

void MGMicroscope::onShown() {
    // _showNextKind() takes the front tile without asking, so the cycle must not start with an
    // empty list.
    if (!_liquid || _upcoming.empty()) return showIntroBanner();
    // The first crowd is spawned before there is a target, so that there is something to bring
    // into focus. _showTarget() therefore spawns only from the second step on.
    _spawnMolecules(false);
    _liquid->setBlur(0.6f);
    _slide->setScale(0.96f);
    runAction(CCSequence::create(CCDelayTime::create(0.21f), CCCallFunc::create(this, &MGMicroscope::_focus)));
}

// Too far, back again, and sharp.
void MGMicroscope::_focus() {
    play("common:minigames/mg_microsc_intro");
    // Blur and scale run side by side with the same times and are both done after 0.09 + 0.2 + 0.4
    // + 0.45 = 1.14 s. The cycle of kinds starts 0.3 s later, from the slide's sequence.
    _liquid->runAction(CCSequence::create(CCDelayTime::create(0.09f), CCEaseOut::create(MicroscopeBlurTo::create(0.2f, 1), 2),
                                          CCEaseInOut::create(MicroscopeBlurTo::create(0.4f, 0.6f), 2), MicroscopeBlurTo::create(0.45f, 0)));
    _slide->runAction(CCSequence::create(CCDelayTime::create(0.09f), CCEaseOut::create(CCScaleTo::create(0.2f, 1.04f), 2),
                                         CCEaseInOut::create(CCScaleTo::create(0.4f, 0.96f), 2), CCScaleTo::create(0.45f, 1),
                                         CCDelayTime::create(0.3f), CCCallFunc::create(this, &MGMicroscope::_onFocused)));
}

void MGMicroscope::_onFocused() {
    showIntroBanner();
    _focusing->runAction(CCSequence::create(CCFadeOut::create(0.4f), CCRemoveSelf::create()));
    _showNextKind();
}

// Touches are let in only from here on, and onGameEnded() shuts them out again.
void MGMicroscope::onTimerStarted() {
    if (_molecules.empty()) return endGame();  // nothing to find
    _table->setTouchEnabled(true);
}

// --- one kind after another

const ClueNode::MicroscopeStep& MGMicroscope::_getStep() const { return getClue()->getMicroscopeSteps()[static_cast<std::size_t>(_step)]; }

void MGMicroscope::_showNextKind() {
    play("common:minigames/mg_microsc_next");
    const RefPtr<MoleculeTile> first = _upcoming.front();
    // The tile leaves the list at once, so that _placeTiles() moves the others up, but it stays a
    // child of its holder until it has faded out.
    _upcoming.erase(_upcoming.begin());
    first->runAction(CCMoveBy::create(0.5f, {-1.5f * first->getContentSize().width, 0}));
    first->runAction(CCSequence::create(CCFadeOut::create(0.5f), CCRemoveSelf::create()));
    _placeTiles(true);
    runAction(CCSequence::create(CCDelayTime::create(0.25f), CCCallFunc::create(this, &MGMicroscope::_showTarget)));
}

// The first ones stand side by side, the others wait behind the edge.
void MGMicroscope::_placeTiles(bool animated) {
    constexpr float kOverlap = 4, kStart = -160;
    for (std::size_t i = 0; i < _upcoming.size(); ++i) {
        MoleculeTile* tile = _upcoming[i];
        // A tile 164 wide gives places at 0, 160 and 320. After the front tile is gone each index
        // is one lower, so every tile moves one place to the left and the former fourth fades in.
        const CCPoint place((tile->getContentSize().width - kOverlap) * static_cast<float>(i + 1) + kStart, 0);
        const GLubyte opacity = i < kShownTiles ? 255 : 0;
        if (animated) {
            tile->runAction(CCMoveTo::create(0.833f, place));
            tile->runAction(CCFadeTo::create(0.5f, opacity));
        } else {
            tile->setPosition(place);
            tile->setOpacity(opacity);
        }
    }
}

// It comes as a dark shape and takes its colours on.
void MGMicroscope::_showTarget() {
    // Takes away the previous target and also the check mark that _onKindDone() left there.
    _display->removeAllChildren();
    _target = Molecule::create(_getStep().type);
    if (!_target) return;
    _target->setPosition(300, 0);
    _target->setScale(1.08f);
    _target->setTint(ccBLACK, 255);
    _target->tintTo(0.25f, ccBLACK, 0, 0.5f);
    _target->runAction(CCMoveTo::create(0.5f, CCPointZero));
    _target->runAction(CCSequence::create(CCDelayTime::create(0.5f), CCScaleTo::create(0.17f, 1.32f), CCScaleTo::create(0.25f, 1.2f)));
    // While a tilt runs the target stays hidden, and onTiltEnded() shows it.
    _target->setVisible(!_tilt);
    _display->addChild(_target);
    if (_step > 0) _spawnMolecules(true);
    // Has to come after the target and _goal are set, since a tap is compared with the first and
    // counted against the second.
    _isReady = true;
    // With nothing to collect, _onCollected() would never be called and the game would stand
    // still, so the kind is finished at once.
    if (_goal == 0) _onKindDone();
}

void MGMicroscope::_spawnMolecules(bool fadeIn) {
    const ClueNode::MicroscopeStep& step = _getStep();
    std::vector<CCPoint> places = MoleculeField::layOut(step.total);
    // The places are shuffled because the right molecules take the first ones. Without this they
    // would stand wherever the layout begins.
    for (int i = static_cast<int>(places.size()) - 1; i > 0; --i) {
        std::swap(places[static_cast<std::size_t>(i)], places[static_cast<std::size_t>(utils::randomInt(0, i))]);
    }
    for (std::size_t i = 0; i < places.size(); ++i) {
        int kind = step.type;
        // With a goal of 4 and 12 places, molecules 0 to 3 are of the asked kind and 4 to 11 are
        // others. If there is only one kind, the search for another would never end, hence the
        // second condition.
        const bool isOther = static_cast<int>(i) >= step.goal && _kinds > 1;
        while (isOther && kind == step.type) kind = utils::randomInt(1, _kinds);
        Molecule* molecule = Molecule::create(kind);
        if (!molecule) return;
        molecule->setPosition(places[i]);
        // Cancels the sideways stretch of the liquid: at 1.25 the molecule gets 0.8 and keeps its
        // shape.
        molecule->setScaleX(1 / _stretch);
        molecule->turnTo(utils::randomFloat(0, 360));
        molecule->startDrifting();
        if (fadeIn) {
            molecule->setOpacity(0);
            molecule->runAction(CCFadeIn::create(0.8f));
        }
        _slide->addChild(molecule);
        _molecules.emplace_back(molecule);
    }
    // The right ones come first, so a goal of 6 with room for 4 gives 4, and all four can be
    // found.
    _goal = std::min(step.goal, static_cast<int>(_molecules.size()));  // there may be no room for more
    _showCounts();
}

// The list is emptied at once, so the old crowd can neither be tapped nor moved, while the slide
// keeps the nodes until they have faded. Stopping the actions also drops a pending
// _onWrongForgiven().
void MGMicroscope::_clearMolecules() {
    for (Molecule* molecule : _molecules) {
        molecule->stopAllActions();
        molecule->runAction(CCSequence::create(CCFadeOut::create(0.33f), CCRemoveSelf::create()));
    }
    _molecules.clear();
}

void MGMicroscope::_showCounts() {
    if (_counterView) {
        _counterView->setFirstValue(_found);
        _counterView->setSecondValue(_goal);
    }
    if (!_counts) return;
    _counts->setString(std::to_string(_found) + "/" + std::to_string(_goal));
    // The text pulses for a find, but not when a new kind resets the count to 0.
    if (_found > 0) _counts->runAction(CCSequence::create(CCScaleTo::create(0.13f, 1.3f), CCScaleTo::create(0.13f, 1)));
}

void MGMicroscope::update(float dt) { MoleculeField::move(_molecules); }

// --- the player's finger

void MGMicroscope::layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) {
    // Nothing counts after the end, during a tilt, or between the last right tap of a kind and the
    // next target.
    if (_isWon || _tilt || !_isReady) return;
    Molecule* molecule = _findMolecule(_table->convertTouchToNodeSpace(touch));
    const bool isRight = molecule && molecule->getKind() == _target->getKind();
    // A tap that is not right goes on only if the click series calls it a mistake. Otherwise it
    // leaves no mark and is not added to _taps.
    if (!isRight && !CCClickSeries::shared().isMistake(*touch)) return;
    const bool isWild = _taps.add(utils::currentTimeMillis());  // right ones count, too
    if (molecule) {
        CCClickSeries::shared().setAnswered(*touch);
        return isRight ? _onRight(molecule) : _onWrong(molecule);
    }
    // Only a tap that hits no molecule can start a tilt. One on a wrong molecule has returned
    // above, even if it was wild.
    if (!isWild) return;
    _tilt = MicroscopeTilt::create();
    if (!_tilt) return;
    _tilt->setDelegate(this);
    // The table has its origin in the middle of the window, so this moves the tilt to the lower
    // left corner, and down by the height of the top bar.
    _tilt->setPosition(-getWindowSize().width / 2, -getWindowSize().height / 2 - static_cast<float>(getTopBar()->getHeight()));
    _flying->addChild(_tilt, 10);
    _target->setVisible(false);
}

void MGMicroscope::onTiltEnded() {
    if (_target) _target->setVisible(true);
    _tilt->removeFromParent();
    // Taps count again from here on, since layerTouchEnded() ignores them as long as this is set.
    _tilt = nullptr;
}

// Goes by way of the world because the slide lies in the stretched liquid: at 1.25 a gap of 100 on
// the slide is 125 on the table.
CCPoint MGMicroscope::_getPlaceOnTable(const Molecule* molecule) const {
    return _table->convertToNodeSpace(_slide->convertToWorldSpace(molecule->getPosition()));
}

// The nearest within a finger's reach. Those that blush don't count.
Molecule* MGMicroscope::_findMolecule(const CCPoint& place) const {
    Molecule* nearest = nullptr;
    float distance = 125;
    for (Molecule* molecule : _molecules) {
        const float away = _getPlaceOnTable(molecule).getDistance(place);
        // The limit shrinks with each hit: molecules 90 and 60 away give the second one in either
        // order. One exactly 125 away still counts.
        if (away > distance || molecule->getActionByTag(kBlushing)) continue;
        nearest = molecule;
        distance = away;
    }
    return nearest;
}

void MGMicroscope::_mark(const char* frame, const CCPoint& place) {
    CCSprite* mark = addSprite(_flying, frame, place, 1);
    if (utils::hasOwnInterface()) mark->setScale(2);
    mark->setOpacity(0);
    mark->runAction(CCSequence::create(CCFadeIn::create(0.2f), CCDelayTime::create(0.1f), CCFadeOut::create(0.2f), CCRemoveSelf::create()));
}

// The molecule stays in the crowd but stands still for 2 s. The tagged sequence is both the timer
// and the sign that _findMolecule() looks for, so it cannot be tapped again until then.
void MGMicroscope::_onWrong(Molecule* molecule) {
    play("common:minigames/mg_microsc_invalid");
    _mark("mc_error", _getPlaceOnTable(molecule));
    molecule->stopDrifting();
    molecule->tintTo(0.5f, kRed, 200);
    molecule->tintTo(0.5f, kRed, 0, 1.5f);
    CCAction* blush = CCSequence::create(CCDelayTime::create(2), CCCallFuncN::create(this, &MGMicroscope::_onWrongForgiven));
    blush->setTag(kBlushing);
    molecule->runAction(blush);
}

void MGMicroscope::_onWrongForgiven(CCNode* molecule) { static_cast<Molecule*>(molecule)->startDrifting(); }

// It flies into the display.
void MGMicroscope::_onRight(Molecule* molecule) {
    // The list and the slide both let go of the molecule below. This reference keeps it alive
    // until _flying takes it.
    const RefPtr<Molecule> held = molecule;
    // Must be read while the molecule still has its position on the slide, because it is then
    // placed on the unstretched _flying.
    const CCPoint place = _getPlaceOnTable(molecule);
    play("common:minigames/mg_microsc_valid");
    _mark("mc_validate", place);
    _molecules.erase(std::find(_molecules.begin(), _molecules.end(), held));
    molecule->stopAllActions();
    molecule->removeFromParentAndCleanup(false);
    // It may have been tapped while it was still fading in, and its narrowed width is not needed
    // outside the slide.
    molecule->setOpacity(255);
    molecule->setScale(1);
    molecule->setPosition(place);
    _flying->addChild(molecule);
    molecule->tintTo(0.17f, kGreen, 255);
    molecule->tintTo(0.25f, kGreen, 128, 0.17f);
    molecule->tintTo(0.3f, kGreen, 0, 0.83f);
    molecule->runAction(CCSequence::create(CCScaleTo::create(0.08f, 0.85f), CCScaleTo::create(0.25f, 1.2f)));
    molecule->turnUpright(0.45f, 0.38f);  // as the one that was asked for
    // The molecule waits 0.38 s, flies for 0.45 s and rests for 0.3 s, so it is collected 1.13 s
    // after the tap. _panel and _flying share the table's origin, so the position of the display
    // can be used as it is.
    molecule->runAction(CCSequence::create(CCDelayTime::create(0.38f), CCEaseIn::create(CCMoveTo::create(0.45f, _display->getPosition()), 1),
                                           CCDelayTime::create(0.3f), CCCallFuncN::create(this, &MGMicroscope::_onCollected)));
    ++_found;
    _showCounts();
    if (_found < _goal) return;
    // Closes the kind to taps while the last molecules are still in the air. After the last kind
    // the win is recorded now, not when they have landed.
    _isReady = false;
    if (_upcoming.empty()) recordWin();
}

void MGMicroscope::_onCollected(CCNode* molecule) {
    molecule->removeFromParent();
    // Several molecules can be in flight together, so the kind ends with the last arrival and not
    // with the last tap.
    if (++_collected == _goal) _onKindDone();
}

void MGMicroscope::_onKindDone() {
    play("minigames/mg_findsame_goodchoice");
    _target->tintTo(0.17f, kGreen, 255);
    _target->tintTo(0.25f, kGreen, 0, 0.17f);
    addSprite(_display, "mc_ui_check", CCPointZero, 1)->runAction(CCSequence::create(CCScaleTo::create(0.17f, 2.5f), CCScaleTo::create(0.33f, 3)));
    runAction(CCSequence::create(CCDelayTime::create(0.63f), CCCallFunc::create(this, &MGMicroscope::_finishKind)));
}

void MGMicroscope::_finishKind() {
    if (MoleculeTile* tile = MoleculeTile::create(_getStep().type, true)) {
        // For a tile 164 wide and no stretch the places are -670, -510 and -350, so the row grows
        // from the outside towards the middle.
        const float place = (tile->getContentSize().width - 4) * static_cast<float>(_step) - 670 * _stretch;
        tile->runAction(CCMoveTo::create(1.167f, {place, 0}));
        tile->setVisible(_step < static_cast<int>(kShownTiles));
        _doneTiles->addChild(tile);
    }
    _clearMolecules();
    // Must follow the tile above, which still needs the finished step.
    ++_step;
    if (_upcoming.empty()) return endGame();
    // Reset before the next crowd is spawned, since _spawnMolecules() shows the counts.
    _found = _collected = 0;
    _showNextKind();
}

// --- the end

void MGMicroscope::onGameEnded() {
    // _isWon is set for each end, also when there was nothing to find, and keeps a second call
    // from opening another popup.
    if (_isWon) return;
    _isWon = true;
    _table->setTouchEnabled(false);
    runAction(CCSequence::create(CCDelayTime::create(0.01f), CCCallFunc::create(this, &MGMicroscope::_openEndPopup)));
}

}  // namespace vorlane
