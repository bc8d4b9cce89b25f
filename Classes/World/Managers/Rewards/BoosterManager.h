#pragma once

#include <string>
#include <vector>

#include "vorlane.h"

namespace vorlane {

enum Booster { kMagnifierBooster = 1, kHintBooster, kComboBooster };

// The helpers that a player takes into a scene: their prices, the stock, and those chosen for the next scene.
class BoosterManager {
public:
    static BoosterManager* getInstance();

    void loadRules();
    void updatePurchasable();
    bool isPurchasable(int id) const;
    bool isAnyPurchasable() const { return _anyPurchasable; }
    int getPrice(int id) const;     // -1 when it can't be bought
    int getCurrency(int id) const;  // the same
    int getFirstCurrency() const;   // of the first that can be bought, or -1

    int getUnlockLevel() const;
    bool areBoostersUnlocked() const;  // also for who has used some: their level was lower once
    int getMaxStock() const;
    int getStock(int id) const;
    void addStock(int id, int count);  // fewer with a negative count

    void setAvailableBoosters(const std::vector<int>& ids) { _available = ids; }
    void setSelectedBoosters(const std::vector<int>& ids);  // of those available
    bool isAvailable(int id) const;
    bool isSelected(int id) const;
    void clearSelection();

    // The boosters have just been unlocked: the next choice points them out.
    bool getState() const { return _highlightPending; }
    void setState(bool pending) { _highlightPending = pending; }

private:
    BoosterManager() = default;
    static bool _hasUsedAny();

    bool _highlightPending = false;
    bool _anyPurchasable = false;
    std::vector<int> _onOffer, _selected, _available;
};

}  // namespace vorlane
