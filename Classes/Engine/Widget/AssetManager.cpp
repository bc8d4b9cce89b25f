/*
 * Makes sprites from named frames and tints them on the way out. The creating methods strip
 * leading hashes, ask for the frame and hand the result to inColor() with what getColor() finds.
 * The table of colours is read from the city's resources at the first call of getColor() and then
 * kept.
 */
#include "Widget/AssetManager.h"

#include "Json/CCJSONConverter.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kWhite = 0xFFFFFF;

std::string withoutHashes(const std::string& name) {
    const std::size_t start = name.find_first_not_of('#');
    return start == std::string::npos ? "" : name.substr(start);
}

// Takes red from the lowest byte, the order in which getColor() packs, and passes null through for
// a frame that was not found.
template <class Node>
Node* inColor(Node* node, int color) {
    if (node) node->setColor({static_cast<GLubyte>(color), static_cast<GLubyte>(color >> 8), static_cast<GLubyte>(color >> 16)});
    return node;
}

}  // namespace

AssetManager* AssetManager::getInstance() {
    static auto* manager = new AssetManager;
    return manager;
}

CCSprite* AssetManager::createSprite(const std::string& name) {
    const std::string frame = withoutHashes(name);
    return frame.empty() ? nullptr : inColor(CCSprite::createWithSpriteFrameName(frame), getColor(frame));
}

CCScale9Sprite* AssetManager::createScale9(const std::string& name) { return createScale9WithInsets(name, CCRectZero); }

CCScale9Sprite* AssetManager::createScale9WithInsets(const std::string& name, const CCRect& capInsets) {
    const std::string frame = withoutHashes(name);
    return frame.empty() ? nullptr : inColor(CCScale9Sprite::createWithSpriteFrameName(frame, capInsets), getColor(frame));
}

void AssetManager::_loadColors() {
    const std::string path = utils::getCityResourcePath("data/app/asset_colors.json");
    // Without the file _colors stays null, so the next getColor() looks for it again.
    if (FileUtils::fileExists(path)) _colors = CCJSONConverter::sharedConverter()->dictionaryFromString(FileUtils::readFile(path).c_str());
}

int AssetManager::getColor(const std::string& name) {
    if (!_colors) _loadColors();
    const std::string key = utils::cutAtFirstDot(withoutHashes(name));
    CCArray* parts = key.empty() ? nullptr : utils::getArrayForKey(_colors, key);
    if (!parts || parts->count() != 3) return kWhite;
    // Keeps a part within its byte. [255, 128, 0] is packed as 0x0080FF, with red lowest.
    const auto part = [&](int index) { return utils::getIntAtIndex(parts, index) & 255; };
    return part(2) << 16 | part(1) << 8 | part(0);
}

}  // namespace vorlane
