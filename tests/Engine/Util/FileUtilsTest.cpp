/*
 * Runs the file helpers on real folders: splitting paths, finding content, listing, removing,
 * appending and, above all, the encrypted stores. A save has to be complete or leave the old store
 * as it was. The key of the stores lies in a file with a copy beside it, and either one restores
 * the other. The tests write through save, damage files through put and look at the raw bytes
 * through get.
 */
#include "Util/FileUtils.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <thread>

#include "Util/crypto.h"
#include "support/TemporaryFolders.h"

using namespace vorlane;
namespace fs = std::filesystem;

namespace {

// Each test has a library and shipped files of its own.
class FileUtilsTest : public testing::Test {
protected:
    std::string library(const std::string& name) const { return _folders.library + name; }
    static void put(const std::string& path, const std::string& text) {
        fs::create_directories(fs::path(path).parent_path());
        // Replaces what was there. The stream is a temporary, so the file is closed and complete
        // when the statement ends.
        std::ofstream(path, std::ios::binary) << text;
    }
    // Reads the bytes as they lie on the disk, without decrypting. A file that can't be opened
    // gives an empty string, just as an empty one does.
    static std::string get(const std::string& path) {
        std::ifstream file(path, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
    static bool save(const std::string& path, const std::string& text) {
        return FileUtils::writeProtectedFile(text, path, true, FileUtils::getSaveKeyPath());
    }

    const TemporaryFolders _folders;
};

}  // namespace

TEST_F(FileUtilsTest, SplitsAndJoinsPaths) {
    // The last separator of either kind divides the path. Without any, getFileName gives nothing
    // while getFileNameOrPath gives the whole text; after a closing slash both are empty.
    const struct {
        std::string path, folder, name, nameOrPath;
    } cases[] = {
        {"/a/b.json", "/a", "b.json", "b.json"},
        {"a\\b/c", "a\\b", "c", "c"},
        {"a/b\\c", "a/b", "c", "c"},
        {"b.json", "", "", "b.json"},
        {"/a/", "/a", "", ""},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(FileUtils::getDirectory(c.path), c.folder);
        EXPECT_EQ(FileUtils::getFileName(c.path), c.name);
        EXPECT_EQ(FileUtils::getFileNameOrPath(c.path), c.nameOrPath);
    }
    EXPECT_EQ(FileUtils::joinPath("a", "b"), "a/b");
    EXPECT_EQ(FileUtils::joinPath("a/", "b"), "a/b");
}

TEST_F(FileUtilsTest, FindsDownloadedContentBeforeShipped) {
    const std::string shipped = _folders.shipped + "data/content/";
    put(shipped + "rules.json", "old");
    put(shipped + "city_1/map.json", "");
    put(FileUtils::getContentUpdatePath() + "rules.json", "new");
    EXPECT_EQ(FileUtils::readFile(FileUtils::resolveContentPath("rules.json")), "new");
    EXPECT_EQ(FileUtils::resolveContentPath("city_1"), shipped + "city_1");
    EXPECT_EQ(FileUtils::resolveContentPath("city_2"), "");
    // All three would lead to folders that exist, so it is the form of the name that gets them
    // refused.
    for (const char* name : {"city_1/../city_1", "../content/city_1", "/"}) EXPECT_EQ(FileUtils::resolveContentPath(name), "") << name;
}

TEST_F(FileUtilsTest, ListsAndRemoves) {
    for (const char* name : {"top", "sub/one", "sub/deep/two"}) put(library("list/" + std::string(name)), "x");
    const std::string folder = library("list");
    // The flat list names folders as well; the deep one has only files, with their paths from the
    // folder on. Both are sorted.
    EXPECT_EQ(FileUtils::listFiles(folder, false), (std::vector<std::string>{"sub", "top"}));
    EXPECT_EQ(FileUtils::listFiles(folder, true), (std::vector<std::string>{"sub/deep/two", "sub/one", "top"}));
    EXPECT_FALSE(FileUtils::removeDirectory(folder + "/top"));
    EXPECT_TRUE(FileUtils::removeDirectory(folder + "/sub"));
    EXPECT_TRUE(FileUtils::removeFile(folder + "/top"));
    // A file that is already gone counts as removed.
    EXPECT_TRUE(FileUtils::removeFile(folder + "/top"));
    EXPECT_EQ(FileUtils::listFiles(folder, true), std::vector<std::string>());
}

TEST_F(FileUtilsTest, StoresAreReadableOnlyAsWhatTheyAre) {
    const std::string path = library("new folder/game_state.json");
    ASSERT_TRUE(save(path, "{\"coins\": 100}"));
    EXPECT_EQ(get(path).size(), 24u);  // base64 of one block
    EXPECT_EQ(FileUtils::readProtectedFile(path), "{\"coins\": 100}");
    // Without a key path the text is written as it is.
    ASSERT_TRUE(FileUtils::writeProtectedFile("plain", path, true, ""));
    EXPECT_EQ(get(path), "plain");
    // Plain text is not passed through as if it had been decrypted.
    EXPECT_EQ(FileUtils::readProtectedFile(path), "");
}

TEST_F(FileUtilsTest, ReadsContentWithItsOwnKey) {
    const std::string folder = _folders.shipped + "data/content/";
    std::string keyFile, password = "bGIocZuaaSFeBQOoWOVhn2G0", salt = "c2FsdHNhbHQ=", vector = "AAECAwQFBgcICQoLDA0ODw==";
    ASSERT_TRUE(crypto::makeKeyFile(keyFile, crypto::kContentKeyPosition, password, salt, vector));
    put(folder + "rules.json", "GmtYfC+8RlemTAU/tGeGcQ==");
    // The key is looked for beside the content. Its absence may not be remembered, since the same
    // call has to succeed once the key file is there.
    EXPECT_EQ(FileUtils::readContentFile(folder + "rules.json"), "");
    put(folder + "fuzd.hul", keyFile);
    EXPECT_EQ(FileUtils::readContentFile(folder + "rules.json"), "{\"coins\": 100}");
}

TEST_F(FileUtilsTest, KeepsTheOldFileWhenTheNewOneCannotBeWritten) {
    const std::string path = library("store.json"), text(100000, 'x');
    ASSERT_TRUE(save(path, "old"));

    rlimit limit;
    getrlimit(RLIMIT_FSIZE, &limit);
    // Only the soft limit is lowered: a process without privileges could not raise the hard one
    // again.
    const rlimit small = {4096, limit.rlim_max};
    // By default this signal ends the process; ignored, it lets the write fail with an error
    // instead.
    const auto handler = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &small);  // as a full disk
    const bool saved = save(path, text);
    // The limit holds for the whole process, so it is lifted before any expectation can write to a
    // log.
    setrlimit(RLIMIT_FSIZE, &limit);
    std::signal(SIGXFSZ, handler);

    EXPECT_FALSE(saved);
    EXPECT_EQ(FileUtils::readProtectedFile(path), "old");
    // The failed attempt has to clear away its unfinished file too.
    EXPECT_EQ(FileUtils::listFiles(FileUtils::getTemporaryPath(), true), std::vector<std::string>());
}

TEST_F(FileUtilsTest, NeverSavesWithoutAKey) {
    const std::string path = library("store.json"), key = FileUtils::getSaveKeyPath();
    ASSERT_TRUE(save(path, "old"));
    const std::string oldFile = get(path);
    // Both have to go, as either one alone would be enough to save with.
    for (const std::string& name : {key, key + ".copy"}) {
        fs::rename(name, name + ".away");
        fs::create_directory(name);  // can be neither read nor replaced
    }
    EXPECT_FALSE(save(path, "new"));
    // Compares raw bytes, because without the key the store can't be decrypted.
    EXPECT_EQ(get(path), oldFile);
}

TEST_F(FileUtilsTest, TheKeyAndItsCopyReplaceEachOther) {
    const std::string path = library("store.json"), key = FileUtils::getSaveKeyPath();
    ASSERT_TRUE(save(path, "old"));
    const std::string whole = get(key);
    std::string changed = whole;
    // One flipped bit keeps the length, so only a check of the contents can find it.
    changed[90] ^= 4;
    for (const std::string& name : {key, key + ".copy"}) {
        for (const std::string& damaged : {std::string(), whole.substr(0, 400), whole.substr(0, 612) + "x", std::string(612, '\0'), changed}) {
            put(name, damaged);
            // Reading comes before the save that mends the file, so here the other of the two has
            // to supply the key.
            EXPECT_EQ(FileUtils::readProtectedFile(path), "old") << damaged.size();
            EXPECT_TRUE(save(library("other.json"), "new"));
            // EXPECT_EQ would print the binary key when it fails.
            EXPECT_TRUE(get(name) == whole) << damaged.size();
        }
        ASSERT_TRUE(FileUtils::removeFile(name));
        EXPECT_EQ(FileUtils::readProtectedFile(path), "old");
        // This save also brings the removed file back; the second round damages the copy and
        // relies on a whole key.
        EXPECT_TRUE(save(path, "old"));
    }
}

TEST_F(FileUtilsTest, ReplacesADamagedKey) {
    const std::string path = library("store.json"), key = FileUtils::getSaveKeyPath();
    // Nothing has been saved yet, so there is no copy to restore from: a new key is made, and the
    // damaged file is kept under another name.
    put(key, "half a record");
    ASSERT_TRUE(save(path, "new"));
    EXPECT_EQ(FileUtils::readProtectedFile(path), "new");
    EXPECT_EQ(get(key + ".damaged"), "half a record");
}

TEST_F(FileUtilsTest, WritesFilesOfOneNameSideBySide) {
    // The stores share one file name, so temporary files named after it alone would overwrite each
    // other. The first saves also race to make the key; if two different keys came into use, some
    // store could not be read afterwards.
    std::vector<std::thread> writers;
    for (const char* folder : {"a", "b", "c", "d"}) {
        // The folder is captured by value because the loop variable changes while the threads run.
        writers.emplace_back([this, folder] {
            for (int i = 0; i < 20; ++i) EXPECT_TRUE(save(library(std::string(folder) + "/store.json"), folder + std::string(5000, folder[0])));
        });
    }
    for (std::thread& writer : writers) writer.join();
    for (const char* folder : {"a", "b", "c", "d"}) {
        EXPECT_EQ(FileUtils::readProtectedFile(library(std::string(folder) + "/store.json")), folder + std::string(5000, folder[0]));
    }
}

TEST_F(FileUtilsTest, Appends) {
    const std::string path = library("body");
    for (const std::string part : {"one ", "two"}) ASSERT_TRUE(FileUtils::appendToFile(part.data(), part.size(), path, false));
    EXPECT_EQ(get(path), "one two");
    // Unlike a protected save, appending makes no missing folders.
    EXPECT_FALSE(FileUtils::appendToFile("x", 1, library("no folder/body"), false));
}
