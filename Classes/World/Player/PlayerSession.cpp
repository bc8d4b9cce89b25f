// Switches of the game, when it was last seen, notices of this session, and the counters of the top bar.

#include <algorithm>
#include <charconv>

#include "Content/FlashVars.h"
#include "Managers/Rewards/FoodBonusManager.h"
#include "Managers/Social/FriendManager.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "cocos2d/files/CCUserDefault.h"

namespace vorlane {

namespace {

const std::string kNewTrophies = "new_trophies";
constexpr char kReengagementBonus[] = "reengagement_bonus";
constexpr char kRecruits[] = "recruits";

// A switch that was never stored counts as on, so fresh settings start with sounds and music both
// on.
bool isOn(CCDictionary* settings, const char* key) { return !settings->objectForKey(key) || utils::getBoolForKey(settings, key); }

// The whole text must be one number that fits an int: "12" passes, while "12b" stops before the
// end, and an empty or too large text ends with an error code.
bool parseNumber(const std::string& text, int& number) {
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, number);
    return result.ec == std::errc() && result.ptr == end;
}

// The id of the promoted city is part of the key, so with another promoted city the click counts
// as not made yet.
std::string getCityClickedKey() { return "city_" + std::to_string(FlashVars::getPromotedCityId()) + "_clicked"; }

}  // namespace

// --- sound

bool Player::areSoundsEnabled() const { return isOn(_settings, "sounds_enabled"); }

void Player::setSoundsEnabled(bool on) {
    putBool(_settings, "sounds_enabled", on);
    saveSettings();
}

bool Player::isMusicEnabled() const { return isOn(_settings, "music_enabled"); }

void Player::setMusicEnabled(bool on) {
    putBool(_settings, "music_enabled", on);
    saveSettings();
}

// --- when the game was seen

// Up to a day ahead the latest time stays: no happy hour comes twice in an evening.
void Player::settleTimes() {
    // Read once, so that all the times below are measured against the same moment.
    const int64_t now = utils::currentTime();
    // Only a time that lies ahead of the clock is pulled back to now, since it would otherwise
    // hold its wait until the clock caught up; past times stay as they are.
    const auto settle = [now](CCDictionary* store, const std::string& key) {
        if (utils::parseLongForKey(store, key) > now) putLong(store, key, now);
    };
    saveTogether([&] {
        // This one has a day of tolerance where the others have none: ten hours ahead it stays,
        // thirty hours ahead it becomes now.
        if (getTime(_settings, "highest_seen") > now + utils::kDay) putTime(_settings, "highest_seen", now);
        for (const char* key : {"dailybonus_claim_time", "last_payment_time", "last_coins_payment_time", "last_energy_payment_time"}) {
            // Each key is looked up in both stores, and a store without a later time under it is
            // left unchanged.
            for (CCDictionary* store : {_settings.get(), _gameState.get()}) settle(store, key);
        }
        // The list of kinds ends at the first empty key, so the kinds in getRewardedVideoKey()
        // must follow each other without a gap.
        for (int kind = 0; !getRewardedVideoKey(kind).empty(); ++kind) {
            settle(utils::getDictionaryForKey(_gameState, getRewardedVideoKey(kind)), "last_watched");
        }
        if (getPizzaStart() > now) setPizzaStart(now);
        if (getBreakfastClaimTime() > now) claimBreakfast(now);
        saveSettings();
    });
}

void Player::setLastSeen(int64_t seconds) {
    putTime(_settings, "last_seen", seconds);
    saveSettings();
}

int64_t Player::getLastSeen() {
    loadSettings();
    return getTime(_settings, "last_seen");
}

// Since getHighestSeen() gives the later of the stored time and the clock, this can't lower the
// stored time; settleTimes() can. The new value is only put into the settings here and reaches the
// disk with a later saveSettings().
void Player::updateHighestSeen() {
    putTime(_settings, "highest_seen", getHighestSeen());
    FoodBonusManager::getInstance()->updateFromPlayer();
}

// A clock that was set back doesn't count: with 1000 stored and the clock at 900 the answer is
// 1000.
int64_t Player::getHighestSeen() const { return std::max(getTime(_settings, "highest_seen"), utils::currentTime()); }

// --- versions

void Player::setLastAppVersion(const std::string& version) {
    putText(_settings, "last_app_version", version);
    saveSettings();
}

std::string Player::getLastAppVersion() const { return utils::getStringForKey(_settings, "last_app_version"); }

// Compares the versions part by part as numbers, not as text, so "1.10" is newer than "1.9". Call
// it before setLastAppVersion(), which overwrites the version that it compares with.
bool Player::isAppUpdated() const {
    const std::vector<std::string> now = utils::split(platform::getAppVersion(), "."), last = utils::split(getLastAppVersion(), ".");
    for (std::size_t i = 0; i < std::max(now.size(), last.size()); ++i) {
        // A part that one version lacks counts as 0, which makes "1.2" and "1.2.0" equal.
        int newPart = 0, oldPart = 0;
        // A part that is no number ends the comparison with false, but only when it is reached:
        // "2.0b" against "1.0" is already decided by the first part.
        if (i < now.size() && !parseNumber(now[i], newPart)) return false;
        if (i < last.size() && !parseNumber(last[i], oldPart)) return false;
        // The first difference decides, whatever follows it: "2.0" is newer than "1.9".
        if (newPart != oldPart) return newPart > oldPart;
    }
    return false;
}

// --- notices

void Player::checkReengagementBonus(int64_t secondsAway) {
    if (!FlashVars::hasFlashVars()) FlashVars::loadFlashVars();
    const int time = FlashVars::getInt("reengagement_bonus_time");
    // A time or an energy below 1 switches the bonus off. The limit itself is enough: with a time
    // of 3600, 3599 seconds away bring nothing and 3600 bring the bonus.
    if (time < 1 || FlashVars::getInt("reengagement_bonus_energy") < 1 || secondsAway < time) return;
    // Only the fact is noted, not the amount; takeReengagementBonus() reads the energy anew when
    // the bonus is paid.
    putBool(_settings, kReengagementBonus, true);
    saveSettings();
}

// The key being there is what counts; its value isn't read.
bool Player::hasReengagementBonus() const { return _settings->objectForKey(kReengagementBonus); }

// Pays without asking whether a bonus is open, so the caller checks hasReengagementBonus() first.
void Player::takeReengagementBonus() {
    const int energy = FlashVars::getInt("reengagement_bonus_energy");
    // The mark, the energy and the news change within one saveTogether(). With separate saves, a
    // program that ended in between could leave a bonus that was paid and is still open.
    saveTogether([=] {
        _settings->removeObjectForKey(kReengagementBonus);
        setEnergy(getEnergy() + energy, false, true, false);
        addNews({News::kWelcomeBack, 0, energy});
        saveGameState();
    });
}

void Player::addRecruits(CCArray* joined) {
    // The ids wait in the game state until takeRecruitRewards() pays for them. Each entry is paid,
    // so an id that is added twice counts twice. Nothing is saved here.
    CCArray* recruits = utils::getArrayForKey(_gameState, kRecruits, true, true);
    for (auto* recruit : joined->only<CCDictionary>()) recruits->addObject(CCString::create(utils::getStringForKey(recruit, "id")));
}

void Player::takeRecruitRewards() {
    // A reference of its own keeps the array alive when its key is removed from the game state
    // below.
    const RefPtr<CCArray> recruits = utils::getArrayForKey(_gameState, kRecruits);
    if (!recruits || recruits->count() == 0) return;
    const int energy = FlashVars::getRuleInt("recruit_player_reward");
    saveTogether([&] {
        for (int i = 0; i < recruits->count(); ++i) addNews({News::kRecruit, 0, energy, utils::getStringAtIndex(recruits, i)});
        // The energy is added in one step, while the news above name each recruit with a single
        // share: three recruits at 5 give three notices of 5 and 15 energy.
        setEnergy(getEnergy() + energy * recruits->count(), false, true, false);
        _gameState->removeObjectForKey(kRecruits);
        saveGameState();
    });
}

void Player::setDeviceToken(const std::string& token) {
    // The same token again costs no write.
    if (token == getDeviceToken()) return;
    putText(_settings, "device_token", token);
    saveSettings();
}

std::string Player::getDeviceToken() const { return utils::getStringForKey(_settings, "device_token"); }

// Doesn't save by itself: the cooldown goes to disk with the next saveSettings().
void Player::setNpcCooldown(int partnerId, int64_t seconds) {
    putTime(utils::getDictionaryForKey(_settings, "npc_cooldowns", true, true), std::to_string(partnerId), seconds);
}

int64_t Player::getNpcCooldown(int partnerId) const {
    return getTime(utils::getDictionaryForKey(_settings, "npc_cooldowns"), std::to_string(partnerId));
}

// Noted in the settings by their ids, until the player has seen them.
void Player::addNewTrophy(const std::string& id) {
    // The id is the key, so a trophy that is noted twice still counts once in
    // getNewTrophiesCount().
    putBool(utils::getDictionaryForKey(_settings, kNewTrophies, true, true), id, true);
    saveSettings();
}

bool Player::isTrophyNew(const std::string& id) const {
    CCDictionary* trophies = utils::getDictionaryForKey(_settings, kNewTrophies);
    return trophies && trophies->objectForKey(id);
}

int Player::getNewTrophiesCount() const {
    CCDictionary* trophies = utils::getDictionaryForKey(_settings, kNewTrophies);
    return trophies ? trophies->count() : 0;
}

void Player::markTrophiesSeen(CCDictionary* seen) {
    CCDictionary* trophies = utils::getDictionaryForKey(_settings, kNewTrophies);
    if (!trophies || !seen) return;
    // Only the keys of the seen ones matter, not their values. Trophies that were noted but aren't
    // among them stay new.
    for (auto* id : seen->allKeys()->as<CCString>()) trophies->removeObjectForKey(id->getString());
    saveSettings();
}

bool Player::hasTeammates() {
    const CCDictionary* teammates = FriendManager::getInstance()->getTeammatesSaveDictionary();
    return teammates && teammates->count() > 0;
}

bool Player::isAbGroup56AfterTutorial() const { return !isInTutorial() && getAbGroup() == 56; }

// Kept in the user defaults, apart from the settings and the game state, so setGameState() doesn't
// change it when another game takes over.
void Player::setCityClicked() { CCUserDefault::sharedUserDefault()->setBoolForKey(getCityClickedKey(), true); }

bool Player::isCityClicked() const { return CCUserDefault::sharedUserDefault()->getBoolForKey(getCityClickedKey()); }

// --- top bar

void Player::setXpGauge(PlayerXpGauge* gauge) {
    // Null detaches the gauge, and mergeServerState() checks for that before it refreshes. A new
    // gauge is drawn at once from the current state.
    _xpGauge = gauge;
    if (gauge) gauge->refresh(false, 0);
}

void Player::setEnergyGauge(PlayerEnergyGauge* gauge) {
    _energyGauge = gauge;
    // Called for its effect, as the result is dropped. The gauge is already set here, and
    // clearEnergyGauge() makes the same call before it lets go of the gauge.
    FoodBonusManager::getInstance()->getPizzaState();
    if (gauge) gauge->refreshText(false);
}

void Player::clearEnergyGauge() {
    if (_energyGauge) FoodBonusManager::getInstance()->getPizzaState();
    _energyGauge = nullptr;
}

void Player::setCoinCounter(PlayerCoinCounter* counter) {
    _coinCounter = counter;
    if (counter) counter->refresh();
}

}  // namespace vorlane
