#include "Popups/Elite/StartEliteModePopup.h"

#include "App/cityLook.h"
#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/starBurners.h"
#include "Player/Player.h"
#include "Screens/Case/NotePad/notePadArt.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

const CCSize kPicture(1554, 894);
constexpr float kPictureY = 40;

}  // namespace

StartEliteModePopup* StartEliteModePopup::create(bool collectionMode) { return autoreleased(new StartEliteModePopup(collectionMode)); }

StartEliteModePopup::StartEliteModePopup(bool collectionMode)
    : Popup(kBlue, 1554, 1323, kCloseButton | kTapOutside | kCityThemed), _collectionMode(collectionMode) {
    _buildPicture();
    const CCPoint place(-kPicture.width / 2 + 20, kPictureY + kPicture.height / 2);
    CCSprite* speaker = addSprite(this, std::string("startelite_") + getCityLook().partner, place);
    speaker->setAnchorPoint(CCPointZero);
    addRibbon(TextManager::getText(_collectionMode ? "StartCollectionModePopupTitle" : "VR_StartEliteModePopupTitle"), {60, 570}, 900);
    const int stars = Player::getInstance()->getAvailableStars(CurrentCity::getInstance()->getCurrentCaseId());
    const std::vector<RewardItemData> prizes = starBurners::convert(stars);
    if (!prizes.empty()) _buildConversion(stars, prizes);
    _buildButton();
}

void StartEliteModePopup::_buildPicture() {
    constexpr CCPoint kPreview{0, 120};
    CCNode* picture = addGroup(getContentNode(), {0, kPictureY});
    utils::scaleToSize(addSprite(picture, "startelite_bg"), kPicture.width, kPicture.height);
    addShine(picture, "startelite_shine", kPreview, 5)->setScale(3);
    if (CCSprite* preview = notePadArt::createCasePreview(CurrentCity::getInstance()->getCurrentCaseId())) {
        utils::scaleToWidth(preview, 380, true);
        preview->setPosition(kPreview);
        picture->addChild(preview);
    }
    addSprite(picture, "startelite_gold_border", kPreview);
    addSprite(picture, _collectionMode ? "startelite_collection_icon" : "startelite_icon", {-200, 300});
    addSparkles(picture, "data/app/ui/popup/elite/startelite_popup", "startelite_particle", kPreview, 300, 230);
    const std::string words = TextManager::getText(_collectionMode ? "StartCollectionModePopupDesc" : "VR_StartEliteModePopupDesc");
    addText(picture, words, TextStyle(64), TextStroke::none, {0, -160}, {1400, 150});
}

// The stars, an arrow, and what they will become.
void StartEliteModePopup::_buildConversion(int stars, const std::vector<RewardItemData>& prizes) {
    constexpr float kGap = 20;
    TextStyle style(64, {184, 224, 255});
    addLabel(this, TextManager::getText("StartCollectionModePopupStarsConvertionDesc"), style, TextStroke(2, ccBLACK, {0, -2}), {0, -240}, {900, 70});
    CCNode* row = addGroup(this);
    float x = 0;
    const auto place = [&x](CCNode* part) {
        const float width = part->boundingBox().size.width;
        part->setPositionX(x + width / 2);
        x += width + kGap;
    };
    const auto addCount = [&](const std::string& icon, int count) {
        place(addSprite(row, "startelite_" + icon));
        place(addLabel(row, std::to_string(count), TextStyle(64), TextStroke::none, CCPointZero));
    };
    addCount("star", stars);
    place(addSprite(row, "startelite_arrow"));
    for (const RewardItemData& prize : prizes) addCount(prize.type, prize.quantity);
    row->setPosition(-(x - kGap) / 2, -335);
}

void StartEliteModePopup::_buildButton() {
    const std::string title = TextManager::toUpperCase(TextManager::getText("VR_StartEliteModePopupBtn"));
    ControlButton* button = ControlButton::createColoredWithTitle(title, kButtonGreen, CCSize(600, 150), this, &StartEliteModePopup::_onStart);
    button->setPositionY(-530);
    addControl(button, 0);
}

void StartEliteModePopup::_onStart() {
    _wasStarted = true;
    close();
}

}  // namespace vorlane
