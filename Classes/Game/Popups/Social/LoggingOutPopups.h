/*
 * Declares the popups around a logout: one that asks, and one for each way it can end. Their
 * constructors are private, so they are made through create and then opened or queued by the
 * caller. What a popup has to tell is handed to create and kept until buildContent turns it into
 * text.
 */
#pragma once

#include "Player/Player.h"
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
    static LoggingOutFailPopup* create(const std::string& textKey);  // the reason
    std::string getName() const override { return "LoggingOutFailPopup"; }
    void buildContent() override;

private:
    // Takes the key of a text and not the text itself; the translation is looked up when the
    // content is built.
    explicit LoggingOutFailPopup(const std::string& textKey) : ComposedPopup(kBlue, 1200, kCloseButton | kTapOutside), _textKey(textKey) {}

    const std::string _textKey;
};

// Says who plays now.
class LoggingOutSuccessPopup : public ComposedPopup {
public:
    static LoggingOutSuccessPopup* create(Player::Guest guest);
    std::string getName() const override { return "LoggingOutSuccessPopup"; }
    void buildContent() override;

private:
    explicit LoggingOutSuccessPopup(Player::Guest guest) : ComposedPopup(kBlue, 1200, kCloseButton | kTapOutside), _guest(guest) {}

    // Serves as the index into the table of outcome texts, so each value of the enum needs a text
    // there.
    const Player::Guest _guest;
};

}  // namespace vorlane
