#pragma once

#include <string>

#include "Sound/SoundManager.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class Textfield;

// The lower part of a dialog: the words, which appear letter by letter with a murmur, the name of the speaker on a tab above them, and a
// hand that asks for the next line.
class DialogTextPanel : public CCNode {
public:
    static constexpr float kHeight = 460;

    static DialogTextPanel* create(const std::string& hintKey);  // the text beside the hand

    // --- the words. Marked ranges (DialogKey) get a colour.
    void setText(const std::string& text, CCArray* ranges, bool speakerIsLeft);
    void removeText();
    bool isTextComplete() const { return _isComplete; }
    void completeText();
    void stopTypingSound();

    // --- the name
    void setSpeaker(const std::string& name, bool isLeft, bool animated);
    void removeSpeaker();

    void showNextHint();
    void hideNextHint();

    void onExit() override;

private:
    explicit DialogTextPanel(const std::string& hintKey);
    void _buildBand();
    void _typeOn(float dt);
    float _buildTab(float nameWidth, bool isLeft);  // answers where its end begins

    const std::string _hintKey;
    const float _leftInset, _rightInset;
    bool _isComplete = false;
    unsigned _typingSound = SoundManager::kNothing;
    // children; null while there are none
    Textfield* _text = nullptr;
    CCNode *_tab = nullptr, *_hint = nullptr;
};

}  // namespace vorlane
