#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Managers/SyncManager.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "vorlane.h"

namespace vorlane {

class ChapterNode;
class ChargeNode;
class DialogNode;
class EndCaseNode;
class EvidenceNode;
class Node;
class StageNode;
class SuspectNode;
class Teammate;

// One murder case of a city. Before the player enters it, it is only its record in the city file. Opened, it holds the graph of its
// steps, puts the saved progress into them, and answers what the screens of the case ask. Only the current case is ever open.
class Case : public CCObject, public SyncManagerDelegate {
public:
    enum Status { Available, Closed, ComingSoon };
    static Status parseStatus(const std::string& text);
    struct Date {
        int day = 0, month = 0, year = 0;
    };

    static Case* create(int caseId, CCDictionary* record, int districtId);
    ~Case() override;

    // --- the record
    int getId() const { return _id; }
    int getCaseNumber() const { return _caseNumber; }  // shown to the player
    std::string getName() const { return getNameForId(_id); }
    static std::string getNameForId(int caseId);
    int getDistrictId() const { return _districtId; }
    int getTotalStars() const { return _totalStars; }
    Status getStatus() const { return _status; }
    const Date& getReleaseDate() const { return _releaseDate; }
    bool isEndCity() const { return _endCity; }  // the last one of its city
    bool hasReports() const { return _hasReports; }

    // --- opening and closing. Opening shows the case's first screen.
    bool open(bool withEliteScreen);  // false when its file can't be read
    void start(bool withEliteScreen);
    void close(bool skipSave);
    void giveUpDamaged();  // closes it, and tells the player that one of its files can't be read
    void saveProgress();
    // Solved: the next case or city begins. Not after an older case, whose end must not take the player away from the present one.
    struct Ending {
        int caseToReveal = -1;  // on the map
        bool newCity = false;
    };
    Ending finish();
    bool isOpened() const { return _opened; }
    bool isRestoring() const { return _restoring; }
    void playStage(StageNode* stage, Teammate* partner);
    // Asks for the teammates' scores again when some are missing.
    void ensureScores();
    void onSyncFinished(bool allOk, const std::unordered_set<std::string>& methods) override;

    // --- nodes; null when there is none
    CCDictionary* getNodes() const { return _nodes; }  // by id
    Node* getNodeById(int id) const;
    StageNode* getStageNodeById(int id) const;
    ChapterNode* getChapterNodeById(int id) const;
    SuspectNode* getSuspectNodeById(int id) const;
    DialogNode* getDialogNodeById(int id) const;
    EvidenceNode* getEvidenceNodeById(int id) const;
    Node* getAttributeNodeById(int id) const;
    // In the order of the file.
    CCArray* getClueNodes() const { return _clues; }
    CCArray* getSampleNodes() const { return _samples; }
    CCArray* getSuspectNodes() const { return _suspects; }
    ChargeNode* getChargeNode() const { return _chargeNode; }
    EndCaseNode* getEndCaseNode() const { return _endCaseNode; }
    EndCaseNode* getEndCityNode() const { return _endCityNode; }
    EvidenceNode* getVictim() const;
    EvidenceNode* getMurderWeapon() const;
    SuspectNode* getKiller() const;
    bool isMurderWeapon(Node* node) const;
    bool isKiller(int suspectId) const;
    void addAccusedSuspect(int suspectId);
    int getPartnerId() const;

    // --- open nodes, and those that the case screen presents as new
    CCArray* getOpenNodes() const { return _openNodes; }
    bool isOpenNode(int id) const;
    void addOpenNode(Node* node);
    void removeOpenNode(Node* node);
    CCArray* getNewNodes() const { return _newNodes; }
    void setNewNodes(CCArray* nodes);
    bool isNewNode(int id) const;
    bool unlockChildren(Node* done);  // true when a node unlocked
    bool hasAffordableTask() const;

    // --- chapters
    ChapterNode* getCurrentChapter() const;                  // the highest one done
    float getCurrentChapterProgress(int weight = -1) const;  // 0 to 1; of a given weight, or of what is done
    void setCurrentChapter(ChapterNode* chapter);
    ChapterNode* getChargeChapter() const { return _chargeChapter; }  // follows the accusation
    ChapterNode* getChapterBeforeCharge() const { return _chapterBeforeCharge; }
    bool isInChargeChapter() const;

    // --- scenes
    CCDictionary* getStagePreset(int id) const;
    int getNumberOfStages() const;
    bool isStageInvestigated(StageNode* stage) const;
    bool isStagePlayed(StageNode* stage) const;
    CCArray* collectStarUnlockedStages();  // those that opened since the last call; null when none can

    // --- progress
    bool isStarted() const;
    bool isElite() const;
    bool isReplayed() const;
    bool canBeReplayed() const;  // in elite and collection mode
    bool isSolvedOnce() const;
    bool isNextCaseWaiting() const;
    bool isEndCaseDone() const;
    bool isEndCityDone() const;
    bool hasAllStars() const;
    bool isFinishedWithAllStars() const;
    bool hasMedal(int level, bool eliteShift = false) const;
    void startElite();
    void restartElite();
    void recordNode(int id);  // once; saves
    void compactAfterCharge();
    void compactAfterEnd();

    // --- what the announcements have told the player about the killer
    const std::vector<Node*>& getUnlockedNodes() const { return _unlockedNodes; }  // evidence
    const std::vector<Node*>& getUpdatedNodes() const { return _updatedNodes; }    // attributes
    void addUnlockedNode(Node* node);                                              // once
    void addUpdatedNode(Node* node);                                               // once

    // Done, but not all that follows it has been shown. The saved game keeps it, so that no end of the program loses a part of the story.
    Node* getUntoldNode() const;
    void setUntoldNode(int id);   // -1: none
    int getHeardDialogs() const;  // of those that follow it; 0 without one
    void setHeardDialogs(int count);

    // --- notes between the nodes and the case screen
    bool announce = false;                   // open the notebook: something was completed
    bool chargeAnnouncementPending = false;  // the accusation has just opened
    int lastPlayedStage = -1;

private:
    Case(int caseId, CCDictionary* record, int districtId);

    void _askForScores();  // of the teammates
    void _clearGraph();
    bool _readFile();
    void _readNodes(CCDictionary* nodes);
    void _sortIn(Node* node);
    void _readGraph(CCDictionary* graph);
    void _findChargeChapter();
    CCArray* _getRecords() const;  // of the saved game
    CCDictionary* _getRecordsById() const;
    void _restoreProgress();
    void _markDoneWithAncestors(Node* last, CCDictionary* records) const;
    void _restoreNodes(CCDictionary* records);
    void _restoreOpened();
    void _writeRecords();
    void _dropRecords(const std::function<bool(const Node*)>& isCovered);
    void _prepareStages();
    void _ensureStarsForEnd();

    int _id, _caseNumber, _districtId, _totalStars;
    Status _status;
    Date _releaseDate;
    bool _endCity, _hasReports;
    std::string _source;

    bool _opened = false, _progressed = false, _restoring = false;
    int64_t _game = 0;  // in which it was opened, by its time of creation
    int _startId = -1, _partnerId = -1;
    RefPtr<CCDictionary> _nodes;         // by id
    RefPtr<CCDictionary> _stagePresets;  // by id
    RefPtr<CCArray> _openNodes, _newNodes;
    RefPtr<CCArray> _chapters, _clues, _samples, _suspects, _investigations, _starGatedStages;
    // nodes of the graph; the latest chapter is the last one opened
    ChargeNode* _chargeNode = nullptr;
    EndCaseNode *_endCaseNode = nullptr, *_endCityNode = nullptr;
    ChapterNode *_latestChapter = nullptr, *_chargeChapter = nullptr, *_chapterBeforeCharge = nullptr;
    std::vector<Node*> _unlockedNodes, _updatedNodes;
};

}  // namespace vorlane
