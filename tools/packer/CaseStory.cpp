/*
 * Tests whether a case can be played to its end in whatever order the player takes its steps.
 * _tell() first works out for each step all that is sure to be done before it, and keeps this in
 * _earlier. The other checks ask _isBefore() about pairs of steps; two steps of which neither is
 * before the other may come in either order. On this rest the checks of the order, of the weights
 * of each chapter and of the stars. The first mistake ends the check with a CaseMistake.
 */
#include "CaseStory.h"

#include <algorithm>

#include "Case/stageIds.h"
#include "CaseMistake.h"

namespace packer {

namespace {

using Step = CaseStory::Step;

constexpr int kStart = vorlane::kStartNode, kArrest = vorlane::kAccusationNode;
constexpr int kStarsOfScene = 5;

bool isChapter(const Step& step) { return step.type == "chapter"; }
bool isSearch(const Step& step) { return step.type == "investigate"; }
bool isEnd(const Step& step) { return step.type == "end_case" || step.type == "end_city"; }
bool isTalk(const Step& step) { return step.type == "dialog"; }
// A talk counts as a task even without a weight. A chapter doesn't, though it has one: there it is
// the sum its tasks have to reach.
bool isTask(const Step& step) { return !isChapter(step) && (step.weight > 0 || isTalk(step)); }

[[noreturn]] void refuse(const char* part, int node, const std::string& what) { throw CaseMistake{{part, std::to_string(node)}, what}; }

}  // namespace

// The order is needed. All checks read what _tell() has filled in; _checkThatAllCome() makes sure
// each step has its entry there, which _chapterOf() takes for granted; _checkParts() makes sure of
// the arrest before _checkOrder() looks it up.
void CaseStory::check() {
    _tell();
    _checkThatAllCome();
    _checkParts();
    _checkFinds();
    _checkOrder();
    _checkRivals();
    _checkWeights();
    _checkScenes();
}

// --- the way from the first chapter to the end

void CaseStory::_tell() {
    const auto comes = [this](int id, const Step& step) {
        const auto isDone = [this](int each) { return _earlier.count(each) > 0; };
        // all_of() is true for an empty set, so a step without "after" has to be kept out here;
        // only the start may come without one.
        return (id == kStart || !step.after.empty()) && std::all_of(step.after.begin(), step.after.end(), isDone);
    };
    for (bool goesOn = true; goesOn;) {
        goesOn = false;
        for (const auto& [id, step] : steps) {
            if (_earlier.count(id) || !comes(id, step)) continue;
            std::set<int> earlier = step.after;
            for (const int each : step.after) earlier.insert(_earlier[each].begin(), _earlier[each].end());
            _earlier[id] = earlier;
            goesOn = true;
        }
    }
}

// A step that never comes keeps others away: the first of them in the story is the one to name.
void CaseStory::_checkThatAllCome() const {
    const auto isMissing = [this](int id) { return _earlier.count(id) == 0; };
    const auto missing = std::find_if(steps.begin(), steps.end(), [&](const auto& step) { return isMissing(step.first); });
    if (missing == steps.end()) return;
    std::set<int> seen;
    int id = missing->first;
    // Goes back from a missing step to a missing one it waits for. This ends at a step that waits
    // for nothing, or at one already seen, which means a circle.
    while (seen.insert(id).second) {
        const std::set<int>& after = steps.at(id).after;
        if (after.empty()) refuse("nodes", id, "node " + std::to_string(id) + " never comes: the graph doesn't say after what");
        // There is always one to find: had all of them come, _tell() would have added this step
        // too.
        id = *std::find_if(after.begin(), after.end(), isMissing);
    }
    refuse("graph", id, "node " + std::to_string(id) + " never comes: it waits for what waits for it");
}

void CaseStory::_checkParts() const {
    const auto has = [this](const auto& fits) { return std::any_of(steps.begin(), steps.end(), fits); };
    if (!steps.count(kArrest)) throw CaseMistake{{"nodes"}, "the case has no charge"};
    if (!has([](const auto& step) { return isEnd(step.second); })) throw CaseMistake{{"nodes"}, "the case has no end_case or end_city"};
    // Looks into "after" itself, not _earlier: the chapter has to wait for the arrest directly.
    if (!has([](const auto& step) { return isChapter(step.second) && step.second.after.count(kArrest); })) {
        refuse("graph", kArrest, "no chapter follows the arrest: one has to be triggered_by 777");
    }
    const int killer = steps.at(kArrest).with;
    const bool isOnWall = has([&](const auto& step) {
        // The arrest names the killer too, so it has to be left out, or it would vouch for itself.
        const bool bringsHim = step.first == killer || (step.second.with == killer && step.first != kArrest);
        return bringsHim && !_isBefore(kArrest, step.first);
    });
    if (!isOnWall) refuse("nodes", kArrest, std::to_string(killer) + " isn't on the wall: no talk before the arrest has this suspect_id");
}

// Else it could be examined before it is found.
void CaseStory::_checkFinds() const {
    for (const auto& [search, step] : steps) {
        for (const int found : step.finds) {
            // Finds that are no steps of their own have no order to keep.
            if (!steps.count(found) || _isBefore(search, found)) continue;
            const std::string here = std::to_string(search);
            refuse("graph", found, std::to_string(found) + " is found in " + here + ": put " + here + ", or what follows it, into its triggered_by");
        }
    }
}

// The arrest, chapters and the end divide the tasks into those before and those behind.
void CaseStory::_checkOrder() const {
    _checkTurn(kArrest);
    for (const auto& [id, step] : steps) {
        if (isChapter(step) || isEnd(step)) _checkTurn(id);
    }
}

// Each task and chapter has to be surely before this step or surely behind it. Where only one side
// is allowed, the message says which.
void CaseStory::_checkTurn(int turn) const {
    const Step& about = steps.at(turn);
    for (const auto& [id, step] : steps) {
        if (id == turn || !(isTask(step) || isChapter(step)) || _isBefore(id, turn)) continue;
        const std::string here = std::to_string(turn), other = std::to_string(id);
        // Nothing may be left for after the end, and chapters come in the order of their numbers:
        // with chapters 10 and 20, 10 has to be before 20.
        const bool isLate = isEnd(about) || (isChapter(about) && isChapter(step) && id < turn);
        if (isLate) refuse("graph", turn, here + " has to wait for " + other + ": put it, or what follows it, into triggered_by");
        if (_isBefore(turn, id)) continue;
        refuse("graph", turn, "which comes first, " + other + " or " + here + "? Put it, or what follows it, into triggered_by of the other");
    }
}

// The game knows only the newest talk with each suspect, and the newest search of each scene.
void CaseStory::_checkRivals() const {
    for (const auto& [id, step] : steps) {
        for (const auto& [other, rival] : steps) {
            // "other < id" takes each pair once. A "with" of 0 means there is nobody and nothing
            // to compete for, and the same type keeps the number of a suspect from being compared
            // with that of a scene.
            const bool isRival = other < id && step.with && step.with == rival.with && step.type == rival.type;
            if (!isRival || _isBefore(id, other) || _isBefore(other, id)) continue;
            refuse("graph", id,
                   std::to_string(other) + " and " + std::to_string(id) + " need " + std::to_string(step.with) +
                       " at the same time: put one, or what follows it, into triggered_by of the other");
        }
    }
}

// --- weights

void CaseStory::_checkWeights() const {
    std::map<int, int> sums;
    for (const auto& [id, step] : steps) {
        if (isTalk(step) && !step.weight) _checkLightTalk(id);
        if (isTask(step)) sums[_chapterOf(id)] += step.weight;
    }
    for (const auto& [id, step] : steps) {
        if (!isChapter(step)) continue;
        const std::string chapter = "chapter " + std::to_string(id);
        if (!sums[id]) refuse("nodes", id, chapter + " has no task: let one wait for it");
        if (sums[id] != step.weight) refuse("nodes", id, "the tasks of " + chapter + " weigh " + std::to_string(sums[id]));
    }
}

// After a talk without a weight the notebook opens at once. The curtain that ends a chapter, and pays for it, falls after a task with one.
void CaseStory::_checkLightTalk(int talk) const {
    const bool goesOn = std::any_of(steps.begin(), steps.end(), [&](const auto& later) {
        return isTask(later.second) && later.second.weight > 0 && _isBefore(talk, later.first) && _chapterOf(later.first) == _chapterOf(talk);
    });
    if (!goesOn) refuse("nodes", talk, "a chapter may end with this talk: it needs a weight");
}

// The last one that has begun.
int CaseStory::_chapterOf(int step) const {
    int last = 0;
    for (const int id : _earlier.at(step)) {
        if (isChapter(steps.at(id))) last = std::max(last, id);
    }
    return last;
}

// --- scenes and stars

void CaseStory::_checkScenes() const {
    std::set<int> searched;
    for (const auto& [id, step] : steps) {
        if (isSearch(step)) searched.insert(step.with);
    }
    const int stars = _countStars(searched);
    for (const auto& [id, neededStars] : scenes) {
        // A scene that waits for no stars opens only through a search.
        if (!neededStars && !searched.count(id)) refuse("nodes", id, "this scene never opens: it takes an investigate or needed_stars");
        if (neededStars > stars) refuse("nodes", id, "this scene never opens: the others bring " + std::to_string(stars) + " stars");
    }
    // 0 stands for no search: the costs of the whole case are summed.
    _checkStars(0);
    for (const auto& [id, step] : steps) {
        if (isSearch(step)) _checkStars(id);
    }
}

// Who has spent his stars on all that can come before a search must still reach it.
void CaseStory::_checkStars(int search) const {
    int cost = 0;
    std::set<int> searched;
    for (const auto& [id, step] : steps) {
        // Leaves out the search itself and what is surely behind it. All else may have been paid
        // for by then, so it counts: costs of 3 and 4 are too much for one scene with its 5 stars,
        // but not for two.
        if (id == search || _isBefore(search, id)) continue;
        cost += step.starCost;
        if (isSearch(step)) searched.insert(step.with);
    }
    const int stars = _countStars(searched);
    if (cost <= stars) return;
    const std::string sums = std::to_string(cost) + ", but the scenes bring " + std::to_string(stars);
    if (!search) throw CaseMistake{{"nodes"}, "all star_cost together are " + sums};
    refuse("nodes", search, "all star_cost that can come before this search are " + sums + " until then");
}

// Some scenes wait for the stars of others.
int CaseStory::_countStars(const std::set<int>& searched) const {
    int stars = 0;
    // Sorted, so one pass is enough: with 10 stars from searched scenes, one that waits for 10
    // makes it 15, and the next may wait for 15. Two scenes with the same need both count.
    std::multiset<int> waiting;
    for (const auto& [id, neededStars] : scenes) {
        if (neededStars) waiting.insert(neededStars);
        else if (searched.count(id)) stars += kStarsOfScene;
    }
    for (const int neededStars : waiting) {
        if (neededStars <= stars) stars += kStarsOfScene;
    }
    return stars;
}

}  // namespace packer
