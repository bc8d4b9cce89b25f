/*
 * Checks how files and folders get their hashes and when a known hash is forgotten. Tests that
 * need no full computation save a hashes.json first, because a manager that finds none computes
 * everything on a thread. Where a hash has to follow a changed file, a new manager is made or an
 * update is asked for, since a manager goes by what it already knows.
 */
#include "Content/HashManager.h"

#include "World/GameTest.h"

using namespace vorlane;

namespace {

class HashManagerTest : public GameTest {
protected:
    void ship(const std::string& name, const std::string& text) const { write(folders.shipped + "data/content/" + name, text); }
    void add(const std::string& name, const std::string& text) const { write(folders.library + "data/content/" + name, text); }
    void saved(const std::string& hashes) const { add("hashes.json", hashes); }
};

}  // namespace

TEST_F(HashManagerTest, AFolderIsKnownByTheContentsOfItsFiles) {
    saved("{}");
    ship("avatar/a.json", "one");
    ship("avatar/b/c.json", "two");
    // sha1(sort(sha1(one), sha1(two))), by sha1sum
    const std::string shipped = "1352a4b8934de6f3866f3b605cd80bff78d59663";
    EXPECT_EQ(HashManager().getHash("avatar/"), shipped);
    EXPECT_EQ(HashManager().getHash("data/content/avatar"), shipped);
    add("avatar/a.json", "one");
    // The downloaded copy takes the place of the shipped one, but with the same text the hash
    // stays the same.
    EXPECT_EQ(HashManager().getHash("avatar"), shipped);
    add("avatar/a.json", "other");
    EXPECT_NE(HashManager().getHash("avatar"), shipped);
    EXPECT_EQ(HashManager().getHash("avatar/a.json"), crypto::sha1HexOfString("other"));
    EXPECT_EQ(HashManager().getHash("nothing"), "");
}

TEST_F(HashManagerTest, AnUpdateForgetsWhatLiesBelow) {
    saved(R"({"assets/":"1","data/content/avatar/x.png":"2","rules.json":"3"})");
    add("avatar/x.png", "new");
    add("rules.json", "new");
    HashManager manager;
    EXPECT_EQ(manager.getHash("avatar/x.png"), "2");
    // The second list names what to leave alone: rules.json keeps its 3 although its text is new,
    // while x.png loses its 2. There is no file called elsewhere, and it gets no entry.
    manager.updateHashesForFiles({"avatar/x.png", "rules.json", "elsewhere"}, {folders.library + "data/content/rules.json"});
    const std::string hash = crypto::sha1HexOfString("new");
    // The saved keys get the data/content/ prefix and lose a slash at the end: assets/ becomes
    // data/content/assets.
    EXPECT_EQ(FileUtils::readFile(folders.library + "data/content/hashes.json"),
              R"({"data/content/assets":"1","data/content/avatar":")" + crypto::sha1HexOfString(hash) + R"(","data/content/rules.json":"3"})");
    EXPECT_EQ(manager.getHash("avatar/x.png"), hash);
}

TEST_F(HashManagerTest, ComputesEverythingWhenThereIsNoFile) {
    ship("ads_config.json", "ads");
    HashManager manager;
    while (!HashManager::hashesFileExists()) std::this_thread::yield();
    HashManagerParser parser;
    const auto hashes = parser.parse(FileUtils::readFile(folders.library + "data/content/hashes.json"));
    EXPECT_EQ(hashes.at("data/content/ads_config.json"), crypto::sha1HexOfString("ads"));
    EXPECT_EQ(hashes.count("data/content/city_1/common"), 1u);
}

TEST_F(HashManagerTest, ReadsATextAsFarAsItGoes) {
    const struct {
        const char* text;
        std::size_t count;
        bool failed;
    } cases[] = {{R"({"a":"1","b":"2"})", 2, false}, {R"({"a":"1","b":"2)", 1, false}, {R"({"a":"1",})", 0, true}, {"", 0, false}, {"no", 0, true}};
    // A text that ends too early keeps its whole pairs and is no failure, so the cut one still
    // gives a. A wrong character, like the brace after a comma, throws away even the pairs before
    // it.
    for (const auto& each : cases) {
        HashManagerParser parser;
        EXPECT_EQ(parser.parse(each.text).size(), each.count) << each.text;
        EXPECT_EQ(parser.hasFailed(), each.failed) << each.text;
    }
}
