/*
 * Turns JSON text into containers and containers back into text. Reading hands the text to
 * ccParseJSON and, where the root is of another kind than the caller asked for, puts it into a new
 * container. Writing goes through toText, which sends a Writer into the container: acceptVisitor
 * leads to the visit method for the class, and arrays and dictionaries pass their elements on
 * through _writeMember, so that nested values append to one string. The converter has no fields,
 * so calls share nothing through it.
 */
#include "Json/CCJSONConverter.h"

#include <charconv>
#include <cmath>
#include <cstdio>
#include <map>

#include "json/CCJSONParser.h"

namespace vorlane {

namespace {

std::string quoted(const std::string& text) {
    std::u16string units;
    // One broken byte makes valid false for the whole string: then every byte from 0x80 up becomes
    // '?', also those of intact characters, while ASCII stays.
    const bool valid = ccUtf8ToUtf16(text, units);  // a broken one would make the whole text unreadable
    std::string result = "\"";
    for (const char c : text) {
        const auto byte = static_cast<unsigned char>(c);
        if (c == '"' || c == '\\') {
            result += {'\\', c};
        } else if (byte < 0x20) {
            char escape[7];
            std::snprintf(escape, sizeof escape, "\\u%04x", byte);
            result += escape;
        } else {
            result += valid || byte < 0x80 ? c : '?';
        }
    }
    return result + '"';
}

std::map<std::string, CCObject*> sortedMembers(const CCDictionary& dictionary) {
    std::map<std::string, CCObject*> members;
    for (CCObject* key : *dictionary.allKeys()) {
        if (const auto* number = dynamic_cast<CCInteger*>(key)) {
            CCAssert(false, "Should not call this function for integer dictionary");
            // Integer keys all get the name "", so the last one visited replaces the others.
            members[""] = dictionary.objectForKey(number->getValue());
        } else {
            const std::string& name = static_cast<CCString*>(key)->getString();
            members[name] = dictionary.objectForKey(name);
        }
    }
    return members;
}

// Appends the text of each value that it visits; nothing for a class that has no form in JSON.
class Writer : public CCDataVisitor {
public:
    std::string text;

    void visit(const CCBool* value) override { text += value->getValue() ? "true" : "false"; }
    void visit(const CCInteger* value) override { text += std::to_string(value->getValue()); }
    void visit(const CCLong* value) override { text += std::to_string(value->getValue()); }
    void visit(const CCFloat* value) override { _writeFraction(value->getValue()); }
    void visit(const CCDouble* value) override { _writeFraction(value->getValue()); }
    void visit(const CCString* value) override { text += quoted(value->getString()); }
    void visit(const CCNull*) override { text += "null"; }
    void visit(const CCSet*) override {}

    void visit(const CCArray* array) override {
        text += '[';
        for (CCObject* element : *array) _writeMember("", element);
        text += ']';
    }

    void visit(const CCDictionary* dictionary) override {
        text += '{';
        for (const auto& [name, value] : sortedMembers(*dictionary)) _writeMember(quoted(name) + ':', value);
        text += '}';
    }

private:
    void _writeMember(const std::string& name, CCObject* value) {
        const std::size_t start = text.size();
        // A written value ends in a quote, a digit, a letter or a closing bracket, so an opening
        // one at the end means that no member stands before this one.
        const bool first = text.back() == '[' || text.back() == '{';
        text += (first ? "" : ",") + name;
        const std::size_t unwritten = text.size();
        value->acceptVisitor(*this);
        if (text.size() > unwritten) return;
        // Takes back the comma and the name too: an array of a CCSet and the integer 1 becomes
        // [1].
        text.resize(start);
        CCLog("CCJSONConverter encountered an unrecognized type");
    }

    // The same in every locale. There is no text for infinity.
    void _writeFraction(double value) {
        // The largest double has 309 digits before the point; with sign, point and six decimals
        // that makes 317 characters. 1.5 gives 1.500000, and 0.0000001 gives 0.000000.
        char digits[400];
        const auto end = std::to_chars(digits, digits + sizeof digits, value, std::chars_format::fixed, 6).ptr;
        text += std::isfinite(value) ? std::string(digits, end) : "null";
    }
};

std::string toText(CCObject* container, const char* empty) {
    if (!CCAssert(container, "CCJSONConverter:can not convert a null pointer")) return empty;
    const CCAutoreleasePool pool;
    Writer writer;
    container->acceptVisitor(writer);
    return writer.text;
}

}  // namespace

CCJSONConverter* CCJSONConverter::sharedConverter() {
    static auto* converter = new CCJSONConverter;
    return converter;
}

CCDictionary* CCJSONConverter::dictionaryFromString(const std::string& text) const {
    CCObject* root = ccParseJSON(text.c_str());  // up to the first zero, which padded texts end with
    if (auto* dictionary = dynamic_cast<CCDictionary*>(root)) return dictionary;
    CCDictionary* dictionary = CCDictionary::create();
    // Any root that is not a dictionary lands here, a single value as well as an array.
    if (root) dictionary->setObject(root, "array");
    return dictionary;
}

CCArray* CCJSONConverter::arrayFromString(const std::string& text) const {
    CCObject* root = ccParseJSON(text.c_str());
    if (auto* array = dynamic_cast<CCArray*>(root)) return array;
    CCArray* array = CCArray::create();
    if (root) array->addObject(root);
    return array;
}

std::string CCJSONConverter::stringFromDictionary(CCDictionary* dictionary) const { return toText(dictionary, "{}"); }
std::string CCJSONConverter::stringFromArray(CCArray* array) const { return toText(array, "[]"); }

}  // namespace vorlane
