/*
 * Turns encoded or raw bytes into a CCBitmap and writes one back as PNG or JPEG. Loading finds the
 * format from the first bytes unless the caller names one, then hands the data to the matching
 * codec; the object takes the result only when that succeeds. Saving works on a copy, which first
 * loses its alpha or has its colours divided by it, as the target format demands. The order of
 * those two steps matters, because dropping alpha also ends the premultiplied state.
 */
#include "cocos2d/textures/CCImage.h"

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <string_view>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/files/CCFileUtils.h"
#include "cocos2d/textures/CCImageCodecs.h"

namespace cocos2d {

namespace {

using namespace std::string_view_literals;

int findFormat(std::string_view data) {
    const auto has = [data](std::size_t place, std::string_view bytes) {
        // The length is tested first, since substr throws when the place lies beyond the end.
        return data.size() >= place + bytes.size() && data.substr(place, bytes.size()) == bytes;
    };
    // Bytes 4 to 7 between the two marks hold a length that differs from file to file, so they are
    // skipped.
    if (has(0, "RIFF") && has(8, "WEBP")) return CCImage::kFmtWebp;
    if (has(0, "\xFF\xD8\xFF")) return CCImage::kFmtJpg;
    if (has(0, "\x89PNG")) return CCImage::kFmtPng;
    // The sv suffix keeps the zero bytes. As plain C strings these marks would end there and match
    // on "MM" or "II*" alone.
    if (has(0, "MM\0*"sv) || has(0, "II*\0"sv)) return CCImage::kFmtTiff;
    return CCImage::kFmtUnKnown;
}

bool copyRaw(const unsigned char* data, std::size_t length, int width, int height, CCBitmap& bitmap) {
    if (!ccIsImageSize(width, height)) return false;
    // Four bytes a pixel, multiplied as size_t: 2 by 3 pixels need 24. Shorter data is refused,
    // and bytes beyond that are ignored.
    const std::size_t needed = std::size_t{4} * static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
    if (length < needed) return false;
    bitmap = {width, height, true, false, {data, data + needed}};
    return true;
}

bool decode(const unsigned char* data, std::size_t length, int format, int width, int height, CCBitmap& bitmap) {
    switch (format) {
        case CCImage::kFmtJpg: return ccDecodeJpeg(data, length, bitmap);
        case CCImage::kFmtPng: return ccDecodePng(data, length, bitmap);
        case CCImage::kFmtTiff: return ccDecodeTiff(data, length, bitmap);
        case CCImage::kFmtWebp: return ccDecodeWebp(data, length, bitmap);
        case CCImage::kFmtRawData: return copyRaw(data, length, width, height, bitmap);
        default: return false;
    }
}

// Copies three of every four bytes and leaves premultiplied colours as they are, so they look as
// if drawn over black. The result is marked not premultiplied.
CCBitmap withoutAlpha(const CCBitmap& bitmap) {
    CCBitmap result{bitmap.width, bitmap.height, false, false, {}};
    result.data.reserve(bitmap.data.size() / 4 * 3);
    for (std::size_t i = 0; i < bitmap.data.size(); i += 4) {
        result.data.insert(result.data.end(), &bitmap.data[i], &bitmap.data[i] + 3);
    }
    return result;
}

// Reading the file multiplies by alpha again.
CCBitmap withPlainAlpha(CCBitmap bitmap) {
    for (std::size_t i = 0; i < bitmap.data.size(); i += 4) {
        const int alpha = bitmap.data[i + 3];
        // Colour under zero alpha is lost and can't be divided back, so the pixel stays as it is.
        if (alpha == 0) continue;
        for (std::size_t c = i; c < i + 3; ++c) {
            // Rounds to the nearest value before cutting to whole numbers: 100 at alpha 128 gives
            // 25564 / 128, so 199. A colour above its alpha, such as 200 at 100, would give 510
            // and is capped at 255.
            bitmap.data[c] = static_cast<unsigned char>(std::min(255, (bitmap.data[c] * 255 + alpha / 2) / alpha));
        }
    }
    bitmap.premultiplied = false;
    return bitmap;
}

}  // namespace

bool CCImage::readHead(const void* data, std::size_t length, CCBitmap& head) {
    const auto* bytes = static_cast<const unsigned char*>(data);
    switch (findFormat({static_cast<const char*>(data), length})) {
        case kFmtJpg: return ccReadJpegHead(bytes, length, head);
        case kFmtPng: return ccReadPngHead(bytes, length, head);
        case kFmtWebp: return ccReadWebpHead(bytes, length, head);
        default: return false;
    }
}

bool CCImage::initWithImageFile(const std::string& path, int format) {
    const std::string data = CCFileUtils::sharedFileUtils()->getFileData(path);
    return !data.empty() && initWithImageData(data.data(), static_cast<int>(data.size()), format);
}

bool CCImage::initWithImageData(const void* data, int length, int format, int width, int height, int bits) {
    // Null data or a length of zero or less becomes an empty view, which fails below before a
    // decoder sees it.
    const std::string_view bytes(static_cast<const char*>(data), data && length > 0 ? static_cast<std::size_t>(length) : 0);
    if (format == kFmtUnKnown) format = findFormat(bytes);
    // Decoding goes into a local, so a picture that breaks off halfway doesn't end up in the
    // object.
    CCBitmap bitmap;
    if (bytes.empty() || !decode(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), format, width, height, bitmap)) {
        _bitmap = {};
        if (format == kFmtJpg) CCLog("cocos2d: CCImage: libjpeg failed to decode JPEG data");
        else CCLog("Cocos2d: cannot decode a picture of format %d from %d bytes", format, length);
        return false;
    }
    _bitmap = std::move(bitmap);
    _bits = format == kFmtRawData ? bits : 8;
    return true;
}

bool CCImage::saveToFile(const std::string& path, bool toRGB) const {
    if (_bitmap.data.empty()) return false;
    const bool png = path.find(".png") != std::string::npos;
    CCBitmap bitmap = _bitmap;
    // JPEG rows are written with three bytes a pixel, so alpha must go for it even when the caller
    // didn't ask.
    if (bitmap.hasAlpha && (toRGB || !png)) bitmap = withoutAlpha(bitmap);
    if (bitmap.premultiplied) bitmap = withPlainAlpha(std::move(bitmap));
    const std::string file = png ? ccEncodePng(bitmap) : ccEncodeJpeg(bitmap);
    // An encoder reports failure by an empty string, and then no file is written.
    return !file.empty() && CCFileUtils::sharedFileUtils()->writeFileData(path, file);
}

}  // namespace cocos2d
