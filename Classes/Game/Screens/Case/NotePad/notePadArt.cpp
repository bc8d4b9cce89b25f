/*
 * Supplies panels, pictures and colours to the notebook, chosen by the city's interface and by
 * whether the current case is elite. The picture functions can be nested without checks: the
 * preview falls back to a default picture when the case has none, and cropping passes null
 * through. The colours are static constants, so the returned references stay valid.
 */
#include "Screens/Case/NotePad/notePadArt.h"

#include <algorithm>

#include "Case/CurrentCity.h"
#include "Case/characters.h"
#include "Effect/NpcGAF.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane::notePadArt {

float getScale() { return utils::hasOwnInterface() ? 2 : 1; }

CCScale9Sprite* addPanel(CCNode* parent, const std::string& frame, const CCRect& insets, const CCSize& size, const CCPoint& position,
                         float artScale) {
    // The panel is built smaller and then scaled up, which enlarges its borders but not its final
    // size: 300 x 100 at scale 2 is built as 150 x 50. The position belongs to the parent and
    // isn't converted. The scale must not be 0.
    const float part = 1 / artScale;
    const CCRect ownInsets(insets.origin.x * part, insets.origin.y * part, insets.size.width * part, insets.size.height * part);
    CCScale9Sprite* panel = vorlane::addPanel(parent, frame, CCSize(size.width * part, size.height * part), position, ownInsets);
    panel->setScale(artScale);
    return panel;
}

CCSprite* createCasePicture(const std::string& resource, const std::string& ending) {
    if (resource.empty()) return nullptr;
    const std::string path = FileUtils::resolveContentPath(utils::resolveResourcePath(resource, ending));
    return path.empty() ? nullptr : CCSprite::create(path);
}

CCSprite* createCasePreview(int caseId) {
    CCSprite* preview = createCasePicture("common:case_preview_" + std::to_string(caseId));
    return preview ? preview : CCSprite::create(utils::getCityResourcePath("data/app/ui/map/map_case_preview_default.webp"));
}

CCSprite* cropToSquare(CCSprite* picture) {
    if (!picture) return nullptr;
    const CCRect whole = picture->getTextureRect();
    const float side = std::min(whole.size.width, whole.size.height);
    // Changes the given sprite: of 200 x 120 the part from x 40 to 160 remains. Cropping it again
    // changes nothing.
    picture->setTextureRect(CCRect(whole.getMidX() - side / 2, whole.getMidY() - side / 2, side, side));
    return picture;
}

CCSprite* createSuspectPicture(int suspectId, const std::string& mood) {
    const std::string film = utils::resolveGafPath(suspectId);
    if (film.empty()) return nullptr;
    CCSprite* picture = NpcGAF::create(film, mood, "")->playExpression();
    if (picture) picture->setAnchorPoint({0.5f, 0.5f});
    return picture;
}

const ccColor3B& getHighlightColor() {
    static const ccColor3B elite{255, 254, 132}, city4{198, 135, 64}, plain{189, 217, 255};
    // Asked first, so an elite case keeps its colour in every city.
    if (CurrentCity::getInstance()->isCurrentCaseElite()) return elite;
    return utils::hasOwnInterface() ? city4 : plain;
}

const ccColor3B& getCostColor() {
    static const ccColor3B elite{255, 229, 0}, plain{255, 204, 51};
    return CurrentCity::getInstance()->isCurrentCaseElite() ? elite : plain;
}

}  // namespace vorlane::notePadArt
