#pragma once

#include <functional>
#include <string>
#include <vector>

#include "cocos2d/base/CCDictionary.h"

namespace sdk {

// The social network. Signed out, and a login ends with error 1, unless a file "social.json" lies in the library folder:
// {"me": profile, "friends": [profiles]}. Then it succeeds and answers from that file.
class Social {
public:
    using End = std::function<void(bool success, int error)>;

    static bool hasAccount();  // that file
    static void login(const std::vector<std::string>& permissions, End end);
    static void logout();
    static bool isLoggedIn();
    static std::string getAccessToken();
    static void request(const std::string& path, cocos2d::CCDictionary* parameters,
                        std::function<void(bool success, cocos2d::CCDictionary* reply)> end);
    static void showGameRequest(const std::vector<std::string>& recipients, const std::string& title, const std::string& message, End end);
    static void showShare(const std::string& link, End end);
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
