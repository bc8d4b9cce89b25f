/*
 * Offers, follows and repeats the download of the elite art, as a panel with three states. The
 * panel listens to the download manager from construction to destruction, and _setState alone
 * decides which texts, button and bar can be seen. A press starts the download through the avatar
 * manager; progress and result come back through the delegate methods, which pass over other
 * addresses. Success is reported through _onInstalled, a full disk through _onDiskFull.
 */
#include "Popups/AvatarShop/AvatarEliteDownload.h"

#include "Font/Textfield.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Popups/Downloads/DownloadBar.h"
#include "Popups/Downloads/NotEnoughDiskSpacePopup.h"
#include "Popups/Social/NoInternetPopup.h"
#include "Text/TextManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

AvatarEliteDownload* AvatarEliteDownload::create(std::function<void()> onInstalled, std::function<void()> onDiskFull) {
    auto* panel = autoreleased(new AvatarEliteDownload);
    panel->_onInstalled = std::move(onInstalled);
    panel->_onDiskFull = std::move(onDiskFull);
    return panel;
}

AvatarEliteDownload::AvatarEliteDownload() {
    addPanel(this, "avatar_shop_dl_bg", {1070, 460});
    _addText("VR_AvatarShop_DownloadElitePack", 150, 54);
    // Hint and error share one place; _setState shows one of them at a time.
    _hint = _addText("VR_DownloadHint", -130, isRussianLanguage() ? 35 : 38);
    _error = _addText("VR_CityDownloadError", -130, 38);
    _error->setColor({255, 177, 45});
    _downloadButton = _addButton("VR_CaseDownloadButton", kButtonGreen);
    _retryButton = _addButton("VR_CaseDownloadRetryButton", kButtonOrange);
    addChild(_bar = DownloadBar::create("avatar_shop_dl_bg", "avatar_shop_dl_bar"));
    FileDownloadManager::getInstance()->addDelegate(this);
    // A download may have been started by an earlier panel, so this one joins it instead of
    // offering it again.
    _setState(AvatarManager::isEliteDownloading() ? kDownloading : kReady);
}

AvatarEliteDownload::~AvatarEliteDownload() { FileDownloadManager::getInstance()->removeDelegate(this); }

Textfield* AvatarEliteDownload::_addText(const char* key, float y, float size) {
    return addLabel(this, TextManager::getText(key), TextStyle(size), TextStroke(), {0, y}, {1000, 150});
}

ControlButton* AvatarEliteDownload::_addButton(const char* key, int color) {
    const std::string text = TextManager::toUpperCase(TextManager::getText(key));
    ControlButton* button = ControlButton::createColoredWithTitle(text, color, CCSize(550, 152), this, &AvatarEliteDownload::_onDownload);
    button->setTouchPriority(-128);
    addChild(button);
    return button;
}

// Needs all the children, so the constructor calls it last. While downloading neither button is
// visible, so a second start can't be asked for.
void AvatarEliteDownload::_setState(State state) {
    _state = state;
    _downloadButton->setVisible(state == kReady);
    _retryButton->setVisible(state == kFailed);
    _hint->setVisible(state != kFailed);
    _error->setVisible(state == kFailed);
    _bar->setVisible(state == kDownloading);
    const FileDownload* download = FileDownloadManager::getInstance()->getDownload(AvatarManager::getEliteAddress());
    // The bar picks up the progress made so far, or starts at 0 when the manager has no such
    // download.
    if (state == kDownloading) _bar->setPercentage(download ? download->getProgress() : 0, true);
}

// Serves both buttons. The state changes only when the download has really started; after any
// refusal the same button stays for another try.
void AvatarEliteDownload::_onDownload() {
    if (!platform::isNetworkReachable()) return NoInternetPopup::create()->open();
    if (!utils::hasFreeDiskSpace(NotEnoughDiskSpacePopup::kUsualNeed)) {
        NotEnoughDiskSpacePopup::create()->enqueue(Popup::kLast);
        return _onDiskFull();
    }
    if (AvatarManager::getInstance()->startEliteDownload()) _setState(kDownloading);
}

void AvatarEliteDownload::onFileDownloadProgress(const std::string& url, float percent) {
    if (url == AvatarManager::getEliteAddress()) _bar->setPercentage(percent, false);
}

// The avatar manager hears of it too, and reads the new catalogue and its art first.
void AvatarEliteDownload::onFileDownloadFinished(const std::string& url, DownloadState state) {
    if (url != AvatarManager::getEliteAddress()) return;
    if (state != DownloadState::Done) return _setState(kFailed);
    // Called back from an action at least 0.05 seconds later, not from within the notification,
    // since _onInstalled makes the shop read its items anew.
    runAction(CCSequence::create(CCDelayTime::create(0.05f), CCCallFunc::create([this](CCNode*) { _onInstalled(); })));
}

}  // namespace vorlane
