/*
 * Tries the badge picture of the asked rank, then that of rank 0, passing over a file that is
 * missing or fails to load.
 */
#include "Popups/Rewards/rankBadge.h"

#include "Util/FileUtils.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

CCSprite* createRankBadge(int rank) {
    for (const int number : {rank, 0}) {
        const std::string path = FileUtils::resolveContentPath("assets/rankup_badge_" + std::to_string(number) + ".webp");
        if (CCSprite* badge = path.empty() ? nullptr : CCSprite::create(path)) return badge;
    }
    return nullptr;
}

}  // namespace vorlane
