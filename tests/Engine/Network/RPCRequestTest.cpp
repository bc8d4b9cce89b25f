/*
 * Sends two calls in one request to a local server and checks how the answers come out when the
 * reply is intact, spoilt or missing. The fixture is the request's own delegate: ask() sends and
 * waits until onRPCResponses() has stored the answers, which the test then reads. Faults have to
 * be set on the server before ask(), because they change the reply it's about to give. The last
 * test waits for nothing, since its failures are told within the call itself.
 */
#include "Network/RPCRequest.h"

#include <vector>

#include "Engine/Network/NetworkTest.h"
#include "Util/utilsData.h"

using namespace vorlane;

namespace {

class RPCRequestTest : public NetworkTest, public RPCRequestDelegate {
protected:
    void onRPCResponses(const std::vector<RPCResponse>& answers) override {
        responses = answers;
        isAnswered = true;
    }

    // Asks for the time and for something that the server doesn't know.
    void ask() {
        // Tests ask more than once, and a flag left true would end the wait below with the answers
        // of the round before.
        isAnswered = false;
        RPCRequest* request = RPCRequest::create();
        request->setDelegate(this);
        timeCall = request->addAction("getServerTime", CCDictionary::create());
        request->addAction("juggle", CCDictionary::create());
        request->send();
        // A failed ASSERT leaves this function and not the test that called it, so callers check
        // the number of answers before they index them.
        ASSERT_TRUE(runUntil([&] { return isAnswered; }));
    }

    std::vector<RPCResponse> responses;
    bool isAnswered = false;
    int timeCall = 0;
};

// Changes the first match and leaves a text without one as it is.
std::string replaced(std::string text, const std::string& from, const std::string& to) {
    const std::size_t place = text.find(from);
    return place == std::string::npos ? text : text.replace(place, from.size(), to);
}

TEST_F(RPCRequestTest, GetsAnAnswerToEachCall) {
    ask();
    ASSERT_EQ(responses.size(), 2u);
    EXPECT_TRUE(responses[0].success);
    EXPECT_EQ(responses[0].id, timeCall);
    EXPECT_EQ(responses[0].action, "getServerTime");
    EXPECT_GT(utils::getIntForKey(responses[0].result, "time"), 0);
    EXPECT_FALSE(responses[1].success);
    EXPECT_EQ(responses[1].action, "juggle");
    EXPECT_EQ(responses[1].error, "unknown_action");
}

TEST_F(RPCRequestTest, FailsEveryCallWhenTheReplyIsNoGood) {
    struct Case {
        const char* what;
        std::function<std::string(const std::string&)> change;
        const char *error, *code;
    };
    // The nonce case turns "nonce":"abc" into "nonce":"xabc", which no longer fits the request.
    // The last two cases rename the real array to "other", so that "batch" is a number or absent.
    // The huge reply, 33 << 20 spaces or 33 MiB, counts as a network failure and not as bad JSON.
    const Case cases[] = {
        {"cut", [](const std::string& reply) { return reply.substr(0, reply.size() / 2); }, "json_syntax", ""},
        {"empty", [](const std::string&) { return "{}"; }, "json_syntax", ""},
        {"a list", [](const std::string&) { return "[]"; }, "bad_nonce", ""},
        {"deep", [](const std::string&) { return std::string(1000000, '['); }, "json_syntax", ""},
        {"huge", [](const std::string&) { return std::string(33 << 20, ' '); }, "network", "unknown"},
        {"to another request", [](const std::string& reply) { return replaced(reply, "\"nonce\":\"", "\"nonce\":\"x"); }, "bad_nonce", ""},
        {"a number in a batch", [](const std::string& reply) { return replaced(reply, "\"batch\":[", "\"batch\":[1,"); }, "json_syntax", ""},
        {"a batch of another type", [](const std::string& reply) { return replaced(reply, "\"batch\":[", "\"batch\":1,\"other\":["); }, "json_syntax",
         ""},
        {"a refusal",
         [](const std::string& reply) { return replaced(reply, "\"batch\":[", R"("error":{"type":"closed","code":"night"},"other":[)"); }, "closed",
         "night"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        Faults wrong;
        wrong.changeReply = each.change;
        server->setFaults(wrong);
        ask();
        ASSERT_EQ(responses.size(), 2u);
        for (const RPCResponse& response : responses) {
            EXPECT_FALSE(response.success);
            EXPECT_EQ(response.error, each.error);
            EXPECT_EQ(utils::getStringForKey(response.sync, "error_code"), each.code);
        }
    }
}

TEST_F(RPCRequestTest, TellsAnswersToCallsOfOthers) {
    Faults wrong;
    // Two foreign entries go in front of the two real ones, which makes four answers. An id that
    // no call has leaves the action empty, and a list as response is wrapped in a dictionary under
    // "__CCArray__".
    wrong.changeReply = [&](const std::string& reply) {
        return replaced(reply, "\"batch\":[", R"("batch":[{"id":-7,"response":[1,2]},{"id":"x","response":"y"},)");
    };
    server->setFaults(wrong);
    ask();
    ASSERT_EQ(responses.size(), 4u);
    EXPECT_EQ(responses[0].action, "");
    EXPECT_EQ(utils::getArrayForKey(responses[0].result, "__CCArray__")->count(), 2);
    EXPECT_FALSE(responses[1].success);
    EXPECT_TRUE(responses[2].success);
}

TEST_F(RPCRequestTest, FailsAtOnceWithoutANetworkOrWhenCancelled) {
    os::setReachability(0);
    RPCRequest* request = RPCRequest::create();
    request->addAction("getServerTime", CCDictionary::create());
    // The callback has run by the time send() returns false, so there's nothing to wait for.
    EXPECT_FALSE(request->send([&](const std::vector<RPCResponse>& answers) { responses = answers; }));
    ASSERT_EQ(responses.size(), 1u);
    EXPECT_EQ(utils::getStringForKey(responses[0].sync, "error_code"), "plane");
    EXPECT_EQ(server->getRequestCount(), 0);

    os::setReachability(1);
    server.stop();  // an answer could be quicker than the cancelling
    request = RPCRequest::create();
    request->setDelegate(this);
    request->addAction("getServerTime", CCDictionary::create());
    EXPECT_TRUE(request->send());
    // Cancelling tells the delegate before it returns. The flag was still false until here,
    // because the first request had a callback and no delegate.
    request->cancel();
    ASSERT_TRUE(isAnswered);
    EXPECT_EQ(utils::getStringForKey(responses[0].sync, "error_code"), "unknown");
}

}  // namespace
