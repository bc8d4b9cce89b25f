#include <gtest/gtest.h>

#include <string>

#include "TempContent.h"

// A case that could not be played to its end is refused; the sound one below packs.
TEST(Cases, AreRefusedWithFileAndLine) {
    const std::string sound = R"({
  "start": 1,
  "nodes": {
    "1": {"type": "chapter", "weight_sum": 4},
    "2": {"type": "chapter", "weight_sum": 1},
    "1011": {"type": "stage", "app_resource": "c1_garden"},
    "1001": {"type": "investigate", "stage": 1011, "key_items": [302, 401], "weight": 1},
    "302": {"type": "clue", "mode": "scratch_page_0", "weight": 1,
      "examine_result": 503},
    "401": {"type": "sample", "victim": true, "weight": 1},
    "503": {"type": "evidence"},
    "601": {"type": "suspect"},
    "777": {"type": "charge", "killer": 601, "evidence": [503], "star_cost": 5, "weight": 1},
    "80101": {"type": "dialog", "suspect_id": 601, "weight": 1,
      "lines": [{"view_resource": 1}, {"view_resource": 601, "mode": "angry_storm"}]},
    "9999": {"type": "end_case"}
  },
  "graph": {
    "1001": {"triggered_by": [1]},
    "302": {"triggered_by": [1001]},
    "401": {"triggered_by": [1001]},
    "503": {"triggered_by": [302]},
    "777": {"triggered_by": [401]},
    "2": {"triggered_by": [777]},
    "80101": {"triggered_by": [2]},
    "9999": {"triggered_by": [80101]}
  }
})";
    const struct {
        const char *right, *wrong, *told;
    } mistakes[] = {
        {"\"start\": 1,", "", "C1.json: a case has \"start\""},
        {"\"start\": 1", "\"start\": 3", "C1.json:2: start: there is no node 3"},
        {"\"type\": \"sample\"", "\"type\": \"smaple\"", "C1.json:10: node 401 has the unknown type \"smaple\""},
        {"\"victim\"", "\"victm\"", "C1.json:10: node 401 has the unknown field \"victm\""},
        {"\"app_resource\": \"c1_garden\"", "\"preset\": 1", "C1.json:6: node 1011 has no app_resource"},
        {"\"end_case\"", "\"unlock_case_two\"", "C1.json:16: node 9999: the number of unlock_case_two is 999"},
        {"\"stage\": 1011", "\"stage\": \"1011\"", "C1.json:7: stage: \"1011\" is no number"},
        {"\"stage\": 1011", "\"stage\": [1011]", "C1.json:7: stage takes one number"},
        {"scratch_page_0", "scrach_page_0", "C1.json:8: there is no game \"scrach\""},
        {"\"examine_result\": 503", "\"examine_result\": 599", "C1.json:9: examine_result: there is no node 599"},
        {"\"killer\": 601", "\"killer\": 401", "C1.json:13: killer: only 601-605 and 6001-6099 stand on the wall"},
        {"\"star_cost\": 5", "\"star_cost\": 6", "C1.json:3: all star_cost together are 6, but the scenes bring 5"},
        {"\"suspect_id\": 601, ", "", "C1.json:14: node 80101 has a weight, but no suspect_id to talk to"},
        {"\"view_resource\": 601", "\"view_resource\": 602", "C1.json:15: view_resource: there is no node 602"},
        {"angry_", "angri_", "C1.json:15: nobody can show the mood \"angri_storm\""},
        {"_storm", "_strom", "C1.json:15: nobody can show the mood \"angry_strom\""},
        {"[302]", "[303]", "C1.json:22: triggered_by: there is no node 303"},
        {"[302]", "302", "C1.json:22: triggered_by takes a list of numbers"},
        {"\"503\": {\"triggered_by\"", "\"504\": {\"triggered_by\"", "C1.json:22: there is no node 504"},
        {"\"302\": {\"triggered_by\": [1001]},", "", "C1.json:8: node 302 never comes: the graph has nothing that leads to it"},
        {"\"302\": {\"triggered_by\": [1001]}", "\"302\": {\"triggered_by\": [503]}", "never comes: it waits for what waits for it"},
        {"\"end_case\"", "\"quote\"", "C1.json:3: the case has no end_case or end_city"},
        {"[401]}", "[1001]}", "C1.json:23: node 777 has to wait for 401"},
        {"\"weight_sum\": 4", "\"weight_sum\": 3", "C1.json:4: the tasks of chapter 1 weigh 4"},
    };
    TempContent content;
    content.put("drawing/speaker.blocks", "sequence angry 1-2\n");
    content.put("data/content/assets/dialog_fx/storm.film", "film 8x8 frames=1 rate=24\n");
    content.put("case/C1.json", sound);
    EXPECT_EQ(content.pack().find("C1.json"), std::string::npos);
    for (const auto& mistake : mistakes) {
        std::string text = sound;
        text.replace(text.find(mistake.right), std::string(mistake.right).size(), mistake.wrong);
        content.put("case/C1.json", text);
        const std::string told = content.pack();
        EXPECT_NE(told.find(mistake.told), std::string::npos) << mistake.told << "\nbut: " << told;
    }
}
