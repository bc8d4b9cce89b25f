#pragma once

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
    virtual void onFrameEvent(GAFAnimatedObject* object, int frame) {}
};

// A film in the scene: an ordinary node that plays by itself while it runs. Its content size and anchor come from the file;
// opacity and colour cascade to its pictures.
class GAFAnimatedObject : public CCNodeRGBA {
public:
    ~GAFAnimatedObject() override;

    void start();  // from frame 1 or the start of the sequence, also again
    void stop();
    bool isPlaying() const { return _playing; }
    void setLooped(bool looped) { _looped = looped; }
    void setSpeed(float factor) { _speed = factor; }

    bool playSequence(const std::string& name, bool looped);  // unknown name: false, and it goes on as it was
    bool setFrame(int frame);
    void gotoAndPlay(int frame);
    bool gotoAndStop(const std::string& label);
    int getCurrentFrame() const;
    int getTotalFrames() const;
    std::vector<std::string> getFrameLabels() const;
    void applyCurrentFrame();  // now, not at the next tick

    CCSprite* renderToSprite(bool powerOfTwo = false);  // the current frame, not yet turned upright; null when it can't
    void setPlaybackDelegate(GAFAnimationPlaybackDelegate* delegate) { _delegate = delegate; }  // not held

    void update(float dt) override;

private:
    friend class GAFAsset;

    RefPtr<GAFAsset> _asset;
    GAFAnimationPlaybackDelegate* _delegate = nullptr;
    bool _playing = false;
    bool _looped = false;
    float _speed = 1;
};

// A copy of a sprite in one colour and blurred, larger by the blur on each side.
CCSprite* gafCreateGlow(CCSprite* sprite, const ccColor4B& color, const CCSize& blur);

// A decoration that plays its timeline once. Null when the file is missing; the end is reported even then, a frame later.
CCNode* ccReadLayoutFile(const std::string& root, const std::string& file, const std::string& timeline, CCObject* target, CCSelector atEnd);

}  // namespace cocos2d
