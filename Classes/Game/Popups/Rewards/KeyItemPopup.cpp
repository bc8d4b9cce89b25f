#include "Popups/Rewards/KeyItemPopup.h"

#include "Case/Node.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr const char* kSheet = "data/app/ui/popup/newclue/newclue_popup.plist";
constexpr CCSize kPicture{720, 512};

}  // namespace

KeyItemPopup::KeyItemPopup(Node* node) : ComposedPopup(kBlue, 920, true, true, true), _node(node) {}

KeyItemPopup::~KeyItemPopup() { utils::unloadSpriteSheet(kSheet); }

KeyItemPopup* KeyItemPopup::create(Node* node) {
    auto* popup = new KeyItemPopup(node);
    popup->autorelease();
    return popup;
}

void KeyItemPopup::buildContent() {
    utils::loadSpriteSheet(kSheet);
    addTitle(TextManager::getText(_node->getType() == "suspect" ? "NewSuspect" : "TitleNewClue"), 0, 0);
    getTitle()->fitToWidth({700, kPicture.height});
    addIllustration(static_cast<int>(kPicture.width), static_cast<int>(kPicture.height), 20, 0, 30);
    if (CCSprite* ground = CCSprite::createWithSpriteFrameName("newclue_background")) getIllustration()->setPicture(ground, true);
    const std::string path = FileUtils::resolveContentPath(utils::resolveResourcePath(_node->getViewResource(), ".webp"));
    if (CCSprite* picture = path.empty() ? nullptr : CCSprite::create(path)) {
        picture->setScale(utils::getNodeFitScale(picture, kPicture));
        getIllustration()->addNode(picture, CCPointZero, 0, true);
    }
    addDescription(TextManager::getText(_node->getName()), 792, 0, true, 0, -18, 0);
    addButtons(nullptr, 20, 30, 0);
}

void KeyItemPopup::playOpenAnimation() {
    ComposedPopup::playOpenAnimation();
    SoundManager::getInstance()->playEffect("ho/ho_clue");
}

}  // namespace vorlane
