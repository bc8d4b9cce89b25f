#pragma once

#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/nodes/CCNode.h"

namespace cocos2d {

// Shows its children only where its stencil draws; everywhere without a stencil. The stencil is no child, but it enters,
// leaves and is cleaned up with the node, and runs actions.
class CCClippingNode : public CCNode {
public:
    static CCClippingNode* create(CCNode* stencil = nullptr);
    ~CCClippingNode() override;

    void setStencil(CCNode* stencil);
    CCNode* getStencil() const { return _stencil; }
    // 1: the stencil's whole geometry counts. Below 1: only its texels with more alpha than that.
    void setAlphaThreshold(float threshold) { _alphaThreshold = threshold; }
    void setInverted(bool inverted) { _inverted = inverted; }
    bool isInverted() const { return _inverted; }

    void onEnter() override;
    void onExit() override;
    void cleanup() override;
    void visit() override;

private:
    void _drawStencil(const ccStencilState& state, float threshold);

    RefPtr<CCNode> _stencil;
    float _alphaThreshold = 1;
    bool _inverted = false;
};

}  // namespace cocos2d
