/*
 * Turns one entry of a reply into a result, or into an error with its details.
 */
#include "Network/RPCResponse.h"

#include "Util/utilsData.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

RPCResponse::RPCResponse(int id, const std::string& action, CCDictionary* entry) : id(id), action(action) {
    if (!entry) return;
    CCObject* response = entry->objectForKey("response");
    if (auto* dictionary = dynamic_cast<CCDictionary*>(response)) {
        result = dictionary;
    } else if (auto* list = dynamic_cast<CCArray*>(response)) {
        result = CCDictionary::create();
        result->setObject(list, "__CCArray__");
    } else {
        error = utils::getStringForKey(entry, "error", false, true);
        sync = utils::getDictionaryForKey(entry, "sync", false, true);
    }
    success = result != nullptr;
}

// These are the causes that RPCRequest itself gives to _failAll. Other errors come from the
// server, and a call left out of the reply has no error, so it doesn't count as lost.
bool RPCResponse::isLost() const { return error == "network" || error == "json_syntax" || error == "bad_nonce"; }

}  // namespace vorlane
