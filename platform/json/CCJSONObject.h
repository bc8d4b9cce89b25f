#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"

// JSON texts as objects with typed readers, for scenes, case graphs and dialogs. A reader's fallback also stands for a value
// of another type; a number may be of any numeric kind. Objects stay valid while somebody holds them; keys are in the order of
// the file.
namespace cocos2d {

class CCJSONArray;

enum CCJSONKind { kCCJSONNull, kCCJSONBool, kCCJSONInt, kCCJSONLong, kCCJSONFloat, kCCJSONDouble, kCCJSONString, kCCJSONObject, kCCJSONArray };

class CCJSONObject : public CCObject {
public:
    static CCJSONObject* create(const std::string& text);  // null when it does not parse
    static CCJSONObject* create(CCDictionary* values);     // null for null

    int count() const { return _values->count(); }
    bool has(const std::string& key) const { return _values->objectForKey(key) != nullptr; }
    std::vector<std::string> keys() const;
    std::string getString(const std::string& key, const std::string& fallback = "") const;
    int getInt(const std::string& key, int fallback = 0) const;
    float getFloat(const std::string& key, float fallback = 0) const;
    bool getBool(const std::string& key, bool fallback = false) const;
    CCJSONObject* getObject(const std::string& key) const;  // else null
    CCJSONArray* getArray(const std::string& key) const;    // else null
    CCJSONKind getKind(const std::string& key) const;       // null for a missing key

private:
    explicit CCJSONObject(CCDictionary* values) : _values(values) {}
    const RefPtr<CCDictionary> _values;
};

class CCJSONArray : public CCObject {
public:
    static CCJSONArray* create(const std::string& text);  // null when it does not parse
    static CCJSONArray* create(CCArray* values);          // null for null

    int count() const { return _values->count(); }
    bool has(int index) const { return _values->objectAtIndex(index) != nullptr; }
    std::string getString(int index, const std::string& fallback = "") const;
    int getInt(int index, int fallback = 0) const;
    float getFloat(int index, float fallback = 0) const;
    bool getBool(int index, bool fallback = false) const;
    CCJSONObject* getObject(int index) const;
    CCJSONArray* getArray(int index) const;
    CCJSONKind getKind(int index) const;

private:
    explicit CCJSONArray(CCArray* values) : _values(values) {}
    const RefPtr<CCArray> _values;
};

}  // namespace cocos2d
