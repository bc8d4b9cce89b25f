/*
 * Carries a minigame from its clue to its reward. create picks the screen for the clue's kind, and
 * build lays out the common parts before the game adds its own. The intro banner ends in
 * startGame, which starts the timer; its ticks turn _elapsed into a score, split into whole energy
 * and a remainder for the gauge. recordWin stops the timer and pays the reward, showEndPopup
 * reports the same figures, and the closing popup hands over to the clue. Subclasses take part
 * through hooks such as buildGame, onGameStarted and onGameEnded.
 */
#include "Screens/Minigames/MinigameScreen.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/ClueNode.h"
#include "Case/CurrentCity.h"
#include "Content/FlashVars.h"
#include "Font/Textfield.h"
#include "Json/contentJSON.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Player/Player.h"
#include "Screens/Case/Desk.h"
#include "Screens/Minigames/MGCleaner.h"
#include "Screens/Minigames/MGDecode.h"
#include "Screens/Minigames/MGDecrypt.h"
#include "Screens/Minigames/MGFind.h"
#include "Screens/Minigames/MGFindTheSame.h"
#include "Screens/Minigames/MGMicroscope.h"
#include "Screens/Minigames/MGRestore.h"
#include "Screens/Minigames/MGReveal.h"
#include "Screens/Minigames/MGScratch.h"
#include "Screens/Minigames/MinigameEndPopup.h"
#include "Screens/Minigames/MinigameEnergyGauge.h"
#include "Screens/Minigames/MinigameTopBar.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "json/CCJSONObject.h"

namespace vorlane {

namespace {

const std::string kFolder = "data/app/ui/minigames/";
constexpr const char* kCityFourAssets = "common/mg_common_assets";
constexpr int kLowestScore = 1000;
constexpr float kTick = 0.05f;

std::string findFile(const std::string& name, const char* extension) {
    return FileUtils::resolveContentPath(utils::resolveResourcePath(name, extension));
}

// Gives the create functions, whose return types differ, one common signature so that they fit
// into one table.
template <class Game>
MinigameScreen* createGame(ClueNode* clue) {
    return Game::create(clue);
}

// By the number of the kind.
constexpr MinigameScreen* (*kCreators[])(ClueNode*) = {createGame<MGCleaner>, createGame<MGMicroscope>,  createGame<MGFind>,
                                                       createGame<MGRestore>, createGame<MGReveal>,      createGame<MGDecode>,
                                                       createGame<MGScratch>, createGame<MGFindTheSame>, createGame<MGDecrypt>};

CCDictionary* getMeanTimes(bool isElite) {
    // An elite case without a table of its own falls back to the ordinary times.
    CCDictionary* elite = isElite ? FlashVars::getRuleDictionary("elite_minigames_mean_times") : nullptr;
    return elite ? elite : FlashVars::getRuleDictionary("minigames_mean_times");
}

}  // namespace

MinigameScreen* MinigameScreen::create(ClueNode* clue) {
    const MinigameInfo* info = findMinigameInfo(clue->getKind());
    // The table starts at 0 and the kinds at 1. A clue whose kind is not the name of a minigame
    // gives null, which the caller has to expect.
    return info ? kCreators[static_cast<int>(info->kind) - 1](clue) : nullptr;
}

// With 0 seconds computeScore returns the best score before it looks at any times or parts, so the
// reward starts at 9, or at 19 for an elite case.
MinigameScreen::MinigameScreen(ClueNode* clue, MinigameKind kind)
    : Layer("MinigameScreen"), _clue(clue), _kind(kind), _cityId(CurrentCity::getInstance()->getCityId()), _energyReward(computeScore(0) / 1000) {
    loadSheet(kFolder + "MGAssets.plist");
    if (utils::hasOwnInterface()) loadSheet(kFolder + kCityFourAssets + ".plist");
}

// --- building

std::vector<std::string> MinigameScreen::getSoundEffects() { return {"minigames/mg_end", "minigames/mg_start"}; }

void MinigameScreen::build() {
    // The layers and the top bar have to exist before buildGame, which may put things on them.
    _buildCommonUi();
    buildGame();
    onEntered();
}

void MinigameScreen::_buildCommonUi() {
    _backgroundLayer = CCNode::create();
    // The origin of this layer is the middle of the window, so a child at (0, 0) is centred.
    _backgroundLayer->setPosition(getWindowSize().width / 2, getWindowSize().height / 2);
    addChild(_backgroundLayer);
    _buildBackground();
    _buildTopBar();
    _overlayLayer = CCNode::create();
    addChild(_overlayLayer);
}

void MinigameScreen::_buildBackground() {
    const auto background = getMinigameInfo(_kind).background;
    // Nothing is drawn here for these games: kNone in every city, and kCityFour where the city has
    // no interface of its own.
    const bool hasOwnArt = background == MinigameInfo::kNone || (background == MinigameInfo::kCityFour && !utils::hasOwnInterface());
    if (hasOwnArt) return;
    const bool isInCorner = background == MinigameInfo::kCorner;
    // Moves the origin to the lower left corner before anything is added. addDesk and
    // addTiledBackground subtract the layer's position, so they work with either origin.
    if (isInCorner) _backgroundLayer->setPosition(0, 0);
    if (!utils::hasOwnInterface()) return addDesk(_backgroundLayer, hasFreeCorner());
    addBackground("mg_common_background", isInCorner ? CCPointZero : CCPoint(0.5f, 0.5f));
    addTiledBackground("mg_common_background_tile", true, kFolder + kCityFourAssets, 2);
}

void MinigameScreen::addDesk(CCNode* parent, bool withSleeper) {
    const CCSize window = getWindowSize();
    Desk* desk = Desk::create(window.width);
    if (withSleeper) desk->addSleeper();
    // Gives the window's middle in the layer's space: (0, 0) for a centred layer, (1024, 768) for
    // one in the corner of a 2048 by 1536 window. The parent must share the layer's origin.
    desk->setPosition(CCPoint(window.width / 2, window.height / 2) - _backgroundLayer->getPosition());
    parent->addChild(desk);
}

void MinigameScreen::addBackground(const std::string& frame, const CCPoint& anchor) {
    CCSprite* background = addSprite(_backgroundLayer, frame);
    utils::scaleToSize(background, getWindowSize().width, getWindowSize().height);
    background->setAnchorPoint(anchor);
}

// Fills the window from its middle.
void MinigameScreen::addTiledBackground(const std::string& frame, bool multiply, const std::string& sheet, float scale) {
    // The frame must come from this sheet, because a batch draws all its sprites from one texture.
    // 29 is just the initial capacity; the batch grows when more tiles are needed.
    CCSpriteBatchNode* batch = CCSpriteBatchNode::create(utils::getCityResourcePath(utils::getPvrPath(sheet)), 29);
    CCSprite* probe = AssetManager::getInstance()->createSprite(frame);
    if (!batch || !probe) return;
    // Multiplies the tiles with what is already drawn below them, so the background has to be
    // added first.
    if (multiply) batch->setBlendFunc({GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA});
    _backgroundLayer->addChild(batch);
    const CCSize tile = probe->getContentSize() * scale;
    // Rounded up so that no gap is left at the edges: a window 2048 wide with tiles of 300 gets 7
    // columns, 2100 in all, with their middles from -900 to 900 around the window's.
    const int columns = static_cast<int>(std::ceil(getWindowSize().width / tile.width));
    const int rows = static_cast<int>(std::ceil(getWindowSize().height / tile.height));
    const CCPoint middle = CCPoint(getWindowSize().width / 2, getWindowSize().height / 2) - _backgroundLayer->getPosition();
    for (int i = 0; i < columns * rows; ++i) {
        CCSprite* sprite = addSprite(batch, frame);
        sprite->setScale(scale);
        sprite->setPosition(middle.x + tile.width * (static_cast<float>(i % columns) - static_cast<float>(columns - 1) / 2),
                            middle.y + tile.height * (static_cast<float>(i / columns) - static_cast<float>(rows - 1) / 2));
    }
}

void MinigameScreen::_buildTopBar() {
    VorlaneGame::getInstance()->refreshTopBar(false);
    const float top = getWindowSize().height;
    _topBar = MinigameTopBar::create();
    _topBar->setPosition(0, top);
    addChild(_topBar);
    // Passes true although nothing has changed yet, because the gauge would otherwise show no
    // number until the first energy is lost.
    _topBar->getCounter()->setValue(_energyReward, _remainder, true);

    Textfield* headline =
        Textfield::create(TextManager::getText(getMinigameInfo(_kind).headline), TextStyle(isRussianLanguage() ? 60 : 64), TextStroke(2.5f));
    if (!headline) return;
    headline->setPosition(headline->boundingBox().size.width / 2 + 36 + platform::getSafeAreaInsets().left, top - 57);
    addChild(headline);
}

std::string MinigameScreen::findResource(std::size_t number, const char* extension) const {
    const std::vector<std::string>& resources = _clue->getAdditionalResources();
    // A number beyond the list gives an empty path instead of an error, so a caller can ask for
    // optional resources.
    return number < resources.size() ? findFile(resources[number], extension) : "";
}

CCJSONObject* MinigameScreen::readLayout() const {
    const std::vector<std::string>& resources = _clue->getAdditionalResources();
    return resources.empty() ? nullptr : CCJSONObject::create(readContentJSON(utils::resolveResourcePath(resources.front(), ".json")));
}

std::string MinigameScreen::findViewPicture() const { return findFile(_clue->getViewResource(), ".webp"); }

std::string MinigameScreen::findResultPicture() const {
    const Node* result = _clue->getCase()->getNodeById(_clue->getExamineResult());
    // Empty as well when the case has no node for the result.
    return result ? findFile(result->getViewResource(), ".webp") : "";
}

int MinigameScreen::countFrames(const std::string& sheet, const std::string& name) {
    CCDictionary* frames = sheet.empty() ? nullptr : utils::getDictionaryForKey(CCDictionary::createWithContentsOfFile(sheet), "frames");
    // The frames must be numbered from 1 without a gap: with name1, name2 and name4 the count is
    // 2. An empty or unreadable sheet gives 0.
    int count = 0;
    while (frames && frames->objectForKey(name + std::to_string(count + 1))) ++count;
    return count;
}

// --- from the first look to the first move

void MinigameScreen::onScreenReady() {
    onShown();
    playStartSound();
}

void MinigameScreen::showIntroBanner() {
    SoundManager::getInstance()->playEffect("minigames/mg_start");
    // The game does not start here but when the banner has gone, through the callback.
    showBanner(TextManager::toUpperCase(TextManager::getText(getMinigameInfo(_kind).banner)), &MinigameScreen::startGame);
}

void MinigameScreen::showBanner(const std::string& text, CCSelector atEnd) {
    constexpr float kHeight = 288;
    const CCPoint middle(getWindowSize().width / 2, getWindowSize().height / 2);
    CCSprite* strip = addSprite(_overlayLayer, "reveal_blue_strip.png", middle);
    const float scaleX = getWindowSize().width / strip->getContentSize().width;
    // The width fits the window from the start; the strip opens and closes in height alone.
    strip->setScale(scaleX, 0.1f);
    strip->runAction(CCSequence::create(CCScaleTo::create(0.1f, scaleX, kHeight / strip->getContentSize().height), CCDelayTime::create(2.1f),
                                        CCScaleTo::create(0.1f, scaleX, 0), CCRemoveSelf::create()));
    // The wait equals the strip's 0.1 + 2.1 + 0.1 seconds, so the callback comes when the strip
    // has closed. Change the times together.
    runAction(CCSequence::create(CCDelayTime::create(2.3f), CCCallFunc::create(this, atEnd)));

    TextStyle style(64);
    TextStroke shadow = TextStroke::defaultShadow;
    shadow.size = 4;
    shadow.opacity = 255;
    Textfield* label = Textfield::createWithGradient(text, style, shadow, 1);
    const auto moveTo = [&](float seconds, float x) { return CCMoveTo::create(seconds, {middle.x + x, middle.y}); };
    label->fitInto({getWindowSize().width * 0.85f, getWindowSize().height}, 2);
    label->setPosition(-middle.x, middle.y);
    // Glides in from the left, drifts slowly across the middle and speeds off to the right. That
    // takes 0.4 + 1.5 + 0.3 = 2.2 seconds, so the text is gone just before the strip.
    label->runAction(CCSequence::create(CCEaseSineOut::create(moveTo(0.4f, -100)), moveTo(1.5f, 100),
                                        CCSpawn::create(CCFadeTo::create(0.3f, 0), CCEaseSineIn::create(moveTo(0.3f, 1000))),
                                        CCRemoveSelf::create()));
    _overlayLayer->addChild(label);
}

void MinigameScreen::startGame() {
    // Set before the hook and the timer, since onTimeAway counts time from this flag on.
    _playing = true;
    onGameStarted();
    startScoring();
}

// --- the score

int MinigameScreen::computeScore(float seconds) const {
    const bool isElite = CurrentCity::getInstance()->isCurrentCaseElite();
    const float best = isElite ? 19999 : 9999;
    if (seconds <= 0) return static_cast<int>(best);
    CCDictionary* times = getMeanTimes(isElite);
    // Without any rules for the times, a game that has begun is worth the least.
    if (!times) return kLowestScore;
    const MinigameInfo& info = getMinigameInfo(_kind);
    // With a value of 60 in the rules and a divisor of 3, 30 seconds cost 30 * 60 / 3 = 600
    // points, so 9999 falls to 9399. A larger value therefore makes the score fall faster.
    float loss = seconds * static_cast<float>(utils::getIntForKey(times, info.name)) / info.timeDivisor;
    // With 4 parts the same 600 points become 150, which gives more time to a game with more to
    // do.
    if (info.dividedByParts) loss /= static_cast<float>(_scoreDivisor);
    const float score = best - loss;
    return score > kLowestScore ? static_cast<int>(score) : kLowestScore;  // also when it is no number
}

void MinigameScreen::startScoring() {
    _startTimer();
    _scoring = true;
    onTimerStarted();
}

void MinigameScreen::_startTimer() {
    CCCallFunc* tick = CCCallFunc::create(this, &MinigameScreen::_onTimerTick);
    // The action is kept so that _stopTimer can end it without touching others on this screen,
    // such as the wait of a banner.
    _timer = runAction(CCRepeatForever::create(CCSequence::create(CCDelayTime::create(kTick), tick)));
}

void MinigameScreen::_stopTimer() {
    // May be called again after the timer has ended, as happens when the lowest reward is reached
    // before the win.
    if (_timer) stopAction(_timer);
    _timer.reset();
}

void MinigameScreen::_onTimerTick() {
    // The action keeps running during a pause; the ticks just add nothing.
    if (_paused) return;
    // Adds the nominal step, not the time that has really passed since the last tick.
    _elapsed += kTick;
    const int score = computeScore(_elapsed), before = _energyReward;
    // A score of 9399 is 9 energy and a remainder of 399, which fills about two fifths of the bar.
    _energyReward = score / 1000;
    _remainder = score % 1000;
    if (_energyReward == 1) {  // the least that can be won
        // The bar is emptied as soon as the reward is down to 1: a score of 1999 already gives a
        // remainder of 0. Nothing more can be lost, so the ticks end too.
        _remainder = 0;
        _stopTimer();
    }
    // The third argument compares with the reward before this tick, so the bolt falls once for a
    // lost unit, not on every tick.
    _topBar->getCounter()->setValue(_energyReward, _remainder, _energyReward != before);
}

void MinigameScreen::setPaused(bool paused) {
    // Repeated calls with the same state do not reach the hook, so a subclass sees real changes
    // alone.
    if (paused == _paused) return;
    _paused = paused;
    onPauseChanged(paused);
}

void MinigameScreen::onTimeAway(long seconds) {
    // Time away counts in play, but not in a pause. The score follows at the next tick.
    if (_playing && !_paused) _elapsed += static_cast<float>(seconds);
}

// --- the end

void MinigameScreen::recordWin() {
    // Stopped first, so that the reward cannot fall any more between paying it and showing it.
    _stopTimer();
    // exchange sets the flag and returns its old value, so a second call leaves before anything is
    // paid again.
    if (std::exchange(_isRecorded, true)) return;
    Player::getInstance()->saveTogether([this] {
        TrophyManager::getInstance()->onMinigameCompleted(_energyReward);
        Player::getInstance()->addEnergy(_energyReward, true, true);
        _clue->markDone();
    });
}

void MinigameScreen::endGame() {
    // Does no harm where a game has already recorded its win before its closing animation.
    recordWin();
    onGameEnded();
}

float MinigameScreen::keepBetweenSides(float x, float width) {
    constexpr float kMargin = 40;
    const float side = width / 2 + kMargin;
    // For a width of 600 in a window of 2048, x is kept between 340 and 1708. If the width leaves
    // no room for both margins, the left one wins, because max is applied last.
    return std::max(side, std::min(x, getWindowSize().width - side));
}

void MinigameScreen::showWinText(const std::string& key, const CCPoint& place) {
    constexpr float kHighest = 0.7f;  // of the window: it stays below the top bar
    TextStroke shadow = TextStroke::defaultShadow;
    shadow.opacity = 200;
    Textfield* text = Textfield::createWithGradient(TextManager::getText(key), TextStyle(64), shadow, 10);
    const CCSize window = getWindowSize();
    // The scale must be set before the place, which depends on the scaled width.
    text->setScale(utils::getNodeFitScale(text, CCSize(window.width, window.height / 8)));
    text->setAnchorPoint({0.5f, 0});
    text->setPosition(keepBetweenSides(place.x, text->boundingBox().size.width), std::min(place.y, window.height * kHighest));
    // Runs beside the fade, and both take 1 second. As the start is at most 0.7 of the height, the
    // lower edge rises to 0.8 at most.
    text->runAction(CCMoveBy::create(1, {0, window.height / 10}));
    text->runAction(CCSequence::create(CCDelayTime::create(0.8f), CCFadeOut::create(0.2f), CCRemoveSelf::create()));
    _overlayLayer->addChild(text);
}

void MinigameScreen::showEndPopup(bool fadeIn, bool withEndSound) {
    // Takes the figures as they stand now, so the win should be recorded first; a running timer
    // could still change them.
    MinigameEndPopup* popup = MinigameEndPopup::create(_energyReward, _remainder, _elapsed, _kind, _clue, fadeIn);
    // Set before the popup opens, because its closing is what leads on to popupWillClose.
    popup->setDelegate(this);
    popup->open();
    if (withEndSound) playEndSound();
}

void MinigameScreen::playEndSound() {
    SoundManager::getInstance()->playEffect("minigames/mg_end");
    SoundManager::getInstance()->pauseMusic(false);  // the town goes on from here
}

void MinigameScreen::popupWillClose(Popup* popup) {
    // Other popups may report here too, and their closing must not end the minigame.
    if (!dynamic_cast<MinigameEndPopup*>(popup)) return;
    // Detached before showEnd, so that the popup no longer refers to this screen whatever the clue
    // does next.
    popup->setDelegate(nullptr);
    _clue->showEnd();
}

}  // namespace vorlane
