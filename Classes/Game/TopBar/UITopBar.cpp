/*
 * Puts the top bar together and spreads its counters over the room to the right of the settings
 * button. The bar's origin is its upper left corner, so its parts hang down from there. The button
 * has to exist before the counters, because their widths and places are percentages of what its
 * right edge leaves free. layOut can run again by itself to move the counters, without building
 * them anew.
 */
#include "TopBar/UITopBar.h"

#include <algorithm>

#include "App/VorlaneGame.h"
#include "TopBar/UITopBarCoinCounter.h"
#include "TopBar/UITopBarEnergyGauge.h"
#include "TopBar/UITopBarXpGauge.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/nodes/CCSprite.h"
#include "cocos2d/nodes/CCSpriteBatchNode.h"

namespace vorlane {

namespace {

constexpr const char* kArt = "data/app/ui/common/top_bar_menu_texture";
constexpr float kCoinCounterWidth = 29.5f;  // percent
constexpr float kCounterY = 14;
constexpr CCPoint kUpperLeft{0, 1};

float getWidth() { return CCDirector::sharedDirector()->getVisibleSize().width; }

// Null when the sheet lacks the frame; _buildBand then leaves the band out.
CCSprite* createBandPart(const std::string& frame, float x, const CCPoint& anchor) {
    CCSprite* part = CCSprite::createWithSpriteFrameName(frame);
    if (!part) return nullptr;
    part->setAnchorPoint(anchor);
    part->setPositionX(x);
    return part;
}

}  // namespace

UITopBar* UITopBar::create() {
    auto* bar = autoreleased(new UITopBar);
    bar->build();
    return bar;
}

void UITopBar::build() {
    // The pointers to the button and the counters still refer to the removed children until the
    // steps below replace them, so nothing may use them in between.
    removeAllChildren();
    _sheet.emplace(std::string(kArt) + ".plist");
    _buildBand();
    _buildSettingsButton();
    _buildCounters();
    layOut();
}

void UITopBar::_buildBand() {
    CCSpriteBatchNode* band = CCSpriteBatchNode::create(utils::getCityResourcePath(utils::getPvrPath(kArt)), 29);
    CCSprite* left = createBandPart("BandTopBackgroundBorder.png", 0, kUpperLeft);
    CCSprite* right = createBandPart("BandTopBackgroundBorder.png", getWidth(), CCPoint(1, 1));
    // The band is only decoration: without one of its parts the bar goes on with its button and
    // counters.
    if (!band || !left || !right) return;
    // One border image serves both ends, mirrored on the right.
    right->setFlipX(true);
    const float border = left->getContentSize().width;
    CCSprite* middle = createBandPart("BandTopBackgroundTile256.png", border, kUpperLeft);
    if (!middle) return;
    // One tile is stretched over the gap between the borders: for a width of 1024, borders of 100
    // and a tile of 256, the scale is 824 / 256, about 3.22.
    middle->setScaleX((getWidth() - 2 * border) / middle->getContentSize().width);
    for (CCSprite* part : {left, right, middle}) band->addChild(part);
    addChild(band);
}

void UITopBar::_buildSettingsButton() {
    _settingsButton = ControlButton::create("ButtonSettingsOut.png", "ButtonSettingsOn.png", this, &UITopBar::_onSettingsTapped);
    _settingsButton->setTouchPriority(-4);
    _settingsButton->setAnchorPoint(kUpperLeft);
    _settingsButton->setTouchAreaExtension(CCSizeZero, CCSize(200, 150));
    // Keeps the button clear of a notch. The counters follow, as they are measured from its right
    // edge.
    _settingsButton->setPosition(platform::getSafeAreaInsets().left, 0);
    addChild(_settingsButton);
}

void UITopBar::_buildCounters() {
    _xpGauge = UITopBarXpGauge::create();
    _xpGauge->build(getCounterRoom() * kXpGaugeWidth / 100);
    addChild(_xpGauge);
    _energyGauge = UITopBarEnergyGauge::create(this);
    _energyGauge->build();
    addChild(_energyGauge);
    _coinCounter = UITopBarCoinCounter::create();
    // A room of 800 gives a counter 236 wide. The width is fixed here; layOut changes only places.
    _coinCounter->build(false, getCounterRoom() * kCoinCounterWidth / 100);
    addChild(_coinCounter);
}

// --- layout

void UITopBar::layOut() {
    // Start and room are measured from the same edge, so 100 percent is the right end of the bar.
    // With the edge at 100 and a room of 900, 34.2 percent lies at 407.8.
    const float start = _settingsButton->boundingBox().getMaxX();
    const auto place = [&](CCNode* counter, float percent) { counter->setPosition(start + percent * getCounterRoom() / 100, kCounterY); };
    place(_xpGauge, getXpGaugePercent());
    place(_energyGauge, getEnergyGaugePercent());
    place(_coinCounter, getCoinCounterPercent());
}

float UITopBar::getCounterRoom() const { return getWidth() - _settingsButton->boundingBox().getMaxX(); }

// With 27.4 percent of width, the enhanced place ends at 29.04, just before the 30 where the
// energy gauge begins at the earliest.
float UITopBar::getXpGaugePercent() const { return UITopBarEnergyGauge::isEnhanced() ? 1.64f : 3.7f; }

float UITopBar::getEnergyGaugePercent() const {
    // A larger maximum moves the gauge to the left: 110 begins at 34.2 percent, 140 at 32.1 and
    // 170 at 30. Beyond 170 it stays there.
    const int maximum = std::min(Player::getEnergyMax(), 170);
    return 34.2f - 4.2f * static_cast<float>(maximum - 110) / 60;
}

// With 29.5 percent of width the counter ends at 98.36 or 96.3, inside the bar.
float UITopBar::getCoinCounterPercent() const { return UITopBarEnergyGauge::isEnhanced() ? 68.86f : 66.8f; }

// --- use

void UITopBar::showGains() {
    // Asked once, before anything is refreshed, so that both gauges go by the same answer.
    const bool isLevelUntold = Player::getInstance()->hasNews(News::kLevel);
    _xpGauge->refresh(true, isLevelUntold ? 1 : 0);
    if (!isLevelUntold) _energyGauge->refreshText(true);  // its energy comes with its popup
    _coinCounter->refresh();
}

// The experience gauge is left out. Outside the tutorial a blocked button looks as usual, and
// unblocking restores full opacity even if the tutorial has ended meanwhile.
void UITopBar::setInteractionBlocked(bool blocked) {
    _settingsButton->setInteractionBlocked(blocked);
    _settingsButton->setOpacity(blocked && Player::getInstance()->isInTutorial() ? 100 : 255);  // a lesson takes its time
    _energyGauge->setInteractionBlocked(blocked);
    _coinCounter->setInteractionBlocked(blocked);
}

void UITopBar::setSettingsButtonVisible(bool visible) { _settingsButton->setVisible(visible); }

CCSize UITopBar::getSize() const { return {getWidth(), kHeight}; }

void UITopBar::_onSettingsTapped() { VorlaneGame::getInstance()->openSettings(); }

}  // namespace vorlane
