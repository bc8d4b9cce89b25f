// Progress in the cases: which nodes are done, which case is current, what is replayed.
// A case has one list of records for its first play and one for the elite play. Each done node adds a record with its id.

#include <algorithm>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/stageIds.h"
#include "Content/CityDownloadManager.h"
#include "Content/FlashVars.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Managers/Shop/StoreManager.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

namespace {

// The number of givers that makes the reports complete. Shorter lists are neither stored by
// setReportsAllComplete nor accepted by getReportGivers.
constexpr int kReportGivers = 3;

int countKeys(CCDictionary* dictionary) { return dictionary ? dictionary->count() : 0; }

}  // namespace

// --- where the player is

int Player::getTutorialMode() const { return utils::parseIntForKey(_gameState, "tutorial_mode"); }

// Doesn't call saveGameState, unlike setCurrentCase just below, so the caller has to see to the
// saving.
void Player::setTutorialMode(int mode) { putInt(_gameState, "tutorial_mode", mode); }

// Any stored number below 1 reads as 1, so callers can rely on a case id of at least 1.
int Player::getCurrentCase() const { return std::max(1, utils::parseIntForKey(_gameState, "current_case")); }

void Player::setCurrentCase(int caseId) {
    putInt(_gameState, "current_case", caseId);
    saveGameState();
}

// Tries the city of the current case, then the one before it. With the current case in city 5,
// which isn't installed, and city 4 installed and available, the result is 4. When neither will do
// it is 1, without asking whether that one is installed.
int Player::getPlayableCity() const {
    const int city = CurrentCity::getCityIdOfCase(getCurrentCase());
    for (const int candidate : {city, city - 1}) {
        const bool installed = CityDownloadManager::getInstance()->isCityInstalled(candidate);
        if (candidate >= 1 && installed && candidate <= CurrentCity::getLastCityAvailable()) return candidate;
    }
    return 1;
}

// --- records

bool Player::isEliteCase(int caseId) const { return FlashVars::isIdAllowed(caseId) && getCaseStages(caseId, false, true); }

std::vector<int> Player::getBegunCases() const { return utils::readIds(utils::getDictionaryForKey(_gameState, "cases")); }

// The two plays lie in separate dictionaries, keyed by the case id as text. With create, missing
// containers are added to the game state although the method is const; without it, callers must be
// ready for null.
CCArray* Player::getCaseStages(int caseId, bool create, bool elite) const {
    CCDictionary* cases = utils::getDictionaryForKey(_gameState, elite ? "elite_cases" : "cases", create, true);
    return utils::getArrayForKey(cases, std::to_string(caseId), create, true);
}

// Searches the list from its start, so the first record with the id counts. Other methods take the
// mere presence of a record as "done": pass create only when the node is meant to count as
// reached. Nothing is saved here.
CCDictionary* Player::getStageRecord(int caseId, int nodeId, bool create, bool elite) const {
    CCArray* records = getCaseStages(caseId, create, elite);
    for (int i = 0; records && i < records->count(); ++i) {
        auto* record = dynamic_cast<CCDictionary*>(records->objectAtIndex(i));
        if (record && utils::parseIntForKey(record, "id") == nodeId) return record;
    }
    if (!create) return nullptr;
    CCDictionary* record = CCDictionary::create();
    putInt(record, "id", nodeId);
    // The list retains the record, which would otherwise go away with the autorelease pool.
    records->addObject(record);
    return record;
}

// The highest id among the begun cases of the city, or -1 when none has begun. Elite plays aren't
// looked at.
int Player::getLastCaseOfCity(int cityId) const {
    int last = -1;
    for (const int id : utils::readIds(utils::getDictionaryForKey(_gameState, "cases"))) {
        if (CurrentCity::getCityIdOfCase(id) == cityId) last = std::max(last, id);
    }
    return last;
}

// --- beginning cities and cases

void Player::startCity(int cityId) {
    newCityId = cityId;
    saveTogether([=] {
        clearEndCaseTime();
        // This leaves only the lambda. The end time is already cleared and newCityId is set, but
        // no record is made and the current case stays.
        if (StoreManager::getInstance()->isAppAvailable(cityId)) return;
        const int firstCase = CurrentCity::getFirstCaseIdOfCity(cityId);
        getStageRecord(firstCase, kStartNode, true);
        setCurrentCase(firstCase);
    });
}

void Player::restartCase(int caseId) {
    Case* restarted = CurrentCity::getInstance()->getCase(caseId);
    // An unknown case changes nothing: the end time and the reports are cleared only after this
    // check.
    if (!restarted) return;
    saveTogether([=] {
        clearEndCaseTime();
        clearReportsAllComplete();
        restarted->recordNode(kStartNode);
        setCurrentCase(caseId);
    });
}

void Player::ensureCurrentCaseStarted() {
    Case* current = CurrentCity::getInstance()->getCase(getCurrentCase());
    if (!current || getCaseStages(getCurrentCase())) return;
    // The case still waits for its reports while an end time is set, so it must not begin yet.
    if (current->hasReports() && getEndCaseTime() > 0) return;
    current->recordNode(kStartNode);
}

void Player::ensureEndCaseTime() {
    const int64_t now = utils::currentTime();
    // The end node is done but has no time, so the wait for reports couldn't be measured. A time
    // in the future is pulled back too, or the wait would grow: with 5000 stored and a clock at
    // 1000, it becomes 1000.
    const bool isMissing = getEndCaseTime() <= 0 && getStageRecord(getCurrentCase(), kEndCaseNode);
    if (isMissing || getEndCaseTime() > now) setEndCaseTime(now);  // the clock may have been wrong
}

// Moves on only from the first case of the city, and only forward. If that is case 7 and cases 7
// to 9 have begun, the current case becomes 9; a player already at 8 stays there.
bool Player::updateCurrentCaseForCity(int cityId) {
    const int last = getLastCaseOfCity(cityId);
    if (getCurrentCase() != CurrentCity::getFirstCaseIdOfCity(cityId) || last <= getCurrentCase()) return false;
    setCurrentCase(last);
    return true;
}

bool Player::startNextCityIfCityEnded() {
    const City& city = CurrentCity::getInstance()->getCity();
    const int current = getCurrentCase();
    // All three must hold: an end time, the last case of the city, and its end node done.
    // startCity clears the end time, so a second call returns false.
    if (getEndCaseTime() < 1 || current != city.getEndCityCaseId() || !getStageRecord(current, kEndCaseNode)) return false;
    startCity(city.getId() + 1);
    return true;
}

// --- the end of a case, and the reports that the next one waits for

int64_t Player::getEndCaseTime() const { return utils::parseLongForKey(_gameState, "end_case_time"); }

void Player::setEndCaseTime(int64_t seconds) {
    putLong(_gameState, "end_case_time", seconds);
    saveGameState();
}

void Player::clearEndCaseTime() {
    _gameState->removeObjectForKey("end_case_time");
    saveGameState();
}

std::vector<std::string> Player::getReportGivers() const {
    const std::vector<std::string> complete = getReportsAllComplete();
    if (complete.size() >= kReportGivers) return complete;
    // Nobody until the wait is over. With an end time of 1000 and a wait of 100, the list is empty
    // at 1099 and filled at 1100.
    if (utils::currentTime() - getEndCaseTime() < FlashVars::getFreeReportsIn()) return {};
    return {"-1", "-2", "-3"};  // people of the city
}

std::vector<std::string> Player::getReportsAllComplete() const {
    std::vector<std::string> givers;
    CCArray* stored = utils::getArrayForKey(_settings, "reports_all_complete");
    for (int i = 0; stored && i < stored->count(); ++i) givers.push_back(utils::getStringAtIndex(stored, i));
    return givers;
}

void Player::setReportsAllComplete(const std::vector<std::string>& givers) {
    // A list that is too short is ignored, and one stored earlier stays.
    if (givers.size() < kReportGivers) return;
    CCArray* stored = CCArray::create();
    for (const std::string& giver : givers) stored->addObject(CCString::create(giver));
    _settings->setObject(stored, "reports_all_complete");
    saveSettings();
}

void Player::clearReportsAllComplete() {
    _settings->removeObjectForKey("reports_all_complete");
    saveSettings();
}

// --- numbers by case

int Player::getCaseIntValue(int caseId, const std::string& key, bool create) const {
    // With create, the dictionary for the key is added to the game state even though this only
    // reads a number.
    return utils::parseIntForKey(utils::getDictionaryForKey(_gameState, key, create, true), std::to_string(caseId));
}

void Player::setCaseIntValue(int caseId, const std::string& key, int value) {
    putInt(utils::getDictionaryForKey(_gameState, key, true, true), std::to_string(caseId), value);
}

// A case counts as elite as soon as it has an elite list, so from then on its normal weight is
// left alone.
void Player::setCaseWeight(int caseId, int weight) { setCaseIntValue(caseId, isEliteCase(caseId) ? "elite_weight" : "weight", weight); }

bool Player::isAvatarItemUnlockedByCase(int itemId) const {
    CCDictionary* node = AvatarManager::getInstance()->getUnlockingNode(itemId);
    if (!node) return false;
    const int caseId = utils::getIntForKey(node, "case_id"), current = getCurrentCase();
    // Other cases are judged by number alone, without their records: an item of case 4 is unlocked
    // at case 6 and locked at case 3. Within the current case, the node itself or the end node
    // must be done.
    if (caseId != current) return caseId < current;
    return getStageRecord(current, utils::getIntForKey(node, "node_id")) || getStageRecord(current, kEndCaseNode);
}

// --- replays

int Player::getCaseReplayCount(int caseId) const { return getCaseIntValue(caseId, "replay_cases", true); }

void Player::incrementReplayCount(int caseId, bool save) {
    setCaseIntValue(caseId, "replay_cases", getCaseReplayCount(caseId) + 1);
    if (save) saveGameState();
}

void Player::addReplayingCase(int caseId, bool save) {
    // The 1 is only a mark. getReplayingCasesCount counts keys, so adding a case twice counts
    // once.
    setCaseIntValue(caseId, "replaying_cases", 1);
    if (save) saveGameState();
}

void Player::removeReplayingCase(int caseId, bool save) {
    utils::getDictionaryForKey(_gameState, "replaying_cases", true, true)->removeObjectForKey(std::to_string(caseId));
    if (save) saveGameState();
}

int Player::getReplayingCasesCount() const { return countKeys(utils::getDictionaryForKey(_gameState, "replaying_cases")); }

bool Player::_isEliteCaseFinished(int caseId) const {
    CCDictionary* accusation = getStageRecord(caseId, kAccusationNode, false, true);
    // An accusation is enough, even before the end node is done; the key only has to be there,
    // whatever its value.
    return getStageRecord(caseId, kEndCaseNode, false, true) || (accusation && accusation->objectForKey("already_accused"));
}

void Player::clearFinishedReplayingCases() {
    bool removed = false;
    // readIds gives a list of its own, so entries can be removed from the dictionary during the
    // loop. The removals don't save; one save follows if there were any.
    for (const int id : utils::readIds(utils::getDictionaryForKey(_gameState, "replaying_cases"))) {
        if (!_isEliteCaseFinished(id)) continue;
        removeReplayingCase(id, false);
        removed = true;
    }
    if (removed) saveGameState();
}

// --- elite plays

int Player::getEliteCasesCount() const { return countKeys(utils::getDictionaryForKey(_gameState, "elite_cases")); }

int Player::_countEliteCases(bool withEliteMedal) const {
    int count = 0;
    for (const int id : utils::readIds(utils::getDictionaryForKey(_gameState, "elite_cases"))) {
        // Adds 1 when the case is on the side asked for. A medal above gold counts for true, gold
        // or less for false, so both calls together cover each elite case once.
        count += (getCaseMedal(id) > kGoldMedal) == withEliteMedal;
    }
    return count;
}

// A case that is replayed keeps its medal but counts as in play. With 5 medals, 2 replays and 1
// case without the medal, this gives 3 and getEliteCasesInPlayCount gives 3. The result never
// falls below 0.
int Player::getEliteCasesWithMedalCount() const { return std::max(0, _countEliteCases(true) - getReplayingCasesCount()); }

int Player::getEliteCasesInPlayCount() const { return _countEliteCases(false) + getReplayingCasesCount(); }

void Player::copyHighScoreToElite(int caseId, int stageId) {
    const int high = getStageScore(caseId, stageId, Play::Normal).high;
    // Only fills a gap: the elite play must have begun, there must be a score to copy, and an
    // elite score that exists is kept. Saving is left to the caller.
    if (!isEliteCase(caseId) || high <= 0 || getStageScore(caseId, stageId, Play::Elite).high > 0) return;
    putInt(getStageRecord(caseId, stageId, true, true), "high_score", high);
}

void Player::copyEliteHighScores(int caseId) {
    for (const int stageId : kStageIds) {
        CCDictionary* normal = getStageRecord(caseId, stageId);
        CCDictionary* elite = getStageRecord(caseId, stageId, false, true);
        // Needs a record in both lists; a stage missing from either is skipped, and none is
        // created.
        if (normal && elite) putInt(normal, "high_score", utils::parseIntForKey(elite, "high_score"));
    }
}

// --- cases that were bought

bool Player::hasExclusiveCase(int caseId) const {
    const std::vector<int> owned = utils::readInts(utils::getArrayForKey(_gameState, "exclusive_cases"));
    return utils::contains(owned, caseId);
}

void Player::addExclusiveCase(int caseId) {
    // Keeps each id in the list once, and spares the save when nothing changes.
    if (hasExclusiveCase(caseId)) return;
    utils::getArrayForKey(_gameState, "exclusive_cases", true, true)->addObject(CCInteger::create(caseId));
    hasProgressed = true;
    saveGameState();
}

}  // namespace vorlane
