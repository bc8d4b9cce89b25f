#pragma once

#include "vorlane.h"

namespace vorlane {

// Companion apps in the store. There are none.
class StoreManager {
public:
    static StoreManager* getInstance() {
        static auto* manager = new StoreManager;
        return manager;
    }

    bool isAppAvailable(int id) const { return false; }

private:
    StoreManager() = default;
};

}  // namespace vorlane
