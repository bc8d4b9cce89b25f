/*
 * Adds opacity and colour to a node class and lets them cascade down the tree. Both are kept
 * twice, as set and as shown; the shown one is the set one multiplied with what the parent hands
 * down. Setters and a change of parent ask the parent and recompute. If the shown value changes,
 * the node is told through onDisplayedColorChanged and, where it cascades, passes the value to its
 * children, which do the same.
 */
#pragma once

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCWalk.h"
#include "cocos2d/nodes/CCNode.h"

namespace cocos2d {

// Opacity and colour. A cascade passes from one of these to the next: a plain node in between stops it.
class CCRGBAProtocol {
public:
    virtual ~CCRGBAProtocol() = default;
    virtual void setOpacity(GLubyte opacity) = 0;
    virtual GLubyte getOpacity() const = 0;
    virtual GLubyte getDisplayedOpacity() const = 0;
    virtual void setColor(const ccColor3B& color) = 0;
    virtual ccColor3B getColor() const = 0;
    virtual ccColor3B getDisplayedColor() const = 0;
    virtual void setCascadeOpacityEnabled(bool on) = 0;
    virtual bool isCascadeOpacityEnabled() const = 0;
    virtual void setCascadeColorEnabled(bool on) = 0;
    virtual bool isCascadeColorEnabled() const = 0;
    virtual GLubyte getOpacityForChildren() const = 0;  // what theirs is multiplied with
    // Called by the parent, with what it shows itself.
    virtual void updateDisplayedOpacity(GLubyte parentOpacity) = 0;
    virtual void updateDisplayedColor(const ccColor3B& parentColor) = 0;
};

// The one implementation of opacity and colour, put on top of any node class.
template <class Base>
class CCColoredNode : public Base, public CCRGBAProtocol {
public:
    void setOpacity(GLubyte opacity) override {
        _opacity = opacity;
        updateDisplayedOpacity(getParentOpacity());
    }
    GLubyte getOpacity() const override { return _opacity; }
    GLubyte getDisplayedOpacity() const override { return _displayedOpacity; }
    void setColor(const ccColor3B& color) override {
        _color = color;
        updateDisplayedColor(_parentColor());
    }
    ccColor3B getColor() const override { return _color; }
    ccColor3B getDisplayedColor() const override { return _displayedColor; }

    void setCascadeOpacityEnabled(bool on) override {
        _cascadesOpacity = on;
        // Needs the new flag in place: children get the shown opacity when on, and 255 when off,
        // which gives them back their own.
        _passOpacityOn(getOpacityForChildren());
    }
    bool isCascadeOpacityEnabled() const override { return _cascadesOpacity; }
    void setCascadeColorEnabled(bool on) override {
        _cascadesColor = on;
        // White multiplies to no change, so turning the cascade off gives the children back their
        // own colours.
        _passColorOn(on ? _displayedColor : ccWHITE);
    }
    bool isCascadeColorEnabled() const override { return _cascadesColor; }
    GLubyte getOpacityForChildren() const override { return _cascadesOpacity ? _displayedOpacity : 255; }

    void updateDisplayedOpacity(GLubyte parentOpacity) override {
        // Computed as int, so nothing overflows: 128 under 128 is 16384 / 255 = 64, and 255 from
        // the parent leaves the value as it is.
        const auto opacity = static_cast<GLubyte>(_opacity * parentOpacity / 255);
        // Children have had this value already, so an unchanged one ends the cascade here.
        if (opacity == _displayedOpacity) return;
        _displayedOpacity = opacity;
        // Comes after storing, so that an override reads the new value; opacity and colour share
        // this call.
        onDisplayedColorChanged();
        if (_cascadesOpacity) _passOpacityOn(_displayedOpacity);
    }
    void updateDisplayedColor(const ccColor3B& parentColor) override {
        const auto share = [](GLubyte own, GLubyte parent) { return static_cast<GLubyte>(own * parent / 255); };
        const ccColor3B color{share(_color.r, parentColor.r), share(_color.g, parentColor.g), share(_color.b, parentColor.b)};
        if (color == _displayedColor) return;
        _displayedColor = color;
        onDisplayedColorChanged();
        if (_cascadesColor) _passColorOn(_displayedColor);
    }

protected:
    // For nodes that keep vertices in the shown colour.
    virtual void onDisplayedColorChanged() {}

    void onParentChanged() override {
        // Without a parent the factors are 255 and white, so a node taken out shows its own values
        // again.
        updateDisplayedOpacity(getParentOpacity());
        updateDisplayedColor(_parentColor());
    }
    GLubyte getParentOpacity() const {
        // Null for a missing parent as well as for one without colour; both count as 255.
        const auto* parent = dynamic_cast<CCRGBAProtocol*>(this->getParent());
        return parent ? parent->getOpacityForChildren() : 255;
    }

private:
    ccColor3B _parentColor() const {
        auto* parent = dynamic_cast<CCRGBAProtocol*>(this->getParent());
        return parent && parent->isCascadeColorEnabled() ? parent->getDisplayedColor() : ccWHITE;
    }
    void _passOpacityOn(GLubyte opacity) {
        // Spares leaves the empty array that getChildren would make.
        if (this->getChildrenCount() == 0) return;
        for (CCNode* child : CCWalk<CCNode>(*this->getChildren())) {
            auto* colored = dynamic_cast<CCRGBAProtocol*>(child);
            // An earlier child's onDisplayedColorChanged may have moved this one, which then
            // follows its new parent.
            if (colored && child->getParent() == this) colored->updateDisplayedOpacity(opacity);
        }
    }
    void _passColorOn(const ccColor3B& color) {
        if (this->getChildrenCount() == 0) return;
        for (CCNode* child : CCWalk<CCNode>(*this->getChildren())) {
            auto* colored = dynamic_cast<CCRGBAProtocol*>(child);
            if (colored && child->getParent() == this) colored->updateDisplayedColor(color);
        }
    }

    // The set and shown values start equal, which is right for a node without a parent, so
    // construction needs no update.
    GLubyte _opacity = 255, _displayedOpacity = 255;
    ccColor3B _color = ccWHITE, _displayedColor = ccWHITE;
    bool _cascadesOpacity = false, _cascadesColor = false;
};

// A node with opacity and colour: the base of most widgets.
class CCNodeRGBA : public CCColoredNode<CCNode> {
public:
    static CCNodeRGBA* create();
};

}  // namespace cocos2d
