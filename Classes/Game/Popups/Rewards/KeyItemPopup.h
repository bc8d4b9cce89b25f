#pragma once

#include "Popup/ComposedPopup.h"

namespace vorlane {

class Node;

// Tells the player, in the middle of a scene, that what was just found belongs to the case.
class KeyItemPopup : public ComposedPopup {
public:
    static KeyItemPopup* create(Node* node);
    ~KeyItemPopup() override;
    std::string getName() const override { return "KeyItemPopup"; }
    void buildContent() override;

protected:
    void playOpenAnimation() override;

private:
    explicit KeyItemPopup(Node* node);

    Node* const _node;  // of the open case
};

}  // namespace vorlane
