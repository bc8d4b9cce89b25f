/*
 * Starts the server: takes the options, locks the folder of the players, adds the residents, opens
 * the port, prints the access and waits. The lock comes before the first change to the accounts,
 * and the access is printed only when the port is held. What goes wrong comes back as text, which
 * main prints to the error stream with exit code 1; wrong options give 2.
 */
#include <fcntl.h>
#include <signal.h>
#include <sys/file.h>
#include <sys/prctl.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <string>
#include <thread>

#include "gameserver/Accounts.h"
#include "gameserver/GameServer.h"

namespace {

constexpr const char* kUsage = R"(gameserver [--players DIR] [--residents FILE] [--files DIR] [--port N] [--shared no]
Serves the game on this machine, until the program that started it ends. Prints what the game wants in
THISTLEGROVE_SERVER: its address, and the key of this start.
  --players    where it keeps the players (players)
  --residents  players who are always there, by their ids (none)
  --files      version files and archives (files)
  --port       0 takes a free one (0)
  --shared     no: one person plays here, who gets the only account back when the game has lost its number (yes)
)";

// Two servers would undo each other's work. The one of a game that has just ended may take a moment to go.
// Answers what is in the way, or "".
std::string lockFolder(const std::string& folder) {
    const auto refuse = [&folder](const std::string& reason) { return "the folder of the players can't be written, " + folder + ": " + reason; };
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (error) return refuse(error.message());
    // Stays open until the process ends, since closing it would give up the lock. A program
    // started from here doesn't inherit it.
    const int file = open((folder + "/lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    if (file < 0) return refuse(std::strerror(errno));
    // Twenty tries with 100 ms after each: about two seconds.
    for (int tries = 20; tries > 0; --tries) {
        if (flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return "";  // some network drives know no locks
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    return "the game is already running, with the players in " + folder;
}

// Answers what keeps it from serving, or "" at the end.
std::string serve(const std::string& players, const std::string& residentsFile, const std::string& files, const std::string& port, bool isShared) {
    if (const std::string obstacle = lockFolder(players); !obstacle.empty()) return obstacle;
    std::ifstream residents(residentsFile);
    // A file that can't be opened is skipped; one with broken JSON throws, and main reports it.
    if (residents) Accounts(players).addPlayers(nlohmann::json::parse(residents));
    GameServer server(players, files, std::atoi(port.c_str()));
    server.setShared(isShared);
    if (!server.isListening()) return "port " + port + " is taken";
    // The flush matters: a program that reads this through a pipe would otherwise wait for the
    // line.
    std::cout << server.getAccess() << std::endl;
    pause();
    return "";
}

}  // namespace

int main(int argc, char** argv) {
    std::map<std::string, std::string> options = {
        {"--players", "players"}, {"--residents", ""}, {"--files", "files"}, {"--port", "0"}, {"--shared", "yes"}};
    // Options come in pairs. A name without a value is refused like an unknown one, and of
    // repeated ones the last counts.
    for (int i = 1; i < argc; i += 2) {
        const auto option = options.find(argv[i]);
        if (option == options.end() || i + 1 == argc) {
            std::cerr << kUsage;
            return 2;
        }
        option->second = argv[i + 1];
    }
    // The kernel sends the signal when the thread that started this process ends.
    prctl(PR_SET_PDEATHSIG, SIGTERM);

    std::string obstacle;
    try {
        obstacle = serve(options["--players"], options["--residents"], options["--files"], options["--port"], options["--shared"] != "no");
    } catch (const std::exception& error) {  // the disk is full, for example
        obstacle = error.what();
    }
    if (!obstacle.empty()) std::cerr << "gameserver: " << obstacle << "\n";
    return obstacle.empty() ? 0 : 1;
}
