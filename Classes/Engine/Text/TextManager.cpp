/*
 * Looks up texts by key in a row of sources, fills in arguments, and treats capitals and markup.
 * All functions share one state: the sources, the interpreter for expressions, the names of the
 * loaded case and stage, and the player. setLanguage rebuilds the sources and the interpreter from
 * the remembered names; the load functions replace single sources in between. A text passes from
 * the first source that has it through getTextWithArgs, and callers then apply the markup
 * functions to the result.
 */
#include "Text/TextManager.h"

#include <algorithm>
#include <array>
#include <map>

#include "Script/Interpreter.h"
#include "Text/DialogKey.h"
#include "Text/TextPlayer.h"
#include "Text/TextSource.h"
#include "Util/FileUtils.h"
#include "Util/utilsText.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/files/CCUnicode.h"

namespace vorlane::TextManager {

namespace {

// The sources in the order in which they are asked.
enum Slot { Content, CaseLines, CaseInfos, Stage, AvatarShop, Stickers, SlotCount };

// The player is a bare pointer that init leaves as it is. Whoever sets it must keep the object
// alive or set another, since the variables and the markup read it later.
struct {
    std::string language = "en_US";
    bool packLoaded = false;
    NativeLang::Interpreter interpreter;
    std::array<std::unique_ptr<TextSource>, SlotCount> sources;
    std::string caseName, stageName;
    std::string defaultText;
    std::map<char16_t, char16_t> capitals;
    TextPlayer* player = nullptr;
} state;

void open(Slot slot, const std::string& baseName, bool linesFormat = false) {
    state.sources[slot] = TextSource::create(baseName, linesFormat, state.interpreter);
}

// Holds the capitals that the ASCII rule of toUpperChar can't give. Each range keeps its distance:
// 0x00E9 lies 9 above 0x00E0 and becomes 0x00C9. The ranges leave out 0x00F7, the division sign,
// which has no capital.
void buildCapitals() {
    state.capitals.clear();
    const auto addRange = [](char16_t first, char16_t last, char16_t firstCapital) {
        for (char16_t unit = first; unit <= last; ++unit) state.capitals[unit] = static_cast<char16_t>(firstCapital + unit - first);
    };
    addRange(0x00E0, 0x00EF, 0x00C0);
    addRange(0x00F1, 0x00F6, 0x00D1);
    addRange(0x00F9, 0x00FC, 0x00D9);
    addRange(0x0430, 0x044F, 0x0410);
    state.capitals[0x0131] = u'I';
    state.capitals[0x0153] = 0x0152;
    state.capitals[0x011F] = 0x011E;
    state.capitals[0x015F] = 0x015E;
    // Turkish writes the capital of "i" with a dot. toUpperChar asks this map before its ASCII
    // rule, so the entry wins, and the map has to be built anew when the language changes.
    if (state.language == "tr_TR") state.capitals[u'i'] = 0x0130;
}

void loadPack() {
    // A copy that fails is logged and the next one is tried; the first that loads ends the search.
    for (const std::string& path : FileUtils::findContentCopies("languages/native/pack_" + state.language + ".native")) {
        try {
            state.interpreter.loadPack(FileUtils::readFile(path));
            state.packLoaded = true;
            return;
        } catch (const std::exception& fault) {
            CCLog("[TextManager] %s: %s", path.c_str(), fault.what());
            state.packLoaded = false;
        }
    }
}

// Empty when no file has it.
std::string find(const std::string& key, const std::vector<std::string>& arguments) {
    // The order of Slot decides when several sources have a key. An empty text counts as missing,
    // so a later source may still answer.
    for (const auto& source : state.sources) {
        const std::string text = source ? source->getText(key, arguments) : "";
        if (!text.empty()) return text;
    }
    return "";
}

std::string lookUp(const std::string& key, const std::vector<std::string>& arguments) {
    const std::string text = find(key, arguments);
    if (!text.empty()) return text;
    // Silent while there is no default text, which covers the time before setLanguage and the
    // lookup of "DefaultText" itself.
    if (!state.defaultText.empty()) CCLog("[TextManager] no text is named %s", key.c_str());
    return state.defaultText;
}

}  // namespace

void init() {
    state.language = "en_US";
    state.packLoaded = false;
    state.interpreter = NativeLang::Interpreter();
    for (auto& source : state.sources) source.reset();
    state.caseName.clear();
    state.stageName.clear();
    state.defaultText.clear();
    buildCapitals();
}

void setPlayer(TextPlayer* player) { state.player = player; }

// The code given here picks the pack and the capitals, while TextSource::create goes by
// getLanguage(), so both must name the same language.
void setLanguage(const std::string& language) {
    // Stickers have no remembered name, so whether they were loaded must be noted before the
    // sources are dropped.
    const bool hadStickers = state.sources[Stickers] != nullptr;
    for (auto& source : state.sources) source.reset();
    state.language = language;
    // Cleared before "DefaultText" is looked up, or a miss would bring back the default of the
    // previous language.
    state.defaultText.clear();
    buildCapitals();
    state.interpreter = NativeLang::Interpreter();
    loadPack();
    // The interpreter is new and has to be told about the player again.
    updatePlayerVariables();
    open(Content, "languages/text_content", true);
    state.defaultText = getText("DefaultText");
    // Reopens what was loaded before the change; an empty name means there was nothing, and the
    // call returns at once.
    loadCaseTexts(state.caseName);
    loadStageTexts(state.stageName);
    open(AvatarShop, "avatar/shop_items");
    if (hadStickers) loadStickerTexts();
}

// --- texts

std::string getText(const std::string& key) { return getTextWithArgs(key, {}); }

bool hasText(const std::string& key) { return !find(key, {}).empty(); }

// The clean-up comes before the arguments, so a curly apostrophe in an argument survives while one
// in the text becomes "'". Arguments go in one after another: if the first contains "{1}", the
// second is put in there as well.
std::string getTextWithArgs(const std::string& key, const std::vector<std::string>& arguments) {
    std::string text = lookUp(key, arguments);
    utils::replace(text, "\u00A0", " ");
    utils::replace(text, "\u2019", "'");
    // In the files a line break may be written as a backslash and an "n".
    utils::replace(text, "\\n", "\n");
    for (std::size_t i = 0; i < arguments.size(); ++i) utils::replace(text, "{" + std::to_string(i) + "}", arguments[i]);
    return text;
}

std::string getGameName() { return getText("GameName"); }

// The first source that knows the key decides, even if its text is empty and getText would look
// further.
bool isNativeText(const std::string& key) {
    for (const auto& source : state.sources) {
        if (source && source->hasKey(key)) return source->isNative() && state.packLoaded;
    }
    return false;
}

// An empty name changes nothing and keeps the loaded case. Both files are opened anew, and the
// name is remembered for setLanguage.
void loadCaseTexts(const std::string& caseName) {
    if (caseName.empty()) return;
    open(CaseLines, caseName + "_lines");
    open(CaseInfos, caseName + "_infos");
    state.caseName = caseName;
}

void loadStageTexts(const std::string& stageName) {
    if (stageName.empty()) return;
    open(Stage, stageName);
    state.stageName = stageName;
}

void loadStickerTexts() { open(Stickers, "languages/text_stickers"); }
void unloadStickerTexts() { state.sources[Stickers].reset(); }

// --- the player in expressions

void updatePlayerVariables() {
    setPlayerRankVariable();
    setPlayerGenderVariable();
    setPlayerNameVariable();
    setPlayerFirstnameVariable();
    setPlayerLastnameVariable();
}

void setPlayerRankVariable() {
    // Without a player the variable isn't touched; this holds for the other setters too.
    if (state.player) state.interpreter.setGlobalUInt32("player_rank", static_cast<uint32_t>(state.player->getRank()));
}

void setPlayerGenderVariable() {
    if (state.player) state.interpreter.setGlobalUInt32("player_gender", static_cast<uint32_t>(state.player->getGender()));
}

void setPlayerNameVariable() {
    // "player_name" is the first name as displayed, while "player_firstname" takes the one from
    // getFirstName.
    if (state.player) state.interpreter.setGlobalString("player_name", state.player->getDisplayFirstName());
}

void setPlayerFirstnameVariable() {
    if (state.player) state.interpreter.setGlobalString("player_firstname", state.player->getFirstName());
}

void setPlayerLastnameVariable() {
    if (state.player) state.interpreter.setGlobalString("player_lastname", state.player->getLastName());
}

// --- capitals

char16_t toUpperChar(char16_t unit) {
    const auto capital = state.capitals.find(unit);
    if (capital != state.capitals.end()) return capital->second;
    return unit >= u'a' && unit <= u'z' ? static_cast<char16_t>(unit - u'a' + u'A') : unit;
}

// Indices count UTF-16 units and "last" is included: "abcd" with 1 and 2 gives "aBCd". A "last"
// beyond the end is cut to it. If only one index is negative, or the text isn't valid UTF-8, the
// text comes back unchanged.
std::string toUpperCase(const std::string& text, int first, int last) {
    std::u16string units;
    if ((first < 0) != (last < 0) || !ccUtf8ToUtf16(text, units)) return text;
    const int end = static_cast<int>(units.size());
    for (int i = std::max(first, 0); i < (last < 0 ? end : std::min(end, last + 1)); ++i) {
        char16_t& unit = units[static_cast<std::size_t>(i)];
        unit = toUpperChar(unit);
    }
    return ccUtf16ToUtf8(units);
}

// --- markup

namespace {

void fillInPlayer(std::string& text, bool combined) {
    if (!state.player) return;
    if (combined) {
        // Each form in which rank and name stand together gives the rank name alone, so no gap is
        // left where the name would be.
        for (const char* both : {"{user_rank} {user_name}", "{user_name}{user_rank}", "{user_name} {user_rank}"}) {
            utils::replace(text, both, state.player->getRankName());
        }
        return;
    }
    utils::replace(text, "{user_rank}", state.player->getRankName());
    utils::replace(text, "{user_name}", state.player->getDisplayFirstName());
}

}  // namespace

// Ranges are measured in the text as shown, without tags. "A {key}blade{/}!" becomes "A blade!"
// with a DialogKey "key" from 2 to 6: the tag opens when 2 units are shown and closes at 7, less
// one.
std::string replaceUserMarkup(const std::string& text, CCArray* keys, bool combined) {
    std::string filled = text;
    // The player's tags must be filled in first, since the loop below would take "{user_name}" for
    // the start of a range and remove it.
    fillInPlayer(filled, combined);
    std::u16string units, shown;
    ccUtf8ToUtf16(filled, units);
    RefPtr<DialogKey> open;
    for (std::size_t i = 0; i < units.size(); ++i) {
        const std::size_t end = units[i] == u'{' ? units.find(u'}', i) : std::u16string::npos;
        // A "{" that is never closed, and the "{}" that extractMarkupRanges looks for, stay in the
        // text.
        if (end == std::u16string::npos || end == i + 1) {
            shown += units[i];
            continue;
        }
        const std::string name = ccUtf16ToUtf8(units.substr(i + 1, end - i - 1));
        const int place = static_cast<int>(shown.size());
        if (name != "/") {
            // Ranges don't nest: a second opening tag before "{/}" replaces the first, which then
            // gives no DialogKey.
            open = RefPtr<DialogKey>::adopt(new DialogKey(name, place));
        } else if (open) {
            // The end is inclusive, so a range with nothing in it ends one before its start.
            open->end = place - 1;
            if (keys) keys->addObject(open);
            open.reset();
        }
        i = end;
    }
    return ccUtf16ToUtf8(shown);
}

// Takes out one pair of tags at a time, so each range already refers to the text without the tags
// before it. "a{}bc{/}d" starts at 1; with "{}" gone, "{/}" is at 3, so the range ends at 2 and
// "abcd" remains.
std::vector<int> extractMarkupRanges(std::string& text) {
    std::vector<int> ranges;
    for (int start; (start = utils::findUtf8(text, "{}", 0)) >= 0;) {
        utils::replace(text, "{}", "", true);
        const int end = utils::findUtf8(text, "{/}", 0) - 1;
        utils::replace(text, "{/}", "", true);
        ranges.push_back(start);
        ranges.push_back(std::min(end, utils::utf8Length(text) - 1));
    }
    return ranges;
}

bool hasMarkup(const std::string& text) { return text.find("{}") != std::string::npos; }

int replaceIndent(std::string& text, int count) {
    const int place = utils::findUtf8(text, "{i}", 0);
    std::string spaces;
    // No-break spaces keep a line from breaking inside the indent, as isBreakingSpace excludes
    // them. getTextWithArgs turns them into plain ones, so the indent has to be put in after it. A
    // count of 0 just removes the tag.
    for (int i = 0; i < count; ++i) spaces += "\u00A0";
    utils::replace(text, "{i}", spaces);
    return place;
}

}  // namespace vorlane::TextManager
