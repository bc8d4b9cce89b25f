/*
 * Runs a laboratory analysis against the clock and finds the expert who does it. The constructor
 * splits the record's mode into analysis and expert, which chooseExpert later looks up.
 * startAnalysis stamps the start, updateAnalysis adds up the time until finishAnalysis sets
 * ResultReady, and markDone reports how long the result lay waiting. Of the running analysis save
 * adds just the start time, from which restore works out the state and the elapsed time, so it
 * goes on while the game is closed.
 */
#include "Case/SampleNode.h"

#include <algorithm>
#include <map>

#include "Case/Case.h"
#include "Case/CaseView.h"
#include "Case/CurrentCity.h"
#include "Case/Npc.h"
#include "Case/SuspectNode.h"
#include "Case/nodeRecord.h"
#include "Content/FlashVars.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utils.h"

namespace vorlane {

namespace {

struct Expert {
    const char *role, *analyses;
};
struct CityExperts {
    std::vector<Expert> experts;
    const char* others = "labChief";
};

const std::map<int, CityExperts> kExperts = {
    {3,
     {{{"fieldExpert", "bullet weapon"},
       {"geek", "dataBase fingerPrints shoePrint tyrePrint symbol"},
       {"profiler", "profiler"},
       {"historian", "historian"}}}},
    {4,
     {{{"fieldExpert", "weapon"},
       {"geek", "dataBase inventor"},
       {"profiler", "profiler shoePrint forgery"},
       {"historian", "historian symbol fingerPrints"}}}},
    {5,
     {{{"fieldExpert", "bullet weapon"},
       {"geek", "dataBase inventor forgery fingerPrints shoePrint tyrePrint symbol"},
       {"profiler", "profiler historian"},
       {"consultant", "astronomy"},
       {"investigator", "research"}},
      "labChiefBis"}},
    {6, {{{"geek", "dataBase inventor fingerPrints mechanic"}, {"historian", "bullet symbol forgery historian weapon"}, {"profiler", "profiler"}}}},
    {7, {{{"geek", "dataBase inventor fingerPrints"}, {"loreExpert", "symbol forgery profiler occult"}}}},
    {8, {{{"geek", "inventor dataBase forgery fingerPrints shoePrint tyrePrint symbol weapon bullet"}, {"policeChief", "historian profiler"}}}},
    {90, {{{"weaponExpert", "bullet weapon"}, {"geek", "dataBase fingerPrints shoePrint tyrePrint symbol"}, {"profiler", "profiler"}}}},
};
const CityExperts kOtherCities{{{"medic", "bullet weapon"}, {"geek", "dataBase fingerPrints shoePrint tyrePrint symbol"}, {"profiler", "profiler"}}};

// The first expert whose list has the analysis gets it, and what stands in no list goes to the
// city's "others". In city 4 a "symbol" is for the historian, while a "bullet" falls to the
// labChief. An autopsy skips the lists in every city.
std::string getRole(int cityId, const std::string& analysis) {
    if (analysis == "autopsy") return "medic";
    const auto city = kExperts.find(cityId);
    const CityExperts& here = city == kExperts.end() ? kOtherCities : city->second;
    const auto knows = [&](const Expert& expert) { return utils::contains(utils::split(expert.analyses, " "), analysis); };
    const auto expert = std::find_if(here.experts.begin(), here.experts.end(), knows);
    return expert == here.experts.end() ? here.others : expert->role;
}

bool isNumber(const std::string& text) { return !text.empty() && text.find_first_not_of("0123456789") == std::string::npos; }

}  // namespace

SampleNode::SampleNode(int caseId, int id, CCDictionary* record) : Node(caseId, id, record), _analysisTime(readInt(record, "analysis_time", 20)) {
    // A mode of "autopsy_12" gives the analysis "autopsy" and the expert "12". Without a second
    // part, chooseExpert goes by the role.
    const std::vector<std::string> mode = utils::split(utils::getStringForKey(record, "mode"), "_");
    if (!mode.empty()) _analysisKind = mode[0];
    if (mode.size() > 1) _expertName = mode[1];
    if (CurrentCity::getInstance()->isCurrentCaseElite()) _analysisTime *= FlashVars::getRuleInt("elite_lab_time_percent") / 100;
}

SampleNode::~SampleNode() = default;

void SampleNode::chooseExpert() {
    const CurrentCity* city = CurrentCity::getInstance();
    if (!isNumber(_expertName)) {
        _expert = city->getNpcByName(_expertName.empty() ? getRole(city->getCityId(), _analysisKind) : _expertName);
        return;
    }
    // A number is the id of an Npc or else of a suspect. Since _expert has to be an Npc, a suspect
    // is wrapped in one that has just the picture, and its id of -1 makes Npc::getResourcePath
    // look in the folder of the case.
    const int id = std::atoi(_expertName.c_str());
    _expert = city->getNpc(id);
    const SuspectNode* suspect = _expert ? nullptr : getCase()->getSuspectNodeById(id);
    if (!suspect) return;
    CCDictionary* record = CCDictionary::create();
    putText(record, "view_resource", suspect->getViewResource());
    _expert = Npc::create(-1, record);
}

// --- the analysis

void SampleNode::startAnalysis() {
    // A start time that is already set blocks a second start whatever the state, since a new stamp
    // would throw away the time already served.
    if (_state == NodeState::Done || _state == NodeState::Analysing || _state == NodeState::ResultReady || _startTime) return;
    _startTime = _lastUpdate = utils::currentTime();
    _state = NodeState::Analysing;
    start();
    getCase()->saveProgress();
}

void SampleNode::updateAnalysis() {
    if (_state != NodeState::Analysing) return;
    const int64_t now = utils::currentTime();
    // A clock set back adds nothing instead of taking time away. With 20 seconds to serve, 18
    // elapsed and 3 since the last update, the sum of 21 finishes the analysis.
    _elapsedTime += std::max<int64_t>(0, now - _lastUpdate);
    _lastUpdate = now;
    if (_elapsedTime >= _analysisTime) finishAnalysis(false);
}

void SampleNode::finishAnalysis(bool early) {
    if (_state != NodeState::Analysing) return;
    _lastUpdate = _elapsedTime = 0;
    if (early) {
        // Moving the start back makes the saved game agree that the time is over. Started at 1000
        // with 600 seconds to serve and ended at 1100, it is stored as 400, and restore finds 400
        // + 600 already past.
        _startTime -= _analysisTime;
        _finishedEarly = utils::currentTime() + 1;
    }
    _state = NodeState::ResultReady;
    getCase()->saveProgress();
}

void SampleNode::collectResult() {
    launchDialog(
        _endCinematics, [this] { onCompleted(); }, true);
}

std::string SampleNode::getInstantOfferId() const {
    const double hours = std::max<double>(static_cast<double>(_analysisTime - _elapsedTime), 0) / 3600;
    CCArray* offers = FlashVars::getArray("sc_instant_offers");
    CCDictionary* longest = nullptr;
    for (int i = 0; offers && i < offers->count(); ++i) {
        auto* offer = dynamic_cast<CCDictionary*>(offers->objectAtIndex(i));
        const float end = utils::getFloatForKey(offer, "end_time");
        // The start is exclusive and the end inclusive, so offers that adjoin don't both match:
        // 5400 seconds are 1.5 hours and take the offer from 1 to 2. When none fits, the one with
        // the latest end is returned.
        if (utils::getFloatForKey(offer, "start_time") < hours && hours <= end) return utils::getStringForKey(offer, "offer_id");
        if (!longest || end > utils::getFloatForKey(longest, "end_time")) longest = offer;
    }
    return utils::getStringForKey(longest, "offer_id");
}

// --- its end

void SampleNode::markDone() {
    // An early finish has moved _startTime back, so the sum would no longer give the moment at
    // which the result came.
    const int64_t ready = _finishedEarly ? _finishedEarly : _startTime + _analysisTime;
    _firstCompletion = true;
    Player::getInstance()->saveTogether([&] {
        TrophyManager::getInstance()->onSampleAnalysed(static_cast<int>(utils::currentTime() - ready));
        Node::markDone();
    });
}

void SampleNode::onCompleted() { CaseView::getInstance()->showCase(kLabTab, false); }

bool SampleNode::isTask() const { return _state != NodeState::Done && _state != NodeState::Analysing; }

// --- the saved game

bool SampleNode::restore(CCDictionary* record) {
    // The presence of this key marks an analysis that runs or waits to be collected, which is why
    // save removes it once the node is Done.
    if (!record->objectForKey("start_time")) return Node::restore(record);
    if (Player::getInstance()->isInTutorial()) return false;
    const int64_t now = utils::currentTime();
    _startTime = utils::parseLongForKey(record, "start_time");
    if (_startTime > now) {  // the clock was wrong
        _startTime = now;
        putLong(record, "start_time", now);
        Player::getInstance()->saveGameState();  // else it would begin anew with each start
    }
    // Started at 1000 with 600 seconds to serve, a load at 1300 resumes with 300 elapsed, and one
    // at 1700 finds the result ready.
    const bool ready = now >= _startTime + _analysisTime;
    _state = ready ? NodeState::ResultReady : NodeState::Analysing;
    _lastUpdate = ready ? 0 : now;
    _elapsedTime = ready ? 0 : now - _startTime;
    return false;
}

bool SampleNode::isSavable() const { return _state == NodeState::Done || _state == NodeState::Analysing || _state == NodeState::ResultReady; }

void SampleNode::save(CCDictionary* record) const {
    Node::save(record);
    if (_state == NodeState::Done) record->removeObjectForKey("start_time");
    else putLong(record, "start_time", _startTime);
}

}  // namespace vorlane
