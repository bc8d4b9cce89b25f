#pragma once

#include <string>

namespace vorlane {

// Where the game finds its servers and its pages on the web, as the build was made for. The environment variable
// THISTLEGROVE_SERVER names another server for everything, for play and tests on one machine: its address, which ends with "/", then "#"
// and the key of its calls where it has one of its own.
struct Endpoints {
    // --- game server
    std::string bridge;     // remote calls
    std::string serverKey;  // signs them

    // --- content server; archives and stickers add their name
    std::string appUpdate;
    std::string casesVersion;
    std::string cases, cities, features, stickers;

    // --- links; empty ones open nothing
    std::string socialPage;
    std::string helpPage;  // a language and ".html" follow
    std::string privacyPolicy, termsOfService;
    std::string website, newGamePage;
    std::string deleteAccountForm;  // the player's id follows
    std::string storeAppLink;       // rating and updates
    std::string storeWebLink;       // sharing

    std::string bundleId;

    Endpoints(const std::string& gameServer, const std::string& contentServer, const std::string& serverKey);
};

const Endpoints& getEndpoints();

// From now on, in the form of that variable; "" goes back to the build's.
void useServer(const std::string& access);

}  // namespace vorlane
