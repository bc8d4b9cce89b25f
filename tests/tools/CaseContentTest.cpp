/*
 * Holds the JSON files of cases and cities against the files around them. findCases() reads each
 * case together with its city, and most tests go from there: they walk the nodes and look for what
 * these name among packed files, scenes, boards and texts. HasItsPlaceInItsCity goes the other
 * way, from the city files to their cases. An EXPECT lets the walk go on, so that one run can list
 * many gaps.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>
#include <string>
#include <vector>

// What a case needs beside its own file, which the packer checks: pictures, scenes, texts, people and a place in its city.
// Runs in the folder of the sources, whose content has been packed.
namespace {

namespace fs = std::filesystem;
using nlohmann::json;

const fs::path kContent = "content/data/content";

// A file that can't be opened gives an empty text and no error, so a search in it finds nothing.
std::string readText(const fs::path& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

// Throws if the file is missing or empty, since an empty text isn't JSON.
json read(const fs::path& path) { return json::parse(readText(path)); }

template <class Check>
void findAll(const std::string& text, const char* pattern, const Check& check) {
    const std::regex expression(pattern);
    for (std::sregex_iterator match(text.begin(), text.end(), expression), end; match != end; ++match) check(*match);
}

// The file of a case, and that of its city.
struct CaseFile {
    fs::path path, folder;
    // nodes is copied out of content, so content has to be declared before it: members are
    // initialised in this order.
    json content, nodes, city;

    explicit CaseFile(const fs::path& file) : path(file), folder(file.parent_path()), content(read(file)), nodes(content["nodes"]) {
        // For city_1/case_2/C2.json the name is "city_1.json". The one in city_1/common goes
        // before the one in the content folder itself.
        const std::string name = folder.parent_path().filename().string() + ".json";
        const fs::path common = folder.parent_path() / "common" / name;
        city = read(fs::exists(common) ? common : kContent / name);
    }
};

std::vector<CaseFile> findCases() {
    std::vector<CaseFile> cases;
    for (const auto& file : fs::recursive_directory_iterator(kContent)) {
        // The whole name has to match: C12.json is a case, C12_lines.json is not.
        if (std::regex_match(file.path().filename().string(), std::regex("C[0-9]+\\.json"))) cases.emplace_back(file.path());
    }
    return cases;
}

// What a folder was made into.
void listPacked(const fs::path& folder, std::set<std::string>& names) {
    for (const fs::path pack : {"build/content", "build/content/downloads"}) {
        std::error_code missing;
        // With the error code, a folder that isn't in a pack counts as empty instead of throwing.
        for (const auto& file : fs::directory_iterator(pack / folder.lexically_relative("content"), missing)) {
            // With and without the ending, as nodes may name a file either way.
            names.insert({file.path().filename(), file.path().stem()});
        }
    }
}

// The files that a node asks for; those of clue games without their endings.
std::vector<std::string> listPictures(const json& node) {
    const std::string type = node["type"], mode = node.value("mode", "");
    json names = node.value("additional_resource", json::array());
    // A single name may stand there without a list.
    if (!names.is_array()) names = {names};
    // Drops the last part of the mode: "find_a_b" asks for "find_a.plist".
    if (type == "clue" && mode.rfind("find_", 0) == 0) names.push_back(mode.substr(0, mode.rfind('_')) + ".plist");
    const auto add = [&](const char* field, const std::string& ending) {
        if (node.contains(field)) names.push_back(std::string(node[field]) + ending);
    };
    add("view_resource", type == "suspect" ? ".gaf" : ".webp");
    add("app_resource", type == "stage" && mode != "puzzle" ? ".plist" : ".webp");
    add("splitscreen_resource", ".webp");
    // A second picture beside the one above: "x" asks for x.webp and x_np.webp.
    if (type == "chapter") add("view_resource", "_np.webp");  // in the notebook
    for (const json& line : node.value("lines", json::array())) {
        if (line.contains("animation_resource")) names.push_back(std::string(line["animation_resource"]) + ".gaf");
    }
    return names;
}

// What the file of a city says of a case.
void checkRecord(const json& record, const fs::path& folder, const std::string& where) {
    const fs::path file = folder / (std::string(record["src"]) + ".json");
    // Leaves just this function, so the caller goes on with the next case.
    ASSERT_TRUE(fs::exists(file)) << where << "src, there is no " << file;
    const json nodes = read(file)["nodes"];
    const auto scenes = std::count_if(nodes.begin(), nodes.end(), [](const json& node) { return node["type"] == "stage"; });
    EXPECT_EQ(record["total_stars"], 5 * scenes) << where << "total_stars, five for each scene";
    EXPECT_EQ(record["end_city"], nodes["9999"]["type"] == "end_city") << where << "end_city, and the type of node 9999";
    const fs::path stickers =
        kContent / "features/stickers/collection" / folder.parent_path().filename() / (folder.filename().string() + ".pictures");
    EXPECT_TRUE(fs::exists(stickers)) << where << "no stickers, " << stickers;
}

}  // namespace

// The game leaves out in silence what it doesn't find, or can't open the case.
TEST(CaseContent, HasItsPictures) {
    for (const CaseFile& each : findCases()) {
        std::set<std::string> drawn;
        listPacked(each.folder, drawn);
        // What the city's cases share counts as well.
        listPacked(each.folder.parent_path() / "common", drawn);
        for (const auto& [id, node] : each.nodes.items()) {
            for (const std::string& name : listPictures(node)) {
                // Drops a prefix up to the colon: "a:b.webp" is looked up as "b.webp". Without a
                // colon find() gives npos, and npos + 1 is 0, which keeps the whole name.
                EXPECT_TRUE(drawn.count(name.substr(name.find(':') + 1))) << each.path << ", node " << id << ": no " << name;
            }
        }
    }
}

// A paper for a node that there isn't would never hang there.
TEST(CaseContent, HangsOnItsBoardWhatItHas) {
    for (const CaseFile& each : findCases()) {
        const fs::path board = each.folder / "board.sheet";
        EXPECT_TRUE(fs::exists(board)) << "no " << board;
        // Each line that begins with board_502 after a line break needs a node 502.
        findAll(readText(board), "\nboard_(\\d+)",
                [&](const std::smatch& frame) { EXPECT_TRUE(each.nodes.contains(frame[1])) << board << ": no node " << frame[1]; });
    }
}

TEST(CaseContent, HidesInItsScenesWhatIsSearched) {
    for (const CaseFile& each : findCases()) {
        std::map<std::string, std::set<std::string>> searched;  // by scene
        for (const json& node : each.nodes) {
            if (node["type"] != "investigate") continue;
            // Keys in JSON are strings, so dump() turns the stage's number 1011 into the key
            // "1011". All searches in one scene fill the same set.
            std::set<std::string>& items = searched[each.nodes[node["stage"].dump()]["app_resource"]];
            for (const json& item : node.value("key_items", json::array())) items.insert(item.dump());
        }
        for (const auto& [scene, items] : searched) {
            const fs::path path = each.folder / (scene + ".scene");
            std::set<std::string> hidden;
            findAll(readText(path), "\\bnode=(\\d+)", [&](const std::smatch& node) { hidden.insert(node[1]); });
            // Equal sets fail both ways: for an item that is searched but not hidden, and for one
            // that is hidden but never searched.
            EXPECT_EQ(items, hidden) << "key_items of " << each.path << " and node= of " << path;
        }
    }
}

// Else a search would ask for fewer things than the others.
TEST(CaseContent, HidesEnoughOfEachClass) {
    std::map<std::string, int> most;  // that any search asks for, by class
    const json rules = read(kContent / "rules.json");
    for (const char* name : {"items_repartition", "elite_items_repartition"}) {
        for (const json& quotas : rules[name]) {
            // Place 0 of a list stands for class 1. The highest number counts, so [3, 1] and [2,
            // 4] ask for 3 of class 1 and 4 of class 2.
            for (std::size_t i = 0; i < quotas.size(); ++i) most[std::to_string(i + 1)] = std::max(most[std::to_string(i + 1)], quotas[i].get<int>());
        }
    }
    for (const CaseFile& each : findCases()) {
        for (const json& node : each.nodes) {
            // Scenes with a mode of their own aren't measured by these rules.
            if (node["type"] != "stage" || node.contains("mode")) continue;
            const fs::path path = each.folder / (std::string(node["app_resource"]) + ".scene");
            std::map<std::string, int> hidden;
            // Counts lines that begin with thing or film and have no node= after their class=.
            // "thing class=2 x=5" adds one to class 2, while "thing class=2 node=501" adds none.
            findAll(readText(path), "\n(?:thing|film) [^\n]*\\bclass=(\\d)(?![^\n]*\\bnode=)", [&](const std::smatch& thing) { ++hidden[thing[1]]; });
            // A class that the scene lacks reads as 0 here, and so fails like one with too few
            // things.
            for (const auto& [number, count] : most) EXPECT_GE(hidden[number], count) << path << ": things of class " << number;
        }
    }
}

TEST(CaseContent, KnowsWhatItsScenesBring) {
    const json presets = read(kContent / "rules.json")["presets"];
    for (const CaseFile& each : findCases()) {
        for (const auto& [id, node] : each.nodes.items()) {
            if (node["type"] != "stage") continue;
            EXPECT_TRUE(presets.contains(node["preset"].dump())) << each.path << ", node " << id << ": rules.json has no preset " << node["preset"];
        }
    }
}

TEST(CaseContent, KnowsWhoSpeaks) {
    for (const CaseFile& each : findCases()) {
        const auto check = [&](const json& person, const std::string& where) {
            // The people are keyed by number, so dump() makes the key from it.
            EXPECT_TRUE(each.city["npcs"].contains(person.dump())) << each.path << ", " << where << ": nobody in this city has the number " << person;
        };
        check(each.content["partner"], "partner");
        for (const auto& [id, node] : each.nodes.items()) {
            if (node.contains("partner")) check(node["partner"], "chapter " + id);
            for (const json& line : node.value("lines", json::array())) {
                // A line without a speaker gives -1 and isn't checked.
                const int speaker = line.value("view_resource", -1);
                if (speaker >= 0 && speaker < 100) check(speaker, "talk " + id);  // the others are the case's own
            }
        }
    }
}

// The texts of other cases aren't loaded. "{502}a spanner{/}" shows a card of node 502.
TEST(CaseContent, HasItsTexts) {
    for (const CaseFile& each : findCases()) {
        const std::string stem = (each.folder / each.path.stem()).string();
        // The line break in front lets the very first key be found like the others, by the break
        // before it.
        const std::string lines = readText(stem + "_lines_en_US.strings"), all = "\n" + lines + readText(stem + "_infos_en_US.strings");
        const auto check = [&](const json& record, const char* field) {
            if (!record.contains(field)) return;
            // Break and colon enclose the whole key, so "a_1" isn't taken as found where there is
            // only "a_12:".
            EXPECT_NE(all.find("\n" + std::string(record[field]) + ":"), std::string::npos)
                << each.path << ", " << field << ": no text " << record[field];
        };
        for (const json& node : each.nodes) {
            for (const char* field : {"name", "info", "action"}) check(node, field);
            for (const json& line : node.value("lines", json::array())) check(line, "app_resource");
        }
        // The end mark is optional in the pattern, so that a card left open still matches and is
        // reported: "{502}a spanner" matches, but its second group doesn't.
        findAll(lines, "\\{(\\d+)\\w*\\}[^{\n]*(\\{/\\})?", [&](const std::smatch& card) {
            EXPECT_TRUE(each.nodes.contains(card[1]) && card[2].matched) << stem << "_lines: " << card[0] << " needs a node of that number, and {/}";
        });
        // Matches from three closed cards in one line onwards; two are fine. The first group is
        // the key before the colon.
        findAll(lines, "([^\n:]+):[^\n{]*(\\{\\d+\\w*\\}[^\n{]*\\{/\\}[^\n{]*){3}",
                [&](const std::smatch& line) { ADD_FAILURE() << stem << "_lines: the third card of " << line[1] << " covers who speaks"; });
    }
}

TEST(CaseContent, HasItsPlaceInItsCity) {
    const std::string products = readText(kContent / "default_product_info.json");
    // Cities are numbered without a gap: the first number without a file ends the loop.
    for (int number = 1; fs::exists(kContent / ("city_" + std::to_string(number) + ".json")); ++number) {
        const std::string city = "city_" + std::to_string(number);
        const fs::path path = kContent / (city + ".json"), map = kContent / city / "common/city_map.json";
        const json districts = read(path)["districts"], pins = read(map)["case_pin_coord_list"];
        // One set for all districts, so a case_number may occur just once in the whole city.
        std::set<json> numbers;
        for (const json& district : districts) {
            for (const auto& [id, record] : district["cases"].items()) {
                for (const char* field : {"case_number", "src", "total_stars", "end_city", "status"}) {
                    // Ends the whole test, for the reads below need these fields.
                    ASSERT_TRUE(record.contains(field)) << path << ", case " << id << " has no " << field;
                }
                const std::string where = path.string() + ", case " + id + ": ", pin = record["case_number"].dump(), status = record["status"];
                EXPECT_TRUE(status == "available" || status == "coming_soon") << where << "status " << status;
                EXPECT_TRUE(numbers.insert(pin).second) << where << "another case has the case_number " << pin;
                EXPECT_TRUE(pins.contains(pin)) << where << "no pin for case_number " << pin << " in " << map;
                // Cases that are still to come needn't have any files yet.
                if (status == "available") checkRecord(record, kContent / city / ("case_" + id), where);
                // Case 5 promises case 6, which may be in any district of the city. A case that
                // isn't available or ends the city promises nothing.
                const std::string next = std::to_string(std::stoi(id) + 1);
                const auto hasNext = [&](const json& each) { return each["cases"].contains(next); };
                const bool isLast = status != "available" || record["end_city"];
                EXPECT_TRUE(isLast || std::any_of(districts.begin(), districts.end(), hasNext))
                    << where << "it promises " << next << ", which is missing";
            }
        }
        // The quotes belong to the search, so that "stickers_10" doesn't pass for "stickers_1".
        EXPECT_NE(products.find("\"stickers_" + std::to_string(number) + "\""), std::string::npos) << "no sticker packs for " << city;
    }
}
