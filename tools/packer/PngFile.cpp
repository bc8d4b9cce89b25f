/*
 * Builds a PNG file in memory out of three chunks: head, pixels and end. Each row of pixels first
 * becomes differences from its neighbours, since small, repeating numbers pack better; then all
 * rows are packed as one zlib stream.
 */
#include "PngFile.h"

#include <libdeflate.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <stdexcept>

namespace packer {

namespace {

constexpr int kEffort = 10;  // of 12; the last two take two to three times as long for another percent
constexpr size_t kPixel = 4;

std::string number(uint32_t value) {
    return {static_cast<char>(value >> 24), static_cast<char>(value >> 16), static_cast<char>(value >> 8), static_cast<char>(value)};
}

std::string chunk(const std::string& kind, const std::string& data) {
    const std::string body = kind + data;
    // PNG wants the checksum over the kind and the data, while the length counts the data alone.
    return number(static_cast<uint32_t>(data.size())) + body + number(libdeflate_crc32(0, body.data(), body.size()));
}

// PNG's Paeth filter: takes the neighbour closest to left + above - corner, with ties in the order
// left, above, corner, which readers repeat exactly. Left 10, above 20 and corner 10 make
// distances of 10, 0 and 10 and give 20.
uint8_t guess(int left, int above, int corner) {
    const int toLeft = std::abs(above - corner), toAbove = std::abs(left - corner), toCorner = std::abs(left + above - 2 * corner);
    return static_cast<uint8_t>(toLeft <= toAbove && toLeft <= toCorner ? left : toAbove <= toCorner ? above : corner);
}

// Each row as differences from its neighbours: from the left, from above, or from a guess, whichever leaves least.
std::string differences(const std::string& pixels, size_t stride) {
    std::string rows;
    rows.reserve(pixels.size() + pixels.size() / stride);
    const std::string clear(stride, '\0');
    std::array<std::string, 3> ways{clear, clear, clear};
    for (size_t place = 0; place < pixels.size(); place += stride) {
        const auto* row = reinterpret_cast<const uint8_t*>(&pixels[place]);
        // PNG counts zeros above the first row, as it does left of the first pixel.
        const auto* above = reinterpret_cast<const uint8_t*>(place ? &pixels[place - stride] : clear.data());
        std::array<long, 3> left{};
        for (size_t i = 0; i < stride; ++i) {
            const int before = i < kPixel ? 0 : row[i - kPixel], corner = i < kPixel ? 0 : above[i - kPixel];
            const std::array<int, 3> expected{before, above[i], guess(before, above[i], corner)};
            for (size_t way = 0; way < ways.size(); ++way) {
                // Readers add modulo 256, so the difference may wrap: 2 where 250 is expected is
                // stored as 8.
                const auto difference = static_cast<int8_t>(row[i] - expected[way]);
                ways[way][i] = static_cast<char>(difference);
                left[way] += std::abs(difference);
            }
        }
        const size_t best = std::min_element(left.begin(), left.end()) - left.begin();
        // PNG's numbers for the filters, in the order of `ways`; each row begins with its own.
        rows += "\1\2\4"[best];
        rows += ways[best];
    }
    return rows;
}

std::string deflate(const std::string& data) {
    const std::unique_ptr<libdeflate_compressor, decltype(&libdeflate_free_compressor)> compressor(libdeflate_alloc_compressor(kEffort),
                                                                                                   libdeflate_free_compressor);
    if (!compressor) throw std::runtime_error("there is no memory to write a picture");
    // The bound is the most that packing can need, so the result fits; resize then cuts off the
    // unused end.
    std::string packed(libdeflate_zlib_compress_bound(compressor.get(), data.size()), '\0');
    packed.resize(libdeflate_zlib_compress(compressor.get(), data.data(), data.size(), packed.data(), packed.size()));
    return packed;
}

}  // namespace

std::string writePng(const std::string& pixels, int width, int height) {
    // The length 5 is given because the string would otherwise end at its first zero byte.
    const std::string head = number(width) + number(height) + std::string("\x08\x06\0\0\0", 5);  // 8 bits, with alpha
    return "\x89PNG\r\n\x1a\n" + chunk("IHDR", head) + chunk("IDAT", deflate(differences(pixels, width * kPixel))) + chunk("IEND", "");
}

}  // namespace packer
