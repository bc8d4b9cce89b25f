#include "Screens/Case/StageBox.h"

namespace vorlane {

StageBox* StageBox::create(float scale, StageNode* node, CaseScreenLocations* tab, bool buildNow) {
    auto* box = new StageBox(scale, node, tab);
    box->autorelease();
    if (buildNow) box->build();
    return box;
}

StageBox::StageBox(float scale, StageNode* node, CaseScreenLocations* tab) : _node(node), _tab(tab), _baseScale(scale) { setScale(scale); }

void StageBox::build() { _built = true; }

void StageBox::removeControls() {}

}  // namespace vorlane
