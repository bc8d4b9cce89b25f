#pragma once

#include <string>

#include "Shader/ShaderNodes.h"
#include "cocos2d/controls/CCControlButton.h"

namespace vorlane {

class Textfield;

// Colours of buttons; a number without a colour of its own gives a green one.
enum {
    kButtonGreen = 0,
    kButtonGold = 1,
    kButtonBlue = 2,
    kButtonWhite = 3,
    kButtonRed = 4,
    kButtonLight = 5,
    kButtonLightWhite = 6,
    kButtonOrange = 7,
    kButtonDarkBlue = 8,
    kButtonGreenBlackShadow = 9,
};

// The push button of every screen and popup. Carries a title, an icon or any other node, clicks when it is let go, and turns grey with
// all that lies on it when it is disabled. A finger may stray from it by 50 points and still count as on it.
class ControlButton : public CCControlButton {
public:
    // The selector is called for each tap. Without cap insets the pictures stretch as one piece.
    static ControlButton* create(const std::string& normalFrame, const std::string& highlightedFrame, CCObject* target, CCControlSelector selector,
                                 const CCRect& capInsets = CCRectZero);
    // One frame for all states.
    static ControlButton* createWithFrame(const std::string& frame, CCObject* target, CCControlSelector selector,
                                          const CCRect& capInsets = CCRectZero);
    static ControlButton* createColored(int color, CCObject* target, CCControlSelector selector);
    static ControlButton* createColoredWithTitle(const std::string& title, int color, const CCSize& size, CCObject* target,
                                                 CCControlSelector selector, bool fitContent = true);
    ~ControlButton() override;

    // --- content: added to what is there; each may be missing
    void setContent(Textfield* label, CCNode* second = nullptr, CCNode* extra = nullptr);
    void setTitle(const std::string& text, int fontId = 0, float fontSize = 64);
    void clearContent();
    void hideContent();
    void showContent();
    void setContentFitRatio(float width, float height) { _contentFitRatio = CCSize(width, height); }
    void fitContent();  // scales it into the preferred size times the fit ratio
    void addFacebookLogo(const CCPoint& offset = CCPointZero);
    CCNodeRGBA* getContent() const { return _content; }  // null before the first one

    // --- settings
    void setGreyContrast(float contrast);       // while it is disabled
    void setClickSound(const std::string& id);  // "": none
    void setClickSoundEnabled(bool on) { _clickSoundEnabled = on; }
    void setTouchAreaExtension(const CCSize& beganSize, const CCSize& trackingSize);  // half of it on each side
    void setTouchAreas(const CCRect& began, const CCRect& tracking);                  // added to the button's box
    void setSign(CCNode* sign) { _sign = sign; }                                      // beside it, or null: a tap on it means the button. Not held
    void setPressZoom(bool on, float scale = 0.9f);
    void setPressBrightness(float brightness);  // of one made with a single frame, while it is pressed
    void setHighlightOnTouch(bool on) { _highlightOnTouch = on; }
    void flipBackground(int axis);  // 1: left and right, else up and down
    // A double click counts as one click, unless it is a key of a keypad or an arrow that turns pages.
    void setCountsEachClick() { _countsEachClick = true; }
    // It costs something, can't be undone, or answers a question: who clicks on where it comes up never presses it.
    void setDecides() { _decides = true; }

    void tap();  // as a finger would, in its middle
    // The one that can be pressed now, of a node and all that is below it; null when there are several. One may be left out of account.
    static ControlButton* findOnly(CCNode* node, const ControlButton* except = nullptr);

    // Deaf, but looks as before. A disabled button stays disabled when it is freed.
    virtual void setInteractionBlocked(bool blocked);
    void setGrey(bool grey);  // looks disabled for a while, whatever it is

    void setEnabled(bool on) override;
    void setHighlighted(bool on) override;
    void setPreferredSize(const CCSize& size) override;
    void setOpacity(GLubyte opacity) override;
    bool ccTouchBegan(CCTouch* touch, CCEvent* event) override;
    void ccTouchMoved(CCTouch* touch, CCEvent* event) override;
    void ccTouchEnded(CCTouch* touch, CCEvent* event) override;

protected:
    int getShownState() const override { return _isGrey ? CCControlStateDisabled : state; }
    using GreyNode = ShaderGrey<CCNodeRGBA>;
    static constexpr const char* kClickSound = "common/ui_button";

    ControlButton() = default;
    bool initWithFrame(const std::string& frame, CCObject* target, CCControlSelector selector, const CCRect& capInsets);

private:
    bool _init(CCScale9Sprite* normal, CCScale9Sprite* highlighted, CCScale9Sprite* disabled, CCObject* target, CCControlSelector selector);
    bool _initColored(int color, CCObject* target, CCControlSelector selector);
    GreyNode* _addGreyNode();
    void _addToContent(CCNode* node, const CCSize& margin = CCSizeZero);
    void _centerContent();
    void _shade(GreyNode* node, bool grey);
    void _shadeContent();
    bool _isTouched(CCTouch* touch, const CCRect& area) const;
    void _dropClickSound();

    RefPtr<GreyNode> _content, _icon;
    CCSize _contentSize, _contentFitRatio{0.8f, 0.8f};
    CCRect _beganArea, _trackingArea;
    CCNode* _sign = nullptr;
    int _color = kButtonGreen;
    float _greyContrast = 1;
    float _pressScale = 0.9f;
    std::string _clickSound = kClickSound;
    bool _clickSoundEnabled = true;
    bool _highlightOnTouch = true;
    bool _countsEachClick = false, _decides = false;
    bool _isGrey = false;
    bool _hasLoadedSheet = false;
};

}  // namespace vorlane
