#pragma once

#include "cocos2d/base/CCGeometry.h"

// What sprites, nine-slices, gauges and particles have in common: they are made of quads that show a texture.
namespace cocos2d {

class CCGLProgram;
class CCTexture2D;

// Lays an upright picture over the quad. rect and rotated: as in CCSpriteFrame.
void ccSetQuadPicture(ccSpriteQuad& quad, const CCTexture2D& texture, const CCRect& rect, bool rotated);
void ccSetQuadPlace(ccSpriteQuad& quad, const CCRect& place);
void ccSetQuadColor(ccSpriteQuad& quad, const ccColor4B& color);
// The colour that a texture is multiplied with: opacity scales all of it where the texture's colours are scaled by alpha.
ccColor4B ccGetVertexColor(const ccColor3B& color, GLubyte opacity, const CCTexture2D* texture);
// The part of a quad that covers these shares of its width and height, counted from its bottom left corner.
ccSpriteQuad ccGetPartOfQuad(const ccSpriteQuad& quad, const CCRect& shares);

// (GL_ONE, GL_ONE_MINUS_SRC_ALPHA) for premultiplied textures, else (GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA).
ccBlendFunc ccGetBlendFuncOf(const CCTexture2D* texture);

// Draws quads under the matrix on the stack; nothing without a program or a texture.
void ccDrawQuads(const ccSpriteQuad* quads, int count, CCGLProgram* program, CCTexture2D* texture, const ccBlendFunc& blend);

}  // namespace cocos2d
