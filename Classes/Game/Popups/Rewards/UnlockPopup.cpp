/*
 * Builds the announcement of a single node, steered by a table with one row for each kind. The
 * kind picks the title, the sort of picture and the margins; the node supplies the name and the
 * picture itself. The protected steps are shared with derived popups, which may pass a null node
 * as long as they replace buildContent() and stay away from the steps that read the node.
 */
#include "Popups/Rewards/UnlockPopup.h"

#include "Case/Node.h"
#include "Case/characters.h"
#include "Effect/NpcGAF.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

enum class Picture { Thing, Scene, Person };

// In the order of UnlockPopup::Kind.
const struct {
    // Rows are found by the value of the kind, so a new kind needs its row at the same place. An
    // empty string means no subtitle, no sheet of its own or no special background.
    const char *name, *titleKey, *subtitleKey;
    Picture picture;
    const char *sheet, *background;
    int pictureMargin, nameMargin, buttonMargin;
} kKinds[] = {
    {"NewCluePopup", "TitleNewClue", "", Picture::Thing, "", "", 30, 0, 0},
    {"NewLabSamplePopup", "TitleNewLabSample", "", Picture::Thing, "", "", 30, 0, 0},
    {"NewCrimeScenePopup", "NewStage", "", Picture::Scene, "", "", 20, -18, 30},
    {"MurderWeaponPopup", "MurderWeaponFoundTitle", "MurderWeaponFoundSubtitle", Picture::Thing, "", "", 20, -18, 30},
    {"NewSuspectPopup", "NewSuspect", "", Picture::Person, "newsuspect", "newsuspect_background", 20, -18, 30},
    {"KeyItemPopup", "TitleNewClue", "", Picture::Thing, "newclue", "newclue_background", 20, -18, 30},
};

}  // namespace

UnlockPopup* UnlockPopup::create(Kind kind, Node* node) {
    auto* popup = autoreleased(new UnlockPopup(node, kBlue));
    // The constructor leaves the kind at kClue, so it has to be set before the table is read for
    // the sheet or the name.
    popup->_kind = kind;
    const std::string sheet = kKinds[kind].sheet;
    // For kSuspect this gives "data/app/ui/popup/newsuspect/newsuspect_popup.plist". The popup
    // holds the sheet, so it stays loaded while the background is on show.
    if (!sheet.empty()) popup->_sheet.emplace("data/app/ui/popup/" + sheet + "/" + sheet + "_popup.plist");
    return popup;
}

UnlockPopup::UnlockPopup(Node* node, int style) : ComposedPopup(style, 920, kCloseButton | kTapOutside | kCityThemed), _node(node) {}
// Defined here, where Node is a complete type; the header only declares it.
UnlockPopup::~UnlockPopup() = default;

std::string UnlockPopup::getName() const { return kKinds[_kind].name; }

void UnlockPopup::buildContent() {
    const auto& kind = kKinds[_kind];
    // A suspect node gets its heading from its own kind, whatever kind the popup was created with.
    addHeading(_node->getKind() == NodeKind::Suspect ? "NewSuspect" : kind.titleKey);
    if (*kind.subtitleKey) addSubtitle(TextManager::getText(kind.subtitleKey), 0, 0, -1, 1.6f);
    addPicture(kind.background, kind.pictureMargin);
    if (kind.picture == Picture::Scene) {
        setScenePicture();
    } else if (kind.picture == Picture::Person) {
        addCharacter(_node->getId());
    } else if (CCSprite* thing = _createPicture()) {
        // Scaled to fit the 720 by 512 picture area. Without a picture file this step is skipped,
        // and the title and name still appear.
        thing->setScale(utils::getNodeFitScale(thing, CCSize(kPictureWidth, kPictureHeight)));
        getIllustration()->addNode(thing, CCPointZero, 0, true);
    }
    addDescription(TextManager::getText(_node->getName()), 792, 0, kind.nameMargin);
    addButtons(nullptr, 20, kind.buttonMargin, 0);
}

void UnlockPopup::playOpenAnimation() {
    ComposedPopup::playOpenAnimation();
    // Derived popups never set the kind, so they open without this sound.
    if (_kind == kKeyItem) SoundManager::getInstance()->playEffect("ho/ho_clue");
}

// --- steps

void UnlockPopup::addHeading(const std::string& titleKey) {
    addTitle(TextManager::getText(titleKey), 0);
    getTitle()->fitToWidth(CCSize(700, 9999));
}

void UnlockPopup::addPicture(const std::string& background, int marginBottom) {
    addIllustration(kPictureWidth, kPictureHeight, marginBottom);
    if (!background.empty()) getIllustration()->setPicture(background);
}

CCSprite* UnlockPopup::_createPicture() const {
    // An empty path means that the file wasn't found; both callers take null as "no picture".
    const std::string path = FileUtils::resolveContentPath(utils::resolveResourcePath(_node->getViewResource(), ".webp"));
    return path.empty() ? nullptr : CCSprite::create(path);
}

void UnlockPopup::setScenePicture() {
    if (CCSprite* scene = _createPicture()) getIllustration()->setPicture(scene, true);
}

// Stands on the lower edge.
void UnlockPopup::addCharacter(int characterId) {
    CCSprite* still = NpcGAF::create(utils::resolveGafPath(characterId), "normal", "")->playExpression();
    if (!still) return;
    // With the anchor at the middle of the feet, the position below, 512 / 2 = 256 under the
    // centre, puts the figure on the lower edge at any scale.
    still->setAnchorPoint({0.5f, 0});
    still->setScale(1.2f);
    getIllustration()->addNode(still, {0, -kPictureHeight / 2}, 0, false);
}

}  // namespace vorlane
