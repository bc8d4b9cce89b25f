// The player's files: how they are read, kept safe and written, and what a new player begins with.

#include <algorithm>

#include "Case/CurrentCity.h"
#include "Managers/Avatar/AvatarData.h"
#include "Managers/Pets/PetData.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Shop/AdsConfig.h"
#include "Managers/Shop/FlashOfferManagerV2.h"
#include "Player/Player.h"
#include "Player/saveFiles.h"
#include "Player/storedValues.h"
#include "Sound/SoundManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

namespace {

// Keeps settings, game state and unsent high scores as dictionaries in memory and moves them to
// and from their files. Each save marks its store in _unsaved, and saveChanges then writes all
// marked stores in one call, unless a saveTogether is still under way. Settings and game state are
// read through _readStore, which turns to the former version of a file only when memory holds
// nothing. If that can't be read either, _hasUnreadableSaves blocks all writing until
// retryUnreadableSaves succeeds or giveUpUnreadableSaves sets the file aside.
constexpr char kCreationTime[] = "creation_time_ios";

}  // namespace

// --- reading

// What else there is of a game tells nothing without these. Games of other makers may have only "xp".
bool Player::_isWholeGame(CCDictionary* state) {
    return utils::parseIntForKey(state, "level") >= 1 && (state->objectForKey("xp_for_level_up") || state->objectForKey("xp"));
}

CCDictionary* Player::_keepIfWhole(const std::string& name, CCDictionary* store) {
    // Only a game state is tested for wholeness; settings pass in whatever form they were read.
    return store && name == saveFiles::kGameState && !_isWholeGame(store) ? nullptr : store;
}

// Null when the game goes on with the values that it holds, if any: they are newer than a file that couldn't be written, and than the
// former version of one that has been damaged.
CCDictionary* Player::_readStore(const char* name, const CCDictionary* held, bool isUnsaved) {
    if (isUnsaved && held->count() > 0) return nullptr;
    CCDictionary* store = _keepIfWhole(name, saveFiles::read(name));
    // With values in memory, a failed read returns null without marking anything as unreadable:
    // the game goes on with what it has.
    if (store || held->count() > 0) return store;
    store = _keepIfWhole(name, saveFiles::readFormer(name));
    // Both flags are only ever raised here, so trouble with the settings is still known after the
    // game state has been read well.
    _hasUnreadableSaves |= !store;
    formerSaveOpened |= !!store;
    return store;
}

void Player::_loadAll() {
    // What is still being written must be on disk before it is read, or an older state would come
    // back.
    saveFiles::finishWriting();
    for (const char* name : {saveFiles::kSettings, saveFiles::kGameState}) formerSaveOpened |= saveFiles::replaceLost(name);
    // Cleared before the two loads, because _readStore can only raise it.
    _hasUnreadableSaves = false;
    // False for a missing file, and for an unreadable one when memory is empty. In the second case
    // the defaults stay in memory: saveChanges refuses to write over the file.
    if (!loadSettings()) {
        resetSettings();
        saveSettings();
    }
    loadGameState();
    loadImprovedHighScores();
    SoundManager::getInstance()->setSettings(this);
}

void Player::retryUnreadableSaves() {
    // _readStore prefers held values to the files, so both stores have to be empty for the files
    // to be tried again, former versions included.
    _settings->removeAllObjects();
    _gameState->removeAllObjects();
    _loadAll();
}

void Player::giveUpUnreadableSaves() {
    for (const char* name : {saveFiles::kSettings, saveFiles::kGameState}) {
        // Tests each file once more, so that one that reads well stays where it is.
        if (saveFiles::exists(name) && !_keepIfWhole(name, saveFiles::read(name))) saveFiles::setAside(name);
    }
    // Must come before the saving, which saveChanges refuses while the flag is up.
    _hasUnreadableSaves = formerSaveOpened = false;
    saveTogether([this] {
        saveSettings();
        saveGameState();
    });
}

// --- writing

bool Player::saveTogether(const std::function<void()>& change) {
    // A counter rather than a flag, so that these calls can be nested: only the end of the
    // outermost one writes.
    ++_changesUnderWay;
    change();
    --_changesUnderWay;
    return saveChanges();
}

bool Player::saveChanges() {
    // True here means "put off", not "written"; the outermost saveTogether returns the real
    // result.
    if (_changesUnderWay > 0) return true;
    // A game state that isn't whole never reaches the disk, and while it is marked as unsaved it
    // holds back the other stores too.
    if (_hasUnreadableSaves || ((_unsaved & kGameState) && !_isWholeGame(_gameState))) return false;
    // A copy, so that the texts to be written alongside are still there if writing fails.
    saveFiles::Texts texts = _alongside;
    if (_unsaved & kSettings) texts[saveFiles::kSettings] = saveFiles::toText(_settings);
    if (_unsaved & kGameState) texts[saveFiles::kGameState] = _writeGameState();
    if (_unsaved & kHighScores) texts[saveFiles::kHighScores] = saveFiles::toText(_improvedHighScores);
    // On failure _unsaved and _alongside stay as they are, and the next save tries all of it
    // again.
    if (!texts.empty() && !saveFiles::write(texts)) return false;
    _unsaved = 0;
    _alongside.clear();
    return true;
}

bool Player::_save(int stores) {
    _unsaved |= stores;
    // Marks the game state as not sent even when writing is put off or fails.
    if (stores & kGameState) _isGameStateSent = false;
    return saveChanges();
}

bool Player::saveSettings() { return _save(kSettings); }
bool Player::saveGameState() { return _save(kGameState); }

// --- settings

bool Player::loadSettings() {
    if (!saveFiles::exists(saveFiles::kSettings)) return false;
    // Null with values in memory means that those are to be kept, which counts as loaded; only
    // empty settings make the load fail.
    if (CCDictionary* settings = _readStore(saveFiles::kSettings, _settings, _unsaved & kSettings)) _settings = settings;
    else if (_settings->count() == 0) return false;
    if (getLastAppVersion().empty()) setLastAppVersion(platform::getAppVersion());
    return true;
}

void Player::resetSettings() {
    // Anything else kept in this store goes too, such as the ad-free mark, the food bonus times
    // and the fb_id that counts as being connected.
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

// --- game state

void Player::loadGameState() {
    // A missing file and a null from _readStore are treated alike below: a game in memory stays,
    // and only an empty one is replaced by a new game.
    CCDictionary* state = saveFiles::exists(saveFiles::kGameState) ? _readStore(saveFiles::kGameState, _gameState, _unsaved & kGameState) : nullptr;
    if (state) {
        _gameState = state;
        _completeGameState();
        FlashOfferManagerV2::getInstance()->loadState(utils::getDictionaryForKey(state, "flash_offers_v2"));
        TrophyManager::getInstance()->restoreProgress(utils::getDictionaryForKey(state, "achievements"));
        commitAvailableStars();
        setAvatarFromDictionary(utils::getDictionaryForKey(state, "avatar"));
        setPets(utils::getDictionaryForKey(state, "pets"));
        ensureCreationTime(true);  // saves all of it
    } else if (_gameState->count() == 0) {
        // Also reached when the file exists but neither version of it can be read. The new game
        // then lives in memory only, as saveChanges writes nothing until the player retries or
        // gives up.
        resetGameState();
    }
    AdsConfig::getInstance()->load();
}

void Player::_completeGameState() {
    if (_gameState->objectForKey("current_case")) return;
    int current = 1;  // the last case begun; games of other makers may lack it
    CCDictionary* cases = utils::getDictionaryForKey(_gameState, "cases");
    // Goes through the cities from 1 up to the first premium one and takes the highest last case.
    // Without a "cases" dictionary the loop doesn't run, and case 1 remains.
    for (int city = 1; cases && !CurrentCity::isPremiumCity(city); ++city) current = std::max(current, getLastCaseOfCity(city));
    putInt(_gameState, "current_case", current);
}

void Player::resetGameState() {
    // Removes the creation time as well, so the call at the end gives this game a new one and
    // _isThisGame can tell it from the game before.
    _gameState->removeAllObjects();
    putInt(_gameState, "coins", 10000);
    putInt(_gameState, "energy", kFirstEnergy);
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
    // _writeGameState writes pets only when there are some, so the pets of the old game don't slip
    // into the new one.
    _pets = nullptr;
    _availableStars->removeAllObjects();
    _eliteAvailableStars->removeAllObjects();
    ensureCreationTime(false);
}

std::string Player::_writeGameState() {
    // What others keep for the player.
    _gameState->setObject(getAvatarData()->toDictionary(), "avatar");
    if (_pets) _gameState->setObject(_pets->toDictionary(), "pets");
    // Removed first, so that no old entry stays behind when there are no offers to store.
    _gameState->removeObjectForKey("flash_offers_v2");
    if (CCDictionary* offers = FlashOfferManagerV2::getInstance()->getStateDictionary()) _gameState->setObject(offers, "flash_offers_v2");
    _gameState->setObject(TrophyManager::getInstance()->getProgressDictionary(), "achievements");
    // Takes the copy rather than _gameState itself, because the copy carries the committed stars.
    return saveFiles::toText(copyGameState());
}

CCDictionary* Player::copyGameState() const {
    CCDictionary* copy = CCDictionary::createWithDictionary(_gameState);
    // The stars in _gameState may be ahead of the committed ones. Copies get only the committed
    // ones, so a star isn't written until commitAvailableStars has run.
    copy->setObject(_availableStars, "available_stars");
    // The elite stars are added only if the state knows them already; a game without them isn't
    // given an empty entry.
    if (copy->objectForKey("elite_available_stars")) copy->setObject(_eliteAvailableStars, "elite_available_stars");
    return copy;
}

void Player::commitAvailableStars() {
    const auto commit = [this](const char* key, CCDictionary* committed) {
        CCDictionary* stars = utils::getDictionaryForKey(_gameState, key);
        // A state without the key leaves the committed stars untouched.
        if (!stars) return;
        committed->removeAllObjects();
        for (auto* caseId : stars->allKeys()->as<CCString>()) {
            // Copied value by value into a dictionary of its own. If the two were shared, each
            // change in _gameState would count as committed at once.
            putInt(committed, caseId->getString(), utils::parseIntForKey(stars, caseId->getString()));
        }
    };
    commit("available_stars", _availableStars);
    commit("elite_available_stars", _eliteAvailableStars);
}

void Player::ensureCreationTime(bool save) {
    // Once set, the time is left alone: _isThisGame uses it to recognise the game.
    if (_gameState->objectForKey(kCreationTime)) return;
    putLong(_gameState, kCreationTime, utils::currentTime());
    if (save) saveGameState();
}

// An empty key asks for the creation time that this game uses itself; another key can name a
// different entry of the state.
int64_t Player::getCreationTime(const std::string& key) const { return utils::parseLongForKey(_gameState, key.empty() ? kCreationTime : key); }

bool Player::_isThisGame(CCDictionary* state) const { return utils::parseLongForKey(state, kCreationTime) == getCreationTime(); }

void Player::_keepCreationTime(CCDictionary* newState) const {
    if (newState->objectForKey(kCreationTime)) return;
    // A state that comes without a creation time takes over that of the present game, so that it
    // goes on counting as the same one.
    if (_gameState->objectForKey(kCreationTime)) putLong(newState, kCreationTime, getCreationTime());
    else putLong(newState, kCreationTime, utils::currentTime());
}

// --- high scores that the server hasn't heard of

bool Player::loadImprovedHighScores() {
    if (!saveFiles::exists(saveFiles::kHighScores)) return false;
    // If the file can't be read, the scores in memory stay. The result tells only that there is a
    // file.
    if (CCDictionary* scores = saveFiles::read(saveFiles::kHighScores)) _improvedHighScores = scores;
    return true;
}

bool Player::saveImprovedHighScores() {
    if (!_improvedHighScores) _improvedHighScores = CCDictionary::create();
    return _save(kHighScores);
}

bool Player::clearImprovedHighScores() {
    if (!_improvedHighScores) return false;
    _improvedHighScores = nullptr;
    // Without this a save still pending would try to write the scores that have just been dropped.
    _unsaved &= ~kHighScores;
    return saveFiles::exists(saveFiles::kHighScores) && saveFiles::write({{saveFiles::kHighScores, ""}});
}

}  // namespace vorlane
