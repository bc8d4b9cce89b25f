#pragma once

#include <vector>

#include "Case/StageNode.h"
#include "Managers/Social/Teammate.h"
#include "Screens/Stage/Bars/BoosterBox.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class PartnerFigure;

// The choice before a scene: who comes along, and which boosters. The team stands behind a table in the scene itself, on which lies the way
// there. The play button begins the drive.
class TeammateSelectorScreen : public Layer, public BoosterBoxDelegate {
public:
    static TeammateSelectorScreen* create(StageNode* stage);

    void build() override;
    Layer* createAgain() override;  // with the same partner and boosters
    std::vector<std::string> getSoundEffects() override { return {}; }
    void onBoosterAdded(BoosterBox* box) override;
    void onBoosterTapped(BoosterBox* box) override;

private:
    explicit TeammateSelectorScreen(StageNode* stage);
    void _findCandidates();
    void _buildScene(const CCSize& window);
    void _buildTitle(const CCPoint& middle);
    void _buildCandidates(const CCPoint& edge);
    int _findChosen() const;
    void _updateRests(float dt);
    void _letSomebodyOffer(float dt);
    void _buildBoosters(const CCPoint& middle);
    void _pointOutBoosters();
    void _onCandidate(Teammate* teammate);
    void _onPlay();
    void _select(Teammate* teammate);
    void _takeBoosters(const Teammate* partner);

    const LoadedSheet _sheet{"data/app/ui/partner/partner.plist"}, _ribbonSheet{"data/app/ui/popup/basic_popup.plist"};
    const RefPtr<StageNode> _stage;
    std::vector<RefPtr<Teammate>> _candidates;
    std::size_t _lastOffer = 0;        // whose turn it was
    std::vector<int> _boostersToTake;  // as soon as they are shown
    // children
    std::vector<PartnerFigure*> _figures;  // of the candidates, in their order
    std::vector<BoosterBox*> _boosters;
};

}  // namespace vorlane
