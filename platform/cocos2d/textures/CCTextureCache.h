#pragma once

#include <string>
#include <unordered_map>

#include "cocos2d/textures/CCTexture2D.h"

namespace cocos2d {

// Loads each picture once: one texture a file, whichever way its path was written.
class CCTextureCache : public CCObject {
public:
    static CCTextureCache* sharedTextureCache();

    CCTexture2D* addImage(const std::string& path);             // loads; null on failure
    CCTexture2D* textureForKey(const std::string& path) const;  // only looks
    void removeTextureForKey(const std::string& path);
    void removeUnusedTextures();
    void removeAllTextures();  // when the window closes

private:
    std::unordered_map<std::string, RefPtr<CCTexture2D>> _textures;  // by full path
};

// The full path of a file, the same for every way to write it.
std::string ccCanonicalPath(const std::string& path);

}  // namespace cocos2d
