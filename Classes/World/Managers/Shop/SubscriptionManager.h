/*
 * Answers that no subscription is active, whatever the id, so callers take their way for players
 * without one.
 */
#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

// The player's subscriptions.
class SubscriptionManager {
public:
    static SubscriptionManager* getInstance() {
        static auto* manager = new SubscriptionManager;
        return manager;
    }

    bool isActive(const std::string& id) const { return false; }

private:
    SubscriptionManager() = default;
};

}  // namespace vorlane
