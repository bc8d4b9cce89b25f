/*
 * Draws small pictures from a few lines of text and compares pixels with what the numbers in the
 * text lead to. draw() takes the text through Drawing, with icons from a temporary folder, and a
 * pixel is read as row(y)[x]. It holds alpha, red, green and blue from the highest byte down:
 * opaque #f00 is 0xffff0000, and 0 is empty.
 */
#include "Painter.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "Drawing.h"
#include "TempContent.h"

namespace packer {
namespace {

class IconPack : public Pack {
public:
    explicit IconPack(const TempContent& content) : _icons(content.root / "icons") {}
    void write(const std::string&, const std::string&) override {}
    std::string icon(const std::string& name) const override { return readIcon(_icons, name); }

private:
    std::string _icons;
};

// The first frame of a text.
Canvas draw(const std::string& text) {
    const TempContent content;
    IconPack pack(content);
    return Drawing({content.root / "content/a.sheet", "a.sheet", text}).draw(pack)[0];
}

TEST(Painter, KeepsTheStretchedMiddleOfAPanelEven) {
    const Canvas panel = draw("panel 104x104 nine=50,50,4,4\n  box r=44 fill=#2c5f8a,#17324f border=4,#85d5ff\n");
    EXPECT_EQ(panel.row(0)[0], 0u);           // outside the rounded corner
    EXPECT_EQ(panel.row(1)[52], 0xff85d5ff);  // the border
    // The first and last column of the middle, 50 and 50 + 4 - 1, have to be alike, or stretching
    // would show.
    EXPECT_EQ(panel.row(52)[50], panel.row(52)[53]);
    EXPECT_EQ(panel.row(102)[52], 0xff85d5ff);
}

TEST(Painter, PaintsLevelAndUprightLinesOfSeveralColours) {
    // The path has no height of its own, so the colours spread over its border: 8 around y=10
    // covers rows 6 to 13, red at the top and blue at the bottom.
    const Canvas level = draw("a 40x20\n  path \"M5 10H35\" border=8,#f00,#00f\n");
    EXPECT_GT(level.row(7)[20] & 0xff0000, 0xa00000u);
    EXPECT_GT(level.row(12)[20] & 0xff, 0xa0u);
    const Canvas upright = draw("a 20x40\n  path \"M10 5V35\" border=8,#f00,#00f way=across\n");
    EXPECT_GT(upright.row(20)[7] & 0xff0000, 0xa00000u);
    EXPECT_GT(upright.row(20)[12] & 0xff, 0xa0u);
}

TEST(Painter, PlacesLayersBySumsNamesAndBlocks) {
    // With w/4 the size is 10, and colour stays at wall: a red box in columns 0 to 9. The green
    // box is measured by the group in which inside stands, so it fills columns 10 to 39 and rows
    // 10 to 19.
    const Canvas picture = draw(
        "colour wall #ff0000\n"
        "block framed size colour:wall\n  box 0 0 $size h fill=$colour\n  group $size 0 w-$size h\n    inside\n"
        "pair 40x20\n  framed w/4\n    box 0 h/2 w h/2 fill=#00ff00\n");
    EXPECT_EQ(picture.row(5)[5], 0xffff0000);
    EXPECT_EQ(picture.row(15)[15], 0xff00ff00);
    EXPECT_EQ(picture.row(15)[39], 0xff00ff00);
    EXPECT_EQ(picture.row(5)[15], 0u);
}

TEST(Painter, ThrowsTheDiceOfABlockOnce) {
    // If random were put in for each $x, the boxes in rows 0 to 9 and 10 to 19 would stand at
    // different places. At most 198, plus the width 2, stays within 200.
    const Canvas picture = draw("block post x\n  box $x 0 2 10 fill=#f00\n  box $x+0 10 2 10 fill=#f00\na 200x20\n  post random(0,198)\n");
    EXPECT_TRUE(std::equal(picture.row(5), picture.row(5) + 200, picture.row(15)));
}

TEST(Painter, DrawsWordsThatBeginBesideThePicture) {
    const Canvas end = draw(
        "font lettering /usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf\na 40x40\n  text IIIIIIIIIIIIIIIIIIII -100 20 30 anchor=left "
        "fill=#f00\n");
    const uint32_t* middle = end.row(20);
    EXPECT_TRUE(std::find(middle, middle + 40, 0xffff0000) != middle + 40);
}

TEST(Painter, ChoosesPartsOfIconsAndFlipsThem) {
    const Canvas corner = draw("a 32x32\n  icon dot parts=2\n");
    EXPECT_EQ(corner.row(4)[4], 0xff0000ff);
    EXPECT_EQ(corner.row(16)[16], 0u);
    EXPECT_EQ(draw("a 32x32\n  icon dot parts=!2\n").row(16)[16], 0xffff0000);
    // Mirrored in 32 columns, column 4 becomes 31 - 4 = 27.
    EXPECT_EQ(draw("a 32x32\n  icon dot parts=2 flip=x\n").row(4)[27], 0xff0000ff);
}

TEST(Painter, AddsOutlineAndShadowBelowALayer) {
    const Canvas box = draw("a 60x60\n  box 20 20 20 20 fill=#fff outline=4,#00f shadow=0,14,0,#f00\n");
    EXPECT_EQ(box.row(30)[30], 0xffffffff);
    EXPECT_EQ(box.row(18)[30], 0xff0000ff);
    EXPECT_EQ(box.row(50)[30], 0xffff0000);
    EXPECT_EQ(box.row(10)[30], 0u);
}

TEST(Painter, OutlinesSlopesWithoutSteps) {
    const Canvas slope = draw("a 200x60\n  path \"M-20 20L220 34V80H-20z\" fill=#fff outline=5,#00f\n");
    const auto covered = [&slope](int x) {
        double sum = 0;
        for (int y = 0; y < 60; ++y) sum += (slope.row(y)[x] >> 24) / 255.;
        return sum;
    };
    // The edge falls by 14 over 240 columns, so each column covers about 0.058 less than the one
    // before. With steps it would stay level for some 17 columns and then drop by a whole pixel.
    for (int x = 10; x < 190; ++x) EXPECT_NEAR(covered(x) - covered(x + 1), 14 / 240., 0.12) << x;
}

TEST(Painter, StandsLayersOnTheGroundAndLengthensThem) {
    // After the turn, y in the group becomes column 60 - y. The foot at 50 is then at column 10,
    // and the box fills columns 10 to 19.
    const Canvas turned = draw("a 60x60\n  group turn=90\n    box 20 10 10 10 fill=#fff stand=50\n");
    EXPECT_EQ(turned.row(25)[11], 0xffffffff);  // down is to the left
    EXPECT_EQ(turned.row(25)[8], 0u);
    EXPECT_EQ(turned.row(25)[21], 0u);
    const Canvas longer = draw("a 60x60\n  box 20 10 10 10 fill=#fff lengthen=20\n");
    EXPECT_EQ(longer.row(34)[25], 0xffffffff);
    EXPECT_EQ(longer.row(42)[25], 0u);
}

TEST(Painter, CastsAShadowOnTheGroundBehindALayer) {
    const Canvas post = draw("a 60x60\n  box 10 10 10 40 fill=#fff cast=.5,.25,0,#f00\n");
    EXPECT_EQ(post.row(30)[15], 0xffffffff);
    EXPECT_EQ(post.row(42)[30], 0xffff0000);  // 8 above the foot lies what stands 32 above it, 16 to the right
    // Row 38 is 12 above the foot and would need something 48 high, but the box has only 40.
    EXPECT_EQ(post.row(38)[34], 0u);
    EXPECT_EQ(post.row(52)[15], 0u);
}

TEST(Painter, WrapsRepeatedTexturesAround) {
    // The box ends at 28 + 8 = 36, so its last 4 columns come back as 0 to 3.
    const Canvas floor = draw("a 32x32 tile=yes\n  box fill=#000\n  box 28 10 8 4 fill=#fff\n");
    EXPECT_EQ(floor.row(12)[30], 0xffffffff);
    EXPECT_EQ(floor.row(12)[2], 0xffffffff);
    EXPECT_EQ(floor.row(12)[6], 0xff000000);
}

TEST(Painter, ExpandsNamesInBraces) {
    const TempContent content;
    const Drawing drawing({content.root / "content/a.sheet", "a.sheet", "btn_{red,blue}_{on,off} 8x8\n  box\n"});
    std::string names;
    for (const Frame& frame : drawing.frames()) names += frame.name + " ";
    EXPECT_EQ(names, "btn_red_on btn_red_off btn_blue_on btn_blue_off ");
}

}  // namespace
}  // namespace packer
