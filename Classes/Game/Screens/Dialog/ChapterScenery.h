#pragma once

#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// What the curtain opens on: the picture of a chapter, as wide as the window, and in it the film of the same name. That is never played:
// its frames are how far the chapter has come. Without a film the picture stands still.
class ChapterScenery : public CCNode {
public:
    static constexpr float kWideOpening = 788;  // at most, in a wide window

    static ChapterScenery* create(const std::string& name);  // below the content folder, without an ending
    static bool isWide();                                    // the window; then more of the picture is seen

    float getOpening() const { return _opening; }  // how high it is seen, in the middle of the window
    void setProgress(float share);                 // of the chapter: 0 to 1

private:
    explicit ChapterScenery(const std::string& name);

    float _opening;
    GAFAnimatedObject* _film = nullptr;  // in the picture
};

}  // namespace vorlane
