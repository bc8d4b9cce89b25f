#pragma once

#include <memory>
#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

class AvatarData;

// One person as the game shows them: names, picture and avatar. Base of the player, of friends and of teammates.
class User : public CCObject {
public:
    User();
    ~User() override;

    virtual void setData(CCDictionary* profile);  // of the social network; what is missing stays as it is

    virtual void setId(const std::string& id);
    virtual std::string getId() const;
    virtual void setFirstName(const std::string& name);
    virtual std::string getFirstName() const;  // "Detective" for somebody without a name
    virtual void setLastName(const std::string& name);
    virtual std::string getLastName() const;
    void setName(const std::string& name) { _name = name; }
    virtual std::string getName() const;  // the whole name, as the network gives it

    void setPicture(const std::string& url) { _picture = url; }
    std::string getPicture() const { return _picture; }
    void setIsSilhouette(bool silhouette) { _silhouette = silhouette; }
    bool isSilhouette() const { return _silhouette; }  // the picture is the network's default one
    void setHasAvatar(bool hasAvatar) { _hasAvatar = hasAvatar; }
    bool hasAvatar() const { return _hasAvatar; }  // drawn by the avatar in place of the picture

    AvatarData* getAvatarData() const { return _avatar.get(); }  // never null
    virtual void setAvatarFromDictionary(CCDictionary* avatar);  // null: the default one
    virtual void resetAvatar();
    // The pet stands above the avatar, moved by the offset.
    virtual CCNode* createAvatar(bool mipmap, bool withPet = false, const CCPoint& petOffset = {});

protected:
    std::string _firstName;

private:
    std::string _id, _lastName, _name, _picture;
    bool _silhouette = true;
    bool _hasAvatar = false;
    std::unique_ptr<AvatarData> _avatar;
};

}  // namespace vorlane
