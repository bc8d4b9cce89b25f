#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// A popup in the post office, where friends meet: its counter carries the button, and above it lies a list of letters or a picture.
class PostPopup : public ComposedPopup {
public:
    static constexpr int kRackWidth = 1180, kRowHeight = 150;  // of the pigeonholes

    void onContentLaidOut() override;
    void setOnSent(const std::function<void()>& goOn) { _goOn = goOn; }  // once the server has taken what the player sends here
    // An empty picture as large as the pigeonholes, whose first rows belong to letters. Pigeons live in the others.
    void addPigeonholes(int height, int letters = 0);

protected:
    PostPopup() : ComposedPopup(kBlue, 1300, kCloseButton | kTapOutside) {}
    void addHeading(const std::string& text);
    void send(int kind, const std::vector<std::string>& recipients);  // and closes
    virtual void onSent() {}
    void addPhotoBoard(bool isTeamComplete);  // the player and his team look through it; else somebody would like to join

private:
    const LoadedSheet _sheet{"data/app/ui/popup/friends/post_office.plist"};
    std::optional<LoadedSheet> _boardSheet;
    std::function<void()> _goOn;
};

}  // namespace vorlane
