/*
 * Shows the announced case's date, or a general text when there is none, and for some players also
 * looks for new content while it is open. The look-up starts in create() and ends in _endCheck(),
 * reached by a timer or by a download that finishes later. If the next case has arrived,
 * NewCasePopup is queued and this popup closes; otherwise the traces of the search fade and the
 * layout slides to its usual place.
 */
#include "Popups/Map/CaseComingSoonPopup.h"

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/stageIds.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popups/Map/NewCasePopup.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCSize kPicture(1514, 616);
constexpr float kPictureY = 100, kMessageY = -330, kButtonY = -589.5f;
constexpr float kCheckTime = 3;

}  // namespace

CaseComingSoonPopup* CaseComingSoonPopup::create(Case* announced) {
    auto* popup = autoreleased(new CaseComingSoonPopup);
    popup->_buildPicture();
    popup->_buildTexts(announced);
    popup->_buildButton();
    // Registered before the check starts, so that no news of a download is missed. The destructor
    // takes the popup off the list again, or the manager would keep a pointer to a dead object.
    ContentManager::getInstance()->addDelegate(popup);
    const City& city = CurrentCity::getInstance()->getCity();
    const bool allSolved = Player::getInstance()->getStageRecord(city.getHighestAvailableCaseId(), kEndCaseNode);
    // The check moves the message and the button, so both must have been built by now.
    if (allSolved && city.getId() > 1 && platform::isNetworkReachable()) popup->_startCheck();
    return popup;
}

CaseComingSoonPopup::~CaseComingSoonPopup() { ContentManager::getInstance()->removeDelegate(this); }

void CaseComingSoonPopup::_buildPicture() {
    const std::string own = FileUtils::resolveContentPath(utils::resolveResourcePath("common:ui/casecomingsoon_popup_bg", ".webp"));
    CCSprite* picture = addSprite(getContentNode(), "popup_comingsoon_illus", {0, kPictureY});
    // Cities above 2 may bring a picture of their own; an empty path keeps the one from the sheet.
    // The scaling comes after the swap, because the new file may have another size.
    if (CurrentCity::getInstance()->getCityId() > 2 && !own.empty()) picture->initWithFile(own);
    utils::scaleToSize(picture, kPicture.width, kPicture.height);
    addPictureEdges(getContentNode(), picture->boundingBox());
}

void CaseComingSoonPopup::_buildTexts(Case* announced) {
    addRibbon(TextManager::getText("ComingSoon"));
    const Case::Date date = announced->getReleaseDate();
    std::string day, text = TextManager::getText("ComingSoonWorkingHard");
    // All three parts are needed. If one of them is 0, day stays empty, the general text is kept
    // and nothing is coloured.
    if (date.day && date.month && date.year) {
        const std::string month = TextManager::getText("VR_Month_" + std::to_string(date.month));
        day = TextManager::getTextWithArgs("VR_Date", {std::to_string(date.day), month, std::to_string(date.year)});
        text = TextManager::getTextWithArgs("ComingSoonWithDate", {day});
    }
    _message = addText(this, text, TextStyle(), TextStroke::none, {0, kMessageY}, {1434, 160}, 1.8f);
    if (!day.empty()) _message->setColorForSubstring(day, {255, 204, 51});
}

void CaseComingSoonPopup::_buildButton() {
    const std::string title = TextManager::toUpperCase(TextManager::getText("BtnContinue"));
    _button = ControlButton::createColoredWithTitle(title, kButtonGreen, {480, 150}, this, &CaseComingSoonPopup::_onContinue);
    _button->setAnchorPoint({0.5f, 0});
    _button->setPositionY(kButtonY);
    addControl(_button, 0);
}

// --- looking for the next case; the game has to start again to read it

void CaseComingSoonPopup::_startCheck() {
    _checking = Textfield::createWithStyle(TextManager::getText("VR_ComingSoonChecking"), TextStyle(32));
    _checking->setScale(1.1f);
    _spinner = utils::createWaitSpinner();
    _spinner->setScale(0.6f);
    _checking->setPosition(-30, -599.5f);
    _spinner->setPosition(_checking->boundingBox().getMaxX() + 40, -594.5f);
    addChild(_checking);
    addChild(_spinner);
    // The button moves up from -589.5 to -549 to make room for the line with the spinner below it.
    // _endCheck() brings it back.
    _button->setPositionY(-549);
    _message->setPositionY(kMessageY + 12);
    // Set before the manager starts, so that a download reported at once is left to the timer and
    // the search is seen for its full three seconds.
    _checkPending = true;
    utils::callAfterDelay(this, &CaseComingSoonPopup::_endCheck, kCheckTime);
    ContentManager::getInstance()->start(false);
}

void CaseComingSoonPopup::onContentUpdateDownloaded() {
    // During the first three seconds the timer will look at the result anyway. After them a late
    // download ends the check a second time. Without a check _checking is null and the news is
    // ignored.
    if (!_checkPending && _checking) _endCheck();
}

bool CaseComingSoonPopup::_hasNextCaseArrived() {
    const City& city = CurrentCity::getInstance()->getCity();
    const int last = city.getHighestAvailableCaseId();
    ContentManager* content = ContentManager::getInstance();
    // Only the direct successor counts: after case 12 it has to be 13, not a later one.
    return content->isUpdateDownloaded() && content->findNextAvailableCase(last, city.getId()) == last + 1;
}

void CaseComingSoonPopup::_endCheck() {
    _checkPending = false;
    // The player may have pressed the button meanwhile. A popup that is already closing must not
    // queue the next one or close again.
    if (_hasNextCaseArrived() && getState() != kClosing) {
        NewCasePopup::create()->enqueue(Popup::kLast);
        close();
    }
    _spinner->setVisible(false);
    _checking->runAction(CCFadeTo::create(0.2f, 0));
    _message->runAction(CCMoveTo::create(0.2f, {0, kMessageY}));
    _button->runAction(CCMoveTo::create(0.3f, {0, kButtonY}));
}

}  // namespace vorlane
