// playthrough SCRIPT... [--shots DIR] [--home DIR] [--rate N]
// Plays scripts on the real program, each with an empty library folder. --home keeps one, --shots says where pictures go, --rate how many
// frames a second the computer makes.
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <new>

#include "support/play/Play.h"
#include "support/play/Shots.h"
#include "support/play/Sight.h"
#include "system/Application.h"
#include "system/Folders.h"

namespace fs = std::filesystem;

namespace {

struct Options {
    std::vector<std::string> scripts;
    std::string shots = fs::temp_directory_path() / "shots", home;
    double rate = 60;
};

Options readArguments(int argc, char** argv) {
    Options options;
    for (int i = 1; i < argc; ++i) {
        const std::string argument = argv[i];
        if (argument == "--shots" && i + 1 < argc) options.shots = argv[++i];
        else if (argument == "--home" && i + 1 < argc) options.home = argv[++i];
        else if (argument == "--rate" && i + 1 < argc) options.rate = std::max(1.0, std::atof(argv[++i]));
        else options.scripts.push_back(argument);
    }
    return options;
}

// The steps of one process, up to the end of the play or to its next restart.
void performSteps(const std::vector<Step>& steps, Play& play, Progress& progress) {
    for (int i = 0; i <= progress.launch; ++i) play.perform(steps[static_cast<std::size_t>(i)]);
    while (progress.next < static_cast<int>(steps.size()) && !progress.restarts) {
        play.perform(steps[static_cast<std::size_t>(progress.next++)]);
        if (progress.launch < 0 && play.isLaunched()) progress.launch = progress.next - 1;
    }
}

// Says which line failed and what was on the screen instead, and leaves a picture of it.
void report(const std::string& script, const Step& step, const PlayFailed& failure, Play& play) {
    std::printf("%s:%d: %s\n%s\n", script.c_str(), step.getLine(), step.getText().c_str(), failure.what());
    if (!play.isLaunched()) return;
    std::printf("%s\n", sight::describe().c_str());
    try {
        play.shoot(fs::path(script).stem().string() + "-failed");
    } catch (const PlayFailed& noPicture) {
        std::printf("no picture: %s\n", noPicture.what());
    }
}

int runProcess(const std::string& script, const std::vector<Step>& steps, Progress& progress, const Options& options) {
    Play play(progress, options.shots);
    play.setFrameRate(options.rate);
    int code = 0;
    try {
        performSteps(steps, play, progress);
    } catch (const PlayFailed& failure) {
        report(script, steps[static_cast<std::size_t>(progress.next - 1)], failure, play);
        code = 1;
    }
    os::close();
    return code;
}

// A process of its own for each start of the program, so that it can end as it would on a player's machine.
int runPlay(const std::string& script, const Options& options) {
    const std::vector<Step> steps = readScript(script);
    void* shared = mmap(nullptr, sizeof(Progress), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    auto& progress = *new (shared) Progress;
    int status;
    do {
        progress.restarts = false;
        std::fflush(stdout);  // or both processes would write what waits
        const pid_t process = fork();
        if (process == 0) std::exit(runProcess(script, steps, progress, options));
        waitpid(process, &status, 0);
    } while (progress.restarts && status == 0);
    if (WIFSIGNALED(status)) {
        const Step& step = steps[static_cast<std::size_t>(progress.next - 1)];
        std::printf("%s:%d: %s\nthe program ended with signal %d\n", script.c_str(), step.getLine(), step.getText().c_str(), WTERMSIG(status));
    }
    return status;
}

std::string makeFolder() {
    std::string path = fs::temp_directory_path() / "playthrough.XXXXXX";
    if (!mkdtemp(path.data())) throw PlayFailed("can't make the folder " + path);
    return path;
}

bool play(const std::string& script, const Options& options, const Shots& shots) {
    const std::string home = options.home.empty() ? makeFolder() : options.home;
    os::setLibraryPath(home + "/library");
    const Shots::Time start = Shots::Time::clock::now();
    const int status = runPlay(script, options);
    if (status == 0) shots.keep(start);
    if (options.home.empty()) fs::remove_all(home);
    return status == 0;
}

}  // namespace

int main(int argc, char** argv) {
    setenv("TZ", "UTC0", 1);  // plays are the same everywhere
    const Options options = readArguments(argc, argv);
    if (options.scripts.empty()) {
        std::puts("playthrough SCRIPT... [--shots DIR] [--home DIR] [--rate N]\ntests/README.md explains plays and lists their steps.");
        return 2;
    }
    try {
        fs::create_directories(options.shots);
        const Shots shots(options.shots);
        int failures = 0;
        for (const std::string& script : options.scripts) failures += play(script, options, shots) ? 0 : 1;
        return failures == 0 ? 0 : 1;
    } catch (const std::exception& failure) {
        std::puts(failure.what());
        return 2;
    }
}
