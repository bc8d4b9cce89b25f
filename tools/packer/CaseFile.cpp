/*
 * Checks a case, a JSON file of numbered nodes and the graph that links them, and reports the
 * first mistake with its line. checkCase parses the text and calls check, which goes from single
 * records over nodes and links to the story as a whole. The checks throw a CaseMistake that names
 * its place by keys; findLine looks these up in the text, and checkCase makes a Fault of the
 * result. listSuspects uses the same helpers to show as a table which evidence fits whom.
 */
#include "CaseFile.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>

#include "Case/stageIds.h"
#include "CaseMistake.h"
#include "CaseRecords.h"
#include "CaseStory.h"
#include "Columns.h"

namespace packer {

namespace {

using namespace vorlane;
using nlohmann::json;
using Numbers = std::set<int>;

// Nodes that the game knows by their numbers.
const std::map<std::string, Numbers> kNumbers = {{"stage", {kStageIds.begin(), kStageIds.end()}},
                                                 {"charge", {kAccusationNode}},
                                                 {"unlock_case_two", {kTutorialEnd}},
                                                 {"end_case", {kEndCaseNode}},
                                                 {"end_city", {kEndCaseNode}}};

// What the games of clues can't do without: so many files, and a field of their own.
struct ClueGame {
    // The least number; more are accepted.
    std::size_t files;
    // Empty if the game needs no field of its own.
    std::string field;
};
// The key is what stands before the first "_" of a clue's mode, so "scratch_1" would be looked up
// as "scratch".
const std::map<std::string, ClueGame> kClueGames = {{"restore", {1, ""}},
                                                    {"scratch", {2, ""}},
                                                    {"find", {0, ""}},
                                                    {"reveal", {1, ""}},
                                                    {"cleaner", {2, ""}},
                                                    {"decode", {1, "decode_params"}},
                                                    {"decrypt", {1, "decrypt_params"}},
                                                    {"microscope", {2, "microscope_params"}},
                                                    {"findTheSame", {1, "find_the_same_params"}}};

// The one that stands there, or those in a list.
std::vector<int> numbersIn(const json& record, const std::string& field) {
    // A missing field gives an empty list, so callers needn't ask whether it is there; 601 and
    // [601] give the same.
    const json value = record.value(field, json::array());
    return value.is_array() ? value.get<std::vector<int>>() : std::vector<int>{value.get<int>()};
}

// Sorted and without repeats: std::includes in checkArrest needs the order, and the count in
// checkSuspects needs each number once.
Numbers setOf(const json& record, const std::string& field) {
    const std::vector<int> numbers = numbersIn(record, field);
    return Numbers(numbers.begin(), numbers.end());
}

// --- what the game asks of a node, beside its fields

[[noreturn]] void refuse(const std::string& id, const std::string& field, const std::string& what) { throw CaseMistake{{"nodes", id, field}, what}; }

void checkWall(const std::string& id, const std::string& field, int suspect) {
    if (!isSuspectOnWall(suspect)) refuse(id, field, field + ": only 601-605 and 6001-6099 stand on the wall, not " + std::to_string(suspect));
}

void checkClue(const json& nodes, const std::string& id) {
    const std::string mode = nodes[id]["mode"], name = mode.substr(0, mode.find('_'));
    const ClueGame& game = kClueGames.at(name);
    const json files = nodes[id].value("additional_resource", json::array());
    // A single file may stand there without a list and counts as one; a missing field counts as
    // none, which is enough for a game that needs 0.
    const bool hasFiles = (files.is_array() ? files.size() : 1) >= game.files;
    // The place is "mode", not the field that lacks something: findLine can only find a key that
    // stands in the text. New checks should name one that is there, too.
    if (!hasFiles) refuse(id, "mode", name + " needs " + std::to_string(game.files) + " files in additional_resource");
    if (!game.field.empty() && !nodes[id].contains(game.field)) refuse(id, "mode", name + " needs the field \"" + game.field + "\"");
}

void checkTalk(const json& nodes, const std::string& id) {
    const std::vector<int> suspects = numbersIn(nodes[id], "suspect_id");
    // A missing weight counts as 0, so such a talk is no task and may do without a suspect_id.
    const bool hasWeight = nodes[id].value("weight", 0) > 0;
    if (suspects.empty() && nodes[id].contains("star_cost")) refuse(id, "star_cost", "only talks with a suspect_id have a star_cost");
    if (suspects.empty() && hasWeight) refuse(id, "weight", "a talk with a weight is a task: it needs a suspect_id");
    for (const int suspect : suspects) checkWall(id, "suspect_id", suspect);
}

// The type is asked first, so only the ids of suspects are turned into numbers. Suspects who don't
// stand on the wall are passed over by whatever uses this.
bool isSuspect(const std::string& id, const json& node) { return node["type"] == "suspect" && isSuspectOnWall(std::stoi(id)); }

// The evidence names one suspect, and the right one.
void checkArrest(const json& nodes, const std::string& id) {
    // As text, to compare with the keys of the nodes: the number 603 becomes "603".
    const std::string killer = nodes[id]["killer"].dump();
    checkWall(id, "killer", std::stoi(killer));
    const Numbers evidence = setOf(nodes[id], "evidence");
    for (const auto& [suspect, about] : nodes.items()) {
        if (!isSuspect(suspect, about)) continue;
        const Numbers matching = setOf(about, "matching_evidence");
        // With 21 and 22 as the arrest's evidence, a suspect who matches 21, 22 and 25 fits and
        // one who matches 21 and 25 doesn't. Evidence that is missing altogether would fit
        // everyone, and the first suspect other than the killer would be refused.
        const bool fits = std::includes(matching.begin(), matching.end(), evidence.begin(), evidence.end());
        if (fits && suspect != killer) refuse(suspect, "type", "all evidence of the arrest fits " + suspect + ", but the killer is " + killer);
        if (!fits && suspect == killer) refuse(suspect, "type", "the killer's matching_evidence has to hold all evidence of the arrest");
    }
}

// Only all evidence together names the killer. The first case, which teaches the game, is easier.
void checkSuspects(const json& nodes) {
    const std::string arrest = std::to_string(kAccusationNode);
    std::map<int, int> fitting;  // how many suspects each evidence fits
    int suspects = 0;
    for (const auto& [id, about] : nodes.items()) {
        if (!isSuspect(id, about)) continue;
        ++suspects;
        for (const int evidence : setOf(about, "matching_evidence")) ++fitting[evidence];
    }
    if (suspects < 3) refuse(arrest, "type", "a case needs three suspects, not " + std::to_string(suspects));
    for (const int evidence : setOf(nodes[arrest], "evidence")) {
        const std::string proof = std::to_string(evidence);
        // checkArrest has run before and made sure that all of this evidence fits the killer, so a
        // count of 1 means nobody else. Evidence that no suspect names counts as 0 and is refused
        // as well.
        if (fitting[evidence] < 2) refuse(arrest, "evidence", proof + " fits the killer alone: put it into another one's matching_evidence, too");
    }
}

using NodeCheck = void (*)(const json& nodes, const std::string& id);
// Types that are not listed here have no check beyond their number.
const std::map<std::string, NodeCheck> kChecks = {{"clue", checkClue}, {"dialog", checkTalk}, {"charge", checkArrest}};

void checkNode(const json& nodes, const std::string& id) {
    const std::string type = nodes[id]["type"];
    const auto numbers = kNumbers.find(type);
    // Types without an entry in kNumbers may have any number.
    const bool hasNumber = numbers == kNumbers.end() || numbers->second.count(std::stoi(id));
    if (!hasNumber) refuse(id, "type", type + " has the number " + json(numbers->second).dump() + ", not " + id);
    const auto check = kChecks.find(type);
    if (check != kChecks.end()) check->second(nodes, id);
}

// --- the story

// Others come with what names them: a scene with its search, a talk without a suspect_id before or after a task.
bool isStep(const json& node) {
    const std::string type = node["type"];
    return type != "stage" && type != "location" && (type != "dialog" || !numbersIn(node, "suspect_id").empty());
}

void checkLinks(const json& nodes, const std::string& id, const json& links) {
    if (!isStep(nodes[id])) throw CaseMistake{{"graph", id}, id + " comes with what names it, not by the graph"};
    // Both ends of a link have to be steps, since readStory takes in no other nodes: a trigger
    // outside of them would be one that the story doesn't know.
    for (const int trigger : numbersIn(links, "triggered_by")) {
        const std::string name = std::to_string(trigger);
        if (!isStep(nodes[name])) throw CaseMistake{{"graph", id}, "nothing can wait for " + name + ": name the task that it follows"};
    }
}

CaseStory::Step readStep(const json& node, const json& links) {
    const std::string type = node["type"];
    CaseStory::Step step;
    step.type = type;
    step.after = setOf(links, "triggered_by");
    // A chapter keeps its weight under another name than the tasks do.
    step.weight = node.value(type == "chapter" ? "weight_sum" : "weight", 0);
    step.finds = setOf(node, "key_items");
    step.starCost = node.value("star_cost", 0);
    for (const char* field : {"suspect_id", "killer", "stage"}) {
        // Of a list, only the first number counts.
        if (node.contains(field)) step.with = numbersIn(node, field).front();
    }
    if (type != "charge") return step;
    for (const char* proof : {"victim", "weapon", "evidence"}) step.after.merge(setOf(node, proof));  // the arrest waits for them by itself
    return step;
}

CaseStory readStory(const json& nodes, const json& graph) {
    CaseStory story;
    for (const auto& [id, node] : nodes.items()) {
        const bool mayBeNamed = node["type"] == "suspect" || node["type"] == "quote";
        if (node["type"] == "stage") story.scenes[std::stoi(id)] = node.value("needed_stars", 0);
        // A suspect or a quote becomes a step only if the graph has an entry for it; the other
        // steps are taken in anyway, and without an entry they wait for nothing. The arrest still
        // waits for its proofs, which readStep adds.
        if (isStep(node) && (graph.contains(id) || !mayBeNamed)) story.steps[std::stoi(id)] = readStep(node, graph.value(id, json::object()));
    }
    return story;
}

void check(const json& theCase, const std::vector<std::string>& moodFiles, bool isFirst) {
    // Has to come first: the checks below read fields such as "type" without asking whether they
    // exist. Each check throws at its first mistake, so the later ones can build on what the
    // earlier ones made sure of.
    checkCaseRecords(theCase, moodFiles);
    const json &nodes = theCase["nodes"], &graph = theCase["graph"];
    if (theCase["start"] != kStartNode) throw CaseMistake{{"start"}, "a case starts with 1, its first chapter"};
    for (const auto& [id, node] : nodes.items()) checkNode(nodes, id);
    for (const auto& [id, links] : graph.items()) checkLinks(nodes, id, links);
    readStory(nodes, graph).check();
    if (!isFirst) checkSuspects(nodes);
}

// --- who is who

// What its texts call a node; without them their key.
std::string nameOf(const json& nodes, const std::string& id, const Source& source) {
    // For a case at "cases/C2.json" the texts are read from "cases/C2_infos_en_US.strings".
    const std::string key = nodes.at(id).at("name"), texts = source.path.substr(0, source.path.rfind('.')) + "_infos_en_US.strings";
    std::ifstream file(texts);
    for (std::string line; std::getline(file, line);) {
        // rfind from position 0 only asks whether the line starts with the key. The colon belongs
        // to the test, so that "anna" doesn't take the line of "anna_old". A file that can't be
        // opened gives no lines, and the key itself is used.
        if (line.rfind(key + ":", 0) == 0) return id + " " + line.substr(key.size() + 1);
    }
    return id + " " + key;
}

// --- where a mistake stands

std::size_t findKey(const std::string& text, const std::string& key, std::size_t from) {
    const std::string quoted = "\"" + key + "\"";
    for (std::size_t at = text.find(quoted, from); at != std::string::npos; at = text.find(quoted, at + 1)) {
        // Only a quoted word with a colon after it is a key. In "type": "stage" the search for
        // stage goes past this value and on to a place where it names something.
        const std::size_t next = text.find_first_not_of(" \t\r\n", at + quoted.size());
        if (next != std::string::npos && text[next] == ':') return at;
    }
    return std::string::npos;
}

std::size_t findPart(const std::string& text, const std::string& part, std::size_t from) {
    if (part[0] == '=') return text.find(part.substr(1), from);
    if (part[0] != '#') return findKey(text, part, from);
    // "#0" leads to the first brace after from, "#2" to the third; from itself is not looked at
    // again.
    for (int count = std::stoi(part.substr(1)); count >= 0; --count) from = text.find('{', from + 1);
    return from;
}

int findLine(const std::string& text, const std::vector<std::string>& place) {
    std::size_t at = 0;
    // Each part is searched from where the one before was found: for "nodes", "12", "mode" that is
    // the first "mode" after the key "12". A part that isn't found gives npos, which min turns
    // into the end of the text, so that the count below stays within it.
    for (const std::string& part : place) at = std::min(findPart(text, part, at), text.size());
    return 1 + static_cast<int>(std::count(text.begin(), text.begin() + static_cast<std::ptrdiff_t>(at), '\n'));
}

}  // namespace

// The name needs a folder before it: "cases/C12.json" is a case, "C12.json" alone or
// "cases/C12b.json" is not.
bool isCase(const Source& source) { return std::regex_search(source.name, std::regex("/C[0-9]+\\.json$")); }

std::vector<std::string> listMoodFiles(const Source& source) {
    namespace fs = std::filesystem;
    std::vector<std::string> files;
    const fs::path film = source.folder() + "drawing/speaker.blocks", signs = source.folder() + "data/content/assets/dialog_fx";
    if (fs::exists(film)) files.push_back(film);
    if (!fs::exists(signs)) return files;
    for (const auto& sign : fs::directory_iterator(signs)) files.push_back(sign.path());
    // A directory is listed in no certain order; sorted, the same files give the same list on
    // every machine.
    std::sort(files.begin(), files.end());
    return files;
}

std::string listSuspects(const Source& source) {
    const json nodes = json::parse(source.text).at("nodes"), charge = nodes.at(std::to_string(kAccusationNode));
    const Numbers evidence = setOf(charge, "evidence");
    // The first row is the heading, with two empty cells above the names and the word "killer".
    // Every row then has one cell for each piece of evidence, and as all of them walk the same
    // sorted set, the cells stand below their headings.
    std::vector<std::vector<std::string>> rows = {{"", ""}};
    for (const int each : evidence) rows[0].push_back(nameOf(nodes, std::to_string(each), source));
    for (const auto& [id, node] : nodes.items()) {
        if (!isSuspect(id, node)) continue;
        const Numbers matching = setOf(node, "matching_evidence");
        rows.push_back({nameOf(nodes, id, source), charge.at("killer").dump() == id ? "killer" : ""});
        for (const int each : evidence) rows.back().push_back(matching.count(each) ? "fits" : "-");
    }
    return inColumns(rows);
}

void checkCase(const Source& source) {
    // Only a CaseMistake is given a line here; other exceptions, such as those of the JSON parser,
    // pass through unchanged.
    try {
        check(json::parse(source.text), listMoodFiles(source), std::filesystem::path(source.name).filename() == "C1.json");
    } catch (const CaseMistake& mistake) {
        throw Fault(source.path, findLine(source.text, mistake.place), mistake.what);
    }
}

}  // namespace packer
