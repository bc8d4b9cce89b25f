/*
 * Plays whole cases through their graph of nodes and checks what becomes open, what is shown and
 * what is saved. A case is given as text; openCase loads it, perform does one task, log collects
 * what the game showed and getOpenTasks names what can be done next. Reopening the case stands for
 * a new start of the game, and a held dialog for a game that was killed while the dialog was on
 * screen. The last tests do the same with the shipped cases and compare the goals of the trophies
 * with what these cases offer.
 */
#include "World/Case/CaseTest.h"

#include <map>

#include "Case/Npc.h"
#include "Case/stageIds.h"
#include "Managers/Rewards/Trophy.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Managers/Social/FriendManager.h"

using namespace vorlane;

namespace {

// The ways in which the nodes of a case hang together, without what only its screens read.
const char* const kFirstCase = R"({"start": 1, "partner": 1, "nodes": {
  "1": {"type": "chapter", "weight_sum": 5, "start_cinematic": [80101]},
  "2": {"type": "chapter", "weight_sum": 1, "star_cost": 1},
  "1011": {"type": "stage", "preset": 0}, "1012": {"type": "stage", "preset": 0},
  "1001": {"type": "investigate", "stage": 1011, "weight": 1, "end_cinematic": [80102]},
  "1002": {"type": "investigate", "stage": 1012, "weight": 1},
  "401": {"type": "sample", "mode": "autopsy", "analysis_time": 5, "weight": 1},
  "302": {"type": "clue", "mode": "restore_1_0", "weight": 1, "examine_result": 503},
  "501": {"type": "evidence"}, "502": {"type": "evidence"}, "503": {"type": "evidence", "view_resource": "whole.jpg"}, "504": {"type": "evidence"},
  "601": {"type": "suspect", "attributes": [901]}, "602": {"type": "suspect", "attributes": [901]}, "901": {"type": "attribute"},
  "777": {"type": "charge", "killer": 602, "victim": 501, "weapon": 502, "evidence": [503, 504], "weight": 1, "on_unlocked_cinematic": [80102]},
  "999": {"type": "unlock_case_two"}, "9999": {"type": "end_case"},
  "80107": {"type": "dialog", "suspect_id": 601, "weight": 1},
  "80101": {"type": "dialog"}, "80102": {"type": "dialog"}},
 "graph": {"1001": {"triggered_by": [1]}, "401": {"triggered_by": [1001]}, "501": {"triggered_by": [1001]}, "502": {"triggered_by": [1001]},
  "601": {"triggered_by": [1001]}, "1002": {"triggered_by": [401]}, "504": {"triggered_by": [401]}, "901": {"triggered_by": [401]},
  "302": {"triggered_by": [1002]}, "602": {"triggered_by": [1002]}, "503": {"triggered_by": [302]}, "777": {"triggered_by": [302]},
  "2": {"triggered_by": [777]}, "999": {"triggered_by": [777]}, "80107": {"triggered_by": [2]}, "9999": {"triggered_by": [80107]}}})";

// Seven tasks of weight 1 make up chapter 1. The charge 777 waits for two nodes, the sample 401
// and the talk 80211, and scene 1013 hangs on stars instead of the graph.
const char* const kSecondCase = R"({"start": 1, "partner": 1, "nodes": {
  "1": {"type": "chapter", "weight_sum": 7, "start_cinematic": [80201]}, "2": {"type": "chapter", "weight_sum": 1, "star_cost": 1},
  "1011": {"type": "stage", "preset": 0}, "1012": {"type": "stage", "preset": 0}, "1013": {"type": "stage", "preset": 0, "needed_stars": 2},
  "1001": {"type": "investigate", "stage": 1011, "weight": 1}, "1002": {"type": "investigate", "stage": 1012, "weight": 1},
  "401": {"type": "sample", "mode": "dataBase", "analysis_time": 60, "weight": 1}, "301": {"type": "clue", "mode": "restore_1_0", "weight": 1},
  "501": {"type": "evidence"}, "502": {"type": "evidence"}, "503": {"type": "evidence"}, "504": {"type": "evidence"},
  "601": {"type": "suspect"}, "602": {"type": "suspect"},
  "80210": {"type": "dialog", "suspect_id": 601, "weight": 1, "show_popup": [1002]}, "80211": {"type": "dialog", "suspect_id": 602, "weight": 1},
  "80212": {"type": "dialog", "suspect_id": 602, "weight": 1}, "80201": {"type": "dialog"},
  "777": {"type": "charge", "killer": 601, "victim": 501, "weapon": 502, "evidence": [503, 504], "weight": 1, "start_cinematic": [80201]},
  "9999": {"type": "end_case"}},
 "graph": {"1001": {"triggered_by": [1]}, "401": {"triggered_by": [1001]}, "301": {"triggered_by": [1001]}, "501": {"triggered_by": [1001]},
  "502": {"triggered_by": [1001]}, "504": {"triggered_by": [301]}, "80210": {"triggered_by": [301]}, "1002": {"triggered_by": [80210]},
  "503": {"triggered_by": [1002]}, "80211": {"triggered_by": [1002]}, "777": {"triggered_by": [401, 80211]}, "2": {"triggered_by": [777]},
  "80212": {"triggered_by": [2]}, "9999": {"triggered_by": [80212]}}})";

// One task, the log it must produce, the ids open afterwards, in rising order with spaces between,
// and the share of the chapter's weight that is done.
struct Step {
    int task;
    std::string leadsTo, thenOpen;
    float progress;  // of the chapter
};

class CaseGraphTest : public CaseTest {
protected:
    // Those of a city that can be played.
    std::vector<int> loadCases(int cityId) {
        CurrentCity* city = CurrentCity::getInstance();
        city->loadCity(cityId);
        std::vector<int> ids;
        for (auto* key : city->getCity().getCases()->allKeys()->as<CCInteger>()) {
            // Cases with another status are left out, so the result can be empty.
            if (city->getCase(key->getValue())->getStatus() == Case::Available) ids.push_back(key->getValue());
        }
        return ids;
    }

    // After each step the case is opened anew, and must be where it was.
    void play(const std::vector<Step>& steps) {
        for (const Step& step : steps) {
            SCOPED_TRACE("task " + std::to_string(step.task));
            // Drops what the last reopening wrote, so that only this task's entries are compared.
            log.take();
            perform(step.task);
            EXPECT_EQ(log.take(), step.leadsTo);
            // Tasks that lead to the map, such as 999, close the case, and its state can only be
            // read when it is open.
            if (!current().isOpened()) current().open(false);
            // The first pass checks the state just played and the second the one restored from the
            // save. The last reopening makes the next step start from restored state as well.
            for (int pass = 0; pass < 2; ++pass) {
                EXPECT_EQ(getOpenTasks(), step.thenOpen) << "pass " << pass;
                EXPECT_FLOAT_EQ(current().getCurrentChapterProgress(), step.progress) << "pass " << pass;
                reopen();
            }
        }
    }
};

}  // namespace

TEST_F(CaseGraphTest, TheFirstCaseLeadsFromTheTutorialToTheSecondOne) {
    openCase(1, kFirstCase);
    // In the tutorial the opening leads straight into the first scene, without the chapter's
    // title.
    EXPECT_EQ(log.take(), "dialog 80101, stage 1001");
    EXPECT_EQ(getOpenTasks(), "1001");

    // Five tasks of weight 1 in a chapter of 5 give a fifth each. The dialog 80102 after task 302
    // belongs to the charge, which tells it on being unlocked.
    play({{1001, "stage 1001, dialog 80102, progress, tab 0", "401", 0.2f},
          {401, "progress, tab 2", "1002", 0.4f},
          {1002, "stage 1002, progress, tab 0", "302", 0.6f},
          {302, "restore, dialog 80102, progress, tab 1", "777", 0.8f},
          {777, "progress, tab 3", "2 999", 1}});
    // Solving the case does not end the tutorial; only node 999, which opens the second case,
    // does.
    EXPECT_TRUE(player().isInTutorial());
    play({{999, "map", "2", 1}});
    EXPECT_FALSE(player().isInTutorial());
    // Chapter 2 counts from zero again, and its one talk fills it. No task is left, since the end
    // of this case completes itself.
    play({{2, "chapter 2, tab 0", "80107", 0}, {80107, "dialog 80107, progress, tab 3", "", 1}});
    EXPECT_TRUE(current().isEndCaseDone());
}

TEST_F(CaseGraphTest, TheSecondCaseIsPlayedToItsEnd) {
    leaveTutorial();
    openCase(2, kSecondCase);
    EXPECT_EQ(log.take(), "dialog 80201, chapter 1, tab 0");
    EXPECT_EQ(getOpenTasks(), "1001");

    const float task = 1 / 7.f;
    // The sample 401 is left lying until all else is done, which shows that the charge opens only
    // when both nodes it waits for are complete.
    play({{1001, "stage 1001, progress, tab 0", "301 401", task},
          {301, "restore, progress, tab 1", "401 80210", task * 2},
          {80210, "dialog 80210, popup 1002, progress, tab 3", "401 1002", task * 3},
          {1002, "stage 1002, progress, tab 0", "401 80211", task * 4},
          {80211, "dialog 80211, progress, tab 3", "401", task * 5},
          {401, "progress, tab 2", "777", task * 6},
          {777, "dialog 80201, progress, tab 3", "2", 1},
          {2, "chapter 2, tab 0", "80212", 0},
          {80212, "dialog 80212, progress, tab 3", "9999", 1},
          {9999, "map", "", 1}});
    EXPECT_TRUE(current().isEndCaseDone());
    EXPECT_EQ(TrophyManager::getInstance()->getProgress(TrophyManager::kEvidence), 2);  // neither victim nor weapon, and once each
}

TEST_F(CaseGraphTest, AWrongArrestIsRememberedUntilTheRightOne) {
    leaveTutorial();
    openCase(1, kFirstCase);
    for (const int task : {1001, 401, 1002, 302}) perform(task);
    // The charge has just become open and its announcement is still due; after reopening it is
    // not.
    EXPECT_TRUE(current().chargeAnnouncementPending);

    // The killer is 602, so accusing 601 is a wrong arrest: the charge stays open, and 601 stays
    // accused after reopening.
    current().addAccusedSuspect(601);
    current().saveProgress();
    reopen();
    EXPECT_EQ(getOpenTasks(), "777");
    EXPECT_FALSE(current().chargeAnnouncementPending);
    EXPECT_TRUE(node<SuspectNode>(601).isAccused());
    EXPECT_FALSE(node<SuspectNode>(602).isAccused());

    perform(777);
    // The right arrest marks the killer, and the note of the wrong one leaves the game state.
    EXPECT_TRUE(node<SuspectNode>(602).isAccused());
    // One record stands for all that led to it.
    EXPECT_EQ(toText(player().getGameState()).find("already_accused"), std::string::npos);
    EXPECT_EQ(player().getCaseStages(1)->count(), 1);
    EXPECT_TRUE(player().getStageRecord(1, 777));
}

TEST_F(CaseGraphTest, TheEndOutlivesAKillDuringItsLastDialog) {
    // Replacing zero characters inserts, so the talk 80107, the only node with a suspect_id, gets
    // a closing dialog.
    openCase(1, std::string(kFirstCase).replace(std::string(kFirstCase).find("\"suspect_id\""), 0, "\"end_cinematic\": [80102], "));
    for (const int task : {1001, 401, 1002, 302, 777, 2}) perform(task);
    log.heldDialog = 80102;
    perform(80107);
    // The state is saved while the closing dialog is still held, as it would be at the kill.
    player().saveGameState();
    log.heldDialog = 0;
    EXPECT_FALSE(current().isOpenNode(kEndCaseNode));  // it comes by itself
    reopen();
    ASSERT_TRUE(current().isEndCaseDone());
}

TEST_F(CaseGraphTest, WhatFollowsATaskIsToldAfterAKill) {
    openCase(1, kFirstCase);
    log.heldDialog = 80102;
    perform(1001);
    // The scene is named twice: once as the opening led into it, once as the task was performed.
    // No progress follows, because the dialog has not ended.
    EXPECT_EQ(log.take(), "dialog 80101, stage 1001, stage 1001, dialog 80102");
    log.heldDialog = 0;
    // The first start makes up for the dialog and the progress, and the second finds nothing left
    // to tell.
    for (const char* told : {"dialog 80102, progress, tab 0", "tab 0"}) {
        reopen();
        EXPECT_EQ(getOpenTasks(), "401");
        EXPECT_EQ(log.take(), told);
    }
}

TEST_F(CaseGraphTest, TheOpeningOfACaseIsToldOnce) {
    leaveTutorial();
    log.heldDialog = 80201;
    openCase(2, kSecondCase);
    log.take();
    log.heldDialog = 0;
    // The same rule holds for the opening: the interrupted dialog and the chapter title come once,
    // then only the tab.
    for (const char* told : {"dialog 80201, chapter 1, tab 0", "tab 0"}) {
        reopen();
        EXPECT_EQ(log.take(), told);
    }
}

TEST_F(CaseGraphTest, WhatWasHeardBeforeAKillIsNotToldAgain) {
    leaveTutorial();
    openCase(2, R"({"start": 1, "nodes": {"1": {"type": "chapter"}, "401": {"type": "sample", "weight": 1, "end_cinematic": [80201, 80202]},
      "80201": {"type": "dialog"}, "80202": {"type": "dialog"}}, "graph": {"401": {"triggered_by": [1]}}})");
    log.take();
    log.heldDialog = 80202;
    perform(401);
    // The first dialog was heard to its end and the second was cut off.
    EXPECT_EQ(log.take(), "dialog 80201, dialog 80202");
    log.heldDialog = 0;
    reopen();
    // Only the end of the first dialog is passed through, while the second is shown whole.
    EXPECT_EQ(log.take(), "end of dialog 80201, dialog 80202, progress, tab 2");
}

TEST_F(CaseGraphTest, AnUpdateAsksOnlyForWhatIsNew) {
    leaveTutorial();
    openCase(2, kSecondCase);
    for (const int task : {1001, 301, 80210, 1002, 401, 80211}) perform(task);
    std::string updated = kSecondCase;
    // The old text must occur in the graph: a failed find gives npos, and replace then throws.
    const auto replace = [&updated](const std::string& old, const std::string& text) { updated.replace(updated.find(old), old.size(), text); };
    replace(R"("80212":)", R"("80213": {"type": "dialog", "suspect_id": 601, "weight": 1}, "80212":)");
    // The new talk is put between 80210 and scene 1002, which is already done.
    replace(R"("1002": {"triggered_by": [80210]})", R"("80213": {"triggered_by": [80210]}, "1002": {"triggered_by": [80213]})");
    openCase(2, updated);
    // Scene 1002 and what follows it stay done although their new condition is not met. The
    // charge, open before the update, has to wait for the new talk.
    EXPECT_EQ(getOpenTasks(), "80213");
    perform(80213);
    EXPECT_EQ(getOpenTasks(), "777");
    EXPECT_EQ(TrophyManager::getInstance()->getProgress(TrophyManager::kEvidence), 2);  // once each
}

TEST_F(CaseGraphTest, ADamagedFileLeavesTheGameAsItIs) {
    // The first text is no JSON, and the second starts at node 1, which it does not contain.
    // Neither may leave an open case or a record in the player's game.
    for (const char* graph : {"damaged", R"({"start": 1, "nodes": {"2": {"type": "chapter"}}})"}) {
        openCase(2, graph);
        EXPECT_EQ(log.take(), "damaged");
        EXPECT_FALSE(current().isOpened());
        EXPECT_FALSE(player().getCaseStages(2));
    }
}

TEST_F(CaseGraphTest, WritesNothingIntoTheGameThatALoginBrings) {
    leaveTutorial();
    openCase(2, kSecondCase);
    // The game state is exchanged while the case is open. Closing must not carry the progress of
    // the old game into the new one.
    player().setGameState(parse(R"({"creation_time_ios": 5, "level": 1, "xp_for_level_up": 9})"));
    current().close(false);
    EXPECT_FALSE(player().getCaseStages(2));
}

TEST_F(CaseGraphTest, RepeatingATaskChangesNothing) {
    leaveTutorial();
    openCase(2, kSecondCase);
    for (const int task : {1001, 301, 80210}) perform(task);
    const std::string open = getOpenTasks();
    const float progress = current().getCurrentChapterProgress();
    log.take();
    EXPECT_EQ(node<SuspectNode>(601).getTalkState(), NodeState::Done);
    node<SuspectNode>(601).talk(true);
    // The talk is shown again, but without the popup and the progress that its first time brought.
    EXPECT_EQ(log.take(), "dialog 80210, tab 3");
    node<StageNode>(1011).start();
    // Scene 1011 belongs to the finished task 1001, so playing it again opens nothing.
    node<StageNode>(1011).complete();
    EXPECT_EQ(log.take(), "stage 1011, tab 0");
    EXPECT_EQ(getOpenTasks(), open);
    EXPECT_FLOAT_EQ(current().getCurrentChapterProgress(), progress);
}

TEST_F(CaseGraphTest, ATalkPaysOnce) {
    leaveTutorial();
    log.heldDialog = 80202;
    openCase(2, R"({"start": 1, "nodes": {"1": {"type": "chapter", "start_cinematic": [80201, 80202]}, "80202": {"type": "dialog"},
      "80201": {"type": "dialog", "reward": {"type": "coins", "quantity": 50}}}})");
    // The reward is paid as the first dialog ends, before the second is cut off.
    EXPECT_EQ(log.take(), "dialog 80201, coins, dialog 80202");
    reopen();
    // The end of the first dialog is passed again, but no coins come with it.
    EXPECT_EQ(log.take(), "end of dialog 80201, dialog 80202");
}

// It is paid for with stars, which no kill gives back.
TEST_F(CaseGraphTest, ATalkThatWasCutShortGoesOn) {
    leaveTutorial();
    openCase(2, kSecondCase);
    for (const int task : {1001, 301}) perform(task);
    log.heldDialog = 80210;
    perform(80210);
    log.heldDialog = 0;
    log.take();
    reopen();
    // The talk is told from its start and now brings the popup and progress that the kill had
    // prevented.
    EXPECT_EQ(log.take(), "dialog 80210, popup 1002, progress, tab 3");
    EXPECT_EQ(getOpenTasks(), "401 1002");
}

TEST_F(CaseGraphTest, TheCaseOrItsChapterSaysWhoComesAlong) {
    leaveTutorial();
    // A chapter without a partner leaves the one of the case, 2; a partner of its own, 3, goes
    // first.
    for (const auto& [ofChapter, partner] : {std::pair("", 2), std::pair(R"(, "partner": 3)", 3)}) {
        openCase(1, std::string(R"({"start": 1, "partner": 2, "nodes": {"1": {"type": "chapter")") + ofChapter + R"(}}, "graph": {}})");
        EXPECT_EQ(FriendManager::getPartner()->getNpc()->getId(), partner);
    }
}

TEST_F(CaseGraphTest, SuspectsStandInTheOrderInWhichTheyWereFound) {
    leaveTutorial();
    openCase(2, kSecondCase);
    for (const int task : {1001, 301, 80210}) perform(task);
    EXPECT_EQ(node(601).getOrder(), 0);
    // 602 hangs on scene 1002, so it gets its place only after that, behind 601.
    EXPECT_EQ(node(602).getState(), NodeState::Locked);
    perform(1002);
    EXPECT_EQ(node(602).getOrder(), 1);
    // The order has to come out the same when the case is rebuilt from the save.
    reopen();
    EXPECT_EQ(node(601).getOrder(), 0);
    EXPECT_EQ(node(602).getOrder(), 1);
}

TEST_F(CaseGraphTest, ASampleIsAnalysedWhileTheGameIsClosed) {
    leaveTutorial();
    openCase(2, kSecondCase);
    perform(1001);
    EXPECT_EQ(node<SampleNode>(401).getExpert()->getAssignment(), "geek");
    node<SampleNode>(401).startAnalysis();
    // A sample under analysis is no longer an open task.
    EXPECT_EQ(getOpenTasks(), "301");

    // The analysis takes 60 seconds. Half of them pass before the reopening and must be counted.
    now += 30;
    reopen();
    EXPECT_EQ(node(401).getState(), NodeState::Analysing);
    EXPECT_EQ(node<SampleNode>(401).getElapsedTime(), 30);
    now += 30;
    // After the other 30 the result is ready, but the sample is done only when complete is called,
    // and each of these states survives reopening.
    node<SampleNode>(401).updateAnalysis();
    EXPECT_EQ(node(401).getState(), NodeState::ResultReady);
    reopen();
    EXPECT_EQ(node(401).getState(), NodeState::ResultReady);
    node(401).complete();
    reopen();
    EXPECT_EQ(node(401).getState(), NodeState::Done);
}

TEST_F(CaseGraphTest, AnAnalysisDoesNotWaitForAClockThatWasWrong) {
    leaveTutorial();
    openCase(2, kSecondCase);
    perform(1001);
    now += 365 * 86400;
    node<SampleNode>(401).startAnalysis();
    // The saved start now lies a year ahead of the clock, so waiting for it would take a year and
    // a minute.
    now -= 365 * 86400;
    // The first opening must begin the wait anew and the second must leave it alone. Only then do
    // the two times 30 seconds add up to the 60 needed; if each opening began it again, only 30
    // would count.
    for (int start = 0; start < 2; ++start) {
        reopen();
        now += 30;
    }
    node<SampleNode>(401).updateAnalysis();
    EXPECT_EQ(node(401).getState(), NodeState::ResultReady);
}

TEST_F(CaseGraphTest, AnAnalysisCanBeFinishedAtOnce) {
    leaveTutorial();
    setParameters(
        R"({"sc_instant_offers": [{"start_time": 0, "end_time": 0.01, "offer_id": "short"}, {"start_time": 0.01, "end_time": 1, "offer_id": "long"}]})");
    openCase(2, kSecondCase);
    perform(1001);
    auto* sample = &node<SampleNode>(401);
    sample->startAnalysis();
    // The offer depends on the time left: with all 60 seconds ahead it is the long one, and with
    // 20 left the short one.
    EXPECT_EQ(sample->getInstantOfferId(), "long");
    now += 40;
    sample->updateAnalysis();
    EXPECT_EQ(sample->getInstantOfferId(), "short");
    sample->finishAnalysis(true);
    reopen();
    // Finishing early leads to the same state as waiting, so the result still has to be collected.
    EXPECT_EQ(node(401).getState(), NodeState::ResultReady);
}

TEST_F(CaseGraphTest, StarsOpenASceneOnce) {
    leaveTutorial();
    openCase(2, kSecondCase);
    auto& gated = node<StageNode>(1013);
    EXPECT_EQ(gated.getState(), NodeState::NotEnoughStars);
    // Before there are enough stars the list is empty, but it is there.
    EXPECT_EQ(current().collectStarUnlockedStages()->count(), 0);
    // This is enough for the two stars that scene 1013 needs.
    player().addStageStarPoints(1011, 20);
    EXPECT_EQ(gated.getState(), NodeState::EnoughStars);
    EXPECT_EQ(current().collectStarUnlockedStages()->count(), 1);
    EXPECT_TRUE(gated.isNewlyUnlocked());
    // A scene is handed out once; after that the call returns null, not an empty list.
    EXPECT_EQ(current().collectStarUnlockedStages(), nullptr);
}

TEST_F(CaseGraphTest, TheElitePlayHasAProgressOfItsOwn) {
    leaveTutorial();
    openCase(2, kSecondCase);
    perform(1001);
    current().startElite();
    current().open(true);
    EXPECT_TRUE(current().isElite());
    // Elite play begins at the first task although the story has already passed it.
    EXPECT_EQ(getOpenTasks(), "1001");
    perform(1001);
    EXPECT_EQ(getOpenTasks(), "301 401");

    current().restartElite();
    current().open(true);
    EXPECT_TRUE(current().isReplayed());
    EXPECT_EQ(getOpenTasks(), "1001");
    // Starting elite play over clears its own progress only; the story's record of task 1001 is
    // still there.
    EXPECT_TRUE(player().getStageRecord(2, 1001));
}

TEST_F(CaseGraphTest, EveryCaseOfTheContentCanBeSolved) {
    useShippedContent();
    const std::vector<int> ids = loadCases(1);
    EXPECT_FALSE(ids.empty());
    for (const int id : ids) {
        SCOPED_TRACE("case " + std::to_string(id));
        openCase(id);
        for (const SampleNode* sample : current().getSampleNodes()->as<SampleNode>()) {
            // A sample's result is told in its closing dialogs, so a sample without any would end
            // in silence.
            EXPECT_FALSE(sample->getEndCinematics().empty()) << "nobody tells the results of " << sample->getId();
        }
        // Counts down from the most stars the case can give. Falling below zero would mean that a
        // player with every star could not pay for the case.
        int stars = Player::getCaseMaxStars(id);
        while (!current().isEndCaseDone() && !current().isEndCityDone()) {
            const std::string tasks = getOpenTasks();
            // Without an open task before the end the case would be stuck, and this loop would not
            // end.
            ASSERT_NE(tasks, "");
            // Reads the first id of the list: "401 1002" gives 401.
            const int task = std::atoi(tasks.c_str());
            SCOPED_TRACE("task " + tasks);
            stars -= node(task).getStarCost();
            ASSERT_GE(stars, 0);
            perform(task);
            const bool leftForTheMap = !current().isOpened();
            const std::string next = getOpenTasks();
            reopen();
            // Reopening must not change what is open, unless the task led to the map: then the
            // case was closed when next was read, and the two cannot be compared.
            ASSERT_TRUE(leftForTheMap || getOpenTasks() == next);
        }
    }
}

// What one play of a case adds to the counters of trophies.
static std::map<int, int> countForTrophies(Case& played) {
    using Id = TrophyManager::Id;
    // Each play ends with one arrest.
    std::map<int, int> counts{{Id::kArrests, 1}};
    for (auto* key : played.getNodes()->allKeys()->as<CCString>()) {
        Node* node = played.getNodeById(std::atoi(key->getCString()));
        const NodeKind kind = node->getKind();
        const auto* talk = dynamic_cast<DialogNode*>(node);
        if (const auto* stage = dynamic_cast<StageNode*>(node)) {
            counts[Id::kKeyItems] += static_cast<int>(stage->getKeyItems().size());
            // A race scene can give five stars.
            if (stage->getMode() == "time_attack") counts[Id::kRaceStars] += 5;
        }
        // Adding false still creates the entry with 0. A trophy that no case feeds is therefore
        // compared with 0 later and not skipped.
        for (const int trophy : {Id::kClues, Id::kGoodClues}) counts[trophy] += kind == NodeKind::Clue;
        for (const int trophy : {Id::kSamples, Id::kFreshSamples}) counts[trophy] += kind == NodeKind::Sample;
        // Only dialogs with a suspect are talks; the others just tell the story.
        counts[Id::kTalks] += talk && talk->getFirstSuspectId() >= 0;
        // Victim and murder weapon are evidence nodes too, but do not count, as in the test of the
        // second case.
        counts[Id::kEvidence] += kind == NodeKind::Evidence && node != played.getVictim() && !played.isMurderWeapon(node);
    }
    return counts;
}

TEST_F(CaseGraphTest, TheLastGoalOfEachTrophyCanBeReachedWithTheCases) {
    constexpr int kPlays = 3;  // the story, elite mode and collection mode; the first case has only its story
    constexpr int kOncePerCase[] = {TrophyManager::kGoldMedals, TrophyManager::kStickerCases};
    useShippedContent();
    // The most that each trophy's counter can reach, by trophy id, over the playable cases of both
    // cities.
    std::map<int, int> most;
    for (const int city : {1, 2}) {
        for (const int id : loadCases(city)) {
            Case* played = CurrentCity::getInstance()->getCase(id);
            played->open(false);
            // A case with 4 pieces of evidence adds 12 over three plays, but the first case adds
            // only 4.
            for (const auto& [trophy, count] : countForTrophies(*played)) most[trophy] += count * (id == 1 ? 1 : kPlays);
            for (const int trophy : kOncePerCase) ++most[trophy];
        }
    }
    TrophyManager::getInstance()->loadDefinitions();
    for (const Trophy* trophy : TrophyManager::getInstance()->getSortedTrophies()) {
        const auto counted = most.find(trophy->getId());
        // Trophies fed by something other than these counts cannot be judged here.
        if (counted == most.end()) continue;
        // The last goal is taken as the highest, so if it can be reached, the earlier ones can
        // too.
        EXPECT_LE(trophy->getGoals().back(), counted->second) << trophy->getName();
    }
}
