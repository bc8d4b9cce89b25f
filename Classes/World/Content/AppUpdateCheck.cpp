/*
 * Requests the version numbers, compares them with the build's own and keeps the result until it
 * is taken.
 */
#include "Content/AppUpdateCheck.h"

#include <cstdlib>
#include <utility>

#include "Json/CCJSONConverter.h"
#include "Managers/Social/MessageCenter.h"
#include "Network/HTTPManager.h"
#include "Util/Endpoints.h"
#include "Util/platform.h"
#include "Util/utilsData.h"

namespace vorlane {

AppUpdateCheck::~AppUpdateCheck() {
    // The worker holds this object as its delegate and must not answer to it once it is gone.
    if (_request) HTTPManager::getInstance()->cancel(_request);
}

void AppUpdateCheck::start() {
    _request = new HTTPWorker(getEndpoints().appUpdate);
    _request->delegate = this;
    HTTPManager::getInstance()->addWorker(_request);
}

AppUpdateCheck::Update AppUpdateCheck::takeUpdate() { return std::exchange(_update, Update::None); }

// The newest version alone is only worth a letter.
void AppUpdateCheck::onRequestFinished(bool error, int64_t code, HTTPWorker* worker) {
    // Cleared on failure too, since the destructor may only cancel a request that still runs.
    _request = nullptr;
    if (!worker->isSuccess(error, code)) return;
    CCDictionary* versions = CCJSONConverter::sharedConverter()->dictionaryFromString(worker->response);
    const int own = std::atoi(platform::getBuildNumber().c_str()), optionalSince = utils::getIntForKey(versions, "optional_since");
    MessageCenter::getInstance()->appUpdateAvailable = utils::getIntForKey(versions, "latest_version") > own;
    // With "optional_since" 40 and "version" 60, build 30 gets Forced, build 50 Optional, and
    // build 60 nothing.
    if (optionalSince > 0 && utils::getIntForKey(versions, "version") > own) _update = own < optionalSince ? Update::Forced : Update::Optional;
}

}  // namespace vorlane
