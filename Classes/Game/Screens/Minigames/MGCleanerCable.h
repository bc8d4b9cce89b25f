#pragma once

#include <memory>
#include <vector>

#include "cocos2d/nodes/CCSprite.h"
#include "vorlane.h"

namespace vorlane {

class MGCleanerDirtPool;

// A ring of the hose. It swings behind what moves the hose, the slower the nearer to the nozzle.
class MGCleanerCablePart : public CCSprite {
public:
    static MGCleanerCablePart* create(float length, float lag);  // from the nozzle; frames until it would follow

    void setTargetX(float x) { _targetX = x; }
    void update(float dt) override;

private:
    float _length = 0, _lag = 1, _targetX = 0;
};

// The vacuum cleaner's tube in the player's hand, with the hose above it. Its mouth lies at its position.
class MGCleanerCable : public CCNode {
public:
    // Dirt that is sucked in comes from the sheet of that texture.
    static MGCleanerCable* create(CCTexture2D* dirtTexture, int dirtKinds, float dirtScale);
    ~MGCleanerCable() override;

    bool containsPoint(const CCPoint& point) const;  // whether the player could take it there; in the space of its parent
    void addDirt(int kind);                          // it disappears in the mouth
    void finish();

    using CCNode::setPosition;
    void setPosition(const CCPoint& position) override;
    void setRotation(float degrees) override;
    void update(float dt) override;

private:
    bool _build(CCTexture2D* dirtTexture, int dirtKinds, float dirtScale);
    void _onSwallowed(CCNode* dirt);

    CCSprite *_shadow = nullptr, *_tube = nullptr;
    std::vector<MGCleanerCablePart*> _parts;  // children
    std::unique_ptr<MGCleanerDirtPool> _dirt;
};

}  // namespace vorlane
