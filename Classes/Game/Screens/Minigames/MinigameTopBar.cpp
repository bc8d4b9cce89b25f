#include "Screens/Minigames/MinigameTopBar.h"

#include "Screens/Minigames/MinigameEnergyGauge.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

MinigameTopBar* MinigameTopBar::create() { return autoreleased(new MinigameTopBar); }

MinigameTopBar::MinigameTopBar() {
    _buildBand();
    _gauge = MinigameEnergyGauge::create();
    const float width = getWindowSize().width;
    _gauge->setPosition(width - 550 - platform::getSafeAreaInsets().right, 10);
    addChild(_gauge);
}

void MinigameTopBar::_buildBand() {
    const float width = getWindowSize().width;
    AssetManager* assets = AssetManager::getInstance();
    CCSprite *left = assets->createSprite("BandTopBackgroundBorder.png"), *right = assets->createSprite("BandTopBackgroundBorder.png");
    if (!left || !right) return;
    CCSpriteBatchNode* band = CCSpriteBatchNode::createWithTexture(left->getTexture(), 29);
    left->setAnchorPoint({0, 1});
    right->setAnchorPoint({1, 1});
    right->setPosition(width, 0);
    right->setFlipX(true);
    band->addChild(left);
    band->addChild(right);
    const CCSize border = left->getContentSize();
    utils::createAssetSpriteAt(band, {border.width - 1, 0}, width - 2 * border.width + 2, "BandTopBackgroundTile256.png", 0, {0, 1}, -1);
    addChild(band);
    _height = static_cast<int>(border.height);
}

}  // namespace vorlane
