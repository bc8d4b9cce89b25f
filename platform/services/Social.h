#pragma once

#include <functional>
#include <string>
#include <vector>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"

namespace sdk {

// The social network of this computer. The first login makes the player's account, and who else there is, the directory knows. A file
// "social.json" in the library folder takes the account's place: {"me": profile, "friends": [profiles]}.
class Social {
public:
    using End = std::function<void(bool success, int error)>;
    using Answer = std::function<void(bool success, cocos2d::CCDictionary* reply)>;
    using Directory = std::function<void(cocos2d::CCDictionary* me, std::function<void(cocos2d::CCArray* people)> answer)>;  // null: it failed

    static void setDirectory(Directory ask);  // of the profiles of other players; none without it
    static void login(const std::vector<std::string>& permissions, const std::string& name, End end);  // of a new account; may be ""
    static bool hasAccount();
    static void nameAccount(const std::string& name);
    static void restoreAccount(cocos2d::CCDictionary* me);  // whose file was lost
    static void logout();
    static bool isLoggedIn();
    static std::string getAccessToken();
    static void request(const std::string& path, cocos2d::CCDictionary* parameters, Answer end);
    static bool handleUrl(const std::string& url);  // false: links are the game's own
    static void activate();                         // the launch and "app active" events
};

// Signing in with an account of the system, and its sharing sheet: neither exists here.
class SignIn {
public:
    static bool isAvailable() { return false; }
};

class Share {
public:
    static bool isAvailable() { return false; }
};

}  // namespace sdk
