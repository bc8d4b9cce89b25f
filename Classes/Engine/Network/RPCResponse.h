#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCDictionary.h"
#include "vorlane.h"

namespace vorlane {

// What the game server answered to one call. When the whole request failed, each of its calls gets such an answer, with the cause as
// the error and the detail in sync under "error_code".
struct RPCResponse {
    // From an entry of the reply, or null. It succeeded when it has a result.
    RPCResponse(int id, const std::string& action, CCDictionary* entry);
    bool isLost() const;  // nothing readable came back: the server may have done the call all the same

    int id;
    std::string action;  // "" for a call that was never made
    bool success = false;
    RefPtr<CCDictionary> result;  // a list lies in it under "__CCArray__"
    std::string error;
    RefPtr<CCDictionary> sync;  // more about a failure, or null
};

class RPCRequestDelegate {
public:
    virtual ~RPCRequestDelegate() = default;
    // All answers of a request at once, in the order of the reply.
    virtual void onRPCResponses(const std::vector<RPCResponse>& responses) = 0;
};

}  // namespace vorlane
