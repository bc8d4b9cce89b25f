// How many rewarded videos were watched today, by kind.

#include <iterator>

#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"
#include "Util/utilsMath.h"

namespace vorlane {

std::string Player::getRewardedVideoKey(int kind) {
    constexpr const char* kKeys[] = {"rewarded_videos", "rewarded_videos_coins", "rewarded_videos_spins", "rewarded_videos_continues",
                                     "rewarded_videos_feed_pet"};
    // A kind out of range gives an empty key, and settleTimes() uses that as the end of its loop.
    return kind >= 0 && kind < static_cast<int>(std::size(kKeys)) ? kKeys[kind] : "";
}

int Player::getRewardedVideosSeenToday(int kind) {
    CCDictionary* videos = utils::getDictionaryForKey(_gameState, getRewardedVideoKey(kind));
    if (!videos) return 0;
    // Compares whole days, not the time that has passed: a video watched late on day 100 no longer
    // counts early on day 101. A last time ahead of the clock resets nothing.
    if (getRewardedVideoLastWatched(kind) / utils::kDay < utils::currentTime() / utils::kDay) resetRewardedVideosSeenToday(kind);
    // Looked up again, because the reset removes the dictionary that videos points to.
    return utils::parseIntForKey(utils::getDictionaryForKey(_gameState, getRewardedVideoKey(kind)), "seen_today");
}

void Player::incrementRewardedVideosSeenToday(int kind) {
    // Reading the count first drops that of an earlier day, so after four videos yesterday the
    // first of today gives 1, not 5.
    const int seen = getRewardedVideosSeenToday(kind);
    putInt(utils::getDictionaryForKey(_gameState, getRewardedVideoKey(kind), true, true), "seen_today", seen + 1);
}

// This removes last_watched with the count, so the caller has to set the time again for the new
// day.
void Player::resetRewardedVideosSeenToday(int kind) { _gameState->removeObjectForKey(getRewardedVideoKey(kind)); }

int64_t Player::getRewardedVideoLastWatched(int kind) const {
    return utils::parseLongForKey(utils::getDictionaryForKey(_gameState, getRewardedVideoKey(kind)), "last_watched");
}

void Player::setRewardedVideoLastWatched(int kind, int64_t seconds) {
    putLong(utils::getDictionaryForKey(_gameState, getRewardedVideoKey(kind), true, true), "last_watched", seconds);
}

}  // namespace vorlane
