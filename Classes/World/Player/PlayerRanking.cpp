// The player among teammates and the people of the city, scene by scene.

#include <algorithm>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/Npc.h"
#include "Case/stageIds.h"
#include "Content/FlashVars.h"
#include "Managers/Social/FriendManager.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

namespace {

// Builds the score table of a scene from teammates' scores, the fixed scores of the city's people
// and the player's own best, and derives ranks from it. setTeammatesScores stores what was
// received by case, getTeammateScores picks and completes a scene's table, and getStageRank counts
// who is ahead. getCaseRankAverage combines those ranks for the current case. A missing table
// means that the scores are still awaited, while an empty one means that nobody has a score.
void removeScoresAboveDisplayMax(CCDictionary* scores) {
    const int max = FlashVars::getInt("max_score_display");
    for (auto* person : scores->allKeys()->as<CCString>()) {
        if (utils::parseIntForKey(scores, person->getString()) > max) scores->removeObjectForKey(person->getString());
    }
}

// Which of their fixed scores the people of the city have on a scene.
std::size_t getNpcScoreIndex(int caseId, int stageId) {
    // Cases 1 and 2 use the first score for every scene. In case 5, scene 1022 gets index 3, the
    // fourth score.
    if (caseId <= 2) return 0;
    switch (stageId) {
        case 1011:
        case 1033: return 1;
        case 1021:
        case 1023: return 2;
        case 1022:
        case 1031: return 3;
        case 1012:
        case 1013:
        case 1032: return 4;
        default: return 0;
    }
}

void addNpcScores(CCDictionary* scores, int caseId, int stageId) {
    const std::size_t index = getNpcScoreIndex(caseId, stageId);
    for (const auto& [id, npc] : utils::getRecords<Npc>(CurrentCity::getInstance()->getCity().getNpcs())) {
        const std::vector<int>& own = npc->getLeaderboardScores();
        // Someone with too few scores is left out of the table. The prefix keeps these ids apart
        // from those of players.
        if (index < own.size()) putInt(scores, "npc_" + std::to_string(id), own[index]);
    }
}

}  // namespace

void Player::setTeammates(CCArray* teammates) {
    _teammateIds = CCArray::create();
    for (auto* teammate : teammates->only<CCDictionary>()) _teammateIds->addObject(CCString::create(utils::getStringForKey(teammate, "id")));
}

bool Player::areScoresAwaited() { return getInstance()->scoresAsked && isFacebookConnectedAndOnline() && hasTeammates(); }

void Player::setTeammatesScores(int caseId, CCDictionary* scores) {
    if (!scores) return;
    if (const Case* scored = CurrentCity::getInstance()->getCase(caseId)) {
        for (const int stageId : kStageIds) {
            // Gives each scene of the case a table even if no teammate played it. Without this
            // getStageRank would take such a scene for one still awaited and answer -1.
            if (scored->getStageNodeById(stageId)) utils::getDictionaryForKey(scores, std::to_string(stageId), true, true);
        }
    }
    _teammatesScores[caseId] = scores;
}

CCDictionary* Player::getTeammateScores(int caseId, int stageId, bool create) {
    const auto ofCase = _teammatesScores.find(caseId);
    CCDictionary* scores = ofCase == _teammatesScores.end() ? nullptr : utils::getDictionaryForKey(ofCase->second, std::to_string(stageId));
    if (scores) removeScoresAboveDisplayMax(scores);
    if (!create) return scores;
    if (!scores) scores = CCDictionary::create();
    // These are written into the stored table if there is one, under the same keys each time, so
    // repeated calls don't add people twice.
    addNpcScores(scores, caseId, stageId);
    return scores;
}

int Player::getStageRank(int caseId, int stageId, int* count) {
    const bool elite = isEliteCase(caseId);
    // A normal scene that wasn't played has no rank. Elite cases pass, and getBestHighScore then
    // counts the better of the normal and the elite score.
    if (!elite && !getStageRecord(caseId, stageId)) return 0;
    const bool hasTeammates = isFacebookConnected() && FriendManager::getInstance()->getTeammateIds()->count() > 0;
    // Asked without create, because with it a table would come back even while the teammates'
    // scores are missing.
    if (hasTeammates && !getTeammateScores(caseId, stageId, false)) return -1;

    CCDictionary* scores = getTeammateScores(caseId, stageId, true);
    const std::string me = getIdOrMe();
    const int own = getBestHighScore(caseId, stageId);
    // The player has to be in the table before it is counted, so that count includes them.
    putInt(scores, me, own);
    if (count) *count = scores->count();
    int better = 0;
    // Equal scores share a place: with 500, 300 and an own 300, one is better and the rank is 2.
    for (auto* person : scores->allKeys()->as<CCString>()) better += utils::parseIntForKey(scores, person->getString()) > own;
    return better + 1;
}

int Player::getCaseRankAverage(int caseId) {
    const CurrentCity* city = CurrentCity::getInstance();
    if (caseId != city->getCurrentCaseId()) return -1;
    const Case* current = city->getCurrentCase();
    int stages = 0, ranked = 0, sum = 0, last = 0;
    for (const int stageId : kStageIds) {
        if (!current || !current->getStageNodeById(stageId)) continue;
        ++stages;
        int count = 0;
        const int rank = getStageRank(caseId, stageId, &count);
        // One awaited scene makes the whole average unknown.
        if (rank < 0) return -1;
        if (rank == 0) continue;
        ++ranked;
        sum += rank;
        last = std::max(last, count);
    }
    if (stages == 0) return 0;
    sum += last * (stages - ranked);  // a scene that wasn't played counts as the last place
    // Rounds up. Ranks 2 and 4 out of three scenes, with 10 people in the longest table, give 2 +
    // 4 + 10 = 16, and (16 + 2) / 3 is 6.
    return (sum + stages - 1) / stages;
}

}  // namespace vorlane
