#pragma once

#include <cstddef>
#include <string>

#include "cocos2d/textures/CCImage.h"

// How pictures are stored in files: one reader a format, and the two writers. All work on any thread.
namespace cocos2d {

// Whether a picture may be that large.
inline bool ccIsImageSize(long long width, long long height) { return width > 0 && height > 0 && width <= kMaxImageSide && height <= kMaxImageSide; }

// False for damaged data; the bitmap is then worthless.
bool ccDecodeJpeg(const unsigned char* data, std::size_t length, CCBitmap& bitmap);
bool ccDecodePng(const unsigned char* data, std::size_t length, CCBitmap& bitmap);
bool ccDecodeTiff(const unsigned char* data, std::size_t length, CCBitmap& bitmap);
bool ccDecodeWebp(const unsigned char* data, std::size_t length, CCBitmap& bitmap);

// All but the pixels, from the start of a file. False when that says too little.
bool ccReadJpegHead(const unsigned char* data, std::size_t length, CCBitmap& head);
bool ccReadPngHead(const unsigned char* data, std::size_t length, CCBitmap& head);
bool ccReadWebpHead(const unsigned char* data, std::size_t length, CCBitmap& head);

// The bytes of a file; empty when it fails. The bitmap's alpha is not premultiplied.
std::string ccEncodePng(const CCBitmap& bitmap);
std::string ccEncodeJpeg(const CCBitmap& bitmap);  // takes bitmaps without alpha

}  // namespace cocos2d
