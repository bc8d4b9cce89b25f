/*
 * A curtain that opens halfway to show what a finished task has brought: the chapter's bar grows
 * before its picture, then rewards and buttons appear. The constructor works out and grants
 * everything first; the later steps just show it. The first closing builds the theatre, the first
 * opening builds the texts and the bar, update() runs the bar, and _finish, after
 * _celebrateChapter if the chapter is done, lets the player go on. _onContinue closes the curtain
 * again, and _isBuilt tells this second round from the first. The server's answer about a gift to
 * share may come before or after _finish.
 */
#include "Screens/Progress/ProgressScreen.h"

#include <algorithm>

#include "App/AppRateriOS.h"
#include "Case/Case.h"
#include "Case/ChapterNode.h"
#include "Case/CurrentCity.h"
#include "Case/storyOrder.h"
#include "Content/FlashVars.h"
#include "Font/Textfield.h"
#include "Managers/Social/MessageCenter.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Player/Player.h"
#include "Popup/PopupManager.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Screens/Dialog/ChapterScenery.h"
#include "Screens/Dialog/ChapterTheatre.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/TouchGate.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kBarLength = 800, kBarHeight = 64, kBarTime = 0.9f;
constexpr float kShortestBar = 44;  // below it the bar is squeezed
constexpr float kFadeTime = 0.4f;
constexpr float kShareDistance = 242, kShareScale = 0.8f;  // of two buttons from the middle: the killer sits on their right
constexpr CCSize kButton(580, 150);
const CCRect kBarInsets(20, 26, 4, 4);

CCSprite* createPart(const std::string& part) { return createSprite("transition_" + part); }

CCScale9Sprite* createBar(const std::string& part, const CCRect& insets, const CCSize& size) {
    return createPanel("transition_progress_" + part, size, insets);
}

Textfield* createText(const std::string& text, const ccColor3B& color, float scale, const TextStroke& stroke = TextStroke(2)) {
    Textfield* field = Textfield::create(text, TextStyle(32, color), stroke);
    field->setScale(scale);
    return field;
}

// Two nodes beside each other, around a place.
void addPair(CCNode* parent, CCNode* left, CCNode* right, float gap, const CCPoint& middle) {
    // Each node moves by half of the other's width and half the gap, which centres the pair. With
    // widths 40 and 200 and a gap of 8 the centres lie at -104 and +24, and the pair reaches from
    // -124 to 124.
    const float leftWidth = left->boundingBox().size.width, rightWidth = right->boundingBox().size.width;
    left->setPosition(middle - CCPoint((rightWidth + gap) / 2, 0));
    right->setPosition(middle + CCPoint((leftWidth + gap) / 2, 0));
    parent->addChild(left);
    parent->addChild(right);
}

// A quantity below one counts as one.
int getRewardQuantity(CCDictionary* reward) { return std::max(1, utils::getIntForKey(reward, "quantity")); }

}  // namespace

ProgressScreen* ProgressScreen::create(Node* task) { return autoreleased(new ProgressScreen(task)); }

ProgressScreen::ProgressScreen(Node* task) : TransitionScreen(true, false), _caseId(task->getCaseId()), _isWide(ChapterScenery::isWide()) {
    Case* current = task->getCase();
    const ChapterNode* chapter = current->getCurrentChapter();
    const int weight = storyOrder::getChapterOf(task) == chapter ? task->getWeight() : 0;  // else it was found early, and is part of a later one
    // The done weight includes this task already; taking its weight away gives the state before
    // it. With weight 0 nothing is taken away.
    const float before = current->getCurrentChapterProgress(chapter->getDoneWeight() - weight);
    const float after = current->getCurrentChapterProgress();
    _barWidth = kBarLength * std::clamp(before, 0.0f, 1.0f);
    _barTarget = kBarLength * std::clamp(after, 0.0f, 1.0f);
    // Any gain takes the same 0.9 seconds. From 0.4 to 0.6 the bar grows from 320 to 480, at about
    // 178 points a second.
    _barSpeed = (_barTarget - _barWidth) / kBarTime;
    // The limit leaves room for rounding. A task of another chapter has weight 0 and can't
    // complete this one, however full it is. _findNextName and _collectRewards read the flag, so
    // it has to be set before them.
    _isChapterCompleted = weight > 0 && after > 0.99f;
    _chapterName = TextManager::getText(chapter->getName());
    _picture = utils::resolveResourcePath(chapter->getViewResource(), "");
    _killer = ChapterTheatre::findKiller(current);
    _nextName = _findNextName(current);
    _collectRewards();
    if (!_isChapterCompleted) return;
    _awardMedals(current);
    _awardStickers(current);
}

// --- what the task has brought

// A chapter pays more of what its last task pays anyway.
void ProgressScreen::_collectRewards() {
    CCArray *ofTask = FlashVars::getRuleArray("end_task_rewards"), *ofChapter = FlashVars::getRuleArray("end_chapter_rewards");
    // Both lists are needed: if one is missing, nothing is paid at all.
    if (!ofTask || !ofChapter) return;
    for (CCDictionary* reward : ofTask->only<CCDictionary>()) {
        const std::string type = utils::getStringForKey(reward, "type");
        int quantity = getRewardQuantity(reward);
        for (CCDictionary* more : ofChapter->only<CCDictionary>()) {
            // The first entry of the same type is added to the task's own. If the task pays 10
            // coins and the chapter 50, one item of 60 results. A type that stands in the
            // chapter's list alone isn't paid.
            if (!_isChapterCompleted || utils::getStringForKey(more, "type") != type) continue;
            quantity += getRewardQuantity(more);
            break;
        }
        _rewards.push_back(FlashVars::makeRewardItem(type, quantity, true));
        // Granted here, before anything is shown, so it doesn't depend on how long the player
        // watches. The address holds until the next push_back, which may move the items.
        Player::getInstance()->grantReward(&_rewards.back());
    }
}

void ProgressScreen::_awardMedals(Case* current) {
    Player* player = Player::getInstance();
    const auto award = [&](int medal) {
        // A medal won before isn't awarded again when the case is replayed.
        if (!current->hasMedal(medal, true)) player->winMedal(_caseId, medal);
    };
    const ChapterNode* chapter = current->getCurrentChapter();
    if (chapter == current->getChapterBeforeCharge()) award(kBronzeMedal);
    // Bronze belongs to the chapter before the charge, silver and gold to the chapter of the
    // charge itself. Gold also needs all stars by this moment.
    if (chapter != current->getChargeChapter()) return;
    award(kSilverMedal);
    if (player->getMissingStars(_caseId) == 0) award(kGoldMedal);
}

// With the case its pages open, too. Who has every sticker wins no more packs.
void ProgressScreen::_awardStickers(const Case* current) {
    StickerCollection* stickers = StickerCollection::getInstance();
    if (!stickers->isUnlocked() || !current->isSolvedOnce()) return;
    Player* player = Player::getInstance();
    const bool isCaseCompleted = current->getCurrentChapter() == current->getChargeChapter();
    const int packs = stickers->isComplete() ? 0 : stickers->getPacksWonPerDifficulty(_caseId), pages = StickerCollection::getPackCase(_caseId);
    stickers->addPacks({"win", pages}, packs, false);
    // News is stored with the player here and told later, when _finish calls the teller. With no
    // packs there is nothing to tell.
    if (packs > 0) player->addNews({News::kStickerPacks, _caseId, packs, isCaseCompleted ? "case" : "chapter"});
    // Pages are announced when the whole case is done, it isn't an elite one, and the packs belong
    // to this very case.
    if (isCaseCompleted && pages == _caseId && !current->isElite()) player->addNews({News::kStickerPages, _caseId});
    player->saveGameState();
}

// There is no room for it on a wide window; the first case leads on by itself.
std::string ProgressScreen::_findNextName(const Case* current) const {
    // An empty name has an effect on the layout, too: no line is built for it, and button and
    // rewards stand lower on a narrow window.
    if (!_isChapterCompleted || _isWide || _caseId == 1) return "";
    const ChapterNode* chapter = current->getCurrentChapter();
    if (chapter == current->getChargeChapter()) {
        const CurrentCity* city = CurrentCity::getInstance();
        const Case* next = city->getCase(CurrentCity::getNextCaseId(_caseId));
        // After the last chapter a new case or city is promised, unless the case is elite, the
        // city is a special one, or the next case is still to come. If no next case is found, the
        // promise is made all the same.
        const bool isOpen = !current->isElite() && !city->isInPremiumCity() && !(next && next->getStatus() == Case::ComingSoon);
        return isOpen ? TextManager::getText(current->getEndCityNode() ? "NewCity" : "NewCase") : "";
    }
    // Chapters have consecutive ids, so the next one is found by adding 1. In a special city it
    // isn't announced to a player who hasn't bought the case.
    const ChapterNode* next = current->getChapterNodeById(chapter->getId() + 1);
    const bool isSold = CurrentCity::getInstance()->isInPremiumCity() && !Player::getInstance()->hasExclusiveCase(_caseId);
    return next && !isSold ? TextManager::getText(next->getName()) : "";
}

// --- the curtain: closes, opens before the picture, and closes again when the player has seen enough

void ProgressScreen::onCloseFinished() {
    // Reached twice. The first closing hides the old screen and makes room for the theatre; the
    // second takes the scenery away and leaves the rest to the base class.
    if (_isBuilt) {
        if (_scenery) _scenery->removeFromParent();
        _scenery = nullptr;
        return TransitionScreen::onCloseFinished();
    }
    _buildTheatre();
}

void ProgressScreen::onOpenFinished() {
    if (_isBuilt) return TransitionScreen::onOpenFinished();
    _isBuilt = true;
    _build();
}

void ProgressScreen::_buildTheatre() {
    // Depth -1 puts the scenery behind the curtain, which then opens before it.
    addChild(_scenery = ChapterScenery::create(_picture), -1);
    const float opening = _scenery->getOpening();
    // On a wide window a smaller opening leaves room above and below. Title and bar move down by
    // half the difference, button and rewards up by as much: 100 points less give 50 for each
    // side.
    if (_isWide) _raise = (ChapterScenery::kWideOpening - opening) / 2;
    addChild(_theatre = ChapterTheatre::create(opening, _killer));
    // Before the curtain opens, so that the first look at the stage shows the progress before the
    // task.
    _moveTheatre();
    open(static_cast<int>(opening));
}

// What stands on the stage, and who sits before it, follow the bar.
void ProgressScreen::_moveTheatre() {
    _scenery->setProgress(_barWidth / kBarLength);
    _theatre->setProgress(_barWidth / kBarLength);
}

// --- above and below the picture

void ProgressScreen::_build() {
    _content = addGroup(this);
    // A group of its own, because the rewards stay hidden until the bar is full, while _content
    // fades in at once.
    _earnings = addGroup(this);
    _buildTitle();
    _buildBar();
    _buildRewards();
    if (!_nextName.empty()) _buildNextChapterLine();
    _buildContinueButton();
    // Asked now so that the answer has the time of the fade and the bar to arrive before _finish
    // needs it.
    _askForGift();
    _earnings->setOpacity(0);
    _content->setOpacity(0);
    _content->runAction(CCFadeIn::create(kFadeTime));
    utils::callAfterDelay(this, &ProgressScreen::_startBar, kFadeTime);
    setTouchEnabled(true);
    SoundManager::getInstance()->fadeOutMusic(false, 1000);
    SoundManager::getInstance()->playEffect("case/cse_chapter");
}

void ProgressScreen::_buildTitle() {
    const float x = getWindowSize().width / 2, y = getWindowSize().height - (_isWide ? 46 + _raise : 100);
    const CurrentCity* city = CurrentCity::getInstance();
    // A replayed elite case gets the icon of the replay.
    CCSprite* icon = createPart(city->isCurrentCaseReplayed() ? "icon_collection" : city->isCurrentCaseElite() ? "icon_elite" : "icon_folder");
    const std::string number = std::to_string(city->getCurrentCaseNumber());
    Textfield* title = createText(TextManager::getTextWithArgs("CaseNumberLowerCase", {number}), {190, 222, 245}, 1.5f);
    addPair(_content, icon, title, 8, {x, y});
    Textfield* name = createText(_chapterName, {255, 255, 255}, 1.8f);
    name->setPosition(x, y - (_isWide ? 70 : 90));
    _content->addChild(name);
}

void ProgressScreen::_buildBar() {
    _barHolder = addGroup(_content, {getWindowSize().width / 2, getWindowSize().height - (_isWide ? 222 + _raise : 342)});
    _barHolder->addChild(createBar("shadow", {36, 42, 4, 4}, CCSize(kBarLength + 28, kBarHeight + 28)));
    _barHolder->addChild(createBar("bg", kBarInsets, CCSize(kBarLength, kBarHeight)));
    _barHolder->addChild(_bar = createBar("bar", kBarInsets, CCSize(kShortestBar, kBarHeight)));
    _percent = createText("", ccWHITE, 1.5f);
    // Anchored at its right end, so the sign stays in place when the number gains a digit.
    _percent->setAnchorPoint({1, 0.5f});
    _percent->setPosition(kBarLength / 2 - 24, 0);
    _barHolder->addChild(_percent);
    // Sets the bar and the label, so both must exist by now.
    _showProgress(_barWidth);
}

void ProgressScreen::_buildRewards() {
    CCNodeRGBA* row = addGroup(_earnings);
    float width = 0;
    for (const RewardItemData& reward : _rewards) width = _addReward(row, reward, width);
    constexpr float kBelowButton = 130;
    const float y = _isWide ? _raise + 105 : _nextName.empty() ? 135 : 200;
    // The rewards stay at least 130 below the middle of the button, even where that had to move
    // down.
    row->setPosition((getWindowSize().width - width) / 2, std::min(y, _getButtonY() - kBelowButton));
}

// Answers where the next one begins.
float ProgressScreen::_addReward(CCNode* row, const RewardItemData& reward, float x) const {
    constexpr float kGap = 10;
    const auto add = [&](CCNode* part) {
        // A picture that isn't there is left out and takes no room.
        if (!part) return;
        part->setAnchorPoint({0, 0.5f});
        part->setPositionX(x);
        row->addChild(part);
        x += part->boundingBox().size.width + kGap;
    };
    const bool isCoins = reward.type == "coins", isXp = reward.type == "xp";
    // Anything but the first reward gets a separator before it. If the first has a text 100 wide
    // and a coin 40 wide, it returns 160, and the separator stands at 180.
    if (x > 0) {
        x += 2 * kGap;
        add(createPart("reward_separator"));
        x += 2 * kGap;
    }
    const ccColor3B color = isCoins ? ccColor3B{255, 200, 74} : isXp ? ccColor3B{120, 210, 255} : ccWHITE;
    add(createText("+" + utils::formatNumber(std::to_string(reward.quantity)), color, 1.8f));
    if (isCoins || isXp) add(createPart(isCoins ? "reward_coin" : "reward_xp"));
    return x;
}

void ProgressScreen::_buildNextChapterLine() {
    addPair(_earnings, createText(_nextName, {255, 200, 74}, 1.5f), createText(TextManager::getText("NextChapterUnlocked"), ccWHITE, 1.5f), 12,
            {getWindowSize().width / 2, 95});
}

// Clear of the curtain's rail, which is thicker on wide windows.
float ProgressScreen::_getButtonY() const {
    constexpr float kGap = 24;
    const float y = _isWide ? _raise + 245 : _nextName.empty() ? 315 : 370;
    // Measured from where the curtain's bottom part stands, so it counts once the curtain is open.
    // With that part at 400 and a rail of 40, the limit is 400 - 40 - 24 - 75 = 261, which
    // replaces a wished 315.
    return std::min(y, getBottomPart()->getPositionY() - getRailHeight() - kGap - kButton.height / 2);
}

void ProgressScreen::_buildContinueButton() {
    const std::string text = TextManager::toUpperCase(TextManager::getText("BtnContinue"));
    _continueButton = ControlButton::createColoredWithTitle(text, kButtonGreen, kButton, this, &ProgressScreen::_onContinue);
    _continueButton->setTouchAreaExtension(CCSize(130, 130), CCSize(100, 100));
    _continueButton->setPosition(getWindowSize().width / 2, _getButtonY());
    _continueButton->setVisible(false);
    addChild(_continueButton);
}

// --- the bar

void ProgressScreen::update(float dt) {
    TransitionScreen::update(dt);
    // The prompt waits until no popup is left. The flag is dropped first, so it is shown once.
    if (_isRatingDue && PopupManager::getInstance()->getStack().empty()) {  // all news has been told
        _isRatingDue = false;
        AppRateriOS::getInstance()->showPrompt(true);
    }
    if (_barPhase != kRunning) return;
    // Stops exactly at the target, however long the frame was. If the task brought nothing, speed
    // is 0 and the first running frame ends it.
    _barWidth = std::min(_barTarget, _barWidth + _barSpeed * dt);
    _showProgress(_barWidth);
    _moveTheatre();
    if (_barWidth < _barTarget) return;
    // From here on update() returns early, so the celebration and _finish are started once.
    _barPhase = kFull;
    setTouchEnabled(false);
    if (_isChapterCompleted) _celebrateChapter();
    else _finish();
}

void ProgressScreen::_startBar() {
    // This call is delayed, and a tap may have filled the bar meanwhile. Without the test a full
    // bar would run again, and _finish with it.
    if (_barPhase == kWaiting) _barPhase = kRunning;
}

// Who has seen enough of it fills the bar at once.
bool ProgressScreen::ccTouchBegan(CCTouch* touch, CCEvent* event) {
    if (TouchGate::mayReach(this, touch) && _barPhase != kFull) {
        // The next update() sees the target reached and ends the bar in the usual way, whether or
        // not it had started.
        _barWidth = _barTarget;
        _barPhase = kRunning;
    }
    return TransitionScreen::ccTouchBegan(touch, event);
}

void ProgressScreen::_showProgress(float width) {
    // The bar isn't made shorter than 44 but scaled below that. For a width of 22 it is 44 long,
    // scaled by 0.5 and placed at -389, so it reaches from -400, the left end of the ground, to
    // -378.
    _bar->setPreferredSize(CCSize(std::max(width, kShortestBar), kBarHeight));
    _bar->setScaleX(std::min(1.0f, width / kShortestBar));
    _bar->setPositionX((width - kBarLength) / 2);
    // The small addition makes up for rounding: a width a hair below 232 still shows 29%, not 28%.
    const int percent = static_cast<int>(width * 100 / kBarLength + 0.01f);
    if (percent == _shownPercent) return;
    _shownPercent = percent;
    _percent->setString(std::to_string(percent) + "%");
}

// Lights run over the full bar.
void ProgressScreen::_celebrateChapter() {
    CCClippingNode* clip = CCClippingNode::create(createBar("bg", kBarInsets, CCSize(kBarLength, kBarHeight)));
    // By default the clip would be the whole rectangle of its stencil. With the threshold, nearly
    // transparent pixels don't count, and the lights keep to the rounded shape of the bar.
    clip->setAlphaThreshold(0.05f);
    _barHolder->addChild(clip);
    const auto addLight = [&](const CCSize& size, GLubyte opacity) {
        CCSprite* light = addSprite(clip, "transition_white");
        utils::scaleToSize(light, size.width, size.height);
        light->setOpacity(opacity);
        return light;
    };
    addLight(CCSize(840, 104), 0)
        ->runAction(CCSequence::create(CCEaseSineOut::create(CCFadeTo::create(0.25f, 164)), CCEaseSineIn::create(CCFadeTo::create(0.25f, 0))));
    const struct {
        float width, delay;
        // The beams start and end outside the bar, at -650 and 650. The second sets out when the
        // first has crossed.
        GLubyte opacity;
    } beams[] = {{400, 0, 160}, {200, 0.25f, 96}};
    for (const auto& beam : beams) {
        CCSprite* light = addLight(CCSize(beam.width, 264), beam.opacity);
        light->setRotation(22);
        light->setPositionX(-650);
        light->runAction(CCSequence::create(CCDelayTime::create(beam.delay), CCMoveBy::create(0.25f, {1300, 0})));
    }

    constexpr float kBarRise = 22, kBelowBar = 46;
    // The bar's place is read before it rises, so the rise is added. With the bar at 800 and the
    // rail at 600, the praise stands between 776 and 600, at 688.
    const float bar = _barHolder->getPositionY() + kBarRise - kBelowBar, rail = getTopPart()->getPositionY() + getRailHeight();
    Textfield* praise = createText(TextManager::getText("ChapterCompleted"), {255, 216, 100}, 0.4f);
    praise->setPosition(_barHolder->getPositionX(), (bar + rail) / 2);
    praise->setOpacity(0);
    praise->runAction(CCSequence::create(CCDelayTime::create(0.3f), CCFadeIn::create(0.15f)));
    praise->runAction(CCSequence::create(CCDelayTime::create(0.3f), CCEaseBackOut::create(CCScaleTo::create(0.5f, 1.6f))));
    _content->addChild(praise);
    _barHolder->runAction(CCEaseSineOut::create(CCMoveBy::create(0.4f, {0, kBarRise})));
    // One second is enough for the lights and for the praise, which has grown to its size after
    // 0.8.
    utils::callAfterDelay(this, &ProgressScreen::_finish, 1);
}

void ProgressScreen::_finish() {
    // Moves the button aside if a key is there or may still come. Without either it stays in the
    // middle.
    if (_isAskingForGift || !_giftKey.empty()) _makeRoomForGift();
    _continueButton->setVisible(true);
    _continueButton->runAction(CCFadeIn::create(kFadeTime));
    _earnings->runAction(CCFadeIn::create(kFadeTime));
    // Settled before the teller is called, since it looks for the bronze medal among the player's
    // news.
    _isRatingDue = _isRatingWanted();
    // The teller may answer after the screen is gone; the weak pointer then turns the call into
    // nothing.
    NewsTeller::getInstance()->tell([self = WeakPtr<ProgressScreen>(this)] {
        if (self) self->_onContinue();
    });
}

// With each chapter of the second case, unless a bronze medal has been won: its popup asks, too.
bool ProgressScreen::_isRatingWanted() const {
    const std::vector<News> news = Player::getInstance()->getNews();
    const bool medalAsks = utils::contains(news, News{News::kMedal, _caseId, kBronzeMedal});
    return _isChapterCompleted && _caseId == 2 && !medalAsks;
}

// --- going on

void ProgressScreen::_setButtonsBlocked(bool blocked) {
    for (ControlButton* button : {_continueButton, _shareButton}) {
        if (button) button->setInteractionBlocked(blocked);
    }
}

void ProgressScreen::_onContinue() {
    _isRatingDue = false;
    // Blocked first, so that a second tap during the fade can't start all this again.
    _setButtonsBlocked(true);
    if (_giftSpinner) _giftSpinner->removeFromParent();
    // With the spinner gone, an answer from the server that comes now stops early in
    // onRewardKeysReceived and adds no button to the closing screen.
    _giftSpinner = nullptr;
    for (CCNode* part : std::initializer_list<CCNode*>{_content, _earnings, _continueButton, _shareButton}) {
        if (!part) continue;
        // A fade-in may still run and would work against the fade-out.
        part->stopAllActions();
        part->runAction(CCFadeOut::create(0.2f));
    }
    _theatre->leave();
    // Leads to onCloseFinished for the second time, which clears the scenery.
    close(0, false);
    SoundManager::getInstance()->fadeMusicToKeep(1000, 0.5f);
}

// --- sharing

ProgressScreen::~ProgressScreen() { SyncManager::getInstance()->cancelDelegate(this); }

void ProgressScreen::_askForGift() {
    if (_isChapterCompleted || !MessageCenter::canTellEverybody()) return;
    // The setting is a chance in percent: at 0 nobody is asked, at 100 everybody.
    if (FlashVars::getInt("share_progress_pct") < utils::randomInt(1, 100)) return;
    // Set before the request leaves. If an answer came during flush() and the flag were set
    // afterwards, it would stay set and the spinner would wait for nothing.
    _isAskingForGift = true;
    SyncManager::getInstance()->getRewardKeys("progress", false);
    SyncManager::getInstance()->flush(this);
}

void ProgressScreen::onRewardKeysReceived(bool success, CCDictionary* keys) {
    _isAskingForGift = false;
    if (success) _giftKey = utils::getStringForKey(keys, "progress", false, true);
    // Without a spinner there is nothing to replace: either _finish is still to come and will look
    // at the key itself, or the player has already gone on.
    if (!_giftSpinner) return;
    _giftSpinner->removeFromParent();
    _giftSpinner = nullptr;
    if (!_giftKey.empty()) return _addShareButton();
    // No gift: the button takes back the middle and its full size, undoing _makeRoomForGift.
    _continueButton->runAction(CCMoveBy::create(0.2f, {-kShareDistance, 0}));
    _continueButton->runAction(CCScaleTo::create(0.2f, 1));
}

// Beside the other button. A sign waits there until the server has answered.
void ProgressScreen::_makeRoomForGift() {
    // Two buttons, each 464 wide at this scale, with their middles 484 apart, leave 20 between
    // them.
    _continueButton->setPositionX(_continueButton->getPositionX() + kShareDistance);
    _continueButton->setScale(kShareScale);
    if (!_isAskingForGift) return _addShareButton();
    addChild(_giftSpinner = utils::createWaitSpinner());
    _giftSpinner->setPosition(_continueButton->getPosition() - CCPoint(2 * kShareDistance, 0));
}

void ProgressScreen::_addShareButton() {
    _shareButton = ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText("VR_BtnShareCoins")), kButtonGold, kButton,
                                                         this, &ProgressScreen::_onShare);
    _shareButton->addFacebookLogo();
    // The same place as the spinner's, worked out from the moved continue button, so that one has
    // to be moved first.
    _shareButton->setPosition(_continueButton->getPosition() - CCPoint(2 * kShareDistance, 0));
    _shareButton->setScale(kShareScale);
    addChild(_shareButton);
    _shareButton->runAction(CCFadeIn::create(kFadeTime));
}

void ProgressScreen::_onShare() {
    MessageCenter::getInstance()->tellEverybody(MessageCenter::kNews, _giftKey);
    // Sharing also ends the screen, and its buttons are blocked with it, so the key goes out once.
    _onContinue();
}

}  // namespace vorlane
