#pragma once

#include <memory>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class MGCleanerDirtPool;

// The clear bag of the vacuum cleaner. What is sucked in falls into it, and it fills. Its middle lies at its position.
class MGCleanerBag : public CCNode {
public:
    // It is full with that many crumbs. They come from the sheet of the texture.
    static MGCleanerBag* create(CCTexture2D* dirtTexture, int capacity, int dirtKinds, float dirtScale);
    ~MGCleanerBag() override;

    void addDirt(int kind);
    float getLevel() const { return _level; }  // 0 to 1, as it is seen
    float getHeight() const { return _height; }
    void update(float dt) override;

private:
    bool _build(CCTexture2D* dirtTexture, int dirtKinds, float dirtScale);
    void _onLanded(CCNode* dirt);
    void _showLevel();

    int _capacity = 1, _landed = 0;
    float _level = 0;
    float _height = 0, _heapHeight = 0;
    std::unique_ptr<MGCleanerDirtPool> _dirt;
    CCNode *_heap = nullptr, *_batch = nullptr;
};

}  // namespace vorlane
