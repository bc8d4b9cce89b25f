#include "services/Social.h"

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"
#include "cocos2d/files/CCFileUtils.h"
#include "json/CCJSONParser.h"
#include "system/Folders.h"
#include "system/RecordFile.h"
#include "system/Threads.h"

using namespace cocos2d;

namespace sdk {

namespace {

constexpr int kNoError = 0, kRequestFailed = 1;
constexpr const char* kSessionFile = "social_session.plist";  // holds the token while the player is signed in

CCDictionary* readAccount() {
    const std::string path = os::getLibraryPath() + "social.json";
    CCFileUtils* files = CCFileUtils::sharedFileUtils();
    return files->isFileExist(path) ? dynamic_cast<CCDictionary*>(ccParseJSON(files->getFileData(path))) : nullptr;
}

CCDictionary* findProfile(CCArray* profiles, const std::string& id) {
    for (CCDictionary* profile : profiles->as<CCDictionary>()) {
        const auto* known = dynamic_cast<CCString*>(profile->objectForKey("id"));
        if (known && known->getString() == id) return profile;
    }
    return nullptr;
}

// "me", "me/friends" or the id of a friend; null for anything else.
CCDictionary* answerTo(const std::string& path) {
    CCDictionary* account = Social::isLoggedIn() ? readAccount() : nullptr;
    if (!account) return nullptr;
    if (path == "me") return dynamic_cast<CCDictionary*>(account->objectForKey("me"));
    auto* friends = dynamic_cast<CCArray*>(account->objectForKey("friends"));
    if (!friends) friends = CCArray::create();
    if (path != "me/friends") return findProfile(friends, path);
    CCDictionary* reply = CCDictionary::create();
    reply->setObject(friends, "data");
    return reply;
}

void endLater(const Social::End& end) {
    const bool success = Social::isLoggedIn();
    os::callLater([=] { end(success, success ? kNoError : kRequestFailed); });
}

}  // namespace

bool Social::hasAccount() { return readAccount() != nullptr; }

void Social::login(const std::vector<std::string>& permissions, End end) {
    if (readAccount()) os::writeRecords(kSessionFile, {{{"token", "local"}}});
    endLater(end);
}

void Social::logout() { os::writeRecords(kSessionFile, {}); }
bool Social::isLoggedIn() { return !getAccessToken().empty(); }

std::string Social::getAccessToken() {
    std::vector<os::Record> sessions = os::readRecords(kSessionFile);
    return sessions.empty() ? "" : sessions.front()["token"];
}

void Social::request(const std::string& path, CCDictionary* parameters, std::function<void(bool success, CCDictionary* reply)> end) {
    os::callLater([=] {
        CCDictionary* reply = answerTo(path);
        end(reply != nullptr, reply);
    });
}

void Social::showGameRequest(const std::vector<std::string>& recipients, const std::string& title, const std::string& message, End end) {
    endLater(end);
}

void Social::showShare(const std::string& link, End end) { endLater(end); }
bool Social::handleUrl(const std::string& url) { return false; }
void Social::activate() {}

}  // namespace sdk
