#pragma once

#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/textures/CCTexture2D.h"
#include "vorlane.h"

namespace vorlane {

// One corner of a letter, laid out as the GPU reads it.
struct TextVertex {
    float x = 0, y = 0, z = 0;
    ccColor4B color;
    float u = 0, v = 0;
    float smoothing = 0, strokeWidth = 0, strokeX = 0, strokeY = 0;
};

struct TextQuad {
    TextVertex tl, bl, tr, br;
};

// The letters of one page of a font's atlas, drawn with one call. Uploads them only when one has changed.
class TTFTextureAtlas : public CCObject {
public:
    static TTFTextureAtlas* create(CCTexture2D* texture);
    ~TTFTextureAtlas() override;

    int getTotalQuads() const { return static_cast<int>(_quads.size()); }
    CCTexture2D* getTexture() const { return _texture; }
    void setTexture(CCTexture2D* texture) { _texture = texture; }

    int addQuad(const TextQuad& quad);  // its index
    TextQuad& editQuad(int index);
    void removeAllQuads();

    // With the program and the blend function that are set.
    void drawQuads();

private:
    void _setUp();
    void _upload();

    RefPtr<CCTexture2D> _texture;
    std::vector<TextQuad> _quads;
    std::size_t _indexedQuads = 0;
    GLuint _vertexArray = 0, _vertexBuffer = 0, _indexBuffer = 0;
    bool _isDirty = false;
};

}  // namespace vorlane
