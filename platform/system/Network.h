#pragma once

#include <functional>
#include <string>

// What the game needs of the network apart from its own transfers.
namespace os {

// --- reachability: 0 none, 1 network, 2 mobile
int getReachability();
void setReachability(int status);               // holds from then on; -1: look at the network again
void setServerAddress(const std::string& url);  // a server on this machine is reached without a network
bool takeReachabilityChange();                  // whether it is another than at the last call; for the main loop

std::string getProxyHost();        // "" when there is none
int getProxyPort();                // -1 when there is none
std::string getProxyExceptions();  // hosts that are reached without it, this machine among them

// In the user's programs; http, https and mailto. False when that can't even be tried; when it then fails, that is told.
bool openUrl(const std::string& url, const std::function<void()>& onFailure);

// Posts a body, with a header line of the caller's, and forgets the reply. Answers the HTTP status, 0 when there was none.
void postInBackground(const std::string& url, const std::string& body, const std::string& header, int timeoutSeconds,
                      std::function<void(int status)> end = nullptr);
void waitForPosts(int longestSeconds);  // gives up those that take longer

}  // namespace os
