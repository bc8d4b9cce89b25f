#pragma once

#include <string>
#include <vector>

#include "vorlane.h"

namespace vorlane {

// What a video is watched for.
enum VideoKind { kEnergyVideo, kCoinVideo, kSpinVideo, kContinueVideo, kPetFoodVideo };

// Somebody who lets the player watch a video. Calls that end a video come once, in a later frame.
class VideoAdDelegate {
public:
    virtual ~VideoAdDelegate();
    void watchVideoAd();

    virtual int getRewardedVideoKind() const = 0;     // a VideoKind
    virtual int getVideoReward() const { return 0; }  // energy or coins, as the player has been told
    virtual void onVideoAdRewarded() {}               // it was watched to its end; energy, coins or the turn are the player's
    virtual void onVideoAdClosed() {}                 // in any case, after that

    // --- for all who are registered, whoever plays the video
    virtual void onVideoAdStarted() {}
    virtual void onVideoAdEnded() {}
};

// Plays rewarded videos, one at a time, and pays for them.
class VideoAdHelper {
public:
    static VideoAdHelper* getInstance();

    bool areVideoAdsAvailable() const;
    bool isPlaying() const { return _isPlaying; }
    void play(VideoAdDelegate* delegate);
    void addDelegate(VideoAdDelegate* delegate);  // once; not held
    void removeDelegate(VideoAdDelegate* delegate);

private:
    VideoAdHelper() = default;
    void _onClosed(int kind, int reward, bool rewarded);
    void _tellAll(void (VideoAdDelegate::*event)());

    std::vector<VideoAdDelegate*> _delegates;
    VideoAdDelegate* _player = nullptr;  // who asked for the video; null when he has gone
    bool _isPlaying = false;
};

}  // namespace vorlane
