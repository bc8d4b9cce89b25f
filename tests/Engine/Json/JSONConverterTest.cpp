/*
 * Checks how CCJSONConverter turns JSON text into CC objects and back. The reading tests parse a
 * text and compare the class and value that come out, the writing tests compare the exact text
 * made from hand-built containers, and one test sends values both ways. The calls go to the one
 * shared converter. Unusable input is expected to give an empty container or a replacement value,
 * not an exception.
 */
#include <gtest/gtest.h>

#include <limits>

#include "Json/CCJSONConverter.h"
#include "support/outputOf.h"

using namespace vorlane;

namespace {

CCJSONConverter* converter() { return CCJSONConverter::sharedConverter(); }

// The class of a value and the value, as in "Integer 3".
class Describer : public CCDataVisitor {
public:
    // text is already constructed when this body runs, so the visit() that acceptVisitor calls
    // back can fill it. The object is needed only during construction, because the visitor keeps
    // no pointer to it.
    explicit Describer(CCObject* object) { object->acceptVisitor(*this); }
    std::string text;

    void visit(const CCBool* v) override { text = v->getValue() ? "Bool true" : "Bool false"; }
    void visit(const CCInteger* v) override { text = "Integer " + std::to_string(v->getValue()); }
    void visit(const CCLong* v) override { text = "Long " + std::to_string(v->getValue()); }
    // %g gives "2.5" where std::to_string would give "2.500000".
    void visit(const CCFloat* v) override { text = CCString::createWithFormat("Float %g", v->getValue())->getString(); }
    void visit(const CCDouble* v) override { text = CCString::createWithFormat("Double %g", v->getValue())->getString(); }
    void visit(const CCString* v) override { text = "String " + v->getString(); }
    void visit(const CCNull*) override { text = "Null"; }
    void visit(const CCArray* v) override { text = "Array " + std::to_string(v->count()); }
    void visit(const CCDictionary* v) override { text = "Dictionary " + std::to_string(v->count()); }
    void visit(const CCSet*) override { text = "Set"; }
};

std::string nested(int depth) { return std::string(depth, '[') + std::string(depth, ']'); }

}  // namespace

TEST(JSONConverter, givesEachValueItsClass) {
    // The numbers sit on the borders between classes. 2147483647 is the largest 32-bit int, so one
    // more becomes a Long; 9007199254740993 is 2^53 + 1, which would lose its last digit in a
    // double. Whole values such as 2.0 and 1e3 become Integers, but 2^63 and 1e30 do not fit a
    // signed 64-bit number and give Integer -1. 1e-300 is too small for a float and stays a
    // Double, while 1e400 is too large even for a double and gives Float -1.
    const std::pair<const char*, const char*> values[] = {
        {"2147483647", "Integer 2147483647"},
        {"2147483648", "Long 2147483648"},
        {"9007199254740993", "Long 9007199254740993"},
        {"9223372036854775808", "Integer -1"},
        {"2.0", "Integer 2"},
        {"1e3", "Integer 1000"},
        {"1e30", "Integer -1"},
        {"2.5", "Float 2.5"},
        {"1e-300", "Double 1e-300"},
        {"1e400", "Float -1"},
        {"null", "Null"},
        {"true", "Bool true"},
        {R"("a\n\u00e9")", "String a\n\xC3\xA9"},
        {"{\"b\": 1}", "Dictionary 1"},
        {"[1, 2]", "Array 2"},
    };
    for (const auto& [text, expected] : values) {
        CCArray* array = converter()->arrayFromString("[" + std::string(text) + "]");
        // Ends the test before objectAtIndex(0) could reach into an empty array.
        ASSERT_EQ(1, array->count()) << text;
        EXPECT_EQ(expected, Describer(array->objectAtIndex(0)).text) << text;
    }
}

TEST(JSONConverter, wrapsTheOtherContainerAndEmptiesWhatDoesNotParse) {
    // The texts are std::string because one contains NUL bytes: its length of 9 covers the 7
    // characters of the object and two trailing NULs, which are tolerated. Of two equal keys the
    // later value wins. Nesting may go 500 levels deep, so 501 counts as text that does not parse.
    const std::pair<std::string, const char*> texts[] = {
        {"[1,2]", R"({"array":[1,2]})"},
        {R"({"a":1,"b":2,"a":3})", R"({"a":3,"b":2})"},
        {"/* note */ {\"a\": 1 // trailing\n}", R"({"a":1})"},
        {std::string("{\"a\":1}\0\0", 9), R"({"a":1})"},
        {"\"text\"", "{}"},
        {"42", "{}"},
        {"", "{}"},
        {"{\"a\":1} x", "{}"},
        {"{\"a\":1", "{}"},
        {"{\"a\":\"\xFF\"}", "{}"},
        {nested(501), "{}"},
    };
    for (const auto& [text, expected] : texts) {
        EXPECT_EQ(expected, converter()->stringFromDictionary(converter()->dictionaryFromString(text))) << text;
    }
    EXPECT_EQ(R"([{"x":1}])", converter()->stringFromArray(converter()->arrayFromString(R"({"x":1})")));
    EXPECT_EQ(nested(500), converter()->stringFromArray(converter()->arrayFromString(nested(500))));
}

TEST(JSONConverter, writesCompactTextWithSortedKeys) {
    // A plain CCObject has no JSON form, so the key "e" is left out of the text and a message is
    // logged.
    const auto unrelated = RefPtr<CCObject>::adopt(new CCObject);
    CCDictionary* tree = CCDictionary::create();
    tree->setObject(CCFloat::create(2), "f");
    tree->setObject(unrelated, "e");
    tree->setObject(CCLong::create(5000000000), "d");
    tree->setObject(CCDouble::create(0.1234567), "c");
    tree->setObject(CCNull::create(), "b");
    tree->setObject(CCArray::create(), "a");
    const std::string log = outputOf([&] {
        EXPECT_EQ(R"({"a":[],"b":null,"c":0.123457,"d":5000000000,"f":2.000000})", converter()->stringFromDictionary(tree));
        EXPECT_EQ("{}", converter()->stringFromDictionary(nullptr));
    });
    // The first message comes from the unrelated object, the second from the null dictionary, in
    // the order of the two calls above.
    EXPECT_EQ(
        "CCJSONConverter encountered an unrecognized type\n"
        "Assert failed: CCJSONConverter:can not convert a null pointer\n",
        log);
}

TEST(JSONConverter, whatItWritesCanBeReadBack) {
    // These values change on the way: a cut UTF-8 sequence becomes "?", infinity is written as
    // null, and the largest negative double comes back as a whole number too large for 64 bits,
    // hence Integer -1.
    const std::pair<CCObject*, const char*> values[] = {
        {CCString::create("say \"hi\" \\ \n\x01 \xC3\xA9"), "String say \"hi\" \\ \n\x01 \xC3\xA9"},
        {CCString::create("cut \xC3"), "String cut ?"},
        {CCFloat::create(std::numeric_limits<float>::infinity()), "Null"},
        {CCDouble::create(-std::numeric_limits<double>::max()), "Integer -1"},
    };
    for (const auto& [value, expected] : values) {
        CCArray* array = CCArray::create();
        array->addObject(value);
        CCArray* read = converter()->arrayFromString(converter()->stringFromArray(array));
        ASSERT_EQ(1, read->count()) << expected;
        EXPECT_EQ(expected, Describer(read->objectAtIndex(0)).text);
    }
}

TEST(JSONConverter, keepsOneElementOfADictionaryWithNumbersAsKeys) {
    CCDictionary* dictionary = CCDictionary::create();
    dictionary->setObject(CCInteger::create(10), 1);
    dictionary->setObject(CCInteger::create(20), 2);
    // Number keys are not turned into text, so both entries share one key and only 20 is left.
    EXPECT_EQ(R"({"":20})", converter()->stringFromDictionary(dictionary));
}
