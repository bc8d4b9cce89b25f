#pragma once

#include "vorlane.h"

namespace vorlane {

// Which advertisements may be shown, and to whom.
class AdsConfig {
public:
    static AdsConfig* getInstance() {
        static auto* manager = new AdsConfig;
        return manager;
    }

    void load() {}  // the player's segment may have changed
    bool canShowRewardedVideo(int kind, bool ignore = false) const { return false; }
    int getVideoAdReward(int kind) const { return 0; }  // energy or coins for one video
    bool isNotepadSaleEnabled() const { return false; }

private:
    AdsConfig() = default;
};

}  // namespace vorlane
