/*
 * Shows the download of one city and reacts to its end. The popup is a delegate of
 * CityDownloadManager from its constructor to its destructor; in between, the callbacks are
 * filtered by city id and handed to the inherited showProgress() and finish(). Premium cities
 * share one picture and a ribbon, and stay open as Ready until the player goes on. Other cities
 * take their look from a table, with city 2 as a special case, and the popup closes by itself
 * after a success.
 */
#include "Popups/Downloads/DownloadCityPopup.h"

#include <algorithm>
#include <iterator>

#include "App/VorlaneGame.h"
#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Popup/PopupManager.h"
#include "Popups/Map/ChangeCityPopup.h"
#include "Text/TextManager.h"
#include "Widget/AssetManager.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

const std::string kFolder = "data/app/ui/popup/downloadcity/";

// Where the parts of a city's picture and title stand. The two texts shrink from their scales until they are low enough.
struct Look {
    int cityId;
    float characterX, characterScale;
    float textSize, textX, width1, scale1, width2, scale2;
    float titleScale, titleY, subtitleSize, subtitleCap, subtitleOffset;
};
// The values follow the order of the fields in Look, so a field inserted in the middle shifts the
// later ones in each row. City 3 reads: character at x 930 in scale 1, texts of size 32 at x -400,
// title at y 522 and its subtitle at 522 - 95 = 427.
constexpr Look kLooks[] = {
    {3, 930, 1, 32, -400, 720, 1.6f, 780, 1.7f, 2, 522, 64, 1.1f, -95}, {4, 930, 1, 32, -400, 720, 1.6f, 790, 1.7f, 1.5f, 514, 64, 0.8f, -102},
    {5, 920, 1.18f, 50, -400, 705, 1, 705, 1, 2, 514, 64, 0.8f, -102},  {6, 1005, 1.1f, 50, -370, 790, 1, 790, 1, 2, 514, 64, 0.8f, -102},
    {7, 1005, 1.2f, 50, -370, 790, 1, 790, 1, 1, 514, 64, 0.8f, -102},  {8, 840, 1.2f, 50, -390, 790, 1, 790, 1, 1, 510, 40, 1, -115},
};

// Null for a city without a row, such as 2. buildIllustration() then adds nothing, and
// buildTitle() falls back to a ribbon.
const Look* findLook(int cityId) {
    const auto* look = std::find_if(std::begin(kLooks), std::end(kLooks), [=](const Look& each) { return each.cityId == cityId; });
    return look == std::end(kLooks) ? nullptr : look;
}

}  // namespace

DownloadCityPopup::DownloadCityPopup(int cityId, const std::string& sheet) : DownloadArchivePopup(sheet), _cityId(cityId) {
    if (CurrentCity::isPremiumCity(cityId)) setAnimationModes(kAbove, kBottomLeft);
    // Undone in the destructor, so that the manager is not left with a pointer to a popup that is
    // gone.
    _getManager()->addDelegate(this);
}
DownloadCityPopup::~DownloadCityPopup() { _getManager()->removeDelegate(this); }

DownloadCityPopup* DownloadCityPopup::create(int cityId) {
    auto* popup = autoreleased(new DownloadCityPopup(cityId));
    popup->build();
    return popup;
}

std::string DownloadCityPopup::getHintKey() const { return CurrentCity::isPremiumCity(_cityId) ? "VR_DownloadHint" : "VR_CityDownloadHint"; }

// A starter, if set, makes the request in place of the popup, and its answer is returned just as
// the manager's would be.
bool DownloadCityPopup::startDownload() { return _starter ? _starter->requestCityDownload(_cityId) : _getManager()->startDownload(_cityId); }

void DownloadCityPopup::onDownloadSucceeded() {
    // Stays open here; onPlayNow() closes it later.
    if (CurrentCity::isPremiumCity(_cityId)) return setState(Ready);
    const bool isAlone = PopupManager::getInstance()->getStack().size() == 1;
    // Needs a starter to pass on, a stack with a single popup, and a city that the other popup
    // lists. It is queued before close(), so it is already waiting when this one goes.
    if (_starter && isAlone && ChangeCityPopup::isCityListed(_cityId)) ChangeCityPopup::create(_starter.get(), _cityId)->enqueue(kNext);
    close();
}

void DownloadCityPopup::onPlayNow() {
    if (CurrentCity::isPremiumCity(_cityId)) VorlaneGame::getInstance()->goToPremiumCity(_cityId, -1);
    close();
}

// --- picture and title

void DownloadCityPopup::buildIllustration() {
    AssetManager* assets = AssetManager::getInstance();
    if (CurrentCity::isPremiumCity(_cityId)) return addPremiumPicture(kFolder + "dl_city_popup_premium_illus.webp");
    // Has to come before the table: the names for city 2 carry no number, and its text stands on
    // the picture instead of in two descriptions.
    if (_cityId == 2) {
        addPicture(assets->createSprite("dlcity_popup_illus"));
        _addNews();
        return _addCharacter("dlcity_popup_chara.webp", 910, 1);
    }
    const Look* look = findLook(_cityId);
    if (!look) return;
    const std::string name = "dlcity_popup_c" + std::to_string(_cityId), key = "VR_City" + std::to_string(_cityId) + "Desc";
    addPicture(assets->createSprite(name + "_illus"));
    _addCharacter(name + "_chara.webp", look->characterX, look->characterScale);
    // Both texts get a room 110 high and stand 240 - 125 = 115 apart, which leaves 5 between them
    // even when both fill their rooms.
    _addDescription(key + "1", ccBLACK, look->textSize, look->width1, look->scale1, {look->textX, 240});
    _addDescription(key + "2", {246, 57, 28}, look->textSize, look->width2, look->scale2, {look->textX, 125});
}

void DownloadCityPopup::_addCharacter(const std::string& name, float x, float scale) {
    CCSprite* character = CCSprite::create(kFolder + name);
    // CCSprite::create() returns null when the image cannot be loaded; the popup then goes without
    // a character.
    if (!character) return;
    character->setAnchorPoint({1, 0});
    character->setScale(scale);
    // The anchor is the bottom right corner, so x is the right edge of the character, and it
    // stands on the lower edge of the area.
    character->setPosition(x, getArea()->getPositionY() - getArea()->getContentSize().height / 2);
    addChild(character);
}

void DownloadCityPopup::_addNews() {
    Textfield* text = Textfield::create(TextManager::getText("VR_NewCityAvailable"), TextStyle(64, {180, 255, 0}), TextStroke(3, {98, 112, 0}));
    text->fitInto({726, 800});
    // Anchored at its right end, so a longer translation grows to the left.
    text->setAnchorPoint({1, 0.5f});
    text->setPosition(getArea()->getPosition() - CCPoint(44, 132));  // on the sign
    addChild(text);
}

void DownloadCityPopup::_addDescription(const std::string& textKey, const ccColor3B& color, float size, float width, float scale,
                                        const CCPoint& position) {
    addText(this, TextManager::getText(textKey), TextStyle(size, color), TextStroke::none, position, {width, 110}, scale);
}

void DownloadCityPopup::buildTitle() {
    if (CurrentCity::isPremiumCity(_cityId)) return addRibbon(TextManager::getText("VR_PremiumCity_FeatureTitle"));
    const Look* look = findLook(_cityId);
    CCSprite* title = look ? AssetManager::getInstance()->createSprite("dlcity_popup_c" + std::to_string(_cityId) + "_title") : nullptr;
    // Reached for a city without a row, and also for one whose title sprite could not be made.
    if (!title) return addRibbon(TextManager::getText("TravelPopupTitle"));
    title->setScale(look->titleScale);
    title->setPositionY(look->titleY);
    addChild(title);
    addSubtitle(TextManager::getText("VR_NewCityAvailable"), look->subtitleCap, look->titleY + look->subtitleOffset, look->subtitleSize);
}

// --- from the manager

void DownloadCityPopup::onCityDownloadProgress(int cityId, bool isEstimate, float percent) {
    // The callback names its city, so news of another download leaves this popup alone.
    if (cityId == _cityId) showProgress(isEstimate, percent);
}
void DownloadCityPopup::onCityDownloadFinished(int cityId, DownloadState state) {
    if (cityId == _cityId) finish(state);
}

}  // namespace vorlane
