#pragma once

#include <string>

#include "Popup/ComposedPopup.h"

namespace vorlane {

class Node;

// Announces one step that the case has opened. The popups of single kinds derive from it and show more: a title, a picture, the name.
class UnlockPopup : public ComposedPopup {
public:
    static UnlockPopup* create(Node* node, int style = kBlue, int contentWidth = 920);

    std::string getName() const override { return "UnlockPopup"; }
    void buildContent() override;

protected:
    static constexpr int kPictureWidth = 720, kPictureHeight = 512;

    UnlockPopup(Node* node, int style, int contentWidth);
    Node* getNode() const { return _node; }

    // --- steps of buildContent
    void addHeading(const std::string& titleKey, int marginBottom = 0);  // made smaller when it is too long
    void addPicture(const std::string& background, int marginBottom);    // "": the plain one
    void setScenePicture();  // of the node, into the illustration
    void addNodePicture();   // of the thing that the node stands for, above the background
    void addCharacter(int characterId);
    void addNameAndButton(int nameMargin, int buttonMargin);

private:
    CCSprite* _createPicture() const;  // null without its file

    Node* _node;  // of the open case; null for a popup about several
};

}  // namespace vorlane
