#pragma once

#include <string>

#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

// A marked range of a dialog line: which thing it speaks of, and its first and last character in the text as shown.
class DialogKey : public CCObject {
public:
    DialogKey(std::string key, int start) : key(std::move(key)), start(start) {}

    const std::string key;
    const int start;
    int end = 0;
};

}  // namespace vorlane
