/*
 * Runs the whole packer on small sources in a temporary folder and judges it by the text that
 * pack() returns and the files that are there afterwards. The first tests follow a source through
 * its life: made once, left alone while nothing changes, made again when it or something it uses
 * changes, and cleared away when it goes. Within a test the calls of pack() build on one another,
 * because the folder keeps what earlier calls left.
 */
#include <gtest/gtest.h>

#include "TempContent.h"

namespace {

bool says(const std::string& text, const std::string& part) { return text.find(part) != std::string::npos; }

TEST(Packer, MakesOnlyWhatChangedAndRemovesWhatIsGone) {
    TempContent content;
    content.put("drawing/style.blocks", "colour main #f00\n");
    content.put("drawing/house.blocks", "block house\n  box fill=main\n");
    content.put("ui/a.sheet", "use house\nhome 10x10\n  house\n");
    content.put("ui/b.sheet", "plain 10x10\n  box fill=main\n");
    content.put("words.json", "{\"a\": 1}");
    // The three are both sheets and words.json; the .blocks files are only used by others and
    // don't count.
    EXPECT_TRUE(says(content.pack(), "3 of 3"));
    EXPECT_EQ(content.pack(), "");

    // Only a.sheet uses house, so one source is made again. The colour main is in b.sheet as well
    // as in house, so the change of style.blocks further down reaches both sheets.
    content.put("drawing/house.blocks", "block house\n  oval fill=main\n");
    EXPECT_TRUE(says(content.pack(), "1 of 1"));
    content.put("drawing/style.blocks", "colour main #0f0\n");
    EXPECT_TRUE(says(content.pack(), "2 of 2"));

    std::filesystem::remove(content.root / "pack/ui/b.plist");
    EXPECT_TRUE(says(content.pack(), "1 of 1")) << "a made file that somebody deleted comes back";
    content.remove("ui/a.sheet");
    // Taking away the source isn't enough: it is this run that clears both files made from it.
    content.pack();
    EXPECT_FALSE(content.has("ui/a.plist") || content.has("ui/a.pvr.ccz"));
    EXPECT_TRUE(content.has("ui/b.plist") && content.has("words.json"));
}

TEST(Packer, AFileMayMoveFromOneSourceToAnother) {
    TempContent content;
    content.put("a.pictures", "x.png 4x4\n  box\ny.png 4x4\n  box\n");
    content.put("b.pictures", "z.png 4x4\n  box\n");
    content.pack();
    // Clearing away what a.pictures no longer makes mustn't take the y.png that now comes from
    // b.pictures.
    content.put("a.pictures", "x.png 4x4\n  box\n");
    content.put("b.pictures", "y.png 4x4\n  box\nz.png 4x4\n  box\n");
    content.pack();
    EXPECT_TRUE(content.has("x.png") && content.has("y.png") && content.has("z.png"));
}

TEST(Packer, MakesAnewWhatIsDamagedInTheFolderThatCheckoutsShare) {
    TempContent content;
    const std::filesystem::path shared = content.root / ".cache/thistlegrove-packer";
    std::filesystem::create_directories(shared);
    content.put("a.pictures", "x.png 4x4\n  box\n");
    content.pack();
    for (const char* damaged : {"/.packed", "/0"}) {
        // The test doesn't know the name of the entry, so it takes the first. There has to be one,
        // as the iterator isn't compared with its end.
        const auto kept = std::filesystem::directory_iterator(shared / "a.pictures")->path();
        ASSERT_TRUE(std::filesystem::exists(kept.string() + damaged));
        // The stream makes an empty file and closes it at the end of the statement, before the
        // renaming. Renaming leaves the old bytes alone, so another hard link to them would keep
        // its content.
        std::ofstream(kept.string() + damaged + "~");
        std::filesystem::rename(kept.string() + damaged + "~", kept.string() + damaged);
        // With the made files gone, the packer has to bring back x.png although the kept copy is
        // damaged.
        std::filesystem::remove_all(content.root / "pack");
        content.pack();
        EXPECT_GT(content.read("x.png").size(), 0u) << damaged;
    }
}

TEST(Packer, TellsFileAndLineOfMistakes) {
    struct Mistake {
        const char* file;
        const char* text;
        const char* told;
    };
    // The numbers behind some rows: a middle that begins at 8 and is 4 wide ends at 12, outside a
    // frame of 10; the edge of an oval curves between columns 10 and 30, so that part can't be
    // stretched; 48 is no power of two. Where told ends after the line, as in "a.json:2: ", only
    // the place is checked.
    const Mistake mistakes[] = {
        {"a.sheet", "one 10x10\n  box\n\ntwo 10\n", "a.sheet:4: a frame is a name and its size"},
        {"a.sheet", "one 10x10\n  sphere\n", "a.sheet:2: there is no layer or block called sphere"},
        {"a.sheet", "one 10x10\n  icon unicorn\n", "a.sheet:2: the set has no icon unicorn"},
        {"a.sheet", "one 10x10\n  box fill=mauve\n", "a.sheet:2: there is no colour mauve"},
        {"a.sheet", "one 10x10\n  box 0 0 w/q 5\n", "a.sheet:2: \"w/q\" is no number"},
        {"a.sheet", "one 9x9\n  box\none 9x9\n  box\n", "a.sheet:3: there are two frames called one"},
        {"a.sheet", "one 10x10 nine=8,8,4,4\n  box\n", "a.sheet:1: the stretched middle of one lies outside the frame"},
        {"a.sheet", "one 40x40 nine=10,10,20,20\n  oval\n", "a.sheet:1: one changes from left to right within its stretched middle"},
        {"a.sheet", "block b turn\n  box\n", "a.sheet:1: turn means something for every layer"},
        {"a.sheet", "use nothing\n", "a.sheet:1: there is no"},
        {"a.pictures", "floor.pvr.ccz 48x64 tile=yes\n  box\n", "a.pictures:1: the sides of a repeated texture are powers of two"},
        {"a.pictures", "one.gif 4x4\n  box\n", "a.pictures:1: a picture's name ends in"},
        {"a.film", "dot 4x4\n  oval\nfilm 9x9 frames=9\nmove spot\n", "a.film:4: move takes the name of a picture"},
        {"a.film", "film 9x9 frames=9\npose\n  1 4 4\n", "a.film:2: only a film with sequences has a pose"},
        {"a.json", "{\"a\": 1,\n \"b\": [1, 2}\n", "a.json:2: "},
        {"a.json", "{\"a\": 1,\n \"a\": 2}\n", "a.json:2: the key \"a\" stands twice"},
        {"a.json", "{\"a\": 1", "a.json:1: "},
        {"a.strings", "a:1\nb\n", "a.strings:2: key:text or :more text expected"},
        {"a.strings", "a:1\n\n:2\n", "a.strings:3: more text without a key before it"},
        {"a.strings", "# end\n\na:1\n", "a.strings:2: a comment is followed"},
        {"a.doc", "?", "a.doc: the packer does not know this kind of file"},
    };
    for (const Mistake& mistake : mistakes) {
        // A new folder for each row, so that no faulty file is left over for the next.
        TempContent content;
        content.put(mistake.file, mistake.text);
        const std::string told = content.pack();
        EXPECT_TRUE(says(told, mistake.told)) << "told: " << told << "\nwanted: " << mistake.told;
    }
}

TEST(Packer, DrawsStandInsAndListsThemEachTime) {
    TempContent content;
    content.put("a.sheet", "drawn 4x4\n  box\nmissing 30x20\n");
    EXPECT_TRUE(says(content.pack(), "a.sheet has no drawing yet for missing"));
    // Nothing has changed since the first call, yet the note has to come again.
    EXPECT_TRUE(says(content.pack(), "a.sheet has no drawing yet for missing"));
    EXPECT_TRUE(says(content.read("a.plist"), "{30,20}"));
}

TEST(Packer, RefusesTwoSourcesForOneFile) {
    TempContent content;
    content.put("a.pictures", "x.png 4x4\n  box\n");
    content.put("b.pictures", "x.png 4x4\n  box\n");
    EXPECT_TRUE(says(content.pack(), "x.png is also made from"));
}

TEST(Packer, WritesFilmsThatThePlayerReads) {
    TempContent content;
    // Frames under during= count from the start of the sequence: frame 1 of wild is frame 11 of
    // the film.
    content.put("spark.film",
                "film 100x80 frames=20 rate=12 origin=0,0\nsequence calm 1-10\nsequence wild 11-20\nlabel end 20\n"
                "dot 8x8\n  oval\nmove dot\n  1 10 20\n  20 90 20 turn=90 opacity=0\nmove dot during=wild\n  1 50 50\n"
                "pose during=wild\n  1 50 44 turn=3\n");
    content.pack();
    const std::string film = content.read("spark.gaf");
    // A key holds the frame, x and y first, turn and opacity last. The dot that moves during wild
    // gets opacity 0 from frame 1 to 10 and 255 from 11 to 20. The pose stays visible: before wild
    // it stands at 50,40, the middle of the 100x80 film, then at the given 50,44.
    for (const char* part : {"\"rate\":12,\"frames\":20,\"size\":[100,80],\"origin\":[0,0],\"sheet\":\"spark_film.plist\"",
                             "\"sequences\":{\"calm\":[1,10],\"wild\":[11,20]},\"labels\":{\"end\":20}", "[[1,10,20,1,1,0,255],[20,90,20,1,1,90,0]]",
                             "[[1,50,50,1,1,0,0],[10,50,50,1,1,0,0],[11,50,50,1,1,0,255],[20,50,50,1,1,0,255]]",
                             "\"pose\":[[1,50,40,1,1,0,255],[10,50,40,1,1,0,255],[11,50,44,1,1,3,255],[20,50,44,1,1,3,255]]"}) {
        EXPECT_TRUE(says(film, part)) << part << "\n" << film;
    }
    EXPECT_TRUE(content.has("spark_film.plist") && content.has("spark_film.pvr.ccz"));
}

}  // namespace
