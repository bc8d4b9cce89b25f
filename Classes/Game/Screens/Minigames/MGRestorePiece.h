#pragma once

#include <memory>
#include <string>

#include "cocos2d/nodes/CCSprite.h"
#include "vorlane.h"

namespace vorlane {

class AlphaMask;

// A piece of a torn picture, or a strip of tape that holds two of them together. What has been joined to a piece is its child, so that
// all of it moves as one. Its position is its upper left corner.
class MGRestorePiece : public CCSprite {
public:
    // Home is the place of that corner in the whole picture, y down. Null when the frame is not loaded.
    static MGRestorePiece* create(const std::string& frame, const CCPoint& home);
    ~MGRestorePiece() override;

    MGRestorePiece* getGroup();                                 // the piece that this one moves with: itself until it is joined to another
    void join(MGRestorePiece* other, int z = 0);                // with everything that it holds
    CCPoint getPlaceBeside(const MGRestorePiece* other) const;  // where this one has to lie to fit
    CCRect getHomeBox() const;                                  // in the whole picture, y down
    bool isOpaqueAtHome(const CCPoint& point) const;            // of the whole picture

    // --- the whole group
    bool isOpaqueAt(const CCPoint& point) const;  // of the window
    CCRect getGroupBox() const;                   // in points of the window, from its position
    CCSprite* renderGroup();                      // a picture of that size; or null
    void setLifted(bool lifted);                  // with a dark rim, to lie above the others
    // A shadow shows where the group would come to lie; it belongs to the node that it is put on.
    void showHint(CCNode* ground, const CCPoint& place);
    void hideHint();

private:
    explicit MGRestorePiece(const CCPoint& home);

    const CCPoint _home;
    std::unique_ptr<AlphaMask> _mask;
    CCSprite* _rim = nullptr;  // a child while it is lifted
    RefPtr<CCSprite> _hint;    // null while it isn't shown
};

}  // namespace vorlane
