/*
 * Finds the file for a group of texts and wraps it in one of two kinds of source. Native sources
 * hold a parsed ".strings" file and run each text through the interpreter; legacy ones hold plain
 * texts from JSON. TextSource::create picks the kind, so callers needn't know which format a
 * language comes in.
 */
#include "Text/TextSource.h"

#include <sstream>

#include "Json/contentJSON.h"
#include "Script/Interpreter.h"
#include "Text/Language.h"
#include "cocos2d/base/CCLog.h"
#include "json/CCJSONObject.h"

namespace vorlane {

std::unique_ptr<TextSource> TextSource::create(const std::string& baseName, bool linesFormat, NativeLang::Interpreter& interpreter) {
    // Both formats are tried in the game language before English, so its JSON goes before an
    // English ".strings" file.
    for (const std::string& language : {getLanguage(), std::string("en_US")}) {
        for (const std::string& path : FileUtils::findContentCopies(baseName + "_" + language + ".strings")) {
            try {
                return std::make_unique<TextSourceNative>(FileUtils::readFile(path), interpreter);
            } catch (const NativeStrings::ParseException& fault) {
                // A copy that doesn't parse is only logged, and the search goes on with the next
                // copy, then the JSON.
                CCLog("[TextSource] %s: %s", path.c_str(), fault.what());
            }
        }
        const std::string json = readContentJSON(baseName + "_" + language + ".json");
        if (!json.empty()) return std::make_unique<TextSourceLegacy>(json, linesFormat);
    }
    // The result is never null: with no file at all, it is a source without texts.
    return std::make_unique<TextSourceLegacy>();
}

TextSourceLegacy::TextSourceLegacy(const std::string& json, bool linesFormat) {
    CCJSONObject* object = CCJSONObject::create(json);
    if (object && linesFormat) object = object->getObject("lines");
    // JSON that can't be used, or lacks "lines" where they are expected, leaves the source empty.
    if (!object) return;
    for (const std::string& key : object->keys()) _texts.emplace(key, object->getString(key));
}

// The arguments aren't used here; TextManager fills in "{0}" afterwards.
std::string TextSourceLegacy::getText(const std::string& key, const std::vector<std::string>& arguments) const {
    const auto found = _texts.find(key);
    return found == _texts.end() ? "" : found->second;
}

namespace {

NativeStrings::Map parse(const std::string& text) {
    std::istringstream stream(text);
    return NativeStrings::parse(stream);
}

}  // namespace

// Parsing happens during construction, so a ParseException leaves no half-built source and reaches
// the catch in create.
TextSourceNative::TextSourceNative(const std::string& text, NativeLang::Interpreter& interpreter) : _texts(parse(text)), _interpreter(interpreter) {}

std::string TextSourceNative::getText(const std::string& key, const std::vector<std::string>& arguments) const {
    const std::string text = NativeStrings::getValue(_texts, key);
    return text.empty() ? text : _interpreter.evaluateText(text, arguments);
}

}  // namespace vorlane
