/*
 * Decides which ads and ad offers the player gets, by the limits of one segment of the ads
 * configuration. The segment is looked up at the first question and kept, and the answers combine
 * its numbers with the player's state, such as tutorial, coins and videos already seen.
 */
#include "Managers/Shop/AdsConfig.h"

#include "Json/CCJSONConverter.h"
#include "Json/contentJSON.h"
#include "Managers/Shop/SubscriptionManager.h"
#include "Player/Player.h"
#include "Util/utilsData.h"

namespace vorlane {

namespace {

// The first segment that the player belongs to.
CCDictionary* findSegment() {
    // The order in the file matters. A paying player gets the first segment of all, so those for
    // payers must come first; others get the first that isn't marked "paying". If none fits, an
    // empty dictionary stands in, so callers needn't check for null.
    CCArray* segments = CCJSONConverter::sharedConverter()->arrayFromString(readContentJSON("ads_config.json"));
    const bool isPaying = Player::getInstance()->isPayingUser();
    for (int i = 0; i < segments->count(); ++i) {
        auto* segment = dynamic_cast<CCDictionary*>(segments->objectAtIndex(i));
        if (segment && (isPaying || !utils::getBoolForKey(segment, "paying"))) return segment;
    }
    return CCDictionary::create();
}

}  // namespace

AdsConfig* AdsConfig::getInstance() {
    static auto* config = new AdsConfig;
    return config;
}

CCDictionary* AdsConfig::_getLimits() const {
    // Whether the player pays is asked only here, at the first use; later calls reuse the segment
    // found then.
    if (!_limits) _limits = findSegment();
    return _limits;
}

CCDictionary* AdsConfig::_getVideoLimits(int kind) const { return utils::getDictionaryForKey(_getLimits(), Player::getRewardedVideoKey(kind)); }

std::string AdsConfig::getSegment() const { return utils::getStringForKey(_getLimits(), "name"); }

// The tutorial blocks all videos. Continue and pet food videos skip the limits, the rest must be
// below both. A session limit of 3 allows another video after 2 but not after 3.
bool AdsConfig::canShowRewardedVideo(int kind) const {
    Player* player = Player::getInstance();
    if (player->isInTutorial()) return false;
    if (kind == kContinueVideo || kind == kPetFoodVideo) return true;
    CCDictionary* limits = _getVideoLimits(kind);
    // With "coins_below" at 100, a player with 99 coins may watch and one with 100 may not.
    if (kind == kCoinVideo && player->getCoins() >= utils::getIntForKey(limits, "coins_below")) return false;
    return player->getSessionVideoCount(kind) < utils::getIntForKey(limits, "session") &&
           player->getRewardedVideosSeenToday(kind) < utils::getIntForKey(limits, "day");
}

int AdsConfig::getVideoAdReward(int kind) const { return utils::getIntForKey(_getVideoLimits(kind), "reward"); }

bool AdsConfig::isNotepadSaleEnabled() const {
    return !Player::getInstance()->isInTutorial() && utils::getBoolForKey(_getLimits(), "enable_notepad_sale");
}

// The player's state goes first and overrules the segment; after that each trigger has its own
// switch under "interstitials".
bool AdsConfig::canShowInterstitial(const std::string& trigger) const {
    const Player* player = Player::getInstance();
    if (player->isInTutorial() || player->isAdFree() || SubscriptionManager::getInstance()->isActive("subscription_pizza")) return false;
    return utils::getBoolForKey(utils::getDictionaryForKey(_getLimits(), "interstitials"), trigger);
}

// An interval of 0 or less turns the offer off. With 3, it is due once three ads have been shown
// since the last offer, and stays due while the count isn't set back.
bool AdsConfig::shouldOfferNoAds() const {
    const int interval = utils::getIntForKey(_getLimits(), "no_ads_offer_interval");
    return interval > 0 && _shownSinceOffer >= interval && !Player::getInstance()->isAdFree();
}

}  // namespace vorlane
