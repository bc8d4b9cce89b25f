#include "Util/Endpoints.h"

#include <cstdlib>

#include "buildSettings.h"

namespace vorlane {

namespace {

Endpoints chooseEndpoints(const std::string& server) {
    return server.empty() ? Endpoints(GAME_SERVER, CONTENT_SERVER) : Endpoints(server, server);
}

Endpoints& endpoints() {
    const char* server = std::getenv("THISTLEGROVE_SERVER");
    static auto* endpoints = new Endpoints(chooseEndpoints(server ? server : ""));
    return *endpoints;
}

}  // namespace

Endpoints::Endpoints(const std::string& gameServer, const std::string& contentServer)
    : bridge(gameServer + "bridge.php"),
      shareBase(gameServer),
      appUpdate(contentServer + "iosappupdate/app_update.json"),
      casesVersion(contentServer + "ioscasesupdate/cases_version.json"),
      cases(contentServer + "cases/"),
      cities(contentServer + "cities/"),
      features(contentServer + "iosadditionaldl/"),
      stickers(contentServer + "stickers/"),
      socialPage(SOCIAL_PAGE),
      helpPage(HELP_PAGE),
      privacyPolicy(PRIVACY_PAGE),
      termsOfService(TERMS_PAGE),
      website(WEBSITE),
      newGamePage(NEW_GAME_PAGE),
      deleteAccountForm(DELETE_ACCOUNT_FORM),
      storeAppLink(STORE_LINK),
      storeWebLink(STORE_PAGE),
      bundleId(APP_ID) {}

const Endpoints& getEndpoints() { return endpoints(); }

void useServer(const std::string& address) { endpoints() = chooseEndpoints(address); }

}  // namespace vorlane
