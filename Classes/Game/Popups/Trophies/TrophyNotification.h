#pragma once

#include <functional>
#include <string>

#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

// Slides in from the right edge when a goal of a trophy is reached, and out again.
class TrophyNotification : public CCNode {
public:
    static TrophyNotification* create(const std::string& name, int stage, int goalCount);
    void show(CCNode* layer, const std::function<void(CCNode*)>& onDone);  // removes itself

private:
    TrophyNotification(const std::string& name, int stage, int goalCount);

    const LoadedSheet _sheet{"data/app/ui/popup/trophies/trophies_notification.plist"};
};

}  // namespace vorlane
