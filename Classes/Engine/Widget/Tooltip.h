#pragma once

#include <map>
#include <string>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "cocos2d/touches/CCTouch.h"
#include "vorlane.h"

namespace vorlane {

class ComicBubble;

// A speech bubble with a text, or any node, that slides out of the spot that it explains. Making one shows it; it lives in the layer of
// the TooltipManager until it is hidden, or its target has left the screen. A target has one tooltip at most.
class Tooltip : public CCNodeRGBA, public CCTargetedTouchDelegate {
public:
    enum { Basic = 0, Blue = 1, BasicLeftAligned = 2 };
    enum { Above = 0, Below = 1, Left = 2, Right = 3 };  // the side of the anchor point on which it stands

    // The anchor point lies in the layer of the tooltips. A tooltip replaces the one with its id.
    static Tooltip* create(CCNode* content, const CCPoint& anchorPoint, const std::string& id, int style, int side, int textWidth, int padding,
                           CCNode* target);
    static Tooltip* createInBox(const std::string& text, const CCPoint& anchorPoint, const std::string& id, int style, int side, int textWidth,
                                int padding, CCNode* target);
    // Wrapped after so many characters.
    static Tooltip* createWithId(CCNode* target, const std::string& text, int wrapLength, const CCPoint& anchorPoint, const std::string& id,
                                 int style, int side);
    ~Tooltip() override;

    void show(bool animated);
    void hide(bool animated);  // after a moment when animated
    void stayUntilTouched();   // with the next touch anywhere it goes

    void update(float dt) override;
    void onExit() override;
    bool ccTouchBegan(CCTouch* touch, CCEvent* event) override;

    const std::string& getId() const { return _id; }
    CCNode* getTarget() const { return _target.get(); }  // null once it is gone

private:
    Tooltip(CCNode* target, const CCPoint& anchorPoint, const std::string& id, int side);
    void _build(CCNode* content, int style, int padding);
    void _aimArrow();
    CCPoint _getPlace(float distance) const;
    void _slideAway();
    void _remove();

    WeakPtr<CCNode> _target;
    const bool _hasTarget;
    CCPoint _anchorPoint;
    std::string _id;
    int _side;
    ComicBubble* _bubble = nullptr;
    bool _isShown = false;
};

// Holds the tooltips in the layer that the game gives it.
class TooltipManager {
public:
    static TooltipManager* getInstance();

    void setContainer(CCNode* container) { _container = container; }  // not held
    void addTooltip(Tooltip* tooltip);
    void removeTooltip(Tooltip* tooltip);
    void hideTooltipFor(CCNode* target, bool animated);
    void releaseTooltipFor(CCNode* target);  // the finger has left the target: there is time to read

private:
    Tooltip* _findFor(CCNode* target) const;

    WeakPtr<CCNode> _container;
    std::map<std::string, RefPtr<Tooltip>> _tooltips;  // by id
};

}  // namespace vorlane
