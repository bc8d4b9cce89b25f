/*
 * Clips a subtree with the stencil buffer: the visit draws the stencil node into a free bit, draws
 * the children with a test on that bit, then draws the stencil again to set the bit back to 0. A
 * clipping node inside another takes the next bit and keeps the outer tests. The stencil is tied
 * to the node by its parent pointer alone, so entering, leaving and cleaning up are passed on to
 * it here.
 */
#include "cocos2d/nodes/CCClippingNode.h"

#include <vector>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/gl/CCShaderCache.h"

namespace cocos2d {

namespace {

constexpr GLuint kAllBits = 0xff;
constexpr float kWholeGeometry = 1;  // a threshold

// The lowest bit above those in use; 0 when eight clipping nodes lie inside each other already.
GLuint nextBit(const ccStencilState& state) {
    // With the masks at 3 the bit goes 1, 2, 4 and stops; with 0xff it reaches 256, which the mask
    // below turns into 0.
    GLuint bit = 1;
    while (bit <= (state.testMask | state.writeMask)) bit <<= 1;
    return bit & kAllBits;
}

// Lets the textured nodes of a stencil draw with the alpha test for as long as the variable lives.
class AlphaTest {
public:
    AlphaTest(CCNode* stencil, float threshold) : _first(changes().size()) {
        CCShaderCache* cache = CCShaderCache::sharedShaderCache();
        CCGLProgram* program = cache->programForKey(kCCShader_AlphaTest);
        program->setUniformLocationWith1f(program->getUniformLocationForName("u_threshold"), threshold);
        _change(stencil, program, cache->programForKey(kCCShader_PositionColor));
    }
    ~AlphaTest() {
        // Entries below _first belong to an outer AlphaTest that is still alive and must stay.
        for (; changes().size() > _first; changes().pop_back()) changes().back().node->setShaderProgram(changes().back().program);
    }
    // A copy that died first would give the nodes their programs back while the other still needs
    // the test.
    AlphaTest(const AlphaTest&) = delete;
    AlphaTest& operator=(const AlphaTest&) = delete;

private:
    struct Change {
        RefPtr<CCNode> node;
        RefPtr<CCGLProgram> program;
    };
    // Shared by stencils inside stencils, and kept, so that frames allocate nothing.
    static std::vector<Change>& changes() {
        static std::vector<Change> all;
        return all;
    }

    void _change(CCNode* node, CCGLProgram* program, const CCGLProgram* untextured) {
        CCGLProgram* old = node->getShaderProgram();
        // Nodes that draw plain colour have no texture whose alpha could be tested, so they keep
        // their program.
        if (old && old != untextured) {
            changes().push_back({node, old});
            node->setShaderProgram(program);
        }
        for (int i = 0; i < node->getChildrenCount(); ++i) {
            _change(static_cast<CCNode*>(node->getChildren()->objectAtIndex(i)), program, untextured);
        }
    }

    std::size_t _first;
};

}  // namespace

CCClippingNode* CCClippingNode::create(CCNode* stencil) {
    auto* node = autoreleased(new CCClippingNode);
    if (!node->init()) return nullptr;
    node->setStencil(stencil);
    return node;
}

// Others may hold the stencil longer than this node lives; its parent pointer must not outlast the
// node.
CCClippingNode::~CCClippingNode() { setStencil(nullptr); }

void CCClippingNode::setStencil(CCNode* stencil) {
    if (_stencil == stencil) return;
    if (_stencil) {
        if (_stencil->isRunning()) _stencil->onExit();
        _stencil->_parent = nullptr;
    }
    _stencil = stencil;
    if (!stencil) return;
    // The stencil is held by _stencil already, so leaving its old parent can't destroy it. Without
    // clean-up its actions go on here.
    if (!CCAssert(!stencil->getParent(), "The stencil has a parent already and leaves it")) stencil->removeFromParentAndCleanup(false);
    stencil->_parent = this;
    if (isRunning()) stencil->onEnter();
}

void CCClippingNode::onEnter() {
    CCNode::onEnter();
    if (_stencil) _stencil->onEnter();
}

void CCClippingNode::onExit() {
    if (_stencil) _stencil->onExit();
    CCNode::onExit();
}

void CCClippingNode::cleanup() {
    if (_stencil) _stencil->cleanup();
    CCNode::cleanup();
}

// The stencil's bit is 0 everywhere before and after: drawing the stencil again clears the pixels that it may have set.
void CCClippingNode::visit() {
    // Asked here as well as in CCNode::visit, since the stencil would otherwise be drawn for a
    // hidden node.
    if (!isVisible()) return;
    const ccStencilState outside = ccGLGetStencil();
    const GLuint bit = nextBit(outside);
    if (!bit) CCAssert(false, "No more than eight clipping nodes can lie inside each other");
    if (!_stencil || !bit) return CCNode::visit();

    ccStencilState writing = outside;
    // The outer test stays in this state, so the stencil is itself clipped by the nodes around.
    writing.writeMask = writing.writeBits = bit;
    _drawStencil(writing, _alphaThreshold);

    ccStencilState inside = outside;
    inside.testMask |= bit;
    // With 1 tested outside and bit 2, both mask and bits become 3. Inverted, the bits stay 1, so
    // bit 2 must be 0 to pass.
    if (!_inverted) inside.testBits |= bit;
    ccGLSetStencil(inside);
    CCNode::visit();

    ccStencilState clearing;
    clearing.writeMask = bit;
    // Drawn without the alpha test, the geometry covers at least the pixels that passed it before.
    _drawStencil(clearing, kWholeGeometry);
    ccGLSetStencil(outside);
}

void CCClippingNode::_drawStencil(const ccStencilState& state, float threshold) {
    ccGLSetStencil(state);
    ccGLPushMatrix();
    // The stencil lies in this node's space, and the base visit sets up the matrix for the
    // children alone.
    transform();
    if (threshold < kWholeGeometry) {
        const AlphaTest alphaTest(_stencil, threshold);
        _stencil->visit();
    } else {
        _stencil->visit();
    }
    ccGLPopMatrix();
}

}  // namespace cocos2d
