#include "CaseFile.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <initializer_list>
#include <map>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>
#include <sstream>

namespace packer {

namespace {

using nlohmann::json;
using Ids = std::set<std::string>;

const Ids kTypes = {"chapter",   "stage",    "investigate", "clue",   "sample",   "dialog",   "suspect",        "attribute",
                    "evidence",  "quote",    "location",    "charge", "end_case", "end_city", "unlock_case_two"};
const char* const kReferences[] = {
    "start_cinematic", "end_cinematic", "on_unlocked_cinematic", "show_popup", "key_items", "examine_result", "stage", "stages",
    "attributes", "matching_evidence", "killer", "victim", "weapon", "evidence", "suspect_id"};
const char* const kProofs[] = {"victim", "weapon", "evidence"};  // the arrest waits for them by itself
const char* const kSpeakers[] = {"view_resource", "view_resource_bis"};
const char* const kMoods[] = {"mode", "mode_bis"};
constexpr int kFirstOfCase = 100;  // smaller numbers are people of the city

// The ids in a list, or the one number. (The victim's body is a sample with "victim": true.)
Ids idsOf(const json& record, const char* key) {
    Ids ids;
    const auto value = record.find(key);
    if (value == record.end()) return ids;
    const json list = value->is_array() ? *value : json::array({*value});
    for (const json& id : list) {
        if (id.is_number()) ids.insert(id.dump());
    }
    return ids;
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
        for (const char* part : {"nodes", "graph"}) {
            if (!_case.contains(part) || !_case[part].is_object()) throw Fault(_source.path, 0, std::string("a case has \"") + part + "\"");
        }
        _checkIds(_case, "start", {});
        for (const auto& [id, node] : _case["nodes"].items()) _checkNode(id, node);
        for (const auto& [id, links] : _case["graph"].items()) {
            if (!_case["nodes"].contains(id)) _refuse({"graph", id}, "there is no node " + id);
            _checkIds(links, "triggered_by", {"graph", id});
            _triggers[id] = idsOf(links, "triggered_by");
        }
        _checkOrder();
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

    void _checkIds(const json& record, const char* key, Path path) const {
        path.emplace_back(key);
        for (const std::string& id : idsOf(record, key)) {
            if (!_case["nodes"].contains(id)) _refuse(path, std::string(key) + ": there is no node " + id);
        }
    }

    void _checkNode(const std::string& id, const json& node) const {
        const std::string type = node.value("type", "");
        if (!kTypes.count(type)) _refuse({"nodes", id}, "node " + id + " has the unknown type \"" + type + "\"");
        for (const char* key : kReferences) _checkIds(node, key, {"nodes", id});
        for (const json& line : node.value("lines", json::array())) {
            for (const char* key : kSpeakers) {
                if (line.value(key, 0) >= kFirstOfCase) _checkIds(line, key, {"nodes", id, "lines"});
            }
            for (const char* key : kMoods) {
                const std::string mood = line.value(key, "");
                if (!_moods.know(mood)) _refuse({"nodes", id, "lines"}, "nobody can show the mood \"" + mood + "\"", mood);
            }
        }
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
        std::string arrest;
        for (const auto& [id, node] : nodes.items()) {
            if (node["type"] != "charge") continue;
            arrest = id;
            for (const char* key : kProofs) _triggers[id].merge(idsOf(node, key));
        }
        std::map<std::string, int> weights;
        for (const auto& [id, node] : nodes.items()) {
            const int weight = node.value("weight", 0);
            if (weight == 0) continue;
            if (!arrest.empty() && id != arrest && !_before(arrest).count(id) && !_before(id).count(arrest)) {
                _refuse({"graph", arrest}, "node " + arrest + " has to wait for " + id + ": put it, or what follows it, into triggered_by");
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
