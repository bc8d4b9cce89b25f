#pragma once

#include <cstdint>
#include <cstdlib>
#include <string>

#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"
#include "vorlane.h"

// Short ways to put values into the player's stores. They are read with the helpers of utils; times are kept as decimal texts.
namespace vorlane {

inline void putInt(CCDictionary* store, const std::string& key, int value) { store->setObject(CCInteger::create(value), key); }
inline void putLong(CCDictionary* store, const std::string& key, int64_t value) { store->setObject(CCLong::create(value), key); }
inline void putBool(CCDictionary* store, const std::string& key, bool value) { store->setObject(CCBool::create(value), key); }
inline void putText(CCDictionary* store, const std::string& key, const std::string& value) { store->setObject(CCString::create(value), key); }

inline void putTime(CCDictionary* store, const std::string& key, int64_t seconds) { putText(store, key, std::to_string(seconds)); }

inline int64_t getTime(const CCDictionary* store, const std::string& key) {  // 0 when missing
    const auto* text = store ? dynamic_cast<CCString*>(store->objectForKey(key)) : nullptr;
    return text ? std::strtoll(text->getCString(), nullptr, 10) : 0;
}

}  // namespace vorlane
