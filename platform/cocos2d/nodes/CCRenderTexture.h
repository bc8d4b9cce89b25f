#pragma once

#include <functional>

#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/nodes/CCNode.h"
#include "cocos2d/textures/CCTexture2D.h"

#ifndef GL_DEPTH24_STENCIL8_OES
#define GL_DEPTH24_STENCIL8_OES 0x88F0
#endif

namespace cocos2d {

class CCImage;
class CCSprite;

// A texture that nodes can be drawn into: between begin and end, visit() of any node lands in it, (0, 0) being its lower
// left corner. Its rows lie bottom up; getSprite() is turned already. It nests, also inside another node's draw.
class CCRenderTexture : public CCNode {
public:
    static CCRenderTexture* create(int width, int height, int pixelFormat = kCCPixelFormatRGBA8888,
                                   GLenum depthStencil = GL_DEPTH24_STENCIL8_OES);  // made when something clips; 0: never
    CCRenderTexture();
    ~CCRenderTexture() override;
    virtual bool initWithSize(int width, int height, int pixelFormat, GLenum depthStencil);

    void begin();
    void beginWithClear(float r, float g, float b, float a);
    void end();
    void clear(float r, float g, float b, float a);
    void setDrawnAnew(bool drawnAnew) { _isDrawnAnew = drawnAnew; }  // for each frame: what cuts the screen off cuts it off, too

    CCSprite* getSprite() const { return _sprite; }
    virtual void setSprite(CCSprite* sprite);
    CCImage* newCCImage(bool topRowFirst = true);                               // belongs to the caller
    void readPixels(int x, int y, int width, int height, unsigned char* rgba);  // rows from the bottom

    void visit() override;  // the sprite, then draw()

private:
    bool _makeFramebuffer();
    void _makeStencil();
    // Makes a call between begin and end, whether they run already or not.
    template <class Call>
    void _inside(const Call& call);

    // What was drawn into before begin, and how.
    struct Outside {
        GLint framebuffer = 0, viewport[4] = {};
        GLboolean scissors = GL_FALSE;
        ccStencilState stencil;
        CCSize projection;
        std::function<void()> stencilMaker;
    };

    RefPtr<CCTexture2D> _texture;
    RefPtr<CCSprite> _sprite;
    GLuint _framebuffer = 0, _depthStencil = 0;
    GLenum _depthStencilFormat = 0;
    Outside _outside;
    bool _isOpen = false;  // between begin and end
    bool _isDrawnAnew = false;
};

}  // namespace cocos2d
