/*
 * Lets one rewarded panel run at a time, with isShowing set before the AdView opens and cleared
 * when it ends; a request meanwhile is answered false.
 */
#include "services/Ads.h"

#include "services/AdView.h"
#include "system/Threads.h"

namespace sdk {

namespace {

bool isShowing = false;

}  // namespace

void Ads::initialize(const std::string& key, const std::string& privacyLink, std::function<void()> done) { os::callLater(std::move(done)); }

bool Ads::isRewardedReady() { return !isShowing; }

void Ads::showRewarded(std::function<void(bool rewarded)> closed, const std::string& film) {
    if (isShowing) return os::callLater([=] { closed(false); });
    isShowing = true;
    const auto end = [=](bool finished) {
        // Cleared before the answer, so that closed() can ask for another ad at once.
        isShowing = false;
        closed(finished);
    };
    AdView::create(film, end)->show();
}

bool Ads::isInterstitialReady() { return false; }
void Ads::showInterstitial(std::function<void()> closed) { os::callLater(std::move(closed)); }

}  // namespace sdk
