/*
 * Turns an XML property list into objects. tinyxml2 parses the text, readValue looks up the name
 * of an element in kKinds, and the readers of dictionaries and arrays call readValue again for
 * their contents. A null is passed all the way up, so one bad value makes the whole result null,
 * and ccParsePropertyList logs that once.
 */
#include "cocos2d/files/CCPropertyList.h"

#include <tinyxml2.h>

#include <charconv>
#include <cstdint>
#include <string_view>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/base/CCValues.h"
#include "cocos2d/files/CCFileUtils.h"

namespace cocos2d {

namespace {

using Element = tinyxml2::XMLElement;

// Declared early because readArray and readDictionary call it, and it calls them through kKinds.
CCObject* readValue(const Element& element);

std::string textOf(const Element& element) {
    const char* text = element.GetText();
    // GetText answers null for an empty element, from which no std::string can be made.
    return text ? text : "";
}

template <class Number>
bool readNumber(const Element& element, Number& number) {
    const std::string text = textOf(element);
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, number);
    // The number must fill the whole text: "12x", " 12" and an empty text fail, and so does a
    // value out of range.
    return result.ec == std::errc() && result.ptr == end;
}

CCObject* readInteger(const Element& element) {
    int64_t value = 0;
    if (!readNumber(element, value)) return nullptr;
    // The cast changes a value that does not fit: 3000000000 becomes -1294967296, differs, and is
    // made a CCLong.
    if (value == static_cast<int32_t>(value)) return CCInteger::create(static_cast<int32_t>(value));
    return CCLong::create(value);
}

CCObject* readReal(const Element& element) {
    float value = 0;
    return readNumber(element, value) ? CCFloat::create(value) : nullptr;
}

CCObject* readArray(const Element& element) {
    CCArray* array = CCArray::create();
    for (const Element* child = element.FirstChildElement(); child; child = child->NextSiblingElement()) {
        CCObject* value = readValue(*child);
        if (!value) return nullptr;
        array->addObject(value);
    }
    return array;
}

CCObject* readDictionary(const Element& element) {
    CCDictionary* dictionary = CCDictionary::create();
    for (const Element* key = element.FirstChildElement(); key; key = key->NextSiblingElement()) {
        const std::string name = textOf(*key);
        if (std::string_view(key->Name()) != "key") return nullptr;
        // Moves on from the key to its value; the step of the loop then goes to the next key. A
        // key without a value after it makes the dictionary null.
        key = key->NextSiblingElement();
        CCObject* value = key ? readValue(*key) : nullptr;
        if (!value) return nullptr;
        dictionary->setObject(value, name);
    }
    return dictionary;
}

struct Kind {
    std::string_view name;
    CCObject* (*read)(const Element& element);
};
constexpr Kind kKinds[] = {
    {"dict", readDictionary},
    {"array", readArray},
    {"string", [](const Element& element) -> CCObject* { return CCString::create(textOf(element)); }},
    {"integer", readInteger},
    {"real", readReal},
    {"true", [](const Element&) -> CCObject* { return CCBool::create(true); }},
    {"false", [](const Element&) -> CCObject* { return CCBool::create(false); }},
};

// Null for what is no value. The XML parser refuses more than 500 levels.
CCObject* readValue(const Element& element) {
    for (const Kind& kind : kKinds) {
        if (kind.name == element.Name()) return kind.read(element);
    }
    return nullptr;
}

}  // namespace

CCObject* ccReadPropertyList(const std::string& path) {
    CCFileUtils* files = CCFileUtils::sharedFileUtils();
    const std::string text = files->getFileData(path);
    // The text is empty for an unreadable file as well as for an empty one. A missing file gives
    // null with only the log line of getFileData; one that exists goes to the parser, which logs
    // it again if it is no list.
    return files->isFileExist(path) ? ccParsePropertyList(text, path) : nullptr;
}

CCObject* ccParsePropertyList(const std::string& text, const std::string& nameForLog) {
    tinyxml2::XMLDocument document;
    const bool parsed = document.Parse(text.data(), text.size()) == tinyxml2::XML_SUCCESS;
    const Element* list = parsed ? document.FirstChildElement("plist") : nullptr;
    const Element* root = list ? list->FirstChildElement() : nullptr;
    const std::string_view kind = root ? root->Name() : "";
    // The root must be a container, so a lone string or number is refused. Text that cannot be
    // parsed and a list without contents end here too, with an empty kind.
    CCObject* value = kind == "dict" || kind == "array" ? readValue(*root) : nullptr;
    if (!value) CCLog("Cocos2d: %s is no property list", nameForLog.c_str());
    return value;
}

}  // namespace cocos2d
