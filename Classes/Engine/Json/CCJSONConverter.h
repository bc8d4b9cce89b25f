#pragma once

#include <string>

#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

// The bridge between JSON text and containers, for every JSON file and every server call. Text becomes the values that
// ccParseJSON describes; values become compact text with sorted keys. Callable from any thread.
class CCJSONConverter : public CCObject {
public:
    static CCJSONConverter* sharedConverter();

    // Never null: text that does not parse gives an empty container. An array is wrapped as {"array": [...]}, a dictionary as
    // [{...}], where the other one is asked for.
    CCDictionary* dictionaryFromString(const std::string& text) const;
    CCArray* arrayFromString(const std::string& text) const;

    // Fractions are written with six decimals.
    std::string stringFromDictionary(CCDictionary* dictionary) const;
    std::string stringFromArray(CCArray* array) const;

private:
    CCJSONConverter() = default;
};

}  // namespace vorlane
