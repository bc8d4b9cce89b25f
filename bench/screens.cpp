// bench_screens PLAY: how long each screen keeps the picture waiting, over a play of the game up to its first restart.
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <map>

#include "support/killAfterFiles.h"
#include "support/play/Play.h"
#include "support/play/Sight.h"
#include "system/Application.h"
#include "system/Folders.h"

namespace {

constexpr double kLimit = 33;  // ms, two pictures: a halt that nobody sees

struct LongestFrame {
    double ms = 0, at = 0;  // on the game's clock
};

std::map<std::string, LongestFrame> measureScreens(const char* script) {
    Progress progress;
    Play play(progress, std::filesystem::temp_directory_path());
    std::map<std::string, LongestFrame> longest;
    play.setFrameWatch([&](std::chrono::duration<double, std::milli> took) {
        LongestFrame& frame = longest[sight::getScreen()];
        if (took.count() > frame.ms) frame = {took.count(), progress.seconds};
    });
    for (const Step& step : readScript(script)) {
        if (progress.restarts || step.getText().rfind("kill", 0) == 0) break;
        play.perform(step);
    }
    os::close();
    return longest;
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 2) {
        std::puts("bench_screens PLAY");
        return 2;
    }
    std::string home = std::filesystem::temp_directory_path() / "bench_screens.XXXXXX";
    if (!mkdtemp(home.data())) return 2;
    os::setLibraryPath(home + "/library");
    filesReachTheDisk = true;
    bool fast = true;
    for (const auto& [screen, frame] : measureScreens(argv[1])) {
        std::printf("%-28s %4.0f ms at %5.1f s (limit %.0f)\n", screen.c_str(), frame.ms, frame.at, kLimit);
        fast &= frame.ms <= kLimit;
    }
    std::filesystem::remove_all(home);
    return fast ? 0 : 1;
}
