#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

// One of the recurring people of a city: partner, lab chief, experts. A negative id belongs to a case.
class Npc : public CCObject {
public:
    static Npc* create(int id, CCDictionary* record);

    int getId() const { return _id; }
    const std::string& getAssignment() const { return _assignment; }  // the role: "partner", "labChief" ...
    const std::string& getName() const { return _name; }
    const std::string& getDisplayName() const { return _fullName.empty() ? _name : _fullName; }
    std::string getResourcePath() const;  // of the animation, for utils::resolveResourcePath
    int getLevel() const { return _level; }
    int getHints() const { return _hints; }
    int getCooldown() const { return _cooldown; }
    bool hasStats() const { return _level > 0 && _hints > 0 && _cooldown > 0; }
    const std::vector<int>& getLeaderboardScores() const { return _leaderboardScores; }

private:
    Npc(int id, CCDictionary* record);

    int _id;
    std::string _assignment, _name, _fullName, _viewResource;
    int _level, _hints, _cooldown;
    std::vector<int> _leaderboardScores;
};

}  // namespace vorlane
