/*
 * Listens to TrophyManager for as long as it lives and queues a banner for each goal reached. A
 * banner's onDone callback takes it off the queue and starts the next.
 */
#include "Popups/Trophies/TrophyBanners.h"

#include "Popups/Trophies/TrophyNotification.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

TrophyBanners* TrophyBanners::create() { return autoreleased(new TrophyBanners); }

TrophyBanners::TrophyBanners() { TrophyManager::getInstance()->setDelegate(this); }
TrophyBanners::~TrophyBanners() { TrophyManager::getInstance()->setDelegate(nullptr); }

void TrophyBanners::onTrophyGoalReached(const Trophy& trophy, int stage) {
    _banners.push_back(TrophyNotification::create(trophy.getName(), stage, trophy.getGoalCount()));
    constexpr float kFlight = 2;  // of what was won to the counter that the banner covers
    // Only a banner that enters an empty queue starts the chain; a later one waits its turn, as
    // the shown banner stays queued until it is done.
    if (_banners.size() == 1) runAction(CCSequence::create(CCDelayTime::create(kFlight), CCCallFunc::create([this](CCNode*) { _showNext(); })));
}

void TrophyBanners::_showNext() {
    if (_banners.empty()) return;
    _banners.front()->show(this, [this](CCNode*) {
        _banners.pop_front();
        _showNext();
    });
}

}  // namespace vorlane
