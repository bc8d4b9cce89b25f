#pragma once

#include <array>
#include <vector>

#include "Effect/QBDeformableSprite.h"
#include "cocos2d/actions/CCAction.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// A ray of light with four free corners: two where it begins, two where it ends.
class StickersPackOpeningFXRay : public QBDeformableSprite {
public:
    using Points = std::array<CCPoint, 4>;

    static StickersPackOpeningFXRay* create(const std::string& frame, const Points& points);
    void setPoints(const Points& points);
    const Points& getPoints() const { return _points; }

private:
    Points _points;
};

// Moves the corners of a ray, which is hidden until then.
class CCDeformRayTo : public CCActionInterval {
public:
    static CCDeformRayTo* create(const StickersPackOpeningFXRay::Points& target, float duration);
    CCObject* copyWithZone() const override;
    void startWithTarget(CCNode* target) override;
    void update(float t) override;

private:
    StickersPackOpeningFXRay::Points _start, _target;
};

// Seven rays that stretch out to all sides, one after another.
std::vector<CCNode*> addRays(CCNode* parent, const std::string& frame, float delay, float duration);

// The burst of light when a pack is torn open. While its stickers have not arrived, the pack glows and trembles.
class StickersPackOpeningFX : public CCNode {
public:
    // The pack trembles, the node around it (a ShaderFlashTint) turns white. Nothing happens until one of the next two is called.
    static StickersPackOpeningFX* create(CCNode* packTint, CCNode* pack);
    void wait();
    void play();  // from the beginning

    bool isWaiting() const { return _state == State::Waiting; }
    bool isFinished() const { return _state == State::Finished; }  // the screen is white

private:
    enum class State { New, Waiting, Playing, Finished };

    void _clear();
    CCSprite* _addCenter();
    void _addFlash();
    void _playSound(const char* name, float delay);
    void _finish();

    State _state = State::New;
    CCNode *_packTint = nullptr, *_pack = nullptr;
    CCNode* _center = nullptr;
    std::vector<CCNode*> _rays;
};

}  // namespace vorlane
