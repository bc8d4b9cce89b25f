/*
 * Shows one city with its picture, name and counters, and in one place either a sign, a travel
 * button or a download bar. The constructor builds all three and picks one from the current city
 * and the running downloads; later setState() switches between them. The slot decides nothing
 * about the journey: a press on the button is meant for the function given at creation. The
 * counters are laid out from right to left, each starting where the last one ended.
 */
#include "Popups/Map/ChangeCityPopupSlot.h"

#include <algorithm>
#include <utility>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Content/City.h"
#include "Content/CityDownloadManager.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popups/Downloads/DownloadBar.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kPictureBottom = -207, kNameY = 176, kLeft = -681, kRight = 710;
constexpr int kButtonPriority = -12;  // before the list
const CCSize kButtonSize(454, 134);
const CCPoint kButtonPlace(489, -120);

}  // namespace

ChangeCityPopupSlot::ChangeCityPopupSlot(int cityId, std::function<void()> travel) : _cityId(cityId), _travel(std::move(travel)) {
    CCSprite* picture = addSprite(this, "changecity_illus_city_" + std::to_string(cityId));
    // Held at the lower edge, so that pictures of different heights stand on the same line.
    picture->setAnchorPoint({0.5f, 0});
    picture->setPositionY(kPictureBottom);
    picture->setScale(2);
    _buildName();
    _buildCounters();
    _buildStates();
}

ChangeCityPopupSlot* ChangeCityPopupSlot::create(int cityId, std::function<void()> travel) {
    return autoreleased(new ChangeCityPopupSlot(cityId, std::move(travel)));
}

void ChangeCityPopupSlot::_buildName() {
    Textfield* name = addLabel(this, TextManager::getText(City::getNameKey(_cityId)), TextStyle(64), TextStroke(4), CCPointZero, {700, 100});
    name->setAnchorPoint({0, 0.5f});
    name->setPosition(kLeft, kNameY);
}

void ChangeCityPopupSlot::_buildCounters() {
    constexpr float kGap = 15;
    const Player* player = Player::getInstance();
    float x = _addCounter("x" + std::to_string(player->getMedalCount(_cityId, true)), "changecity_icon_ring", kRight);
    x = _addCounter("x" + std::to_string(player->getMedalCount(_cityId, false)), "changecity_icon_medal", x - kGap);

    const int cases = CurrentCity::getNumberOfCases(_cityId);
    // A city without cases shows only its two medal counters, and its data isn't loaded.
    if (cases == 0) return;
    City city;
    city.load(_cityId);
    const Case* current = city.getCase(player->getCurrentCase());
    // The case at work counts as reached although it has no medal yet. One that has a medal is
    // left out here, so that it isn't added on top of the medal count. If the city has no such
    // case, the null pointer ends the test.
    const bool isAtWork = current && current->getStatus() == Case::Available && player->getCaseMedal(current->getId()) == kNoMedal;
    // Six from the medal count and a seventh case at work give 7/10 in a city of ten. The sum
    // never goes above the number of cases.
    const int reached = std::min(cases, player->getMedalCountForCity(1, _cityId) + (isAtWork ? 1 : 0));
    _addCounter(TextManager::getTextWithArgs("VR_ChangeCityCases", {std::to_string(reached) + "/" + std::to_string(cases)}), "", x - kGap);
}

// Puts the text with its right edge at the given x and the icon, if there is one, to its left.
// Returns the left edge of the whole, from which the caller takes the gap to place the next
// counter.
float ChangeCityPopupSlot::_addCounter(const std::string& text, const std::string& icon, float right) {
    constexpr float kOverlap = 7;
    Textfield* label = addLabel(this, text, TextStyle(44), TextStroke(3), CCPointZero);
    label->setAnchorPoint({1, 0.5f});
    label->setPosition(right, kNameY);
    // Measured after anchor and position are set, since the box depends on both. A label 60 wide
    // at 710 begins at 650, and its icon ends at 657, 7 inside the label.
    const float left = label->boundingBox().getMinX();
    if (icon.empty()) return left;
    CCSprite* sprite = addSprite(this, icon, {left + kOverlap, kNameY});
    sprite->setAnchorPoint({1, 0.5f});
    return sprite->boundingBox().getMinX();
}

void ChangeCityPopupSlot::_buildStates() {
    addChild(_hereSign = CCNode::create());
    _hereSign->setPosition(kButtonPlace);
    // Cities from 3 on share the third background: city 5 uses the one that ends in 3.
    addPanel(_hereSign, "changecity_current_bg_" + std::to_string(std::min(_cityId, 3)), kButtonSize)->setOpacity(200);
    addSprite(_hereSign, "changecity_pin", {-170, 4});
    addLabel(_hereSign, TextManager::getText("VR_YouAreHere"), TextStyle(52), TextStroke(3), {34, 0}, {310, 100});

    _button =
        ControlButton::createColoredWithTitle(TextManager::getText("BtnTravel"), kButtonGreen, kButtonSize, this, &ChangeCityPopupSlot::_onTravel);
    _button->setTouchPriority(kButtonPriority);
    _button->setPosition(kButtonPlace);
    addChild(_button);

    addChild(_bar = DownloadBar::create("changecity_dl_bg", "changecity_dl_bar"));
    _bar->setPosition(kButtonPlace);

    const FileDownload* download = CityDownloadManager::getInstance()->getDownload(_cityId);
    // The bar must exist by now. It jumps to the present value, so that a download already under
    // way doesn't seem to start from nothing.
    if (download) setProgress(download->getProgress(), true);
    // Being in the city comes first, even if a download for it is running; then the download, and
    // travel is what remains.
    setState(_cityId == CurrentCity::getInstance()->getCityId() ? Current : download ? Downloading : Travel);
}

// Each state shows exactly one of the three, which is why they can share the same place.
void ChangeCityPopupSlot::setState(State state) {
    _hereSign->setVisible(state == Current);
    _button->setVisible(state == Travel);
    _bar->setVisible(state == Downloading);
}

void ChangeCityPopupSlot::setProgress(float percent, bool immediately) { _bar->setPercentage(percent, immediately); }

void ChangeCityPopupSlot::showArrow() {
    // The arrow points at the travel button, so there is none for the current city or during a
    // download. It needs the state to be set before.
    if (!_button->isVisible()) return;
    // The tip lies 50 inside the button's upper left corner, at 312, -103. The arrow swings
    // between it and a point 23 to the left and 33 higher.
    const CCPoint tip = kButtonPlace + CCPoint(50 - kButtonSize.width / 2, kButtonSize.height / 2 - 50), start = tip + CCPoint(-23, 33);
    CCSprite* arrow = addSprite(this, "changecity_arrow_yellow", start);
    arrow->setAnchorPoint({0.5f, 0});
    arrow->setRotation(325);
    arrow->runAction(CCRepeatForever::create(
        CCSequence::create(CCEaseIn::create(CCMoveTo::create(0.4f, tip), 2), CCEaseIn::create(CCMoveTo::create(0.6f, start), 2))));
}

}  // namespace vorlane
