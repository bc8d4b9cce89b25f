/*
 * Builds the popup out of drawn rectangles, sprites and built-in texts around a content node whose
 * origin is the middle of the popup, and passes the player's choice on to a delegate. The
 * constructor places the parts from back to front: bands, banner, then the button. A tap on the
 * button reports true and leaves the popup open, while closing reports false once.
 */
#include "App/AppUpdatePopup.h"

#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Text/builtinTexts.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1258, kHeight = 900;
constexpr float kBannerWidth = 1260, kBannerHeight = 424;
constexpr float kBandHeight = 15;  // above and below the banner

// Takes channels from 0 to 255 and gives them as 0 to 1, so 214 becomes about 0.84. Without the
// casts the integer division would turn any channel below 255 into 0.
ccColor4F makeColor(int r, int g, int b, float alpha) {
    return {static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255, alpha};
}

}  // namespace

AppUpdatePopup* AppUpdatePopup::create(bool optional) { return autoreleased(new AppUpdatePopup(optional)); }

AppUpdatePopup::AppUpdatePopup(bool optional) : Popup(kBlue, kWidth, kHeight, optional ? kCloseButton : 0) {
    // The anchor is the lower left corner, so the figure stands at 212 + 15 = 227, on the top edge
    // of the upper band.
    CCSprite* harper = addSprite(this, "appupdate_harper", {-592, kBannerHeight / 2 + kBandHeight});
    harper->setScale(1.5f);
    harper->setAnchorPoint(CCPointZero);
    addRibbon(getBuiltinText(builtin::greatNews), {optional ? 120.0f : 150.0f, 330}, 760);  // beside the close button
    _buildBands();
    _buildBanner();
    _buildUpdateButton();
}

void AppUpdatePopup::_buildBands() {
    const ccColor4F dark = makeColor(12, 28, 52, 0.2f), darker = makeColor(10, 23, 44, 0.5f);
    const ccColor4F light = makeColor(214, 241, 255, 0.3f), faint = makeColor(214, 241, 255, 0.1f);
    QBDrawNode *upper = QBDrawNode::create(), *lower = QBDrawNode::create();
    upper->drawRect({0, 0, kWidth, kBandHeight}, {dark, dark, darker, darker});
    upper->setPosition(-kWidth / 2, kBannerHeight / 2);
    getContentNode()->addChild(upper);
    lower->drawRect({0, 0, kWidth, kBandHeight}, {light, light, faint, faint});
    lower->setPosition(-kWidth / 2, -kBannerHeight / 2 - kBandHeight);
    getContentNode()->addChild(lower);
}

void AppUpdatePopup::_buildBanner() {
    QBDrawNode* stencil = QBDrawNode::create();
    // Reaches from -630 to 630, one unit past the popup on both sides, so the clipped picture
    // leaves no gap at the edges.
    stencil->drawRect({-kBannerWidth / 2, -kBannerHeight / 2, kBannerWidth, kBannerHeight}, {0, 0, 0, 1});
    CCClippingNode* banner = CCClippingNode::create(stencil);
    getContentNode()->addChild(banner);
    utils::scaleToSize(addSprite(banner, "appupdate_bg"), kBannerWidth, kBannerHeight);
    addSparkles(banner, "data/app/ui/popup/appupdate/appupdate_popup", "appupdate_particle", CCPointZero, 200, 200);
    addLabel(banner, getBuiltinText(builtin::newVersionAvailable), TextStyle(70), TextStroke(2.5f, ccBLACK, {0, -3}), CCPointZero);
}

void AppUpdatePopup::_buildUpdateButton() {
    ControlButton* button =
        ControlButton::createColoredWithTitle(getBuiltinText(builtin::updateNow), kButtonGreen, {640, 130}, this, &AppUpdatePopup::_onUpdate);
    // Puts the lower edge of the button 40 above that of the popup: a height of 130 gives 65 - 450
    // + 40 = -345.
    button->setPositionY(button->boundingBox().size.height / 2 - kHeight / 2 + 40);
    addControl(button, 0);
}

void AppUpdatePopup::close() {
    // Read before the base class acts, so that a second call during the closing animation doesn't
    // tell the delegate again.
    const bool wasClosing = getState() == kClosing;
    Popup::close();
    if (_updateDelegate && !wasClosing) _updateDelegate->onUpdateButton(false);
}

// Stays open: the player may come back from the store without the new version.
void AppUpdatePopup::_onUpdate() {
    if (_updateDelegate) _updateDelegate->onUpdateButton(true);
}

}  // namespace vorlane
