/*
 * Gives crumbs of dirt a swing that dies away, and keeps hidden crumbs ready for reuse. A pull
 * places a crumb and notes where its swing ends; drift then carries it there frame by frame, until
 * rest clears the moving flag and sets its quad position.
 */
#include "Screens/Minigames/MGCleanerDirt.h"

#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

// --- MGCleanerDirt

MGCleanerDirt* MGCleanerDirt::create(int kind) {
    auto* dirt = autoreleased(new MGCleanerDirt);
    dirt->_kind = kind;
    return dirt->initWithSpriteFrameName("clp_dirt" + std::to_string(kind)) ? dirt : nullptr;
}

void MGCleanerDirt::pullTo(const CCPoint& place) {
    constexpr float kSwing = 3;
    // Reckoned before the crumb moves, since it needs the old place. A pull from x 10 to 14 gives
    // 10 + 4 * 3 = 22.
    _driftEnd = getPosition() + (place - getPosition()) * kSwing;
    setPosition(place);
}

bool MGCleanerDirt::drift() {
    constexpr float kSlowness = 20, kSmallestStep = 0.05f, kRest = 0.5f;
    CCPoint place = getPosition();
    utils::smoothTowardF(place.x, _driftEnd.x, kSlowness, kSmallestStep);
    utils::smoothTowardF(place.y, _driftEnd.y, kSlowness, kSmallestStep);
    setPosition(place);
    return place.getDistance(_driftEnd) >= kRest;
}

void MGCleanerDirt::rest() {
    _isMoving = false;
    setQuadPosition(getPosition());
}

// --- MGCleanerDirtPool

MGCleanerDirtPool::MGCleanerDirtPool(CCSpriteBatchNode* batch, int kinds, float scale) : _free(static_cast<std::size_t>(kinds) + 1) {
    constexpr int kCount = 50;
    for (int i = 0; i < kinds * kCount; ++i) {
        MGCleanerDirt* dirt = MGCleanerDirt::create(i % kinds + 1);
        // A kind without a picture ends the filling, so acquire may find fewer crumbs or none.
        if (!dirt) return;
        dirt->setScale(scale);
        batch->addChild(dirt);
        release(dirt);
    }
}

MGCleanerDirt* MGCleanerDirtPool::acquire(int kind) {
    auto& free = _free[static_cast<std::size_t>(kind)];
    // An empty list gives null, so callers have to check.
    if (free.empty()) return nullptr;
    MGCleanerDirt* dirt = free.back();  // the batch holds it
    free.pop_back();
    dirt->setVisible(true);
    dirt->setOpacity(255);
    return dirt;
}

void MGCleanerDirtPool::release(MGCleanerDirt* dirt) {
    dirt->setVisible(false);
    _free[static_cast<std::size_t>(dirt->getKind())].emplace_back(dirt);
}

}  // namespace vorlane
