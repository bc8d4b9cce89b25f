/*
 * Runs a download popup as a small state machine, in which setState() decides which button, text
 * or bar can be seen. A derived class calls build() after its construction; this creates all parts
 * once and picks the first state from what the derived class reports. The button checks the
 * connection and the disk space before it calls startDownload(). After that, the derived class
 * passes on news through showProgress() and finish(), and the latter leads to success or to the
 * failed state, from which the player can try again.
 */
#include "Popups/Downloads/DownloadArchivePopup.h"

#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popups/Downloads/DownloadBar.h"
#include "Popups/Downloads/NotEnoughDiskSpacePopup.h"
#include "Popups/Social/NoInternetPopup.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCSize kAreaSize(1692, 651), kButtonSize(550, 152);
constexpr float kAreaY = 40, kButtonY = -416, kPlayButtonY = -446, kHintY = -552;
const ccColor3B kHintColor{166, 240, 255}, kErrorColor{255, 177, 45};
constexpr float kShortDelay = 0.05f;

}  // namespace

// Nothing is built here, because build() calls virtual methods, and during this constructor those
// of the derived class can't be reached.
DownloadArchivePopup::DownloadArchivePopup(const std::string& sheet) : Popup(kBlue, 1680, 1200, kCloseButton | kTapOutside), _sheet(sheet) {}

// The same amount by which DeleteCasesPopup chooses its text when no case is left.
uint64_t DownloadArchivePopup::getRequiredSpace() const { return NotEnoughDiskSpacePopup::kUsualNeed; }

// --- building

void DownloadArchivePopup::build() {
    // Creates _area, to which addPicture() adds, so it must come before buildIllustration().
    _buildBand();
    buildIllustration();
    buildTitle();
    _downloadButton = _addButton(getDownloadButtonKey(), kButtonGreen, kButtonY, &DownloadArchivePopup::_onDownloadButton);
    _retryButton = _addButton("VR_CaseDownloadRetryButton", kButtonOrange, kButtonY, &DownloadArchivePopup::_onDownloadButton);
    _playButton = _addButton("VR_BtnPlayNow", kButtonGreen, kPlayButtonY, &DownloadArchivePopup::_onPlayNowButton);
    _hint = _addHint(TextManager::getText(getHintKey()), kHintColor);
    _buildError();
    _buildBar();
    // The order settles overlaps: a running download counts more than an earlier failure, and a
    // failure more than an installed copy. It comes last because setState() touches every part
    // built above.
    setState(getDownload() ? Downloading : hasDownloadFailed() ? Failed : isInstalled() ? Ready : NotStarted);
}

// The picture lies between two edges.
void DownloadArchivePopup::_buildBand() {
    _area = addGroup(getContentNode(), {0, kAreaY});
    _area->setContentSize(kAreaSize);
    const float width = static_cast<float>(getWidth());
    addPictureEdges(getContentNode(), CCRect(-width / 2, kAreaY - kAreaSize.height / 2, width, kAreaSize.height));
}

ControlButton* DownloadArchivePopup::_addButton(const std::string& textKey, int color, float y, CCControlSelector selector) {
    const std::string title = TextManager::toUpperCase(TextManager::getText(textKey));
    ControlButton* button = ControlButton::createColoredWithTitle(title, color, kButtonSize, this, selector);
    button->setPositionY(y);
    addControl(button, 0);
    return button;
}

Textfield* DownloadArchivePopup::_addHint(const std::string& text, const ccColor3B& color) {
    TextStyle style(32);
    style.color = color;
    Textfield* hint = Textfield::createWithStyle(text, style);
    hint->fitInto({1620, 900}, 1.3f);
    hint->setPositionY(kHintY);
    addChild(hint);
    return hint;
}

// Icon and text are one row in the middle.
void DownloadArchivePopup::_buildError() {
    _errorText = _addHint(TextManager::getText("VR_CityDownloadError"), kErrorColor);
    _errorIcon = addSprite(this, "dlcity_popup_icon_error");
    const float iconWidth = _errorIcon->boundingBox().size.width;
    // The text moves right by half the icon's width and the icon touches its left edge. With an
    // icon of 60 and a text of 400, the text reaches from -170 to 230 and the icon from -230 to
    // -170, so the row is centred.
    _errorText->setPositionX(iconWidth / 2);
    _errorIcon->setPosition(_errorText->boundingBox().getMinX() - iconWidth / 2, kHintY);
}

void DownloadArchivePopup::_buildBar() {
    addChild(_bar = DownloadBar::create("dlcity_popup_dl_bg", "dlcity_popup_dl_bar"));
    // The same place as the download and retry buttons, as only one of the three shows at a time.
    _bar->setPositionY(kButtonY);
}

// --- pictures and titles of the kinds

CCSprite* DownloadArchivePopup::addPicture(CCSprite* picture) {
    if (!picture) return nullptr;
    utils::scaleToWidth(picture, kAreaSize.width, true);
    _area->addChild(picture);
    return picture;
}

void DownloadArchivePopup::addPremiumPicture(const std::string& path) {
    addPicture(CCSprite::create(path));
    // Added whether or not the picture could be loaded. Its lower right corner is 16 from the
    // right edge of the area and 12 above the bottom.
    CCSprite* logo = addSprite(_area, "dl_city_popup_premium_logo", {830, 12 - kAreaSize.height / 2});
    logo->setAnchorPoint({1, 0});
    logo->setScale(1.1f);
}

void DownloadArchivePopup::addSubtitle(const std::string& text, float cap, float y, float size) {
    Textfield* line = Textfield::create(text, TextStyle(size), TextStroke());
    line->fitInto({1420, 800}, cap);
    line->setPositionY(y);
    addChild(line);
}

// --- states

void DownloadArchivePopup::setState(State state) {
    // _state starts at -1, which is no State, so the first call always goes through and sets the
    // visibility of every part.
    if (state == _state) return;
    _state = state;
    const bool isDownloading = state == Downloading, hasFailed = state == Failed;
    // The hint's condition relies on the order of the enum: it shows for NotStarted and
    // Downloading, the first two values.
    const std::pair<CCNode*, bool> parts[] = {{_downloadButton, state == NotStarted},
                                              {_retryButton, hasFailed},
                                              {_playButton, state == Ready},
                                              {_hint, state <= Downloading},
                                              {_errorText, hasFailed},
                                              {_errorIcon, hasFailed},
                                              {_bar, isDownloading}};
    for (const auto& [part, isVisible] : parts) part->setVisible(isVisible);
    // _onDownloadButton() blocked it when the download began; without this the player couldn't try
    // again.
    if (hasFailed) _retryButton->setInteractionBlocked(false);
    // A popup opened during a download jumps to the progress reached so far instead of gliding
    // there from zero.
    if (isDownloading && getDownload()) showProgress(true, getDownload()->getProgress());
}

void DownloadArchivePopup::_onDownloadButton() {
    // A tap that arrives in another state is ignored, so a running download isn't started twice.
    if (_state != NotStarted && _state != Failed) return;
    if (!Player::isOnline()) {
        NoInternetPopup::create()->enqueue(Popup::kNext);
        close();
    } else if (!utils::hasFreeDiskSpace(getRequiredSpace())) {
        NotEnoughDiskSpacePopup::create()->enqueue(Popup::kLast);
        close();
    } else if (startDownload()) {
        _downloadButton->setInteractionBlocked(true);
        _retryButton->setInteractionBlocked(true);
        setState(Downloading);
    } else {
        close();
    }
}

void DownloadArchivePopup::finish(DownloadState state) {
    // Each result other than Done counts as a failure. The delay also keeps a result reported from
    // within startDownload() from being overwritten by the setState(Downloading) that follows it.
    utils::callAfterDelay(this, state == DownloadState::Done ? &DownloadArchivePopup::_tellSuccess : &DownloadArchivePopup::_tellFailure,
                          kShortDelay);
}

// Whoever closes the popup at the last moment is led nowhere.
void DownloadArchivePopup::_tellSuccess() {
    if (getState() != kClosing) onDownloadSucceeded();
}

void DownloadArchivePopup::showProgress(bool immediately, float percent) {
    // Progress that arrives after a failure, or when no download is running, leaves the bar as it
    // is.
    if (_state == Downloading && getDownload()) _bar->setPercentage(percent, immediately);
}

}  // namespace vorlane
