/*
 * Runs a case without its screens, so that a test can work through the tasks of a graph and read
 * what the case asked of its view. A test gives its own graph or takes the shipped content, opens
 * the case and performs tasks by id. CaseLog takes the place of the view and turns the calls into
 * one line of text, which take() hands over. CaseTest stores the id of the case and finds its
 * nodes through CurrentCity, so a case has to be opened before its nodes are asked for.
 */
#pragma once

#include <set>

#include "Case/Case.h"
#include "Case/CaseView.h"
#include "Case/ChapterNode.h"
#include "Case/ChargeNode.h"
#include "Case/ClueNode.h"
#include "Case/CurrentCity.h"
#include "Case/DialogNode.h"
#include "Case/DialogScreenDelegate.h"
#include "Case/SampleNode.h"
#include "Case/StageNode.h"
#include "Case/SuspectNode.h"
#include "Managers/Rewards/RewardItemData.h"
#include "World/WidgetTest.h"
#include "support/installDownload.h"

// Notes where a case leads. Dialogs end at once, but for one that is held up, and the case screen does no more than save.
class CaseLog : public vorlane::CaseView {
public:
    CaseLog() { listen(); }
    ~CaseLog() override { setInstance(_replaced); }
    void listen() {
        // Without this return a second call would note the log as its own predecessor, and the
        // destructor would then leave a destroyed object as the instance.
        if (getInstance() == this) return;
        _replaced = getInstance();
        setInstance(this);
    }

    void showCase(vorlane::CaseTab tab, bool skipSave) override {
        add("tab " + std::to_string(tab));
        if (!skipSave) vorlane::CurrentCity::getInstance()->getCurrentCase()->saveProgress();
    }
    void playDialog(vorlane::DialogNode* dialog, vorlane::DialogScreenDelegate* delegate, bool isHeard) override {
        add((isHeard ? "end of dialog " : "dialog ") + std::to_string(dialog->getId()));
        // The entry is added before the delegate is told, so whatever the delegate sets off is
        // logged behind it.
        if (dialog->getId() != heldDialog) delegate->onDialogFinished();
    }
    void prepareStage(vorlane::StageNode* stage) override { add("stage " + std::to_string(stage->getId())); }
    void playStage(vorlane::StageNode*, vorlane::Teammate*) override {}
    bool playMinigame(vorlane::ClueNode* clue) override {
        add(clue->getKind());
        return true;
    }
    void leaveCase() override {
        add("map");
        vorlane::CurrentCity::getInstance()->getCurrentCase()->close(false);
    }
    void showUnlockPopups(const std::vector<int>& nodeIds, const std::vector<vorlane::RewardItemData>& rewards, Continuation continuation) override {
        for (const int id : nodeIds) add("popup " + std::to_string(id));
        for (const vorlane::RewardItemData& reward : rewards) add(reward.type);
        if (!rewards.empty()) vorlane::Player::getInstance()->saveGameState();
        // Runs even when both lists are empty, so a caller that hangs its next step on it is not
        // left waiting.
        continuation();
    }
    void showPlayerNamePopups(Continuation continuation) override { continuation(); }
    void announceCase(bool) override {}
    void announceChapter(vorlane::ChapterNode* chapter) override { add("chapter " + std::to_string(chapter->getId())); }
    void announceProgress(vorlane::Node*) override { add("progress"); }
    void refreshStars() override {}
    void refreshRanks(bool) override {}
    void reportDamagedCase() override { add("damaged"); }

    int heldDialog = 0;
    // Empties the log as it is read, so a test can drop the entries of its preparations and then
    // see only what one step adds.
    std::string take() { return std::exchange(_log, ""); }

private:
    void add(const std::string& entry) { _log += (_log.empty() ? "" : ", ") + entry; }
    std::string _log;
    CaseView* _replaced = nullptr;
};

// A city with one case, whose graph the test gives.
class CaseTest : public WidgetTest {
protected:
    CaseTest() {
        setRules(
            R"({"start_stage_cost": 20, "all_stars_start_stage_cost": 10, "elite_lab_time_percent": 100, "presets": {"0": [10, 10, 10, 10, 10]}})");
    }

    // The "src" of the city file names the graph's file: for id 2 it is city_1/case_2/C.json. The
    // id must be one that getCityIdOfCase puts in city 1, or reopen() loads another city.
    void openCase(int id, const std::string& graph) {
        const std::string name = std::to_string(id);
        download("city_1.json", R"({"districts": {"1": {"district_id": 1, "cases": {")" + name +
                                    R"(": {"case_number": 1, "src": "C", "status": "available"}}}},
            "npcs": {"2": {"assignment": "medic"}, "3": {"assignment": "labChief"}, "4": {"assignment": "geek"}}})");
        download("city_1/case_" + name + "/C.json", graph);
        openCase(id);
    }
    void openCase(int id) {
        _id = id;
        reopen();
    }
    // As after an end of the program.
    void reopen() {
        restart();
        // The city has to be loaded before current() is used, which takes the case from it.
        vorlane::CurrentCity::getInstance()->loadCity(vorlane::CurrentCity::getCityIdOfCase(_id));
        current().open(false);
    }
    // The cases that players get, all of them downloaded.
    void useShippedContent() {
        leaveTutorial();
        vorlane::FileUtils::removeDirectory(vorlane::FileUtils::getContentUpdatePath());
        installDownload("");
        vorlane::FlashVars::loadRules();
    }
    void leaveTutorial() {
        player().setTutorialMode(0);
        // Saved at once, because openCase() restarts the game before the case is played.
        player().saveGameState();
    }

    // Looks the case up on each call, so it also finds the one that reopen() has loaded anew.
    vorlane::Case& current() { return *vorlane::CurrentCity::getInstance()->getCase(_id); }
    template <class Kind = vorlane::Node>
    Kind& node(int id) {
        // The cast is to a reference, so a node of another kind throws std::bad_cast instead of
        // giving null.
        return dynamic_cast<Kind&>(*current().getNodeById(id));
    }
    std::string getOpenTasks() {
        // The set puts the ids in numeric order: 1001, 402 and 401 become "401 402 1001". Without
        // open tasks the text is empty.
        std::set<int> ids;
        for (auto* each : current().getOpenNodes()->as<vorlane::Node>()) {
            if (each->isTask()) ids.insert(each->getId());
        }
        std::string text;
        for (const int id : ids) text += (text.empty() ? "" : " ") + std::to_string(id);
        return text;
    }

    // What the screens of each kind of task do with it.
    void perform(int id) {
        vorlane::Node& task = node(id);
        if (auto* sample = dynamic_cast<vorlane::SampleNode*>(&task)) {
            sample->startAnalysis();
            // Moves the clock by just the time the analysis takes, so that updateAnalysis() finds
            // it over and complete() can follow.
            now += sample->getAnalysisTime();
            sample->updateAnalysis();
            return sample->complete();
        }
        // A dialog is not started by itself but by talking to its first suspect, whose id must
        // belong to a SuspectNode.
        if (auto* dialog = dynamic_cast<vorlane::DialogNode*>(&task)) return node<vorlane::SuspectNode>(dialog->getFirstSuspectId()).talk(false);
        if (&task == current().getChargeNode()) return task.complete();
        task.start();
        // Stages and clues end on a screen, which is skipped here, so they are completed by hand.
        // For the other kinds that get this far, start() is the whole task.
        const bool played = dynamic_cast<vorlane::StageNode*>(&task) || dynamic_cast<vorlane::ClueNode*>(&task);
        if (played) task.complete();
    }

    CaseLog log;

private:
    int _id = 1;
};
