#pragma once

#include <string>

#include "Content/FileDownload.h"
#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class DownloadBar;
class Textfield;

// The base of the popups that download a case, a city or a feature: offers it, shows how far it is, and offers it again when it has
// failed. The download goes on when the popup is closed, and one that is opened later shows it again. The kinds add their picture and
// title, and tell it what they hear from their download manager.
class DownloadArchivePopup : public Popup {
public:
    enum State { NotStarted, Downloading, Failed, Ready };

protected:
    static constexpr const char* kUsualSheet = "data/app/ui/popup/downloadcity/downloadcity_popup.plist";
    explicit DownloadArchivePopup(const std::string& sheet = kUsualSheet);
    void build();  // by the kind, once it is made

    // --- of the kind
    virtual std::string getHintKey() const { return "VR_DownloadHint"; }
    virtual std::string getDownloadButtonKey() const { return "VR_CaseDownloadButton"; }
    virtual uint64_t getRequiredSpace() const;      // free bytes
    virtual FileDownload* getDownload() const = 0;  // the running one, or null
    virtual bool hasDownloadFailed() const = 0;
    virtual bool isInstalled() const = 0;
    virtual void buildIllustration() {}
    virtual void buildTitle() {}
    virtual bool startDownload() = 0;  // false: the popup closes
    virtual void onDownloadSucceeded() { close(); }
    virtual void onPlayNow() { close(); }

    // --- from the manager
    void showProgress(bool immediately, float percent);
    void finish(DownloadState state);

    // --- for the kinds
    void setState(State state);
    CCNode* getArea() const { return _area; }  // of the picture; its origin is the middle
    CCSprite* addPicture(CCSprite* picture);   // as wide as the area; null stays null
    void addPremiumPicture(const std::string& path);
    void addSubtitle(const std::string& text, float cap, float y, float size = 64);

private:
    void _buildBand();
    ControlButton* _addButton(const std::string& textKey, int color, float y, CCControlSelector selector);
    Textfield* _addHint(const std::string& text, const ccColor3B& color);
    void _buildError();
    void _buildBar();
    void _onDownloadButton();
    void _onPlayNowButton(CCObject* sender, unsigned event) { onPlayNow(); }
    void _tellSuccess();
    void _tellFailure() { setState(Failed); }

    const LoadedSheet _sheet;
    int _state = -1;

    // children
    CCNode* _area = nullptr;
    ControlButton *_downloadButton = nullptr, *_retryButton = nullptr, *_playButton = nullptr;
    Textfield *_hint = nullptr, *_errorText = nullptr;
    CCNode* _errorIcon = nullptr;
    DownloadBar* _bar = nullptr;
};

}  // namespace vorlane
