#pragma once

#include <string>

#include "cocos2d/base/CCDictionary.h"

namespace cocos2d {

// Small settings of this machine, in one file of the library folder that is written whole and renamed.
class CCUserDefault : public CCObject {
public:
    static CCUserDefault* sharedUserDefault();

    bool getBoolForKey(const std::string& key, bool fallback = false);
    void setBoolForKey(const std::string& key, bool value);
    std::string getStringForKey(const std::string& key, const std::string& fallback = "");
    void setStringForKey(const std::string& key, const std::string& value);
    void flush();  // writes the file when something changed; the setters do it too, so that a crash loses nothing

private:
    CCUserDefault() = default;

    void _load();  // once for each library folder
    void _set(const std::string& key, CCObject* value);

    std::string _path;
    RefPtr<CCDictionary> _values;
    bool _changed = false;
};

}  // namespace cocos2d
