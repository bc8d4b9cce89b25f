/*
 * Reads one JSON text through typed getters and checks kinds, fallbacks, lifetime of nested parts
 * and refusal of faulty texts. A value of the wrong type is treated like a missing one, so callers
 * get their fallback instead of an error.
 */
#include <gtest/gtest.h>

#include "json/CCJSONObject.h"

using namespace cocos2d;

namespace {

constexpr char kText[] = R"({"name": "room", "count": 3, "far": 5000000000, "share": 0.5, "open": true, "none": null,
                             "list": [7, "seven", {"deep": [1]}], "a": {"z": 1, "b": 2}})";

}  // namespace

TEST(JSONObject, readsValuesByTypeWithFallbacks) {
    CCJSONObject* object = CCJSONObject::create(kText);
    ASSERT_TRUE(object);
    // Keys come in the order of the text, not sorted: "list" is before "a".
    EXPECT_EQ(object->keys(), (std::vector<std::string>{"name", "count", "far", "share", "open", "none", "list", "a"}));
    const std::pair<const char*, CCJSONKind> kinds[] = {
        {"name", kCCJSONString}, {"count", kCCJSONInt},  {"far", kCCJSONLong}, {"share", kCCJSONFloat},  {"open", kCCJSONBool},
        {"none", kCCJSONNull},   {"list", kCCJSONArray}, {"a", kCCJSONObject}, {"missing", kCCJSONNull},
    };
    for (const auto& [key, kind] : kinds) EXPECT_EQ(kind, object->getKind(key)) << key;

    EXPECT_EQ("room", object->getString("name"));
    EXPECT_EQ("?", object->getString("count", "?"));
    EXPECT_EQ(3, object->getInt("count"));
    // 5000000000 doesn't fit into an int and ends at its maximum instead of wrapping around.
    EXPECT_EQ(2147483647, object->getInt("far"));
    EXPECT_EQ(9, object->getInt("name", 9));
    EXPECT_EQ(3.f, object->getFloat("count"));
    EXPECT_EQ(0.5f, object->getFloat("share"));
    EXPECT_TRUE(object->getBool("open"));
    EXPECT_TRUE(object->getBool("missing", true));
    EXPECT_FALSE(object->getObject("list"));
    EXPECT_FALSE(object->getArray("a"));
    EXPECT_TRUE(object->has("none"));
    EXPECT_FALSE(object->has("missing"));
}

TEST(JSONObject, partsOutliveTheWhole) {
    RefPtr<CCJSONArray> deep;
    {
        // The pool is emptied at the closing brace, so only the reference in `deep` can keep the
        // innermost array alive.
        const CCAutoreleasePool pool;
        deep = CCJSONObject::create(kText)->getArray("list")->getObject(2)->getArray("deep");
    }
    EXPECT_EQ(1, deep->getInt(0));
    EXPECT_EQ(-1, deep->getInt(1, -1));
}

TEST(JSONObject, isNullForOtherTexts) {
    // Nothing at all, an array at the top, a key without value, and two objects in a row.
    for (const char* text : {"", "[1]", "{\"a\":}", "{} {}"}) EXPECT_FALSE(CCJSONObject::create(text)) << text;
    EXPECT_FALSE(CCJSONArray::create("{}"));
}
