#include "Screens/Stage/HOScreen.h"

#include "cocos2d/cocos2d.h"

namespace vorlane {

HOScreen::HOScreen(StageNode* stage, Teammate* partner, const std::string& mode)
    : StageScreen(stage, partner, mode), _goals(CCArray::create()) {}

HOScreen* HOScreen::create(StageNode* stage, Teammate* partner) {
    auto* screen = new HOScreen(stage, partner, "hidden_object");
    screen->autorelease();
    return screen->init() ? screen : nullptr;
}

bool HOScreen::isHintUnavailable() const { return _goals->count() == 0; }

}  // namespace vorlane
