/*
 * Checks the JSON of a case against a table of records written as text. readRecords() turns that
 * table into a map from record name to fields, and RecordCheck walks the case with it:
 * _checkRecord() looks at keys, _checkField() sorts single values from lists, and _checkValue()
 * tests a value and goes back to _checkRecord() for a nested record. The path to the current value
 * is handed down on the way, so that the first mistake found is thrown as a CaseMistake with its
 * place. Node numbers and moods are tested against the case itself and the given mood files.
 */
#include "CaseRecords.h"

#include <filesystem>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>
#include <sstream>

#include "CaseMistake.h"
#include "Script.h"

namespace packer {

namespace {

using nlohmann::json;
using Path = std::vector<std::string>;

// Each record with its fields, which may be missing where "?" stands. A word alone takes in the fields of that record. A field holds
//   text, number, flag, list, record
//   speaker, mood     who says a line, and with which face
//   a|b               one of these words; where "_" ends them, more may follow behind "_"; where "..." ends one, anything
//   #a|b              the number of a node of one of these types
//   {a}               a record of this table
// and with "*" also a list of them, with "[]" only a list.
const char kRecords[] = R"(
case             start:number partner:number nodes:record graph:record
links            triggered_by:#chapter|investigate|clue|sample|dialog|evidence|attribute|charge[]

node             type:chapter|stage|investigate|clue|sample|evidence|attribute|quote|suspect|charge|dialog|location|end_case|end_city|
                      unlock_case_two
                 on_unlocked_cinematic?:#dialog*
shown            node name:text info?:text view_resource:text
played           node start_cinematic?:#dialog* end_cinematic?:#dialog*
task             played weight:number

chapter          shown played star_cost?:number app_resource:text weight_sum:number partner?:number star_cost_variants?:record
stage            shown played app_resource:text preset:number preset_variants?:record needed_stars?:number mode?:differences|puzzle|time_attack
investigate      task stage:#stage key_items?:#clue|sample|evidence|quote*
clue             shown task star_cost?:number mode:restore|scratch|find|reveal|findTheSame|decode|decrypt|cleaner|microscope_ additional_resource?:text*
                 examine_result?:#clue|sample|evidence|attribute|quote instructions?:flag find_scale?:number find_the_same_params?:list[]
                 decode_params?:record decrypt_params?:record cleaner_params?:record microscope_params?:record
sample           shown task analysis_time?:number victim?:flag
                 mode:astronomy|autopsy|blood|bullet|dataBase|fabric|fiber|fingerPrints|firstFingerPrints|forgery|hair|historian|
                      inventor|mechanic|occult|profiler|research|shoePrint|skincells|substance|symbol|tyrePrint|weapon_
evidence         shown related_to?:attribute|feature|age|weight|eyes|blood|height|looks
attribute        shown
quote            node name?:text info?:text view_resource?:text case_id?:text
suspect          shown attributes?:#attribute* matching_evidence?:#evidence* features?:{features} multiple?:number
features         age?:text weight?:text height?:text eyes?:text blood?:text
charge           task star_cost?:number killer:#suspect victim:#evidence weapon:#evidence evidence?:#evidence*
location         node name?:text info?:text view_resource?:text stages?:#stage*
end_case         node star_cost?:number star_cost_variants?:record
end_city         end_case
unlock_case_two  end_case

dialog           played star_cost?:number app_resource:text lines:{line}[] name?:text info?:text suspect_id?:#suspect* weight?:number action?:text
                 show_popup?:#stage|investigate|clue|sample|evidence|attribute|suspect* reward?:{reward}* style?:flashback start_left?:flag
                 splitscreen_resource?:text splitscreen_side?:left|right intertitle?:record
line             app_resource:text view_resource?:speaker mode?:mood view_resource_bis?:speaker mode_bis?:mood npc_spacing?:number name?:text
                 splitscreen?:flag clear_side?:left|right animation_resource?:text is_animation_looping?:flag bg_color?:number
reward           type:food_0|food_1|food_2|energy|coins|lucky_card|completemeal|booster_1|booster_2|booster_3|sticker_pack|stickers|
                      xp|item_... quantity:number
)";

// One field of the table, taken apart: "lines:{line}[]" holds "{line}" and is needed, and both
// list flags are set. With "*" only mayBeList is set, so a single value passes too.
struct Field {
    std::string holds;
    bool isNeeded, mayBeList, isList;
};
using Record = std::map<std::string, Field>;

// Reads the table line by line. A word at the very start of a line opens a record, and an indented
// line goes on with the record before it. Word lists broken after a "|" are joined first, as each
// field has to be one word without blanks.
std::map<std::string, Record> readRecords() {
    const std::regex brokenWords("\\|\\s+"), field("(\\w+)([?]?):([^*\\[]+)(\\*|\\[\\])?");
    std::map<std::string, Record> records;
    Record* record = nullptr;
    for (const std::string& line : linesOf(std::regex_replace(kRecords, brokenWords, "|"))) {
        std::istringstream words(line);
        std::string word;
        // The pointer stays good while more records are added, since a std::map doesn't move its
        // elements.
        if (!line.empty() && line[0] != ' ' && words >> word) record = &records[word];
        for (std::smatch match; words >> word;) {
            // "star_cost?:number" gives {"number", false, false, false}: the "?" fills the second
            // group, and the missing fourth group leaves both list flags off.
            if (std::regex_match(word, match, field)) (*record)[match[1]] = {match[3], match[2].length() == 0, match[4].matched, match[4] == "[]"};
            else record->insert(records.at(word).begin(), records.at(word).end());
        }
    }
    return records;
}

// What a field holds that is no more than that.
struct Plain {
    // A test of the json class itself, called through the pointer in _checkValue().
    bool (json::*fits)() const noexcept;
    const char* name;
};
const std::map<std::string, Plain> kPlain = {{"text", {&json::is_string, "text"}},
                                             {"number", {&json::is_number, "a number"}},
                                             {"flag", {&json::is_boolean, "true or false"}},
                                             {"list", {&json::is_array, "lists"}},
                                             {"record", {&json::is_object, "a record"}}};

constexpr int kFirstOfCase = 100;  // smaller numbers are people of the city

// "a|b|c" as "a, b or c".
std::string list(const std::string& words) {
    // The last "|" has to be replaced first: "a|b|c" becomes "a|b or c" and then "a, b or c". The
    // other way round no "|" would be left for the "or".
    return std::regex_replace(std::regex_replace(words, std::regex("\\|(?=[^|]*$)"), " or "), std::regex("\\|"), ", ");
}

// The bars around both sides let only whole words match: "age" isn't found in "stage|clue".
bool contains(const std::string& words, const std::string& word) { return ("|" + words + "|").find("|" + word + "|") != std::string::npos; }

std::string listFields(const Record& record) {
    std::string names;
    for (const auto& [name, field] : record) names += (names.empty() ? "" : ", ") + name;
    return names;
}

// "angry_storm" is a face and a sign: a sequence of the film of those who speak, and a film of its own.
struct Moods {
    std::set<std::string> faces, signs;

    // A file ending in .film gives a sign by its bare name. Any other file is read for the faces
    // it lists.
    explicit Moods(const std::vector<std::string>& files) {
        for (const std::string& file : files) {
            const std::filesystem::path path(file);
            if (path.extension() == ".film") signs.insert(path.stem());
            else _readFaces(file);
        }
    }

    // Splits at the first "_", so a sign may have further underscores in its name but a face may
    // have none. "angry_storm" needs the face "angry" and the sign "storm", "angry" alone only the
    // face. An empty mood passes.
    bool know(const std::string& mood) const {
        const size_t gap = mood.find('_');
        return mood.empty() || (faces.count(mood.substr(0, gap)) && (gap == std::string::npos || signs.count(mood.substr(gap + 1))));
    }

private:
    // Takes the second word of each line that begins with "sequence"; other lines, and those of a
    // single word, are passed over.
    void _readFaces(const std::string& file) {
        std::ifstream film(file);
        std::string word, name;
        for (std::string line; std::getline(film, line);) {
            if (std::istringstream(line) >> word >> name && word == "sequence") faces.insert(name);
        }
    }
};

class RecordCheck {
public:
    // The case is kept by reference and has to outlive the check; the mood files are read at once.
    RecordCheck(const json& theCase, const std::vector<std::string>& moodFiles) : _case(theCase), _moods(moodFiles) {}

    // The order matters: the case as a whole, then the types of all nodes, then the nodes
    // themselves and the graph. Each stage reads without further tests what the one before has
    // made sure of.
    void run() const {
        // Makes sure that "nodes" and "graph" are there and are records. The [] of a const json
        // doesn't test for a missing key.
        _checkRecord("case", _case, {});
        const json& nodes = _case["nodes"];
        for (const auto& [id, node] : nodes.items()) {
            // Nine digits fit into an int: 999999999 is below 2147483647.
            const bool isNumber = std::regex_match(id, std::regex("[0-9]{1,9}"));
            if (!isNumber) throw CaseMistake{{"nodes", id}, "\"" + id + "\" is no number of one to nine digits"};
            if (!node.is_object() || !node.contains("type")) throw CaseMistake{{"nodes", id}, "node " + id + " has no type"};
            // A loop of its own, because a node may point to one that comes later, and
            // _checkNumber() reads the type of that other node untested. Each type allowed here
            // also has a record of the same name, which the next loop looks up.
            _checkValue(_records.at("node").at("type").holds, node["type"], {"nodes", id, "type"});
        }
        for (const auto& [id, node] : nodes.items()) _checkRecord(node["type"], node, {"nodes", id});
        for (const auto& [id, links] : _case["graph"].items()) {
            if (!nodes.contains(id)) throw CaseMistake{{"graph", id}, "there is no node " + id};
            _checkRecord("links", links, {"graph", id});
        }
    }

private:
    // Unknown keys are looked for before missing ones, so a misspelt field is reported under the
    // name it was written with.
    void _checkRecord(const std::string& name, const json& record, const Path& place) const {
        const Record& fields = _records.at(name);
        if (!record.is_object()) throw CaseMistake{place, name + " is a record: {...}"};
        for (const auto& [key, value] : record.items()) {
            Path here = place;
            here.push_back(key);
            const auto field = fields.find(key);
            if (field == fields.end()) throw CaseMistake{here, name + " has no field \"" + key + "\", only " + listFields(fields)};
            _checkField(field->second, value, here);
        }
        for (const auto& [key, field] : fields) {
            if (field.isNeeded && !record.contains(key)) throw CaseMistake{place, name + " needs the field \"" + key + "\""};
        }
    }

    // A single value is tested directly, a list element by element with the same "holds". So
    // "list[]" means a list whose elements are lists themselves.
    void _checkField(const Field& field, const json& value, const Path& place) const {
        if (!value.is_array()) {
            if (field.isList) throw CaseMistake{place, place.back() + " takes a list: [" + value.dump() + "]"};
            return _checkValue(field.holds, value, place);
        }
        if (!field.mayBeList) throw CaseMistake{place, place.back() + " takes no list"};
        // An optional list may be empty, a needed one may not.
        if (field.isNeeded && value.empty()) throw CaseMistake{place, place.back() + " is empty"};
        for (size_t i = 0; i < value.size(); ++i) {
            Path here = place;
            // Only records get their index into the place. For a plain element _makeMistake() adds
            // the value, which is enough to find it.
            if (value[i].is_object()) here.push_back("#" + std::to_string(i));
            _checkValue(field.holds, value[i], here);
        }
    }

    // The first character of "holds" or its whole word decides what is tested; whatever is none of
    // the special kinds is a list of words.
    void _checkValue(const std::string& holds, const json& value, const Path& place) const {
        const auto plain = kPlain.find(holds);
        if (plain != kPlain.end()) return _expect((value.*plain->second.fits)(), plain->second.name, value, place);
        if (holds[0] == '{') return _checkRecord(holds.substr(1, holds.size() - 2), value, place);
        if (holds[0] == '#') return _checkNumber(holds.substr(1), value, place);
        if (holds == "speaker") return _checkSpeaker(value, place);
        // Something other than a string becomes "?", which is in none of the word lists and so is
        // refused below.
        const std::string word = value.is_string() ? value.get<std::string>() : "?";
        if (holds == "mood") return _expect(_moods.know(word), "a face of speaker.blocks, and a sign of dialog_fx behind \"_\"", value, place);
        // A "_" at the end of the list goes for all its words: with "restore|microscope_" the
        // value "microscope_2" is cut to "microscope" and found.
        const bool mayGoOn = holds.back() == '_';
        const std::string words = holds.substr(0, holds.size() - mayGoOn), start = mayGoOn ? word.substr(0, word.find('_')) : word;
        // For "item_7" this looks for "item_...". Without a "_" in the word, npos + 1 wraps round
        // to 0 and only "..." is looked for, which isn't a word of its own in the table.
        const bool isOpen = contains(words, word.substr(0, word.find('_') + 1) + "...");
        _expect(isOpen || contains(words, start), list(words), value, place);
    }

    // Speakers below kFirstOfCase need no node in the case: 42 passes as it is, while 601 has to
    // be the number of a suspect.
    void _checkSpeaker(const json& value, const Path& place) const {
        _expect(value.is_number_integer(), "a number", value, place);
        if (value >= kFirstOfCase) _checkNumber("suspect", value, place);
    }

    void _checkNumber(const std::string& types, const json& value, const Path& place) const {
        _expect(value.is_number_integer(), "the number of a node", value, place);
        // The keys of "nodes" are strings, so the number 601 is looked up as "601".
        const std::string id = value.dump();
        if (!_case["nodes"].contains(id)) throw _makeMistake(place, value, ": there is no node " + id);
        const std::string type = _case["nodes"][id]["type"];
        if (!contains(types, type)) throw _makeMistake(place, value, ": " + id + " is of the type " + type + ", not " + list(types));
    }

    // Throws unless the value fits; the message names the field, what it takes and what it got.
    void _expect(bool fits, const std::string& what, const json& value, const Path& place) const {
        if (!fits) throw _makeMistake(place, value, " takes " + what + ", not " + value.dump());
    }

    // Takes the place by value, as it gets the value as a last step. The field's name has to be
    // read before that: a wrong 601 in "stage" gives the place nodes, 12, stage, =601 and a
    // message that begins with "stage".
    static CaseMistake _makeMistake(Path place, const json& value, const std::string& what) {
        const std::string field = place.back();
        place.push_back("=" + value.dump());
        return {place, field + what};
    }

    const json& _case;
    const Moods _moods;
    const std::map<std::string, Record> _records = readRecords();
};

}  // namespace

void checkCaseRecords(const json& theCase, const std::vector<std::string>& moodFiles) { RecordCheck(theCase, moodFiles).run(); }

}  // namespace packer
