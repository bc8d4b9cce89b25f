#pragma once

#include <string>
#include <vector>

#include "Font/TextStyle.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

// The parts that composed popups are made of. Each builds its content when it is made, and is placed by its centre.
namespace vorlane {

class ComposedPopup;
class ControlButton;
class PopupTitle;
class Textfield;

class ComposedPopupElement : public CCNode {
public:
    virtual int getBottomY() const;  // where the next part may begin
    virtual int getTopY() const;
    int getTopSpacing() const { return _previous ? _marginTop : _marginTop + 30; }
    int getHeight() const;
    const CCSize& getSize() const { return _size; }
    int getMarginTop() const { return _marginTop; }
    ComposedPopupElement* getPrevious() const { return _previous; }

    void setSize(const CCSize& size) { _size = size; }
    void setMargins(int bottom, int top);
    void setPrevious(ComposedPopupElement* previous) { _previous = previous; }
    void setPopup(ComposedPopup* popup) { _popup = popup; }

protected:
    ComposedPopup* getPopup() const { return _popup; }

private:
    CCSize _size;
    int _marginBottom = 20, _marginTop = 0;
    ComposedPopupElement* _previous = nullptr;
    ComposedPopup* _popup = nullptr;
};

class ComposedPopupTitle : public ComposedPopupElement {
public:
    explicit ComposedPopupTitle(const std::string& text);
    void fitToWidth(const CCSize& maximum);  // makes a title smaller that is larger than this
    PopupTitle* getRibbon() const { return _title; }

private:
    PopupTitle* _title;
};

class ComposedPopupSubtitle : public ComposedPopupElement {
public:
    ComposedPopupSubtitle(const std::string& text, int maxWidth, float scale);
};

// A picture in a frame. What lies outside may stand over its edges.
class ComposedPopupIllustration : public ComposedPopupElement {
public:
    ComposedPopupIllustration(int width, int height, int style, int innerMargin, bool cityThemed);

    void setPicture(CCNode* picture, bool fit);       // instead of the plain background
    void setPicture(const std::string& frame);        // fills it
    void setFrame(const std::string& frame);          // instead of that of the popup's style
    CCNode* getFront() const { return _foreground; }  // for parts before the picture; its origin is the middle
    void addNode(CCNode* node, const CCPoint& position, int z, bool onBackground);
    void addNodeAtSide(CCNode* node, int side);  // 0 left, 1 right, 2 top, 3 bottom

private:
    const int _width, _height;
    CCNode *_frame, *_background, *_foreground, *_outside;
};

// The text of a popup, with highlighted ranges and an icon where its indent is.
class ComposedPopupDescription : public ComposedPopupElement {
public:
    ComposedPopupDescription(const std::string& text, int width, int indent, const TextStroke& stroke, int maxLines);

    void setIcon(const std::string& frame, float scale = 1);  // where the text leaves room
    void setText(const std::string& text);
    void setTextColor(const std::string& substring, const ccColor3B& color);
    void setMarkedColor(const ccColor3B& color);  // of what the text marks first

private:
    const int _width, _indent, _maxLines;
    const TextStroke _stroke;
    int _iconIndex = -1;       // the character where the text leaves room
    std::vector<int> _ranges;  // first and last character of each part that is marked
    Textfield* _text = nullptr;
};

class ComposedPopupHint : public ComposedPopupElement {
public:
    ComposedPopupHint(const std::string& text, int width, int style);
    void setIcon(const std::string& frame);  // at its left; both stand in the middle
    int getBottomY() const override;

private:
    Textfield* _text;
};

// One or two buttons beside each other. Layout 1 puts the second one on the left.
class ComposedPopupButton : public ComposedPopupElement {
public:
    ComposedPopupButton(ControlButton* button, int layout);  // null: the default button

    ControlButton* createDefaultButton();  // "Continue", which tells the popup
    void setButton(ControlButton* button, int layout);
    void removeButton();
    void setSecondButton(ControlButton* button, int layout);
    void removeSecondButton();
    void setWaiting(bool waiting);  // a sign turns in place of the buttons; the popup can still be closed
    ControlButton* getButton() const { return _first; }

private:
    void _onClicked(CCObject* sender, unsigned event);
    void _replace(ControlButton*& place, ControlButton* button, int layout);
    void _layOut();

    int _layout;
    CCNode *_row, *_spinner = nullptr;
    ControlButton *_first = nullptr, *_second = nullptr;
};

}  // namespace vorlane
