/*
 * Rounds the width to a whole number of scallops, then stretches or squeezes them sideways so that
 * they meet without gaps.
 */
#include "Popups/Elite/valance.h"

#include <cmath>

#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

void addValance(CCNode* parent, const std::string& scallop, float width, float y) {
    constexpr float kScallop = 174;
    const int count = static_cast<int>(std::round(width / kScallop));
    // A width of 800 gives 5 scallops, 160 apart and scaled to about 0.92.
    const float step = width / static_cast<float>(count);
    for (int i = 0; i < count; ++i) {
        CCSprite* part = addSprite(parent, scallop, {(static_cast<float>(i) + 0.5f) * step - width / 2, y});
        part->setAnchorPoint({0.5f, 1});
        part->setScaleX(step / kScallop);
    }
}

}  // namespace vorlane
