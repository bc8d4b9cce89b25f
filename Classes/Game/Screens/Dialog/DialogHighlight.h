#pragma once

#include <string>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class Node;

// A card with the picture and the name of what a line speaks of. Comes in from the side beside the speaker.
class DialogHighlight : public CCNodeRGBA {
public:
    // The key of a marked range: "user_avatar", or the id of a node with the size and the place of its picture: "12",
    // "12_alignbottom", "12_large_alignleft". A key that names nothing gives a card that says so.
    static DialogHighlight* create(const std::string& key);

    void enter(const CCPoint& from, const CCPoint& to, float delay);
    void finishEntering();
    void leave();  // back to where it came from, and gone

    void setOpacity(GLubyte opacity) override;

private:
    explicit DialogHighlight(bool isLarge);
    void _buildGround();
    void _buildPlayer(const std::string& title);
    void _buildNode(Node* node, const std::string& alignment);
    void _buildCase(const std::string& caseId, const std::string& alignment);
    void _buildPicture(const std::string& path, const std::string& alignment);
    void _buildSuspect(const std::string& film);
    void _buildTitle(const std::string& title);
    void _addPicture(CCNodeRGBA* picture);

    const bool _isLarge;
    CCSize _plate, _window;  // of the card, and of its picture
    CCPoint _start, _target;
    bool _isEntering = false, _isLeaving = false;
    CCNodeRGBA* _picture = nullptr;
};

}  // namespace vorlane
