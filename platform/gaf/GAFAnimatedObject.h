#pragma once

#include <memory>

#include "cocos2d/base/CCSelector.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "gaf/GAFAsset.h"

namespace cocos2d {

class CCSprite;
class GAFAnimatedObject;

// Told what a film does; both are empty by default.
class GAFAnimationPlaybackDelegate {
public:
    virtual ~GAFAnimationPlaybackDelegate() = default;
    virtual void onAnimationFinished(GAFAnimatedObject* object) {}
    virtual void onFrameEvent(GAFAnimatedObject* object, int frame) {}  // another frame is reached while it plays
};

// A film in the scene: an ordinary node that plays by itself while it runs, with a sprite for each part of the picture. Its
// content size and anchor come from the file; opacity and colour cascade to its pictures.
class GAFAnimatedObject : public CCNodeRGBA {
public:
    ~GAFAnimatedObject() override;

    // Without a loop it stops on the last frame and tells its delegate a frame later.
    void start();  // from frame 1 or the start of the sequence, also again
    void stop();
    bool isPlaying() const { return _playing; }
    void setLooped(bool looped) { _looped = looped; }
    void setSpeed(float factor) { _speed = factor; }

    // Frames count from 1. What does not exist gives false, and the film goes on as it was.
    bool playSequence(const std::string& name, bool looped);
    bool setFrame(int frame);
    void showShare(float share);  // stands still at that part of the whole film: 0 is its beginning, 1 its end
    void gotoAndPlay(int frame);
    bool gotoAndStop(const std::string& label);
    int getCurrentFrame() const { return static_cast<int>(_position); }
    int getTotalFrames() const;
    std::vector<std::string> getFrameLabels() const;
    void applyCurrentFrame();  // places the parts, also where they were changed from outside

    CCSprite* renderToSprite(bool powerOfTwo = false);  // the current frame, not yet turned upright; null when it can't
    void setPlaybackDelegate(GAFAnimationPlaybackDelegate* delegate) { _delegate = delegate; }  // not held

    void onEnter() override;
    void update(float dt) override;

private:
    friend class GAFAsset;
    explicit GAFAnimatedObject(GAFAsset* asset);

    void _play(int first, int last);
    void _advance(float frames);
    void _takePose();

    const RefPtr<GAFAsset> _asset;
    GAFAnimationPlaybackDelegate* _delegate = nullptr;
    int _first = 1, _last;  // what is played
    float _position = 1;    // in frames
    float _speed = 1;
    struct Pose;
    const std::unique_ptr<Pose> _pose;  // of a film that has one
    bool _playing = false;
    bool _looped = false;
    bool _finished = false;  // to be told with the next tick
};

// The sprite as it is shown, on a glow of its shape that reaches the blur beyond it on each side.
CCSprite* gafCreateGlow(CCSprite* sprite, const ccColor4B& color, const CCSize& blur);

// A decoration that plays its timeline once. Null when the file is missing; the end is reported even then, a frame later.
CCNode* ccReadLayoutFile(const std::string& root, const std::string& file, const std::string& timeline, CCObject* target, CCSelector atEnd);

}  // namespace cocos2d
