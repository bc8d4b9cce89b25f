/*
 * Celebrates a crown won on a stage, with the scene, the crown, the score and an offer to share.
 * The crown number, clamped in create(), picks text, frame and colour from one table, so picture
 * and description always match.
 */
#include "Popups/Rewards/NewCrownPopup.h"

#include <algorithm>

#include "Case/Node.h"
#include "Popups/Rewards/prizes.h"
#include "Popups/Social/ShareOffer.h"
#include "Text/Language.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

// Indexed by the enum Crown, so the rows must stay in the order gold, silver, bronze.
constexpr struct {
    const char *textKey, *frame;
    ccColor3B color;
} kCrowns[] = {
    {"GoldCrownDescription", "newcrown_gold", {244, 179, 15}},
    {"SilverCrownDescription", "newcrown_silver", {207, 207, 207}},
    {"BronzeCrownDescription", "newcrown_bronze", {216, 111, 38}},
};

}  // namespace

NewCrownPopup* NewCrownPopup::create(Node* stage, int crown, int score, bool isHighScore) {
    // Keeps the index inside kCrowns: -1 becomes Gold and 7 becomes Bronze.
    return autoreleased(new NewCrownPopup(stage, std::clamp<int>(crown, Gold, Bronze), score, isHighScore));
}

NewCrownPopup::NewCrownPopup(Node* stage, int crown, int score, bool isHighScore)
    : UnlockPopup(stage, kReward), _crown(crown), _score(score), _isHighScore(isHighScore) {}

void NewCrownPopup::buildContent() {
    addHeading("TitleNewCrown");
    addPicture("", 20);
    _buildIllustration();
    _addDescription();
    ShareOffer::addTo(this, {"BtnShare", "", {540, 130}, 20, 20}, MessageCenter::kNews);
}

void NewCrownPopup::_addDescription() {
    std::string text = TextManager::getTextWithArgs(kCrowns[_crown].textKey, {TextManager::getText(getNode()->getName())});
    // Outside the CJK languages the text's own line breaks turn into spaces, so that only the
    // width of the description breaks the lines.
    if (!isCJKLanguage()) utils::replace(text, "\n", " ");
    addDescription(text, 792);
    getDescription()->setMarkedColor(kCrowns[_crown].color);
}

void NewCrownPopup::_buildIllustration() {
    setScenePicture();
    CCNode* picture = getIllustration()->getFront();
    addShine(picture, "newcrown_shine", CCPointZero, 5)->setScale(2.5f);
    presentPrize(addSprite(picture, kCrowns[_crown].frame, {0, 75}));
    TextStyle style(64);
    addLabel(picture, utils::formatNumber(std::to_string(_score)), style, TextStroke(4, ccBLACK, {0, -2}), {0, -110});
    // Set after the score label was added, because this colour is meant for the high score line
    // alone.
    style.color = {255, 214, 107};
    if (_isHighScore) addLabel(picture, TextManager::getText("HOReportHighScore"), style, TextStroke(4, ccBLACK, {0, -2}), {0, -200});
}

}  // namespace vorlane
