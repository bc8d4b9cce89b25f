/*
 * Answers a few questions about the screen and the city, and makes pictures that are placed and
 * added to their parent in one call.
 */
#include "Screens/Stage/Bars/barParts.h"

#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

bool isLargeScreen() { return utils::getScreenHeightInches() >= 3; }

CCSize getWindowSize() { return CCDirector::sharedDirector()->getWinSize(); }

bool hasOwnArt() { return utils::getCityId() == 4; }

CCSprite* addSprite(CCNode* parent, const std::string& frame, const CCPoint& place, int z) {
    CCSprite* sprite = AssetManager::getInstance()->createSprite(frame);
    // An empty sprite takes the place of one that could not be made, so callers can chain calls on
    // the result without a test.
    if (!sprite) sprite = CCSprite::create();
    sprite->setPosition(place);
    parent->addChild(sprite, z);
    return sprite;
}

CCScale9Sprite* addPanel(CCNode* parent, const std::string& frame, const CCSize& size, const CCPoint& place, const CCRect& capInsets) {
    CCScale9Sprite* panel = AssetManager::getInstance()->createScale9WithInsets(frame, capInsets);
    if (!panel) {
        panel = new CCScale9Sprite;
        // Hands over the reference that new created; once added, the panel is held by its parent.
        panel->autorelease();
    }
    panel->setPreferredSize(size);
    panel->setPosition(place);
    parent->addChild(panel);
    return panel;
}

}  // namespace vorlane
