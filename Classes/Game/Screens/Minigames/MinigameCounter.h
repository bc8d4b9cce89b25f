#pragma once

#include <string>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// A number that counts up to its value instead of jumping. It never counts down.
class MinigameCounter : public CCObject {
public:
    // A change takes the duration, or longer where the rate (units a second) is the limit.
    static MinigameCounter* create(int value, bool animated, float duration, float maximumRate);

    void setValue(int value);
    int getValue() const { return _value; }  // as it is shown
    void update(float dt) override;          // from the owner

private:
    MinigameCounter(int value, bool animated, float duration, float maximumRate);

    int _value, _target;
    const bool _animated;
    const float _duration, _maximumRate;
    float _rate = 0, _due = 0;  // what has been counted beyond the shown value
};

// Draws numbers with one picture a digit, each in a cell of its own, with leading zeros.
class MinigameCounterView : public CCNode {
public:
    enum Mode { kNumber = 0, kTwoNumbers = 1, kWithSign = 2 };  // 07, 2 / 5, 07 %

    // The frames of the digits are the prefix and 0 to 9. Background and divider may be "".
    static MinigameCounterView* create(int mode, int digits, const std::string& prefix, const std::string& separator, const std::string& background,
                                       const std::string& divider, float scale);
    static MinigameCounterView* createPercent(float width);  // 0 to 100, in the common art of city 4

    void build(float width, int first, int second);
    void setFirstValue(int value) { _showNumber(0, value); }
    void setSecondValue(int value) { _showNumber(_digits + 1, value); }

private:
    void _showNumber(int firstCell, int value);
    void _show(int cell, const std::string& frame);

    int _mode = kNumber, _digits = 1;
    std::string _prefix, _separator, _background, _divider;
    float _scale = 1;
    std::vector<CCNode*> _cells;     // children
    std::vector<CCNode*> _pictures;  // of digits and sign, one in each cell
};

}  // namespace vorlane
