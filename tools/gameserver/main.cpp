#include <signal.h>
#include <sys/prctl.h>
#include <unistd.h>

#include <cstdlib>
#include <iostream>
#include <map>
#include <string>

#include "gameserver/GameServer.h"

namespace {

constexpr const char* kUsage = R"(gameserver [--players DIR] [--files DIR] [--port N]
Serves the game on this machine, until the program that started it ends. Prints its address.
  --players  where it keeps the players (players)
  --files    version files and archives (files)
  --port     0 takes a free one (0)
)";

}  // namespace

int main(int argc, char** argv) {
    std::map<std::string, std::string> options = {{"--players", "players"}, {"--files", "files"}, {"--port", "0"}};
    for (int i = 1; i < argc; i += 2) {
        const auto option = options.find(argv[i]);
        if (option == options.end() || i + 1 == argc) {
            std::cerr << kUsage;
            return 2;
        }
        option->second = argv[i + 1];
    }
    prctl(PR_SET_PDEATHSIG, SIGTERM);

    const GameServer server(options["--players"], options["--files"], std::atoi(options["--port"].c_str()));
    if (!server.isListening()) {
        std::cerr << "gameserver: port " << options["--port"] << " is taken\n";
        return 1;
    }
    std::cout << server.getAddress() << std::endl;
    pause();
}
