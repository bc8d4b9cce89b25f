/*
 * Decodes JPEG, PNG, TIFF and WebP from memory into a CCBitmap and encodes PNG and JPEG. Each
 * decoder reads the dimensions first and checks them with ccIsImageSize before the pixel buffer is
 * sized from them. The pixels come out as tightly packed rows from the top, with three or four
 * bytes each according to hasAlpha. Failures come back as false or an empty string, and a bitmap
 * may then be partly filled, so callers must discard it. Library state is released on success and
 * failure alike, by a destructor or by the function around the one that can be left early.
 */
#include "cocos2d/textures/CCImageCodecs.h"

#include <cstdio>  // jpeglib.h needs it

#include <jerror.h>
#include <jpeglib.h>
#include <png.h>
#include <tiffio.h>
#include <webp/decode.h>

#include <algorithm>
#include <csetjmp>
#include <cstdlib>
#include <cstring>
#include <memory>

namespace cocos2d {

namespace {

std::size_t byteCount(const CCBitmap& bitmap) {
    // Both sides are widened before multiplying, so the product is not computed in int.
    return static_cast<std::size_t>(bitmap.width) * static_cast<std::size_t>(bitmap.height) * (bitmap.hasAlpha ? 4 : 3);
}

// --- JPEG. The library reports errors by a call that must not return, so each step that can fail runs under one setjmp.

struct JpegErrors {
    // Must stay the first member: leaveJpeg gets a pointer to it from the library and casts that
    // to the whole struct.
    jpeg_error_mgr manager;
    std::jmp_buf escape;
};

void leaveJpeg(j_common_ptr codec) { std::longjmp(reinterpret_cast<JpegErrors*>(codec->err)->escape, 1); }

// A picture whose data ends early would be filled up with grey.
void checkJpegMessage(j_common_ptr codec, int level) {
    // A negative level marks a warning about damaged data. Other warnings and trace messages are
    // dropped without output and decoding goes on.
    if (level < 0 && codec->err->msg_code == JWRN_JPEG_EOF) leaveJpeg(codec);
}

// A small file can ask for so many passes over a large picture that decoding takes minutes.
void checkJpegProgress(j_common_ptr codec) {
    constexpr int kMaxScans = 100;
    // The cast is valid for a decompressor only, hence the test before it. Scan 101 ends the
    // decoding.
    if (codec->is_decompressor && reinterpret_cast<j_decompress_ptr>(codec)->input_scan_number > kMaxScans) leaveJpeg(codec);
}

jpeg_error_mgr* prepareJpegErrors(JpegErrors& errors) {
    // Fills in all handlers, so the two replacements have to come after it.
    jpeg_std_error(&errors.manager);
    errors.manager.error_exit = leaveJpeg;
    errors.manager.emit_message = checkJpegMessage;
    return &errors.manager;
}

// The decoder and error state belong to the caller, so they survive a jump back to setjmp and can
// still be destroyed. Keep locals with destructors out of this function, because longjmp would
// skip them.
bool readJpeg(jpeg_decompress_struct& decoder, JpegErrors& errors, const unsigned char* data, std::size_t length, CCBitmap& bitmap, bool onlyHead) {
    jpeg_progress_mgr progress{};
    progress.progress_monitor = checkJpegProgress;
    // Stands before the first library call, since creating the decoder can already report an
    // error.
    if (setjmp(errors.escape)) return false;
    jpeg_create_decompress(&decoder);
    // Creating the decoder clears the struct apart from the error manager and client data, so a
    // progress monitor set earlier would be lost.
    decoder.progress = &progress;
    jpeg_mem_src(&decoder, data, static_cast<unsigned long>(length));
    jpeg_read_header(&decoder, TRUE);
    if (!ccIsImageSize(decoder.image_width, decoder.image_height)) return false;
    bitmap.width = static_cast<int>(decoder.image_width);
    bitmap.height = static_cast<int>(decoder.image_height);
    if (onlyHead) return true;
    // Belongs between the two calls around it: reading the header chooses a default colour space,
    // and starting fixes the choice.
    decoder.out_color_space = JCS_RGB;  // an error for CMYK, which has no fixed meaning in RGB
    jpeg_start_decompress(&decoder);
    // With the full size reserved, the resizes below don't move the rows already read.
    bitmap.data.reserve(byteCount(bitmap));
    // Three bytes for each pixel and no padding, so a row of 100 pixels takes 300.
    const std::size_t stride = decoder.output_width * 3;
    while (decoder.output_scanline < decoder.output_height) {
        bitmap.data.resize(bitmap.data.size() + stride);  // row by row: a false size in the header costs no memory
        JSAMPROW row = &bitmap.data[bitmap.data.size() - stride];
        jpeg_read_scanlines(&decoder, &row, 1);
    }
    return true;
}

// Expects three bytes a pixel whatever hasAlpha says; saveToFile removes alpha beforehand. As in
// readJpeg, a jump may leave it at any library call, so the caller cleans up.
bool writeJpeg(jpeg_compress_struct& encoder, JpegErrors& errors, const CCBitmap& bitmap, unsigned char** data, unsigned long* length) {
    if (setjmp(errors.escape)) return false;
    jpeg_create_compress(&encoder);
    jpeg_mem_dest(&encoder, data, length);
    encoder.image_width = static_cast<JDIMENSION>(bitmap.width);
    encoder.image_height = static_cast<JDIMENSION>(bitmap.height);
    encoder.input_components = 3;
    encoder.in_color_space = JCS_RGB;
    // The defaults depend on the input colour space set above, and they would overwrite a quality
    // set earlier.
    jpeg_set_defaults(&encoder);
    jpeg_set_quality(&encoder, 100, TRUE);
    jpeg_start_compress(&encoder, TRUE);
    while (encoder.next_scanline < encoder.image_height) {
        // The library takes rows without const but only reads them. At a width of 100, row 2
        // starts at byte 600.
        auto* row = const_cast<JSAMPROW>(&bitmap.data[encoder.next_scanline * encoder.image_width * 3]);
        jpeg_write_scanlines(&encoder, &row, 1);
    }
    // Writes out what is still buffered and sets the final length, so the output is complete only
    // after this.
    jpeg_finish_compress(&encoder);
    return true;
}

bool openJpeg(const unsigned char* data, std::size_t length, CCBitmap& bitmap, bool onlyHead) {
    JpegErrors errors;
    // Starts zeroed, so destroying it is valid even when its creation failed.
    jpeg_decompress_struct decoder{};
    decoder.err = prepareJpegErrors(errors);
    const bool isRead = readJpeg(decoder, errors, data, length, bitmap, onlyHead);
    jpeg_destroy_decompress(&decoder);
    return isRead;
}

// --- PNG

struct PngReader {
    // The library checks the version on the first call; the other fields must start at zero, which
    // the member's initialiser does.
    PngReader() { image.version = PNG_IMAGE_VERSION; }
    // Frees the state that reading the head leaves open when the pixels are never fetched or the
    // size is refused.
    ~PngReader() { png_image_free(&image); }

    bool readHead(const unsigned char* data, std::size_t length, CCBitmap& bitmap) {
        if (!png_image_begin_read_from_memory(&image, data, length) || !ccIsImageSize(image.width, image.height)) return false;
        bitmap.width = static_cast<int>(image.width);
        bitmap.height = static_cast<int>(image.height);
        // Alpha and premultiplied go together, because ccDecodePng multiplies the colours whenever
        // there is alpha.
        bitmap.hasAlpha = bitmap.premultiplied = (image.format & PNG_FORMAT_FLAG_ALPHA) != 0;
        return true;
    }

    png_image image{};
};

void premultiply(std::vector<unsigned char>& rgba) {
    for (std::size_t i = 0; i < rgba.size(); i += 4) {
        const int alpha = rgba[i + 3];
        // Adding 1 lets a shift replace the division: alpha 255 keeps the colour and 0 clears it.
        // 200 at alpha 128 gives 25800 >> 8, so 100.
        for (std::size_t c = i; c < i + 3; ++c) rgba[c] = static_cast<unsigned char>(rgba[c] * (alpha + 1) >> 8);
    }
}

// --- TIFF

struct TiffSource {
    const unsigned char* data;
    // The place may lie beyond the size after a seek; reading there gives nothing.
    toff_t size, place;

    static TiffSource& of(thandle_t handle) { return *static_cast<TiffSource*>(handle); }
};

tmsize_t readTiff(thandle_t handle, void* buffer, tmsize_t length) {
    TiffSource& source = TiffSource::of(handle);
    const toff_t left = source.place < source.size ? source.size - source.place : 0;
    // Gives what is left when more is asked for: at place 90 of 100, a request for 20 yields 10. A
    // negative length counts as 0.
    const toff_t count = std::min(left, static_cast<toff_t>(std::max<tmsize_t>(length, 0)));
    std::memcpy(buffer, source.data + (left ? source.place : 0), count);
    source.place += count;
    return static_cast<tmsize_t>(count);
}

toff_t seekTiff(thandle_t handle, toff_t offset, int whence) {
    TiffSource& source = TiffSource::of(handle);
    const toff_t start = whence == SEEK_CUR ? source.place : whence == SEEK_END ? source.size : 0;
    // Offsets are unsigned, so a step back arrives as a huge number and the sum wraps round to the
    // right place: 50 and -10 give 40.
    return source.place = start + offset;
}

tmsize_t refuseTiffWriting(thandle_t, void*, tmsize_t) { return 0; }
// There is nothing to close, as the bytes belong to the caller.
int keepTiffOpen(thandle_t) { return 0; }
toff_t sizeOfTiff(thandle_t handle) { return TiffSource::of(handle).size; }
// Returning 1 marks the message as handled, so the library's global handlers aren't called.
int silenceTiff(TIFF*, void*, const char*, const char*, va_list) { return 1; }

using Tiff = std::unique_ptr<TIFF, decltype(&TIFFClose)>;

Tiff openTiff(TiffSource& source) {
    // Four bytes for each pixel of the largest picture, 8192 by 8192, come to 268435456. A single
    // larger request by the library fails.
    constexpr tmsize_t kMaxAllocation = tmsize_t{4} * kMaxImageSide * kMaxImageSide;
    const std::unique_ptr<TIFFOpenOptions, decltype(&TIFFOpenOptionsFree)> options(TIFFOpenOptionsAlloc(), TIFFOpenOptionsFree);
    TIFFOpenOptionsSetMaxSingleMemAlloc(options.get(), kMaxAllocation);
    TIFFOpenOptionsSetErrorHandlerExtR(options.get(), silenceTiff, nullptr);
    TIFFOpenOptionsSetWarningHandlerExtR(options.get(), silenceTiff, nullptr);
    // The source is used through its address for as long as the picture is open, so it must
    // outlive the result. The "m" turns memory mapping off, which is why there are no functions
    // for it.
    return {
        TIFFClientOpenExt("picture", "rm", &source, readTiff, refuseTiffWriting, seekTiff, keepTiffOpen, sizeOfTiff, nullptr, nullptr, options.get()),
        TIFFClose};
}

}  // namespace

bool ccDecodeJpeg(const unsigned char* data, std::size_t length, CCBitmap& bitmap) { return openJpeg(data, length, bitmap, false); }

bool ccReadJpegHead(const unsigned char* data, std::size_t length, CCBitmap& head) { return openJpeg(data, length, head, true); }

bool ccDecodePng(const unsigned char* data, std::size_t length, CCBitmap& bitmap) {
    PngReader reader;
    if (!reader.readHead(data, length, bitmap)) return false;
    bitmap.data.resize(byteCount(bitmap));
    // Set between the two reading steps, this makes the library convert grey, palette and 16 bit
    // pictures to 8 bit RGB or RGBA.
    reader.image.format = bitmap.hasAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    // Takes 16 bit samples without colour information as sRGB instead of linear, as 8 bit ones
    // are.
    reader.image.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;
    // A stride of 0 means rows without padding, which is how the buffer was sized.
    if (!png_image_finish_read(&reader.image, nullptr, bitmap.data.data(), 0, nullptr)) return false;
    if (bitmap.hasAlpha) premultiply(bitmap.data);
    return true;
}

bool ccReadPngHead(const unsigned char* data, std::size_t length, CCBitmap& head) { return PngReader().readHead(data, length, head); }

bool ccDecodeTiff(const unsigned char* data, std::size_t length, CCBitmap& bitmap) {
    // Declared before the picture that reads from it, so it is destroyed after it.
    TiffSource source{data, length, 0};
    const Tiff tiff = openTiff(source);
    uint32_t width = 0, height = 0;
    if (!tiff || !TIFFGetField(tiff.get(), TIFFTAG_IMAGEWIDTH, &width) || !TIFFGetField(tiff.get(), TIFFTAG_IMAGELENGTH, &height) ||
        !ccIsImageSize(width, height)) {
        return false;
    }
    bitmap.width = static_cast<int>(width);
    bitmap.height = static_cast<int>(height);
    // The library's RGBA reader delivers four bytes a pixel with colours already multiplied by
    // alpha, and opaque alpha where the file has none.
    bitmap.hasAlpha = bitmap.premultiplied = true;
    bitmap.data.resize(byteCount(bitmap));
    auto* pixels = reinterpret_cast<uint32_t*>(bitmap.data.data());
    // Asks for the top row first, since the library otherwise starts at the bottom. The last
    // argument makes it stop at the first error instead of returning a damaged picture.
    return TIFFReadRGBAImageOriented(tiff.get(), width, height, pixels, ORIENTATION_TOPLEFT, 1) != 0;
}

bool ccReadWebpHead(const unsigned char* data, std::size_t length, CCBitmap& head) {
    // WebPGetInfo tells just the size. Alpha is set regardless, because ccDecodeWebp asks for RGBA
    // in any case.
    head.hasAlpha = true;
    return WebPGetInfo(data, length, &head.width, &head.height) && ccIsImageSize(head.width, head.height);
}

bool ccDecodeWebp(const unsigned char* data, std::size_t length, CCBitmap& bitmap) {
    if (!ccReadWebpHead(data, length, bitmap)) return false;
    bitmap.data.resize(byteCount(bitmap));
    // Colours come not multiplied by alpha, so premultiplied keeps its default of false. The
    // buffer size lets the library refuse to write past the end.
    return WebPDecodeRGBAInto(data, length, bitmap.data.data(), bitmap.data.size(), bitmap.width * 4) != nullptr;
}

std::string ccEncodePng(const CCBitmap& bitmap) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(bitmap.width);
    image.height = static_cast<png_uint_32>(bitmap.height);
    image.format = bitmap.hasAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    // An upper bound for the encoded size. Writing replaces it with the real length, to which the
    // string is then cut; a failure cuts it to nothing.
    png_alloc_size_t length = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(length, '\0');
    if (!png_image_write_to_memory(&image, file.data(), &length, 0, bitmap.data.data(), 0, nullptr)) length = 0;
    file.resize(length);
    return file;
}

// Runs writeJpeg and cleans up after it, whether it finished or was left by a jump.
std::string ccEncodeJpeg(const CCBitmap& bitmap) {
    JpegErrors errors;
    unsigned char* data = nullptr;
    unsigned long length = 0;
    jpeg_compress_struct encoder{};
    encoder.err = prepareJpegErrors(errors);
    const bool encoded = writeJpeg(encoder, errors, bitmap, &data, &length);
    jpeg_destroy_compress(&encoder);
    const std::string file = encoded ? std::string(reinterpret_cast<char*>(data), length) : "";
    // The library allocated this buffer with malloc and leaves it to the caller, so it is freed
    // after the copy. When nothing was allocated it is null, which free accepts.
    std::free(data);
    return file;
}

}  // namespace cocos2d
