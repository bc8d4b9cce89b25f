/*
 * Keeps strings and truth values in a dictionary that mirrors settings.plist in the library
 * folder. Getters and setters go through _load first, which fills the dictionary when the folder
 * is new to it. A setter then changes the dictionary, marks it as changed and has flush write the
 * whole file.
 */
#include "cocos2d/files/CCUserDefault.h"

#include <tinyxml2.h>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCValues.h"
#include "cocos2d/files/CCFileUtils.h"
#include "system/Folders.h"

namespace cocos2d {

namespace {

// Compact elements get no line breaks or indentation inside, which would otherwise become part of
// a string. Without text the element closes itself, as in <true/>.
void writeElement(tinyxml2::XMLPrinter& xml, const char* name, const std::string& text = "") {
    xml.OpenElement(name, true);
    if (!text.empty()) xml.PushText(text.c_str());
    xml.CloseElement(true);
}

std::string toPropertyList(const CCDictionary& values) {
    tinyxml2::XMLPrinter xml;
    xml.OpenElement("plist");
    xml.OpenElement("dict");
    for (const CCString* key : values.allKeys()->as<CCString>()) {
        CCObject* value = values.objectForKey(key->getString());
        writeElement(xml, "key", key->getString());
        if (const auto* text = dynamic_cast<CCString*>(value)) writeElement(xml, "string", text->getString());
        if (const auto* truth = dynamic_cast<CCBool*>(value)) writeElement(xml, truth->getValue() ? "true" : "false");
    }
    xml.CloseElement();
    xml.CloseElement();
    // The characters belong to the printer, so they are copied into the result before it goes.
    return xml.CStr();
}

}  // namespace

CCUserDefault* CCUserDefault::sharedUserDefault() {
    static auto* defaults = new CCUserDefault;
    return defaults;
}

bool CCUserDefault::getBoolForKey(const std::string& key, bool fallback) {
    _load();
    // A value of another type fails the cast and gives the fallback too: the string "true" does
    // not count as a truth value.
    const auto* value = dynamic_cast<CCBool*>(_values->objectForKey(key));
    return value ? value->getValue() : fallback;
}

std::string CCUserDefault::getStringForKey(const std::string& key, const std::string& fallback) {
    _load();
    const auto* value = dynamic_cast<CCString*>(_values->objectForKey(key));
    return value ? value->getString() : fallback;
}

void CCUserDefault::setBoolForKey(const std::string& key, bool value) { _set(key, CCBool::create(value)); }
void CCUserDefault::setStringForKey(const std::string& key, const std::string& value) { _set(key, CCString::create(value)); }

void CCUserDefault::flush() {
    // A failed write leaves _changed set, so the next flush tries again. Before the first _load it
    // is false, which keeps the null _values from being used.
    if (_changed) _changed = !CCFileUtils::sharedFileUtils()->writeFileData(_path, toPropertyList(*_values));
}

void CCUserDefault::_load() {
    const std::string path = os::getLibraryPath() + "settings.plist";
    // _path starts empty and so differs from the first path, which makes the first access load.
    if (path == _path) return;
    _path = path;
    _changed = false;
    _values = CCFileUtils::sharedFileUtils()->isFileExist(path) ? CCDictionary::createWithContentsOfFile(path) : CCDictionary::create();
}

void CCUserDefault::_set(const std::string& key, CCObject* value) {
    _load();
    _values->setObject(value, key);
    _changed = true;
    flush();
}

}  // namespace cocos2d
