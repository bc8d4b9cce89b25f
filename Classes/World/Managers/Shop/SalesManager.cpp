/*
 * Asks the game server for its schedule and passes the happy hours in the answer to
 * HappyHourManager, keeping nothing itself.
 */
#include "Managers/Shop/SalesManager.h"

#include "Managers/Rewards/HappyHourManager.h"
#include "Network/RPCRequest.h"
#include "Util/platform.h"
#include "Util/utilsData.h"

namespace vorlane {

SalesManager* SalesManager::getInstance() {
    static auto* manager = new SalesManager;
    return manager;
}

void SalesManager::requestSchedule() {
    RPCRequest* request = RPCRequest::create();
    request->addAction("getSales", platform::getDeviceInfo());
    request->send([](const std::vector<RPCResponse>& responses) {
        for (const RPCResponse& response : responses) {
            // A failed response counts as having no list and leaves HappyHourManager as it was; an
            // empty list is still passed on.
            CCArray* happyHours = response.success ? utils::getArrayForKey(response.result, "happy_hours") : nullptr;
            if (happyHours) HappyHourManager::getInstance()->setState(happyHours);
        }
    });
}

}  // namespace vorlane
