/*
 * Reads what a case or a season costs from ExclusiveCases and turns it into the face of a gold
 * button. createPremiumBuyButton chooses the face: createSale for a discount with a known price,
 * else createWords, which also has a text for a price that isn't known yet.
 */
#include "Screens/PremiumCity/premiumOffer.h"

#include "Content/ExclusiveCases.h"
#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr CCSize kSize{640, 122};
const ccColor3B kBrown{90, 44, 6};

// Around the middle of the button.
CCNode* createSale(const PremiumOffer& offer) {
    constexpr float kSealHeight = 108, kGap = 6, kOverhang = 4;
    CCNodeRGBA* content = CCNodeRGBA::create();
    // CCNodeRGBA doesn't pass its opacity on by default; with this the parts fade together with
    // the content.
    content->setCascadeOpacityEnabled(true);
    CCSprite* seal = AssetManager::getInstance()->createSprite("premium_city_sales_" + std::to_string(offer.discount));
    if (seal) {
        seal->setAnchorPoint({1, 0.5f});
        seal->setScale(kSealHeight / seal->getContentSize().height);
        seal->setPosition(312, 3);
        content->addChild(seal);
    }
    // Without a seal the texts move 66 points to the right, into its room.
    const CCPoint place(seal ? 24 : 90, -17);
    Textfield* price = addLabel(content, offer.price, TextStyle(54), TextStroke(4, kBrown), place, {200, 70});
    // The old price starts near the left edge of the new one: with a price 160 wide at 24, at 24 -
    // 80 + 6 = -50.
    const CCPoint start(place.x - price->boundingBox().size.width / 2 + kGap, 31);
    Textfield* before = addLabel(content, offer.fullPrice, TextStyle(34, kBrown), TextStroke::none, start, {180, 40});
    before->setAnchorPoint({0, 0.5f});
    QBDrawNode* line = QBDrawNode::create();
    line->drawRect(CCRect(start.x, start.y, before->boundingBox().size.width + kOverhang, 4), {0.85f, 0, 0, 1});
    content->addChild(line);
    Textfield* words =
        addLabel(content, TextManager::getText("VR_PremiumCity_BuySales"), TextStyle(46), TextStroke(4, kBrown), {place.x - 110, 0}, {190, 70});
    // The words end 110 left of the middle of the price. With a seal that is -86, ten points clear
    // of a price that fills its 200.
    words->setAnchorPoint({1, 0.5f});
    return content;
}

Textfield* createWords(const std::string& price) {
    constexpr float kLarger = 1.3f;
    if (price.empty()) return Textfield::create(TextManager::getText("VR_PremiumCity_BuyNoPrice"), TextStyle(54), TextStroke(4, kBrown));
    Textfield* words = Textfield::create(TextManager::getTextWithArgs("VR_PremiumCity_Buy", {price}), TextStyle(54), TextStroke(4, kBrown));
    // Enlarges the price wherever the translation has put it.
    words->setCharScaleForSubstring(price, kLarger);
    return words;
}

}  // namespace

PremiumOffer PremiumOffer::ofCase(int caseId) {
    const ExclusiveCases* shop = ExclusiveCases::getInstance();
    return {shop->getCasePrice(caseId), shop->getCaseFullPrice(caseId), shop->getCaseDiscount(caseId)};
}

PremiumOffer PremiumOffer::ofSeason(int seasonId) {
    const ExclusiveCases* shop = ExclusiveCases::getInstance();
    return {shop->getSeasonPrice(seasonId), shop->getSeasonFullPrice(seasonId), shop->getSeasonDiscount(seasonId)};
}

ControlButton* createPremiumBuyButton(const PremiumOffer& offer, CCObject* target, CCControlSelector action) {
    ControlButton* button = ControlButton::createColored(kButtonGold, target, action);
    button->setPreferredSize(kSize);
    // A discount without a price has nothing to set against the old one, so it gets the plain
    // words.
    if (offer.discount > 0 && !offer.price.empty()) {
        button->setContent(nullptr, nullptr, createSale(offer));
        return button;
    }
    Textfield* words = createWords(offer.price);
    // Fitted after the price has grown; leaves 50 points at each side and 16 above and below.
    words->fitInto({540, 90});
    button->setContent(nullptr, words);
    return button;
}

}  // namespace vorlane
