#include "Popups/Trophies/TrophyBanners.h"

#include "Popups/Trophies/TrophyNotification.h"

namespace vorlane {

TrophyBanners* TrophyBanners::create() { return autoreleased(new TrophyBanners); }

TrophyBanners::TrophyBanners() { TrophyManager::getInstance()->setDelegate(this); }
TrophyBanners::~TrophyBanners() { TrophyManager::getInstance()->setDelegate(nullptr); }

void TrophyBanners::onTrophyGoalReached(const Trophy& trophy, int stage) {
    _banners.push_back(TrophyNotification::create(trophy.getName(), stage, trophy.getGoalCount()));
    if (_banners.size() == 1) _showNext();
}

void TrophyBanners::_showNext() {
    if (_banners.empty()) return;
    _banners.front()->show(this, [this](CCNode*) {
        _banners.pop_front();
        _showNext();
    });
}

}  // namespace vorlane
