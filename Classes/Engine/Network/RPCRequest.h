#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Network/HTTPWorker.h"
#include "Network/RPCResponse.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

// A batch of calls to the game server, sent as one signed form. Every call gets an answer, also when there is no network or the reply
// is no good. The request keeps itself until it has told them or is cancelled; whoever holds on to it longer needs a RefPtr.
class RPCRequest : public CCObject, public HTTPWorkerDelegate {
public:
    using Completion = std::function<void(const std::vector<RPCResponse>& responses)>;

    static RPCRequest* create();

    void setDelegate(RPCRequestDelegate* delegate) { _delegate = delegate; }
    void setTimeout(int64_t seconds) { _timeout = seconds; }
    int addAction(const std::string& action, CCObject* params);  // answers the id of the call
    // False without a network: the answers were given already.
    bool send(const Completion& completion = nullptr);
    void cancel();  // the calls fail at once

    std::string getActionName(int callId) const;  // "" when it is none of this request
    std::string buildBody() const;                // "" without calls

    void onRequestFinished(bool error, int64_t code, HTTPWorker* worker) override;

private:
    RPCRequest();
    void _readReply(CCDictionary* reply);
    void _readBatch(CCArray* batch);
    void _failAll(const std::string& type, const std::string& detail);
    void _deliver(const std::vector<RPCResponse>& responses);

    const int _id;
    const std::string _nonce;  // comes back with the reply
    const RefPtr<CCArray> _batch;
    std::map<int, std::string> _actions;  // by call id, which grows
    RPCRequestDelegate* _delegate = nullptr;
    Completion _completion;
    int64_t _timeout = -1;
    HTTPWorker* _worker = nullptr;  // while it is under way
    RefPtr<RPCRequest> _self;
};

}  // namespace vorlane
