/*
 * Makes fonts from installed ones, as the lines of a .fonts file ask, and keeps them in memory.
 * One test measures the letters of the result, the other compares the text of the faults.
 */
#include "FontMaker.h"

#include <gtest/gtest.h>

#include "Face.h"
#include "MemoryPack.h"

using namespace packer;

namespace {

MemoryPack makeFonts(const std::string& lines) {
    MemoryPack pack;
    FontMaker().make({"game.fonts", "font/game.fonts", lines}, pack);
    return pack;
}

}  // namespace

TEST(FontMaker, LendsDigitsAsHighAsTheCapitals) {
    const std::string folder = "/usr/share/fonts/truetype/", letters = folder + "eurofurence/eurof76.ttf";
    const MemoryPack pack =
        makeFonts("plain.ttf " + letters + " a\nlent.ttf " + letters + " a digits=" + folder + "quicksand/Quicksand-Bold.ttf lean=.2");
    const Face plain(pack.files.at("font/plain.ttf")), lent(pack.files.at("font/lent.ttf"));
    for (const char digit : std::string("0123456789")) {
        const FT_Glyph_Metrics& metrics = lent.loadLetter(digit)->metrics;
        // The first value is the top above the baseline, the second the whole height. Together
        // they also hold the foot of a digit within 120 of the baseline.
        EXPECT_NEAR(metrics.horiBearingY, lent.capitalHeight(), 40) << digit;
        EXPECT_NEAR(metrics.height, lent.capitalHeight(), 80) << digit;
    }
    // Borrowing digits mustn't touch the other letters: width and number of outline points stay
    // those of the plain font.
    for (const char letter : std::string("Ag%~")) {
        EXPECT_EQ(lent.loadLetter(letter)->metrics.horiAdvance, plain.loadLetter(letter)->metrics.horiAdvance) << letter;
        EXPECT_EQ(lent.loadLetter(letter)->outline.n_points, plain.loadLetter(letter)->outline.n_points) << letter;
    }
}

TEST(FontMaker, NamesMissingLettersAndFiles) {
    const struct {
        std::string line, fault;
    } cases[] = {
        {"title.ttf /usr/share/fonts/truetype/noto/NotoSans-BoldItalic.ttf a가ж",
         "game.fonts:1: /usr/share/fonts/truetype/noto/NotoSans-BoldItalic.ttf lacks 가"},
        {"title.ttf /no/such.ttf a", "game.fonts:1: the font /no/such.ttf is not installed"},
    };
    for (const auto& c : cases) {
        try {
            makeFonts(c.line);
            // Reached only if nothing was thrown; without it a line that is wrongly accepted would
            // pass.
            ADD_FAILURE() << "no fault: " << c.fault;
        } catch (const Fault& fault) {
            EXPECT_EQ(fault.what(), c.fault);
        }
    }
}
