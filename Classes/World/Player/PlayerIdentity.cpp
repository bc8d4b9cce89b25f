// Who the player is: accounts, names, avatar.

#include "Managers/Avatar/AvatarData.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Text/TextManager.h"
#include "Util/platform.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

namespace {

// Answers who the player is from values in _settings, and keeps the chosen look and the previous
// clothes in _gameState. A stored "fb_id" is what counts as being connected, and it decides which
// id and which name are handed out. Setters of names and avatar also tell TextManager, whose
// variables would otherwise keep the old value. Some setters, such as setUserName and setCountry,
// change memory only, so the caller has to save.
constexpr char kLookChosen[] = "look_chosen";

}  // namespace

void Player::setData(CCDictionary* profile) {
    User::setData(profile);
    const std::string gender = utils::getStringForKey(profile, "gender");
    // 1 for male, 2 for female, 0 for anything else, a missing entry included.
    putInt(_settings, "user_gender", gender == "male" ? 1 : gender == "female" ? 2 : 0);
    const bool hasAges = profile->objectForKey("age_range_min") && profile->objectForKey("age_range_max");
    // The two ages are kept only as a pair: with just one of them in the profile, both become -1.
    for (const char* key : {"age_range_min", "age_range_max"}) putInt(_settings, key, hasAges ? utils::parseIntForKey(profile, key) : -1);
    // The profile is saved here only if it has this token. Otherwise the values above wait in
    // memory for the next save of the settings.
    if (!profile->objectForKey("token_for_business")) return;
    putText(_settings, "token_for_business", utils::getStringForKey(profile, "token_for_business"));
    saveSettings();
}

// --- accounts

std::string Player::getId() const {
    const std::string id = User::getId();
    // The stored id stands in as long as the User part has none.
    return id.empty() ? utils::getStringForKey(_settings, "fb_id") : id;
}

std::string Player::getIdOrMe() const { return isFacebookConnected() ? getId() : "me"; }

// A null user is nobody, so callers needn't check first.
bool Player::isMe(User* user) { return user && user->getId() == getInstance()->getId(); }

bool Player::isFacebookConnected() const { return !utils::getStringForKey(_settings, "fb_id").empty(); }

std::string Player::getAppleId() const { return utils::getStringForKey(_settings, "apple_id"); }

void Player::removeAppleId() {
    _settings->removeObjectForKey("apple_id");
    saveSettings();
}

bool Player::isOnline() { return platform::isNetworkReachable(); }

bool Player::isFacebookConnectedAndOnline() { return getInstance()->isFacebookConnected() && isOnline(); }

// --- names

void Player::setUserName(const std::string& name) {
    putText(_settings, "user_name", name);
    TextManager::setPlayerNameVariable();
}

void Player::saveUserName(const std::string& name) {
    // setUserName alone only changes memory, as resetSettings needs it; here the name is saved
    // too.
    setUserName(name);
    saveSettings();
}

std::string Player::getUserName() const { return utils::getStringForKey(_settings, "user_name"); }

void Player::setBackupName(const std::string& name) {
    putText(_settings, "backup_name", name);
    // The backup name is shown while the user name is empty, so it can change the displayed name
    // as well.
    TextManager::setPlayerNameVariable();
    saveSettings();
}

std::string Player::getBackupName() const { return utils::getStringForKey(_settings, "backup_name"); }

std::string Player::getDisplayFirstName() const {
    // A connected player without a first name goes on to the names kept on the device: first the
    // user name, and the backup name when that is empty.
    if (isFacebookConnected() && !_firstName.empty()) return _firstName;
    return getUserName().empty() ? getBackupName() : getUserName();
}

std::string Player::getDisplayName() const {
    // Unlike the first name, the full name of a connected player comes from the account without a
    // fallback.
    if (isFacebookConnected()) return getName();
    return getUserName().empty() ? getBackupName() : getUserName();
}

void Player::setFirstName(const std::string& name) {
    User::setFirstName(name);
    // Both variables are set, because the displayed name can be this first name.
    TextManager::setPlayerNameVariable();
    TextManager::setPlayerFirstnameVariable();
}

void Player::setLastName(const std::string& name) {
    User::setLastName(name);
    TextManager::setPlayerLastnameVariable();
}

void Player::setCountry(const std::string& country) { putText(_settings, "country", country); }

std::string Player::getCountry() const {
    const std::string country = utils::getStringForKey(_settings, "country");
    // Never empty, whether or not a country was stored.
    return country.empty() ? "default" : country;
}

// --- avatar

int Player::getGender() const { return getAvatarData()->getGender(); }

void Player::setAvatarFromDictionary(CCDictionary* avatar) {
    User::setAvatarFromDictionary(avatar);
    TextManager::setPlayerGenderVariable();
}

void Player::resetAvatar() {
    User::resetAvatar();
    TextManager::setPlayerGenderVariable();
}

void Player::chooseFirstLook(const AvatarData& avatar) {
    // Copies into the avatar that the player already has, which _writeGameState turns into the
    // saved "avatar" entry.
    getAvatarData()->copyFrom(avatar);
    TextManager::setPlayerGenderVariable();
    putBool(_gameState, kLookChosen, true);
    saveGameState();
}

bool Player::hasChosenLook() const { return _gameState->objectForKey(kLookChosen); }

// Swaps the present look with the one before, gender included. What is worn now becomes the
// previous outfit, so a second call swaps back.
void Player::restorePreviousAvatar() {
    AvatarData* avatar = getAvatarData();
    CCArray* worn = CCArray::create();
    // Has to be collected before unequipAll, after which nothing would be left to remember.
    for (const int item : avatar->getEquipped()) worn->addObject(CCInteger::create(item));
    avatar->unequipAll();
    avatar->switchGender();
    TextManager::setPlayerGenderVariable();

    CCArray* previous = utils::getArrayForKey(_gameState, "previous_avatar");
    // With no earlier outfit the clothes are reset for the gender just switched to, so the switch
    // has to come first.
    if (!previous || previous->count() == 0) avatar->resetEquipped(avatar->getGender(), false);
    for (int i = 0; previous && i < previous->count(); ++i) avatar->equip(utils::getIntAtIndex(previous, i));
    // Only after the loop, since it replaces the very entry that the loop reads.
    _gameState->setObject(worn, "previous_avatar");
    saveGameState();
}

}  // namespace vorlane
