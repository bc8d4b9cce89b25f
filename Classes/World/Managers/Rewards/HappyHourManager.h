#pragma once

#include <map>
#include <string>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

// What one kind of happy hour gives.
struct HappyHourInfo {
    std::string kind;  // "xp_earned", "coins_earned", "star_points_earned", "energy_cost", "booster_hint", "booster_combo"
    int value = -1;
    std::string theme{};   // name of its colour
    std::string target{};  // for which cases: "current_case", "solved_cases", "all_crime_scenes"
    int textNumber = 0;

    bool isValid() const;
    bool isFreeEnergy() const { return kind == "energy_cost" && value == 0; }
    bool isForBoosters() const { return kind.rfind("booster_", 0) == 0; }
    bool isEndless() const { return value == 0; }  // energy, or a booster
    ccColor3B getThemeColor() const;               // white without a known theme
    std::string getTitle() const;
    std::string getDescription() const;
    CCNode* createIcon() const;  // with its value; while its art is retained
};

// Timed bonuses: scenes that earn more or cost less for a while. The server says when.
class HappyHourManager {
public:
    static HappyHourManager* getInstance();

    void loadEvents();                 // from the rules
    void loadState();                  // the schedule as last sent
    void reset();                      // nothing runs any more
    void setState(CCArray* schedule);  // from the server: {"id", "start_time", "end_time"}

    bool startIfDue();           // true when one begins now; not while the player would get nothing out of it
    void update(float seconds);  // that have gone by
    // A scene begins: what runs now counts until clearCache(), even when its time is over meanwhile.
    void refreshCurrent(int id) { _cachedId = id; }
    void clearCache() { _cachedId = -1; }
    int getCurrentEventId() const { return _runningId; }  // -1: none

    const HappyHourInfo* getRunning() const;                    // or null
    const HappyHourInfo* getAnnounced() const;                  // the same while there is a case that it applies to
    const HappyHourInfo* getActiveHappyHour(int caseId) const;  // the same when it applies to this one
    float getSecondsLeft() const { return _secondsLeft; }       // -1: none runs

    // Loaded for the first user, dropped with the last one.
    void retainArt();
    void releaseArt();

private:
    HappyHourManager() = default;
    CCDictionary* _findNext(int64_t now) const;

    std::map<int, HappyHourInfo> _events;  // by id
    RefPtr<CCArray> _schedule = CCArray::create();
    int _runningId = -1, _cachedId = -1;
    int64_t _end = 0;  // of the one that runs, by the clock
    float _secondsLeft = -1;
};

}  // namespace vorlane
