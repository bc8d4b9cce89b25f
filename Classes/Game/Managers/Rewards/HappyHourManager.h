#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

// What one kind of happy hour gives.
struct HappyHourInfo {
    std::string kind;  // "xp_earned", "coins_earned", "star_points_earned", "energy_cost" ...
    int value = -1;
    std::string theme;  // name of its colour

    ccColor3B getThemeColor() const;  // white without a known theme
    CCNode* createIcon() const;       // with its value; while its art is retained
};

// Timed bonuses: scenes that earn more or cost less for a while.
class HappyHourManager {
public:
    static HappyHourManager* getInstance() {
        static auto* manager = new HappyHourManager;
        return manager;
    }

    void loadEvents() {}
    const HappyHourInfo* getActiveHappyHour(int caseId, int kind) const { return nullptr; }  // what applies to the case, or null

    // Loaded for the first user, dropped with the last one.
    void retainArt();
    void releaseArt();

private:
    HappyHourManager() = default;
};

}  // namespace vorlane
