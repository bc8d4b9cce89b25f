/*
 * Logs out in steps that wait for each other. The waiting popup is queued first, and only its
 * opening starts the final sync. A good answer leads to the account being left and the game
 * restarted; a second failure, a refused save or too long a wait leads to the failure popup. Each
 * way out passes through _stopWaiting, and the waiting flag makes answers that come later do
 * nothing.
 */
#include "Popups/Social/LogOutManager.h"

#include "App/VorlaneGame.h"
#include "Managers/Social/FBHelper.h"
#include "Popup/MessagePopup.h"
#include "Popups/Social/LoggingOutPopups.h"
#include "Text/TextManager.h"
#include "Util/SchedulerHelper.h"

namespace vorlane {

namespace {

constexpr float kPatience = 10;
constexpr int kAttempts = 2;

}  // namespace

LogOutManager* LogOutManager::getInstance() {
    static auto* manager = new LogOutManager;
    return manager;
}

void LogOutManager::logout() {
    if (!Player::isOnline()) return LoggingOutNoInternetPopup::create()->enqueue(Popup::kLast);
    Popup* popup = InProgressPopup::create(TextManager::getText("VR_FbLogoutPending"));
    _waitPopup = popup;
    popup->setDelegate(this);
    popup->enqueue(Popup::kLast);
}

void LogOutManager::popupDidOpen(Popup* popup) {
    if (popup != _waitPopup.get()) return;
    _waiting = true;
    _elapsed = 0;
    _failures = 0;
    _sendFinalSync();
}

void LogOutManager::_sendFinalSync() {
    Player::getInstance()->hasProgressed = true;
    SyncManager::getInstance()->syncGameState(true, "", false);
    const bool isSent = SyncManager::getInstance()->flush(this);
    // The flag is tested again so that a wait which ended during the call doesn't fail twice.
    // Without a network nothing fails here: the time runs on until update gives up.
    if (!isSent && _waiting && Player::isOnline()) _fail("VR_FbLogoutFail_Desc");  // the server keeps no game that is in the tutorial
}

void LogOutManager::onSyncFinished(bool allOk, const std::unordered_set<std::string>& methods) {
    if (!_waiting) return;
    if (allOk) return SchedulerHelper::getInstance()->post([this] { _completeLogout(); });  // when the answer has been saved
    // The first failure sends once more, the second ends it. The elapsed time isn't reset, so both
    // attempts share the ten seconds.
    if (++_failures < kAttempts) return _sendFinalSync();
    _fail("VR_FbLogoutFail_Desc");
}

// The game starts again at once, since what the screens hold is the account's.
void LogOutManager::_completeLogout() {
    if (!_waiting) return;
    if (!Player::getInstance()->isGameStateSent()) {  // another answer has brought something meanwhile
        // The new sync gets the full ten seconds again.
        _elapsed = 0;
        return _sendFinalSync();
    }
    // Asked while the account is still in place, and kept for the popup that follows the restart.
    const Player::Guest guest = Player::getInstance()->findGuest();
    if (!Player::leaveAccount()) return _fail("VR_FbLogoutFail_NoRoom");
    // Comes before the restart, so that neither update nor a late answer acts on this logout
    // again.
    _stopWaiting();
    FBHelper::getInstance()->logout();
    SyncManager::getInstance()->clearPending();
    VorlaneGame::getInstance()->restart();
    LoggingOutSuccessPopup::create(guest)->enqueue(Popup::kLast);
}

void LogOutManager::update(float dt) {
    if (!_waiting || (_elapsed += dt) < kPatience) return;
    SyncManager::getInstance()->cancelDelegate(this);
    _fail("VR_FbLogoutFail_Desc");
}

void LogOutManager::_fail(const char* textKey) {
    _stopWaiting();
    LoggingOutFailPopup::create(textKey)->enqueue(Popup::kLast);
}

void LogOutManager::_stopWaiting() {
    _waiting = false;
    // Holds the popup until it has been told to close, since the member is emptied first. The
    // delegate goes before the closing, so that no more calls come from it.
    const RefPtr<Popup> popup = _waitPopup.get();
    _waitPopup = nullptr;
    if (!popup) return;
    popup->setDelegate(nullptr);
    popup->close();
}

}  // namespace vorlane
