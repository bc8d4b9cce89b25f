#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

class InterstitialAdDelegate {
public:
    virtual ~InterstitialAdDelegate() = default;
    virtual void onInterstitialClosed() = 0;  // only when one was shown
};

// Advertisements between screens: shown when one is ready and the player may see it, else nothing happens.
class InterstitialAdHelper {
public:
    static InterstitialAdHelper* getInstance();

    void showIfAllowed(const std::string& trigger, InterstitialAdDelegate* delegate = nullptr);
    void clearCallbackOwner(InterstitialAdDelegate* delegate);  // before it goes

private:
    InterstitialAdHelper() = default;

    InterstitialAdDelegate* _delegate = nullptr;
};

}  // namespace vorlane
