/*
 * Keeps entries in a vector in the order of insertion and finds them by scanning while they are
 * few, or through a hash index from key to position once there are more. The public functions
 * check the kind of key, turn integers into decimal text and pass on to _get, _put and _remove,
 * which share _find. Removal leaves a hole, so that other positions stay valid, and holes are
 * closed in bulk later. Each change must keep _entries, _places and _count in step.
 */
#include "cocos2d/base/CCDictionary.h"

#include <algorithm>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/base/CCValues.h"
#include "cocos2d/files/CCPropertyList.h"

namespace cocos2d {

namespace {

// Compared with _entries.size(), so holes count too. _find, _put and _buildIndex must agree on
// this limit, or a look-up would use an index that was not built.
constexpr std::size_t kFewEntries = 8;  // looked through faster than found by an index

}  // namespace

CCDictionary* CCDictionary::create() { return autoreleased(new CCDictionary); }

CCDictionary* CCDictionary::createWithDictionary(CCDictionary* other) {
    CCDictionary* dictionary = create();
    if (!other) return dictionary;
    dictionary->_entries = other->_entries;
    // The positions fit the copy because the entries were copied with their holes.
    dictionary->_places = other->_places;
    dictionary->_count = other->_count;
    dictionary->_hasIntegerKeys = other->_hasIntegerKeys;
    return dictionary;
}

CCDictionary* CCDictionary::createWithContentsOfFile(const std::string& path) {
    // The cast also gives null when the list's root is something other than a dictionary, so the
    // caller gets an empty one instead.
    auto* dictionary = dynamic_cast<CCDictionary*>(ccReadPropertyList(path));
    return dictionary ? dictionary : create();
}

CCArray* CCDictionary::allKeys() const {
    CCArray* keys = CCArray::createWithCapacity(count());
    for (const Entry& entry : _entries) {
        if (!entry.object) continue;
        // std::stoi can read these keys back because setObject wrote them with std::to_string.
        if (_hasIntegerKeys) keys->addObject(CCInteger::create(std::stoi(entry.key)));
        else keys->addObject(CCString::create(entry.key));
    }
    return keys;
}

bool CCDictionary::_takes(KeyKind kind) const {
    const bool wantsIntegers = kind == KeyKind::Integer;
    // An empty dictionary takes either kind, so one that has been emptied may change from strings
    // to integers.
    return CCAssert(count() == 0 || _hasIntegerKeys == wantsIntegers,
                    wantsIntegers ? "Should not call this function for string dictionary" : "Should not call this function for integer dictionary");
}

CCObject* CCDictionary::objectForKey(const std::string& key) const { return _takes(KeyKind::String) ? _get(key) : nullptr; }
CCObject* CCDictionary::objectForKey(int key) const { return _takes(KeyKind::Integer) ? _get(std::to_string(key)) : nullptr; }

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
    // Holds the objects until the function ends, when entries, index and count already agree on
    // being empty.
    const std::vector<Entry> removed = std::move(_entries);
    _entries.clear();
    _places.clear();
    _count = 0;
}

std::size_t CCDictionary::_find(const std::string& name) const {
    if (_entries.size() > kFewEntries) {
        const auto place = _places.find(name);
        return place == _places.end() ? _entries.size() : place->second;
    }
    const auto isIt = [&name](const Entry& entry) { return entry.object && entry.key == name; };
    // When nothing matches, this is the distance to the end, the same "not found" value as in the
    // indexed branch.
    return static_cast<std::size_t>(std::find_if(_entries.begin(), _entries.end(), isIt) - _entries.begin());
}

CCObject* CCDictionary::_get(const std::string& name) const {
    const std::size_t place = _find(name);
    return place < _entries.size() ? _entries[place].object.get() : nullptr;
}

void CCDictionary::_put(CCObject* object, const std::string& name) {
    if (!CCAssert(object, "A dictionary takes no null object")) return;
    const std::size_t place = _find(name);
    if (place < _entries.size()) {
        // Only the object changes: the key keeps its position, so index and count stay right.
        const RefPtr<CCObject> old = std::exchange(_entries[place].object, object);
        return;
    }
    _entries.push_back({name, object});
    ++_count;
    // The ninth entry builds the index for all entries at once; later ones are added singly. Here
    // place still holds the size before the insertion, which is the new entry's position.
    if (_entries.size() == kFewEntries + 1) _buildIndex();
    else if (_entries.size() > kFewEntries) _places.emplace(name, place);
}

void CCDictionary::_remove(const std::string& name) {
    const std::size_t place = _find(name);
    if (place == _entries.size()) return;
    const RefPtr<CCObject> removed = std::move(_entries[place].object);  // its end may change this dictionary again
    _places.erase(name);
    --_count;
    // Closes gaps only when holes outnumber live entries by more than 8, so the cost is spread
    // over many removals. With 20 entries, 6 left is not enough (20 > 20 fails), but 5 left is (20
    // > 18).
    if (_entries.size() > 2 * static_cast<std::size_t>(_count) + 8) _closeGaps();
}

void CCDictionary::_closeGaps() {
    // Keeps the order of the remaining entries but shifts their positions, so the index must be
    // rebuilt right after.
    _entries.erase(std::remove_if(_entries.begin(), _entries.end(), [](const Entry& entry) { return !entry.object; }), _entries.end());
    _buildIndex();
}

void CCDictionary::_buildIndex() {
    _places.clear();
    if (_entries.size() <= kFewEntries) return;
    for (std::size_t i = 0; i < _entries.size(); ++i) {
        // A key that was removed and put in again has a hole before its live entry. Since emplace
        // keeps the first position it gets, indexing holes would lead to the empty one.
        if (_entries[i].object) _places.emplace(_entries[i].key, i);
    }
}

void CCDictionary::acceptVisitor(CCDataVisitor& visitor) { visitor.visit(this); }

}  // namespace cocos2d
