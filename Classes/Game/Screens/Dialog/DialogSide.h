#pragma once

#include <string>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class DialogLine;
class NpcGAF;

// The one or two characters on the left or on the right of a dialog. Who speaks stands in front; who listens is frozen, a step back, in
// the dark and out of focus.
class DialogSide : public CCNode {
public:
    static DialogSide* create(bool isLeft, const std::string& style);

    // Stays when the characters are gone for a line, so that they are known when they come back.
    const std::vector<int>& getIds() const { return _ids; }
    void setIds(const std::vector<int>& ids) { _ids = ids; }
    bool isEmpty() const { return _characters.empty(); }

    void enter(const DialogLine& line, bool animated);  // the characters of the line come in
    void speak(const DialogLine& line);                 // after the other side
    void speakOn(const DialogLine& line);               // after a line of their own
    void listen();
    void leave();   // fading
    void remove();  // at once
    void stopEffects();
    void update(float dt) override;  // from the screen

private:
    DialogSide(bool isLeft, const std::string& style) : _isLeft(isLeft), _style(style) {}
    CCPoint _getSpeakerBase() const;
    CCPoint _getListenerBase() const;
    float _getSlot(std::size_t index) const;  // beside the base
    void _step(const CCPoint& base, float scale);
    void _callAfterStep(CCSelector end);
    void _beginToSpeak();
    void _onStepped();

    const bool _isLeft;
    const std::string _style;
    std::vector<int> _ids;
    std::vector<NpcGAF*> _characters;   // children
    const DialogLine* _line = nullptr;  // the last one that they spoke; of the dialog
    bool _isStepping = false;
};

}  // namespace vorlane
