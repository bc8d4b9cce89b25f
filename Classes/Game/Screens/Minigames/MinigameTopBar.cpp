/*
 * Lays a band across the whole width of the window from two mirrored end pieces and a stretched
 * middle, then sets the energy gauge in front of it towards the right.
 */
#include "Screens/Minigames/MinigameTopBar.h"

#include "Screens/Minigames/MinigameEnergyGauge.h"
#include "Util/platform.h"
#include "Widget/AssetManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

MinigameTopBar* MinigameTopBar::create() { return autoreleased(new MinigameTopBar); }

MinigameTopBar::MinigameTopBar() {
    // The sheet is a member with its own initializer, so it is constructed before this body asks
    // for its frames.
    _buildBand();
    _gauge = MinigameEnergyGauge::create();
    const float width = getWindowSize().width;
    _gauge->setPosition(width - 550 - platform::getSafeAreaInsets().right, 10);
    addChild(_gauge);
}

// Its parts only touch: where they overlapped, their shadow would be darker.
void MinigameTopBar::_buildBand() {
    const float width = getWindowSize().width;
    AssetManager* assets = AssetManager::getInstance();
    CCSprite *left = assets->createSprite("BandTopBackgroundBorder.png"), *right = assets->createSprite("BandTopBackgroundBorder.png");
    CCSprite* middle = assets->createSprite("BandTopBackgroundTile256.png");
    if (!left || !right || !middle) return;
    const CCSize border = left->getContentSize();
    // A batch node draws from one texture only, so all three parts have to lie on the same sheet.
    CCSpriteBatchNode* band = CCSpriteBatchNode::createWithTexture(left->getTexture(), 29);
    right->setFlipX(true);
    right->setPosition(width - border.width, 0);
    // Fills what the two ends leave: at a width of 1000 with ends of 100, a tile of 256 is scaled
    // by 800 / 256 = 3.125.
    middle->setScaleX((width - 2 * border.width) / middle->getContentSize().width);
    middle->setPosition(border.width, 0);
    for (CCSprite* part : {left, middle, right}) {
        part->setAnchorPoint({0, 1});
        band->addChild(part);
    }
    addChild(band);
    _height = static_cast<int>(border.height);
}

}  // namespace vorlane
