#include "Case/TheaterApp.h"

#include "Case/Case.h"
#include "Case/CaseView.h"
#include "Case/CurrentCity.h"
#include "Case/DialogNode.h"

namespace vorlane {

TheaterApp* TheaterApp::create(const std::vector<int>& dialogs, std::function<void()> finished, bool skipUnlockPopups) {
    return autoreleased(new TheaterApp(dialogs, std::move(finished), skipUnlockPopups));
}

TheaterApp::TheaterApp(const std::vector<int>& dialogs, std::function<void()> finished, bool skipUnlockPopups)
    : _dialogs(CCArray::create()), _finished(std::move(finished)), _skipUnlockPopups(skipUnlockPopups) {
    const Case* current = CurrentCity::getInstance()->getCurrentCase();
    for (const int id : dialogs) {
        if (DialogNode* dialog = current ? current->getDialogNodeById(id) : nullptr) _dialogs->addObject(dialog);
    }
}

void TheaterApp::start() {
    _next = 0;
    _playNext();
}

// Whoever hears of the end may let go of the theater.
void TheaterApp::_playNext() {
    const RefPtr<TheaterApp> self = this;
    if (auto* dialog = static_cast<DialogNode*>(_dialogs->objectAtIndex(_next++))) CaseView::getInstance()->playDialog(dialog, this);
    else if (_finished) _finished();
}

void TheaterApp::onDialogFinished() {
    auto* played = static_cast<DialogNode*>(_dialogs->objectAtIndex(_next - 1));
    if (_skipUnlockPopups || !played) return _playNext();
    played->showUnlockPopups([self = RefPtr<TheaterApp>(this)] { self->_playNext(); });
}

}  // namespace vorlane
