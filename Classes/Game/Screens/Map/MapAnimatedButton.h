#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/nodes/CCSprite.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;

// A large button in a corner of the map. A press draws its ground into the corner, and what stands on it moves along.
class MapAnimatedButton : public CCNode {
public:
    void placeInCorner();  // of the window, below the top bar
    void setInteractionBlocked(bool blocked);
    bool containsTouch(CCTouch* touch) const;
    void bounce(float delay);  // the popup that came from it has closed

protected:
    // The corner: 1 or -1 for right or left, and for up or down. The frame is drawn for the lower right one.
    MapAnimatedButton(const std::string& frame, const CCPoint& corner, CCObject* target, CCControlSelector action);

    virtual void onPressed() {}
    virtual void onReleased() {}
    CCPoint getCornerPoint() const;  // of the window, in this node
    static void scalePart(CCNode* part, float scale);

private:
    void _onTouchDown();
    void _onTouchUp();
    void _moveGround(const CCPoint& place);

    const CCPoint _corner;
    ControlButton* _button = nullptr;
};

// Leads to other cities: a plane over a cloud, in the lower right corner. A word tells of a city that is new.
class MapBtnAirport : public MapAnimatedButton {
public:
    static MapBtnAirport* create(CCObject* target, CCControlSelector action);

protected:
    void onPressed() override { _movePlane({40, -5}, 0.75f); }
    void onReleased() override { _movePlane({43, -8}, 0.7f); }

private:
    MapBtnAirport(CCObject* target, CCControlSelector action);
    void _movePlane(const CCPoint& offset, float scale);
    void _refreshWord(float dt);

    CCSprite* _plane = nullptr;
    CCNode* _word = nullptr;
};

// Invites the next neighbour to the team, in the lower left corner.
class MapBtnInviteFriends : public MapAnimatedButton {
public:
    static MapBtnInviteFriends* create(CCObject* target, CCControlSelector action);

protected:
    void onPressed() override { _moveIcon({88, 110}, 0.9f); }
    void onReleased() override { _moveIcon({84, 104}, 0.8f); }

private:
    MapBtnInviteFriends(CCObject* target, CCControlSelector action);
    void _addReward();
    void _moveIcon(const CCPoint& offset, float scale);

    CCSprite* _icon = nullptr;
};

// Leads to the special cases, which are played without a map, in the upper right corner.
class MapBtnExclusiveCases : public MapAnimatedButton {
public:
    static MapBtnExclusiveCases* create(CCObject* target, CCControlSelector action);

protected:
    void onPressed() override { scalePart(_owl, 1.2f); }
    void onReleased() override { scalePart(_owl, 1); }

private:
    MapBtnExclusiveCases(CCObject* target, CCControlSelector action);

    CCSprite* _owl = nullptr;
};

// Leads from the special cases back to the map, in the upper left corner.
class PremiumBtnMap : public MapAnimatedButton {
public:
    static PremiumBtnMap* create(CCObject* target, CCControlSelector action);

protected:
    void onPressed() override { scalePart(_icon, 1.1f); }
    void onReleased() override { scalePart(_icon, 1); }

private:
    PremiumBtnMap(CCObject* target, CCControlSelector action);

    CCSprite* _icon = nullptr;
};

}  // namespace vorlane
