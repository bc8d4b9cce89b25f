#pragma once

#include <map>
#include <set>
#include <string>

namespace packer {

// The steps of a case. Finds out whether they lead from the first chapter to the arrest and to the end, whatever the player does first and
// whatever he spends his stars on.
class CaseStory {
public:
    struct Step {
        std::string type;
        std::set<int> after;  // it comes when all of these are done
        int weight = 0;       // of a task; of a chapter what its tasks have to weigh
        int starCost = 0;
        std::set<int> finds;  // in a search
        int with = 0;         // the suspect of a talk or of the arrest, the scene of a search
    };
    std::map<int, Step> steps;
    std::map<int, int> scenes;  // for how many stars each waits

    void check();  // throws a CaseMistake

private:
    void _tell();
    void _checkThatAllCome() const;
    void _checkParts() const;
    void _checkFinds() const;
    void _checkOrder() const;
    void _checkTurn(int turn) const;
    void _checkRivals() const;
    void _checkWeights() const;
    void _checkLightTalk(int talk) const;
    int _chapterOf(int step) const;
    void _checkScenes() const;
    void _checkStars(int search) const;
    int _countStars(const std::set<int>& searched) const;

    bool _isBefore(int first, int second) const { return _earlier.count(second) && _earlier.at(second).count(first); }

    std::map<int, std::set<int>> _earlier;  // all that is done before each step comes
};

}  // namespace packer
