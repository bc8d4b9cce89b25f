/*
 * Reads typed values out of loosely typed dictionaries and arrays, so that callers need no casts
 * or null checks of their own. Most readers by key go through one template, which casts the object
 * and may store a default in its place; the number parsers and the path functions build on the
 * same lookups. A value of the wrong class reads as the default, just as a missing one does.
 * Nothing is written to a dictionary unless the caller asks for insertion.
 */
#include "Util/utilsData.h"

#include "Util/utilsMath.h"
#include "Util/utilsText.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane::utils {

namespace {

// The object under a key when it is of the class that is asked for. With "insert", what makes a new one stands in for a missing
// one; "check" also replaces an object of another class.
template <class Class, class Make>
Class* find(CCDictionary* dictionary, const std::string& key, bool insert, bool check, Make make) {
    // An object of another class stays in place unless "check" is set, and the result is then null
    // although "insert" was asked for. The typed readers turn that null into their own default.
    if (!dictionary) return nullptr;
    CCObject* object = dictionary->objectForKey(key);
    auto* found = dynamic_cast<Class*>(object);
    if (found || !insert || (object && !check)) return found;
    found = make();
    dictionary->setObject(found, key);
    return found;
}

}  // namespace

bool getBoolForKey(CCDictionary* dictionary, const std::string& key, bool insert, bool check) {
    const CCBool* value = find<CCBool>(dictionary, key, insert, check, [] { return CCBool::create(false); });
    return value && value->getValue();
}

int getIntForKey(CCDictionary* dictionary, const std::string& key, bool insert, bool check) {
    const CCInteger* value = find<CCInteger>(dictionary, key, insert, check, [] { return CCInteger::create(0); });
    return value ? value->getValue() : 0;
}

float getFloatForKey(CCDictionary* dictionary, const std::string& key, bool insert) {
    if (!dictionary) return 0;
    // Integers are handled before the template, which would otherwise replace them: it runs with
    // "check" on, so with "insert" a stored 3 would become 0.0. This way 3 reads as 3.0 and stays
    // an integer in the dictionary.
    if (const auto* whole = dynamic_cast<CCInteger*>(dictionary->objectForKey(key))) return static_cast<float>(whole->getValue());
    const CCFloat* value = find<CCFloat>(dictionary, key, insert, true, [] { return CCFloat::create(0); });
    return value ? value->getValue() : 0;
}

std::string getStringForKey(CCDictionary* dictionary, const std::string& key, bool insert, bool check) {
    const CCString* value = find<CCString>(dictionary, key, insert, check, [] { return CCString::create(""); });
    return value ? value->getString() : "";
}

CCArray* getArrayForKey(CCDictionary* dictionary, const std::string& key, bool insert, bool check) {
    return find<CCArray>(dictionary, key, insert, check, [] { return CCArray::create(); });
}

CCDictionary* getDictionaryForKey(CCDictionary* dictionary, const std::string& key, bool insert, bool check) {
    return find<CCDictionary>(dictionary, key, insert, check, [] { return CCDictionary::create(); });
}

// Takes an integer, a long or text, in that order. Text is read up to the first character that is
// no digit, so "12ab" gives 12, and text that begins with no number gives 0.
int64_t parseLongForKey(CCDictionary* dictionary, const std::string& key) {
    CCObject* object = dictionary ? dictionary->objectForKey(key) : nullptr;
    if (const auto* number = dynamic_cast<CCInteger*>(object)) return number->getValue();
    if (const auto* large = dynamic_cast<CCLong*>(object)) return large->getValue();
    const auto* digits = dynamic_cast<CCString*>(object);
    return digits ? std::strtoll(digits->getCString(), nullptr, 10) : 0;
}

// Values beyond the range of an int are clamped instead of cut: "3000000000" gives 2147483647.
int parseIntForKey(CCDictionary* dictionary, const std::string& key) { return toInt(parseLongForKey(dictionary, key)); }

namespace {

// The dictionary that holds the last key of a path, and that key.
CCDictionary* walk(CCDictionary* dictionary, const std::string& path, std::string& lastKey) {
    const std::vector<std::string> keys = split(path, ".");
    // For "a.b.c" this opens "a" and then "b", and leaves "c" to the caller. Nothing is inserted
    // on the way; a missing step gives null, which the following steps pass on.
    for (std::size_t i = 0; i + 1 < keys.size(); ++i) dictionary = getDictionaryForKey(dictionary, keys[i]);
    lastKey = keys.back();
    return dictionary;
}

}  // namespace

CCObject* getObjectForPath(CCDictionary* dictionary, const std::string& path) {
    std::string key;
    CCDictionary* last = walk(dictionary, path, key);
    return last ? last->objectForKey(key) : nullptr;
}

// False means that the path is empty or a dictionary on the way is missing, and "out" is then
// untouched. Otherwise only the field of the kind is written, with the default if the value is
// missing or of another type. For arrays and dictionaries the object is handed over without a
// check of its class, so the caller has to cast it with care.
bool getValueForPath(CCDictionary* dictionary, const std::string& path, ValueKind kind, PathValue& out) {
    std::string key;
    CCDictionary* last = path.empty() ? nullptr : walk(dictionary, path, key);
    if (!last) return false;
    switch (kind) {
        case ValueKind::Int: out.number = getIntForKey(last, key); break;
        case ValueKind::Float: out.decimal = getFloatForKey(last, key); break;
        case ValueKind::String: out.text = getStringForKey(last, key); break;
        case ValueKind::Array:
        case ValueKind::Dictionary: out.object = last->objectForKey(key); break;
    }
    return true;
}

CCObject* getObjectAtIndex(CCArray* array, int index) { return array ? array->objectAtIndex(index) : nullptr; }

std::vector<std::pair<int, CCObject*>> getObjectsById(CCDictionary* dictionary) {
    std::vector<std::pair<int, CCObject*>> objects;
    if (!dictionary) return objects;
    for (CCObject* key : *dictionary->allKeys()) {
        if (const auto* number = dynamic_cast<CCInteger*>(key)) {
            // Each key is looked up in the form in which it is stored, as a number or as text;
            // only the id that is returned is converted.
            objects.emplace_back(number->getValue(), dictionary->objectForKey(number->getValue()));
        } else {
            const auto* text = static_cast<CCString*>(key);
            objects.emplace_back(text->intValue(), dictionary->objectForKey(text->getString()));
        }
    }
    return objects;
}

std::vector<int> readIds(CCDictionary* dictionary) {
    std::vector<int> ids;
    for (const auto& [id, object] : getObjectsById(dictionary)) ids.push_back(id);
    return ids;
}

int getIntAtIndex(CCArray* array, int index) {
    const auto* value = dynamic_cast<CCInteger*>(getObjectAtIndex(array, index));
    return value ? value->getValue() : 0;
}

// An element that is no integer becomes 0 instead of being skipped, so positions in the result
// match those in the array.
std::vector<int> readInts(CCArray* array) {
    std::vector<int> values;
    for (int i = 0; array && i < array->count(); ++i) values.push_back(getIntAtIndex(array, i));
    return values;
}

std::string getStringAtIndex(CCArray* array, int index) {
    const auto* value = dynamic_cast<CCString*>(getObjectAtIndex(array, index));
    return value ? value->getString() : "";
}

CCArray* subArray(CCArray* array, int start, int count) {
    CCArray* part = CCArray::create();
    if (!array || start < 0) return part;
    // The part shares its elements with the source. Start 3 and count 5 on an array of five give
    // elements 3 and 4. Comparing i - start with the count, not i with a sum, keeps a very large
    // count from overflowing.
    for (int i = start; i < array->count() && i - start < count; ++i) part->addObject(array->objectAtIndex(i));
    return part;
}

void shuffleArray(CCArray* array) {
    if (!array) return;
    for (int i = array->count() - 1; i > 0; --i) array->exchangeObjectAtIndex(i, randomInt(0, array->count() - 1));
}

}  // namespace vorlane::utils
