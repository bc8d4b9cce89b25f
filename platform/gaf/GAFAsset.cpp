/*
 * Loads films by path and makes the nodes that play them. The table holds its assets weakly while
 * each node holds its asset, so a film is read again once nobody uses it.
 */
#include "gaf/GAFAsset.h"

#include <unordered_map>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/files/CCFileUtils.h"
#include "cocos2d/textures/CCTextureCache.h"
#include "gaf/GAFAnimatedObject.h"
#include "gaf/GAFFilm.h"

namespace cocos2d {

GAFAsset::GAFAsset() : _film(std::make_unique<Film>()) {}
GAFAsset::~GAFAsset() = default;

GAFAsset* GAFAsset::create(const std::string& path) {
    static auto* const assets = new std::unordered_map<std::string, WeakPtr<GAFAsset>>;  // those that somebody plays
    const std::string fullPath = ccCanonicalPath(path);
    // A failed load leaves this entry empty, so the next call tries again.
    WeakPtr<GAFAsset>& shared = (*assets)[fullPath];
    if (shared) return shared.get();

    auto* asset = autoreleased(new GAFAsset);
    const std::string text = CCFileUtils::sharedFileUtils()->getFileData(fullPath);
    if (text.empty()) return nullptr;
    if (!asset->_film->read(text)) {
        CCLog("Cocos2d: %s is no film", path.c_str());
        return nullptr;
    }
    // The folder keeps its slash: "a/b.x" gives "a/". Without a slash, rfind() + 1 wraps to 0 and
    // the folder is empty.
    if (!asset->_film->loadPictures(fullPath.substr(0, fullPath.rfind('/') + 1))) return nullptr;
    shared = asset;
    return asset;
}

GAFAnimatedObject* GAFAsset::createObject(bool looped) {
    auto* object = autoreleased(new GAFAnimatedObject(this));
    object->setLooped(looped);
    return object;
}

GAFAnimatedObject* GAFAsset::createObjectAndRun(bool looped) {
    GAFAnimatedObject* object = createObject(looped);
    object->start();
    return object;
}

}  // namespace cocos2d
