#pragma once

#include <optional>
#include <string>

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class Node;

// Announces what the case has opened: a title, a picture and the name. What each kind shows stands in a table. Popups that tell more
// derive from it.
class UnlockPopup : public ComposedPopup {
public:
    enum Kind { kClue, kSample, kScene, kWeapon, kSuspect, kKeyItem };  // the last one: found in the middle of a scene

    static UnlockPopup* create(Kind kind, Node* node);
    ~UnlockPopup() override;

    std::string getName() const override;  // "NewCluePopup" and the like
    void buildContent() override;

protected:
    static constexpr int kPictureWidth = 720, kPictureHeight = 512;

    UnlockPopup(Node* node, int style);
    Node* getNode() const { return _node; }
    void playOpenAnimation() override;

    // --- steps of buildContent
    void addHeading(const std::string& titleKey);                      // made smaller when it is too long
    void addPicture(const std::string& background, int marginBottom);  // "": the plain one
    void setScenePicture();                                            // of the node, into the illustration
    void addCharacter(int characterId);

private:
    CCSprite* _createPicture() const;  // null without its file

    const RefPtr<Node> _node;  // of the open case; null for a popup about several
    Kind _kind = kClue;
    std::optional<LoadedSheet> _sheet;
};

}  // namespace vorlane
