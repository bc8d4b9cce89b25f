/*
 * Asks the player to rate the game and remembers the answer in the user defaults. Rating and
 * declining each set a flag that silences the prompt until the build number changes; putting it
 * off stores nothing, so the next call asks again.
 */
#include "App/AppRateriOS.h"

#include "Text/TextManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "cocos2d/files/CCUserDefault.h"
#include "system/Alert.h"
#include "system/Device.h"

namespace vorlane {

namespace {

// For the version of the game that the first one names.
const char* const kVersion = "kAppRateCurrentVersion";
const char* const kRated = "kAppRateRatedCurrentVersion";
const char* const kDeclined = "kAppRateDeclinedToRate";

// The values are the places of the buttons in the list that showPrompt builds, so both have to
// keep the same order.
enum Button { kRate, kCancel, kLater };

std::string getTextWithAppName(const std::string& key) {
    std::string text = TextManager::getText(key);
    utils::replace(text, "%@", os::getAppName());
    return text;
}

}  // namespace

AppRateriOS* AppRateriOS::getInstance() {
    static auto* rater = new AppRateriOS;
    return rater;
}

void AppRateriOS::_forgetOtherVersions() {
    CCUserDefault* defaults = CCUserDefault::sharedUserDefault();
    // Flags count only for the stored build number. With another build it is replaced and both
    // flags are cleared, which is why showPrompt calls this before it reads them.
    if (defaults->getStringForKey(kVersion) == platform::getBuildNumber()) return;
    defaults->setStringForKey(kVersion, platform::getBuildNumber());
    defaults->setBoolForKey(kRated, false);
    defaults->setBoolForKey(kDeclined, false);
}

void AppRateriOS::showPrompt(bool withLater) {
    CCUserDefault* defaults = CCUserDefault::sharedUserDefault();
    _forgetOtherVersions();
    if (defaults->getBoolForKey(kRated) || defaults->getBoolForKey(kDeclined)) return;

    std::vector<std::string> buttons = {getTextWithAppName("VR_RateApp_Rate"), TextManager::getText("VR_RateApp_Cancel")};
    if (withLater) buttons.push_back(TextManager::getText("VR_RateApp_Later"));
    // Runs when the player answers, perhaps long after showPrompt has returned. The captured
    // pointers still hold then, as the rater is a singleton that is never deleted.
    const auto answer = [=](int button) {
        if (button == kLater) return;
        defaults->setBoolForKey(button == kRate ? kRated : kDeclined, true);
        if (button == kRate) openRatingPage();
    };
    os::showAlert(getTextWithAppName("VR_RateApp_Title"), getTextWithAppName("VR_RateApp_Message"), buttons, kRate, answer,
                  withLater ? kLater : kCancel);
}

void AppRateriOS::openRatingPage() {
    if (platform::isNetworkReachable()) platform::openUrlString();
}

}  // namespace vorlane
