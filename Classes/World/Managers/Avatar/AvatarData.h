#pragma once

#include <vector>

#include "vorlane.h"

namespace vorlane {

// What one person's avatar looks like: its gender, the items that it wears, and those in its wardrobe.
class AvatarData {
public:
    AvatarData() { reset(2); }

    void reset(int gender);                        // in the first clothes of that gender
    void initWithDictionary(CCDictionary* saved);  // null: as a new one
    CCDictionary* toDictionary() const;
    void copyFrom(const AvatarData& other);  // looks alone: the wardrobe is emptied
    void copyAllFrom(const AvatarData& other) { *this = other; }

    static const std::vector<int>& getFirstItems(int gender);  // face, hair and clothes of a new avatar

    int getGender() const { return _gender; }  // 1 male, 2 female
    void switchGender() { _gender = _gender == 2 ? 1 : 2; }
    void resetEquipped(int gender, bool clearOwned);

    const std::vector<int>& getEquipped() const { return _equipped; }
    bool isEquipped(int id) const;
    void addEquipped(int id);
    void removeEquipped(int id);
    bool hasSameEquipped(const std::vector<int>& ids) const;
    const std::vector<int>& getOwned() const { return _owned; }
    bool isOwned(int id) const;
    void addOwned(int id);
    void removeOwned(int id);

    void equip(int id);    // what can't be worn with it goes into the wardrobe
    void unequip(int id);  // into the wardrobe
    void unequipAll();

private:
    int _gender = 2;
    std::vector<int> _equipped, _owned;  // an item is never in both
};

}  // namespace vorlane
