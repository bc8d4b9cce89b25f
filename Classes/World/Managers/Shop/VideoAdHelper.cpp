/*
 * Plays one rewarded video at a time for the delegate that asked, and pays when it was watched to
 * its end. play announces the start to all registered delegates; _onClosed pays and saves, then
 * tells the asker, then the others. Delegates are plain pointers that take themselves out when
 * destroyed, so each step allows for one having gone.
 */
#include "Managers/Shop/VideoAdHelper.h"

#include <algorithm>
#include <utility>

#include "Player/Player.h"
#include "Util/FileUtils.h"
#include "Util/utilsMath.h"
#include "services/Ads.h"

namespace vorlane {

namespace {

// The films of the shipped folder take turns; one that was left early comes again. Each day begins one further back, so that
// yesterday's last one isn't the first.
std::string chooseFilm() {
    const std::string folder = FileUtils::getBundlePath() + "data/app/adverts/";
    std::vector<std::string> films = FileUtils::listFiles(folder, false);
    films.erase(std::remove_if(films.begin(), films.end(), [](const std::string& name) { return name.find(".gaf") == std::string::npos; }),
                films.end());
    // Also keeps the divisions by the number of films below from dividing by zero.
    if (films.empty()) return "";
    // With five films, day 12 starts at 5 - 2 = 3 and day 13 at 2. Each rewarded video of the day
    // moves the turn on by one.
    std::size_t turn = films.size() - utils::currentTime() / utils::kDay % films.size();
    for (int kind = kEnergyVideo; kind <= kPetFoodVideo; ++kind) turn += Player::getInstance()->getRewardedVideosSeenToday(kind);
    return folder + films[turn % films.size()];
}

// What doesn't depend on the screen that shows the video.
void pay(int kind, int reward) {
    Player* player = Player::getInstance();
    // The other kinds get nothing here; their delegate hands out the reward in onVideoAdRewarded.
    if (kind == kEnergyVideo) player->addEnergy(reward, true, false);
    else if (kind == kCoinVideo) player->addCoins(reward, false);
    else if (kind == kSpinVideo) player->getTicket(Player::kVideoTurn);
}

}  // namespace

VideoAdDelegate::~VideoAdDelegate() { VideoAdHelper::getInstance()->removeDelegate(this); }
void VideoAdDelegate::watchVideoAd() { VideoAdHelper::getInstance()->play(this); }

VideoAdHelper* VideoAdHelper::getInstance() {
    static auto* manager = new VideoAdHelper;
    return manager;
}

bool VideoAdHelper::areVideoAdsAvailable() const { return !_isPlaying && sdk::Ads::isRewardedReady(); }

void VideoAdHelper::play(VideoAdDelegate* delegate) {
    if (_isPlaying) return;
    // Read now and captured by value, because the delegate may be gone when the video closes and
    // the player is still to be paid.
    const int kind = delegate->getRewardedVideoKind(), reward = delegate->getVideoReward();
    _player = delegate;
    _isPlaying = true;
    Player::getInstance()->incrementSessionVideoShown(kind);
    _tellAll(&VideoAdDelegate::onVideoAdStarted);
    sdk::Ads::showRewarded([=](bool rewarded) { _onClosed(kind, reward, rewarded); }, chooseFilm());
}

void VideoAdHelper::_onClosed(int kind, int reward, bool rewarded) {
    _isPlaying = false;
    if (rewarded) {
        Player* player = Player::getInstance();
        // Counts, payment and whatever the delegate adds belong to one save, so none is kept
        // without the others.
        player->saveTogether([&] {
            player->incrementRewardedVideosSeenToday(kind);
            player->setRewardedVideoLastWatched(kind, utils::currentTime());
            player->incrementSessionVideoCount(kind);
            pay(kind, reward);
            if (_player) _player->onVideoAdRewarded();
            player->saveGameState();
        });
    }
    // Checked anew, as the delegate may have gone while being rewarded. It is emptied before the
    // call, since the delegate may start the next video there and so set it again.
    if (VideoAdDelegate* player = std::exchange(_player, nullptr)) player->onVideoAdClosed();
    _tellAll(&VideoAdDelegate::onVideoAdEnded);
}

void VideoAdHelper::addDelegate(VideoAdDelegate* delegate) {
    if (std::find(_delegates.begin(), _delegates.end(), delegate) == _delegates.end()) _delegates.push_back(delegate);
}

void VideoAdHelper::removeDelegate(VideoAdDelegate* delegate) {
    _delegates.erase(std::remove(_delegates.begin(), _delegates.end(), delegate), _delegates.end());
    if (_player == delegate) _player = nullptr;
}

// Some may go when they hear of it.
void VideoAdHelper::_tellAll(void (VideoAdDelegate::*event)()) {
    // Walks through a copy, because delegates may add or remove some while being told. The search
    // in the real list skips those removed by an earlier call.
    for (VideoAdDelegate* delegate : std::vector<VideoAdDelegate*>(_delegates)) {
        if (std::find(_delegates.begin(), _delegates.end(), delegate) != _delegates.end()) (delegate->*event)();
    }
}

}  // namespace vorlane
