/*
 * Shows a picture on a pressable frame, with a tooltip for as long as the finger stays on it.
 * FactBox holds the button, the touch handling and the loading of the picture, while the derived
 * boxes for attributes and evidence supply the text through getTooltipText. Only an evidence box
 * may stand without a node; its button is then kept blocked, so no touch leads to code that reads
 * the node. An evidence box also carries at most one comparison mark, which showComparison
 * replaces and clearMark removes.
 */
#include "Screens/Case/Suspects/FactBox.h"

#include "Case/SuspectNode.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/Tooltip.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kTooltipWidth = 400, kTooltipPadding = 40;

CCSprite* createPart(const std::string& part) { return createSprite("casescreen_suspect_" + part); }

}  // namespace

FactBox::FactBox(Node* node, const std::string& frame) : _node(node), _button(ControlButton::createWithFrame(frame, nullptr, nullptr)) {
    setCascadeOpacityEnabled(true);
    _button->setClickSound("");
    _button->setPressBrightness(1.2f);
    // One handler gets all six events: two of them open the tooltip, the other four release it.
    _button->addTargetWithActionForControlEvents(this, &FactBox::_onTouch,
                                                 CCControlEventTouchDown | CCControlEventTouchDragEnter | CCControlEventTouchDragExit |
                                                     CCControlEventTouchUpInside | CCControlEventTouchUpOutside | CCControlEventTouchCancel);
    setButtonBlocked(!node);
    addChild(_button);
}

FactBox::~FactBox() = default;

// An empty place stays blocked even when the caller asks to unblock it.
void FactBox::setButtonBlocked(bool blocked) { _button->setInteractionBlocked(blocked || !_node); }

void FactBox::setOpacity(GLubyte opacity) {
    CCNodeRGBA::setOpacity(opacity);
    _button->setOpacity(opacity);
}

CCNode* FactBox::createPicture(const CCSize& room) const {
    const std::string file = utils::resolveResourcePath(_node->getViewResource(), ".webp");
    CCSprite* picture = CCSprite::create(FileUtils::resolveContentPath(file));
    // An empty node instead of null lets the callers add the result without a check.
    if (!picture) return CCNodeRGBA::create();
    picture->setScale(utils::getNodeFitScale(picture, room));
    return picture;
}

void FactBox::_onTouch(CCObject* sender, unsigned event) {
    // Sliding off the box releases the tooltip, and sliding back on opens it again.
    if (event != CCControlEventTouchDown && event != CCControlEventTouchDragEnter) {
        return TooltipManager::getInstance()->releaseTooltipFor(this);
    }
    // The position is given in the parent's space, so the parent converts it. Half the button's
    // height leads from its middle to the upper edge, where the tooltip sits.
    const CCPoint top = getParent()->convertToWorldSpace(getPosition()) + CCPoint(0, _button->getContentSize().height / 2);
    Tooltip::createInBox(getTooltipText(), top, "suspectFact", Tooltip::Basic, Tooltip::Above, kTooltipWidth, kTooltipPadding, this);
}

// --- attributes

AttributeBox::AttributeBox(Node* attribute, int multiple) : FactBox(attribute, "casescreen_panel_attribute_bg"), _multiple(multiple) {
    // Reads the node at once, so an attribute must not be null.
    addChild(createPicture(CCSize(106, 106)));
}

AttributeBox* AttributeBox::create(Node* attribute, int multiple) { return autoreleased(new AttributeBox(attribute, multiple)); }

std::string AttributeBox::getTooltipText() const {
    return TextManager::getTextWithArgs("AttributeMultipleSuspects", {std::to_string(_multiple)}) + " " + TextManager::getText(getNode()->getInfo());
}

// --- evidence

EvidenceBox* EvidenceBox::create(EvidenceNode* evidence) { return autoreleased(new EvidenceBox(evidence)); }

// The base class needs the frame before _evidence is set, which is why _getFrame is static and
// takes the evidence as an argument.
EvidenceBox::EvidenceBox(EvidenceNode* evidence) : FactBox(evidence, _getFrame(evidence)), _evidence(evidence) {
    if (!evidence) return;
    if (_isFound(evidence)) addChild(createCard());
    CCSprite* sign = addSprite(this, "casescreen_suspect_evi_info");
    // Puts the sign 6 inside the upper left corner: one 40 wide gets x = 20 + 6 - 110 = -84.
    sign->setPosition(sign->getContentSize().width / 2 + 6 - kSize / 2, kSize / 2 - sign->getContentSize().height / 2 - 6);
}

bool EvidenceBox::_isFound(const EvidenceNode* evidence) {
    // The bar sorts its evidence by the same two states; both tests must agree, or pictures and
    // question marks would mix.
    return evidence->getState() != NodeState::Locked && evidence->getState() != NodeState::NotEnoughStars;
}

std::string EvidenceBox::_getFrame(const EvidenceNode* evidence) {
    const char* look = !evidence ? "empty" : _isFound(evidence) ? "unlocked" : "locked";
    return std::string("casescreen_suspect_evi_") + look;
}

CCNode* EvidenceBox::createCard() const {
    if (!_evidence) return nullptr;
    CCNodeRGBA* card = CCNodeRGBA::create();
    // Lets a fade of the card reach its parts, which are separate sprites.
    card->setCascadeOpacityEnabled(true);
    card->addChild(createPart("evi_unlocked"));
    card->addChild(createPicture(CCSize(190, 180)));
    CCSprite* frame = addSprite(card, "casescreen_suspect_evi_empty_frame");
    frame->setScale(2.4f);
    return card;
}

std::string EvidenceBox::getTooltipText() const {
    // Reads _evidence unchecked, relying on the blocked button of an empty place.
    if (!_isFound(_evidence)) return TextManager::getText("TooltipNoEvidence");
    return TextManager::getText("AttributeKiller") + " " + TextManager::getText(_evidence->getInfo());
}

void EvidenceBox::showComparison(bool match, bool withSound) {
    if (!_evidence) return;
    // An older mark has to go first, or it would stay as a child that nothing points to.
    clearMark();
    _mark = createPart(match ? "evi_match" : "evi_no_match");
    // 16 - 110 = -94, so the mark sits across the lower edge.
    _mark->setPositionY(16 - kSize / 2);
    _mark->setScale(0.2f);
    _mark->runAction(CCFadeIn::create(0.2f));
    _mark->runAction(CCEaseBackOut::create(CCScaleTo::create(0.4f, 1)));
    addChild(_mark, 1);
    if (withSound) SoundManager::getInstance()->playEffect(match ? "case/cse_positivefb" : "case/cse_negativefb");
}

void EvidenceBox::clearMark() {
    if (_mark) _mark->removeFromParent();
    // Needed even after the removal: the next call would otherwise use a mark that may be gone.
    _mark = nullptr;
}

}  // namespace vorlane
