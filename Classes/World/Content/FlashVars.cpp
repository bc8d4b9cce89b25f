/*
 * Holds three JSON dictionaries, the game's rules, the server parameters and the download cache,
 * and answers typed questions about them. Rules and parameters are only read here, by dotted
 * paths, and a missing value or one of the wrong type turns into 0, "" or null, from which the
 * functions further down derive their defaults. The cache is also changed by others through
 * getDownloadCache and written back by saveDownloadCache. Loading it compares what it calls
 * installed with the folders on disk. Each of the three must be loaded before its values mean
 * anything.
 */
#include "Content/FlashVars.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Content/CaseDownloadManager.h"
#include "Json/CCJSONConverter.h"
#include "Json/contentJSON.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Managers/Shop/StoreManager.h"
#include "Player/Player.h"
#include "Util/FileUtils.h"
#include "Util/crashLog.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane::FlashVars {

namespace {

using utils::kDay;

// Arrays and dictionaries handed out below belong to these three. Loading again replaces the whole
// tree, so a caller that keeps a part of it must hold its own reference.
RefPtr<CCDictionary> rules, parameters, downloads;

CCDictionary* readContent(const std::string& fileName) {
    const std::string text = readContentJSON(fileName, FileUtils::readContentFile);
    // A file that can't be read is logged and then treated as empty text, so the getters fall back
    // to their defaults.
    if (text.empty()) crashLog("[FlashVars] Can't read " + fileName);
    return CCJSONConverter::sharedConverter()->dictionaryFromString(text);
}

template <class T>
T* find(CCDictionary* values, const std::string& path) {
    // The cast gives null both for a missing path and for a value of another type, so callers
    // needn't tell the two apart.
    return dynamic_cast<T*>(utils::getObjectForPath(values, path));
}

int findInt(CCDictionary* values, const std::string& path) {
    const auto* number = find<CCInteger>(values, path);
    return number ? number->getValue() : 0;
}

}  // namespace

// --- files

void loadRules(const std::string& fileName) {
    // The rules are replaced before the managers load theirs, so that whatever is read through the
    // getters below is already new.
    rules = readContent(fileName);
    BoosterManager::getInstance()->loadRules();
    BoosterManager::getInstance()->updatePurchasable();
    HappyHourManager::getInstance()->loadEvents();
    // A missing "level_max" reads as 0, and then the player's maximum stays as it was.
    if (const int levelMax = getRuleInt("level_max"); levelMax > 0) Player::getInstance()->setLevelMax(levelMax);
}

void loadFlashVars() { parameters = readContent("flashvars.json"); }

bool hasFlashVars() { return parameters && parameters->count() > 0; }

// --- typed reads

int getRuleInt(const std::string& path) { return findInt(rules, path); }
CCArray* getRuleArray(const std::string& path) { return find<CCArray>(rules, path); }
CCDictionary* getRuleDictionary(const std::string& path) { return find<CCDictionary>(rules, path); }

int getInt(const std::string& path) { return findInt(parameters, path); }

float getFloat(const std::string& path) {
    const auto* fraction = find<CCFloat>(parameters, path);
    // A whole number such as 2 is stored as an integer, not as a fraction, so the integer is tried
    // before giving up with 0.
    return fraction ? fraction->getValue() : static_cast<float>(getInt(path));
}

std::string getString(const std::string& path) {
    const auto* text = find<CCString>(parameters, path);
    return text ? text->getString() : "";
}

CCArray* getArray(const std::string& path) { return find<CCArray>(parameters, path); }
CCDictionary* getDictionary(const std::string& path) { return find<CCDictionary>(parameters, path); }

// --- experience

int getXpForLevel(int level) {
    constexpr int kFirstLevels[] = {22, 280, 300};
    // Levels outside 1 to the player's maximum give -1, so the result must be checked before it is
    // added to anything.
    if (level < 1 || level > Player::getInstance()->getLevelMax()) return -1;
    if (level <= 3) return kFirstLevels[level - 1];
    // Level 10, for example, gives 806, rounded down from about 806.5.
    if (level <= 16) return static_cast<int>(std::floor(std::pow(level, 20.0 / 21) * 90));
    // Exponents in single precision, as the server has them: finer ones give other numbers from level 638 on.
    const double base = std::floor(std::pow(level - 17, double{5.f / 7}) * 36) + 1336;
    // Level 17 gives 1336 and level 18 gives 36 + 1336 = 1372. Past level 300 a second curve is
    // added on top, which starts with 1 at level 301.
    return static_cast<int>(level <= 300 ? base : std::floor(std::pow(level - 300, double{1.7f})) + base);
}

int getStarFactor(int index) {
    constexpr int kFactors[] = {11, 12, 13, 14, 15, 20};
    // Indexes past the end use the last factor, so 7 gives 20. The index must not be negative.
    return kFactors[std::min<int>(index, std::size(kFactors) - 1)];
}

// --- scenes

namespace {

int getPresetIndex(int stageId) {
    const Case* current = CurrentCity::getInstance()->getCurrentCase();
    CCDictionary* stage = current ? current->getStagePreset(stageId) : nullptr;
    // Without a current case or an entry for the stage, preset 1 is used.
    if (!stage) return 1;
    const int group = Player::getInstance()->getAbGroup();
    const std::string variant = "preset_variants." + std::to_string(group);
    // Group 2 looks for "preset_variants.2". Its presence is tested by type first, because findInt
    // would turn a missing variant into 0 instead of falling back to the common "preset". Group 0
    // always gets the common one.
    return group > 0 && find<CCInteger>(stage, variant) ? findInt(stage, variant) : findInt(stage, "preset");
}

}  // namespace

CCArray* getPreset(int stageId) {
    const std::string index = std::to_string(getPresetIndex(stageId));
    CCArray* elite = CurrentCity::getInstance()->isCurrentCaseElite() ? getRuleArray("elite_presets." + index) : nullptr;
    // An elite case uses the ordinary preset of the same index when the rules have no elite one.
    return elite ? elite : getRuleArray("presets." + index);
}

bool isIdAllowed(int caseId) { return caseId != 1; }

// --- reports, cities, pet shops

int getFreeReportsIn() {
    const int seconds = getRuleInt("free_reports_in");
    // A missing rule reads as 0, so it means a day here and not that reports are free at once.
    return seconds < 1 ? kDay : seconds;
}

int getEcNewCaseNbTimesShowPopup() { return getRuleInt("ec_new_case_nb_times_show_popup"); }

int getPromotedCityId() {
    const int city = getRuleInt("promoted_city_id");
    // A city is promoted only to players whose current case lies in a city with a lower id: with 4
    // promoted, a player in city 2 gets 4, one in city 4 or 5 gets 0.
    const bool ahead = CurrentCity::getCityIdOfCase(Player::getInstance()->getCurrentCase()) < city;
    return city != 0 && ahead && StoreManager::getInstance()->isAppAvailable(city) ? city : 0;
}

int getPetShop(int goldMedals) {
    const std::vector<int> here = CurrentCity::getInstance()->getCity().getPetShops();
    int found = -1;
    for (const auto& [shop, needed] : utils::getRecords<CCInteger>(getRuleDictionary("pet_shops"))) {
        const bool inCity = utils::contains(here, shop);
        // The medals must match exactly: with shops at 3 and 6 medals, 6 finds the second one and
        // 7 finds none. The answer is thus meant for the moment a medal is won. If several shops
        // match, the last one counts.
        if (inCity && needed->getValue() == goldMedals) found = shop;
    }
    return found;
}

// --- food, seasons, rewards

int getFoodEnergyWon(const std::string& food) { return getInt("sc_food." + food + ".energy_won"); }

std::string getFoodName(const std::string& food) { return getString("sc_food." + food + ".name"); }

int getSeasonalEvent() {
    // The game may have learned of it long ago.
    const int64_t end = utils::parseLongForKey(parameters, "seasonal_event_end");
    // An end of 0 or less sets no limit, and the event is over in the very second of its end.
    if (end > 0 && utils::currentTime() >= end) return 0;
    const std::string event = getString("seasonal_event");
    return event == "valentine" ? 1 : event == "easter" ? 2 : 0;
}

int getFbConnectReward() {
    constexpr int kDefaultReward = 40;
    CCArray* steps = getArray("fb_connect_reward");
    // A clock that stands before the player's creation counts as age 0.
    const int64_t age = std::max<int64_t>(0, int64_t{utils::currentTime()} - Player::getInstance()->getCreationTime());
    // The list is searched from its end, so it has to be in rising order of days for the furthest
    // step reached to win. With steps at 0, 7 and 30 days, an age of 10 days passes over 30 and
    // takes the one at 7.
    for (int i = steps ? steps->count() - 1 : -1; i >= 0; --i) {
        auto* step = dynamic_cast<CCDictionary*>(steps->objectAtIndex(i));
        if (!step) continue;
        const int64_t days = step->objectForKey("days") ? utils::getIntForKey(step, "days") : 1;
        const int value = step->objectForKey("value") ? utils::getIntForKey(step, "value") : 1;
        // A step whose value isn't positive is passed over for an earlier one. If none is left,
        // the default applies.
        if (days * kDay <= age && value > 0) return value;
    }
    return kDefaultReward;
}

int randomWeightedCount() {
    // Up to which percent each count reaches.
    constexpr int kReach[] = {10, 20, 30, 40, 50, 56, 62, 68, 74, 80, 83, 86, 89, 92, 95, 96, 97, 98, 99, 100};
    const float draw = utils::randomFloat(1, 100);
    // A draw of 53.2 stops at 56, the sixth entry, and gives 6. The last entry is left out of the
    // search, so that a draw above 99 ends on it and gives 20. Counts up to 5 are the likeliest,
    // those from 16 on the rarest.
    const auto* step = std::find_if(std::begin(kReach), std::end(kReach) - 1, [&](int reach) { return static_cast<float>(reach) >= draw; });
    return static_cast<int>(step - std::begin(kReach)) + 1;
}

RewardItemData makeRewardItem(const std::string& type, int quantity, bool foodAsEnergy) {
    const int energy = foodAsEnergy ? getFoodEnergyWon(type) : 0;
    RewardItemData item;
    // Three pieces of a food worth 20 energy become 60 energy. A type that has no energy listed
    // reads as 0 and stays what it is, with its quantity.
    item.type = energy > 0 ? "energy" : type;
    item.quantity = energy > 0 ? quantity * energy : quantity;
    return item;
}

// --- downloads

namespace {

// Four sections for each of the three kinds that DownloadRecords knows; names must be the same as
// those it puts together.
constexpr const char* kDownloadSections[] = {"dl_started",       "dl_failed",          "city_dl_started",   "city_dl_failed",
                                             "installed_cities", "feature_dl_started", "feature_dl_failed", "installed_features",
                                             "dl_sizes",         "city_dl_sizes",      "feature_dl_sizes",  "installed_cases"};

std::string getDownloadCachePath() { return FileUtils::getLibraryPath() + "data/dl_cache.json"; }

// Files are empty when the power went before they had reached the disk. The whole folder goes, or the next download would keep them.
void removeIfCutOff(const std::string& folder) {
    const std::vector<std::string> files = FileUtils::listFiles(folder, true);
    const auto isEmpty = [&](const std::string& name) { return FileUtils::getFileSize(folder + "/" + name) == 0; };
    if (std::any_of(files.begin(), files.end(), isEmpty)) FileUtils::removeDirectory(folder);
}

// Each version of the game ships the cases that it ships, and what a player has deleted by hand is gone.
void checkInstalledCases(CCDictionary* installed) {
    const auto hasFolder = [](const std::string& root, int id) { return FileUtils::isDirectory(root + CaseDownloadManager::getCaseFolder(id)); };
    const std::string shipped = FileUtils::getBundlePath() + "data/content/", downloaded = FileUtils::getContentUpdatePath();
    // Only ids up to 99 are looked for among the shipped cases, so a higher one has to be in the
    // cache already to be checked.
    for (int id = 1; id < 100; ++id) {
        if (hasFolder(shipped, id)) installed->setObject(CCInteger::create(1), std::to_string(id));
    }
    for (auto* id : installed->allKeys()->as<CCString>()) {
        // Damaged folders go before the check, so that their case drops out of the list below
        // unless it is shipped as well. The loop runs over a separate array of keys, which lets it
        // remove entries on the way.
        removeIfCutOff(downloaded + CaseDownloadManager::getCaseFolder(id->intValue()));
        const bool isThere = hasFolder(shipped, id->intValue()) || hasFolder(downloaded, id->intValue());
        if (!isThere) installed->removeObjectForKey(id->getString());
    }
}

void checkInstalledCities(CCDictionary* installed) {
    for (auto* id : installed->allKeys()->as<CCString>()) {
        const std::string folder = FileUtils::getContentUpdatePath() + "city_" + id->getString() + "/common";
        removeIfCutOff(folder);
        // A city counts by its "common" folder among the downloads alone; unlike with cases, a
        // shipped copy isn't considered.
        if (!FileUtils::isDirectory(folder)) installed->removeObjectForKey(id->getString());
    }
}

}  // namespace

void loadDownloadCache() {
    const bool isNew = !FileUtils::fileExists(getDownloadCachePath());
    downloads = isNew ? CCDictionary::create()
                      : CCJSONConverter::sharedConverter()->dictionaryFromString(FileUtils::readProtectedFile(getDownloadCachePath()));
    // The sections are made before the checks, which work on two of them, and before the first
    // save.
    for (const char* section : kDownloadSections) utils::getDictionaryForKey(downloads, section, true, true);
    checkInstalledCases(utils::getDictionaryForKey(downloads, "installed_cases", true, true));
    checkInstalledCities(utils::getDictionaryForKey(downloads, "installed_cities", true, true));
    // Only a new cache is written at once. What the checks change in an existing one reaches the
    // disk with the next save, and until then each load finds it anew.
    if (isNew) saveDownloadCache();
}

bool saveDownloadCache() {
    // Writes the whole cache as it is in memory, so it must have been loaded before.
    return FileUtils::writeProtectedFile(CCJSONConverter::sharedConverter()->stringFromDictionary(downloads), getDownloadCachePath(), false,
                                         FileUtils::getSaveKeyPath());
}

CCDictionary* getDownloadCache() { return downloads; }

}  // namespace vorlane::FlashVars
