#pragma once

#include "Popup/Popup.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class ControlButton;

// The title screen: the game's name over the town, four of its people, and the way to the city map.
class HomeScreen : public Layer, public PopupDelegate {
public:
    static HomeScreen* create();
    static ccColor4B getBackgroundColor() { return {14, 43, 66, 255}; }
    void build() override;
    std::vector<std::string> getSoundEffects() override { return {}; }
    Layer* createAgain() override;
    bool goBack() override;          // closes the banner, then opens the settings, whose button is grey until the first arrest
    void onWindowActive() override;  // after the page of a gift, perhaps
    bool isBeforeGame() const override { return true; }
    void onLoggedIn();                          // by a popup; leads on to the map
    void popupDidClose(Popup* popup) override;  // the one that welcomes the player after his login

private:
    HomeScreen();

    void _buildBackground();
    void _addTraces();
    void _buildLogo();
    void _buildPortraits();
    void _buildButtons();
    void _buildLoginButton();
    void _buildBanner();
    std::vector<ControlButton*> _getButtons() const;
    CCNode* _addShine(CCNode* parent, CCNode* stencil, const std::string& frame, float height, GLubyte opacity);
    CCNode* _addButtonShine(ControlButton* button);

    // --- the intro: the logo rises, the people come in, then the buttons
    void _playIntro();
    void _slidePortraitsIn();
    void _tellOfServerState();
    void _showButtons();
    void _popIn(CCNode* node, float scale, float delay);
    void _onLogoArrived();
    void _onIntroFinished();

    void _playShine(float dt);
    void _playMagnifier();
    void _settleButtons();
    void _setButtonsBlocked(bool blocked);

    void _onClickPlay();
    void _onClickLogin();
    void _resume();  // the buttons answer again
    void _onClickAbout();
    void _onClickBanner();
    void _onClickBannerClose();

    const LoadedSheet _sheet{"data/app/ui/loading/homeScreen.plist"}, _bannerSheet{"data/app/ui/loading/homeScreenBanner.plist"};

    // children
    CCNode *_portraitsBehind = nullptr, *_portraitsInFront = nullptr;  // the buttons stand among those in front
    std::vector<CCSprite*> _portraits;                                 // in the order of their table
    CCNode* _ground = nullptr;                                         // until the picture has covered it
    CCSprite* _picture = nullptr;
    CCSprite* _logo = nullptr;
    CCNode *_logoClip = nullptr, *_logoShine = nullptr, *_playShineLight = nullptr, *_loginShineLight = nullptr;
    ControlButton *_playButton = nullptr, *_aboutButton = nullptr, *_banner = nullptr;
    ControlButton* _loginButton = nullptr;  // only for a player who is not logged in
    GAFAnimatedObject* _magnifier = nullptr;
    bool _buttonsBlocked = true;  // until they stand
};

}  // namespace vorlane
