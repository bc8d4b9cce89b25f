// What reading, unpacking and saving data costs. Works in a folder of its own below the temporary one.

#include <sys/syscall.h>
#include <unistd.h>
#include <yajl/yajl_parse.h>

#include <cstdlib>
#include <filesystem>
#include <random>
#include <string>
#include <vector>

#include "Json/CCJSONConverter.h"
#include "Network/extractArchive.h"
#include "Player/Player.h"
#include "Util/FileUtils.h"
#include "measure.h"
#include "system/Folders.h"

using namespace vorlane;

namespace {

// Time spent inside fsync, added up by the replacement below; measureSaving sets it back to zero
// before each save.
double syncing = 0;  // milliseconds

// Records like those of scenes: names, places, switches and lists.
std::string makeJSON(std::size_t size) {
    std::string text = "{\"objects\":[";
    // The size is checked before each record, so the text ends up longer than asked by less than
    // one record plus the closing brackets.
    for (int i = 0; text.size() < size; ++i) {
        const std::string number = std::to_string(i);
        text += (i ? ",{" : "{") + ("\"name\":\"object_" + number) + "\",\"x\":" + number + ".25,\"y\":-" + number + ",\"visible\":true," +
                R"("parent":null,"text":"A lantern that nobody has lit for years","frames":[1,2,3,4],"size":{"width":120,"height":64.5}})";
    }
    return text + "]}";
}

// Without callbacks yajl only reads and checks the text and builds nothing, which makes this the
// floor that the converter is measured against.
void parseOnly(const std::string& text) {
    const yajl_handle parser = yajl_alloc(nullptr, nullptr, nullptr);
    yajl_parse(parser, reinterpret_cast<const unsigned char*>(text.data()), text.size());
    yajl_complete_parse(parser);
    yajl_free(parser);
}

bool measureJSON() {
    const std::string text = makeJSON(5000000);
    std::vector<double> reading, parsing, freeing;
    for (int turn = 0; turn < 15; ++turn) {
        // A pool per turn holds what the converter hands out, so draining it at the turn's end is
        // the time of freeing those containers.
        CCAutoreleasePool pool;
        reading.push_back(millisecondsOf([&] { CCJSONConverter::sharedConverter()->dictionaryFromString(text); }));
        parsing.push_back(millisecondsOf([&] { parseOnly(text); }));
        freeing.push_back(millisecondsOf([&] { pool.drain(); }));
    }
    // reading[0] has to be read before report, whose median reorders the vector.
    std::printf("5 MB of JSON: the first reading, with fresh memory, takes %.0f ms, freeing %.0f ms\n", reading[0], median(freeing));
    return report("5 MB of JSON into containers : yajl alone", 5, reading, parsing);
}

// Half of each file is noise, as in pictures, half is text.
void makeContent(const std::string& folder) {
    // A fixed seed gives the same noise in each run. The generator goes on from file to file, so
    // the files differ in their first half and share the second.
    std::mt19937 random(1);
    const std::string text = makeJSON(200000);
    for (int i = 0; i < 100; ++i) {
        std::string file = text;
        for (std::size_t byte = 0; byte < file.size() / 2; ++byte) file[byte] = static_cast<char>(random());
        FileUtils::writeFileAtomically(file.data(), file.size(), folder + std::to_string(i), true);
    }
}

bool run(const std::string& command) { return std::system(command.c_str()) == 0; }

bool measureUnpacking(const std::string& root) {
    if (!run("bsdtar --version >/dev/null 2>&1")) {
        std::puts("unpacking: skipped, it is compared with the command bsdtar, which is missing here");
        return true;
    }
    const std::string content = root + "content/", archive = root + "content.7z", ours = root + "ours", theirs = root + "theirs";
    std::filesystem::create_directories(content);
    makeContent(content);
    if (!run("bsdtar --format 7zip -cf " + archive + " -C " + content + " .")) return false;
    bool unpacked = true;
    // Each turn unpacks into a folder of its own, ours0 to ours6, so that no turn finds the files
    // of the one before.
    const auto unpack = [&](int turn) { unpacked &= extractArchive(archive, ours + std::to_string(turn)) == 0; };
    const bool fast = compare("unpacking 20 MB : bsdtar", 1.2, 7, unpack, [&](int turn) {
        const std::string folder = theirs + std::to_string(turn);
        // The folder has to exist before bsdtar can change into it with -C.
        unpacked &= run("mkdir " + folder + " && bsdtar -xf " + archive + " -C " + folder);
    });
    return unpacked && fast;
}

// Somebody who has played for long: some 80 KB.
void makeProgress(Player& player) {
    for (int i = 0; i < 3000; ++i) player.addInventoryItem("item_of_a_scene_" + std::to_string(i), i + 1);
}

bool measureSaving() {
    constexpr double kLimit = 5;
    const CCAutoreleasePool pool;
    Player& player = *Player::getInstance();
    makeProgress(player);
    std::vector<double> times;
    bool saved = true;
    for (int i = 0; i < 50; ++i) {
        syncing = 0;
        const double whole = millisecondsOf([&] { saved &= player.saveGameState(); });
        // A save that takes 9 ms with 7 ms of it in fsync counts as 2 ms.
        times.push_back(whole - syncing);
    }
    const double cost = median(times);
    std::printf("saving the player's state, without syncing: %.2f ms (limit %.1f)\n", cost, kLimit);
    Player::forgetInstance();
    return saved && cost <= kLimit;
}

}  // namespace

// Stands in for the library's, to tell the disk's time from ours.
extern "C" int fsync(int file) {
    // The kernel is asked directly, as calling fsync here would end up in this function again.
    int result = 0;
    syncing += millisecondsOf([&] { result = static_cast<int>(syscall(SYS_fsync, file)); });
    return result;
}

int main() {
    // mkdtemp replaces the six X in place and wants them at the very end, so the slash is added
    // only afterwards.
    std::string root = std::filesystem::temp_directory_path() / "thistlegrove-XXXXXX";
    if (!mkdtemp(root.data())) return 1;
    root += '/';
    os::setLibraryPath(root + "library/");
    bool fast = measureJSON();
    // With &= the later measurements run even when an earlier one was too slow.
    fast &= measureUnpacking(root);
    fast &= measureSaving();
    std::filesystem::remove_all(root);
    return fast ? 0 : 1;
}
