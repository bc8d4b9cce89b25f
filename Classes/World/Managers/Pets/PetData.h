#pragma once

#include <map>

#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

// One adopted pet.
class PetDataItem : public CCObject {
public:
    static constexpr int kMaxLevel = 5;

    explicit PetDataItem(int id);
    PetDataItem(int id, CCDictionary* saved);
    CCDictionary* toDictionary() const;

    int getId() const { return _id; }
    int getLevel() const { return _level; }
    int getLoyalty() const { return _loyalty; }  // points still missing for the next level
    bool feed(int points);                       // true when it gained a level
    bool isFirstUse() const { return _firstUse; }
    void setFirstUse(bool firstUse) { _firstUse = firstUse; }

    // --- the food that it is busy with
    int getFoodId() const { return _foodId; }        // 0: none
    int getRemaining() const { return _remaining; }  // seconds, as of the last update
    void setFood(int foodId, int duration);
    void clearFood();
    void updateTimer();
    bool isHungry() const { return _foodId <= 0 && _remaining < 1; }
    bool isFed() const { return _foodId >= 1 && _remaining >= 1; }

private:
    int _id;
    int _level = 1, _loyalty = 0;
    int _foodId = 0, _remaining = 0;
    int64_t _feedTime = 0;  // when it is eaten
    bool _firstUse = true;
};

// The pets that the player adopted, and the one that comes along.
class PetData : public CCObject {
public:
    static PetData* create();
    static PetData* createWithDictionary(CCDictionary* saved);
    void initWithDictionary(CCDictionary* saved);
    CCDictionary* toDictionary() const;

    bool isAdopted(int id) const { return getItem(id) != nullptr; }
    bool adopt(int id);  // false when it was adopted before
    PetDataItem* getItem(int id) const;
    CCArray* getAdoptedItems() const;  // by id

    bool equip(int id);  // only an adopted one
    void unequip() { _equipped = 0; }
    bool isEquipped(int id) const { return _equipped == id; }
    PetDataItem* getEquippedItem() const { return _equipped > 0 ? getItem(_equipped) : nullptr; }

    bool feed(int id, int points);  // true when it gained a level
    int countHungry() const;        // of those that can still grow

private:
    PetData() = default;

    int _equipped = 0;
    std::map<int, RefPtr<PetDataItem>> _adopted;
};

}  // namespace vorlane
