/*
 * Holds the ready-made strokes and the colour gradients that texts choose by number. The table is
 * written with colours as 0xRRGGBB; at the first request it is turned into a list indexed by
 * number, with the byte order that GradientPreset uses. Numbers without an entry get a common blue
 * gradient, so a lookup has no failure to handle.
 */
#include "Font/TextStyle.h"

#include <vector>

namespace vorlane {

const TextStroke TextStroke::none{0, ccBLACK, {}, 255};
// Moved down by 2 and drawn with an opacity of 100 out of 255.
const TextStroke TextStroke::defaultShadow{3, ccBLACK, {0, -2}, 100};

namespace {

struct NumberedPreset {
    int number;
    // How many entries of both arrays count; the rest stay 0 and are not copied.
    int count;
    uint32_t colors[5];  // 0xRRGGBB
    float positions[5];
};

// The order of the rows does not matter, as each is stored under its own number. 25 looks like 8,
// and 43 like 17. Positions rise from 0 within a row.
constexpr NumberedPreset kPresets[] = {
    {1, 3, {0xffffff, 0xcdd9df, 0x50575d}, {0, 0.35f, 1}},
    {2, 3, {0xffffff, 0xdcdcdc, 0xcdd9df}, {0, 0.55f, 1}},
    {3, 3, {0x61e242, 0x47be43, 0x4fba47}, {0, 0.55f, 1}},
    {4, 3, {0x14e220, 0x33ab1b, 0x0a3b02}, {0, 0.55f, 1}},
    {5, 3, {0x7ef779, 0x45cf45, 0x14a519}, {0, 0.55f, 1}},
    {6, 3, {0xff7878, 0xe3222c, 0xb70b15}, {0, 0.55f, 1}},
    {7, 4, {0xcceafb, 0xcceafb, 0x86d6ff, 0x6473a1}, {0, 0.3f, 0.63f, 1}},
    {8, 4, {0xfdf4de, 0xf4c85a, 0xf4b30f, 0xb8740f}, {0, 0.33f, 0.84f, 1}},
    {25, 4, {0xfdf4de, 0xf4c85a, 0xf4b30f, 0xb8740f}, {0, 0.33f, 0.84f, 1}},
    {9, 4, {0xffffff, 0xfdf4de, 0xddb97f, 0xcd9c54}, {0, 0.2f, 0.82f, 1}},
    {10, 4, {0xffffff, 0xffdd36, 0xf4b30f, 0xc07026}, {0, 0.65f, 0.84f, 1}},
    {11, 4, {0xffffff, 0xf2f2f4, 0x9ca1ab, 0x646470}, {0, 0.25f, 0.75f, 1}},
    {12, 4, {0xffffff, 0xf8f8f9, 0xcdd0d4, 0xb1b1b7}, {0, 0.5f, 0.82f, 1}},
    {13, 4, {0xffffff, 0xfff1ae, 0xffdc35, 0xf3b20e}, {0, 0.4f, 0.65f, 1}},
    {14, 3, {0xe5e5e5, 0x9b9b9b, 0x161616}, {0, 0.5f, 1}},
    {15, 3, {0xfebab3, 0xd92520, 0x500208}, {0, 0.5f, 1}},
    {16, 4, {0xffffff, 0xcceafb, 0x85d5ff, 0x6372a0}, {0, 0.4f, 0.65f, 1}},
    {17, 3, {0xf7f2d3, 0xf3b20e, 0xc07f24}, {0, 0.8f, 1}},
    {43, 3, {0xf7f2d3, 0xf3b20e, 0xc07f24}, {0, 0.8f, 1}},
    {18, 3, {0xa6ffda, 0x4dffb6, 0x00995c}, {0, 0.5f, 1}},
    {19, 3, {0xffcdc4, 0xe35540, 0xbf1c00}, {0, 0.7f, 1}},
    {20, 3, {0xbde9ff, 0x75d0ff, 0x0070a8}, {0, 0.5f, 1}},
    {21, 4, {0xffdc35, 0xffdc35, 0xf3b20e, 0xb7740e}, {0, 0.4f, 0.6f, 1}},
    {22, 4, {0xffdd36, 0xffdd36, 0xf4b30f, 0xb8740f}, {0, 0.4f, 0.6f, 1}},
    {23, 3, {0xffee9a, 0xffdd36, 0xf4b30f}, {0, 0.7f, 1}},
    {26, 4, {0xffffff, 0xffffff, 0xcbcfd4, 0xb6b6bc}, {0, 0.45f, 0.55f, 1}},
    {27, 2, {0xffee9a, 0xffdd36}, {0, 1}},
    {28, 2, {0x4ab6fb, 0x1987df}, {0, 1}},
    {29, 4, {0xb4ff00, 0xb4ff00, 0x8fca00, 0xb4ff00}, {0, 0.58f, 0.62f, 0.8f}},
    {30, 2, {0x690606, 0x160101}, {0, 1}},
    {31, 4, {0xffff2b, 0xffff2b, 0xffc100, 0xdd8100}, {0, 0.35f, 0.7f, 1}},
    {32, 4, {0xffff2b, 0xffff2b, 0xffc100, 0xdd8100}, {0, 0.2f, 0.7f, 1}},
    {33, 3, {0xffff2b, 0xffc100, 0xdd8100}, {0, 0.3f, 1}},
    {34, 2, {0xffffff, 0xffdd36}, {0, 1}},
    {35, 3, {0xffff2b, 0xffc100, 0xdd8100}, {0, 0.7f, 1}},
    {36, 2, {0xffffff, 0x9be2ff}, {0, 1}},
    {37, 2, {0xece8d2, 0xfcc32f}, {0, 1}},
    {38, 4, {0xffe164, 0xffe164, 0xebab04, 0xebab04}, {0, 0.3f, 0.7f, 1}},
    {39, 4, {0x6dd39a, 0x8debb7, 0x4cba7d, 0x44a471}, {0, 0.4f, 0.75f, 1}},
    {40, 2, {0xffffe1, 0xded095}, {0, 1}},
    {41, 4, {0xe8cf93, 0xe8cf93, 0x714a28, 0xcaae6b}, {0, 0.33f, 0.84f, 1}},
    {42, 3, {0xffffff, 0xfafaff, 0x646464}, {0, 0.6f, 1}},
};

// Its number is not used as an index: this one fills the list before the table is written over it.
constexpr NumberedPreset kOtherNumbers = {-1, 5, {0xd6f0fd, 0xabf0fe, 0x86eaf8, 0x7acde7, 0x75add1}, {0, 0.35f, 0.5f, 0.65f, 1}};

GradientPreset toPreset(const NumberedPreset& numbered) {
    GradientPreset preset;
    preset.count = numbered.count;
    for (int i = 0; i < numbered.count; ++i) {
        const uint32_t rgb = numbered.colors[i];
        // Swaps red and blue and makes the colour opaque: 0x4ab6fb becomes 0xFFFBB64A.
        preset.colors[i] = 0xFF000000u | (rgb & 0xFF) << 16 | (rgb & 0xFF00) | rgb >> 16;
        preset.positions[i] = numbered.positions[i];
    }
    return preset;
}

}  // namespace

const GradientPreset& getGradientPreset(int preset) {
    // Built once, at the first call, and kept until the program ends, so the returned reference
    // stays valid.
    static const std::vector<GradientPreset> presets = [] {
        // Has to be at least the highest number of the table, or the loop below writes past the
        // end. 0, 24 and 44 have no row and keep the common gradient.
        constexpr std::size_t kNumbers = 44;
        std::vector<GradientPreset> all(kNumbers + 1, toPreset(kOtherNumbers));  // the last one serves for all others
        for (const NumberedPreset& numbered : kPresets) all[static_cast<std::size_t>(numbered.number)] = toPreset(numbered);
        return all;
    }();
    // Numbers outside of the list, such as -1 or 60, get its last element.
    return preset >= 0 && preset < static_cast<int>(presets.size()) ? presets[static_cast<std::size_t>(preset)] : presets.back();
}

}  // namespace vorlane
