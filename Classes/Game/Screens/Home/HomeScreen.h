#pragma once

#include "Widget/Layer.h"

namespace vorlane {

class ControlButton;

// The title screen: the game's name over the town, four of its people, and the way to the city map.
class HomeScreen : public Layer {
public:
    static HomeScreen* create();
    static ccColor4B getBackgroundColor() { return {14, 43, 66, 255}; }
    ~HomeScreen() override;
    bool init() override;
    std::vector<std::string> getSoundEffects() override { return {}; }

private:
    HomeScreen();

    void _buildBackground();
    void _buildLogo();
    void _buildPortraits();
    void _buildButtons();
    void _buildBanner();
    CCNode* _addShine(CCNode* parent, CCNode* stencil, const std::string& frame, float height, GLubyte opacity);
    void _addButtonShine(ControlButton* button);

    // --- the intro: the logo rises, the people come in, then the buttons
    void _playIntro();
    void _slidePortraitsIn();
    void _showButtons();
    void _popIn(CCNode* node, float scale, float delay);
    void _onLogoArrived();
    void _onIntroFinished();

    void _playShine(float dt);
    void _playMagnifier();
    void _settleButtons();

    void _onClickPlay(CCObject* sender, unsigned event);
    void _onClickAbout(CCObject* sender, unsigned event);
    void _onClickBannerClose(CCObject* sender, unsigned event);

    // children
    CCNode *_portraitsBehind = nullptr, *_portraitsInFront = nullptr;  // the buttons stand among those in front
    CCSprite* _picture = nullptr;
    CCSprite* _logo = nullptr;
    CCNode *_logoClip = nullptr, *_logoShine = nullptr, *_playShineLight = nullptr;
    ControlButton *_playButton = nullptr, *_aboutButton = nullptr, *_banner = nullptr;
    GAFAnimatedObject* _magnifier = nullptr;
    bool _buttonsActive = false;
};

}  // namespace vorlane
