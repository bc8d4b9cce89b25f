/*
 * Reads values of a node's record that may be written in more than one form, or be absent. Lists
 * also accept a single value, and numbers fall back to what the caller gives.
 */
#include "Case/nodeRecord.h"

#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane {

namespace {

CCObject* find(CCDictionary* record, const std::string& key) { return record ? record->objectForKey(key) : nullptr; }

}  // namespace

std::vector<int> readInts(CCDictionary* record, const std::string& key) {
    // The type of the stored object decides: a lone 7 becomes {7}, and what isn't a CCInteger is
    // read as a list.
    if (const auto* number = dynamic_cast<CCInteger*>(find(record, key))) return {number->getValue()};
    return utils::readInts(utils::getArrayForKey(record, key));
}

std::vector<std::string> readTexts(CCDictionary* record, const std::string& key) {
    if (const auto* text = dynamic_cast<CCString*>(find(record, key))) return {text->getString()};
    std::vector<std::string> values;
    CCArray* list = utils::getArrayForKey(record, key);
    // Without a list the loop doesn't run and the result is empty.
    for (int i = 0; list && i < list->count(); ++i) values.push_back(utils::getStringAtIndex(list, i));
    return values;
}

std::string readPicture(CCDictionary* record, const std::string& key) {
    std::string name = utils::getStringForKey(record, key);
    utils::replace(name, ".jpg", ".webp");
    return name;
}

// The presence of the key decides, not its value, so a stored 0 isn't taken for a missing one.
int readInt(CCDictionary* record, const std::string& key, int missing) { return find(record, key) ? utils::getIntForKey(record, key) : missing; }

float readFloat(CCDictionary* record, const std::string& key, float missing) {
    return find(record, key) ? utils::getFloatForKey(record, key) : missing;
}

}  // namespace vorlane
