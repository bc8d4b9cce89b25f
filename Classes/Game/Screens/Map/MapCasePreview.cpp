/*
 * Shows the details of one case on the map: picture, number, title and what can be done with it.
 * setCase() copies the id, the case and the state from a pin, and the _show methods derive
 * everything from these three and from what CaseDownloadManager reports. It has to be called again
 * when the state of the download changes, while setProgress() just moves an existing bar. Presses
 * are handed on to the MapScreen.
 */
#include "Screens/Map/MapCasePreview.h"

#include "Case/Case.h"
#include "Content/CaseDownloadManager.h"
#include "Font/Textfield.h"
#include "Popups/Downloads/DownloadBar.h"
#include "Screens/Map/MapScreen.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/ScrollingTextfieldH.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCPoint kPicturePlace(-230, 2), kButtonPlace(179, -122);
constexpr float kPictureSize = 325, kBarScale = 0.73f;
const CCSize kPanel(888, 430), kTallPanel(888, 480), kButton(410, 110), kTitle(430, 170);

std::string getUpperText(const std::string& key) { return TextManager::toUpperCase(TextManager::getText(key)); }

}  // namespace

MapCasePreview* MapCasePreview::create(MapScreen* screen) {
    auto* preview = autoreleased(new MapCasePreview(screen));
    preview->_build();
    return preview;
}

// --- building

void MapCasePreview::_build() {
    setCascadeOpacityEnabled(true);
    _background = addPanel(this, "map_case_details_bg", kPanel, CCPointZero, {80, 80, 88, 88});
    addPanel(this, "map_case_details_pic_bg", {340, 340}, kPicturePlace);
    _buildTexts();
    _buildButtons();
}

Textfield* MapCasePreview::_addText(float size, const ccColor3B& color, const CCPoint& anchor, const CCPoint& position, float width) {
    Textfield* text = Textfield::create("", TextStyle(size, color), TextStroke(size / 20), {width, 0});
    text->setAnchorPoint(anchor);
    text->setPosition(position);
    addChild(text);
    return text;
}

void MapCasePreview::_buildTexts() {
    _number = _addText(32, {196, 220, 241}, {0, 0.5f}, {0, 145});
    _number->setScale(1.2f);
    _title = _addText(32, ccWHITE, {0.5f, 1}, {kButtonPlace.x, 100}, kTitle.width);
    _failure = _addText(32, {255, 177, 45}, {0.5f, 0.5f}, {kButtonPlace.x, 30}, kTitle.width);
    _failure->setString(getUpperText("VR_CaseDownloadFailed"));
    _failure->fitInto(kTitle, 1.8f);

    Textfield* hint = Textfield::createWithStyle(TextManager::getText("VR_CaseDownloadHint"), TextStyle(32, {166, 240, 255}));
    hint->setScale(1.2f);
    _hint = ScrollingTextfieldH::create(hint, 788, 25);
    _hint->setPosition(-4, -210);
    addChild(_hint);
}

ControlButton* MapCasePreview::_addButton(const std::string& textKey, int color, CCControlSelector selector) {
    ControlButton* button = ControlButton::createColoredWithTitle(getUpperText(textKey), color, kButton, this, selector);
    button->setPosition(kButtonPlace);
    addChild(button);
    return button;
}

void MapCasePreview::_buildButtons() {
    _playButton = _addButton("BtnPlayStage", kButtonGreen, &MapCasePreview::_onPlay);
    // This button and the next start the same download and, like the play button, share one place;
    // _showButton() decides which of them is seen.
    _downloadButton = _addButton("VR_CaseDownloadButton", kButtonBlue, &MapCasePreview::_onDownload);
    _retryButton = _addButton("VR_CaseDownloadRetryButton", kButtonOrange, &MapCasePreview::_onDownload);
}

// --- what it shows

bool MapCasePreview::_isDownloading() const {
    return _state == MapPinCase::NotDownloaded && CaseDownloadManager::getInstance()->isDownloading(_caseId);
}

// A download that is running again hides an earlier failure, so failed and downloading are never
// both true.
bool MapCasePreview::_hasFailed() const {
    return _state == MapPinCase::NotDownloaded && !_isDownloading() && CaseDownloadManager::getInstance()->hasDownloadFailed(_caseId);
}

void MapCasePreview::setCase(MapPinCase* pin) {
    // These three come first because all the steps below read them. The case may be null: the
    // number is then 0, the title empty, and a press does nothing.
    _caseId = pin->getCaseId();
    _case = pin->getCase();
    _state = pin->getState();
    _layOut();
    _showPicture();
    _showIcon();
    _showTexts();
    _showButton();
    _showBar();
    for (Textfield* text : {_number, _title, _failure}) text->forceUpdate();  // before it grows: texts are sharp at their first size
}

// A case that waits for its download has a hint at the foot.
void MapCasePreview::_layOut() {
    const bool withHint = _state == MapPinCase::NotDownloaded && !_isDownloading() && !_hasFailed();
    _background->setPreferredSize(withHint ? kTallPanel : kPanel);
    // The panel is 50 taller with the hint and sinks by half of that, so its upper edge stays at
    // 215 and it grows only downwards.
    _background->setPositionY(withHint ? -25.0f : 0);
    _hint->setVisible(withHint);
}

// The distance from the middle of the preview to the lower edge of its panel: 430 / 2 = 215, or
// 480 / 2 + 25 = 265 with the hint.
float MapCasePreview::getDepth() const { return _background->getContentSize().height / 2 - _background->getPositionY(); }

void MapCasePreview::_showPicture() {
    if (_picture) _picture->removeFromParent();
    const std::string own = utils::resolveResourcePath("common:case_preview_" + std::to_string(_caseId), ".webp");
    const std::string path = FileUtils::resolveContentPath(own);
    // A case without a picture of its own gets the common one. If loading fails the pointer
    // becomes null, so the next call has nothing to remove.
    _picture = CCSprite::create(path.empty() ? "data/app/ui/map/map_case_preview_default.webp" : path);
    if (!_picture) return;
    utils::scaleToSize(_picture, kPictureSize, kPictureSize);
    _picture->setPosition(kPicturePlace);
    addChild(_picture);
}

void MapCasePreview::_showIcon() {
    const bool waits = _state == MapPinCase::UpdatePending || _state == MapPinCase::NotDownloaded;
    // A replayed case keeps the collection icon even if it is elite, as that is asked first.
    // Failure and waiting come before both.
    const char* play = _case && _case->isReplayed() ? "map_case_icon_collection"
                       : _case && _case->isElite()  ? "map_case_icon_elite"
                                                    : "map_case_icon_folder";
    if (_icon) _icon->removeFromParent();
    _icon = addSprite(this, _hasFailed() ? "map_case_icon_failed" : waits ? "map_case_icon_download" : play, {10, 145});
    // The number starts 8 to the right of the icon, whose width varies: an icon 60 wide puts it at
    // 10 + 30 + 8 = 48.
    _number->setPositionX(10 + _icon->getContentSize().width / 2 + 8);
}

void MapCasePreview::_showTexts() {
    _number->setString(TextManager::getTextWithArgs("CaseNumber", {std::to_string(_case ? _case->getCaseNumber() : 0)}));
    _failure->setVisible(_hasFailed());
    _title->setVisible(!_hasFailed());
    _title->setString(TextManager::toUpperCase(_case ? _case->getName() : ""));
    float scale = 1.6f;
    // Starts from the largest scale for each title, so the one shown before has no influence, and
    // goes down until the text fits. A text of 300 by 100 is still 435 wide at 1.45 and stops at
    // 1.4 with 420 by 140. At about 0.55 it gives up and takes the text as it is.
    do {
        _title->setScale(scale);
        scale -= 0.05f;
    } while (scale > 0.5f && (_title->boundingBox().size.height > kTitle.height || _title->boundingBox().size.width > kTitle.width + 1));
}

// Play, download and retry exclude one another. During an update or a download none of them is
// visible, and the bar takes their place.
void MapCasePreview::_showButton() {
    const bool updating = _state == MapPinCase::UpdatePending, missing = _state == MapPinCase::NotDownloaded;
    _playButton->setVisible(!updating && !missing);
    _retryButton->setVisible(_hasFailed());
    _downloadButton->setVisible(missing && !_hasFailed() && !_isDownloading());
    setButtonsBlocked(false);
}

// --- progress

void MapCasePreview::_showBar() {
    if (_bar) _bar->removeFromParent();
    // Cleared because most states return below without a new bar, and setProgress() and
    // setOpacity() test this pointer.
    _bar = nullptr;
    const bool updating = _state == MapPinCase::UpdatePending;
    if (!updating && !_isDownloading()) return;
    _bar =
        DownloadBar::create("map_case_details_dl_bg", "map_case_details_dl_bar", updating ? "VR_CaseDownloadUpdating" : "VR_CaseDownloadInstalling");
    _bar->setPosition(kButtonPlace);
    _bar->setScale(kBarScale);
    addChild(_bar);
    const FileDownload* download = CaseDownloadManager::getInstance()->getDownload(_caseId);
    // Without a download to ask, the bar is shown full.
    _bar->setPercentage(download ? download->getProgress() : 100, true);
}

void MapCasePreview::setProgress(float percent) {
    if (_bar) _bar->setPercentage(percent, false);
}

// --- touches

bool MapCasePreview::containsTouch(CCTouch* touch) const {
    // Reaches 60 beyond the panel on every side, so a touch close by still counts. Unlike
    // covers(), it does not ask whether the preview is visible.
    const CCSize size = _background->getContentSize();
    return CCRect(-60, -60, size.width + 120, size.height + 120).containsPoint(_background->convertTouchToNodeSpace(touch));
}

bool MapCasePreview::covers(CCTouch* touch) const {
    return isVisible() && CCRect(CCPointZero, _background->getContentSize()).containsPoint(_background->convertTouchToNodeSpace(touch));
}

void MapCasePreview::setButtonsBlocked(bool blocked) {
    for (ControlButton* button : {_playButton, _downloadButton, _retryButton}) button->setInteractionBlocked(blocked);
}

void MapCasePreview::_onPlay() {
    if (_case) _screen->openCase(_case);
}

void MapCasePreview::_onDownload() {
    if (_case) _screen->startCaseDownload(_case);
}

// The bar stops what cascades.
void MapCasePreview::setOpacity(GLubyte opacity) {
    // Bar and hint are given the same value by hand below, so that they fade together with the
    // rest.
    CCNodeRGBA::setOpacity(opacity);
    if (_bar) utils::setOpacityRecursive(_bar, opacity);
    _hint->setOpacity(opacity);
}

}  // namespace vorlane
