#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/base/CCObject.h"

namespace cocos2d {

// A picture in memory, decoded from any format that the game ships or downloads. Rows from the top, without padding. May be
// decoded on any thread. Pictures from outside are at most 8192 a side.
class CCImage : public CCObject {
public:
    enum Format { kFmtJpg = 0, kFmtPng = 1, kFmtTiff = 2, kFmtWebp = 3, kFmtRawData = 4, kFmtUnKnown = 5 };

    bool initWithImageFile(const std::string& path, int format = kFmtUnKnown);
    // Width, height and bits count for raw data only. A named format is not checked against the data.
    bool initWithImageData(const void* data, int length, int format = kFmtUnKnown, int width = 0, int height = 0, int bits = 8);
    // Alignment: low digit 1 left, 2 right, 3 centre; high digit 1 top, 2 bottom, 3 centre.
    bool initWithStringShadowStroke(const std::string& text, int width, int height, int alignment, const std::string& fontFile, int size,
                                    const ccColor3B& color, bool shadow = false, const CCSize& shadowOffset = CCSizeZero,
                                    float shadowOpacity = 0, float shadowBlur = 0, bool stroke = false,
                                    const ccColor3B& strokeColor = ccBLACK, float strokeWidth = 0);
    bool saveToFile(const std::string& path, bool toRGB = false) const;  // PNG when the path has ".png", else JPEG

    int getWidth() const { return _width; }
    int getHeight() const { return _height; }
    int getBitsPerComponent() const { return _bits; }
    const unsigned char* getData() const { return _data.data(); }
    int getDataLen() const { return static_cast<int>(_data.size()); }
    bool hasAlpha() const { return _hasAlpha; }  // 4 bytes a pixel, else 3
    bool isPremultipliedAlpha() const { return _premultiplied; }

private:
    int _width = 0, _height = 0, _bits = 8;
    std::vector<unsigned char> _data;
    bool _hasAlpha = false, _premultiplied = false;
};

}  // namespace cocos2d
