#pragma once

#include <string>

#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"
#include "vorlane.h"

namespace vorlane {

// The social network: login, sharing and the rewards that come with them.
class FBHelper {
public:
    static FBHelper* getInstance() {
        static auto* helper = new FBHelper;
        return helper;
    }

    // Keys of the gifts that can be shared after a new level.
    void setShareReward(const std::string& levelUpKey, const std::string& rankUpKey) {
        _shareReward = CCDictionary::create();
        _shareReward->setObject(CCString::create(levelUpKey), "levelUp");
        _shareReward->setObject(CCString::create(rankUpKey), "rankUp");
    }
    void clearShareReward() { _shareReward = nullptr; }
    CCDictionary* getShareReward() const { return _shareReward; }  // or null

    // From the link that the player came with: texts "event", "sender", "reward_type", "reward_key", maybe "fanpage"; or null.
    void setPendingReward(CCDictionary* reward) { _pendingReward = reward; }
    CCDictionary* getPendingReward() const { return _pendingReward; }

    bool isLoginRunning() const { return false; }

private:
    FBHelper() = default;

    RefPtr<CCDictionary> _pendingReward;
    RefPtr<CCDictionary> _shareReward;
};

}  // namespace vorlane
