/*
 * Plays a social network from files in place of a server. login() writes an account and a session,
 * isLoggedIn() looks for the session's token, and request() answers from the account and, for
 * friends, the directory. Accounts and sessions are read from their files at each call, so a
 * change in them counts at once.
 */
#include "services/Social.h"

#include <algorithm>
#include <random>
#include <utility>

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
constexpr const char* kAccountFile = "social_account.plist";
constexpr const char* kSessionFile = "social_session.plist";  // holds the token while the player is signed in

// Made at the first use and not deleted, so it outlasts the other statics at exit.
Social::Directory& directory() {
    static auto* directory = new Social::Directory;
    return *directory;
}

// The whole name also serves as the first name, and the last name is emptied, so a rename leaves
// no part of the old one.
void putName(os::Record& account, const std::string& name) {
    account["name"] = account["first_name"] = name;
    account["last_name"] = "";
}

os::Record makeAccount(const std::string& name) {
    std::random_device source;
    std::string id;
    // Fifteen digits from 1 to 9: the remainder is 0 to 8, so there is no leading zero.
    for (int i = 0; i < 15; ++i) id += static_cast<char>('1' + source() % 9);
    os::Record account{{"id", id}};
    putName(account, name);
    return account;
}

// Of the first login; null before it.
CCDictionary* readAccount() {
    const std::string path = os::getLibraryPath() + "social.json";
    CCFileUtils* files = CCFileUtils::sharedFileUtils();
    // Where this file exists it alone decides: a text that does not parse, or is an array, means
    // no account, even if a record is there.
    if (files->isFileExist(path)) return dynamic_cast<CCDictionary*>(ccParseJSON(files->getFileData(path)));
    const std::vector<os::Record> accounts = os::readRecords(kAccountFile);
    if (accounts.empty()) return nullptr;
    CCDictionary *account = CCDictionary::create(), *me = CCDictionary::create();
    // This account gets no "friends", so listFriends() answers with an empty array.
    for (const auto& [key, value] : accounts.front()) me->setObject(CCString::create(value), key);
    account->setObject(me, "me");
    return account;
}

// A profile whose id is missing or no string is passed over.
CCDictionary* findProfile(CCArray* profiles, const std::string& id) {
    for (CCDictionary* profile : profiles->only<CCDictionary>()) {
        const auto* known = dynamic_cast<CCString*>(profile->objectForKey("id"));
        if (known && known->getString() == id) return profile;
    }
    return nullptr;
}

CCArray* listFriends(CCDictionary* account) {
    auto* friends = dynamic_cast<CCArray*>(account->objectForKey("friends"));
    return friends ? friends : CCArray::create();
}

void answerFriends(CCArray* friends, const Social::Answer& end) {
    CCDictionary* reply = CCDictionary::create();
    reply->setObject(friends, "data");
    end(true, reply);
}

// "me", "me/friends" or the id of a friend.
void answerTo(const std::string& path, const Social::Answer& end) {
    CCDictionary* account = Social::isLoggedIn() ? readAccount() : nullptr;
    if (!account) return end(false, nullptr);
    auto* me = dynamic_cast<CCDictionary*>(account->objectForKey("me"));
    // Held because the directory may answer after the autoreleased account is gone.
    const RefPtr<CCArray> friends = listFriends(account);
    if (path != "me/friends") {
        // Another path than "me" is taken as an id, and an unknown one fails with a null reply.
        CCDictionary* profile = path == "me" ? me : findProfile(friends, path);
        return end(profile != nullptr, profile);
    }
    // Without a directory, or a profile to ask it with, the file's friends are the whole answer.
    if (!directory() || !me) return answerFriends(friends, end);
    directory()(me, [=](CCArray* people) {
        if (!people) return end(false, nullptr);
        for (auto* person : people->only<CCDictionary>()) {
            const auto* id = dynamic_cast<CCString*>(person->objectForKey("id"));
            // Looks among those just added as well: friends 1 and 2 with people 2, 3 and 3 give 1,
            // 2 and 3, and friend 2 keeps the profile from the file.
            if (id && !findProfile(friends, id->getString())) friends->addObject(person);
        }
        answerFriends(friends, end);
    });
}

}  // namespace

void Social::setDirectory(Directory ask) { directory() = std::move(ask); }

void Social::login(const std::vector<std::string>& permissions, const std::string& name, End end) {
    // An account that exists is kept, and the name is then ignored.
    if (!readAccount()) os::writeRecords(kAccountFile, {makeAccount(name)});
    os::writeRecords(kSessionFile, {{{"token", "local"}}});
    // Read back from the file, so success means that the token was really stored.
    const bool success = isLoggedIn();  // or the disk is full
    os::callLater([=] { end(success, success ? kNoError : kRequestFailed); });
}

bool Social::hasAccount() { return readAccount() != nullptr; }

void Social::nameAccount(const std::string& name) {
    std::vector<os::Record> accounts = os::readRecords(kAccountFile);
    if (accounts.empty()) return;
    putName(accounts.front(), name);
    os::writeRecords(kAccountFile, accounts);
}

// The profile must not be null. A field that is missing or no string is stored as "", so the
// record has the four keys in any case.
void Social::restoreAccount(CCDictionary* me) {
    os::Record account;
    for (const char* key : {"id", "name", "first_name", "last_name"}) {
        const auto* value = dynamic_cast<CCString*>(me->objectForKey(key));
        account[key] = value ? value->getString() : "";
    }
    os::writeRecords(kAccountFile, {account});
}

// The account file stays, so the next login brings back the same player.
void Social::logout() { os::writeRecords(kSessionFile, {}); }
bool Social::isLoggedIn() { return !getAccessToken().empty(); }

// No session gives an empty token, which isLoggedIn() takes as signed out.
std::string Social::getAccessToken() {
    std::vector<os::Record> sessions = os::readRecords(kSessionFile);
    return sessions.empty() ? "" : sessions.front()["token"];
}

void Social::request(const std::string& path, CCDictionary* parameters, Answer end) {
    os::callLater([=] { answerTo(path, end); });
}

bool Social::handleUrl(const std::string& url) { return false; }
void Social::activate() {}

}  // namespace sdk
