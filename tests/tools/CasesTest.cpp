/*
 * Checks that the packer refuses a broken case and tells where it is broken. One playable case
 * stands below as text; the tests change a few of its letters, put it into a temporary content
 * folder, pack it and look for the complaint in what the packer tells. Unchanged, the text has to
 * pass as C1.json, so a complaint comes from the change. Under the name C2.json it meets stricter
 * rules on suspects and evidence. The table of suspects is tested without a folder, straight from
 * the text.
 */
#include <gtest/gtest.h>

#include <string>

#include "CaseFile.h"
#include "TempContent.h"

namespace {

const std::string kSound = R"({
  "start": 1, "partner": 1,
  "nodes": {
    "1": {"type": "chapter", "name": "A", "view_resource": "a", "app_resource": "a", "weight_sum": 5},
    "2": {"type": "chapter", "name": "B", "view_resource": "b", "app_resource": "b", "weight_sum": 1},
    "1011": {"type": "stage", "name": "C", "view_resource": "c", "app_resource": "c1_garden", "preset": 0},
    "1001": {"type": "investigate", "stage": 1011, "key_items": [302, 401], "weight": 1},
    "302": {"type": "clue", "name": "D", "view_resource": "d", "mode": "scratch_page_0", "weight": 1, "star_cost": 1,
      "additional_resource": ["e", "f"], "examine_result": 503},
    "401": {"type": "sample", "name": "E", "view_resource": "e", "mode": "autopsy", "victim": true, "weight": 1},
    "501": {"type": "evidence", "name": "F", "view_resource": "f"},
    "503": {"type": "evidence", "name": "G", "view_resource": "g"},
    "601": {"type": "suspect", "name": "H", "view_resource": "h", "matching_evidence": [503]},
    "602": {"type": "suspect", "name": "I", "view_resource": "i", "matching_evidence": []},
    "777": {"type": "charge", "killer": 601, "victim": 501, "weapon": 501, "evidence": [503], "star_cost": 4, "weight": 1},
    "80101": {"type": "dialog", "app_resource": "c1_garden", "suspect_id": 601, "weight": 1, "lines": [
      {"view_resource": 1, "app_resource": "J"},
      {"view_resource": 602, "app_resource": "K", "mode": "angry_storm"}]},
    "80102": {"type": "dialog", "app_resource": "c1_garden", "suspect_id": 602, "weight": 1, "lines": [{"app_resource": "L"}]},
    "80103": {"type": "dialog", "app_resource": "c1_garden", "lines": [{"app_resource": "L"}]},
    "9999": {"type": "end_case"}
  },
  "graph": {
    "1001": {"triggered_by": [1]},
    "302": {"triggered_by": [1001]},
    "401": {"triggered_by": [1001]},
    "501": {"triggered_by": [1001]},
    "503": {"triggered_by": [302]},
    "80101": {"triggered_by": [401]},
    "777": {"triggered_by": [80101]},
    "2": {"triggered_by": [777]},
    "80102": {"triggered_by": [2]},
    "9999": {"triggered_by": [80102]}
  }
})";

}  // namespace

// A case that the game wouldn't understand, or that couldn't be played to its end, is refused.
TEST(Cases, AreRefusedWithFileAndLine) {
    const struct {
        const char *right, *wrong, *told;
    } mistakes[] = {
        // what the game doesn't understand
        {"\"start\": 1, ", "", ":1: case needs the field \"start\""},
        {"\"start\": 1", "\"start\": 2", ":2: a case starts with 1"},
        {"\"sample\"", "\"smaple\"", ":10: type takes chapter, stage"},
        {"\"victim\": true", "\"victm\": true", ":10: sample has no field \"victm\", only analysis_time"},
        {"\"preset\": 0", "\"preset\": \"0\"", ":6: preset takes a number, not \"0\""},
        {"\"stage\": 1011", "\"stage\": \"1011\"", ":7: stage takes the number of a node, not \"1011\""},
        {"\"stage\": 1011", "\"stage\": [1011]", ":7: stage takes no list"},
        {"\"victim\": 501", "\"victim\": 401", ":15: victim: 401 is of the type sample, not evidence"},
        {"{\"view_resource\": 602", "{\"view_resource\": 603", ":18: view_resource: there is no node 603"},
        {"\"app_resource\": \"K\"", "\"app_resorce\": \"K\"", ":18: line has no field \"app_resorce\""},
        {"angry_", "angri_", ":18: mode takes a face of speaker.blocks"},
        {"_storm", "_strom", ":18: mode takes a face of speaker.blocks"},
        {"[302]", "302", ":28: triggered_by takes a list: [302]"},
        {"\"503\": {\"triggered_by\"", "\"504\": {\"triggered_by\"", ":28: there is no node 504"},
        {"\"end_case\"", "\"unlock_case_two\"", ":21: unlock_case_two has the number [999], not 9999"},
        {"\"501\": {\"type\"", "\"99999999999\": {\"type\"", ":11: \"99999999999\" is no number of one to nine digits"},
        {"\"501\": {\"type\"", "\"\": {\"type\"", ":11: \"\" is no number of one to nine digits"},
        {"\"key_items\"", "\"star_cost\": 1, \"key_items\"", ":7: investigate has no field \"star_cost\""},
        {"\"suspect_id\": 601", "\"reward\": {\"type\": \"food_7\", \"quantity\": 2}, \"suspect_id\": 601", ":16: type takes food_0, food_1"},
        // what a node can't do without
        {"scratch_page", "scrach_page", ":8: mode takes restore, scratch"},
        {"[\"e\", \"f\"]", "\"e\"", ":8: scratch needs 2 files in additional_resource"},
        {"scratch_page", "decode_page", ":8: decode needs the field \"decode_params\""},
        {"\"suspect_id\": 601, ", "", ":16: a talk with a weight is a task: it needs a suspect_id"},
        {"\"killer\": 601", "\"killer\": 602", ":13: all evidence of the arrest fits 601, but the killer is 602"},
        // the way to the end
        {"\"302\": {\"triggered_by\": [1001]},", "", ":8: node 302 never comes: the graph doesn't say after what"},
        {"\"302\": {\"triggered_by\": [1001]}", "\"302\": {\"triggered_by\": [503]}", "never comes: it waits for what waits for it"},
        {"\"302\": {\"triggered_by\": [1001]}", "\"302\": {\"triggered_by\": [1]}", ":25: 302 is found in 1001: put 1001, or what follows it"},
        {"[80101]", "[80103]", ":30: nothing can wait for 80103: name the task that it follows"},
        {"[80101]", "[401]", ":30: which comes first, 80101 or 777?"},
        {"[80102]", "[2]", ":33: 9999 has to wait for 80102"},
        {"\"2\": {\"triggered_by\": [777]}", "\"2\": {\"triggered_by\": [401]}", ":30: no chapter follows the arrest"},
        {"\"suspect_id\": 601", "\"suspect_id\": 602", ":15: 601 isn't on the wall"},
        {"\"end_case\"", "\"quote\"", ":3: the case has no end_case or end_city"},
        {"\"weight_sum\": 5", "\"weight_sum\": 4", ":4: the tasks of chapter 1 weigh 5"},
        {"\"suspect_id\": 602, \"weight\": 1", "\"suspect_id\": 602", ":19: a chapter may end with this talk"},
        {"\"star_cost\": 4", "\"star_cost\": 5", ":3: all star_cost together are 6, but the scenes bring 5"},
        {"\"preset\": 0", "\"preset\": 0, \"needed_stars\": 5", ":6: this scene never opens: the others bring 0 stars"},
    };
    // Both halves of the face angry_storm need a source: angry is a sequence of speaker.blocks,
    // storm a film in dialog_fx.
    TempContent content;
    content.put("drawing/speaker.blocks", "sequence angry 1-2\n");
    content.put("data/content/assets/dialog_fx/storm.film", "film 8x8 frames=1 rate=24\n");
    content.put("case/C1.json", kSound);
    // Only the name of the case is looked for, because the packer also tells what it has made.
    EXPECT_EQ(content.pack().find("C1.json"), std::string::npos) << content.pack();
    for (const auto& mistake : mistakes) {
        // A fresh copy for each row keeps the mistakes from adding up. If right no longer occurs
        // in the case, find gives npos and replace throws std::out_of_range, so a stale row fails
        // instead of testing nothing.
        std::string text = kSound;
        text.replace(text.find(mistake.right), std::string(mistake.right).size(), mistake.wrong);
        content.put("case/C1.json", text);
        const std::string told = content.pack();
        EXPECT_NE(told.find(mistake.told), std::string::npos) << mistake.told << "\nbut: " << told;
    }
}

TEST(Cases, TellWhomTheirEvidenceFits) {
    const std::string table = packer::listSuspects({"C1.json", "C1.json", kSound});
    // 601 matches 503, the only evidence of the arrest, while 602 matches nothing and gets a dash.
    // The spaces between the columns are compared too.
    EXPECT_NE(table.find("601 H  killer  fits\n602 I          -\n"), std::string::npos) << table;
}

TEST(Cases, NeedThreeSuspectsAndNoEvidenceThatNamesTheKillerAlone) {
    TempContent content;
    content.put("drawing/speaker.blocks", "sequence angry 1-2\n");
    content.put("data/content/assets/dialog_fx/storm.film", "film 8x8 frames=1 rate=24\n");
    std::string text = kSound;
    // The text is captured by reference, so changes stay in it from one call to the next.
    const auto tell = [&](const std::string& right, const std::string& wrong) {
        text.replace(text.find(right), right.size(), wrong);
        content.put("case/C2.json", text);
        return content.pack();
    };
    // Empty strings leave the case as it is: find puts them at 0, and replace takes out nothing
    // there.
    EXPECT_NE(tell("", "").find("C2.json:15: a case needs three suspects, not 2"), std::string::npos);
    const std::string third = R"("603": {"type": "suspect", "name": "J", "view_resource": "j"}, "777")";
    EXPECT_NE(tell("\"777\"", third).find("C2.json:15: 503 fits the killer alone"), std::string::npos);
}
