#pragma once

#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class StarItem;
class Textfield;

class StarItemDelegate {
public:
    virtual ~StarItemDelegate() = default;
    virtual void onStarItemFilled(StarItem* item) {}  // as far as it was asked to
    virtual void onStarItemFull(StarItem* item) {}
};

// One star of a score: fills from empty to full between two values.
class StarItem : public CCNodeRGBA {
public:
    static StarItem* create(int min, int max);
    void setDelegate(StarItemDelegate* delegate) { _delegate = delegate; }  // not held

    // At once. Animated: shows the percentage too; notify: says so when the star has just become full.
    void setValue(int value, bool animated, bool notify = false);
    void setPercentText(int percent);
    int getMin() const { return _min; }
    int getMax() const { return _max; }
    int getValue() const { return _value; }
    bool isFull() const { return _isFull; }
    void reset();  // empty

    // --- filling: first to which value and how long (ms), then the start
    void setRange(int target, int duration);
    void startUpdate();
    void stopUpdate();  // where it is
    bool isRunning() const { return _isRunning; }
    void update(float dt) override;

private:
    void _build();
    void _addToMiddle(CCNode* part);
    float _getPercent(float value) const;
    float _getFlowing(float elapsed) const;
    void _showNewStar();

    const LoadedSheet _sheet{"data/app/ui/common/stargauge.plist"};
    int _min = 0, _max = 0, _value = 0;
    bool _isFull = false;
    CCProgressTimer *_yellowFill = nullptr, *_orangeFill = nullptr;
    CCNode* _fullStar = nullptr;
    Textfield *_percentText = nullptr, *_newStarText = nullptr;
    StarItemDelegate* _delegate = nullptr;

    int _target = 0;
    float _duration = 0, _elapsed = 0;  // ms
    bool _isRunning = false;
};

}  // namespace vorlane
