/*
 * Gives the city download a sticker album look: a band with a book on the left, two texts on the
 * right, and a title with the city's name below it. The sheet and the particles come from the
 * folder of the "stickers" feature. The download itself is left to DownloadCityPopup.
 */
#include "Popups/Downloads/DownloadCityForCollectionPopup.h"

#include "Content/City.h"
#include "Content/FeatureDownloadManager.h"
#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kBookX = -380;

// Path without an extension: the constructor appends ".plist" for the sheet, while addSparkles()
// takes it as it is.
std::string getArt() { return FeatureDownloadManager::getFeaturePath("stickers") + "/gui/dlcityforcollection_popup"; }

}  // namespace

DownloadCityForCollectionPopup::DownloadCityForCollectionPopup(int cityId) : DownloadCityPopup(cityId, getArt() + ".plist") {}

DownloadCityForCollectionPopup* DownloadCityForCollectionPopup::create(int cityId) {
    auto* popup = autoreleased(new DownloadCityForCollectionPopup(cityId));
    // Called after construction, so that virtual calls made in build() reach the overrides of this
    // class.
    popup->build();
    return popup;
}

void DownloadCityForCollectionPopup::buildIllustration() {
    const CCSize size = getArea()->getContentSize();
    const CCRect box(-size.width / 2, -size.height / 2, size.width, size.height);
    const ccColor4F dark{0, 27 / 255.0f, 56 / 255.0f, 1}, light{0, 38 / 255.0f, 85 / 255.0f, 1};
    QBDrawNode *stencil = QBDrawNode::create(), *ground = QBDrawNode::create();
    stencil->drawRect(box, {0, 0, 0, 1});
    ground->drawRect(box, {dark, dark, light, light});
    // The stencil is not drawn; it cuts the band to the box, so that the shine, enlarged 3.6
    // times, cannot spill out of the area.
    CCClippingNode* band = CCClippingNode::create(stencil);
    getArea()->addChild(band);
    band->addChild(ground);
    _addBook(band);
    _addText(band, "CollectionDLCityDesc1", 60, 680, {253, 215, 0}, 0, 0);
    _addText(band, "CollectionDLCityDesc2", 56, 720, ccWHITE, 1, -50);
}

void DownloadCityForCollectionPopup::_addBook(CCNode* band) const {
    addShine(band, "dlcityforcollection_popup_shine", {kBookX, 0}, 5)->setScale(3.6f);
    addSprite(band, "dlcityforcollection_popup_book", {kBookX, 0})->setScale(1.57f);
    addSparkles(band, getArt(), "dlcityforcollection_popup_particle", {kBookX, 0}, 300, 250);
}

void DownloadCityForCollectionPopup::_addText(CCNode* band, const std::string& textKey, float size, float width, const ccColor3B& color,
                                              float anchorY, float y) {
    // The height of 0 leaves the text free to wrap into as many lines as it needs. With anchor 0
    // at y 0 the first text grows upwards, with anchor 1 at -50 the second grows downwards, so
    // they stay 50 apart.
    Textfield* text = Textfield::createWithStyle(TextManager::getText(textKey), TextStyle(size, color), {width, 0});
    text->setAnchorPoint({0.5f, anchorY});
    text->setPosition(370, y);
    band->addChild(text);
}

void DownloadCityForCollectionPopup::buildTitle() {
    addRibbon(TextManager::getText("CollectionDLCityTitle"));
    addSubtitle(TextManager::getText(City::getNameKey(getCityId())), 1.1f, 423);
}

}  // namespace vorlane
