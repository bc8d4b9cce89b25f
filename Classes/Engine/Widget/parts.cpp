/*
 * Builds the common pieces of a screen: most functions make a node, fall back to an empty one when
 * its picture is missing, and pass it through place, which sets the position and adds it to the
 * parent. The create functions leave out that last step. Because of the fallbacks, callers can
 * position and animate a picture or panel without a null check.
 */
#include "Widget/parts.h"

#include "Effect/ShineParticleEmitter.h"
#include "Font/Textfield.h"
#include "Util/FileUtils.h"
#include "Util/utilsAssets.h"
#include "Util/utilsNodes.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

template <class Part>
Part* place(Part* part, CCNode* parent, const CCPoint& place, int z = 0) {
    part->setPosition(place);
    parent->addChild(part, z);
    return part;
}

}  // namespace

CCSize getWindowSize() { return CCDirector::sharedDirector()->getWinSize(); }
bool isLargeScreen() { return utils::getScreenHeightInches() >= 3; }

CCSprite* createSprite(const std::string& frame) {
    CCSprite* sprite = AssetManager::getInstance()->createSprite(frame);
    return sprite ? sprite : CCSprite::create();
}

CCScale9Sprite* createPanel(const std::string& frame, const CCSize& size, const CCRect& capInsets) {
    CCScale9Sprite* panel = AssetManager::getInstance()->createScale9WithInsets(frame, capInsets);
    if (!panel) panel = autoreleased(new CCScale9Sprite);
    panel->setPreferredSize(size);
    return panel;
}

CCNodeRGBA* addGroup(CCNode* parent, const CCPoint& at, int z) {
    auto* group = autoreleased(new CCNodeRGBA);
    group->setCascadeOpacityEnabled(true);
    group->setCascadeColorEnabled(true);
    return place(group, parent, at, z);
}

CCSprite* addSprite(CCNode* parent, const std::string& frame, const CCPoint& at, int z) { return place(createSprite(frame), parent, at, z); }

CCSprite* addStretched(CCNode* parent, const std::string& frame, const CCRect& area) {
    // A sprite is placed by its middle: an area at (10, 20) of 100 x 40 puts it at (60, 40).
    CCSprite* sprite = addSprite(parent, frame, {area.getMidX(), area.getMidY()});
    utils::scaleToSize(sprite, area.size.width, area.size.height);
    return sprite;
}

CCScale9Sprite* addPanel(CCNode* parent, const std::string& frame, const CCSize& size, const CCPoint& at, const CCRect& capInsets) {
    return place(createPanel(frame, size, capInsets), parent, at);
}

Textfield* addLabel(CCNode* parent, const std::string& text, const TextStyle& style, const TextStroke& stroke, const CCPoint& at,
                    const CCSize& room) {
    Textfield* label = Textfield::create(text, style, stroke);
    if (room.width > 0) label->fitInto(room);
    return place(label, parent, at);
}

Textfield* addText(CCNode* parent, const std::string& text, const TextStyle& style, const TextStroke& stroke, const CCPoint& at, const CCSize& room,
                   float maxScale) {
    // The width goes in at creation so that lines can break at it; fitInto then works on the
    // broken text with the height as well.
    Textfield* field = Textfield::create(text, style, stroke, {room.width, 0});
    field->fitInto(room, maxScale);
    return place(field, parent, at);
}

CCSprite* createCelebration(const std::string& frame) {
    CCSprite* evening = createSprite(frame);
    // Read before initWithFile replaces the picture, since the frame's shape decides what is cut
    // out below.
    const CCSize shape = evening->getContentSize();
    const std::string own = FileUtils::resolveContentPath(utils::resolveResourcePath("common:ui/celebration", ".webp"));
    // A frame that isn't loaded leaves an empty sprite with no shape to cut to, so the city's
    // picture isn't tried.
    if (shape.width <= 0 || own.empty() || !evening->initWithFile(own)) return evening;
    // Dividing by the fill scale turns the frame's shape into pixels of the picture. With a frame
    // of 400 x 200, a picture of 1000 x 800 and a scale of 0.4, the part is 1000 x 500, cut at x =
    // 0 and y = 300. Texture rectangles count y from the top, so this keeps the bottom of the
    // picture, centred across. The sprite ends up with the frame's proportions, not its size.
    const CCSize whole = evening->getContentSize(), part = shape / utils::getFillScale(shape, whole.width, whole.height);
    evening->setTextureRect(CCRect((whole.width - part.width) / 2, whole.height - part.height, part.width, part.height));
    return evening;
}

CCSprite* createCityPicture(const std::string& name) {
    const std::string own = FileUtils::resolveContentPath(utils::resolveResourcePath("common:" + name, ".webp"));
    CCSprite* picture = own.empty() ? nullptr : CCSprite::create(own);
    if (!picture) picture = CCSprite::create(FileUtils::resolveContentPath("city_1/common/" + name + ".webp"));
    return picture ? picture : CCSprite::create();
}

CCSprite* addShine(CCNode* parent, const std::string& frame, const CCPoint& at, float secondsPerTurn) {
    CCSprite* shine = addSprite(parent, frame, at);
    shine->runAction(CCRepeatForever::create(CCRotateBy::create(secondsPerTurn, 360)));
    return shine;
}

CCNode* addSparkles(CCNode* parent, const std::string& art, const std::string& frame, const CCPoint& at, int reachX, int reachY, float interval,
                    float scale) {
    auto* sparkles = ShineParticleEmitter::create(utils::getPvrPath(art), frame, reachX, reachY, interval, scale);
    // An empty group at the same place stands in, so the caller still gets a node that it can move
    // or remove.
    if (!sparkles) return addGroup(parent, at);
    sparkles->start();
    return place(sparkles, parent, at);
}

}  // namespace vorlane
