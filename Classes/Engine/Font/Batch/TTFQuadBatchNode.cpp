/*
 * Sets up a node for one texture of letters and draws the quads of its atlas with the node's own
 * program and blend function.
 */
#include "Font/Batch/TTFQuadBatchNode.h"

#include "cocos2d/base/CCLog.h"
#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/gl/CCShaderCache.h"

namespace vorlane {

TTFQuadBatchNode* TTFQuadBatchNode::create(CCTexture2D* texture) {
    auto* node = autoreleased(new TTFQuadBatchNode);
    node->_atlas = TTFTextureAtlas::create(texture);
    // Premultiplied colours already contain their alpha; multiplying by it again would darken soft
    // edges.
    if (texture->hasPremultipliedAlpha()) node->_blend = {GL_ONE, GL_ONE_MINUS_SRC_ALPHA};
    node->setAnchorPoint({0, 1});
    node->setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor));
    return node;
}

void TTFQuadBatchNode::draw() {
    CCGLProgram* program = getShaderProgram();
    // An empty atlas returns before any GL state is touched.
    if (_atlas->getTotalQuads() == 0 || !CCAssert(program, "No shader program set for this node")) return;
    program->use();
    program->setUniformsForBuiltins();
    ccGLBlendFunc(_blend.src, _blend.dst);
    _atlas->drawQuads();
}

}  // namespace vorlane
