/*
 * Runs timed events, one at a time: the rules say what an event does, and a schedule kept in a
 * protected file says when. loadEvents and loadState bring in the two, startIfDue picks the entry
 * that begins first, and update counts it down and ends it. Whoever asks for the event gets it
 * just where it helps, either in some begun case of the player or in one given case of the current
 * city. Both answers rest on appliesTo, which weighs the state of the case, its medal and the
 * event's target.
 */
#include "Managers/Rewards/HappyHourManager.h"

#include <algorithm>
#include <iterator>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Content/FlashVars.h"
#include "Font/Textfield.h"
#include "Json/CCJSONConverter.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Player/Player.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr const char* kSheet = "data/app/ui/common/happyhour.plist";
constexpr const char* kKinds[] = {"xp_earned", "coins_earned", "star_points_earned", "energy_cost", "booster_hint", "booster_combo"};
constexpr const char* kTargets[] = {"current_case", "solved_cases", "all_crime_scenes"};
constexpr int kShortest = 60;  // seconds; less isn't worth the beginning

std::string getSchedulePath() { return FileUtils::getLibraryPath() + "hh.json"; }

bool isOneOf(const std::string& word, const char* const* first, const char* const* last) { return std::find(first, last, word) != last; }

// The one that the player has come to; while it is still to come, the last one before it.
int getLatestCase(const City& city) {
    const int current = Player::getInstance()->getCurrentCase();
    // With current case 7 and cases available up to 6, this gives 6. A current case of another
    // city is returned as it is, and so matches no case of this one.
    return city.getCase(current) ? std::min(current, city.getHighestAvailableCaseId()) : current;
}

// What makes stars cheaper ends with the gold medal, or the gold ring in elite mode. Collection mode comes after both.
bool appliesTo(const HappyHourInfo& event, const City& city, int caseId) {
    const Case* place = city.getCase(caseId);
    if (!place || place->getStatus() != Case::Available || !place->isStarted()) return false;
    const Player* player = Player::getInstance();
    const int medal = player->getCaseMedal(caseId);
    // An energy_cost of 0 isn't counted among these, so it goes on after gold.
    const bool isForStars = event.kind == "star_points_earned" || (event.kind == "energy_cost" && event.value > 0);
    if (isForStars && medal >= player->toStoredMedal(caseId, kGoldMedal)) return false;
    // Any other target applies everywhere, so an unknown word would too; startIfDue keeps those
    // out with isValid.
    return event.target == "current_case" ? caseId == getLatestCase(city) : event.target == "solved_cases" ? medal >= kSilverMedal : true;
}

// Whether the player gets anything out of it, in whatever city.
bool isOfUse(const HappyHourInfo& event) {
    if (event.isForBoosters() && !BoosterManager::getInstance()->areBoostersUnlocked()) return false;
    // A city of its own, so that looking through other cities leaves the current one alone. It is
    // loaded again just when the next case lies in another city.
    City city;
    for (const int caseId : Player::getInstance()->getBegunCases()) {
        const int cityId = CurrentCity::getCityIdOfCase(caseId);
        if (city.getId() != cityId) city.load(cityId);
        if (appliesTo(event, city, caseId)) return true;
    }
    return false;
}

constexpr struct {
    const char* name;
    ccColor3B color;
} kThemes[] = {
    {"yellow", {255, 200, 53}},  {"green", {0, 211, 181}},  {"blue", {45, 254, 228}}, {"pink", {250, 107, 157}},
    {"purple", {196, 110, 229}}, {"orange", {237, 105, 0}}, {"red", {250, 78, 73}},   {"skyBlue", {88, 217, 255}},
};

}  // namespace

bool HappyHourInfo::isValid() const {
    // An event from the rules with a word that isn't listed stays in _events, but startIfDue
    // doesn't begin it.
    return isOneOf(kind, std::begin(kKinds), std::end(kKinds)) && isOneOf(target, std::begin(kTargets), std::end(kTargets));
}

std::string HappyHourInfo::getTitle() const { return TextManager::getText("SpecialEventTitleType" + std::to_string(textNumber)); }

std::string HappyHourInfo::getDescription() const {
    return TextManager::getTextWithArgs("SpecialEventDescriptionType" + std::to_string(textNumber), {std::to_string(value)});
}

ccColor3B HappyHourInfo::getThemeColor() const {
    for (const auto& each : kThemes) {
        if (theme == each.name) return each.color;
    }
    // A theme that the table doesn't have turns out white.
    return ccWHITE;
}

CCNode* HappyHourInfo::createIcon() const {
    CCSprite* icon = AssetManager::getInstance()->createSprite("happyhour_ico_" + (isFreeEnergy() ? "unlimited_energy" : kind));
    // An empty node instead of null, so the caller can add the result either way.
    if (!icon) return CCNode::create();
    icon->setCascadeOpacityEnabled(true);
    if (isEndless()) return icon;
    const CCSize size = icon->getContentSize();
    // A value of 2 reads "x2" on what is earned, but plain "2" on the energy cost.
    const std::string factor = kind == "energy_cost" ? "" : "x";
    addLabel(icon, factor + std::to_string(value), TextStyle(56), TextStroke(4), {size.width * 0.75f, size.height * 0.2f});
    return icon;
}

HappyHourManager* HappyHourManager::getInstance() {
    static auto* manager = new HappyHourManager;
    return manager;
}

// --- what there is, and when

void HappyHourManager::loadEvents() {
    _events.clear();
    for (const auto& [id, event] : utils::getRecords<CCArray>(FlashVars::getRuleDictionary("special_events"))) {
        // The init capture is needed because C++17 lambdas can't capture a structured binding
        // directly.
        const auto text = [event = event](int index) { return utils::getStringAtIndex(event, index); };
        // Entries 3 and 2 change places here: the rules list them in another order than the
        // members of HappyHourInfo.
        _events[id] = {text(0), utils::getIntAtIndex(event, 1), text(3), text(2), utils::getIntAtIndex(event, 4)};
    }
}

void HappyHourManager::loadState() {
    const std::string path = getSchedulePath();
    // Without a file the schedule stays as it was.
    if (FileUtils::fileExists(path)) _schedule = CCJSONConverter::sharedConverter()->arrayFromString(FileUtils::readProtectedFile(path));
}

void HappyHourManager::reset() {
    _runningId = -1;
    _secondsLeft = -1;
    clearCache();
}

void HappyHourManager::setState(CCArray* schedule) {
    // Kept and written at once, so that loadState finds the same schedule at the next start.
    _schedule = schedule;
    const std::string text = CCJSONConverter::sharedConverter()->stringFromArray(schedule);
    FileUtils::writeProtectedFile(text, getSchedulePath(), false, FileUtils::getSaveKeyPath());
}

// The first one to begin among those that aren't as good as over.
CCDictionary* HappyHourManager::_findNext(int64_t now) const {
    CCDictionary* next = nullptr;
    for (int i = 0; i < _schedule->count(); ++i) {
        auto* entry = dynamic_cast<CCDictionary*>(_schedule->objectAtIndex(i));
        // An entry with exactly 60 seconds left is already skipped.
        if (utils::parseLongForKey(entry, "end_time") - now <= kShortest) continue;
        // Of two that begin together, the one listed first is kept.
        if (!next || utils::parseLongForKey(entry, "start_time") < utils::parseLongForKey(next, "start_time")) next = entry;
    }
    return next;
}

// --- the one that runs

// What is over by the latest time seen stays so: a clock that is set back doesn't begin it again.
bool HappyHourManager::startIfDue() {
    const Player* player = Player::getInstance();
    if (_runningId >= 0 || player->getCurrentCase() < 2 || player->isInTutorial()) return false;
    // Two clocks are in use: the latest time seen decides what is over, the present clock what has
    // begun. With an end of 1000 and 990 seen, an entry is skipped even if the clock now says 500.
    const int64_t now = player->getHighestSeen();
    CCDictionary* next = _findNext(now);
    if (!next || utils::currentTime() < utils::parseLongForKey(next, "start_time")) return false;
    const auto event = _events.find(utils::getIntForKey(next, "id"));
    // If the chosen entry can't begin, no later one is tried in its place during this call.
    if (event == _events.end() || !event->second.isValid() || !isOfUse(event->second)) return false;
    _runningId = event->first;
    _end = utils::parseLongForKey(next, "end_time");
    // Counted from the latest time seen, so a clock that was set back gives no extra seconds.
    _secondsLeft = static_cast<float>(_end - now);
    return true;
}

// By its own count, which a clock that is set back can't prolong, and by the clock, which goes on while the computer sleeps.
void HappyHourManager::update(float seconds) {
    if (_runningId < 0) return;
    // With 100 left and a step of 1, a clock that leaves 40 after a sleep gives 40, while one set
    // back that leaves 500 gives 99.
    _secondsLeft = std::min(_secondsLeft - seconds, static_cast<float>(_end - utils::currentTime()));
    if (_secondsLeft > 0) return;
    _runningId = -1;
    _secondsLeft = -1;
}

// The result points into _events, so it is valid until loadEvents clears them.
const HappyHourInfo* HappyHourManager::getRunning() const {
    // A _cachedId of 0 or more goes before the running event, so that one is still reported after
    // the count has ended.
    const auto event = _events.find(_cachedId >= 0 ? _cachedId : _runningId);
    return event == _events.end() ? nullptr : &event->second;
}

const HappyHourInfo* HappyHourManager::getAnnounced() const {
    const HappyHourInfo* event = getRunning();
    return event && isOfUse(*event) ? event : nullptr;
}

// Looks at the current city alone, so a case of another city gets null even where getAnnounced has
// an event to show.
const HappyHourInfo* HappyHourManager::getActiveHappyHour(int caseId) const {
    const HappyHourInfo* event = getRunning();
    return event && appliesTo(*event, CurrentCity::getInstance()->getCity(), caseId) ? event : nullptr;
}

void HappyHourManager::retainArt() { utils::loadSpriteSheet(kSheet); }

void HappyHourManager::releaseArt() { utils::unloadSpriteSheet(kSheet); }

}  // namespace vorlane
