#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Case/NodeKind.h"
#include "Managers/Rewards/RewardItemData.h"
#include "cocos2d/base/CCArray.h"
#include "vorlane.h"

namespace vorlane {

class Case;
class TheaterApp;

// The numbers are those of the saved games and of the case files.
enum class NodeState {
    Open = 0,
    Done = 1,
    NotEnoughStars = 2,  // a scene that waits for stars
    Locked = 3,
    EnoughStars = 4,  // the same scene, now open
    Analysing = 5,    // a sample
    ResultReady = 6,  // a sample
};

// One step of a case: a scene, a clue, a talk, a chapter, an end. It unlocks when all nodes that trigger it are done. This base is
// also the kind of nodes without a behaviour of their own. Owned by the open case, which all nodes belong to.
class Node : public CCObject {
public:
    using Continuation = std::function<void()>;

    Node(int caseId, int id, CCDictionary* record);
    ~Node() override;

    // --- the record
    int getCaseId() const { return _caseId; }
    Case* getCase() const;
    int getId() const { return _id; }
    NodeKind getKind() const { return _kind; }
    virtual int getStageId() const { return 0; }
    virtual std::string getName() const { return _name; }  // a text key
    virtual std::string getViewResource() const { return _viewResource; }
    virtual std::string getAppResource() const { return _appResource; }
    virtual std::string getInfo() const { return _info; }  // a text key
    int getWeight() const { return _weight; }              // its share of the chapter
    virtual int getStarCost() const { return _starCost; }  // in stars; scenes also have a getStartCost(), in energy
    const std::vector<int>& getEndCinematics() const { return _endCinematics; }
    const std::vector<int>& getOnUnlockedCinematics() const { return _onUnlockedCinematics; }
    std::vector<int> getPopupNodes() const;  // announced after it, if they are known by then
    const std::vector<RewardItemData>& getRewards() const { return _rewards; }

    // --- the graph
    void addTrigger(Node* trigger);  // both ways, once
    CCArray* getTriggers() const { return _triggers; }
    CCArray* getChildren() const { return _children; }
    void clearLinks();             // nodes hold each other, also through the dialogs that they play
    bool tryUnlockBy(Node* done);  // one of its triggers

    // --- what it does, from opening to its end
    virtual NodeState getState() const { return _state; }
    virtual void setState(NodeState state);
    virtual void unlock();  // takes its place in the order, and becomes open
    virtual void start();   // its first dialogs, then launch()
    virtual void launch();  // its action
    void complete() { markDone(), showEnd(); }
    virtual void markDone();       // opens what follows in the graph, and saves it, before the player sees anything of it
    void showEnd();                // its last dialogs, then onCompleted()
    void resumeEnd();              // after a restart: the game ended before the player had seen all of it
    virtual void prepareEnd() {}   // of the case, when its last task is done
    virtual void onCompleted() {}  // after the last dialogs: where the game goes on
    virtual bool isTask() const { return true; }
    bool isFirstStart() const { return _firstStart; }
    void setFirstStart(bool first) { _firstStart = first; }
    // The place in the order in which nodes of its kind were found; -1 before.
    int getOrder() const { return _order; }
    virtual void assignOrder() {}
    virtual void flagAnnounce();

    // --- dialogs and popups around it
    virtual bool shouldPlayCinematics(const std::vector<int>& dialogs) const;
    void launchDialog(const std::vector<int>& dialogs, Continuation continuation, bool skipUnlockPopups = false);
    virtual void addEndCinematicsOf(Node* unlocked);
    virtual bool hasUnlockPopups() const { return !getPopupNodes().empty(); }
    virtual void showUnlockPopups(Continuation continuation);

    // --- its record in the saved game
    virtual bool restore(CCDictionary* record);  // true when it unlocked others
    virtual bool isSavable() const { return _state == NodeState::Done; }
    virtual void save(CCDictionary* record) const;
    void saveInto(CCArray* records) const;
    virtual bool allowDropRecord();  // from now on a later node's record stands for it

    static bool compareById(const Node* a, const Node* b) { return a->_id < b->_id; }
    static bool compareByOrder(const Node* a, const Node* b) { return a->_order < b->_order; }

protected:
    int _getStarCostForGroup(CCDictionary* variants) const;  // "star_cost_variants" of some kinds
    int _getNextOrder(CCArray* nodesOfKind) const;
    void _tellStartAtEnd();  // for what is done with a touch: its first dialogs only tell of it

    NodeState _state = NodeState::Locked;
    int _order = -1;
    bool _firstCompletion = false;
    std::vector<int> _endCinematics;

private:
    void _checkEndNode();
    void _onEndTold();

    int _caseId, _id, _weight, _starCost;
    NodeKind _kind;
    std::string _name, _info, _viewResource, _appResource;
    std::vector<int> _startCinematics, _onUnlockedCinematics, _popupNodes;
    std::vector<RewardItemData> _rewards;

    RefPtr<CCArray> _triggers, _children;
    RefPtr<TheaterApp> _theater;  // while its dialogs play
    bool _firstStart = false;
    bool _unsaved = false;
    bool _showsProgress = false;  // a progress screen follows it
};

}  // namespace vorlane
