#pragma once

#include <functional>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class HOItem;

// Helps a player who finds nothing for a while: one of the items wiggles, again and again until something is found.
class IdleHelp : public CCNode {
public:
    struct Delays {
        float first, repeat;  // seconds
    };
    static IdleHelp* create(const Delays& delays, std::function<HOItem*()> chooseItem, const std::string& animationFolder);

    void restart();  // something happened: the next item may be another one
    void setEnabled(bool on);
    void update(float dt) override;  // from its owner, while the player searches

private:
    void _wiggle();
    void _endWiggle();

    Delays _delays{};
    std::function<HOItem*()> _chooseItem;
    std::string _animationFolder;
    bool _isEnabled = true;
    float _idleTime = 0;
    RefPtr<HOItem> _item, _copy;  // the copy moves above the scene, in the item's place
};

}  // namespace vorlane
