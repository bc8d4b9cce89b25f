/*
 * Builds the addresses of servers and pages from the build settings or from one access text, and
 * keeps them in a single object. The environment counts when that object is first needed;
 * useServer() later overwrites it in place, so references from getEndpoints() show the new values.
 */
#include "Util/Endpoints.h"

#include <cstdlib>

#include "buildSettings.h"

namespace vorlane {

namespace {

Endpoints chooseEndpoints(const std::string& access) {
    if (access.empty()) return {GAME_SERVER, CONTENT_SERVER, GAME_SERVER_KEY};
    // "srv/#k" gives the address "srv/" and the key "k". For "srv/" alone end is npos, substr()
    // takes the whole text, and the build's key stays.
    const std::size_t end = access.find('#');
    const std::string address = access.substr(0, end);
    return {address, address, end == std::string::npos ? GAME_SERVER_KEY : access.substr(end + 1)};
}

Endpoints& endpoints() {
    const char* server = std::getenv("THISTLEGROVE_SERVER");
    static auto* endpoints = new Endpoints(chooseEndpoints(server ? server : ""));
    return *endpoints;
}

// What the build leaves open is a page of the game server.
std::string chooseLink(const std::string& setting, const std::string& serverPage) { return setting.empty() ? serverPage : setting; }

}  // namespace

// Names are appended without a separator, so both addresses must end with "/". Pages set in the
// build stay the same with another server.
Endpoints::Endpoints(const std::string& gameServer, const std::string& contentServer, const std::string& serverKey)
    : bridge(gameServer + "bridge.php"),
      serverKey(serverKey),
      appUpdate(contentServer + "iosappupdate/app_update.json"),
      casesVersion(contentServer + "ioscasesupdate/cases_version.json"),
      cases(contentServer + "cases/"),
      cities(contentServer + "cities/"),
      features(contentServer + "iosadditionaldl/"),
      stickers(contentServer + "stickers/"),
      socialPage(SOCIAL_PAGE),
      helpPage(chooseLink(HELP_PAGE, gameServer + "help/")),
      privacyPolicy(chooseLink(PRIVACY_PAGE, gameServer + "privacy.html")),
      termsOfService(chooseLink(TERMS_PAGE, gameServer + "terms.html")),
      website(chooseLink(WEBSITE, gameServer)),
      newGamePage(chooseLink(NEW_GAME_PAGE, gameServer + "new-game.html")),
      deleteAccountForm(chooseLink(DELETE_ACCOUNT_FORM, gameServer + "delete-account.html?id=")),
      storeAppLink(chooseLink(STORE_LINK, gameServer + "store.html")),
      storeWebLink(STORE_PAGE),
      bundleId(APP_ID) {}

const Endpoints& getEndpoints() { return endpoints(); }

// An empty access restores the build's values, even when the environment variable is set.
void useServer(const std::string& access) { endpoints() = chooseEndpoints(access); }

}  // namespace vorlane
