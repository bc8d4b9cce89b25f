/*
 * Boxes numbers, truth values, strings and null as counted objects, so that containers can hold
 * them beside other objects. Each is made by its create(), is owned by the pool at first and keeps
 * its value unchanged, so several holders can share one. To learn what a value is, a caller passes
 * a visitor to acceptVisitor, and the value calls the overload for its own class.
 */
#pragma once

#include <cstdint>
#include <string>

#include "cocos2d/base/CCObject.h"

namespace cocos2d {

// Names are enough here, since the visitor takes these classes by pointer only.
class CCArray;
class CCDictionary;
class CCSet;
class CCString;

// A number or truth value in a container.
template <class Value>
class CCBoxedValue : public CCObject {
public:
    static CCBoxedValue* create(Value value) { return autoreleased(new CCBoxedValue(value)); }

    Value getValue() const { return _value; }
    // Defined at the end of the file, because CCDataVisitor is not complete at this point.
    void acceptVisitor(CCDataVisitor& visitor) override;

private:
    explicit CCBoxedValue(Value value) : _value(value) {}
    const Value _value;
};

using CCInteger = CCBoxedValue<int32_t>;
using CCLong = CCBoxedValue<int64_t>;
using CCFloat = CCBoxedValue<float>;
using CCDouble = CCBoxedValue<double>;
using CCBool = CCBoxedValue<bool>;

// The only null that a container can hold.
class CCNull : public CCObject {
public:
    static CCNull* create();
    void acceptVisitor(CCDataVisitor& visitor) override;
};

class CCString : public CCObject {
public:
    static CCString* create(const std::string& text);
    static CCString* createWithFormat(const char* format, ...) __attribute__((format(printf, 1, 2)));

    const std::string& getString() const { return _text; }
    const char* getCString() const { return _text.c_str(); }
    int length() const { return static_cast<int>(_text.size()); }  // bytes
    int intValue() const;                                          // the leading digits, else 0
    float floatValue() const;
    // The comparison is exact, so "0.0", "False" and " " are all true.
    bool boolValue() const;  // false for "", "0" and "false"
    void acceptVisitor(CCDataVisitor& visitor) override;

private:
    explicit CCString(std::string text) : _text(std::move(text)) {}
    const std::string _text;
};

// Told of the real class of a value by CCObject::acceptVisitor, in place of a chain of casts.
class CCDataVisitor {
public:
    virtual ~CCDataVisitor() = default;
    // Every overload is pure, so a new kind of value added here makes each concrete visitor handle
    // it before it compiles.
    virtual void visit(const CCBool* value) = 0;
    virtual void visit(const CCInteger* value) = 0;
    virtual void visit(const CCLong* value) = 0;
    virtual void visit(const CCFloat* value) = 0;
    virtual void visit(const CCDouble* value) = 0;
    virtual void visit(const CCString* value) = 0;
    virtual void visit(const CCNull* value) = 0;
    virtual void visit(const CCArray* value) = 0;
    virtual void visit(const CCDictionary* value) = 0;
    virtual void visit(const CCSet* value) = 0;
};

template <class Value>
void CCBoxedValue<Value>::acceptVisitor(CCDataVisitor& visitor) {
    // The type of this picks the overload when compiled: a CCBoxedValue<int32_t> reaches
    // visit(const CCInteger*). A Value without an overload of its own does not compile.
    visitor.visit(this);
}

}  // namespace cocos2d
