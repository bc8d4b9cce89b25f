/*
 * Turns JSON text into a tree of cocos2d containers and values. yajl calls back into a Builder,
 * and numbers arrive as raw text so that numberFrom() can choose their type. A container joins its
 * parent when it closes, and the outermost one becomes the root. The Builder's own pool dies with
 * it, so the root leaves parse() in a RefPtr and is autoreleased afresh for the caller.
 */
#include "json/CCJSONParser.h"

#include <yajl/yajl_parse.h>

#include <cfloat>
#include <charconv>
#include <cmath>
#include <memory>
#include <vector>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"

namespace cocos2d {

namespace {

// _push() compares after adding, so 500 open containers pass and the 501st stops the parse.
constexpr std::size_t kMaxDepth = 500;

// A value beyond 32 bits changes in the cast: 2147483647 stays equal and becomes a CCInteger,
// 2147483648 does not and becomes a CCLong.
CCObject* integerFrom(int64_t value) {
    if (value == static_cast<int32_t>(value)) return CCInteger::create(static_cast<int32_t>(value));
    return CCLong::create(value);
}

// A whole number is tried first and counts if it used up the text: 12 does, while 1.5 stops at the
// point and 1e3 at the e, and both go on as doubles. Too many digits for 64 bits are also read to
// the end, but with an error, hence -1.
CCObject* numberFrom(const char* first, const char* last) {
    int64_t whole = 0;
    const auto digits = std::from_chars(first, last, whole);
    if (digits.ptr == last) return digits.ec == std::errc() ? integerFrom(whole) : CCInteger::create(-1);

    double value = 0;
    if (std::from_chars(first, last, value).ec != std::errc()) return CCFloat::create(-1);
    // 1e3 has no fraction and becomes the CCInteger 1000. The bound is checked before the cast,
    // since casting a double of 2^63 or more to int64_t is undefined.
    if (std::trunc(value) == value) return std::fabs(value) < 0x1p63 ? integerFrom(static_cast<int64_t>(value)) : CCInteger::create(-1);
    const double size = std::fabs(value);
    if (size >= FLT_MIN && size <= FLT_MAX) return CCFloat::create(static_cast<float>(value));
    return CCDouble::create(value);
}

// Puts the parser's events together, as a stack of the containers that are open. Each event answers false to stop.
class Builder {
public:
    RefPtr<CCObject> root;  // set once it is closed

    // With no container open there is nothing to add to, which is how a lone value is refused.
    bool add(CCObject* value) {
        if (_open.empty()) return false;
        Level& level = _open.back();
        if (level.dictionary) level.dictionary->setObject(value, level.key);
        else level.array->addObject(value);
        return true;
    }

    bool openDictionary() { return _push({CCDictionary::create(), nullptr, ""}); }
    bool openArray() { return _push({nullptr, CCArray::create(), ""}); }

    bool setKey(std::string key) {
        _open.back().key = std::move(key);
        return true;
    }

    bool close() {
        _values.drain();  // their containers hold them now; soon they would have left the processor's cache
        // Holds the container until its parent or root does.
        const Level closed = std::move(_open.back());
        _open.pop_back();
        CCObject* container = closed.dictionary ? static_cast<CCObject*>(closed.dictionary) : closed.array;
        if (!_open.empty()) return add(container);
        root = container;
        return true;
    }

private:
    struct Level {
        RefPtr<CCDictionary> dictionary;
        RefPtr<CCArray> array;
        std::string key;
    };

    bool _push(Level level) {
        _open.push_back(std::move(level));
        return _open.size() <= kMaxDepth;
    }

    CCAutoreleasePool _values;  // freed with the text, not with the frame
    std::vector<Level> _open;
};

Builder& builder(void* context) { return *static_cast<Builder*>(context); }
std::string textFrom(const unsigned char* text, std::size_t length) { return {reinterpret_cast<const char*>(text), length}; }

// In yajl's order. Its number callback, where set, takes integers and doubles too, so those two
// stay null.
constexpr yajl_callbacks kCallbacks = {
    [](void* context) -> int { return builder(context).add(CCNull::create()); },
    [](void* context, int value) -> int { return builder(context).add(CCBool::create(value != 0)); },
    nullptr,
    nullptr,
    [](void* context, const char* text, std::size_t length) -> int { return builder(context).add(numberFrom(text, text + length)); },
    [](void* context, const unsigned char* text, std::size_t length) -> int {
        return builder(context).add(CCString::create(textFrom(text, length)));
    },
    [](void* context) -> int { return builder(context).openDictionary(); },
    [](void* context, const unsigned char* text, std::size_t length) -> int { return builder(context).setKey(textFrom(text, length)); },
    [](void* context) -> int { return builder(context).close(); },
    [](void* context) -> int { return builder(context).openArray(); },
    [](void* context) -> int { return builder(context).close(); },
};

RefPtr<CCObject> parse(const std::string& text) {
    Builder builder;
    const std::unique_ptr<yajl_handle_t, decltype(&yajl_free)> parser(yajl_alloc(&kCallbacks, nullptr, &builder), yajl_free);
    yajl_config(parser.get(), yajl_allow_comments, 1);
    // yajl_parse() accepts a text that breaks off, such as [1, 2 and the second call finds the
    // missing end.
    const bool complete = yajl_parse(parser.get(), reinterpret_cast<const unsigned char*>(text.data()), text.size()) == yajl_status_ok &&
                          yajl_complete_parse(parser.get()) == yajl_status_ok;
    return complete ? builder.root : nullptr;
}

}  // namespace

CCObject* ccParseJSON(const std::string& text) {
    const RefPtr<CCObject> root = parse(text);
    if (!root) return nullptr;
    root->retain();
    return root->autorelease();
}

}  // namespace cocos2d
