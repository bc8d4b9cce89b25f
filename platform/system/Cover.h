#pragma once

#include <functional>
#include <string>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "cocos2d/touches/CCTouch.h"

namespace os {

enum class Key;

// What the system lays over the game: darkens it, takes every touch and key, and carries buttons. Base of alerts and of video ads.
class Cover : public cocos2d::CCNode, public cocos2d::CCTouchDelegate {
public:
    void show();
    static Cover* getShown();  // or null
    virtual void press(Key key) {}
    static float measureButton(const std::string& text, float height);  // the width at which its text is not squeezed

    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(cocos2d::CCTouch* touch, cocos2d::CCEvent* event) override;
    void ccTouchMoved(cocos2d::CCTouch* touch, cocos2d::CCEvent* event) override;
    void ccTouchEnded(cocos2d::CCTouch* touch, cocos2d::CCEvent* event) override;
    void ccTouchCancelled(cocos2d::CCTouch* touch, cocos2d::CCEvent* event) override;

protected:
    enum class ButtonColor { Green, Blue };

    explicit Cover(float darkness);
    void addButton(const std::string& text, const cocos2d::CCRect& box, ButtonColor color, std::function<void()> onTap);

private:
    struct Button {
        cocos2d::RefPtr<cocos2d::CCNode> node;
        std::function<void()> onTap;
    };

    const Button* _buttonAt(cocos2d::CCTouch* touch) const;
    void _press(const Button* button);

    std::vector<Button> _buttons;
    const Button* _pressed = nullptr;     // where the finger went down
    cocos2d::CCTouch* _finger = nullptr;  // the one that counts while several are down
};

}  // namespace os
