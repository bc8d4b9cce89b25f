#pragma once

#include <functional>
#include <string>

// What the game needs of the network apart from its own transfers.
namespace os {

int getReachability();             // 0 none, 1 network, 2 mobile
void setReachability(int status);  // holds from then on; -1: look at the network again
std::string getProxyHost();        // "" when there is none
int getProxyPort();                // -1 when there is none

bool openUrl(const std::string& url);  // in the user's programs; http, https and mailto

// Posts a body and forgets the reply; the process waits up to the time-out for it when it ends.
void postInBackground(const std::string& url, const std::string& body, const std::string& header, int timeoutSeconds,
                      std::function<void(int status)> end = nullptr);

}  // namespace os
