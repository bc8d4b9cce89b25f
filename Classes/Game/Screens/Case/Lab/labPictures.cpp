/*
 * Finds the laboratory's pictures by name and makes sprites of them, or for the drawer a panel
 * that can be stretched.
 */
#include "Screens/Case/Lab/labPictures.h"

#include <string>

#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane::labPictures {

namespace {

// The part of the drawer that stretches: it starts 64 in from two sides and is 32 wide and 282
// high. The borders around it keep their size.
const CCRect kDrawerInsets(64, 64, 32, 282);

// A city without a laboratory of its own uses that of the first one.
CCSprite* create(const std::string& name) {
    std::string path = FileUtils::resolveContentPath(utils::resolveResourcePath("common:" + name, ".webp"));
    if (path.empty()) path = FileUtils::resolveContentPath("city_1/common/" + name + ".webp");
    return path.empty() ? nullptr : CCSprite::create(path);
}

}  // namespace

CCSprite* createRoom() { return create("bg_forensics"); }
CCSprite* createBench() { return create("lab_bench"); }
CCSprite* createBenchEnd() { return create("lab_bench_end"); }

CCScale9Sprite* createDrawer(const CCSize& size) {
    CCSprite* picture = create("lab_drawer");
    if (!picture) return nullptr;
    // The sprite serves only as a source: the frame takes its texture and spans its whole content.
    CCSpriteFrame* frame = CCSpriteFrame::createWithTexture(picture->getTexture(), CCRect(CCPointZero, picture->getContentSize()));
    CCScale9Sprite* drawer = CCScale9Sprite::createWithSpriteFrame(frame, kDrawerInsets);
    drawer->setPreferredSize(size);
    return drawer;
}

}  // namespace vorlane::labPictures
