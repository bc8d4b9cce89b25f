#pragma once

#include <string>

namespace cocos2d {

bool ccUtf8ToUtf16(const std::string& utf8, std::u16string& out);  // false and nothing for what is no valid UTF-8
std::string ccUtf16ToUtf8(const std::u16string& utf16);
bool ccIsSpace(char16_t unit);

}  // namespace cocos2d
