#include "Popups/Rewards/UnlockPopup.h"

#include "Case/Node.h"
#include "Case/characters.h"
#include "Effect/NpcGAF.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

UnlockPopup* UnlockPopup::create(Node* node, int style, int contentWidth) { return autoreleased(new UnlockPopup(node, style, contentWidth)); }

UnlockPopup::UnlockPopup(Node* node, int style, int contentWidth)
    : ComposedPopup(style, contentWidth, kCloseButton | kTapOutside | kCityThemed), _node(node) {}

void UnlockPopup::buildContent() {
    addTitle("UNLOCK NODE", 100, 0);
    addDescription("Unlocked Node " + std::to_string(_node->getId()) + "\n Type : " + _node->getType(), 0, false, 0, 0, 120);
    addButtons(nullptr, 0);
}

// --- steps

void UnlockPopup::addHeading(const std::string& titleKey, int marginBottom) {
    addTitle(TextManager::getText(titleKey), marginBottom, 0);
    getTitle()->fitToWidth(CCSize(700, 9999));
}

void UnlockPopup::addPicture(const std::string& background, int marginBottom) {
    addIllustration(kPictureWidth, kPictureHeight, marginBottom);
    if (background.empty()) return;
    if (CCSprite* ground = AssetManager::getInstance()->createSprite(background)) getIllustration()->setPicture(ground, true);
}

CCSprite* UnlockPopup::_createPicture() const {
    const std::string path = FileUtils::resolveContentPath(utils::resolveResourcePath(_node->getViewResource(), ".webp"));
    return path.empty() ? nullptr : CCSprite::create(path);
}

void UnlockPopup::setScenePicture() {
    if (CCSprite* scene = _createPicture()) getIllustration()->setPicture(scene, true);
}

void UnlockPopup::addNodePicture() {
    CCSprite* thing = _createPicture();
    if (!thing) return;
    thing->setScale(utils::getNodeFitScale(thing, CCSize(kPictureWidth, kPictureHeight)));
    getIllustration()->addNode(thing, CCPointZero, 0, true);
}

// Stands on the lower edge.
void UnlockPopup::addCharacter(int characterId) {
    CCSprite* still = NpcGAF::create(utils::resolveGafPath(characterId), "normal", "")->playExpression();
    if (!still) return;
    still->setAnchorPoint({0.5f, 0});
    still->setScale(1.2f);
    getIllustration()->addNode(still, {0, -kPictureHeight / 2}, 0, false);
}

void UnlockPopup::addNameAndButton(int nameMargin, int buttonMargin) {
    addDescription(TextManager::getText(_node->getName()), 792, 0, nameMargin);
    addButtons(nullptr, 20, buttonMargin, 0);
}

}  // namespace vorlane
