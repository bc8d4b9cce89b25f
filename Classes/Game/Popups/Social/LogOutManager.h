#pragma once

#include "Managers/SyncManager.h"
#include "Popup/Popup.h"

namespace vorlane {

// Logs the player out once the game server has his progress, and leaves the machine ready for another account.
class LogOutManager : public PopupDelegate, public SyncManagerDelegate {
public:
    static LogOutManager* getInstance();
    void logout();
    void update(float dt);  // gives up after a while

    void popupDidOpen(Popup* popup) override;
    void onSyncFinished(bool allOk, const std::unordered_set<std::string>& methods) override;

private:
    LogOutManager() = default;
    void _sendFinalSync();
    void _completeLogout();
    void _fail(const char* textKey);
    void _stopWaiting();

    WeakPtr<Popup> _waitPopup;
    float _elapsed = 0;
    bool _waiting = false;
    int _failures = 0;
};

}  // namespace vorlane
