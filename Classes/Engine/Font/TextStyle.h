#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

enum { kTextLeft = 0, kTextCenter = 1, kTextRight = 2 };
enum { kTextTop = 0, kTextMiddle = 1, kTextBottom = 2 };

// How a text looks.
struct TextStyle {
    explicit TextStyle(float fontSize = 32, const ccColor3B& color = ccWHITE, int fontId = 0) : fontId(fontId), fontSize(fontSize), color(color) {}

    int fontId;
    float fontSize;
    ccColor3B color;
    bool upperCase = false;                 // capitals, those of the text itself larger
    int gradient = -1;                      // a preset, -1: the plain colour
    int horizontalAlignment = kTextCenter;  // of the lines among each other
    int verticalAlignment = kTextMiddle;
    // --- for Japanese texts
    bool japaneseBreaking = false;
    bool keepOverflowingWords = false;  // a line without a place to break grows past the width
    bool bestBreak = false;             // the best place of a line, not its last
    bool noWrap = false;
};

// The outline of a text, or its shadow when it is moved.
struct TextStroke {
    TextStroke(float size = 2, const ccColor3B& color = ccBLACK, const CCPoint& offset = CCPointZero, GLubyte opacity = 255)
        : size(size), color(color), offset(offset), opacity(opacity) {}

    float size;  // 0: none
    ccColor3B color;
    CCPoint offset;
    GLubyte opacity;

    static const TextStroke none;
    static const TextStroke defaultShadow;  // of titles and labels
};

// A colour gradient over the height of a line, from its top (0) to its bottom (1).
struct GradientPreset {
    int count = 0;
    uint32_t colors[5] = {};  // 0xAABBGGRR
    float positions[5] = {};
};
const GradientPreset& getGradientPreset(int preset);

}  // namespace vorlane
