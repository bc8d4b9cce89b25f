/*
 * Compares what the rules, trophies, shop and residents ask of a player with what the playable
 * cases can give. findCases() gathers the cases marked as available, and the counts come from the
 * steps in their files, so the limits move with the content. They are upper bounds: a goal passes
 * if someone who plays everything can reach it. When reading JSON here, [] on a const value needs
 * the key to be there, at() throws without it, and value() gives a default.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <string>
#include <tuple>

// Whatever the game promises can be had with the cases that it brings, without the special ones, which are bought. Runs in the folder of
// the sources.
namespace {

using nlohmann::json;

const std::string kContent = "content/data/content/";

// A file that can't be opened reads as empty, on which parse throws, so the test fails instead of
// judging without data.
json read(const std::string& path) { return json::parse(std::ifstream(path)); }
std::string getCityFile(int city) { return kContent + "city_" + std::to_string(city) + ".json"; }

// By city, what can be played: the records of the cases by their ids.
std::map<int, std::map<int, json>> findCases() {
    std::map<int, std::map<int, json>> cases;
    // Cities are numbered from 1 without gaps: the first missing file ends the search.
    for (int city = 1; std::filesystem::exists(getCityFile(city)); ++city) {
        const json about = read(getCityFile(city));
        for (const json& district : about["districts"]) {
            for (const auto& [id, each] : district["cases"].items()) {
                if (each["status"] == "available") cases[city][std::stoi(id)] = each;
            }
        }
    }
    return cases;
}

json readSteps(int city, int id) {
    const std::string number = std::to_string(id);
    return read(kContent + "city_" + std::to_string(city) + "/case_" + number + "/C" + number + ".json")["nodes"];
}

// How often the player meets such a step: the first case can be played once, the others as a story, in elite mode and for stickers.
int countSteps(const std::function<int(const json& step)>& count) {
    int most = 0;
    for (const auto& [city, cases] : findCases()) {
        for (const auto& [id, record] : cases) {
            // A case with two clues adds 2 if it is the first, otherwise 6.
            for (const json& step : readSteps(city, id)) most += count(step) * (id == 1 ? 1 : 3);
        }
    }
    return most;
}

// Of who finds everything in a row, in half of the usual time, or one thing in three seconds of a race.
int getGoodScore(const json& rules, const std::string& play, const std::string& mode) {
    constexpr int kTimeAndHints = 300000, kFindsOfRace = 20;
    const json points = rules[play + "skill_score_per_mode"][mode], most = rules[play + "goals_per_mode"][mode].back();
    const bool isRace = mode == "time_attack";
    // The last goal counts, as the highest; where it is a list, its first number is how many
    // things to find. A race takes the fixed 20 instead.
    const std::size_t finds = isRace ? kFindsOfRace : (most.is_array() ? most.front() : most).get<std::size_t>();
    int score = isRace ? 0 : kTimeAndHints;
    // Each find in a row takes the next entry, and the last one repeats: points of 10, 20, 30 and
    // five finds give 10 + 20 + 30 + 30 + 30 = 120, on top of the 300000 outside a race. The list
    // mustn't be empty, or size() - 1 would wrap around.
    for (std::size_t i = 0; i < finds; ++i) score += points[std::min(i, points.size() - 1)].get<int>();
    return score;
}

int countCases() {
    int count = 0;
    for (const auto& [city, cases] : findCases()) count += static_cast<int>(cases.size());
    return count;
}

}  // namespace

TEST(Promises, EveryTrophyCanBeWon) {
    const auto ofType = [](const std::string& type) { return countSteps([=](const json& step) { return step["type"] == type ? 1 : 0; }); };
    const int clues = ofType("clue"), samples = ofType("sample"), arrests = ofType("charge"), cases = countCases();
    const int pets = static_cast<int>(read(kContent + "rules.json")["pets"].size());
    const int talks = countSteps([](const json& step) { return step.contains("suspect_id") ? 1 : 0; });
    const int things = countSteps([](const json& step) { return static_cast<int>(step.value("key_items", json::array()).size()); });
    const int raceStars = countSteps([](const json& step) { return step.value("mode", "") == "time_attack" ? 5 : 0; });
    // Both counts include the repeated plays, so the difference does too: five pieces of evidence
    // and one arrest leave three for each play.
    const int evidence = ofType("evidence") - 2 * arrests;  // all but victim and weapon
    const std::map<std::string, int> most = {{"23", clues},     {"31", clues},  {"25", samples}, {"32", samples}, {"24", talks},
                                             {"26", raceStars}, {"29", things}, {"38", arrests}, {"40", cases},   {"41", evidence},
                                             {"46", pets},      {"47", pets},   {"49", cases},   {"50", 1}};
    const json trophies = read("content/data/app/ui/popup/trophies/achievements.json");
    // The last goal is taken as the highest. A trophy that is missing from the file makes at()
    // throw.
    for (const auto& [id, count] : most) EXPECT_LE(trophies.at(id).at("goals").back(), count) << "trophy " << id;
    const json friends = read("tools/gameserver/residents.json");
    const auto givesChips = [](const json& one) { return one.value("celebrates", "") == "rank_up"; };
    EXPECT_TRUE(std::any_of(friends.begin(), friends.end(), givesChips)) << "trophy 12";
}

TEST(Promises, EveryPetAndAllClothesCanBeHad) {
    const json rules = read(kContent + "rules.json");
    const auto cases = findCases();
    std::map<int, std::size_t> medalsBesideShop;
    for (const auto& [city, inCity] : cases) {
        const json districts = read(getCityFile(city))["districts"];
        // Each shop gets the number of playable cases in its whole city, not just in its district.
        for (const json& district : districts) medalsBesideShop[district["pet_shop"]] = inCity.size();
    }
    for (const auto& [id, pet] : rules["pets"].items()) {
        const int shop = pet["shop"];
        // A shop that no district names is added here with 0 medals, so its pets pass only if it
        // asks for none.
        EXPECT_LE(rules["pet_shops"].at(std::to_string(shop)), medalsBesideShop[shop]) << "pet " << id;
        for (std::size_t level = 1; level < 5; ++level) {
            // Levels count from 0 here, so the message adds 1. At each step up at least one reward
            // of the pet has to grow; the others may stay.
            const auto grows = [=](const json& reward) { return reward["skill"][level] > reward["skill"][level - 1]; };
            EXPECT_TRUE(std::any_of(pet["reward"].begin(), pet["reward"].end(), grows)) << "pet " << id << ", level " << level + 1;
        }
    }
    const json items = read(kContent + "avatar/shop_items.json");
    for (const auto& [key, item] : items.items()) {
        EXPECT_EQ(item["item_is_in_store"], 1) << key;
        EXPECT_LE(item.value("item_unlock_level", 0), rules["level_max"]) << key;
        const json needed = item.value("item_unlock_ring", json::object());
        // With five cases at most four rings of a kind can be had, so a need of 4 passes and 5
        // fails.
        for (const json& rings : needed) EXPECT_LT(rings, countCases()) << key;  // none in the first case
    }
}

// Else one popup follows the other.
TEST(Promises, ALevelBringsOneOutfitOrSomethingElse) {
    constexpr int kEndOfSecondCase = 4;
    // Levels that already bring something. Ranks are added next, and insert tells by its second
    // value whether a level was free.
    std::set<int> taken = {kEndOfSecondCase, read(kContent + "rules.json")["boosters_unlock_level"]};
    for (const int level : read(kContent + "flashvars.json")["rank_by_level"]) EXPECT_TRUE(taken.insert(level).second) << "rank of level " << level;
    std::set<std::tuple<int, int, std::string>> worn;  // by level and gender: the popup shows all of it on one figure
    for (const json& item : read(kContent + "avatar/shop_items.json")) {
        const int level = item["item_unlock_level"], gender = item["item_gender"];
        EXPECT_EQ(taken.count(level), 0u) << item;
        for (const int wearer : {1, 2}) {
            // Gender 0 fits both figures. A hat for all at level 7 takes the places {7, 1, hat}
            // and {7, 2, hat}; another hat for figure 2 at that level is refused, shoes are not.
            // Level 0 takes no place.
            const bool comes = level > 0 && (gender == 0 || gender == wearer);
            EXPECT_TRUE(!comes || worn.insert({level, wearer, item["item_type"]}).second) << item;
        }
    }
}

TEST(Promises, EveryCrownCanBeWon) {
    const json rules = read(kContent + "rules.json");
    for (const auto& [city, cases] : findCases()) {
        for (const auto& [id, about] : cases) {
            const json steps = readSteps(city, id);
            for (const json& resident : read("tools/gameserver/residents.json")) {
                // A resident without scores in this case gives an empty list and nothing to beat.
                for (const json& best : resident["game_state"]["cases"].value(std::to_string(id), json::array())) {
                    // A step without a mode counts as hidden_object. A score for a scene that the
                    // case doesn't have makes at() throw.
                    const std::string mode = steps.at(std::to_string(best["id"].get<int>())).value("mode", "hidden_object");
                    // The good score has to be higher, as a tie fails. Case 1 is measured by the
                    // plain rules, the others by those of elite mode.
                    EXPECT_LT(best["high_score"], getGoodScore(rules, id == 1 ? "" : "elite_", mode))
                        << resident["profile"]["name"] << ", case " << id << ", " << best;
                }
            }
        }
    }
}
