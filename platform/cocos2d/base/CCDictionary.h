#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "cocos2d/base/CCObject.h"

namespace cocos2d {

class CCArray;

// Objects by name or by number, held by the dictionary. Keys keep the order in which they were put in; a replaced value
// keeps its place. The first key decides whether keys are strings or integers.
class CCDictionary : public CCObject {
public:
    static CCDictionary* create();
    static CCDictionary* createWithDictionary(CCDictionary* other);
    // Reads a property list; gives an empty dictionary when the file is unreadable.
    static CCDictionary* createWithContentsOfFile(const std::string& path);

    int count() const { return _count; }
    bool hasIntegerKeys() const { return _hasIntegerKeys; }
    CCArray* allKeys() const;  // CCString or CCInteger objects

    CCObject* objectForKey(const std::string& key) const;  // null when missing, never an insertion
    CCObject* objectForKey(int key) const;
    void setObject(CCObject* object, const std::string& key);
    void setObject(CCObject* object, int key);
    void removeObjectForKey(const std::string& key);
    void removeObjectForKey(int key);
    void removeAllObjects();

    void acceptVisitor(CCDataVisitor& visitor) override;

private:
    struct Entry {
        std::string key;
        RefPtr<CCObject> object;  // null once removed
    };

    enum class KeyKind { String, Integer };
    bool _takes(KeyKind kind) const;
    std::size_t _find(const std::string& name) const;  // its index in _entries, or their number
    CCObject* _get(const std::string& name) const;
    void _put(CCObject* object, const std::string& name);
    void _remove(const std::string& name);
    void _closeGaps();
    void _buildIndex();

    std::vector<Entry> _entries;
    std::unordered_map<std::string, std::size_t> _places;  // key to its index in _entries; empty while there are only a few
    int _count = 0;
    bool _hasIntegerKeys = false;
};

}  // namespace cocos2d
