#pragma once

#include <memory>
#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/base/CCObject.h"

namespace cocos2d {

class CCImage;
class CCImageFile;

enum { kCCPixelFormatRGBA8888 = 0, kCCPixelFormatRGB888 = 1, kCCPixelFormatA8 = 2 };

// A picture on the GPU. May be constructed on a worker and given its filter there; GL is first touched when the main thread
// gives it data. New ones are filtered linearly and clamped; only sides that are powers of two can repeat or have mipmaps.
class CCTexture2D : public CCObject {
public:
    CCTexture2D();
    ~CCTexture2D() override;

    bool initWithImage(CCImage* image);
    // Answers at once, with size and blending as the file has them. The picture is decoded on another thread and shows as soon as the
    // texture cache has finished it; only who draws it into another picture before that waits.
    bool initWithImageFile(const std::string& path);
    bool isLoading() const { return _file != nullptr; }
    bool isDecoded() const;
    bool isDamaged() const { return _isDamaged; }  // known once it has loaded
    void finishLoading();
    // Replaces what was there. A picture that is too large for the GPU goes there halved, and keeps its own size for all who use it.
    bool initWithData(const void* data, int pixelFormat, int pixelsWide, int pixelsHigh, const CCSize& contentSize);

    GLuint getName();  // that of a clear picture while it loads
    int getPixelsWide() const { return _pixelsWide; }
    int getPixelsHigh() const { return _pixelsHigh; }
    CCSize getContentSize() const { return _contentSize; }
    bool hasPremultipliedAlpha() const { return _premultiplied; }
    void setPremultipliedAlpha(bool premultiplied) { _premultiplied = premultiplied; }

    void setTexParameters(GLenum minFilter, GLenum magFilter, GLenum wrapS, GLenum wrapT);
    void setAntiAliasTexParameters();  // linear, clamped
    void setAliasTexParameters();      // nearest, clamped
    void generateMipmap();

private:
    bool _canRepeat() const;
    void _sendParameters();

    std::shared_ptr<CCImageFile> _file;  // while it loads
    GLuint _name = 0;
    int _pixelsWide = 0, _pixelsHigh = 0;
    CCSize _contentSize;
    bool _premultiplied = false, _hasMipmaps = false, _isDamaged = false;
    GLenum _minFilter = GL_LINEAR, _magFilter = GL_LINEAR, _wrapS = GL_CLAMP_TO_EDGE, _wrapT = GL_CLAMP_TO_EDGE;
};

// Mix-in of everything that shows a texture with a blend function.
class CCTextureProtocol {
public:
    virtual ~CCTextureProtocol() = default;
    virtual CCTexture2D* getTexture() const = 0;
    virtual void setTexture(CCTexture2D* texture) = 0;
    virtual ccBlendFunc getBlendFunc() const = 0;
    virtual void setBlendFunc(ccBlendFunc blend) = 0;
};

}  // namespace cocos2d
