#pragma once

#include "Case/StageNode.h"
#include "Managers/Social/Teammate.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class Textfield;

// The drive to a scene: the city passes by, the riders look out of their window, and the scene begins behind the next curtain.
class CarAnimScreen : public Layer {
public:
    static CarAnimScreen* create(StageNode* stage, Teammate* partner);

    void build() override;
    std::vector<std::string> getSoundEffects() override;
    void update(float dt) override;
    void ccTouchEnded(CCTouch* touch, CCEvent* event) override;  // a tap arrives at once: nothing loads meanwhile

private:
    CarAnimScreen(StageNode* stage, Teammate* partner);
    void _buildView();
    void _buildRiders();
    void _addProfiles(const CCSize& window);
    static void _addStreetLight(CCNode* car);
    void _updateCaption();
    void _playSounds();
    void _fadeSound();
    void _arrive();
    bool _hasDestination() const;
    void _turnBack();  // to the case, or to the map without one

    const RefPtr<StageNode> _stage;
    const RefPtr<Teammate> _partner;
    const LoadedSheet _sheet{"data/app/ui/car_anim/car_anim_texture.plist"};
    const LoadedSheet _ownSheet;    // of the city, where it brings one
    Textfield* _caption = nullptr;  // a child
    int _dots = 0;
    unsigned _driveSound = 0;  // until it is ended
    bool _started = false, _arrived = false;
};

}  // namespace vorlane
