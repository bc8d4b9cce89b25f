// Who plays on this machine. The settings of each account wait here while another one plays, and its game on the server; the game of the
// guest, whom the server doesn't know, waits here with all that belongs to it.

#include <algorithm>
#include <filesystem>

#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Shop/FlashOfferManagerV2.h"
#include "Player/Player.h"
#include "Player/saveFiles.h"
#include "Player/stageFare.h"
#include "Player/storedValues.h"
#include "Util/FileUtils.h"
#include "Util/utilsData.h"

namespace vorlane {

namespace {

constexpr char kGuest[] = "guest.json", kLogoutFolder[] = "logout/";

// Food bonuses that run, and turns of the wheel that are still to come.
constexpr const char* kPaidFor[] = {
    "pizza_start",          "pizza_start_ahead",          "pizza_highest_seen",     "tickets",
    "breakfast_claim_time", "breakfast_claim_time_ahead", "breakfast_highest_seen", "breakfast_claim_count",
};

// Ids come from outside, and name files.
bool isPlainFileName(const std::string& name) {
    return !name.empty() && name != "." && name != ".." && name.find_first_of(std::string("/\\\0", 3)) == std::string::npos;
}

// A file that gets damaged must not bring back what another player had.
void forgetFormerVersions(saveFiles::Texts& files) {
    for (const char* name : {saveFiles::kSettings, saveFiles::kGameState}) files[saveFiles::getFormerName(name)] = "";
}

// What the settings say of the machine stays as it is, whoever plays on it.
void copyMachineSettings(const CCDictionary* from, CCDictionary* to) {
    for (const char* key : {"music_enabled", "sounds_enabled", "last_app_version"}) {
        if (CCObject* value = from->objectForKey(key)) to->setObject(value, key);
        else to->removeObjectForKey(key);
    }
    if (CCObject* bought = from->objectForKey("ad_free")) to->setObject(bought, "ad_free");  // for good, whoever it was
}

}  // namespace

// --- logging in

void Player::setId(const std::string& id) {
    const bool isOther = id != utils::getStringForKey(_settings, "fb_id");
    User::setId(id);
    if (isOther) _takeBackSettings(id);
    putText(_settings, "fb_id", id);
    saveSettings();
    std::error_code isInUse;
    std::filesystem::remove(FileUtils::getLibraryPath() + kLogoutFolder, isInUse);  // when nobody waits there
}

void Player::setAppleId(const std::string& id) {
    if (id != getAppleId()) _takeBackSettings(id);
    putText(_settings, "apple_id", id);
    saveSettings();
}

// A copy may also lie in the temporary folder.
void Player::_takeBackSettings(const std::string& accountId) {
    if (!isPlainFileName(accountId)) return;
    const std::string file = kLogoutFolder + accountId, elsewhere = FileUtils::getTemporaryPath() + accountId;
    if (!saveFiles::exists(file) && FileUtils::fileExists(elsewhere)) FileUtils::moveToDirectory(elsewhere, FileUtils::getLibraryPath(), file);
    CCDictionary* settings = saveFiles::exists(file) ? saveFiles::read(file) : nullptr;
    if (!settings) return;
    copyMachineSettings(_settings, settings);
    _settings = settings;
    _alongside[file] = "";
    forgetFormerVersions(_alongside);
}

Player::Guest Player::findGuest() const {
    if (_alongside.count(kGuest)) return kGuestWaits;
    if (!saveFiles::exists(kGuest)) return kNoGuest;
    return saveFiles::readPacked(kGuest).empty() ? kGuestIsLost : kGuestWaits;
}

// Before another game takes its place. One that hasn't begun is no loss: false.
bool Player::_putGameAside() {
    stageFare::returnUnused();  // while its boosters are here
    const bool hasBegun = !isInTutorial() || utils::getDictionaryForKey(_gameState, "cases");
    const bool isKept = hasBegun && !(isLoggedIn() && findGuest() == kGuestWaits);
    if (isKept) {
        CCDictionary* settings = CCDictionary::createWithDictionary(_settings);
        for (const char* key : {"fb_id", "apple_id"}) settings->removeObjectForKey(key);
        CCDictionary* others = isLoggedIn() ? settings : _settings.get();  // of the one who hasn't paid for it
        for (const char* key : kPaidFor) others->removeObjectForKey(key);
        putInt(others, "energy", std::min(getEnergy(), kFirstEnergy));  // more was won, or paid for
        _alongside[kGuest] = saveFiles::pack({{saveFiles::kSettings, saveFiles::toText(settings)},
                                              {saveFiles::kGameState, _writeGameState()},
                                              {saveFiles::kHighScores, _improvedHighScores ? saveFiles::toText(_improvedHighScores) : ""}});
    }
    forgetFormerVersions(_alongside);
    _forgetNotes();
    return isKept;
}

// What the settings say of the game that gives way.
void Player::_forgetNotes() {
    for (const char* key : {"new_trophies", "new_stickers", "reports_all_complete", "dailybonus_claim_time"}) _settings->removeObjectForKey(key);
    _newItems.clear();
}

// --- logging out

bool Player::leaveAccount() {
    if (!getInstance()->saveChanges() || !getInstance()->_leaveFilesToGuest()) return false;
    FlashOfferManagerV2::getInstance()->resetState();
    BoosterManager::getInstance()->clearSelection();
    forgetInstance();
    return true;
}

bool Player::_leaveFilesToGuest() const {
    saveFiles::Texts files = saveFiles::readPacked(kGuest);
    if (files.empty() && saveFiles::exists(kGuest)) saveFiles::setAside(kGuest);  // it can't be read
    for (const char* name : {saveFiles::kGameState, saveFiles::kHighScores}) files.emplace(name, "");
    CCDictionary* settings = saveFiles::fromText(files[saveFiles::kSettings]);
    if (!settings) settings = CCDictionary::create();  // of a new guest
    copyMachineSettings(_settings, settings);
    files[saveFiles::kSettings] = saveFiles::toText(settings);
    files[kGuest] = "";
    forgetFormerVersions(files);
    if (isPlainFileName(getId())) files[kLogoutFolder + getId()] = saveFiles::toText(_settings);
    return saveFiles::write(files);
}

}  // namespace vorlane
