#pragma once

#include <string>

#include "Util/utilsAssets.h"
#include "cocos2d/textures/CCSpriteFrameCache.h"
#include "cocos2d/textures/CCTexture2D.h"

namespace vorlane {

// Keeps a sheet loaded for as long as it exists: that of the present city, when it has one of its own.
class LoadedSheet {
public:
    explicit LoadedSheet(const std::string& plist) : _path(utils::getCityResourcePath(plist)) { utils::loadSpriteSheet(_path); }
    ~LoadedSheet() { utils::unloadSpriteSheet(_path); }
    LoadedSheet(const LoadedSheet&) = delete;
    LoadedSheet& operator=(const LoadedSheet&) = delete;

    bool isDamaged() const {  // one that there isn't, is not
        const CCTexture2D* texture = CCSpriteFrameCache::sharedSpriteFrameCache()->getTexture(_path);
        return !_path.empty() && (!texture || texture->isDamaged());
    }

private:
    const std::string _path;
};

}  // namespace vorlane
