#pragma once

#include <string>

#include "cocos2d/base/CCObject.h"

namespace cocos2d {

// The CCDictionary or CCArray that a JSON text holds, autoreleased; null when it does not parse, is a lone value or nests
// deeper than 500. Comments are allowed. A number without a fraction becomes a CCInteger, or a CCLong beyond 32 bits; one with a
// fraction a CCFloat, or a CCDouble where a float cannot hold it; one that fits none is -1.
CCObject* ccParseJSON(const std::string& text);

}  // namespace cocos2d
