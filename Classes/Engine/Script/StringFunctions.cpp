/*
 * Implements the script functions that work on text and offers them as a table of name, accepted
 * argument counts and code. Most positions and lengths are in characters: characterStarts maps
 * them to byte offsets of the UTF-8 text, and the functions cut at those. Text that has to be
 * decoded and isn't valid UTF-8 raises a range_error. ResolvableCall checks the argument count
 * against the table before it runs a function, so the functions test only for their optional
 * arguments.
 */
#include "Script/Functions.h"
#include "cocos2d/files/CCUnicode.h"

namespace vorlane::NativeLang {

namespace {

std::u16string decoded(const std::string& text) {
    std::u16string units;
    if (!cocos2d::ccUtf8ToUtf16(text, units)) throw std::range_error("the text is no valid UTF-8");
    return units;
}

// Where each character of the text begins, and at last where the text ends.
std::vector<size_t> characterStarts(const std::string& text) {
    // Called only for its exception: the loop below relies on valid UTF-8.
    decoded(text);
    std::vector<size_t> starts;
    for (size_t i = 0; i < text.size(); i++) {
        // Bytes of the form 10xxxxxx continue a character, the others begin one. The bytes 61 C3
        // A9 (a, é) give the starts 0 and 1, then the end 3.
        if ((text[i] & 0xC0) != 0x80) starts.push_back(i);
    }
    starts.push_back(text.size());
    return starts;
}

// The empty text has to be caught first, as its only entry is the end and there is no [1].
std::string firstCharacter(const std::string& text) { return text.empty() ? "" : text.substr(0, characterStarts(text)[1]); }

DataTypePtr concatFunction(const Arguments& arguments) {
    std::string joined;
    for (size_t i = 0; i < arguments.count(); i++) joined += arguments.string(i);
    return makeString(joined);
}

DataTypePtr replaceFunction(const Arguments& arguments) {
    const std::string search = arguments.string(1);
    const std::string replacement = arguments.string(2);
    const std::string subject = arguments.string(0);
    // An empty search would be found at every position without moving on, so the loop must not see
    // it.
    if (search.empty()) return makeString(subject.empty() ? replacement : subject);

    std::string replaced;
    size_t position = 0;
    // Goes on behind each match and never searches the replacement: "aaa" with "aa" replaced by
    // "b" becomes "ba".
    for (size_t found; (found = subject.find(search, position)) != std::string::npos; position = found + search.size()) {
        replaced.append(subject, position, found - position) += replacement;
    }
    return makeString(replaced.append(subject, position));
}

// Raises only a first letter from a to z; anything else, such as é, stays as it is.
DataTypePtr titleFunction(const Arguments& arguments) {
    std::string text = arguments.string(0);
    if (!text.empty() && text[0] >= 'a' && text[0] <= 'z') text[0] += 'A' - 'a';
    return makeString(text);
}

// Counts bytes, as the packs expect.
DataTypePtr substrFunction(const Arguments& arguments) {
    const std::string text = arguments.string(0);
    const size_t start = arguments.number(1);
    if (start >= text.size()) return makeString("");
    // A length that is missing or null means up to the end.
    const DataTypePtr length = arguments.count() > 2 ? arguments.value(2) : makeNull();
    return makeString(text.substr(start, length->isNull() ? std::string::npos : length->asUInt32()));
}

DataTypePtr leftFunction(const Arguments& arguments) {
    const std::string text = arguments.string(0);
    const size_t count = arguments.number(1);
    const std::vector<size_t> starts = characterStarts(text);
    // A count beyond the text is cut to the last entry, the end, and gives the whole text.
    return makeString(text.substr(0, starts[std::min(count, starts.size() - 1)]));
}

DataTypePtr rightFunction(const Arguments& arguments) {
    const std::string text = arguments.string(0);
    const size_t count = arguments.number(1);
    // Returns before the text is decoded, so with a count of zero invalid UTF-8 raises no error.
    if (count == 0) return makeString("");
    const std::vector<size_t> starts = characterStarts(text);
    const size_t characters = starts.size() - 1;
    return makeString(text.substr(starts[characters - std::min(count, characters)]));
}

DataTypePtr codepointFunction(const Arguments& arguments) {
    const std::u16string units = decoded(arguments.string(0));
    if (units.empty()) return makeUInt32(0);
    const bool isPair = units[0] >= 0xD800 && units[0] < 0xDC00;
    // A character above 0xFFFF takes two units: D83D DE00 gives 0x10000 + 0xF400 + 0x200 =
    // 0x1F600. Decoded UTF-8 has no half pairs, so units[1] exists.
    return makeUInt32(isPair ? 0x10000 + ((units[0] - 0xD800) << 10) + (units[1] - 0xDC00) : units[0]);
}

DataTypePtr lengthFunction(const Arguments& arguments) { return makeUInt32(characterStarts(arguments.string(0)).size() - 1); }

// The number of characters before what `find` finds; null when it finds nothing.
template <typename Find>
DataTypePtr positionOf(const Arguments& arguments, Find find) {
    const std::string haystack = arguments.string(0);
    const std::string needle = arguments.string(1);
    if (haystack.empty() || needle.empty()) return makeNull();
    // Both must be valid: then a match can only begin at a character, and the part before it can
    // be counted without an error.
    decoded(haystack);
    decoded(needle);
    const size_t found = find(haystack, needle);
    // For "a" in "éa" the match is at byte 2; the part before it holds one character, so the
    // result is 1.
    return found == std::string::npos ? makeNull() : makeUInt32(characterStarts(haystack.substr(0, found)).size() - 1);
}

DataTypePtr strposFunction(const Arguments& arguments) {
    return positionOf(arguments, [](const std::string& haystack, const std::string& needle) { return haystack.find(needle); });
}

// Finds the last occurrence, but its position is still counted from the beginning.
DataTypePtr strrposFunction(const Arguments& arguments) {
    return positionOf(arguments, [](const std::string& haystack, const std::string& needle) { return haystack.rfind(needle); });
}

// How the digits of a number stand in groups, counted from the right. Nothing to put between them or an empty group: no groups.
struct Grouping {
    std::string separator = ",";
    // The size of the rightmost group; those to its left have the size of the next field.
    size_t first = 3;
    size_t following = 3;
};

// Reads a size only while it still matters: none after an empty separator, and no further size
// once the first is 0.
Grouping readGrouping(const Arguments& arguments) {
    Grouping grouping;
    if (arguments.count() > 1) grouping.separator = firstCharacter(arguments.string(1));
    if (arguments.count() > 2 && !grouping.separator.empty()) grouping.first = arguments.number(2);
    if (arguments.count() > 3 && !grouping.separator.empty() && grouping.first > 0) grouping.following = arguments.number(3);
    return grouping;
}

std::string grouped(const std::string& digits, const Grouping& grouping) {
    // Also keeps a zero out of the modulo below.
    if (grouping.separator.empty() || grouping.first == 0 || grouping.following == 0) return digits;
    std::string text;
    for (size_t i = 0; i < digits.size(); i++) {
        const size_t left = digits.size() - i;
        // With groups of 3 and then 2, "1234567" gets separators where 5 and 3 digits are left:
        // "12,34,567". The comparison with the first group keeps the unsigned subtraction from
        // wrapping.
        if (i > 0 && left >= grouping.first && (left - grouping.first) % grouping.following == 0) text += grouping.separator;
        text += digits[i];
    }
    return text;
}

// number_format(value, separator, first group, further groups, decimals, point, minimum of digits): the last digits become decimals.
DataTypePtr numberFormatFunction(const Arguments& arguments) {
    const std::string digits = arguments.string(0);
    const Grouping grouping = readGrouping(arguments);
    size_t decimals = arguments.count() > 4 ? arguments.number(4) : 0;
    // More decimals than there are digits count as none.
    if (decimals > digits.size()) decimals = 0;
    const std::string point = decimals > 0 && arguments.count() > 5 ? firstCharacter(arguments.string(5)) : ".";
    const size_t minimum = arguments.count() > 6 ? arguments.number(6) : 1;
    if (minimum > INT32_MAX) throw std::length_error("number_format() can't show that many digits");

    std::string whole = digits.substr(0, digits.size() - decimals);
    // The minimum is for the whole part alone and is filled before grouping, so the zeros get
    // separators too. "5" with one decimal leaves it empty, and the default of 1 makes that "0.5".
    if (whole.size() < minimum) whole.insert(0, minimum - whole.size(), '0');
    // An empty point drops the decimals from the result, though they are still cut from the whole
    // part.
    const std::string fraction = decimals > 0 && !point.empty() ? point + digits.substr(digits.size() - decimals) : "";
    return makeString(grouped(whole, grouping) + fraction);
}

}  // namespace

// Each entry has the least and most arguments, the end of the error message "expects ..." and the
// function.
const FunctionTable& stringFunctions() {
    static const FunctionTable table = {
        {"concat", {1, Function::kAny, "at least 1 argument", concatFunction}},
        {"replace", {3, 3, "3 arguments", replaceFunction}},
        {"title", {1, 1, "1 argument", titleFunction}},
        {"substr", {2, 3, "2 or 3 arguments", substrFunction}},
        {"left", {2, 2, "2 arguments", leftFunction}},
        {"right", {2, 2, "2 arguments", rightFunction}},
        {"codepoint", {1, 1, "1 argument", codepointFunction}},
        {"length", {1, 1, "1 argument", lengthFunction}},
        {"strpos", {2, 2, "2 arguments", strposFunction}},
        {"strrpos", {2, 2, "2 arguments", strrposFunction}},
        {"number_format", {1, 7, "between 1 and 7 arguments", numberFormatFunction}},
    };
    return table;
}

}  // namespace vorlane::NativeLang
