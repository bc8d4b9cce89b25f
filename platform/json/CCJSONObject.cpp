/*
 * Gives typed access to parsed JSON objects and arrays. Each getter looks up the member and lets a
 * short-lived Value visit it, which notes its kind and content and then answers with that or with
 * the fallback. Nothing is converted between texts, numbers and truth values, so a member of the
 * wrong kind counts like a missing one. Nested objects and arrays are wrapped anew at each call.
 */
#include "json/CCJSONObject.h"

#include <algorithm>
#include <limits>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/base/CCValues.h"
#include "json/CCJSONParser.h"

namespace cocos2d {

namespace {

// What a member of a parsed text is.
class Value : public CCDataVisitor {
public:
    // The object calls back the visit() that fits its class. With null nothing is called, and the
    // kind stays null, so every getter gives its fallback.
    explicit Value(CCObject* object) {
        if (object) object->acceptVisitor(*this);
    }

    CCJSONKind getKind() const { return _kind; }
    // The text "5" is no number and the number 5 no text: either gives the fallback when asked for
    // as the other.
    std::string asString(const std::string& fallback) const { return _kind == kCCJSONString ? _text->getString() : fallback; }
    bool asBool(bool fallback) const { return _kind == kCCJSONBool ? _number != 0 : fallback; }
    float asFloat(float fallback) const { return _isNumber() ? static_cast<float>(_number) : fallback; }
    int asInt(int fallback) const {
        using Limits = std::numeric_limits<int>;
        // Clamped first, as casting a double beyond the range of int is undefined: 1e12 gives
        // 2147483647. Fractions are cut off, so 2.9 gives 2.
        return _isNumber() ? static_cast<int>(std::clamp<double>(_number, Limits::min(), Limits::max())) : fallback;
    }

    void visit(const CCBool* value) override { _set(kCCJSONBool, value->getValue()); }
    void visit(const CCInteger* value) override { _set(kCCJSONInt, value->getValue()); }
    // A double holds whole numbers exactly up to 2 to the power of 53; larger ones may be rounded.
    void visit(const CCLong* value) override { _set(kCCJSONLong, static_cast<double>(value->getValue())); }
    void visit(const CCFloat* value) override { _set(kCCJSONFloat, value->getValue()); }
    void visit(const CCDouble* value) override { _set(kCCJSONDouble, value->getValue()); }
    void visit(const CCNull*) override {}
    void visit(const CCArray*) override { _kind = kCCJSONArray; }
    void visit(const CCDictionary*) override { _kind = kCCJSONObject; }
    void visit(const CCSet*) override {}
    void visit(const CCString* value) override {
        _kind = kCCJSONString;
        _text = value;
    }

private:
    // Relies on the order of the enumeration: the number kinds must stand together, from int to
    // double, with no other kind among them.
    bool _isNumber() const { return _kind >= kCCJSONInt && _kind <= kCCJSONDouble; }
    void _set(CCJSONKind kind, double number) {
        _kind = kind;
        _number = number;
    }

    CCJSONKind _kind = kCCJSONNull;
    double _number = 0;
    // Not held, so a Value must not outlive the object it visited; the getters use it within one
    // expression.
    const CCString* _text = nullptr;
};

template <class Container>
Container* parseAs(const std::string& text) {
    // Null for a broken text and also for a sound one with the wrong root, such as "[1]" where an
    // object is wanted. Both are logged alike.
    auto* container = dynamic_cast<Container*>(ccParseJSON(text));
    if (!container) CCLog("Cocos2d: cannot read a JSON text of %zu bytes", text.size());
    return container;
}

}  // namespace

CCJSONObject* CCJSONObject::create(const std::string& text) { return create(parseAs<CCDictionary>(text)); }

CCJSONObject* CCJSONObject::create(CCDictionary* values) {
    // Null passes through, so getObject() and getArray() give null for a member that is missing or
    // of another kind.
    if (!values) return nullptr;
    return autoreleased(new CCJSONObject(values));
}

std::vector<std::string> CCJSONObject::keys() const {
    std::vector<std::string> names;
    for (const CCString* key : _values->allKeys()->as<CCString>()) names.push_back(key->getString());
    return names;
}

std::string CCJSONObject::getString(const std::string& key, const std::string& fallback) const {
    return Value(_values->objectForKey(key)).asString(fallback);
}
int CCJSONObject::getInt(const std::string& key, int fallback) const { return Value(_values->objectForKey(key)).asInt(fallback); }
float CCJSONObject::getFloat(const std::string& key, float fallback) const { return Value(_values->objectForKey(key)).asFloat(fallback); }
bool CCJSONObject::getBool(const std::string& key, bool fallback) const { return Value(_values->objectForKey(key)).asBool(fallback); }
// A missing member and one that is null both give the null kind.
CCJSONKind CCJSONObject::getKind(const std::string& key) const { return Value(_values->objectForKey(key)).getKind(); }

CCJSONObject* CCJSONObject::getObject(const std::string& key) const { return create(dynamic_cast<CCDictionary*>(_values->objectForKey(key))); }
CCJSONArray* CCJSONObject::getArray(const std::string& key) const { return CCJSONArray::create(dynamic_cast<CCArray*>(_values->objectForKey(key))); }

CCJSONArray* CCJSONArray::create(const std::string& text) { return create(parseAs<CCArray>(text)); }

CCJSONArray* CCJSONArray::create(CCArray* values) {
    // As with objects, null in gives null out; readKey() in the film reader counts on it for an
    // entry that is no array.
    if (!values) return nullptr;
    return autoreleased(new CCJSONArray(values));
}

std::string CCJSONArray::getString(int index, const std::string& fallback) const { return Value(_values->objectAtIndex(index)).asString(fallback); }
int CCJSONArray::getInt(int index, int fallback) const { return Value(_values->objectAtIndex(index)).asInt(fallback); }
float CCJSONArray::getFloat(int index, float fallback) const { return Value(_values->objectAtIndex(index)).asFloat(fallback); }
bool CCJSONArray::getBool(int index, bool fallback) const { return Value(_values->objectAtIndex(index)).asBool(fallback); }
CCJSONKind CCJSONArray::getKind(int index) const { return Value(_values->objectAtIndex(index)).getKind(); }

CCJSONObject* CCJSONArray::getObject(int index) const { return CCJSONObject::create(dynamic_cast<CCDictionary*>(_values->objectAtIndex(index))); }
CCJSONArray* CCJSONArray::getArray(int index) const { return create(dynamic_cast<CCArray*>(_values->objectAtIndex(index))); }

}  // namespace cocos2d
