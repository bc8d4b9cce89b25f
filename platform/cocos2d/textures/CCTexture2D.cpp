/*
 * Brings pictures to GL, from memory or from a file, and keeps the filter and wrap settings that
 * go with them. A texture made from a file starts with the size from the file's head and holds
 * _file; finishLoading lets go of _file and passes the decoded picture through initWithImage to
 * initWithData, which does the upload. getName forces that step unless the window is being drawn,
 * when a shared clear texture answers. Settings rest in fields until there is a GL name, so they
 * may be chosen before the pixels come.
 */
#include "cocos2d/textures/CCTexture2D.h"

#include <algorithm>
#include <vector>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/textures/CCImageFile.h"

namespace cocos2d {

namespace {

// The kCCPixelFormat values are the indexes, so enum and table have to change together:
// kCCPixelFormatA8 is 2 and finds GL_ALPHA with one byte a pixel.
constexpr struct {
    GLenum name;
    int channels;
} kLayouts[] = {{GL_RGBA, 4}, {GL_RGB, 3}, {GL_ALPHA, 1}};  // by pixel format

// A power of two shares no bit with the number below it: 64 & 63 is 0, but 96 & 95 is 64. Zero
// passes as well.
bool isPowerOfTwo(int side) { return (side & (side - 1)) == 0; }

// The filter that does without smaller copies of the picture.
GLenum withoutMipmaps(GLenum filter) {
    // GL treats a texture as incomplete when its filter asks for mipmaps that it lacks, and does
    // not show its picture.
    switch (filter) {
        case GL_NEAREST_MIPMAP_NEAREST:
        case GL_NEAREST_MIPMAP_LINEAR: return GL_NEAREST;
        case GL_LINEAR_MIPMAP_NEAREST:
        case GL_LINEAR_MIPMAP_LINEAR: return GL_LINEAR;
        default: return filter;
    }
}

// Needs a current GL context. Should GL write nothing, 1 remains, and halving still comes to an
// end.
int getLargestSide() {
    GLint largest = 1;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
    return largest;
}

struct Pixels {
    int width, height;
    std::vector<unsigned char> data;
};

// Each pixel is the mean of four; an odd side counts its last ones twice.
Pixels halve(const unsigned char* data, int channels, int width, int height) {
    // Rounded up, so that no column or row is lost and a side never falls below 1: 5 x 1 becomes 3
    // x 1.
    Pixels half{(width + 1) / 2, (height + 1) / 2, {}};
    half.data.reserve(static_cast<std::size_t>(half.width) * half.height * channels);
    for (int y = 0; y < height; y += 2) {
        const unsigned char* upper = data + static_cast<std::size_t>(y) * width * channels;
        const unsigned char* lower = y + 1 < height ? upper + static_cast<std::size_t>(width) * channels : upper;
        for (int x = 0; x < width; x += 2) {
            const int left = x * channels, right = std::min(x + 1, width - 1) * channels;
            for (int c = 0; c < channels; ++c) {
                // The sum is an int and cannot overflow a byte; the 2 rounds to the nearest: 10,
                // 10, 11 and 11 give 44 / 4 = 11.
                half.data.push_back(static_cast<unsigned char>((upper[left + c] + upper[right + c] + lower[left + c] + lower[right + c] + 2) / 4));
            }
        }
    }
    return half;
}

constexpr ccColor4B kClear{0, 0, 0, 0};

GLuint getClearName() {
    static auto* const clear = new CCTexture2D;
    // Name 0 is no texture, so the first call sends the pixel, and a later one sends it again if
    // GL no longer knows the name. This texture has no _file, so its getName does not lead back
    // here.
    if (!glIsTexture(clear->getName())) clear->initWithData(&kClear, kCCPixelFormatRGBA8888, 1, 1, CCSize(1, 1));
    return clear->getName();
}

bool drawsOnWindow() {
    // 0 is the window's own framebuffer. What is drawn into another one may be kept, and a clear
    // picture would then stay in it.
    GLint framebuffer = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &framebuffer);
    return framebuffer == 0;
}

}  // namespace

CCTexture2D::CCTexture2D() = default;

CCTexture2D::~CCTexture2D() {
    // One that goes before its picture came has no name, and GL is not called.
    if (_name) ccGLDeleteTexture(_name);
}

bool CCTexture2D::initWithImage(CCImage* image) {
    if (!CCAssert(image, "A texture needs an image")) return false;
    const CCSize size(static_cast<float>(image->getWidth()), static_cast<float>(image->getHeight()));
    const int pixelFormat = image->hasAlpha() ? kCCPixelFormatRGBA8888 : kCCPixelFormatRGB888;
    _premultiplied = image->isPremultipliedAlpha();
    return initWithData(image->getData(), pixelFormat, image->getWidth(), image->getHeight(), size);
}

bool CCTexture2D::initWithImageFile(const std::string& path) {
    _file = CCImageFile::open(path);
    if (!_file) return false;
    const CCBitmap& head = _file->getHead();
    _pixelsWide = head.width;
    _pixelsHigh = head.height;
    _contentSize = CCSize(static_cast<float>(head.width), static_cast<float>(head.height));
    _premultiplied = head.premultiplied;
    return true;
}

// Without a file there is nothing to wait for, so that counts as decoded, too.
bool CCTexture2D::isDecoded() const { return !_file || _file->isDecoded(); }

// A damaged file shows nothing.
void CCTexture2D::finishLoading() {
    // _file has to be empty before the upload: generateMipmap returns early while it is set, and
    // mipmaps asked for during loading would not be made. The local pointer keeps the file until
    // the upload is over, and a second call finds nothing to do.
    const std::shared_ptr<CCImageFile> file = std::exchange(_file, nullptr);
    if (!file) return;
    CCImage* image = file->getImage();
    _isDamaged = image->getWidth() == 0;
    // For a damaged file the content size stays as the head gave it, while the sides in pixels
    // become 1.
    if (!_isDamaged) initWithImage(image);
    else initWithData(&kClear, kCCPixelFormatRGBA8888, 1, 1, _contentSize);
}

GLuint CCTexture2D::getName() {
    // This name belongs to the shared clear texture and changes once the picture is there, so ask
    // for it at each drawing and do not keep it.
    if (_file && drawsOnWindow()) return getClearName();
    finishLoading();
    return _name;
}

bool CCTexture2D::initWithData(const void* data, int pixelFormat, int pixelsWide, int pixelsHigh, const CCSize& contentSize) {
    const auto& layout = kLayouts[pixelFormat];
    const int largest = getLargestSide();
    Pixels sent{pixelsWide, pixelsHigh, {}};
    // With a limit of 4096, 10000 x 3000 goes by 5000 x 1500 to 2500 x 750. Without data there is
    // nothing to halve, and a side that is too large fails below.
    while (data && std::max(sent.width, sent.height) > largest) {
        // From the second round on, data points into sent itself; halve has finished reading
        // before the assignment frees the old bytes, and data must then be set anew.
        sent = halve(static_cast<const unsigned char*>(data), layout.channels, sent.width, sent.height);
        data = sent.data.data();
    }
    // Leaves before anything is changed, so an earlier picture and its size stay.
    if (std::min(sent.width, sent.height) <= 0 || std::max(sent.width, sent.height) > largest) {
        CCLog("Cocos2d: no texture can be %d x %d pixels", pixelsWide, pixelsHigh);
        return false;
    }
    // The size before halving is kept. _canRepeat may judge by it, as half a power of two is one
    // again.
    _pixelsWide = pixelsWide;
    _pixelsHigh = pixelsHigh;
    _contentSize = contentSize;
    if (!_name) glGenTextures(1, &_name);
    ccGLBindTexture2D(_name);
    // Rows lie close together: five RGB pixels are 15 bytes, and GL's default alignment of 4 would
    // read 16.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(layout.name), sent.width, sent.height, 0, layout.name, GL_UNSIGNED_BYTE, data);
    // The upload replaces only the largest level, so the smaller ones are made again, or given up
    // if the new sides do not allow them. Both branches end in _sendParameters.
    if (_hasMipmaps) {
        generateMipmap();
    } else {
        _sendParameters();
    }
    CC_CHECK_GL_ERROR();
    return true;
}

void CCTexture2D::setTexParameters(GLenum minFilter, GLenum magFilter, GLenum wrapS, GLenum wrapT) {
    _minFilter = minFilter;
    _magFilter = magFilter;
    _wrapS = wrapS;
    _wrapT = wrapT;
    if (_name) _sendParameters();
}

void CCTexture2D::setAntiAliasTexParameters() { setTexParameters(GL_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE, GL_CLAMP_TO_EDGE); }

void CCTexture2D::setAliasTexParameters() { setTexParameters(GL_NEAREST, GL_NEAREST, GL_CLAMP_TO_EDGE, GL_CLAMP_TO_EDGE); }

void CCTexture2D::generateMipmap() {
    if (!_name && !_file) return;
    // While a file loads, the head's size decides and the flag keeps the wish; initWithData comes
    // back here with the pixels.
    _hasMipmaps = _canRepeat();
    if (_file) return;  // made when the picture is there
    if (_hasMipmaps) {
        ccGLBindTexture2D(_name);
        glGenerateMipmap(GL_TEXTURE_2D);
    } else {
        CCLog("Cocos2d: a texture of %d x %d pixels gets no mipmaps: only powers of two have them", _pixelsWide, _pixelsHigh);
    }
    // The filter that is sent depends on _hasMipmaps, which may just have changed.
    _sendParameters();
}

bool CCTexture2D::_canRepeat() const { return isPowerOfTwo(_pixelsWide) && isPowerOfTwo(_pixelsHigh); }

void CCTexture2D::_sendParameters() {
    // One repeating direction is enough to clamp both. The fields are overwritten, so a later
    // picture stays clamped until setTexParameters is called again.
    const bool repeats = _wrapS != GL_CLAMP_TO_EDGE || _wrapT != GL_CLAMP_TO_EDGE;
    if (repeats && !_canRepeat()) {
        CCLog("Cocos2d: a texture of %d x %d pixels is clamped: only powers of two repeat", _pixelsWide, _pixelsHigh);
        _wrapS = _wrapT = GL_CLAMP_TO_EDGE;
    }
    ccGLBindTexture2D(_name);
    // _minFilter itself keeps the mipmap filter, which comes into use once there are mipmaps.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, static_cast<GLint>(_hasMipmaps ? _minFilter : withoutMipmaps(_minFilter)));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, static_cast<GLint>(_magFilter));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, static_cast<GLint>(_wrapS));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, static_cast<GLint>(_wrapT));
}

}  // namespace cocos2d
