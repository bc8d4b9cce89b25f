/*
 * Builds a person from a record, with the view resource cut at its first dot, so that
 * getResourcePath only has to choose the folder and its callers add the ending they need.
 */
#include "Case/Npc.h"

#include "Case/CurrentCity.h"
#include "Util/utilsAssets.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

Npc* Npc::create(int id, CCDictionary* record) { return autoreleased(new Npc(id, record)); }

Npc::Npc(int id, CCDictionary* record)
    : _id(id),
      _assignment(utils::getStringForKey(record, "assignment")),
      _name(utils::getStringForKey(record, "name")),
      _fullName(utils::getStringForKey(record, "full_name")),
      _viewResource(utils::cutAtFirstDot(utils::getStringForKey(record, "view_resource"))),
      _level(utils::getIntForKey(record, "level")),
      _hints(utils::getIntForKey(record, "hints")),
      _cooldown(utils::getIntForKey(record, "cooldown")),
      _leaderboardScores(utils::readInts(utils::getArrayForKey(record, "leaderboard_scores"))) {}

std::string Npc::getResourcePath() const {
    // With a view resource of "anna", id 4 gives "common/anna", while id -1 gives "case_7/anna"
    // during case 7 and plain "anna" when no case is current.
    if (_id >= 0) return "common/" + _viewResource;
    const CurrentCity* city = CurrentCity::getInstance();
    return (city->getCurrentCase() ? "case_" + std::to_string(city->getCurrentCaseId()) + "/" : "") + _viewResource;
}

}  // namespace vorlane
