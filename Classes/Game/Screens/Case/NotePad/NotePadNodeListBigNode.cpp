/*
 * Gives the tall entry its look by replacing two steps of the base class's build(): the background
 * and the title. The ground chosen in the constructor decides both the panel art and the title's
 * gradient, and both steps measure from the layout's picture centre, so a change to the layout
 * moves them together.
 */
#include "Screens/Case/NotePad/NotePadNodeListBigNode.h"

#include "Font/Textfield.h"
#include "Screens/Case/NotePad/notePadArt.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kBlueTitle = 16, kGoldTitle = 17;  // gradients
constexpr ccColor3B kEdge{11, 28, 46};

}  // namespace

NotePadNodeListBigNode::NotePadNodeListBigNode(Node* node, Ground ground)
    : NotePadNodeListNode(node, {{876, 226}, 186, {113, 113}, 645}), _ground(ground) {}

// What is added first lies lowest. The holder goes in before the gold border, so the picture that
// createPicture() puts into it later still shows beneath the border, and the badge comes last to
// lie on top.
void NotePadNodeListBigNode::createBackground() {
    const CCSize& size = getLayout().size;
    const CCPoint& center = getLayout().pictureCenter;
    const float artScale = notePadArt::getScale();
    const char* frame = _ground == Ground::Blue ? "notepad_slot_blue_background" : "notepad_slot_gold_background";
    notePadArt::addPanel(this, frame, CCRect(36, 36, 192, 16), size, CCPoint(size.width / 2, size.height / 2), artScale);
    CCSprite* shine = addSprite(this, "notepad_slot_reflect", CCPoint(826, 113));
    shine->setAnchorPoint({1, 0.5f});
    utils::scaleToHeight(shine, size.height, true);
    addPictureHolder();
    notePadArt::addPanel(this, "notepad_slot_gold_border", CCRect(70, 70, 4, 4), CCSize(194, 194), center, artScale);
    if (getBadgeFrame().empty()) return;
    addSprite(this, getBadgeFrame(), center + CCPoint(-77, 77))->setRotation(getBadgeTurn());
}

// With the picture centre at (113, 113) the title's upper left corner is (220, 215). The
// description hangs from the lower edge of the fitted title, so without a title there is no
// description either.
void NotePadNodeListBigNode::createTitle() {
    const float left = getLayout().pictureCenter.x + 107;
    const float top = getLayout().pictureCenter.y + 102;
    const int gradient = utils::getCityTextStyle(_ground == Ground::Blue ? kBlueTitle : kGoldTitle, true);
    Textfield* title = Textfield::createWithGradient(getActionText(), TextStyle(64), TextStroke(4, kEdge), gradient);
    if (!title) return;
    title->fitInto(CCSize(640, 80));
    title->setAnchorPoint({0, 1});
    title->setPosition(left, top);
    addChild(title);

    TextStyle style;
    style.horizontalAlignment = kTextLeft;
    style.verticalAlignment = kTextTop;
    addText(this, TextManager::getText(getDescriptionKey()), style, TextStroke(2, kEdge), {left + 6, title->boundingBox().getMinY() - 4}, {350, 125})
        ->setAnchorPoint({0, 1});
}

}  // namespace vorlane
