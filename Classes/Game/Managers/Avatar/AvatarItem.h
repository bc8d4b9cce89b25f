#pragma once

#include <string>

#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

// A face, hair style, garment or accessory, as the catalogue describes it.
class AvatarItem : public CCObject {
public:
    static AvatarItem* create(int id, CCDictionary* record);

    int getId() const { return _id; }
    int getGender() const { return _gender; }                     // 0: fits both
    const std::string& getCategory() const { return _category; }  // of the shop: "face", "hair", "clothes", "accessories"
    const std::string& getType() const { return _type; }          // the layer that it is drawn on
    bool isForGender(int gender) const { return _gender == 0 || _gender == gender; }
    bool isCompatibleWith(const AvatarItem* other) const;  // whether both can be worn together

private:
    AvatarItem(int id, CCDictionary* record);

    int _id, _gender;
    std::string _category, _type;
};

}  // namespace vorlane
