/*
 * Asks the player to start the current case in elite or collection mode, on a stage with an open
 * curtain. The constructor builds from back to front: stage, picture with text, speaker and
 * ribbon, then the stars to be converted, if there are prizes for them, and the button.
 * Coordinates count from the middle of the popup, and the edges of the stage are shared constants,
 * so that its parts meet. Only the button sets _wasStarted.
 */
#include "Popups/Elite/StartEliteModePopup.h"

#include <utility>

#include "App/cityLook.h"
#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/starBurners.h"
#include "Player/Player.h"
#include "Popups/Elite/valance.h"
#include "Screens/Case/NotePad/notePadArt.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1554, kHeight = 1323;
constexpr float kRibbonY = 570, kRod = 487, kEdge = -398;  // of the curtain, and of the stage: upper edges

constexpr float kCurtain = 380;  // how wide it is on each side
constexpr CCPoint kPreview{0, 190};

}  // namespace

StartEliteModePopup* StartEliteModePopup::create(bool collectionMode) { return autoreleased(new StartEliteModePopup(collectionMode)); }

StartEliteModePopup::StartEliteModePopup(bool collectionMode)
    : Popup(kBlue, kWidth, kHeight, kCloseButton | kTapOutside | kCityThemed), _collectionMode(collectionMode) {
    _buildStage();
    _buildPicture();
    CCSprite* speaker = addSprite(this, std::string("startelite_") + getCityLook().partner, {20 - kWidth / 2.0f, kRod});
    // Turns the given point into the lower left corner, so the speaker stands on the rod, 20 in
    // from the left edge of the popup.
    speaker->setAnchorPoint(CCPointZero);
    addRibbon(TextManager::getText(_collectionMode ? "StartCollectionModePopupTitle" : "VR_StartEliteModePopupTitle"), {60, kRibbonY}, 900);
    const int stars = Player::getInstance()->getAvailableStars(CurrentCity::getInstance()->getCurrentCaseId());
    const std::vector<RewardItemData> prizes = starBurners::convert(stars);
    // With nothing to gain for the stars, the whole row and its heading are left out.
    if (!prizes.empty()) _buildConversion(stars, prizes);
    _buildButton();
}

// The curtain is open, and the audience of the chapters has come back.
void StartEliteModePopup::_buildStage() {
    // With a height of 1323 the bottom is 6 - 661.5 = -655.5; an integer division would lose the
    // half. The top follows from the ribbon: 570 - 20 - 6 = 544.
    constexpr float kHiddenEdge = 6, kWide = kWidth - 2 * kHiddenEdge, kTop = kRibbonY - 20 - kHiddenEdge, kBottom = kHiddenEdge - kHeight / 2.0f;
    CCNode* stage = getContentNode();
    const auto stretch = [&](const char* frame, float from, float to) { addStretched(stage, frame, CCRect(-kWide / 2, from, kWide, to - from)); };
    stretch("startelite_stage", kEdge, kTop);
    addShine(stage, "startelite_shine", kPreview, 5)->setScale(3);
    for (const bool isRight : {false, true}) {
        // The curtains stand at x -581 and 581. With a width of 380 they reach out to 771, which
        // is half of the stage's 1542, and the right one is the left one mirrored.
        CCSprite* curtain = addSprite(stage, "startelite_curtain", {(isRight ? 1 : -1) * (kWide - kCurtain) / 2, (kEdge + kRod) / 2});
        utils::scaleToSize(curtain, kCurtain, kRod - kEdge);
        curtain->setFlipX(isRight);
    }
    // Starts 12 below the rod, so it covers the upper end of the curtains, which were added before
    // it.
    stretch("startelite_pelmet", kRod - 12, kTop);
    addValance(stage, "startelite_scallop", kWide, kRod);
    stretch("startelite_pit", kBottom, kEdge);
    stretch("startelite_edge", kEdge - 44, kEdge);
    // Steps of 2 from -5 to 5 give six lights at 128, 384 and 640 on either side, 256 apart and
    // none in the middle.
    for (int i = -5; i <= 5; i += 2) addSprite(stage, "startelite_footlight", {static_cast<float>(i) * 128, kEdge});
    const std::pair<const char*, float> audience[] = {{"lady", -678}, {"killer", -496}, {"detective", 496}, {"cat", 678}};
    for (const auto& [who, x] : audience) addSprite(stage, std::string("startelite_") + who, {x, kBottom})->setAnchorPoint({0.5f, 0});
}

void StartEliteModePopup::_buildPicture() {
    CCNode* picture = getContentNode();
    // There may be no preview for the case; the border, icon and sparkles still mark its place.
    if (CCSprite* preview = notePadArt::createCasePreview(CurrentCity::getInstance()->getCurrentCaseId())) {
        utils::scaleToWidth(preview, 380, true);
        preview->setPosition(kPreview);
        picture->addChild(preview);
    }
    addSprite(picture, "startelite_gold_border", kPreview);
    addSprite(picture, _collectionMode ? "startelite_collection_icon" : "startelite_icon", kPreview + CCPoint(-200, 180));
    addSparkles(picture, "data/app/ui/popup/elite/startelite_popup", "startelite_particle", kPreview, 300, 230);
    const std::string words = TextManager::getText(_collectionMode ? "StartCollectionModePopupDesc" : "VR_StartEliteModePopupDesc");
    addText(picture, words, TextStyle(64), TextStroke(3, ccBLACK, {0, -2}), {0, -114}, {1130, 160});
}

// The stars, an arrow, and what they will become.
void StartEliteModePopup::_buildConversion(int stars, const std::vector<RewardItemData>& prizes) {
    constexpr float kGap = 20;
    TextStyle style(64, {184, 224, 255});
    addLabel(this, TextManager::getText("StartCollectionModePopupStarsConvertionDesc"), style, TextStroke(2, ccBLACK, {0, -2}), {0, -240}, {900, 70});
    CCNode* row = addGroup(this);
    float x = 0;
    // Puts parts side by side from x 0 on, each by its middle, so they have to be anchored there.
    // The bounding box takes in a part's scale, which its content size would not.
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
    // The type becomes part of a frame name, so each type that convert() returns needs a
    // "startelite_" frame in the sheet.
    for (const RewardItemData& prize : prizes) addCount(prize.type, prize.quantity);
    // Drops the gap after the last part before centring. Widths of 60, 40, 50, 60 and 40 bring x
    // to 350; the row is then 330 wide and starts at -165.
    row->setPosition(-(x - kGap) / 2, -335);
}

void StartEliteModePopup::_buildButton() {
    const std::string title = TextManager::toUpperCase(TextManager::getText("VR_StartEliteModePopupBtn"));
    ControlButton* button = ControlButton::createColoredWithTitle(title, kButtonGreen, CCSize(600, 150), this, &StartEliteModePopup::_onStart);
    button->setPositionY(-530);
    addControl(button, 0);
}

void StartEliteModePopup::_onStart() {
    // Set before close(), so it already holds for whatever the closing sets off.
    _wasStarted = true;
    close();
}

}  // namespace vorlane
