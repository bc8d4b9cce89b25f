#pragma once

#include <string>
#include <vector>

#include "vorlane.h"

namespace vorlane {

// Something that the player does again and again, with goals to reach on the way. The TrophyManager counts it.
class Trophy {
public:
    Trophy(int id, CCDictionary* definition);

    int getId() const { return _id; }
    int getOrder() const { return _order; }  // in the list
    const std::vector<int>& getGoals() const { return _goals; }
    int getGoalCount() const { return static_cast<int>(_goals.size()); }

    // --- how far the player is
    int getCount() const;
    int getStage() const;  // how many goals are reached
    bool isComplete() const { return getStage() == getGoalCount(); }
    float getNextGoalProgress() const;  // from the last goal to the next, 0 to 1

    // --- for the player to read. Long counts are shown in larger units: seconds as minutes.
    std::string getName() const;  // "" when it has none
    std::string getInfo() const;
    std::string getNextGoalText() const;  // "30 / 50"

private:
    int _getNextGoal() const;  // the last one when all are reached
    std::string _format(int count) const;

    int _id, _order, _divisor;
    bool _showsCount;
    std::string _name, _info;  // text keys
    std::vector<int> _goals;   // ascending
};

}  // namespace vorlane
