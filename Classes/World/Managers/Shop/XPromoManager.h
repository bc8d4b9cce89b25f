#pragma once

#include "vorlane.h"

namespace vorlane {

// Promotions of the makers' other games. There are none.
class XPromoManager {
public:
    static XPromoManager* getInstance() {
        static auto* manager = new XPromoManager;
        return manager;
    }

    void setPromoId(int id) {}

private:
    XPromoManager() = default;
};

}  // namespace vorlane
