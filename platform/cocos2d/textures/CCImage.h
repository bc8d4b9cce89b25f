#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/base/CCObject.h"

namespace cocos2d {

constexpr int kMaxImageSide = 8192;

// What a picture consists of.
struct CCBitmap {
    int width = 0, height = 0;
    bool hasAlpha = false, premultiplied = false;
    std::vector<unsigned char> data;  // rows from the top, without padding; 4 bytes a pixel with alpha, else 3
};

// A picture in memory, decoded from any format that the game ships or downloads. May be decoded on any thread. Whatever cannot
// be decoded leaves it empty, with a log line.
class CCImage : public CCObject {
public:
    enum Format { kFmtJpg = 0, kFmtPng = 1, kFmtTiff = 2, kFmtWebp = 3, kFmtRawData = 4, kFmtUnKnown = 5 };

    bool initWithImageFile(const std::string& path, int format = kFmtUnKnown);
    // Width, height and bits count for raw data only. A named format is not checked against the data.
    bool initWithImageData(const void* data, int length, int format = kFmtUnKnown, int width = 0, int height = 0, int bits = 8);
    // Breaks lines at the width unless that is 0. Alignment: low digit 1 left, 2 right, 3 centre; high digit 1 top, 2 bottom,
    // 3 centre. The shadow's offset is y up.
    bool initWithStringShadowStroke(const std::string& text, int width, int height, int alignment, const std::string& fontFile, int size,
                                    const ccColor3B& color, bool shadow = false, const CCSize& shadowOffset = CCSizeZero, float shadowOpacity = 0,
                                    float shadowBlur = 0, bool stroke = false, const ccColor3B& strokeColor = ccBLACK, float strokeWidth = 0);
    // What the start of a file says of its picture. False when that is too little; some formats say nothing there.
    static bool readHead(const void* data, std::size_t length, CCBitmap& head);
    bool saveToFile(const std::string& path, bool toRGB = false) const;  // PNG when the path has ".png", else JPEG

    int getWidth() const { return _bitmap.width; }
    int getHeight() const { return _bitmap.height; }
    int getBitsPerComponent() const { return _bits; }
    const unsigned char* getData() const { return _bitmap.data.data(); }
    int getDataLen() const { return static_cast<int>(_bitmap.data.size()); }
    bool hasAlpha() const { return _bitmap.hasAlpha; }  // 4 bytes a pixel, else 3
    bool isPremultipliedAlpha() const { return _bitmap.premultiplied; }
    // For raw data, which counts as not premultiplied. Files keep colours as they are without alpha.
    void setPremultipliedAlpha(bool premultiplied) { _bitmap.premultiplied = premultiplied; }

private:
    CCBitmap _bitmap;
    int _bits = 8;
};

}  // namespace cocos2d
