/*
 * Checks the order, bounds and key rules of arrays, sorted arrays, strings and dictionaries. The
 * order of a container is compared as one word: letters() fills an array with strings of one
 * letter, and join() puts the strings of an array, or the keys of a dictionary, together again.
 * Each test opens an autorelease pool first, because the create functions hand out objects that
 * nobody else owns yet.
 */
#include <gtest/gtest.h>

#include <climits>
#include <initializer_list>

#include "cocos2d/cocos2d.h"
#include "support/outputOf.h"

using namespace cocos2d;

namespace {

// Expects strings only, as a dictionary's keys are here.
std::string join(CCArray* texts) {
    std::string result;
    for (CCString* text : texts->as<CCString>()) result += text->getString();
    return result;
}

CCArray* letters(const std::string& text) {
    CCArray* array = CCArray::create();
    for (const char letter : text) array->addObject(CCString::create(std::string(1, letter)));
    return array;
}

// Goes from "abcdef" by the exchange to "fbcdea", by the removal to "fcdea" and by the insertion
// to "fcxdea".
TEST(Array, KeepsItsOrder) {
    CCAutoreleasePool pool;
    CCArray* array = letters("abcdef");
    array->exchangeObjectAtIndex(0, 5);
    array->removeObjectAtIndex(1);
    array->insertObject(CCString::create("x"), 2);
    EXPECT_EQ(join(array), "fcxdea");
    // Letters of the same kind compare as equal and must keep their order, so e stays before a,
    // and f, c, x, d follow as they stood.
    array->sort([](CCObject* a, CCObject* b) {  // only vowels and others differ
        const auto isVowel = [](CCObject* text) { return std::string("ae").find(static_cast<CCString*>(text)->getString()) != std::string::npos; };
        return isVowel(a) && !isVowel(b);
    });
    EXPECT_EQ(join(array), "eafcxd");
}

TEST(Array, AnswersNullAndChangesNothingOutsideItsBounds) {
    CCAutoreleasePool pool;
    CCArray* array = letters("ab");
    CCArray* empty = CCArray::create();
    // One index before the first member and one just behind the last.
    for (const int index : {-1, 2}) {
        EXPECT_EQ(array->objectAtIndex(index), nullptr);
        array->removeObjectAtIndex(index);
        array->replaceObjectAtIndex(index, empty);
    }
    array->insertObject(empty, 3);
    array->addObject(nullptr);
    // Only one of the two indices is valid, and then neither member may move.
    array->exchangeObjectAtIndex(0, 2);
    empty->removeLastObject();
    EXPECT_EQ(join(array), "ab");
    EXPECT_EQ(empty->lastObject(), nullptr);
}

// Its members may change the container that lets go of them.
TEST(Array, MayBeChangedByTheEndOfItsMembers) {
    class Last : public CCObject {
    public:
        // A plain pointer, because the array owns this object and a reference back would keep both
        // alive forever.
        explicit Last(CCArray* array) : _array(array) {}
        ~Last() override { _array->removeAllObjects(); }

    private:
        CCArray* _array;
    };
    CCAutoreleasePool pool;
    CCArray* array = letters("abc");
    // The temporary reference is gone after this line, which leaves the array as the only owner.
    array->insertObject(RefPtr<CCObject>::adopt(new Last(array)), 1);
    // Destroys the member, whose destructor empties the same array while this removal is still
    // under way. The count of 0 shows that "a", "b" and "c" went too.
    array->removeObjectAtIndex(1);
    EXPECT_EQ(array->count(), 0);
}

// The ids go in as 5, 1, 9, 3 and lie as 1, 3, 5, 9, so 5 is at index 2. Of the ids that are
// looked up in vain, 4 falls between two members and 10 behind the last, where a search has
// nothing left to compare with.
TEST(SortedArray, FindsItsMembersById) {
    class Cell : public CCObject, public CCSortableObject {
    public:
        explicit Cell(unsigned id) : _id(id) {}
        void setObjectID(unsigned id) override { _id = id; }
        unsigned getObjectID() const override { return _id; }

    private:
        unsigned _id;
    };
    CCAutoreleasePool pool;
    CCArrayForObjectSorting* cells = CCArrayForObjectSorting::create();
    for (const unsigned id : {5u, 1u, 9u, 3u}) cells->insertSortedObject(RefPtr<Cell>::adopt(new Cell(id)));
    CCObject* five = cells->objectAtIndex(2);
    EXPECT_EQ(cells->objectWithObjectID(5), five);
    EXPECT_EQ(cells->objectWithObjectID(4), nullptr);
    EXPECT_EQ(cells->objectWithObjectID(10), nullptr);
    cells->removeSortedObject(static_cast<Cell*>(five));
    EXPECT_EQ(cells->objectWithObjectID(5), nullptr);
    EXPECT_EQ(cells->count(), 3);
}

// The truth doesn't follow from the number: "apples" reads as 0 and is still true, while the empty
// text, "0" and "false" are not. A number that is too large stops at INT_MAX and doesn't wrap
// round.
TEST(String, ReadsItsLeadingNumber) {
    CCAutoreleasePool pool;
    const struct {
        const char* text;
        int number;
        bool truth;
    } cases[] = {{"", 0, false},      {"0", 0, false},  {"false", 0, false},           {"12 apples", 12, true},
                 {"apples", 0, true}, {"-7", -7, true}, {"99999999999", INT_MAX, true}};
    for (const auto& one : cases) {
        EXPECT_EQ(CCString::create(one.text)->intValue(), one.number) << one.text;
        EXPECT_EQ(CCString::create(one.text)->boolValue(), one.truth) << one.text;
    }
    EXPECT_EQ(CCString::createWithFormat("%s-%03d", "a", 7)->getString(), "a-007");
}

TEST(Dictionary, KeepsKeysInTheOrderOfInsertion) {
    CCAutoreleasePool pool;
    CCDictionary* dictionary = CCDictionary::create();
    for (const char* key : {"b", "a", "d", "c"}) dictionary->setObject(CCNull::create(), key);
    // Setting an existing key changes only its value. Removing "b" and setting it again moves it
    // to the end, so "badc" becomes "adcb".
    dictionary->setObject(CCBool::create(true), "a");  // keeps its place
    dictionary->removeObjectForKey("b");
    dictionary->setObject(CCNull::create(), "b");
    EXPECT_EQ(join(dictionary->allKeys()), "adcb");

    for (int i = 0; i < 100; ++i) dictionary->setObject(CCNull::create(), std::to_string(i));
    // Leaves only "99" of the hundred, so that the order is also checked after many removals from
    // the middle.
    for (int i = 0; i < 99; ++i) dictionary->removeObjectForKey(std::to_string(i));
    EXPECT_EQ(join(dictionary->allKeys()), "adcb99");
    EXPECT_NE(dynamic_cast<CCBool*>(dictionary->objectForKey("a")), nullptr);
    EXPECT_EQ(CCDictionary::createWithDictionary(dictionary)->count(), 5);
}

// The first key decides the kind. After the integer 7, a lookup by text reports the misuse and
// answers null, and storing under a text leaves the dictionary as it was.
TEST(Dictionary, TakesOneKindOfKeysOnly) {
    CCAutoreleasePool pool;
    CCDictionary* dictionary = CCDictionary::create();
    dictionary->setObject(CCString::create("seven"), 7);
    EXPECT_EQ(outputOf([&] { EXPECT_EQ(dictionary->objectForKey("7"), nullptr); }),
              "Assert failed: Should not call this function for integer dictionary\n");
    dictionary->setObject(CCNull::create(), "x");
    EXPECT_EQ(dictionary->count(), 1);
    EXPECT_NE(dictionary->objectForKey(7), nullptr);
}

}  // namespace
