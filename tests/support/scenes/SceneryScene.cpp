/*
 * Shows the chapters found in the content folders, each with its scenery and theatre. The
 * constructor collects and sorts their names; a tap moves _chapter or _step, and _show() builds
 * both nodes anew from these. The two counters grow on and are wrapped where they are read, which
 * needs at least one chapter in the list.
 */
#include <algorithm>
#include <filesystem>
#include <vector>

#include "Json/CCJSONConverter.h"
#include "Json/contentJSON.h"
#include "Screens/Dialog/ChapterScenery.h"
#include "Screens/Dialog/ChapterTheatre.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"
#include "support/installDownload.h"
#include "support/play/TestScenes.h"

namespace fs = std::filesystem;

namespace vorlane {

namespace {

constexpr float kShares[] = {0, 0.3f, 0.6f, 1};

// The scenery of all cases, one chapter after the other: a tap on the left shows how far it goes on, one on the right the next chapter.
class SceneryScene : public CCLayer {
public:
    static CCScene* createScene() {
        // Has to come before the constructor, which looks through the folders just once.
        installDownload("");
        CCScene* scene = CCScene::create();
        scene->addChild(autoreleased(new SceneryScene));
        return scene;
    }

    void ccTouchesEnded(CCSet* touches, CCEvent*) override {
        const bool isNextChapter = static_cast<CCTouch*>(touches->anyObject())->getLocation().x > getContentSize().width / 2;
        if (isNextChapter) ++_chapter;
        // Another chapter starts at share 0. After share 1 comes step 4, and 4 % 4 leads back to
        // 0.
        _step = isNextChapter ? 0 : _step + 1;
        _show();
    }

private:
    SceneryScene() {
        for (const std::string& root : {FileUtils::getBundlePath() + "data/content/", FileUtils::getContentUpdatePath()}) _findChapters(root);
        std::sort(_chapters.begin(), _chapters.end());
        setTouchEnabled(true);
        _show();
    }

    void _findChapters(const fs::path& root) {
        for (const fs::directory_entry& file : fs::recursive_directory_iterator(root)) {
            const std::string name = fs::relative(file.path(), root).replace_extension().string();
            // "_chapter" and one digit make nine characters, so "a_chapter2" is taken and
            // "a_chapter2_np" is not.
            const bool isChapter = name.find("_chapter") == name.size() - 9 && file.path().extension() == ".webp";
            if (isChapter) _chapters.push_back(name);
        }
    }

    void _show() {
        const std::string& chapter = _chapters[_chapter % _chapters.size()];
        const float share = kShares[_step % std::size(kShares)];
        removeAllChildren();
        // The theatre needs the opening of the scenery, and is added after it to stand in front.
        auto* scenery = ChapterScenery::create(chapter);
        auto* theatre = ChapterTheatre::create(scenery->getOpening(), _findKiller(chapter));
        scenery->setProgress(share);
        theatre->setProgress(share);
        addChild(scenery);
        addChild(theatre);
    }

    // He sits there in the last chapter.
    std::string _findKiller(const std::string& chapter) const {
        // Raises the last digit: if "a_chapter3" exists, "a_chapter2" isn't the last one and gets
        // no killer. This relies on chapter numbers of one digit.
        const std::string next = chapter.substr(0, chapter.size() - 1) + static_cast<char>(chapter.back() + 1);
        if (std::find(_chapters.begin(), _chapters.end(), next) != _chapters.end()) return "";
        const fs::path folder = fs::path(chapter).parent_path();
        // Cuts off "case_": the folder "case_12" leads to C12.json.
        const std::string number = folder.filename().string().substr(5);
        CCDictionary* record = CCJSONConverter::sharedConverter()->dictionaryFromString(
            readContentJSON((folder / ("C" + number + ".json")).string(), FileUtils::readContentFile));
        CCDictionary* nodes = utils::getDictionaryForKey(record, "nodes");
        // Node 777 gives the killer as the number of another node, whose view_resource names the
        // animation.
        const std::string killer = std::to_string(utils::getIntForKey(utils::getDictionaryForKey(nodes, "777"), "killer"));
        return (folder / utils::getStringForKey(utils::getDictionaryForKey(nodes, killer), "view_resource")).string() + ".gaf";
    }

    std::vector<std::string> _chapters;  // as ChapterScenery takes them
    std::size_t _chapter = 0, _step = 0;
};

const TestScene scenery("scenery", &SceneryScene::createScene);

}  // namespace

}  // namespace vorlane
