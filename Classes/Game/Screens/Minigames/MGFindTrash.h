#pragma once

#include <memory>
#include <string>

#include "cocos2d/nodes/CCSprite.h"
#include "vorlane.h"

namespace vorlane {

class AlphaMask;

// A loose thing of the heap that hides a clue. It follows the finger that holds it, and glides on when it is let go in motion.
class MGFindTrash : public CCSprite {
public:
    // Null when the frame is not loaded. All things that show it share its mask.
    static MGFindTrash* create(const std::string& frame, std::shared_ptr<const AlphaMask> mask);

    bool isOpaqueAt(const CCPoint& point) const;  // of the window
    void startDrag(CCTouch* touch);
    CCTouch* getTouch() const { return _touch; }  // null while nobody holds it
    void dragTo(const CCPoint& point);            // of the finger
    void endDrag();

    void update(float dt) override;  // from the owner, each frame
    void cleanup() override;

private:
    explicit MGFindTrash(std::shared_ptr<const AlphaMask> mask) : _mask(std::move(mask)) {}

    const std::shared_ptr<const AlphaMask> _mask;
    CCTouch* _touch = nullptr;
    CCPoint _grip;  // of the finger, from its position
    CCPoint _glide, _glideTarget;
    bool _isGliding = false;
};

}  // namespace vorlane
