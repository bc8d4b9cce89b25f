#pragma once

#include <functional>

#include "Content/FileDownloadManager.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class DownloadBar;
class Textfield;

// Takes the place of the avatar shop's list while the art of the elite items is missing: offers the download, shows how far it is, and
// offers it again when it has failed. A download goes on when the shop is closed.
class AvatarEliteDownload : public CCNode, public FileDownloadManagerDelegate {
public:
    // Full: the disk has no room. The popup that says so waits until the shop has closed.
    static AvatarEliteDownload* create(std::function<void()> onInstalled, std::function<void()> onDiskFull);
    ~AvatarEliteDownload() override;

    void onFileDownloadProgress(const std::string& url, float percent) override;
    void onFileDownloadFinished(const std::string& url, DownloadState state) override;

private:
    enum State { kReady, kDownloading, kFailed };

    AvatarEliteDownload();
    Textfield* _addText(const char* key, float y, float size);
    ControlButton* _addButton(const char* key, int color);
    void _setState(State state);
    void _onDownload();

    std::function<void()> _onInstalled, _onDiskFull;
    State _state = kReady;
    Textfield *_hint = nullptr, *_error = nullptr;
    ControlButton *_downloadButton = nullptr, *_retryButton = nullptr;
    DownloadBar* _bar = nullptr;
};

}  // namespace vorlane
