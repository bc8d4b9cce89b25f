#pragma once

#include <string>

#include "cocos2d/base/CCObject.h"

// Property lists: XML files of dictionaries, arrays and values.
namespace cocos2d {

// A CCDictionary or CCArray, autoreleased; null and a log line when the file is missing or broken.
CCObject* ccReadPropertyList(const std::string& path);
CCObject* ccParsePropertyList(const std::string& text, const std::string& nameForLog);

}  // namespace cocos2d
