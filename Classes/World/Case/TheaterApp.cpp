#include "Case/TheaterApp.h"

#include <algorithm>

#include "Case/Case.h"
#include "Case/CaseView.h"
#include "Case/CurrentCity.h"
#include "Case/DialogNode.h"

namespace vorlane {

namespace {

Case* getCase() { return CurrentCity::getInstance()->getCurrentCase(); }

}  // namespace

TheaterApp* TheaterApp::create(const std::vector<int>& dialogs, std::function<void()> finished, bool skipUnlockPopups) {
    return autoreleased(new TheaterApp(dialogs, std::move(finished), skipUnlockPopups));
}

TheaterApp::TheaterApp(const std::vector<int>& dialogs, std::function<void()> finished, bool skipUnlockPopups)
    : _dialogs(CCArray::create()), _finished(std::move(finished)), _skipUnlockPopups(skipUnlockPopups) {
    const Case* current = getCase();
    for (const int id : dialogs) {
        if (DialogNode* dialog = current ? current->getDialogNodeById(id) : nullptr) _dialogs->addObject(dialog);
    }
}

// What was cut short goes on with the last line that the player has heard, and what is announced after it.
void TheaterApp::start() {
    const int heard = getCase() ? getCase()->getHeardDialogs() : 0;
    _next = std::max(0, heard - 1);
    _playNext(heard > 0);
}

// Whoever hears of the end may let go of the theater.
void TheaterApp::_playNext(bool isHeard) {
    const RefPtr<TheaterApp> self = this;
    if (auto* dialog = static_cast<DialogNode*>(_dialogs->objectAtIndex(_next++))) CaseView::getInstance()->playDialog(dialog, this, isHeard);
    else if (_finished) _finished();
}

void TheaterApp::onDialogFinished() {
    if (Case* current = getCase()) current->setHeardDialogs(_next);
    auto* played = static_cast<DialogNode*>(_dialogs->objectAtIndex(_next - 1));
    if (_skipUnlockPopups || !played) return _playNext();
    played->showUnlockPopups([self = RefPtr<TheaterApp>(this)] { self->_playNext(); });
}

}  // namespace vorlane
