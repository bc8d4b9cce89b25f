/*
 * Gathers the letters of its child text fields into one quad list per font page and draws them
 * with a shared distance field program. Each visit asks the fields whether they have changed, and
 * a single change lays out all of them again. Pages are made when getGlyphBatch is asked for them.
 * The fields are not visited as nodes of their own here; the batch transforms and draws once for
 * all.
 */
#include "Font/Batch/TextfieldBatchNode.h"

#include "Font/Batch/TTFQuadBatchNode.h"
#include "Font/FontAtlas.h"
#include "Font/FontManager.h"
#include "Font/FontTTF.h"
#include "Font/Textfield.h"
#include "Shader/ShaderPrograms.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/gl/CCGLProgram.h"
#include "cocos2d/gl/CCGLState.h"

namespace vorlane {

TextfieldBatchNode* TextfieldBatchNode::create(int fontId) {
    auto* font = dynamic_cast<FontTTF*>(FontManager::getInstance()->getFont(fontId));
    // The cast also fails for a font that is not a FontTTF, so callers must expect null.
    if (!CCAssert(font, "TextfieldBatchNode: Font not loaded in FontManager")) return nullptr;
    auto* node = autoreleased(new TextfieldBatchNode);
    node->_font = font;
    node->setShaderProgram(getShaderDistanceField());
    return node;
}

TextfieldBatchNode* TextfieldBatchNode::createWithStroke(int fontId, const ccColor3B& color, GLubyte opacity) {
    TextfieldBatchNode* node = create(fontId);
    if (!node) return nullptr;
    node->_hasStroke = true;
    node->_strokeColor = color;
    node->_strokeOpacity = opacity;
    node->setShaderProgram(getShaderDistanceFieldStroke());
    return node;
}

TextfieldBatchNode::~TextfieldBatchNode() {
    // A field held elsewhere can outlive the batch, so its pointer back is cleared while the child
    // list still exists.
    for (Textfield* field : getChildren()->as<Textfield>()) field->setBatchNode(nullptr);
}

void TextfieldBatchNode::addChild(CCNode* child, int z, int tag) {
    auto* field = dynamic_cast<Textfield*>(child);
    if (!CCAssert(field, "TextfieldBatchNode only supports Textfields as children")) return;
    CCNode::addChild(child, z, tag);
    field->setBatchNode(this);
}

TTFQuadBatchNode* TextfieldBatchNode::getGlyphBatch(int page) {
    // Pages are filled in without gaps, since the index is also the texture's number: asking an
    // empty batch for page 2 creates 0, 1 and 2.
    const FontAtlas* atlas = _font->getFontAtlas();
    while (static_cast<int>(_pages.size()) <= page) _pages.push_back(TTFQuadBatchNode::create(atlas->getTexture(static_cast<int>(_pages.size()))));
    return _pages[static_cast<std::size_t>(page)];
}

void TextfieldBatchNode::_rebuild() {
    // The pages mix the quads of all fields, so one field's letters can't be replaced alone;
    // everything starts from nothing.
    _pages.clear();
    for (Textfield* field : getChildren()->as<Textfield>()) field->layOut();
    _isDirty = false;
}

void TextfieldBatchNode::visit() {
    if (!isVisible()) return;
    sortAllChildren();
    // The result is added to the flag, so an earlier setDirty is kept even when no field reports a
    // change.
    for (Textfield* field : getChildren()->as<Textfield>()) _isDirty |= field->isDirty();
    if (_isDirty) _rebuild();
    for (Textfield* field : getChildren()->as<Textfield>()) field->refreshSmoothing();
    ccGLPushMatrix();
    transform();
    draw();
    ccGLPopMatrix();
}

void TextfieldBatchNode::draw() {
    CCGLProgram* program = getShaderProgram();
    if (!program) return;
    // Uniforms go to the program in use, so this precedes them.
    program->use();
    program->setUniformsForBuiltins();
    if (_hasStroke) {
        program->setUniformLocationWith4f(program->getUniformLocationForName("u_strokeColor"), _strokeColor.r / 255.0f, _strokeColor.g / 255.0f,
                                          _strokeColor.b / 255.0f, _strokeOpacity / 255.0f);
    }
    ccGLBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    // Going straight to the atlases bypasses the page nodes' own draw, and with it their program
    // and blend function.
    for (const auto& page : _pages) page->getAtlas()->drawQuads();
}

}  // namespace vorlane
