/*
 * Works out how far the player is on one trophy from its definition and from the counter that
 * TrophyManager keeps. No progress is stored here: every question reads the counter again, so the
 * answers follow it at once. The number of goals reached is the base for the rest, such as
 * completion, the next goal and the share of the way to it.
 */
#include "Managers/Rewards/Trophy.h"

#include <algorithm>

#include "Managers/Rewards/TrophyManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane {

// The divisor is at least 1 because _format() and getInfo() divide by it. Without "display_so_far"
// the count is shown.
Trophy::Trophy(int id, CCDictionary* definition)
    : _id(id),
      _order(utils::getIntForKey(definition, "order")),
      _divisor(std::max(1, utils::getIntForKey(definition, "goals_divisor"))),
      _showsCount(!definition->objectForKey("display_so_far") || utils::getIntForKey(definition, "display_so_far") == 1),
      _name(utils::getStringForKey(definition, "name")),
      _info(utils::getStringForKey(definition, "info")),
      _goals(utils::readInts(utils::getArrayForKey(definition, "goals"))) {}

// --- how far the player is

int Trophy::getCount() const { return TrophyManager::getInstance()->getProgress(_id); }

// Goals equal to the count are reached: with goals 10 and 50, a count of 10 or 49 gives 1 and 50
// gives 2. The search needs them ascending.
int Trophy::getStage() const { return static_cast<int>(std::upper_bound(_goals.begin(), _goals.end(), getCount()) - _goals.begin()); }

int Trophy::_getNextGoal() const {
    if (_goals.empty()) return 0;
    return _goals[static_cast<std::size_t>(std::min(getStage(), getGoalCount() - 1))];
}

// With goals 10 and 50 and a count of 30 this is (30 - 10) / (50 - 10) = 0.5. A trophy without
// goals is complete, so the early return also keeps the division from 0 / 0.
float Trophy::getNextGoalProgress() const {
    if (isComplete()) return 1;
    const int stage = getStage(), last = stage ? _goals[static_cast<std::size_t>(stage - 1)] : 0;
    return static_cast<float>(getCount() - last) / static_cast<float>(_getNextGoal() - last);
}

// --- for the player to read

std::string Trophy::_format(int count) const { return utils::formatNumber(std::to_string(count / _divisor)); }

std::string Trophy::getName() const { return _name.empty() ? "" : TextManager::getText(_name); }

std::string Trophy::getInfo() const {
    const int goal = _getNextGoal();
    const std::string info = TextManager::getTextWithArgs(_info, {_format(goal), std::to_string(goal / _divisor)});
    if (isComplete() || (!_showsCount && getGoalCount() < 2)) return info;
    return info + " " + TextManager::getTextWithArgs("AchievementSoFar", {_format(getCount())});
}

std::string Trophy::getNextGoalText() const { return _format(getCount()) + " / " + _format(_getNextGoal()); }

}  // namespace vorlane
