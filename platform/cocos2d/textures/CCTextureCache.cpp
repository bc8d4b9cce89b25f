/*
 * Keeps one texture for each canonical path and a queue of those still loading, in the order of
 * asking. addImage enters a new texture in both; the map owns it, the queue only watches it.
 * isLoading clears finished and vanished textures from the front of the queue, and takeLoaded and
 * finishLoading rely on it to move on.
 */
#include "cocos2d/textures/CCTextureCache.h"

#include <algorithm>
#include <filesystem>

#include "cocos2d/files/CCFileUtils.h"

namespace cocos2d {

namespace {

constexpr int kPixelsAFrame = 1 << 20;  // enough for many small pictures; the last one may be larger

}  // namespace

// Normalizing works on the text alone: "a/../b.png" and "b.png" in one folder become the same key,
// but symbolic links are not followed.
std::string ccCanonicalPath(const std::string& path) {
    return std::filesystem::path(CCFileUtils::sharedFileUtils()->fullPathForFilename(path)).lexically_normal();
}

CCTextureCache* CCTextureCache::sharedTextureCache() {
    static CCTextureCache* const cache = new CCTextureCache;
    return cache;
}

CCTexture2D* CCTextureCache::addImage(const std::string& path) {
    const std::string key = ccCanonicalPath(path);
    const auto found = _textures.find(key);
    if (found != _textures.end()) return found->second;

    const auto texture = RefPtr<CCTexture2D>::adopt(new CCTexture2D);
    // A failure enters nothing, so the next call tries the file again.
    if (!texture->initWithImageFile(key)) return nullptr;
    _textures[key] = texture;
    _loading.emplace_back(texture.get());
    ++_newCount;
    return texture;
}

CCTexture2D* CCTextureCache::textureForKey(const std::string& path) const {
    const auto found = _textures.find(ccCanonicalPath(path));
    return found == _textures.end() ? nullptr : found->second.get();
}

void CCTextureCache::removeTextureForKey(const std::string& path) { _textures.erase(ccCanonicalPath(path)); }

void CCTextureCache::removeTexture(const CCTexture2D* texture) {
    const auto isIt = [texture](const auto& entry) { return entry.second.get() == texture; };
    const auto found = std::find_if(_textures.begin(), _textures.end(), isIt);
    if (found != _textures.end()) _textures.erase(found);
}

void CCTextureCache::removeUnusedTextures() {
    for (auto entry = _textures.begin(); entry != _textures.end();) {
        // The one reference is the map's own. A texture may go while it still loads; its place in
        // the queue is then empty and gets skipped.
        const bool unused = entry->second->retainCount() == 1;
        entry = unused ? _textures.erase(entry) : std::next(entry);
    }
}

void CCTextureCache::removeAllTextures() { _textures.clear(); }

// --- loading

bool CCTextureCache::isLoading() {
    while (!_loading.empty() && !(_loading.front() && _loading.front()->isLoading())) _loading.pop_front();
    return !_loading.empty();
}

// Those of this frame come with the next one, however quickly they were decoded: a play is the same on each computer.
void CCTextureCache::takeLoaded() {
    // New ones stand at the end, so with three in the queue and two of them new, only the first
    // may be taken. One that is not decoded holds up those behind it. Four pictures of 512 x 512
    // use up a frame's pixels exactly.
    for (int pixels = 0; pixels < kPixelsAFrame && isLoading() && _loading.size() > _newCount && _loading.front()->isDecoded();) {
        CCTexture2D* texture = _loading.front().get();
        // Counted before finishing, as a damaged picture has only one pixel afterwards.
        pixels += texture->getPixelsWide() * texture->getPixelsHigh();
        texture->finishLoading();
    }
    _newCount = 0;
}

void CCTextureCache::finishLoading() {
    while (isLoading()) _loading.front()->finishLoading();
}

}  // namespace cocos2d
