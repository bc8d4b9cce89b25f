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
    "1001": {"type": "investigate", "key_items": [302, 401], "weight": 1},
    "302": {"type": "clue", "weight": 1,
      "examine_result": 503},
    "401": {"type": "sample", "victim": true, "weight": 1},
    "503": {"type": "evidence"},
    "601": {"type": "suspect"},
    "777": {"type": "charge", "killer": 601, "evidence": [503], "weight": 1},
    "80101": {"type": "dialog", "weight": 1, "lines": [{"view_resource": 1}, {"view_resource": 601, "mode": "angry_storm"}]}
  },
  "graph": {
    "1001": {"triggered_by": [1]},
    "302": {"triggered_by": [1001]},
    "401": {"triggered_by": [1001]},
    "503": {"triggered_by": [302]},
    "777": {"triggered_by": [401]},
    "2": {"triggered_by": [777]},
    "80101": {"triggered_by": [2]}
  }
})";
    const struct { const char *right, *wrong, *told; } mistakes[] = {
        {"\"start\": 1", "\"start\": 3", "C1.json:2: start: there is no node 3"},
        {"\"type\": \"sample\"", "\"type\": \"smaple\"", "C1.json:9: node 401 has the unknown type \"smaple\""},
        {"\"examine_result\": 503", "\"examine_result\": 599", "C1.json:8: examine_result: there is no node 599"},
        {"\"view_resource\": 601", "\"view_resource\": 602", "C1.json:13: view_resource: there is no node 602"},
        {"angry_", "angri_", "C1.json:13: nobody can show the mood \"angri_storm\""},
        {"_storm", "_strom", "C1.json:13: nobody can show the mood \"angry_strom\""},
        {"[302]", "[303]", "C1.json:19: triggered_by: there is no node 303"},
        {"\"503\": {\"triggered_by\"", "\"504\": {\"triggered_by\"", "C1.json:19: there is no node 504"},
        {"[401]}", "[1001]}", "C1.json:20: node 777 has to wait for 401"},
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
