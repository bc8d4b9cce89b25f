/*
 * Copies the plain values of a case out of its city record, looks up parts of its graph by id and
 * passes progress on to the player. Progress is not stored here: it is asked of Player by case id
 * on each call.
 */
#include "Case/Case.h"

#include "Case/StageNode.h"
#include "Case/stageIds.h"
#include "Player/Player.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane {

// The match is exact, and any other text, even an empty one, gives Closed.
Case::Status Case::parseStatus(const std::string& text) {
    if (text == "available") return Available;
    return text == "coming_soon" ? ComingSoon : Closed;
}

// The new case is autoreleased, so a caller that wants to keep it must retain it.
Case* Case::create(int caseId, CCDictionary* record, int districtId) {
    auto* theCase = new Case(caseId, record, districtId);
    theCase->autorelease();
    return theCase;
}

Case::Case(int caseId, CCDictionary* record, int districtId)
    : _id(caseId),
      _caseNumber(utils::getIntForKey(record, "case_number")),
      _districtId(districtId),
      _totalStars(utils::getIntForKey(record, "total_stars")),
      _status(parseStatus(utils::getStringForKey(record, "status"))),
      _endCity(utils::getBoolForKey(record, "end_city")),
      _hasReports(!utils::getBoolForKey(record, "no_reports")),
      _source(utils::getStringForKey(record, "src")) {}

Case::~Case() = default;

StageNode* Case::getStageNodeById(int id) const {
    return _nodes ? static_cast<StageNode*>(_nodes->objectForKey(std::to_string(id))) : nullptr;
}

CCDictionary* Case::getStagePreset(int id) const { return utils::getDictionaryForKey(_stagePresets, std::to_string(id)); }

int Case::getNumberOfStages() const {
    int count = 0;
    for (const int id : kStageIds) count += getStageNodeById(id) != nullptr;
    return count;
}

bool Case::isElite() const { return Player::getInstance()->isEliteCase(_id); }

bool Case::isReplayed() const { return Player::getInstance()->hasReplayedCase(_id); }

// A negative id gets no further than getCaseStages. Otherwise the record is first looked up with
// false, and only when there is none asked for again with true and saved, so a repeated id causes
// no second save.
void Case::recordNode(int id) {
    Player* player = Player::getInstance();
    player->getCaseStages(_id, true, isElite());
    if (id < 0 || player->getStageRecord(_id, id, false, isElite())) return;
    player->getStageRecord(_id, id, true, isElite());
    player->saveGameState();
}

}  // namespace vorlane
