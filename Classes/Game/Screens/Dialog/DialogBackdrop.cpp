/*
 * Prepares up to two blurred pictures for the space above the text panel and slides the second one
 * in on demand. The constructor renders each picture once into a sprite; only if there is a second
 * one does _buildSplit add its edge and its clipping window. showSplit then moves the edge and the
 * window together, while the picture itself stays where it is and is merely uncovered. Without a
 * second picture the split members stay null, and showSplit returns at once.
 */
#include "Screens/Dialog/DialogBackdrop.h"

#include "Case/CurrentCity.h"
#include "Case/DialogNode.h"
#include "Effect/QBDrawNode.h"
#include "Effect/StillPicture.h"
#include "Screens/Dialog/DialogTextPanel.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kBlur = 0.4f;
constexpr float kFineness = 0.5f;  // of a picture whose details are blurred anyway
constexpr float kSlideTime = 0.2f;
constexpr float kOverlap = 10;  // of the edge over the second picture
constexpr float kBottom = DialogTextPanel::kHeight;

// Null without one.
CCTexture2D* loadPicture(const std::string& name) {
    // An empty name and a file that isn't found both end as an empty path, so callers need to
    // check only for null.
    const std::string path = name.empty() ? "" : FileUtils::resolveContentPath(utils::resolveResourcePath(name, ".webp"));
    return path.empty() ? nullptr : CCTextureCache::sharedTextureCache()->addImage(path);
}

}  // namespace

DialogBackdrop* DialogBackdrop::create(const DialogNode& dialog) { return autoreleased(new DialogBackdrop(dialog)); }

void DialogBackdrop::loadPictures(const DialogNode& dialog) {
    loadPicture(dialog.getAppResource());
    loadPicture(dialog.getSplitScreenResource());
}

DialogBackdrop::DialogBackdrop(const DialogNode& dialog) : _splitIsLeft(dialog.getSplitScreenSide() == "left") {
    setScale(1.1f);
    const bool isFlashback = dialog.getStyle() == "flashback";
    if (CCSprite* place = _createPicture(dialog.getAppResource(), isFlashback)) addChild(place);
    if (CCSprite* picture = _createPicture(dialog.getSplitScreenResource(), isFlashback)) _buildSplit(picture);
}

// Blurred once, and large enough to fill the window above the words.
CCSprite* DialogBackdrop::_createPicture(const std::string& name, bool isFlashback) const {
    CCTexture2D* texture = loadPicture(name);
    StillPicture* still = texture ? StillPicture::create(texture, isFlashback) : nullptr;
    if (!still) return nullptr;
    still->blur(kBlur);
    // Rendered at half size, which leaves a quarter of the pixels. The scale set on the finished
    // sprite makes up for it.
    still->setScale(kFineness);
    CCSprite* picture = utils::renderNodeToSprite(still, false, still->getAnchorPoint());
    const CCSize room(getWindowSize().width, getWindowSize().height - kBottom);
    picture->setScale(utils::getNodeFillScale(picture, room));
    picture->setFlipY(true);
    // The middle of the room above the panel, not of the window.
    picture->setPosition(room.width / 2, kBottom + room.height / 2);
    return picture;
}

void DialogBackdrop::_buildSplit(CCSprite* picture) {
    const bool isElite = CurrentCity::getInstance()->isCurrentCaseElite();
    _splitEdge = createSprite(isElite ? "dialog_elite_splitscreen" : "dialog_splitscreen");
    _splitPicture = picture;
    const float height = getWindowSize().height - kBottom, edgeWidth = 2 * _splitEdge->getContentSize().width;
    // The edge is drawn at twice its width and placed by its middle, so half of that hides it
    // beyond the window. With a frame 60 wide it rests at -60 on the left, or at 2108 on the right
    // of a window 2048 wide.
    _closedX = _splitIsLeft ? -edgeWidth / 2 : getWindowSize().width + edgeWidth / 2;
    _splitEdge->setScale(2, height / _splitEdge->getContentSize().height);
    _splitEdge->setAnchorPoint({0.5f, 1});
    _splitEdge->setPosition(_closedX, getWindowSize().height);
    for (CCSprite* part : {_splitPicture, _splitEdge}) part->setOpacity(0);

    // Enough to reach the window's side from the farthest open place. In a window 2048 wide with
    // an edge of 120 that is 1224: opened to 1104 from the left, it covers everything from -120
    // on.
    const float width = getWindowSize().width / 2 + edgeWidth + 80;
    _splitWindow = QBDrawNode::create();
    // Drawn to one side of its own origin, so that the node's x is the border of the second
    // picture.
    _splitWindow->drawRect({_splitIsLeft ? -width : 0, kBottom, width, height}, {1, 1, 1, 1});
    _splitWindow->setPositionX(_closedX);
    // The rectangle is the stencil: moving it changes what is seen of the picture, not where the
    // picture lies.
    CCClippingNode* clip = CCClippingNode::create(_splitWindow);
    clip->addChild(picture);
    addChild(clip);
    addChild(_splitEdge);
}

void DialogBackdrop::showSplit(bool shown, bool speakerIsLeft) {
    // The speaker's side counts only when the state changes. A split that is already open stays
    // put when the other side begins to speak.
    if (!_splitPicture || shown == _splitShown) return;
    _splitShown = shown;
    const float x = shown ? getWindowSize().width / 2 + (speakerIsLeft ? 80 : -80) : _closedX;
    const float overlap = shown ? kOverlap : 0;
    // CCMoveTo and CCFadeTo start from the present values, so a slide that is turned round halfway
    // goes on from there without a jump.
    for (CCNode* node : std::initializer_list<CCNode*>{_splitPicture, _splitEdge, _splitWindow}) node->stopAllActions();
    _splitEdge->runAction(CCMoveTo::create(kSlideTime, {x - overlap, getWindowSize().height}));
    _splitWindow->runAction(CCMoveTo::create(kSlideTime, {x, 0}));
    for (CCSprite* part : {_splitPicture, _splitEdge}) part->runAction(CCFadeTo::create(kSlideTime, shown ? 255 : 0));
}

}  // namespace vorlane
