/*
 * Shows the download of a feature that is known by its name. The popup listens to
 * FeatureDownloadManager for as long as it exists and passes on the callbacks that carry its own
 * name. Only "stickers" has a picture, a title, a button text and a destination of its own; with
 * another name the popup adds none of these and simply closes after a success.
 */
#include "Popups/Downloads/DownloadFeaturePopup.h"

#include "App/VorlaneGame.h"
#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

// The name is stored before the popup registers, so a callback already has something to compare
// with.
DownloadFeaturePopup::DownloadFeaturePopup(const std::string& name) : _feature(name) { _getManager()->addDelegate(this); }
DownloadFeaturePopup::~DownloadFeaturePopup() { _getManager()->removeDelegate(this); }

DownloadFeaturePopup* DownloadFeaturePopup::create(const std::string& name) {
    auto* popup = autoreleased(new DownloadFeaturePopup(name));
    popup->build();
    return popup;
}

std::string DownloadFeaturePopup::getDownloadButtonKey() const {
    return _isStickers() ? "VR_FeatureStickersDownloadButton" : DownloadArchivePopup::getDownloadButtonKey();
}

void DownloadFeaturePopup::buildIllustration() {
    if (!_isStickers()) return;
    addPicture(CCSprite::create("data/app/ui/popup/downloadfeature/dlfeature_popup_stickers_illus.webp"));
    _addText("VR_Stickers_DownloadPopupDesc1", 50, ccWHITE, {400, 60});
    _addText("VR_Stickers_DownloadPopupDesc2", 58, {255, 213, 30}, {400, -35});
}

void DownloadFeaturePopup::_addText(const std::string& textKey, float size, const ccColor3B& color, const CCPoint& position) {
    Textfield* text = Textfield::create(TextManager::getText(textKey), TextStyle(size, color), isCJKLanguage() ? TextStroke::none : TextStroke());
    // Shrinks long translations. Each text may be 110 high but the two stand only 95 apart, so two
    // full ones would touch.
    text->fitInto({750, 110});
    text->setPosition(position);
    getArea()->addChild(text);
}

void DownloadFeaturePopup::buildTitle() {
    if (!_isStickers()) return;
    addRibbon(TextManager::getText("VR_Stickers_DownloadPopupTitle"));
    addSubtitle(TextManager::getText("VR_NewCityAvailable"), 0.8f, 398);
}

void DownloadFeaturePopup::onDownloadSucceeded() {
    // The case is requested before close(), while the popup is still open.
    if (_isStickers()) VorlaneGame::getInstance()->goToCaseForCity(1, -1, false);
    close();
}

void DownloadFeaturePopup::onFeatureDownloadProgress(const std::string& name, bool isEstimate, float percent) {
    if (name == _feature) showProgress(isEstimate, percent);
}
void DownloadFeaturePopup::onFeatureDownloadFinished(const std::string& name, DownloadState state) {
    if (name == _feature) finish(state);
}

}  // namespace vorlane
