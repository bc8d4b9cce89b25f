#pragma once

#include "Popup/ComposedPopup.h"

namespace vorlane {

// Asks before the player is logged out.
class LoggingOutPopup : public ComposedPopup {
public:
    static LoggingOutPopup* create();
    std::string getName() const override { return "LoggingOutPopup"; }
    void buildContent() override;

private:
    LoggingOutPopup() : ComposedPopup(kBlue, 1300, kCloseButton | kTapOutside) {}
    void _onConfirm();
    void _onCancel();
};

// --- how it ended

class LoggingOutNoInternetPopup : public ComposedPopup {
public:
    static LoggingOutNoInternetPopup* create();
    std::string getName() const override { return "LoggingOutNoInternetPopup"; }
    void buildContent() override;

private:
    LoggingOutNoInternetPopup() : ComposedPopup(kBlue, 1200, kCloseButton | kTapOutside) {}
};

class LoggingOutFailPopup : public ComposedPopup {
public:
    static LoggingOutFailPopup* create();
    std::string getName() const override { return "LoggingOutFailPopup"; }
    void buildContent() override;

private:
    LoggingOutFailPopup() : ComposedPopup(kBlue, 1200, kCloseButton | kTapOutside) {}
};

// Once it has closed, the game of the guest starts.
class LoggingOutSuccessPopup : public ComposedPopup {
public:
    static LoggingOutSuccessPopup* create(bool isGuestBack);  // or begins anew
    std::string getName() const override { return "LoggingOutSuccessPopup"; }
    void buildContent() override;

protected:
    void onCloseAnimationDone() override;

private:
    explicit LoggingOutSuccessPopup(bool isGuestBack) : ComposedPopup(kBlue, 1200, kCloseButton | kTapOutside), _isGuestBack(isGuestBack) {}

    const bool _isGuestBack;
};

}  // namespace vorlane
