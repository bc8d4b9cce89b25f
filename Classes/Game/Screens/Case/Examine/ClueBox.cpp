#include "Screens/Case/Examine/ClueBox.h"

#include "Case/ClueNode.h"
#include "Font/Textfield.h"
#include "Screens/Case/Examine/CaseScreenForensic.h"
#include "Screens/Case/starPrice.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kFrameScale = 2;
const CCSize kButtonSize(320, 120);

struct NoticeColors {
    ccColor3B text, outline;
};
NoticeColors getNoticeColors() {
    switch (utils::getCityId()) {
        case 4: return {{247, 217, 128}, {50, 15, 0}};
        case 6: return {{207, 253, 255}, ccBLACK};
        default: return {{0, 220, 255}, {0, 91, 115}};
    }
}

}  // namespace

ClueBox* ClueBox::create(ClueNode* clue, CaseScreenForensic* tab) { return autoreleased(new ClueBox(clue, tab)); }

ClueBox::ClueBox(ClueNode* clue, CaseScreenForensic* tab) : _clue(clue), _tab(tab) {
    if (CCSprite* frame = AssetManager::getInstance()->createSprite("casescreen_forensic_box")) {
        frame->setScale(kFrameScale);
        _size = frame->boundingBox().size;
        addChild(frame);
    }
    if (!clue) return;
    _buildPicture();
    if (clue->getState() == NodeState::Open) {
        _buildButton();
        _buildNotice();
    } else if (CCSprite* check = AssetManager::getInstance()->createSprite("casescreen_forensic_OK")) {
        check->setPositionY(60 - _size.height / 2);
        addChild(check);
    }
}

void ClueBox::_buildPicture() {
    const std::string path = FileUtils::resolveContentPath(utils::resolveResourcePath(_clue->getViewResource(), ".webp"));
    CCSprite* picture = path.empty() ? nullptr : CCSprite::create(path);
    if (!picture) return;
    picture->setScale(utils::getNodeFitScaleCapped(picture, CCSize(_size.width - 60, _size.height - 90), 1));
    picture->setPositionY(20);
    addChild(picture);
}

void ClueBox::_buildButton() {
    _button = ControlButton::createColored(kButtonGreen, this, &ClueBox::_onExamine);
    if (!_button) return;
    _button->setPreferredSize(kButtonSize);
    _button->setPositionY(45 - _size.height / 2);
    setStarPrice(_button, "BtnActionExamine", _clue->getStarCost(), CCSize(280, 64));
    addChild(_button);
}

void ClueBox::_buildNotice() {
    constexpr float kSmall = 0.75f;
    const NoticeColors colors = getNoticeColors();
    TextStyle style(0, 64);
    style.color = colors.text;
    Textfield* notice = Textfield::create(TextManager::getText("CasePageNewNotice"), style, TextStroke(3, colors.outline));
    if (!notice) return;
    notice->setPosition(_size.width / 2 - notice->boundingBox().size.width / 2 - 30, _size.height / 2 - 50);
    notice->setScale(kSmall);
    notice->runAction(CCRepeatForever::create(CCSequence::create(CCEaseSineIn::create(CCScaleTo::create(0.2f, 1)), CCDelayTime::create(0.5f),
                                                                 CCEaseSineIn::create(CCScaleTo::create(0.2f, kSmall)))));
    addChild(notice);
}

void ClueBox::setOpacity(GLubyte opacity) {
    CCNodeRGBA::setOpacity(opacity);
    utils::setOpacityRecursive(this, opacity);
}

void ClueBox::_onExamine(CCObject*, unsigned) { _tab->examine(this); }

}  // namespace vorlane
