#pragma once

#include <string>
#include <utility>

#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

// A face, hair style, garment or accessory, as the catalogue describes it.
class AvatarItem : public CCObject {
public:
    static AvatarItem* create(int id, CCDictionary* record);
    static AvatarItem* createUnderwear(int gender);  // what an avatar without clothes wears

    int getId() const { return _id; }
    int getGender() const { return _gender; }                     // 0: fits both
    const std::string& getCategory() const { return _category; }  // of the shop: "face", "hair", "clothes", "accessories"
    const std::string& getType() const { return _type; }          // the layer that it is drawn on
    const std::string& getSymbol() const { return _symbol; }
    // Its frames. Hair has one before and one behind the face; all else only the first.
    std::string getFrontFrame() const { return isHair() ? _symbol + "_front" : _symbol; }
    std::string getBackFrame() const { return isHair() ? _symbol + "_back" : ""; }
    bool isHair() const { return _type == "hair"; }
    bool isWornOnFace() const;
    bool isInStore() const { return _isInStore; }
    int getCurrency() const { return _currency; }
    int getPrice() const { return _price; }
    int getUnlockLevel() const { return _unlockLevel; }  // below 1: none
    int getHotOrder() const { return _hotOrder; }        // its place in the shop; highlighted unless 0

    // Elite medals that it takes; -1 each without such a requirement.
    bool needsRings() const { return _unlockRing != nullptr; }
    CCDictionary* getUnlockRing() const { return _unlockRing; }
    std::pair<int, int> getRingRequirement() const;  // the highest medal and how many; -1 and -1 without one

    void refreshIsNew();  // asks the player
    bool isNew() const { return _isNew; }

    bool isForGender(int gender) const { return _gender == 0 || _gender == gender; }
    bool isCompatibleWith(const AvatarItem* other) const;           // whether both can be worn together
    bool isVisible() const;                                         // in the shop
    static bool compare(const AvatarItem* a, const AvatarItem* b);  // whether a stands before b in the shop

private:
    AvatarItem(int id, CCDictionary* record);

    int _id, _gender;
    std::string _category, _type, _symbol;
    bool _isReward, _isInStore;
    int _currency, _price, _unlockLevel, _hotOrder;
    RefPtr<CCDictionary> _unlockRing;
    int _goldRings = -1, _silverRings = -1, _bronzeRings = -1;
    bool _isNew = false;
};

}  // namespace vorlane
