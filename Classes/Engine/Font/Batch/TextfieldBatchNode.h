#pragma once

#include <vector>

#include "Font/TextStyle.h"
#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

class FontTTF;
class Textfield;
class TTFQuadBatchNode;

// Draws many text fields of one font, which are its children, with one call for each page of the font. All have its outline. Where a
// field stands counts when it is next laid out.
class TextfieldBatchNode : public CCNode {
public:
    static TextfieldBatchNode* create(int fontId);
    static TextfieldBatchNode* createWithStroke(int fontId, const ccColor3B& color, GLubyte opacity);
    ~TextfieldBatchNode() override;

    using CCNode::addChild;
    void addChild(CCNode* child, int z, int tag) override;  // text fields only
    void visit() override;
    void draw() override;

    void setDirty() { _isDirty = true; }
    TTFQuadBatchNode* getGlyphBatch(int page);

private:
    void _rebuild();

    RefPtr<FontTTF> _font;
    std::vector<RefPtr<TTFQuadBatchNode>> _pages;
    bool _hasStroke = false;
    ccColor3B _strokeColor;
    GLubyte _strokeOpacity = 255;
    bool _isDirty = true;
};

}  // namespace vorlane
