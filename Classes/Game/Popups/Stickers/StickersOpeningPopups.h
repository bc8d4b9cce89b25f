#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// What became of the call for the stickers of a pack: Edith from the game server's office tells.
class StickersOpeningPopup : public ComposedPopup {
protected:
    // The sheet of the popup is named like its frames.
    StickersOpeningPopup(const std::string& sheet, bool withCloseButton);

    void addNotice(const std::string& titleKey, const std::string& messageKey, const std::string& signFrame);
    ControlButton* createButton(const std::string& textKey, int color, CCControlSelector selector);
    void addRetryButtons();
    void goToAlbum();  // its owner hears no more of it

private:
    void _onRetry();
    void _onAlbum(CCObject* sender, unsigned event) { goToAlbum(); }

    const std::string _frames;
    const LoadedSheet _sheet;
};

// A second call is under way. Its owner closes it when there is an answer.
class StickersOpeningRetryingPopup : public StickersOpeningPopup {
public:
    static StickersOpeningRetryingPopup* create();
    std::string getName() const override { return "StickersOpeningRetryingPopup"; }
    void buildContent() override;
    bool canBeClosed() const override { return false; }

private:
    StickersOpeningRetryingPopup() : StickersOpeningPopup("fbconnecting_popup", false) {}
};

// --- both can be closed by "try again" alone, which their owner does then

class StickersOpeningRPCFailedPopup : public StickersOpeningPopup {
public:
    static StickersOpeningRPCFailedPopup* create();
    std::string getName() const override { return "StickersOpeningRPCFailedPopup"; }
    void buildContent() override;

private:
    StickersOpeningRPCFailedPopup() : StickersOpeningPopup("fbsyncfailed_popup", false) {}
};

class StickersOpeningNoInternetPopup : public StickersOpeningPopup {
public:
    static StickersOpeningNoInternetPopup* create();
    std::string getName() const override { return "StickersOpeningNoInternetPopup"; }
    void buildContent() override;

private:
    StickersOpeningNoInternetPopup() : StickersOpeningPopup("nointernet_popup", false) {}
};

// The server had a newer game of the player, with which the game starts again; or it knows of no pack that is left.
class StickersOpeningSyncedPopup : public StickersOpeningPopup {
public:
    static StickersOpeningSyncedPopup* create(bool noPackLeft);
    std::string getName() const override { return "StickersOpeningSyncedPopup"; }
    void buildContent() override;

private:
    explicit StickersOpeningSyncedPopup(bool noPackLeft) : StickersOpeningPopup("fbsyncfailed_popup", false), _noPackLeft(noPackLeft) {}
    void _onOkay();

    const bool _noPackLeft;
};

}  // namespace vorlane
