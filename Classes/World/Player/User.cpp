/*
 * Keeps the names, picture and avatar of one person and fills them from a profile dictionary.
 * setData() changes only what the profile contains and passes ids, first and last names and the
 * avatar through the virtual setters, so that derived classes can step in. The getters fill gaps
 * when they are asked: the full name falls back to the first name, and that to a general text,
 * while the stored fields stay empty.
 */
#include "Player/User.h"

#include "Font/FontManager.h"
#include "Managers/Avatar/AvatarData.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Managers/Pets/PetManager.h"
#include "Text/TextManager.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

namespace {

// What the game has no letter for is no name.
std::string readName(CCDictionary* profile, const char* key) {
    const std::string name = utils::getStringForKey(profile, key);
    // One letter that can be drawn is enough to keep the whole name.
    return FontManager::getInstance()->canDrawAnyOf(name) ? name : "";
}

}  // namespace

User::User() : _avatar(std::make_unique<AvatarData>()) {}

// Defined here because the unique_ptr needs the complete AvatarData to delete it, and the header
// only declares that class.
User::~User() = default;

void User::setData(CCDictionary* profile) {
    const auto has = [&](const char* key) { return profile->objectForKey(key) != nullptr; };
    if (has("id")) setId(utils::getStringForKey(profile, "id"));
    // A key that is present always counts: a name that can't be drawn arrives as an empty text and
    // clears the old one.
    if (has("first_name")) setFirstName(readName(profile, "first_name"));
    if (has("last_name")) setLastName(readName(profile, "last_name"));
    if (has("name")) _name = readName(profile, "name");
    if (has("is_silhouette")) _silhouette = utils::parseIntForKey(profile, "is_silhouette") != 0;
    if (has("picture")) _picture = utils::getStringForKey(profile, "picture");
    if (CCDictionary* avatar = utils::getDictionaryForKey(profile, "avatar")) {
        setAvatarFromDictionary(avatar);
        // Set only when an avatar came; a later profile without one doesn't take the flag back.
        setHasAvatar(true);
    }
}

void User::setId(const std::string& id) { _id = id; }
std::string User::getId() const { return _id; }
void User::setFirstName(const std::string& name) { _firstName = name; }
std::string User::getFirstName() const { return _firstName.empty() ? TextManager::getText("UserWithoutName") : _firstName; }
void User::setLastName(const std::string& name) { _lastName = name; }
std::string User::getLastName() const { return _lastName; }
std::string User::getName() const { return _name.empty() ? getFirstName() : _name; }

void User::setAvatarFromDictionary(CCDictionary* avatar) { _avatar->initWithDictionary(avatar); }
// Assigns into the existing object, so a pointer from getAvatarData() stays valid.
void User::resetAvatar() { *_avatar = AvatarData(); }

CCNode* User::createAvatar(bool mipmap, bool withPet, const CCPoint& petOffset) {
    constexpr float kPetScale = 0.6f;
    CCNode* avatar = AvatarManager::getInstance()->createTeammateAvatar(this, mipmap);
    CCNode* pet = withPet ? PetManager::getInstance()->createUserPetNode(this) : nullptr;
    if (!avatar || !pet) return avatar;
    pet->setScale(kPetScale);
    // The bounding box includes the scale, so setScale() has to come first: a pet 100 high
    // measures 60 and is raised by 30, plus the offset.
    pet->setPosition(CCPoint(0, pet->boundingBox().size.height / 2) + petOffset);
    avatar->addChild(pet);
    return avatar;
}

}  // namespace vorlane
