/*
 * Logs in, asks for profiles and logs out against an account kept in a temporary folder. Answers
 * come through later calls, so the helpers make those calls and return the outcome as text, which
 * lets each test compare plain strings.
 */
#include "services/Social.h"

#include <gtest/gtest.h>

#include <fstream>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCValues.h"
#include "support/TemporaryFolders.h"
#include "system/Threads.h"

using namespace cocos2d;
using sdk::Social;

namespace {

// What a login ends with; "" when it did not end.
std::string logIn(const std::string& name = "") {
    std::string result;
    Social::login({}, name, [&](bool success, int error) { result += (success ? "success " : "failure ") + std::to_string(error); });
    // The callback must not run inside `login`. Its answers are appended, so a second one would
    // show in the result.
    EXPECT_EQ("", result);
    os::makeLaterCalls();
    os::makeLaterCalls();
    return result;
}

// The text under a key of the reply, "-" when there was none.
std::string ask(const std::string& path, const std::string& key) {
    std::string result;
    Social::request(path, nullptr, [&](bool success, CCDictionary* reply) {
        // A missing key and a value that isn't text both give null, and so "-". The reply is
        // touched only on success.
        const auto* value = success ? dynamic_cast<CCString*>(reply->objectForKey(key)) : nullptr;
        result = value ? value->getString() : "-";
    });
    os::makeLaterCalls();
    return result;
}

}  // namespace

TEST(Social, TheFirstLoginMakesAnAccountThatStays) {
    const TemporaryFolders folders;
    EXPECT_EQ("-", ask("me", "id"));
    EXPECT_EQ("success 0", logIn("Ada May"));
    const std::string id = ask("me", "id");
    EXPECT_EQ(15u, id.size());
    EXPECT_EQ("Ada May", ask("me", "first_name"));
    Social::logout();
    EXPECT_EQ("-", ask("me", "id"));
    // Without a name, the login has to find the stored account again, with the same id.
    logIn();
    EXPECT_EQ(id, ask("me", "id"));
}

TEST(Social, AnswersFromTheAccountFile) {
    const TemporaryFolders folders;
    // The stream is a temporary and closes at the end of the statement, so the file is complete
    // before anybody reads it.
    std::ofstream(folders.library + "social.json") << R"({"me": {"id": "1", "name": "Ann"}, "friends": [{"id": "2", "name": "Bob"}]})";
    // The file alone isn't enough: without a login there is no answer.
    EXPECT_EQ("-", ask("me", "name"));
    EXPECT_EQ("success 0", logIn());
    EXPECT_EQ("Ann", ask("me", "name"));
    EXPECT_EQ("Bob", ask("2", "name"));
    EXPECT_EQ("-", ask("3", "name"));
    int friends = 0;
    Social::request("me/friends", nullptr,
                    [&](bool, CCDictionary* reply) { friends = dynamic_cast<CCArray*>(reply->objectForKey("data"))->count(); });
    os::makeLaterCalls();
    EXPECT_EQ(1, friends);
    Social::logout();
    EXPECT_FALSE(Social::isLoggedIn());
}
