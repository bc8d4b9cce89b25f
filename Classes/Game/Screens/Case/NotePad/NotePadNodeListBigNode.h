#pragma once

#include "Screens/Case/NotePad/NotePadNodeListNode.h"

namespace vorlane {

// A taller entry on a coloured ground, for what is more than a task: the next case, elite mode. Says in a second text what it is about.
class NotePadNodeListBigNode : public NotePadNodeListNode {
protected:
    enum class Ground { Gold, Blue };
    NotePadNodeListBigNode(Node* node, Ground ground);

    virtual std::string getDescriptionKey() const { return ""; }
    virtual std::string getBadgeFrame() const { return ""; }  // a small sign on a corner of the picture
    virtual float getBadgeTurn() const { return 0; }

    void createBackground() override;
    void createTitle() override;

private:
    const Ground _ground;
};

}  // namespace vorlane
