/*
 * Builds a scrolling list with one slot for each listed city and sends the player on when a slot's
 * button is pressed. _travelTo() either starts the journey or queues the download popup, and
 * closes this one in both cases. While it is open, it is a delegate of CityDownloadManager and
 * hands progress and results to the slot of the city concerned. The popup's height depends on
 * whether a second city is listed, and the list and the decorations are placed from the edge that
 * follows from it.
 */
#include "Popups/Map/ChangeCityPopup.h"

#include <algorithm>
#include <cmath>

#include "App/VorlaneGame.h"
#include "Case/CurrentCity.h"
#include "Player/Player.h"
#include "Popups/Downloads/DownloadCityPopup.h"
#include "Popups/Map/ChangeCityPopupSlot.h"
#include "Text/TextManager.h"
#include "Widget/SimpleScrollView.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kSlotDistance = 450;
constexpr int kListPriority = -11;
constexpr float kListWidth = 1540;
constexpr int kHeight = 1250, kHeightForOne = 740;

// Before the first journey there is one city only.
int getPopupHeight() { return ChangeCityPopup::isCityListed(2) ? kHeight : kHeightForOne; }

}  // namespace

ChangeCityPopup* ChangeCityPopup::create(CityDownloadManagerDelegate* starter, int arrowCity) {
    return autoreleased(new ChangeCityPopup(starter, arrowCity));
}

ChangeCityPopup::ChangeCityPopup(CityDownloadManagerDelegate* starter, int arrowCity)
    : Popup(kBlue, 1580, getPopupHeight(), kCloseButton | kTapOutside), _top(static_cast<float>(getPopupHeight()) / 2), _starter(starter) {
    setAnimationModes(kBottomRight, kBottomRight);
    // _buildList() fills _slots, so it has to run before the arrow's slot is looked up below.
    _buildList(arrowCity > 0 ? arrowCity : CurrentCity::getInstance()->getCityId());
    addRibbon(TextManager::getText("TravelPopupTitle"));
    _buildWay();
    CCSprite* plane = addSprite(getHeadNode(), "changecity_plane", {-750, _top - 65});
    plane->runAction(CCRepeatForever::create(CCSequence::create(CCRotateTo::create(1.2f, 3), CCRotateTo::create(1.2f, -3))));
    // An arrow city of 0 matches no slot, as the list holds only ids from 1 up; then no arrow
    // appears.
    if (ChangeCityPopupSlot* slot = _findSlot(arrowCity)) slot->showArrow();
    CityDownloadManager::getInstance()->addDelegate(this);
}

ChangeCityPopup::~ChangeCityPopup() { CityDownloadManager::getInstance()->removeDelegate(this); }

bool ChangeCityPopup::isCityListed(int cityId) {
    // A city must be available and must not lie beyond the city of the player's current case.
    return CurrentCity::isCityAvailable(cityId) && cityId <= CurrentCity::getCityIdOfCase(Player::getInstance()->getCurrentCase());
}

void ChangeCityPopup::_buildList(int focusCity) {
    CCNode* content = CCNode::create();
    const CCSize size(kListWidth, 2 * _top - 190);
    float focusOffset = 0;
    for (int city = CurrentCity::getLastCityAvailable(); city > 0; --city) {
        if (!isCityListed(city)) continue;
        // Counts the slots made so far, not the city ids, so a city that is left out leaves no
        // gap.
        const float way = static_cast<float>(_slots.size()) * kSlotDistance;
        auto* slot = ChangeCityPopupSlot::create(city, [=] { _travelTo(city); });
        slot->setPosition(kListWidth / 2, size.height - 285 - way);
        content->addChild(slot);
        _slots.push_back(slot);
        if (city == focusCity) focusOffset = way;
    }
    SimpleScrollView* list = SimpleScrollView::create(content, size);
    list->setTouchPriority(kListPriority);
    list->setPosition(-kListWidth / 2, 15 - _top);
    getContentNode()->addChild(list);
    // With two slots the range below would be negative: 900 - 1060 + 115 = -45.
    if (_slots.size() < 3) return;  // all of them are seen
    // How far the list can move. Four slots in the high popup give 4 * 450 - 1060 + 115 = 855.
    const float last = static_cast<float>(_slots.size()) * kSlotDistance - size.height + 115;
    list->setVerticalScroll(true, false, true, 0, last);
    // Brings the chosen city to the top, but not past the end: the second of four slots gives 450,
    // the fourth would give 1350 and is held at 855.
    list->setOffset({0, std::min(focusOffset, last)});
}

// The way that the plane came: dots that appear from the right.
void ChangeCityPopup::_buildWay() {
    constexpr int kDots = 46;
    constexpr float kStart = 680, kStep = 27.5f, kSwing = 22, kWave = 0.0078f, kDelay = 0.03f;
    const float middle = _top - 191;
    for (int i = 0; i < kDots; ++i) {
        // The dots run from x 680 to -557.5 along a sine wave. Each waits 0.03 seconds longer than
        // the one before, so the last begins after 1.35 seconds.
        const float x = kStart - static_cast<float>(i) * kStep;
        CCSprite* dot = addSprite(getContentNode(), "changecity_dot", {x, middle + kSwing * std::sin(x * kWave)});
        dot->setOpacity(0);
        dot->runAction(CCSequence::create(CCDelayTime::create(static_cast<float>(i) * kDelay), CCFadeIn::create(0.1f)));
    }
}

ChangeCityPopupSlot* ChangeCityPopup::_findSlot(int cityId) const {
    const auto found = std::find_if(_slots.begin(), _slots.end(), [=](const ChangeCityPopupSlot* slot) { return slot->getCityId() == cityId; });
    return found == _slots.end() ? nullptr : *found;
}

void ChangeCityPopup::_travelTo(int cityId) {
    // close() doesn't remove the popup at once, so a second press could otherwise start another
    // journey or queue another download.
    if (getState() == kClosing) return;  // on the way already
    if (CityDownloadManager::getInstance()->isCityInstalled(cityId)) {
        setAnimationModes(kBottomRight, kAbove);
        VorlaneGame::getInstance()->goToChangeCityAnim(cityId);
    } else {
        DownloadCityPopup* popup = DownloadCityPopup::create(cityId);
        // The download popup gets the starter from here, as this popup only passes it on and
        // begins no download itself.
        popup->setStarter(_starter.get());
        popup->enqueue(kLast);
    }
    close();
}

void ChangeCityPopup::onCityDownloadProgress(int cityId, bool isEstimate, float percent) {
    // The slot is missing when the city isn't listed. Only the bar's value changes here, not which
    // state the slot shows.
    if (ChangeCityPopupSlot* slot = _findSlot(cityId)) slot->setProgress(percent, isEstimate);
}

void ChangeCityPopup::onCityDownloadFinished(int cityId, DownloadState) {
    // The result doesn't matter here: the button leads back to _travelTo(), which asks again
    // whether the city is installed.
    if (ChangeCityPopupSlot* slot = _findSlot(cityId)) slot->setState(ChangeCityPopupSlot::Travel);
}

}  // namespace vorlane
