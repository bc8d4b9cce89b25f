/*
 * Answers the game's questions about network, program, device and prices by asking the layer os,
 * and adds what the game needs on top: a fallback message, a version comparison, its own price
 * format. The store link and the bundle id come from getEndpoints. No state is kept between calls.
 */
#include "Util/platform.h"

#include <cmath>
#include <cstdlib>

#include "Text/Language.h"
#include "Text/builtinTexts.h"
#include "Util/Endpoints.h"
#include "Util/utilsText.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/base/CCValues.h"
#include "cocos2d/files/CCUnicode.h"
#include "system/Alert.h"
#include "system/Application.h"
#include "system/Device.h"
#include "system/Locale.h"
#include "system/Network.h"
#include "system/Notifications.h"

namespace vorlane {

bool isValidUtf8(const std::string& text) {
    std::u16string units;
    // The conversion fails on malformed text; the converted units are thrown away.
    return ccUtf8ToUtf16(text, units);
}

namespace platform {

// --- network and addresses

bool isNetworkReachable() { return os::getReachability() != 0; }
std::string getHttpProxyHost() { return os::getProxyHost(); }
int getHttpProxyPort() { return os::getProxyPort(); }
void openUrl(const std::string& url) {
    // Holds its own copy of the address, so it stays valid if it is called after openUrl has
    // returned.
    const auto tell = [url] {
        CCLog("Nothing here opens %s", url.c_str());
        showNativeAlert(getBuiltinText(builtin::noBrowserTitle), getBuiltinText(builtin::noBrowserMessage));
    };
    // An empty address is passed over in silence; a refused one is reported to the player.
    if (!url.empty() && !os::openUrl(url, tell)) tell();
}
void openUrlString() { openUrl(getEndpoints().storeAppLink); }

// --- questions, clock, life

void showNativeAlert(const std::string& title, const std::string& message) {
    os::showAlert(title, message, {"OK"}, 0, [](int) {});
}

bool getApplicationState() { return os::isActive(); }

// --- program and device

Insets getSafeAreaInsets() {
    const os::Insets insets = os::getSafeAreaInsets();
    // Filled by position, so the order has to be that of the fields.
    return {insets.top, insets.left, insets.bottom, insets.right};
}

std::string getAppVersion() { return os::getAppVersion(); }
std::string getBuildNumber() { return os::getBuildNumber(); }
std::string getSystemVersion() { return os::getSystemVersion(); }

bool isSystemVersionAtLeast(const std::string& version) {
    const std::vector<std::string> have = utils::split(getSystemVersion(), "."), wanted = utils::split(version, ".");
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        // Missing parts count as 0 and parts beyond the wanted ones are ignored: 10.2 passes for
        // 9.10, since 10 - 9 decides, and 12 passes for 12.0.
        const int difference = (i < have.size() ? std::atoi(have[i].c_str()) : 0) - std::atoi(wanted[i].c_str());
        if (difference != 0) return difference > 0;
    }
    return true;
}

std::string getMachineName() { return os::getMachineName(); }
std::string getDeviceModel() { return os::getDeviceModel(); }

CCDictionary* getDeviceInfo() {
    CCDictionary* info = CCDictionary::create();
    // atoi stops at the first dot, so "3.12" is reported as 3.
    info->setObject(CCInteger::create(std::atoi(getAppVersion().c_str())), "installed_version");
    info->setObject(CCString::create(getMachineName()), "device");
    return info;
}

std::string stripBundlePrefix(const std::string& productId) {
    std::string name = productId;
    utils::replace(name, getEndpoints().bundleId + ".", "");
    return name;
}

std::string formatPrice(const std::string& currencyCode, float amount) {
    // Roubles in the Russian game are rounded to whole ones: 149.5 gives "150 руб.". In other
    // languages they take the general way.
    if (currencyCode == "RUB" && isRussianLanguage()) return std::to_string(std::lround(amount)) + " руб.";
    return os::formatCurrency(currencyCode, amount);
}

// --- reminders

void requestNotificationPermission() {
    // The answer is only logged; the caller doesn't hear of it.
    os::Notifications::requestPermission([](bool granted) { CCLog("Notification permissions %s.", granted ? "granted" : "denied"); });
}

}  // namespace platform

}  // namespace vorlane
