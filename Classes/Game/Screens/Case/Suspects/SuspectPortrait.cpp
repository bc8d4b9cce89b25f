#include "Screens/Case/Suspects/SuspectPortrait.h"

#include "Case/SuspectNode.h"
#include "Effect/AlphaMask.h"
#include "Effect/NpcGAF.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAsset.h"

namespace vorlane {

namespace {

constexpr float kBodyLength = 420;  // below the bust

std::string getFilm(const SuspectNode* suspect) { return utils::resolveResourcePath(suspect->getViewResource(), ".gaf"); }

// Films end at the chest; the rest of the clothes continues their lowest line.
CCSprite* createBody(CCSprite* bust) {
    const CCSize size = bust->getContentSize();
    CCSprite* body = CCSprite::createWithTexture(bust->getTexture(), CCRect(0, 1, size.width, 1));  // pictures of films stand upside down
    body->setPositionY(1 - size.height);
    body->setScaleY(kBodyLength);
    return body;
}

// Of a picture of the whole figure only what the bust lacks: who leans would be seen twice.
void showBelow(CCSprite* figure, float bustHeight) {
    CCRect rest = figure->getTextureRect();
    rest.origin.y += bustHeight - 1;
    rest.size.height -= bustHeight - 1;
    figure->setTextureRect(rest);
    figure->setPositionY(1 - bustHeight);
}

// On the wall behind him, where only its right half can be seen.
CCSprite* createShadow(CCSprite* part) {
    CCRect half = part->getTextureRect();
    half.size.width /= 2;
    half.origin.x += half.size.width;
    CCSprite* shadow = CCSprite::createWithTexture(part->getTexture(), half);
    shadow->setFlipY(part->isFlipY());
    shadow->setScale(part->getScaleX(), part->getScaleY());
    shadow->setAnchorPoint({0, part->getAnchorPoint().y});  // from his middle on
    shadow->setPosition(part->getPosition() + CCPoint(16, -6));
    shadow->setColor(ccBLACK);
    shadow->setOpacity(70);
    return shadow;
}

}  // namespace

void SuspectPortrait::loadAhead(const SuspectNode* suspect) { GAFAsset::create(FileUtils::resolveContentPath(getFilm(suspect))); }

SuspectPortrait* SuspectPortrait::create(SuspectNode* suspect) { return autoreleased(new SuspectPortrait(suspect)); }

SuspectPortrait::SuspectPortrait(SuspectNode* suspect) : _suspect(suspect) {
    setCascadeOpacityEnabled(true);
    _build("normal");
}

void SuspectPortrait::showArrested() {
    removeAllChildren();
    _build("siarrested");
    setOpacity(getOpacity());
}

// Clothes with a pattern have a picture of their own, as long as the body.
void SuspectPortrait::_build(const std::string& mood) {
    CCSprite* bust = NpcGAF::create(getFilm(_suspect), mood, "")->playExpression();
    if (!bust) return;
    const std::string longPicture = FileUtils::resolveContentPath(utils::resolveResourcePath(_suspect->getViewResource() + "_body", ".webp"));
    CCSprite* body = longPicture.empty() ? nullptr : CCSprite::create(longPicture);
    if (body) showBelow(body, bust->getContentSize().height);
    else body = createBody(bust);
    _width = bust->getContentSize().width;
    const float aboveHead = bust->getContentSize().height - AlphaMask(bust).getTop();
    bust->setPosition(CCPointZero);
    for (CCSprite* part : {body, bust}) {
        part->setAnchorPoint({0.5f, 1});
        part->setPositionY(part->getPositionY() + aboveHead);
        addChild(part);
        addChild(createShadow(part), -1);
    }
}

float SuspectPortrait::getWidth() const { return _width * getScale(); }

}  // namespace vorlane
