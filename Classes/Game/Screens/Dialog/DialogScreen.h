#pragma once

#include "Screens/Dialog/DialogScreenDelegate.h"
#include "Widget/Layer.h"

namespace vorlane {

class DialogNode;

// Plays one dialog: tells its delegate once when the player has read or skipped it, and stays until somebody changes the screen.
class DialogScreen : public Layer, public LayerDelegate {
public:
    static DialogScreen* create(DialogNode* node);  // not held

    void setDelegate(DialogScreenDelegate* delegate) { _delegate = delegate; }  // not held
    void finish();

    std::vector<std::string> getSoundEffects() override { return {}; }
    void onScreenReady() override { finish(); }

private:
    explicit DialogScreen(DialogNode* node);

    DialogNode* _node;
    DialogScreenDelegate* _delegate = nullptr;
};

}  // namespace vorlane
