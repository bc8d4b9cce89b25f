#pragma once

#include <functional>
#include <optional>
#include <utility>
#include <vector>

#include "Player/News.h"
#include "Popup/Popup.h"

namespace vorlane {

// Tells the player what he has won: a popup for each piece of news in his record, one after the other. Whatever has been seen leaves the
// record; when the program ends before, the next start goes on with the rest.
class NewsTeller : public PopupDelegate {
public:
    static NewsTeller* getInstance();

    // Behind all popups that wait. A popup may lead to the map: then it leaves the screen below first.
    void tell(std::function<void()> leaveScreen = nullptr);
    void tellNext();  // at once, before those that wait
    // What has just been won, where other news have to wait. Answers the last popup, or null; another delegate has to hand on its events.
    Popup* tellOnly(News::Kind kind);

    void popupDidOpen(Popup* popup) override { _markTold(popup); }
    void popupWillClose(Popup* popup) override { _markTold(popup); }  // by a quick tap, before it has opened

private:
    NewsTeller() = default;
    std::vector<Popup*> _createPopups(const std::function<void()>& leaveScreen, std::optional<News::Kind> only = std::nullopt);
    bool _isWaiting(const News& news) const;
    void _markTold(Popup* popup);

    std::vector<std::pair<WeakPtr<Popup>, News>> _waiting;  // popups that nobody has seen yet
};

}  // namespace vorlane
