#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCSelector.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// The right part of the decrypting game: a code on cards, a light over each of them, and the display with the digits that the player types.
// Symbols and digits count from 0, which stands for the digit 1.
class MGDecryptPanel : public CCNode {
public:
    static MGDecryptPanel* create(int length);  // of the codes

    // --- the cards; the call at the end may be null
    void dealCards(const std::vector<std::string>& symbols);  // below their window
    void raiseCards(CCAction* atEnd);
    void lowerCards(CCAction* atEnd);

    // --- the display
    void showMessage(const std::string& text, CCAction* atEnd);
    void showCursor(int place);  // none behind the last digit
    void showDigit(int place, int digit);
    void clearDigits();

    // Lights, digits and cards tell what is right and what is wrong. Digits stay when they are the last ones.
    void judge(const std::vector<bool>& areRight, bool keepDigits);
    void celebrate();

    static constexpr float kJudgeTime = 1.84f, kCelebrationTime = 2.2f;

private:
    void _buildLights();
    void _buildCards();
    void _buildDisplay();
    void _blinkLight(int place, bool isRight);
    void _chaseLights();
    void _spinDigits(int place);
    float _getX(int place) const;

    int _length = 0;
    // children
    std::vector<CCNode*> _slots;  // of the display
    std::vector<CCNode*> _cards;
    CCNode *_cardWindow = nullptr, *_messageWindow = nullptr, *_lights = nullptr;
    CCSprite* _cursor = nullptr;
};

}  // namespace vorlane
