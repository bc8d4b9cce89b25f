// The player's files: how they are read, kept safe and written, and what a new player begins with.

#include "Json/CCJSONConverter.h"
#include "Managers/Avatar/AvatarData.h"
#include "Managers/Pets/PetData.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Shop/AdsConfig.h"
#include "Managers/Shop/FlashOfferManagerV2.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/FileUtils.h"
#include "Util/crashLog.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"
#include "json/CCJSONParser.h"

namespace vorlane {

namespace {

constexpr char kSettingsFile[] = "user_settings.json";
constexpr char kGameStateFile[] = "game_state.json";
constexpr char kHighScoresFile[] = "best_scores.json";
constexpr char kLogoutFolder[] = "logout/";
constexpr char kCreationTime[] = "creation_time_ios";

std::string getPath(const std::string& name) { return FileUtils::getLibraryPath() + name; }

// Null when the file holds nothing that can be read.
CCDictionary* readStore(const std::string& path) {
    return dynamic_cast<CCDictionary*>(ccParseJSON(FileUtils::readProtectedFile(path).c_str()));
}

bool writeStore(const std::string& text, const std::string& name, bool keepInBackup) {
    return FileUtils::writeProtectedFile(text, getPath(name), keepInBackup, FileUtils::getSaveKeyPath());
}

std::string toText(CCDictionary* store) { return CCJSONConverter::sharedConverter()->stringFromDictionary(store); }

// An unreadable file is kept under another name, so that the next save doesn't take its place. Not when the game already holds the
// values: those are as new, and the save mends the file. Answers whether the game has to begin without the file.
bool setAsideUnlessHeld(const std::string& name, const CCDictionary* held) {
    crashLog("[Player] Can't read " + name);
    if (held && held->count() > 0) return false;
    FileUtils::renameFile(getPath(name), getPath(name) + "." + std::to_string(platform::getUnixTime()) + ".unreadable");
    return true;
}

// Ids come from outside, and name files.
bool isPlainFileName(const std::string& name) {
    return !name.empty() && name != "." && name != ".." && name.find_first_of(std::string("/\\\0", 3)) == std::string::npos;
}

bool isGameStateComplete(const std::string& text) {
    const auto has = [&](const char* word) { return text.find(word) != std::string::npos; };
    return has("level") && has("xp") && has("current_case");
}

}  // namespace

// --- settings

bool Player::loadSettings() {
    if (!FileUtils::fileExists(getPath(kSettingsFile))) return false;
    if (CCDictionary* settings = readStore(getPath(kSettingsFile))) _settings = settings;
    else if (setAsideUnlessHeld(kSettingsFile, _settings)) return false;
    if (getLastAppVersion().empty()) setLastAppVersion(platform::getAppVersion());
    return true;
}

bool Player::saveSettings() { return writeStore(toText(_settings), kSettingsFile, true); }

void Player::resetSettings() {
    _settings->removeAllObjects();
    putTime(_settings, "last_seen", utils::currentTime());
    putTime(_settings, "energy_last_time", utils::currentTime());
    putText(_settings, "last_app_version", platform::getAppVersion());
    setUserName("");
    putInt(_settings, "day", 1);
    putInt(_settings, "dailybonus_claim_time", 0);
    setCountry("default");
    _dailyBonusCollected = true;
}

// --- settings of several accounts: each waits under its id while another one plays

bool Player::keepSettingsForNextLogin() {
    const std::string id = getId();
    return isPlainFileName(id) && FileUtils::moveToDirectory(getPath(kSettingsFile), getPath(kLogoutFolder), id);
}

bool Player::_takeBackSettings(const std::string& folder, const std::string& accountId) {
    const std::string copy = folder + accountId;
    const bool usable = isPlainFileName(accountId) && FileUtils::fileExists(copy) && readStore(copy);
    return usable && FileUtils::moveToDirectory(copy, FileUtils::getLibraryPath(), kSettingsFile) && loadSettings();
}

bool Player::_takeBackLoggedOutSettings(const std::string& accountId) {
    const std::string folder = getPath(kLogoutFolder);
    if (!_takeBackSettings(folder, accountId)) return false;
    if (FileUtils::listFiles(folder, false).empty()) FileUtils::removeDirectory(folder);
    return true;
}

void Player::setId(const std::string& id) {
    User::setId(id);
    if (_takeBackLoggedOutSettings(id) || _takeBackSettings(FileUtils::getTemporaryPath(), id)) return;
    putText(_settings, "fb_id", id);
    saveSettings();
}

void Player::setAppleId(const std::string& id) {
    if (_takeBackLoggedOutSettings(id)) return;
    putText(_settings, "apple_id", id);
    saveSettings();
}

// --- game state

void Player::loadGameState() {
    const bool exists = FileUtils::fileExists(getPath(kGameStateFile));
    if (CCDictionary* state = exists ? readStore(getPath(kGameStateFile)) : nullptr) {
        _gameState = state;
        FlashOfferManagerV2::getInstance()->loadState(utils::getDictionaryForKey(state, "flash_offers_v2"));
        TrophyManager::getInstance()->restoreProgress(utils::getDictionaryForKey(state, "achievements"));
        commitAvailableStars();
        setAvatarFromDictionary(utils::getDictionaryForKey(state, "avatar"));
        setPets(utils::getDictionaryForKey(state, "pets"));
        ensureCreationTime(true);  // saves all of it
    } else if (!exists || setAsideUnlessHeld(kGameStateFile, _gameState)) {
        resetGameState();
    }
    AdsConfig::getInstance()->load();
    payDailyPrize();  // of a wheel that never came to rest
}

void Player::resetGameState() {
    _gameState->removeAllObjects();
    putInt(_gameState, "coins", 10000);
    putInt(_gameState, "energy", 110);
    addInventoryItem("food_0", 1);
    putInt(_gameState, "level", 1);
    setRank(0);
    putInt(_gameState, "version", 0);
    putInt(_gameState, "xp_for_level_up", 22);
    setTutorialMode(1);
    _gameState->setObject(CCDictionary::create(), "achievements");
    _gameState->setObject(CCArray::create(), "available_stars");
    putInt(_gameState, "current_case", 1);
    _gameState->setObject(CCArray::create(), "medals");
    resetAvatar();
    _gameState->setObject(getAvatarData()->toDictionary(), "avatar");
    TrophyManager::getInstance()->resetProgress();
    _pets = nullptr;
    _availableStars->removeAllObjects();
    _eliteAvailableStars->removeAllObjects();
    ensureCreationTime(false);
}

bool Player::saveGameState() {
    // What others keep for the player.
    _gameState->setObject(getAvatarData()->toDictionary(), "avatar");
    if (_pets) _gameState->setObject(_pets->toDictionary(), "pets");
    _gameState->removeObjectForKey("flash_offers_v2");
    if (CCDictionary* offers = FlashOfferManagerV2::getInstance()->getStateDictionary()) _gameState->setObject(offers, "flash_offers_v2");
    _gameState->setObject(TrophyManager::getInstance()->getProgressDictionary(), "achievements");

    // The committed stars stand in for the live ones while the text is made.
    const RefPtr<CCDictionary> stars = utils::getDictionaryForKey(_gameState, "available_stars", true, true);
    const RefPtr<CCDictionary> eliteStars =
        utils::getDictionaryForKey(_gameState, "elite_available_stars", _gameState->objectForKey("elite_available_stars"), true);
    _gameState->setObject(_availableStars, "available_stars");
    if (eliteStars) _gameState->setObject(_eliteAvailableStars, "elite_available_stars");
    const std::string text = toText(_gameState);
    _gameState->setObject(stars, "available_stars");
    if (eliteStars) _gameState->setObject(eliteStars, "elite_available_stars");

    return isGameStateComplete(text) && writeStore(text, kGameStateFile, true);
}

void Player::commitAvailableStars() {
    const auto commit = [this](const char* key, CCDictionary* committed) {
        CCDictionary* stars = utils::getDictionaryForKey(_gameState, key);
        if (!stars) return;
        committed->removeAllObjects();
        for (auto* caseId : stars->allKeys()->as<CCString>()) {
            putInt(committed, caseId->getString(), utils::parseIntForKey(stars, caseId->getString()));
        }
    };
    commit("available_stars", _availableStars);
    commit("elite_available_stars", _eliteAvailableStars);
}

void Player::ensureCreationTime(bool save) {
    if (_gameState->objectForKey(kCreationTime)) return;
    putLong(_gameState, kCreationTime, utils::currentTime());
    if (save) saveGameState();
}

int Player::getCreationTime(const std::string& key) const { return utils::parseIntForKey(_gameState, key.empty() ? kCreationTime : key); }

void Player::_keepCreationTime(CCDictionary* newState) const {
    if (newState->objectForKey(kCreationTime)) return;
    if (_gameState->objectForKey(kCreationTime)) putInt(newState, kCreationTime, getCreationTime());
    else putLong(newState, kCreationTime, utils::currentTime());
}

// --- high scores that the server hasn't heard of

bool Player::loadImprovedHighScores() {
    if (!FileUtils::fileExists(getPath(kHighScoresFile))) return false;
    if (CCDictionary* scores = readStore(getPath(kHighScoresFile))) _improvedHighScores = scores;
    else setAsideUnlessHeld(kHighScoresFile, _improvedHighScores);
    return true;
}

bool Player::saveImprovedHighScores() {
    if (!_improvedHighScores) _improvedHighScores = CCDictionary::create();
    return writeStore(toText(_improvedHighScores), kHighScoresFile, false);
}

bool Player::clearImprovedHighScores() {
    if (!_improvedHighScores) return false;
    _improvedHighScores = nullptr;
    return FileUtils::fileExists(getPath(kHighScoresFile)) && FileUtils::removeFile(getPath(kHighScoresFile));
}

// --- everything

bool Player::resetAll() {
    FlashOfferManagerV2::getInstance()->resetState();
    BoosterManager::getInstance()->clearSelection();
    resetSettings();
    _teammatesScores.clear();
    _improvedHighScores = nullptr;
    bool removed = true;
    for (const char* name : {kSettingsFile, kGameStateFile, kHighScoresFile}) removed = FileUtils::removeFile(getPath(name)) && removed;
    return removed;
}

}  // namespace vorlane
