#pragma once

#include <deque>

#include "Managers/Rewards/TrophyManager.h"
#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

class TrophyNotification;

// Tells of each goal of a trophy that is reached: one banner after another.
class TrophyBanners : public CCNode, public TrophyManagerDelegate {
public:
    static TrophyBanners* create();
    ~TrophyBanners() override;

    void onTrophyGoalReached(const Trophy& trophy, int stage) override;

private:
    TrophyBanners();
    void _showNext();

    std::deque<RefPtr<TrophyNotification>> _banners;  // the first one is shown, or about to be
};

}  // namespace vorlane
