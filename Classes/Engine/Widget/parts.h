#pragma once

#include <string>

#include "Font/TextStyle.h"
#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

// What screens and popups are put together from. Each part is added to its parent, and empty, never null, when its frame is not loaded.
namespace vorlane {

class Textfield;

CCSize getWindowSize();
bool isLargeScreen();  // else a phone, where everything is larger and there is less of it

// Without a parent yet: for a stencil, or the content of a button.
CCSprite* createSprite(const std::string& frame);
CCScale9Sprite* createPanel(const std::string& frame, const CCSize& size, const CCRect& capInsets = CCRectZero);

CCNodeRGBA* addGroup(CCNode* parent, const CCPoint& place = CCPointZero, int z = 0);  // hands its opacity and colour on
CCSprite* addSprite(CCNode* parent, const std::string& frame, const CCPoint& place = CCPointZero, int z = 0);
CCSprite* addStretched(CCNode* parent, const std::string& frame, const CCRect& area);  // all of it alike
// A frame that is stretched to a size. Without insets its own hold.
CCScale9Sprite* addPanel(CCNode* parent, const std::string& frame, const CCSize& size, const CCPoint& place = CCPointZero,
                         const CCRect& capInsets = CCRectZero);
// A text in one piece, made smaller until it fits the room; zero: it may be of any size.
Textfield* addLabel(CCNode* parent, const std::string& text, const TextStyle& style, const TextStroke& stroke, const CCPoint& place,
                    const CCSize& room = CCSizeZero);
// A text of several lines, as large as the room allows, up to that scale.
Textfield* addText(CCNode* parent, const std::string& text, const TextStyle& style, const TextStroke& stroke, const CCPoint& place,
                   const CCSize& room, float maxScale = 1);
// What lies behind a prize: the evening of the city, in the frame's shape. Cities without one of their own show the frame.
CCSprite* createCelebration(const std::string& frame);
// A picture from the folder of the present city. Cities without one of their own show that of the first, which comes with the game.
CCSprite* createCityPicture(const std::string& name);
// The light that turns behind a prize.
CCSprite* addShine(CCNode* parent, const std::string& frame, const CCPoint& place, float secondsPerTurn);
// Sparks that come and go around a place, as far as the reach to each side. The art is the path of their sheet, without an ending.
CCNode* addSparkles(CCNode* parent, const std::string& art, const std::string& frame, const CCPoint& place, int reachX, int reachY,
                    float interval = 0.3f, float scale = 1);

}  // namespace vorlane
