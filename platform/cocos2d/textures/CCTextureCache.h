#pragma once

#include <deque>
#include <string>
#include <unordered_map>

#include "cocos2d/textures/CCTexture2D.h"

namespace cocos2d {

// Loads each picture once: one texture a file, whichever way its path was written. Threads decode the pictures, so that no frame is held
// up; who changes what is seen waits until nothing loads any more.
class CCTextureCache : public CCObject {
public:
    static CCTextureCache* sharedTextureCache();

    CCTexture2D* addImage(const std::string& path);             // begins to load; null when it is no picture
    CCTexture2D* textureForKey(const std::string& path) const;  // only looks
    void removeTextureForKey(const std::string& path);
    void removeTexture(const CCTexture2D* texture);  // whoever shows it keeps it
    void removeUnusedTextures();
    void removeAllTextures();  // when the window closes

    bool isLoading();
    void takeLoaded();     // once a frame: hands over what is decoded, a large picture a frame
    void finishLoading();  // now, for a picture that has to be whole at once

private:
    std::unordered_map<std::string, RefPtr<CCTexture2D>> _textures;  // by full path
    std::deque<WeakPtr<CCTexture2D>> _loading;                       // in the order of asking
    std::size_t _newCount = 0;                                       // of these, asked for since the last takeLoaded
};

// The full path of a file, the same for every way to write it.
std::string ccCanonicalPath(const std::string& path);

}  // namespace cocos2d
