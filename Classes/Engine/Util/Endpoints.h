#pragma once

#include <string>

namespace vorlane {

// Where the game finds its servers and its pages on the web, as the build was made for. The environment variable
// THISTLEGROVE_SERVER names another server for everything, for play and tests on one machine.
struct Endpoints {
    // --- game server
    std::string bridge;     // remote calls
    std::string shareBase;  // links that players share begin with it

    // --- content server; archives and stickers add their name
    std::string appUpdate;
    std::string casesVersion;
    std::string cases, cities, features, stickers;

    // --- links; empty ones open nothing
    std::string socialPage;
    std::string helpPage, privacyPolicy, termsOfService;
    std::string website, newGamePage, deleteAccountForm;
    std::string storeAppLink;  // rating and updates
    std::string storeWebLink;  // sharing

    std::string bundleId;

    Endpoints(const std::string& gameServer, const std::string& contentServer);
};

const Endpoints& getEndpoints();

// From now on; "" goes back to the build's. Ends with "/".
void useServer(const std::string& address);

}  // namespace vorlane
