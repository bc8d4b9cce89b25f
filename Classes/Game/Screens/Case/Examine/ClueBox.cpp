/*
 * Fills one place on the clue table, once, from the state its clue has at construction. An open
 * clue gets its picture, a button with the star price and a beating notice; in another state it
 * gets the name of the result and a check mark. A press is handed to the tab, which does the
 * examining, and explain() later shows the result large in a tooltip. Nothing here follows a
 * change of state, so a clue that has changed needs a new box.
 */
#include "Screens/Case/Examine/ClueBox.h"

#include "App/cityLook.h"
#include "Case/ClueNode.h"
#include "Case/SuspectNode.h"
#include "Font/Textfield.h"
#include "Screens/Case/Desk.h"
#include "Screens/Case/Examine/CaseScreenForensic.h"
#include "Screens/Case/starPrice.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/Tooltip.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kFrameScale = 2;
const CCSize kButtonSize(320, 120);

}  // namespace

ClueBox* ClueBox::create(ClueNode* clue, CaseScreenForensic* tab) { return autoreleased(new ClueBox(clue, tab)); }

// _size must be known before the _build methods run, as they place their parts by it. An empty
// place stops after its frame: the helpers read _clue without a test.
ClueBox::ClueBox(ClueNode* clue, CaseScreenForensic* tab) : _clue(clue), _tab(tab) {
    CCSprite* frame = addSprite(this, clue ? "casescreen_forensic_box" : "casescreen_forensic_place");
    frame->setScale(kFrameScale);
    _size = frame->boundingBox().size;
    if (!clue) return;
    _buildPicture();
    if (clue->getState() == NodeState::Open) {
        _buildButton();
        _buildNotice();
    } else {
        _buildName();
        addSprite(this, "casescreen_forensic_OK", {0, 60 - _size.height / 2});
    }
}

ClueBox::~ClueBox() = default;

CCSprite* ClueBox::_createPicture(const CCSize& room) const {
    CCSprite* picture = CCSprite::create(FileUtils::resolveContentPath(utils::resolveResourcePath(_clue->getExamineViewResource(), ".webp")));
    if (picture) picture->setScale(utils::getNodeFitScale(picture, room));
    return picture;
}

void ClueBox::_buildPicture() {
    const bool hasName = _clue->getState() != NodeState::Open;
    // Leaves 30 free at either side, and more height when a name stands below. A frame of 500 by
    // 600 would give 440 by 350 with the name and 440 by 510 without.
    CCSprite* picture = _createPicture(CCSize(_size.width - 60, _size.height - (hasName ? 250 : 90)));
    if (!picture) return;
    picture->setPositionY(hasName ? 84 : 20);
    addChild(picture);
}

void ClueBox::_buildName() {
    const Node* result = _clue->getResult();
    const std::string name = TextManager::getText(result ? result->getName() : _clue->getName());
    addText(this, name, TextStyle(40), TextStroke(2, {11, 28, 46}), {0, 166 - _size.height / 2}, {_size.width - 90, 90});
}

void ClueBox::explain() {
    constexpr float kWidth = 700, kHeight = 520, kTextHeight = 60;
    // An empty place and a clue without a result both end up without a picture, so past the return
    // below result is never null.
    const Node* result = _clue ? _clue->getResult() : nullptr;
    CCSprite* picture = result ? _createPicture(CCSize(kWidth, kHeight)) : nullptr;
    if (!picture) return;
    // Evidence completes a sentence about the killer.
    const bool isEvidence = result->getKind() == NodeKind::Evidence && !static_cast<const EvidenceNode*>(result)->getRelatedTo().empty();
    const std::string text = isEvidence ? TextManager::getText("AttributeKiller") + " " + TextManager::getText(result->getInfo())
                                        : TextManager::getText(result->getName());
    TextStyle style(40, ccBLACK);
    const CCSize size = picture->boundingBox().size;
    CCNode* content = CCNode::create();
    // The parts lie around the origin. With a picture 400 high the content is 460: the picture
    // spans -170 to 230, and the text sits at -200, in the middle of the 60 left below it.
    content->setContentSize(CCSize(kWidth, size.height + kTextHeight));
    picture->setPositionY(kTextHeight / 2);
    content->addChild(picture);
    addLabel(content, text, style, TextStroke::none, {0, -size.height / 2}, CCSize(kWidth, kTextHeight));
    const CCPoint place = convertToWorldSpace(CCPointZero);
    // A box in the upper half of the window opens its tooltip downwards, a lower one upwards, to
    // where there is more room.
    const int side = place.y > getWindowSize().height / 2 ? Tooltip::Below : Tooltip::Above;
    Tooltip::create(content, place, "clue", Tooltip::Basic, side, -1, 40, this);
    TooltipManager::getInstance()->releaseTooltipFor(this);
}

void ClueBox::_buildButton() {
    _button = ControlButton::createColored(kButtonGreen, this, &ClueBox::_onExamine);
    if (!_button) return;
    _button->setPreferredSize(kButtonSize);
    // Its middle is 45 above the lower edge of the frame, so a button 120 high reaches 15 beyond
    // it.
    _button->setPositionY(45 - _size.height / 2);
    setStarPrice(_button, "BtnActionExamine", _clue->getStarCost(), CCSize(280, 64));
    addChild(_button);
}

void ClueBox::_buildNotice() {
    constexpr float kSmall = 0.75f;
    const CityLook& look = getCityLook();
    Textfield* notice = Textfield::create(TextManager::getText("CasePageNewNotice"), TextStyle(64, look.notice), TextStroke(3, look.noticeEdge));
    if (!notice) return;
    // Measured before the notice is made smaller, so at full size its right edge stays 30 inside
    // the frame.
    notice->setPosition(_size.width / 2 - notice->boundingBox().size.width / 2 - 30, _size.height / 2 - 50);
    notice->setScale(kSmall);
    // One beat lasts 0.9 seconds and ends at the small scale it began with, so the repeat doesn't
    // jump.
    notice->runAction(CCRepeatForever::create(CCSequence::create(CCEaseSineIn::create(CCScaleTo::create(0.2f, 1)), CCDelayTime::create(0.5f),
                                                                 CCEaseSineIn::create(CCScaleTo::create(0.2f, kSmall)))));
    addChild(notice);
}

void ClueBox::addSleeper() { addChild(Desk::createSleeper(1.5f)); }

void ClueBox::setOpacity(GLubyte opacity) {
    // The base call sets the node's own value and the next one reaches what it shows, so a fade
    // run on the box takes its parts along.
    CCNodeRGBA::setOpacity(opacity);
    utils::setOpacityRecursive(this, opacity);
}

void ClueBox::_onExamine() { _tab->examine(this); }

}  // namespace vorlane
