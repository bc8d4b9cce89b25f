/*
 * Compares the keys in the .strings files with those that sources and JSON files ask for. Both are
 * found by regular expressions in the raw text, through readFiles and collect. The first test
 * looks for the places where keys are read; the second is more generous and accepts a key that
 * occurs as any quoted text or can be put together from such texts.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <regex>
#include <set>
#include <string>

// Every text that is asked for is written, and every one that is written is asked for. Runs in the folder of the sources.
namespace {

using Words = std::set<std::string>;

// Hands each file over whole, so a pattern may look across lines. Endings include the dot, and a
// missing folder throws.
template <class Visit>
void readFiles(const char* folder, const Words& endings, const Visit& visit) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (!endings.count(entry.path().extension().string())) continue;
        std::ifstream file(entry.path());
        visit(std::string(std::istreambuf_iterator<char>(file), {}));
    }
}

// Keeps the first group of each match, so a pattern needs a capturing pair of brackets.
void collect(const std::string& text, const char* pattern, Words& words) {
    const std::regex expression(pattern);
    for (std::sregex_iterator match(text.begin(), text.end(), expression), end; match != end; ++match) words.insert((*match)[1]);
}

// Reads the files on the first call only, as the tests ask again for each key.
const Words& getWrittenKeys() {
    static const Words keys = [] {
        Words found;
        // A key begins a line and runs to the colon; indented lines and those with # give none.
        readFiles("content", {".strings"}, [&](const std::string& text) { collect(text, "(?:^|\n)([^#:\\s][^:\n]*):", found); });
        return found;
    }();
    return keys;
}

// Some keys are put together: "Case", a number, "Name"; or "GoldMedal" and "Description".
bool isPutTogether(const std::string& key, const Words& words) {
    if (std::regex_search(key, std::regex("^C[0-9]+_[A-Z]"))) return false;  // a case names its texts in full
    constexpr char kDigits[] = "0123456789";
    const std::size_t first = key.find_first_of(kDigits), last = key.find_last_of(kDigits);
    // For Case12Name, both Case and Name must be words; Case12 needs Case alone.
    if (first != std::string::npos && words.count(key.substr(0, first)) && (last + 1 == key.size() || words.count(key.substr(last + 1)))) return true;
    // Both parts have at least three letters, as shorter ones would soon fit by chance. Adding on
    // the left keeps short keys from wrapping below zero.
    for (std::size_t i = 3; i + 3 <= key.size(); ++i) {
        const std::string start = key.substr(0, i);
        const bool isOfKind = start.back() == '_';  // "SuspectEyeColor_"
        if (words.count(start) && (isOfKind || words.count(key.substr(i)))) return true;
    }
    return false;
}

}  // namespace

TEST(TextKeys, AreWrittenWhereTheyAreRead) {
    Words read;
    // The comma or bracket after the quote leaves out texts joined to something else with +, which
    // are not whole keys.
    readFiles("Classes", {".cpp", ".h"}, [&](const std::string& text) { collect(text, "getText(?:WithArgs)?\\(\"([^\"]+)\"[,)]", read); });
    readFiles("content/data/content", {".json"}, [&](const std::string& text) { collect(text, "\"(C[0-9]+_[A-Z][^\"]*)\"", read); });
    Words eyes;
    readFiles("content/data/content", {".json"}, [&](const std::string& text) { collect(text, "\"eyes\": *\"([^\"]*)\"", eyes); });
    for (const std::string& colour : eyes) read.insert("SuspectEyeColor_" + colour);
    // Without this, patterns that find nothing would let the loop below pass.
    ASSERT_GT(read.size(), 100U);
    for (const std::string& key : read) EXPECT_TRUE(getWrittenKeys().count(key)) << key << ": no .strings has this key";
}

TEST(TextKeys, AreReadWhereTheyAreWritten) {
    Words words;
    const auto collectWords = [&](const std::string& text) { collect(text, "\"([^\"\n]*)\"", words); };
    readFiles("Classes", {".cpp", ".h"}, collectWords);
    readFiles("content", {".json"}, collectWords);
    for (const std::string& key : getWrittenKeys()) EXPECT_TRUE(words.count(key) || isPutTogether(key, words)) << key << ": nothing reads this text";
}
