#pragma once

#include "Popup/ComposedPopup.h"

namespace vorlane {

class Node;

// Announces one step that the case has opened. The popups of single kinds derive from it and show more.
class UnlockPopup : public ComposedPopup {
public:
    static UnlockPopup* create(Node* node, int style = kBlue, int contentWidth = 920);

    std::string getName() const override { return "UnlockPopup"; }
    void buildContent() override;

protected:
    UnlockPopup(Node* node, int style, int contentWidth);
    Node* getNode() const { return _node; }
    void setScenePicture();  // of the node, into the illustration

private:
    Node* _node;  // of the open case
};

}  // namespace vorlane
