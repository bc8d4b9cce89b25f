/*
 * Loads sprite sheets from files written on the spot and follows their frames and textures through
 * the shared cache. Adding and removing a sheet must balance, because the cache counts owners and
 * outlives a single test. The tests cover names found in two sheets, files replaced while in use,
 * one texture shared with a batch, and damaged files or records.
 */
#include "cocos2d/textures/CCSpriteFrameCache.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "cocos2d/nodes/CCSprite.h"
#include "cocos2d/nodes/CCSpriteBatchNode.h"
#include "cocos2d/textures/CCTextureCache.h"
#include "support/Canvas.h"
#include "support/Samples.h"

using namespace cocos2d;

namespace {

// Gives a test a folder of its own and deletes it afterwards. The cache belongs to the whole
// process, so tests remove the sheets they have loaded.
class SpriteFrameCacheTest : public Canvas {
protected:
    SpriteFrameCacheTest() {
        // mkdtemp() writes the final name over the X's, so this must be a writable array.
        char name[] = "/tmp/sheets.XXXXXX";
        folder = std::string(mkdtemp(name)) + "/";
    }
    ~SpriteFrameCacheTest() override { std::filesystem::remove_all(folder); }

    // The temporary stream closes at the end of the statement, so the content is in the file
    // before anyone reads it. An existing file is replaced.
    void write(const std::string& name, const std::string& content) const { std::ofstream(folder + name, std::ios::binary) << content; }

    // A sheet beside its texture, which is 2 x 2 pixels.
    std::string writeSheet(const std::string& stem, const std::string& frames) const {
        // PNG bytes under a .pvr.ccz name: the picture has to be recognised by content.
        write(stem + ".pvr.ccz", samples::kPng);
        write(stem + ".plist", "<plist><dict><key>metadata</key><dict><key>textureFileName</key><string>" + stem +
                                   ".pvr.ccz</string></dict><key>frames</key><dict>" + frames + "</dict></dict></plist>");
        return folder + stem + ".plist";
    }
    // What is passed as more goes inside the record of the frame, after its place.
    static std::string frame(const std::string& name, const std::string& place, const std::string& more = "") {
        return "<key>" + name + "</key><dict><key>frame</key><string>" + place + "</string>" + more + "</dict>";
    }

    std::string folder;
    CCSpriteFrameCache* cache = CCSpriteFrameCache::sharedSpriteFrameCache();
};

TEST_F(SpriteFrameCacheTest, KeepsFramesUntilEveryOwnerHasDroppedTheSheet) {
    const std::string first = writeSheet("first", frame("lamp", "{{1,0},{1,1}}") + frame("both", "{{0,0},{2,2}}"));
    const std::string second = writeSheet("second", frame("both", "{{0,0},{1,1}}"));
    for (int round = 0; round < 2; ++round) {
        // Frees the sprite at the end of the round. Otherwise it would still hold the texture when
        // unused ones are removed below.
        const CCAutoreleasePool pool;
        cache->addSpriteFramesWithFile(first);
        cache->addSpriteFramesWithFile(second);
        // The first sheet now has two owners, so one removal must not take its frames away.
        cache->addSpriteFramesWithFile(first);
        CCSprite* lamp = CCSprite::createWithSpriteFrameName("lamp");
        EXPECT_EQ(cache->spriteFrameByName("both")->getRect().size, CCSize(2, 2));  // of the sheet loaded first

        cache->removeSpriteFramesFromFile(first);
        EXPECT_NE(cache->spriteFrameByName("lamp"), nullptr);
        cache->removeSpriteFramesFromFile(first);
        // One removal more than there were additions. It must do no harm, and "both" now comes
        // from the second sheet.
        cache->removeSpriteFramesFromFile(first);
        EXPECT_EQ(cache->spriteFrameByName("lamp"), nullptr);
        EXPECT_EQ(cache->spriteFrameByName("both")->getRect().size, CCSize(1, 1));
        cache->removeSpriteFramesFromFile(second);
        EXPECT_EQ(cache->spriteFrameByName("both"), nullptr);

        lamp->getTexture()->setAliasTexParameters();
        lamp->setScale(20);
        // The sprite outlives its sheet in the cache. One pixel enlarged to 20 x 20 around the
        // origin leaves a quarter of 10 x 10 on the canvas.
        EXPECT_TRUE(draw(lamp).shows(kBlue, {0, 0, 10, 10}));
    }
    CCTextureCache* textures = CCTextureCache::sharedTextureCache();
    // Dropping a sheet leaves its texture cached until unused textures are removed.
    EXPECT_NE(textures->textureForKey(folder + "first.pvr.ccz"), nullptr);
    textures->removeUnusedTextures();
    EXPECT_EQ(textures->textureForKey(folder + "first.pvr.ccz"), nullptr);
}

TEST_F(SpriteFrameCacheTest, ReadsAReplacedSheetAnewOnceNobodyShowsTheOldOne) {
    for (const bool isShown : {false, true}) {
        const std::string sheet = writeSheet("renewed", frame("card", "{{0,0},{1,1}}"));
        cache->addSpriteFramesWithFile(sheet);
        if (!isShown) cache->removeSpriteFramesFromFile(sheet);
        writeSheet("renewed", frame("card", "{{0,0},{2,2}}"));
        // In the second round the sheet still has an owner at this point. Its old frames must
        // nevertheless not come back when it is dropped and added again.
        cache->removeUnusedSheets();
        if (isShown) cache->removeSpriteFramesFromFile(sheet);
        cache->addSpriteFramesWithFile(sheet);
        EXPECT_EQ(cache->spriteFrameByName("card")->getRect().size, CCSize(2, 2)) << isShown;
        cache->removeSpriteFramesFromFile(sheet);
        // Both rounds use the same path, so the next one must find nothing left over.
        cache->removeUnusedSheets();
    }
}

TEST_F(SpriteFrameCacheTest, SharesItsTextureWithABatchOfThatFile) {
    const std::string sheet = writeSheet("things", frame("thing", "{{0,0},{2,2}}"));
    cache->addSpriteFramesWithFile(sheet);
    // A roundabout spelling of the same path. A batch refuses sprites of another texture, so the
    // child count of 1 shows that both names led to one texture.
    CCSpriteBatchNode* batch = CCSpriteBatchNode::create(folder + "./other/..//things.pvr.ccz", 29);
    ASSERT_NE(batch, nullptr);
    batch->addChild(CCSprite::createWithSpriteFrameName("thing"));
    EXPECT_EQ(batch->getChildrenCount(), 1);
    cache->removeSpriteFramesFromFile(sheet);
}

TEST_F(SpriteFrameCacheTest, TellsWhetherTheFilesOfASheetAreDamaged) {
    const std::string whole = writeSheet("whole", ""), cut = writeSheet("cut", ""), empty = writeSheet("empty", "");
    // Overwrites single files of sheets that were written whole: one loses the end of its texture,
    // the other its whole list.
    write("cut.pvr.ccz", samples::kPng.substr(0, samples::kPng.size() - 20));
    write("empty.plist", "");
    for (const std::string& sheet : {whole, cut, empty}) cache->addSpriteFramesWithFile(sheet);
    // Comes before isDamaged() so that the answers are about finished loads.
    CCTextureCache::sharedTextureCache()->finishLoading();
    EXPECT_FALSE(cache->getTexture(whole)->isDamaged());
    EXPECT_TRUE(cache->getTexture(cut)->isDamaged());
    // Without a readable list no texture is known, which is null and not a damaged texture.
    EXPECT_EQ(cache->getTexture(empty), nullptr);
    for (const std::string& sheet : {whole, cut, empty}) cache->removeSpriteFramesFromFile(sheet);
}

TEST_F(SpriteFrameCacheTest, LeavesOutWhatIsDamaged) {
    // Places with missing or surplus numbers, a negative width, a width beyond the range of int,
    // and one that is not a number.
    const std::string damaged[] = {"", "{{0,0},{2}}", "{{0,0},{2,2},{3,3}}", "{{0,0},{-2,2}}", "{{0,0},{1e30,2}}", "{{0,0},{nan,2}}"};
    std::string frames = frame("good", "{{0, 0}, {2, 2}}", "<key>offset</key><string>{1.5,-2}</string>");
    // The place is part of the name, so that each record has its own key and can be looked up
    // below.
    for (const std::string& place : damaged) frames += frame("damaged" + place, place);
    frames += frame("damaged offset", "{{0,0},{2,2}}", "<key>offset</key><string>{1}</string>") + "<key>no record</key><true/>";
    const std::string sheet = writeSheet("damaged", frames);
    cache->addSpriteFramesWithFile(sheet);
    // One bad record must not cost the sheet its good ones. This place also has spaces after its
    // commas, which are allowed.
    ASSERT_NE(cache->spriteFrameByName("good"), nullptr);
    EXPECT_EQ(cache->spriteFrameByName("good")->getOffset(), CCPoint(1.5f, -2));
    for (const std::string& place : damaged) EXPECT_EQ(cache->spriteFrameByName("damaged" + place), nullptr) << place;
    EXPECT_EQ(cache->spriteFrameByName("damaged offset"), nullptr);
    EXPECT_EQ(cache->spriteFrameByName("no record"), nullptr);
    cache->removeSpriteFramesFromFile(sheet);

    // Nothing is expected of these two calls except that they return.
    write("no sheet.plist", "<plist><dict/></plist>");
    cache->addSpriteFramesWithFile(folder + "no sheet.plist");
    cache->addSpriteFramesWithFile(folder + "missing.plist");
}

}  // namespace
