#include "CaseFile.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>
#include <sstream>

namespace packer {

namespace {

using nlohmann::json;
using Ids = std::set<std::string>;

Ids wordsOf(const std::string& text) {
    std::istringstream words(text);
    return Ids(std::istream_iterator<std::string>(words), {});
}

const Ids kTypes = wordsOf(
    "chapter stage investigate clue sample dialog suspect attribute evidence quote location charge end_case end_city unlock_case_two");
const Ids kSteps = wordsOf("chapter investigate clue sample charge end_case end_city unlock_case_two");  // all of them have to come
const Ids kEnds = wordsOf("end_case end_city");

// All that the game reads of a node, so that a misspelt field isn't passed over in silence.
const Ids kFields = wordsOf(
    "type name info view_resource app_resource weight star_cost star_cost_variants reward "
    "start_cinematic end_cinematic on_unlocked_cinematic show_popup weight_sum partner "
    "stage stages mode preset preset_variants needed_stars key_items victim analysis_time "
    "instructions examine_result additional_resource find_scale find_the_same_params decode_params decrypt_params cleaner_params "
    "microscope_params related_to attributes matching_evidence features multiple killer weapon evidence "
    "suspect_id action lines style intertitle start_left splitscreen_resource splitscreen_side case_id");

const struct { const char *type, *field; } kNeeded[] = {{"investigate", "stage"}, {"stage", "app_resource"}, {"charge", "killer"}};

// Steps that the game knows by their numbers.
const std::map<std::string, Ids> kNumbers = {
    {"stage", wordsOf("1011 1012 1013 1021 1022 1023 1031 1032 1033")}, {"charge", {"777"}}, {"unlock_case_two", {"999"}},
    {"end_case", {"9999"}}, {"end_city", {"9999"}}};

// The games of scenes, and those of clues, whose names go on behind "_".
const std::map<std::string, Ids> kGames = {
    {"stage", wordsOf("differences puzzle time_attack")},
    {"clue", wordsOf("restore scratch find reveal findTheSame decode decrypt cleaner microscope")}};

// What refers to other nodes: by one number or by several, but for those of which the game reads only one, or only a list.
const Ids kReferences = wordsOf(
    "start_cinematic end_cinematic on_unlocked_cinematic show_popup key_items examine_result stage stages attributes matching_evidence "
    "killer victim weapon evidence suspect_id");
const Ids kSingle = wordsOf("start stage killer victim weapon view_resource view_resource_bis"), kListed = {"triggered_by"};
const char* const kProofs[] = {"victim", "weapon", "evidence"};  // the arrest waits for them by itself
const char* const kSpeakers[] = {"view_resource", "view_resource_bis"};
const char* const kMoods[] = {"mode", "mode_bis"};
constexpr int kFirstOfCase = 100;  // smaller numbers are people of the city
constexpr int kStarsOfScene = 5;

bool isOnWall(int suspect) { return (suspect >= 601 && suspect <= 605) || (suspect >= 6001 && suspect <= 6099); }

// The ids in a list, or the one number. (The victim's body is a sample with "victim": true.)
Ids idsOf(const json& record, const std::string& key) {
    Ids ids;
    const auto value = record.find(key);
    if (value == record.end() || value->is_boolean()) return ids;
    const json list = value->is_array() ? *value : json::array({*value});
    for (const json& id : list) ids.insert(id.dump());
    return ids;
}

std::string join(const Ids& words) {
    std::string text;
    for (const std::string& word : words) text += (text.empty() ? "" : ", ") + word;
    return text;
}

// "angry_storm" is a face and a sign: a sequence of the film of those who speak, and a film of its own.
struct Moods {
    Ids faces, signs;

    explicit Moods(const std::vector<std::string>& files) {
        for (const std::string& file : files) {
            const std::filesystem::path path(file);
            if (path.extension() == ".film") signs.insert(path.stem());
            else _readFaces(file);
        }
    }

    bool know(const std::string& mood) const {
        const size_t gap = mood.find('_');
        return mood.empty() || (faces.count(mood.substr(0, gap)) && (gap == std::string::npos || signs.count(mood.substr(gap + 1))));
    }

private:
    void _readFaces(const std::string& file) {
        std::ifstream film(file);
        std::string word, name;
        for (std::string line; std::getline(film, line);) {
            if (std::istringstream(line) >> word >> name && word == "sequence") faces.insert(name);
        }
    }
};

class CaseCheck {
public:
    explicit CaseCheck(const Source& source) : _source(source), _case(json::parse(source.text)), _moods(listMoodFiles(source)) {}

    void run() {
        for (const char* part : {"start", "nodes", "graph"}) {
            if (!_case.contains(part)) throw Fault(_source.path, 0, std::string("a case has \"") + part + "\"");
        }
        _checkIds(_case, "start", {});
        for (const auto& [id, node] : _case["nodes"].items()) _checkNode(id, node);
        for (const auto& [id, links] : _case["graph"].items()) {
            if (!_case["nodes"].contains(id)) _refuse({"graph", id}, "there is no node " + id);
            _checkIds(links, "triggered_by", {"graph", id});
            _triggers[id] = idsOf(links, "triggered_by");
        }
        _linkArrest();
        _checkWay();
        _checkOrder();
        _checkStars();
    }

private:
    using Path = std::vector<std::string>;  // keys, from the outside in

    // At the value, or behind the path's last key.
    [[noreturn]] void _refuse(const Path& path, const std::string& what, const std::string& value = "") const {
        size_t place = 0;
        const auto goTo = [&](const std::string& text) { place = std::min(_source.text.find(text, place), _source.text.size()); };
        for (const std::string& key : path) goTo("\"" + key + "\":");
        if (!value.empty()) goTo("\"" + value + "\"");
        const auto lines = std::count(_source.text.begin(), _source.text.begin() + static_cast<std::ptrdiff_t>(place), '\n');
        throw Fault(_source.path, static_cast<int>(lines) + 1, what);
    }

    void _checkIds(const json& record, const std::string& field, Path path) const {
        path.push_back(field);
        const bool isList = record.contains(field) && record[field].is_array();
        if (isList && kSingle.count(field)) _refuse(path, field + " takes one number");
        if (!isList && kListed.count(field)) _refuse(path, field + " takes a list of numbers");
        for (const std::string& id : idsOf(record, field)) {
            if (id.find_first_not_of("0123456789") != std::string::npos) _refuse(path, field + ": " + id + " is no number");
            if (!_case["nodes"].contains(id)) _refuse(path, field + ": there is no node " + id);
        }
    }

    void _checkNode(const std::string& id, const json& node) const {
        const std::string type = node.value("type", ""), named = "node " + id;
        if (!kTypes.count(type)) _refuse({"nodes", id}, named + " has the unknown type \"" + type + "\"");
        for (const auto& [field, value] : node.items()) {
            if (!kFields.count(field)) _refuse({"nodes", id, field}, named + " has the unknown field \"" + field + "\"");
        }
        for (const auto& need : kNeeded) {
            if (type == need.type && !node.contains(need.field)) _refuse({"nodes", id}, named + " has no " + need.field);
        }
        const auto numbers = kNumbers.find(type);
        if (numbers != kNumbers.end() && !numbers->second.count(id)) {
            _refuse({"nodes", id}, named + ": the number of " + type + " is " + join(numbers->second));
        }
        for (const std::string& field : kReferences) _checkIds(node, field, {"nodes", id});
        _checkGame(id, node);
        _checkSuspects(id, node);
        for (const json& line : node.value("lines", json::array())) _checkLine(id, line);
    }

    void _checkGame(const std::string& id, const json& node) const {
        const auto games = kGames.find(node["type"]);
        const std::string mode = node.value("mode", "");
        if (mode.empty() || games == kGames.end()) return;
        const std::string name = games->first == "clue" ? mode.substr(0, mode.find('_')) : mode;
        if (!games->second.count(name)) _refuse({"nodes", id, "mode"}, "there is no game \"" + name + "\", only " + join(games->second));
    }

    void _checkSuspects(const std::string& id, const json& node) const {
        for (const char* key : {"killer", "suspect_id"}) {
            for (const std::string& suspect : idsOf(node, key)) {
                if (!isOnWall(std::stoi(suspect))) _refuse({"nodes", id, key}, std::string(key) + ": only 601-605 and 6001-6099 stand on the wall");
            }
        }
        const bool isTalk = node["type"] == "dialog" && node.value("weight", 0) > 0;
        if (isTalk && !node.contains("suspect_id")) _refuse({"nodes", id}, "node " + id + " has a weight, but no suspect_id to talk to");
    }

    void _checkLine(const std::string& id, const json& line) const {
        for (const char* key : kSpeakers) {
            if (line.value(key, 0) >= kFirstOfCase) _checkIds(line, key, {"nodes", id, "lines"});
        }
        for (const char* key : kMoods) {
            const std::string mood = line.value(key, "");
            if (!_moods.know(mood)) _refuse({"nodes", id, "lines"}, "nobody can show the mood \"" + mood + "\"", mood);
        }
    }

    void _linkArrest() {
        for (const auto& [id, node] : _case["nodes"].items()) {
            if (node["type"] != "charge") continue;
            _arrest = id;
            for (const char* key : kProofs) _triggers[id].merge(idsOf(node, key));
        }
    }

    // Each step comes once all that it waits for is done, from the start on.
    void _checkWay() const {
        Ids come = {_case["start"].dump()};
        for (size_t before = 0; before != come.size();) {
            before = come.size();
            for (const auto& [id, triggers] : _triggers) {
                if (!triggers.empty() && std::includes(come.begin(), come.end(), triggers.begin(), triggers.end())) come.insert(id);
            }
        }
        const json& nodes = _case["nodes"];
        for (const auto& [id, node] : nodes.items()) {
            if ((node.value("weight", 0) > 0 || kSteps.count(node["type"])) && !come.count(id)) _refuseMissing(id, come);
        }
        const auto isEnd = [](const json& node) { return kEnds.count(node["type"]) > 0; };
        if (std::none_of(nodes.begin(), nodes.end(), isEnd)) _refuse({"nodes"}, "the case has no end_case or end_city");
    }

    // A step that never comes keeps others away: the first of them in the story is the one to name.
    [[noreturn]] void _refuseMissing(std::string id, const Ids& come) const {
        Ids seen;
        while (seen.insert(id).second) {
            const auto links = _triggers.find(id);
            if (links == _triggers.end() || links->second.empty()) {
                _refuse({"nodes", id}, "node " + id + " never comes: the graph has nothing that leads to it");
            }
            id = *std::find_if(links->second.begin(), links->second.end(), [&](const std::string& trigger) { return !come.count(trigger); });
        }
        _refuse({"graph", id}, "node " + id + " never comes: it waits for what waits for it");
    }

    void _checkStars() const {
        int cost = 0, stars = 0;
        for (const json& node : _case["nodes"]) {
            cost += node.value("star_cost", 0);
            if (node["type"] == "stage") stars += kStarsOfScene;
        }
        const std::string sums = std::to_string(cost) + ", but the scenes bring " + std::to_string(stars);
        if (cost > stars) _refuse({"nodes"}, "all star_cost together are " + sums);
    }

    // All that must be done before a node.
    const Ids& _before(const std::string& id) {
        const auto [found, isNew] = _earlier.insert({id, {}});
        if (!isNew) return found->second;
        Ids all = _triggers[id];
        for (const std::string& trigger : _triggers[id]) all.insert(_before(trigger).begin(), _before(trigger).end());
        return found->second = all;
    }

    void _checkOrder() {
        const json& nodes = _case["nodes"];
        std::map<std::string, int> weights;
        for (const auto& [id, node] : nodes.items()) {
            const int weight = node.value("weight", 0);
            if (weight == 0) continue;
            if (!_arrest.empty() && id != _arrest && !_before(_arrest).count(id) && !_before(id).count(_arrest)) {
                _refuse({"graph", _arrest}, "node " + _arrest + " has to wait for " + id + ": put it, or what follows it, into triggered_by");
            }
            weights[_chapterOf(id)] += weight;
        }
        for (const auto& [id, node] : nodes.items()) {
            if (node["type"] != "chapter" || node.value("weight_sum", 0) == weights[id]) continue;
            _refuse({"nodes", id, "weight_sum"}, "the tasks of chapter " + id + " weigh " + std::to_string(weights[id]));
        }
    }

    // The last one that has begun.
    std::string _chapterOf(const std::string& id) {
        int last = 0;
        for (const std::string& each : _before(id)) {
            if (_case["nodes"][each]["type"] == "chapter") last = std::max(last, std::stoi(each));
        }
        return std::to_string(last);
    }

    const Source& _source;
    const json _case;
    const Moods _moods;
    std::string _arrest;
    std::map<std::string, Ids> _triggers, _earlier;
};

}  // namespace

bool isCase(const Source& source) { return std::regex_search(source.name, std::regex("/C[0-9]+\\.json$")); }

std::vector<std::string> listMoodFiles(const Source& source) {
    namespace fs = std::filesystem;
    std::vector<std::string> files;
    const fs::path film = source.folder() + "drawing/speaker.blocks", signs = source.folder() + "data/content/assets/dialog_fx";
    if (fs::exists(film)) files.push_back(film);
    if (!fs::exists(signs)) return files;
    for (const auto& sign : fs::directory_iterator(signs)) files.push_back(sign.path());
    std::sort(files.begin(), files.end());
    return files;
}

void checkCase(const Source& source) {
    try {
        CaseCheck(source).run();
    } catch (const json::exception& mistake) {
        throw Fault(source.path, 0, mistake.what());
    }
}

}  // namespace packer
