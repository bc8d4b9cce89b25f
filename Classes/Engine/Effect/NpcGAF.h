#pragma once

#include <string>

#include "Sound/SoundManager.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class StillPicture;

// A character on the screen: plays a mood of its film, maybe with an effect above it that has a sound of its own. Its position is the
// upper left corner of the film. Without its film it is an empty node.
class NpcGAF : public CCNodeRGBA {
public:
    // The film below the content folder, see utils::resolveGafPath. With a style ("flashback") it never moves.
    static NpcGAF* create(const std::string& gafFile, const std::string& mood, const std::string& style);
    ~NpcGAF() override;

    void playAnimation(const std::string& mood);
    void skip(float seconds);                 // of what it plays
    void shutEyes();                          // and keeps still, until it plays something
    void setEffect(const std::string& name);  // "": none
    void stopEffect() { setEffect(""); }

    // --- frozen: a picture of the present frame takes the place of the film
    StillPicture* getSnapshot();                        // freezes it when it moves; null when there is no film
    void restoreAnimation();                            // moves again
    CCSprite* playExpression(bool powerOfTwo = false);  // the present frame as a sprite of its own; null when there is no film

    void onExit() override;

private:
    explicit NpcGAF(const std::string& style);
    void _freeze();
    void _playMoodSound(const std::string& effect);
    void _lowerMusic();  // while somebody screams
    void _raiseMusic();
    void _stopSound();

    const std::string _style;
    RefPtr<GAFAnimatedObject> _film;  // a child unless frozen
    // children
    StillPicture* _snapshot = nullptr;
    CCNode* _effect = nullptr;
    unsigned _sound = SoundManager::kNothing;
    bool _isMusicLowered = false;
};

}  // namespace vorlane
