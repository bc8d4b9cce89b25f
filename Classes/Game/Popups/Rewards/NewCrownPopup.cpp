#include "Popups/Rewards/NewCrownPopup.h"

#include <algorithm>

#include "Case/Node.h"
#include "Font/Textfield.h"
#include "Popups/Social/ShareOffer.h"
#include "Text/Language.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr struct {
    const char *textKey, *frame;
    ccColor3B color;
} kCrowns[] = {
    {"GoldCrownDescription", "newcrown_gold", {244, 179, 15}},
    {"SilverCrownDescription", "newcrown_silver", {207, 207, 207}},
    {"BronzeCrownDescription", "newcrown_bronze", {216, 111, 38}},
};

Textfield* createText(const std::string& text, const ccColor3B& color, const ccColor3B& stroke) {
    TextStyle style(0, 64);
    style.color = color;
    return Textfield::create(text, style, TextStroke(3, stroke, {0, -2}));
}

}  // namespace

NewCrownPopup* NewCrownPopup::create(Node* stage, int crown, int score, bool isHighScore) {
    return autoreleased(new NewCrownPopup(stage, std::clamp<int>(crown, Gold, Bronze), score, isHighScore));
}

NewCrownPopup::NewCrownPopup(Node* stage, int crown, int score, bool isHighScore)
    : UnlockPopup(stage, kGrey, 920), _crown(crown), _score(score), _isHighScore(isHighScore) {
}

void NewCrownPopup::buildContent() {
    addTitle(TextManager::getText("TitleNewCrown"));
    getTitle()->fitToWidth(CCSize(720, 9999));
    addIllustration(720, 512, 20);
    _buildIllustration();
    _addDescription();
    ShareOffer::addTo(this, {"BtnShare", "", {540, 130}, 20, 20}, [this](const FBHelper::Completion& end) {
        FBHelper::getInstance()->shareNewCrown(_score, TextManager::getText(getNode()->getName()), _crown, end);
    });
}

void NewCrownPopup::_addDescription() {
    std::string text = TextManager::getTextWithArgs(kCrowns[_crown].textKey, {TextManager::getText(getNode()->getName())});
    if (!isCJKLanguage()) utils::replace(text, "\n", " ");
    addDescription(text, 792);
    const std::vector<int>& marked = getDescription()->getMarkupRanges();
    if (marked.size() >= 2) getDescription()->setTextColorRange(marked[0], marked[1], kCrowns[_crown].color);
}

void NewCrownPopup::_buildIllustration() {
    AssetManager* assets = AssetManager::getInstance();
    ComposedPopupIllustration* picture = getIllustration();
    setScenePicture();
    if (CCSprite* shine = assets->createSprite("newcrown_shine")) {
        shine->setScale(2.5f);
        shine->runAction(CCRepeatForever::create(CCRotateBy::create(5, 360)));
        picture->addNode(shine, CCPointZero, 0, true);
    }
    if (CCSprite* crown = assets->createSprite(kCrowns[_crown].frame)) picture->addNode(crown, {0, 75}, 0, false);
    picture->addNode(createText(utils::formatNumber(std::to_string(_score)), ccWHITE, ccBLACK), {0, -110}, 0, false);
    if (_isHighScore) picture->addNode(createText(TextManager::getText("HOReportHighScore"), {33, 246, 255}, {0, 94, 117}), {0, -200}, 0, false);
}

}  // namespace vorlane
