#pragma once

#include <string>

#include "cocos2d/nodes/CCLayer.h"
#include "vorlane.h"

namespace vorlane {

class DialogNode;
class QBDrawNode;

// What lies behind the people of a dialog: the place, out of focus, and a second one that slides over half of it while a line speaks of it.
class DialogBackdrop : public CCLayer {
public:
    static DialogBackdrop* create(const DialogNode& dialog);
    static void loadPictures(const DialogNode& dialog);  // begins early: they are blurred at once when it is made

    // The second picture leaves more room to the side that speaks. Nothing happens in a dialog without one.
    void showSplit(bool shown, bool speakerIsLeft);

private:
    explicit DialogBackdrop(const DialogNode& dialog);
    CCSprite* _createPicture(const std::string& name, bool isFlashback) const;
    void _buildSplit(CCSprite* picture);

    const bool _splitIsLeft;
    float _closedX = 0;  // of the edge between the pictures, beyond the window
    bool _splitShown = false;
    // The second picture, its edge, and the window that follows the edge. Null without one.
    CCSprite *_splitPicture = nullptr, *_splitEdge = nullptr;
    QBDrawNode* _splitWindow = nullptr;
};

}  // namespace vorlane
