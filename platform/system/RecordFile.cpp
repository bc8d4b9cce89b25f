/*
 * Stores lists of string maps as XML property lists in the library folder. Reading goes through
 * the engine's property list parser and copies the strings into plain records; writing builds the
 * text in memory and hands it over in one piece.
 */
#include "system/RecordFile.h"

#include <tinyxml2.h>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"
#include "cocos2d/files/CCFileUtils.h"
#include "cocos2d/files/CCPropertyList.h"
#include "system/Folders.h"

using namespace cocos2d;

namespace os {

namespace {

Record readRecord(CCDictionary* values) {
    Record record;
    for (CCString* key : values->allKeys()->as<CCString>()) {
        // Values of other types, such as nested lists, are left out instead of failing the record.
        const auto* value = dynamic_cast<CCString*>(values->objectForKey(key->getString()));
        if (value) record[key->getString()] = value->getString();
    }
    return record;
}

void writeElement(tinyxml2::XMLPrinter& xml, const char* name, const std::string& text) {
    xml.OpenElement(name);
    // PushText escapes signs such as "&" and "<", so titles can hold them.
    xml.PushText(text.c_str());
    xml.CloseElement();
}

void writeRecord(tinyxml2::XMLPrinter& xml, const Record& record) {
    xml.OpenElement("dict");
    for (const auto& [key, value] : record) {
        writeElement(xml, "key", key);
        writeElement(xml, "string", value);
    }
    xml.CloseElement();
}

}  // namespace

std::vector<Record> readRecords(const std::string& file) {
    std::vector<Record> records;
    const std::string path = getLibraryPath() + file;
    if (!CCFileUtils::sharedFileUtils()->isFileExist(path)) return records;
    // Frees the parsed objects on return; the records hold copies of their own.
    CCAutoreleasePool pool;
    const auto* list = dynamic_cast<CCArray*>(ccReadPropertyList(path));
    // The list is null if the file doesn't hold an array at its top, and the loop then doesn't
    // run.
    for (int i = 0; list && i < list->count(); ++i) {
        if (auto* values = dynamic_cast<CCDictionary*>(list->objectAtIndex(i))) records.push_back(readRecord(values));
    }
    return records;
}

bool writeRecords(const std::string& file, const std::vector<Record>& records) {
    tinyxml2::XMLPrinter xml;
    xml.OpenElement("plist");
    xml.OpenElement("array");
    for (const Record& record : records) writeRecord(xml, record);
    xml.CloseElement();
    xml.CloseElement();
    return CCFileUtils::sharedFileUtils()->writeFileData(getLibraryPath() + file, xml.CStr());
}

}  // namespace os
