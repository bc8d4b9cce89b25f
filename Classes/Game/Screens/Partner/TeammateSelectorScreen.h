#pragma once

#include <vector>

#include "Case/StageNode.h"
#include "Managers/Social/Teammate.h"
#include "Screens/Stage/Bars/BoosterBox.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class ControlButton;
class Textfield;

// The choice before a scene: who comes along, and which boosters. Its play button begins the drive.
class TeammateSelectorScreen : public Layer, public BoosterBoxDelegate {
public:
    static TeammateSelectorScreen* create(StageNode* stage);

    void build() override;
    std::vector<std::string> getSoundEffects() override { return {}; }
    void onBoosterAdded(BoosterBox* box) override;
    void onBoosterTapped(BoosterBox* box) override;

private:
    explicit TeammateSelectorScreen(StageNode* stage);
    void _findCandidates();
    void _buildBackground(const CCSize& window);
    void _buildPanel(const CCPoint& middle);
    void _buildCandidates(const CCPoint& middle);
    CCNodeRGBA* _createCard(Teammate* teammate);
    void _updateRests(float dt);
    void _buildBoosters(const CCPoint& middle);
    void _pointOutBoosters();
    void _onCandidate(Teammate* teammate);
    void _onPlay();
    void _select(Teammate* teammate);
    void _takeBoosters();

    struct Resting {  // the card of a teammate who can't come along yet
        Teammate* teammate;
        ControlButton* card;
        CCSprite* shade;
        Textfield* text;
    };

    const LoadedSheet _sheet{"data/app/ui/partner/partner.plist"}, _ribbonSheet{"data/app/ui/popup/basic_popup.plist"};
    const RefPtr<StageNode> _stage;
    std::vector<RefPtr<Teammate>> _candidates;
    // children
    std::vector<CCSprite*> _marks;  // of the candidates, in their order
    std::vector<Resting> _resting;
    std::vector<BoosterBox*> _boosters;
};

}  // namespace vorlane
