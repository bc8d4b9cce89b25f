#pragma once

#include "App/AppUpdatePopup.h"
#include "Content/AppUpdateCheck.h"
#include "Managers/SyncManager.h"
#include "Popup/NativeMessagePopup.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class QBDrawNode;
class Textfield;

// The first screen, also after a restart: shows the emblem and how far it is, waits for the fonts and a while for the game server, then
// loads the game's data and hands over to the home screen.
class LoadingScreen : public Layer, public SyncManagerDelegate, public NativeMessagePopupDelegate, public AppUpdatePopupDelegate {
public:
    static LoadingScreen* create();
    ~LoadingScreen() override;
    void build() override;

    void update(float dt) override;
    void onScreenReady() override;
    bool isBeforeGame() const override { return true; }
    std::vector<std::string> getSoundEffects() override { return {}; }
    void onSyncFinished(bool allOk, const std::unordered_set<std::string>& methods) override;
    void onCancelButton() override;
    void onOtherButton() override;
    void onUpdateButton(bool update) override;

private:
    LoadingScreen();

    void _buildBackdrop();
    void _buildEmblem();
    void _start();  // once there are a saved game and room on the disk
    void _askAboutSaves();
    void _syncWithServer();
    void _syncAccount();
    void _leaveServer();
    void _tellOfUpdate();

    // --- the emblem: a picture that is printed again and again
    void _animateScanline();
    CCActionInterval* _randomFades(float total) const;

    // --- the word with its moving dots
    void _onProgressTick();
    void _updateProgressText();
    Textfield* _createProgressText(const std::string& dots) const;

    // --- handing over
    void _finishLoading();
    void _loadGameData();

    const LoadedSheet _sheet{"data/app/ui/loading/loadingScreen.plist"};
    RefPtr<Layer> _next;              // waits for its pictures
    RefPtr<RPCRequest> _syncRequest;  // until it is answered
    AppUpdateCheck _updateCheck;
    bool _finishing = false;
    bool _mayStart = false;
    bool _isUpdateOpen = false;  // the popup that tells of it
    float _elapsed = 0;
    std::string _baseText;
    int _dotCount = 0;
    CCPoint _progressTextPosition;

    // children
    Textfield* _progressText = nullptr;
    CCNodeRGBA* _container = nullptr;
    CCClippingNode* _clipNode = nullptr;
    QBDrawNode* _stencil = nullptr;
    CCSprite *_printSprite = nullptr, *_gridSprite = nullptr, *_scanlineSprite = nullptr;
};

}  // namespace vorlane
