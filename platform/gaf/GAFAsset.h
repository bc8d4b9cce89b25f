#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/base/CCObject.h"

namespace cocos2d {

class CCSpriteFrame;
class GAFAnimatedObject;

// An animation file, read once and shared by all objects that play it. Its pictures stay out of the sprite-frame cache.
class GAFAsset : public CCObject {
public:
    static GAFAsset* create(const std::string& path);  // null when missing or broken
    ~GAFAsset() override;

    GAFAnimatedObject* createObject(bool looped = false);  // stands on frame 1
    GAFAnimatedObject* createObjectAndRun(bool looped);    // plays at once

    struct Film;  // what the file says; see GAFFilm.h
    const Film& getFilm() const { return *_film; }

private:
    GAFAsset();
    std::unique_ptr<Film> _film;
};

}  // namespace cocos2d
