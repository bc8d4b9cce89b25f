/*
 * Reports through one shared instance, made on first use, that there are no rewarded videos to
 * play.
 */
#pragma once

#include "vorlane.h"

namespace vorlane {

// Plays rewarded videos.
class VideoAdHelper {
public:
    static VideoAdHelper* getInstance() {
        static auto* manager = new VideoAdHelper;
        return manager;
    }

    bool areVideoAdsAvailable() const { return false; }

private:
    VideoAdHelper() = default;
};

}  // namespace vorlane
