#include "Screens/PremiumCity/PremiumCityCaseSlot.h"

#include <algorithm>
#include <utility>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/District.h"
#include "Content/ExclusiveCases.h"
#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popups/Downloads/DownloadBar.h"
#include "Screens/PremiumCity/PremiumCityScreen.h"
#include "Screens/PremiumCity/premiumOffer.h"
#include "Shader/ShaderNodes.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kMiddle = 151, kTextX = 596, kTitleY = 228;
constexpr CCSize kButtonSize{640, 122}, kPicture{432, 296};
constexpr ccColor3B kCyan{0, 216, 255}, kBlue{0, 100, 194}, kPale{217, 239, 255};

float getButtonX(float margin) { return getWindowSize().width - margin - 402; }

}  // namespace

PremiumCityCaseSlot::PremiumCityCaseSlot(PremiumCityScreen* screen) : _screen(screen), _margin(std::max(0.0f, (getWindowSize().width - 2048) / 4)) {}

PremiumCityCaseSlot* PremiumCityCaseSlot::create(PremiumCityScreen* screen) { return autoreleased(new PremiumCityCaseSlot(screen)); }

void PremiumCityCaseSlot::setEntry(const PremiumCityEntry& entry) {
    removeAllChildrenWithCleanup(true);
    _buttons.clear();
    _bar = nullptr;
    const float width = getWindowSize().width;
    addPanel(this, entry.isSeason ? "premium_city_bg_season" : "premium_city_bg_case", {width, kHeight + 2}, {width / 2, kMiddle - 1});
    entry.isSeason ? _buildSeason(entry.seasonId) : _buildCase(entry);
}

// --- the head of a season

void PremiumCityCaseSlot::_buildSeason(int seasonId) {
    const float width = getWindowSize().width;
    CCSprite* view = addSprite(this, "premium_city_season_gradient", {width / 2, kMiddle});
    view->setScale(2);
    view->setScaleX(std::max(2.0f, width / view->getContentSize().width));
    const bool isForSale = ExclusiveCases::getInstance()->isSeasonLocked(seasonId);
    const float room = isForSale ? getButtonX(_margin) - 400 : width - 200, x = isForSale ? room / 2 + 40 : width / 2;
    addSprite(this, "premium_city_season_house", {getButtonX(_margin) - (isForSale ? 412.0f : 0.0f), 106});
    const std::string number = TextManager::getTextWithArgs("VR_PremiumCity_SeasonTitle", {std::to_string(seasonId)});
    addLabel(this, number, TextStyle(66, kCyan), TextStroke(5), {x, kMiddle + 48}, {room, 90});
    addLabel(this, CurrentCity::getInstance()->getDistrict(seasonId)->getName(), TextStyle(84), TextStroke(6), {x, kMiddle - 36}, {room, 110});
    if (!isForSale) return;
    _addButton(createPremiumBuyButton(PremiumOffer::ofSeason(seasonId), nullptr, nullptr), kMiddle, [=] { _screen->buySeason(seasonId); });
}

// --- a case

void PremiumCityCaseSlot::_buildCase(const PremiumCityEntry& entry) {
    constexpr float kUpper = 214, kLower = 87;
    const int id = entry.caseId;
    const bool isOut = ExclusiveCases::getInstance()->isCaseUnlockable(id), isOwned = Player::getInstance()->hasExclusiveCase(id);
    _addSeasonNumber(entry.seasonId);
    _addPicture(id, isOut);
    _addTitle(id);
    if (!isOut) return _addDate(id);
    _addPlayButton(entry, isOwned ? kMiddle : kUpper);
    if (!isOwned) _addButton(createPremiumBuyButton(PremiumOffer::ofCase(id), nullptr, nullptr), kLower, [=] { _screen->buyCase(id); });
}

void PremiumCityCaseSlot::_addSeasonNumber(int seasonId) {
    const float x = (_margin + 144) / 2;
    addLabel(this, TextManager::getText("VR_PremiumCity_Season"), TextStyle(32, kBlue), TextStroke(5, kPale), {x, 192}, {124, 50});
    addLabel(this, std::to_string(seasonId), TextStyle(84, kBlue), TextStroke(6, kPale), {x, 128});
}

void PremiumCityCaseSlot::_addPicture(int caseId, bool isOut) {
    const CCPoint place(_margin + 360, kMiddle - 1);
    std::string path = FileUtils::resolveContentPath(utils::resolveResourcePath("common:case_preview_" + std::to_string(caseId), ".webp"));
    if (path.empty()) path = FileUtils::resolveContentPath(CurrentCity::getInstance()->getCityFolder() + "/common/ui/case_preview_default.webp");
    auto* picture = autoreleased(new ShaderGrey<CCSprite>);
    if (!path.empty() && picture->initWithFile(path)) {
        utils::scaleToSize(picture, kPicture.width, kPicture.height);
        picture->setPosition(place);
        if (!isOut) picture->setShaderProgram(getShaderGrey());
        addChild(picture);
    }
    if (isOut) return;
    utils::scaleToSize(addSprite(this, "premium_city_comingsoon_filter", place), kPicture.width + 4, kPicture.height);
    addSprite(this, "premium_city_comingsoon_padlock", place);
}

void PremiumCityCaseSlot::_addTitle(int caseId) {
    constexpr float kGap = 24;
    const Case* shown = CurrentCity::getInstance()->getCase(caseId);
    const std::string number = TextManager::getTextWithArgs("VR_PremiumCity_EpisodeTitle", {std::to_string(shown->getCaseNumber())});
    Textfield* title = addLabel(this, number, TextStyle(52, kCyan), TextStroke(4), CCPointZero, {380, 70});
    title->setAnchorPoint({0, 0.5f});
    title->setPosition(_margin + kTextX, kTitleY);
    const float x = _addMedals(caseId, title->boundingBox().getMaxX() + kGap);
    if (ExclusiveCases::getInstance()->isCaseNew(caseId) && !Player::getInstance()->hasExclusiveCase(caseId)) {
        CCNode* badge = addGroup(this, {x + 70, kTitleY});
        addPanel(badge, "premium_city_new", {140, 62});
        addLabel(badge, TextManager::getText("NewExclusiveCase"), TextStyle(36), TextStroke(3), {0, 2}, {116, 50});
        pulseForeverWithDelay(badge, 1, 1.12f, 0.3f, 0.3f, 0.5f);
    }
    TextStyle style(50);
    style.horizontalAlignment = kTextLeft;
    addText(this, TextManager::getText("Case" + std::to_string(caseId) + "Info"), style, TextStroke(4), {_margin + kTextX, kTitleY - 42}, {690, 170})
        ->setAnchorPoint({0, 1});
}

float PremiumCityCaseSlot::_addMedals(int caseId, float x) {
    static const char* const kMedals[] = {"medal_bronze", "medal_silver", "medal_gold", "ring_bronze", "ring_silver", "ring_gold"};
    constexpr float kStep = 56;
    const int won = std::min<int>(Player::getInstance()->getCaseMedal(caseId), std::size(kMedals));
    for (int i = 0; i < won; ++i, x += kStep) addSprite(this, std::string("premium_city_") + kMedals[i], {x + kStep / 2, kTitleY});
    return x;
}

void PremiumCityCaseSlot::_addDate(int caseId) {
    const std::string date = ExclusiveCases::getInstance()->getCaseReleaseDateText(caseId);
    const std::string text = TextManager::getText("ComingSoon") + (date.empty() ? "" : "\n" + date);
    addLabel(this, text, TextStyle(56, kBlue), TextStroke(5, kPale), {getButtonX(_margin), kMiddle}, {kButtonSize.width, 200});
}

// --- what can be done

void PremiumCityCaseSlot::_addPlayButton(const PremiumCityEntry& entry, float y) {
    constexpr float kBarScale = 0.8f;
    const int id = entry.caseId;
    const CCPoint place(getButtonX(_margin), y);
    const CaseDownloadManager* downloads = CaseDownloadManager::getInstance();
    if (const FileDownload* download = downloads->getDownload(id)) {
        addChild(_bar = DownloadBar::create("premium_city_dl_bg", "premium_city_dl_bar"));
        _bar->setScale(kBarScale);
        _bar->setPosition(place);
        _bar->setPercentage(download->getProgress(), true);
    } else if (downloads->isCaseInstalled(id) && CaseUpdateManager::getInstance()->isWaitingForInstall(id)) {
        addPanel(this, "premium_city_dl_bg", kButtonSize, place);
        addLabel(this, TextManager::getText("VR_CaseDownloadUpdating"), TextStyle(56), TextStroke(4), place, {560, 90});
    } else if (downloads->hasDownloadFailed(id)) {
        _addButton(_createRetryButton(), y, [this, entry] {
            PremiumCityScreen::startCaseDownload(entry.caseId);
            setEntry(entry);
        });
    } else {
        if (entry.isHighlighted) _addGlow(place);
        const bool isWhole = Player::getInstance()->hasExclusiveCase(id);
        const std::string words = TextManager::getText(isWhole ? "BtnPlayStage" : "VR_PremiumCity_PlayChapter1");
        _addButton(ControlButton::createColoredWithTitle(words, kButtonGreen, kButtonSize, nullptr, nullptr), y, [=] { _screen->playCase(id); });
    }
}

// Says why, too.
ControlButton* PremiumCityCaseSlot::_createRetryButton() {
    constexpr float kX = kButtonSize.width / 2 + 30;
    ControlButton* button = ControlButton::createColored(kButtonOrange, nullptr, nullptr);
    button->setPreferredSize(kButtonSize);
    std::string reason = TextManager::getText("VR_CaseDownloadFailed");
    std::replace(reason.begin(), reason.end(), '\n', ' ');
    addLabel(button, reason, TextStyle(36), TextStroke(3), {kX, 90}, {470, 44});
    addLabel(button, TextManager::getText("VR_CaseDownloadRetryButton"), TextStyle(54), TextStroke(4), {kX, 46}, {470, 64});
    addSprite(button, "premium_city_dl_failed_icon", {70, kButtonSize.height / 2 + 2});
    return button;
}

void PremiumCityCaseSlot::_addGlow(const CCPoint& place) {
    constexpr float kTime = 0.4f;
    CCScale9Sprite* glow = addPanel(this, "premium_city_glow_green", {kButtonSize.width + 44, kButtonSize.height + 44}, place + CCPoint(0, 2));
    glow->runAction(CCRepeatForever::create(CCSequence::create(CCEaseSineIn::create(CCFadeTo::create(kTime, 60)),
                                                               CCEaseSineIn::create(CCFadeTo::create(kTime, 255)), CCDelayTime::create(0.35f))));
}

void PremiumCityCaseSlot::setProgress(float percent, bool immediately) {
    if (_bar) _bar->setPercentage(percent, immediately);
}

// --- touches

// It is deaf itself: a row that is half below the band hears through the list.
ControlButton* PremiumCityCaseSlot::_addButton(ControlButton* button, float y, std::function<void()> action) {
    button->setInteractionBlocked(true);
    button->setPosition(getButtonX(_margin), y);
    addChild(button);
    _buttons.push_back({button, std::move(action)});
    return button;
}

void PremiumCityCaseSlot::onTouchBegan(CCTouch* touch) {
    const CCPoint point = convertTouchToNodeSpace(touch);
    for (const Button& button : _buttons) button.control->setHighlighted(button.control->boundingBox().containsPoint(point));
}

// The action may fill the row anew.
void PremiumCityCaseSlot::onTouchEnded(CCTouch* touch, bool released) {
    const CCPoint point = convertTouchToNodeSpace(touch);
    std::function<void()> action;
    for (const Button& button : _buttons) {
        if (released && button.control->isHighlighted() && button.control->boundingBox().containsPoint(point)) action = button.action;
        button.control->setHighlighted(false);
    }
    if (!action) return;
    SoundManager::getInstance()->playEffect("common/ui_button");
    action();
}

}  // namespace vorlane
