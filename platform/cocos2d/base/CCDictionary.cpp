#include "cocos2d/base/CCDictionary.h"

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/base/CCValues.h"
#include "cocos2d/files/CCPropertyList.h"

namespace cocos2d {

CCDictionary* CCDictionary::create() {
    auto* dictionary = new CCDictionary;
    dictionary->autorelease();
    return dictionary;
}

CCDictionary* CCDictionary::createWithDictionary(CCDictionary* other) {
    CCDictionary* dictionary = create();
    if (!other) return dictionary;
    dictionary->_entries = other->_entries;
    dictionary->_places = other->_places;
    dictionary->_hasIntegerKeys = other->_hasIntegerKeys;
    return dictionary;
}

CCDictionary* CCDictionary::createWithContentsOfFile(const std::string& path) {
    auto* dictionary = dynamic_cast<CCDictionary*>(ccReadPropertyList(path));
    return dictionary ? dictionary : create();
}

CCArray* CCDictionary::allKeys() const {
    CCArray* keys = CCArray::createWithCapacity(count());
    for (const Entry& entry : _entries) {
        if (!entry.object) continue;
        if (_hasIntegerKeys) keys->addObject(CCInteger::create(std::stoi(entry.key)));
        else keys->addObject(CCString::create(entry.key));
    }
    return keys;
}

bool CCDictionary::_takes(KeyKind kind) const {
    const bool wantsIntegers = kind == KeyKind::Integer;
    return CCAssert(count() == 0 || _hasIntegerKeys == wantsIntegers,
                    wantsIntegers ? "Should not call this function for string dictionary"
                                  : "Should not call this function for integer dictionary");
}

CCObject* CCDictionary::objectForKey(const std::string& key) const { return _takes(KeyKind::String) ? _find(key) : nullptr; }
CCObject* CCDictionary::objectForKey(int key) const { return _takes(KeyKind::Integer) ? _find(std::to_string(key)) : nullptr; }

void CCDictionary::setObject(CCObject* object, const std::string& key) {
    if (!_takes(KeyKind::String)) return;
    _hasIntegerKeys = false;
    _put(object, key);
}

void CCDictionary::setObject(CCObject* object, int key) {
    if (!_takes(KeyKind::Integer)) return;
    _hasIntegerKeys = true;
    _put(object, std::to_string(key));
}

void CCDictionary::removeObjectForKey(const std::string& key) {
    if (_takes(KeyKind::String)) _remove(key);
}

void CCDictionary::removeObjectForKey(int key) {
    if (_takes(KeyKind::Integer)) _remove(std::to_string(key));
}

void CCDictionary::removeAllObjects() {
    const std::vector<Entry> removed = std::move(_entries);
    _entries.clear();
    _places.clear();
}

CCObject* CCDictionary::_find(const std::string& name) const {
    const auto place = _places.find(name);
    return place == _places.end() ? nullptr : _entries[place->second].object.get();
}

void CCDictionary::_put(CCObject* object, const std::string& name) {
    if (!CCAssert(object, "A dictionary takes no null object")) return;
    const auto [place, isNew] = _places.try_emplace(name, _entries.size());
    if (isNew) {
        _entries.push_back({name, object});
        return;
    }
    const RefPtr<CCObject> old = std::exchange(_entries[place->second].object, object);
}

void CCDictionary::_remove(const std::string& name) {
    const auto place = _places.find(name);
    if (place == _places.end()) return;
    const RefPtr<CCObject> removed = std::move(_entries[place->second].object);  // its end may change this dictionary again
    _places.erase(place);
    if (_entries.size() > 2 * _places.size() + 8) _closeGaps();
}

void CCDictionary::_closeGaps() {
    std::vector<Entry> kept;
    kept.reserve(_places.size());
    for (Entry& entry : _entries) {
        if (!entry.object) continue;
        _places[entry.key] = kept.size();
        kept.push_back(std::move(entry));
    }
    _entries = std::move(kept);
}

void CCDictionary::acceptVisitor(CCDataVisitor& visitor) { visitor.visit(this); }

}  // namespace cocos2d
