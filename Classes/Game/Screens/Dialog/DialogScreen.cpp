#include "Screens/Dialog/DialogScreen.h"

#include "App/VorlaneGame.h"

namespace vorlane {

DialogScreen* DialogScreen::create(DialogNode* node) {
    auto* screen = new DialogScreen(node);
    screen->autorelease();
    return screen;
}

DialogScreen::DialogScreen(DialogNode* node) : Layer("DialogScreen"), _node(node) { VorlaneGame::getInstance()->refreshTopBar(false); }

void DialogScreen::finish() {
    if (VorlaneGame::getInstance()->getTransitionScreen()) return;
    DialogScreenDelegate* delegate = _delegate;
    _delegate = nullptr;
    if (delegate) delegate->onDialogFinished();
}

}  // namespace vorlane
