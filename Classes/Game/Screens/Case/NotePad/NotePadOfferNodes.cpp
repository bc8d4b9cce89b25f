/*
 * Supplies the words, pictures and presses of the notebook's offers, on top of the building and
 * button handling they inherit. An offer made without a task has no name after its title and gets
 * its button regardless of any task's state. Presses lead to the scenes that lack stars, to a star
 * payment, to the store or to a popup. Where popups are involved the entry is their delegate, and
 * its callbacks carry the action on.
 */
#include "Screens/Case/NotePad/NotePadOfferNodes.h"

#include "Case/Case.h"
#include "Case/ChapterNode.h"
#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/rewardKinds.h"
#include "Managers/Rewards/starBurners.h"
#include "Player/Player.h"
#include "Popups/Elite/EliteTooManyCasesPopup.h"
#include "Popups/Elite/HowToUnlockElitePopup.h"
#include "Popups/Elite/StartEliteModePopup.h"
#include "Popups/Rewards/StarBurnerUsedPopup.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/NotePad/NotePad.h"
#include "Screens/Case/NotePad/notePadArt.h"
#include "Screens/Case/stagesToImprove.h"
#include "Screens/PremiumCity/premiumOffer.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Widget/ControlButton.h"
#include "Widget/LoadedSheet.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

bool isElite() { return CurrentCity::getInstance()->isCurrentCaseElite(); }
Case* getCase() { return CurrentCity::getInstance()->getCurrentCase(); }

}  // namespace

// --- the next city

std::string NotePadEndCityNode::getActionText() const { return TextManager::getText("VR_NotePadNextCity"); }
CCNode* NotePadEndCityNode::createPictureSprite() { return createSprite("notepad_resource_endcity"); }

// --- the gold medal

NotePadGoldMedalNode::NotePadGoldMedalNode() : NotePadNodeListNode(nullptr, kSmall) {}

std::string NotePadGoldMedalNode::getActionText() const { return TextManager::getText(isElite() ? "VR_NotePadGoldRing" : "ActionGetMedal"); }
CCNode* NotePadGoldMedalNode::createPictureSprite() { return createSprite(isElite() ? "notepad_resource_gold_ring" : "notepad_resource_gold"); }

void NotePadGoldMedalNode::onPress() { showStagesToImprove(isElite()); }

// --- prizes for stars

NotePadStarBurnerNode::NotePadStarBurnerNode(const RewardItemData& prize) : NotePadNodeListNode(nullptr, kSmall), _prize(prize) {}

std::string NotePadStarBurnerNode::getActionText() const { return describeReward(_prize); }
// The prize's type is part of the frame name, so a new type needs a picture named to match.
CCNode* NotePadStarBurnerNode::createPictureSprite() { return createSprite("notepad_prize_" + _prize.type); }
ControlButton* NotePadStarBurnerNode::createButton() { return createStarButton(_prize.cost); }

// The delegate hears of the press before any star is paid. With enough stars the action goes on in
// onStarsSpent(); with too few it ends when the popup about that closes.
void NotePadStarBurnerNode::onPress() {
    NotePadNodeListNode::onPress();
    payStars(_prize.cost);
}

void NotePadStarBurnerNode::onStarsSpent() {
    // The prize is given before the popup opens, so it doesn't depend on how or whether that is
    // shown.
    starBurners::give(_prize);
    openPopup(StarBurnerUsedPopup::create(_prize));
}

// --- a case that is sold

NotePadBuyCaseNode::NotePadBuyCaseNode(Node* node) : NotePadNodeListNode(node, {{876, 654}, 0, CCPointZero, 776}) {}

// Replaces the inherited steps instead of adding to them: there is no title, icon or cost, and the
// task's state isn't asked before adding the button. The layout has picture size 0, so
// createBackground() lays only the panel. In a height of 654 the heading is at 589, the preview at
// 414, the button at 194 and the description at 70.
void NotePadBuyCaseNode::build() {
    const CCSize& size = getLayout().size;
    createBackground();
    _addText("VR_PremiumCity_BuyWholeCase", size.height - 65, 1.6f);
    if (CCSprite* preview = notePadArt::createCasePicture("case_buy_preview_" + std::to_string(getCase()->getId()))) {
        preview->setScale(2);
        preview->setPosition(size.width / 2, size.height - 240);
        addChild(preview);
    }
    _addText("VR_PremiumCity_BuyDesc", 70, 1.2f);
    addButton(createButton());
    // This has to follow addButton(), which puts the button into the lower right corner.
    if (getButton()) getButton()->setPosition(size.width / 2, size.height - 460);
}

void NotePadBuyCaseNode::_addText(const std::string& textKey, float y, float maxScale) {
    Textfield* text = Textfield::createWithStyle(TextManager::getText(textKey), TextStyle());
    if (!text) return;
    text->fitInto(CCSize(getLayout().titleWidth, 400), maxScale);
    text->setPosition(getLayout().size.width / 2, y);
    addChild(text);
}

ControlButton* NotePadBuyCaseNode::createButton() {
    // Nothing reads this variable; it matters by its lifetime, which lasts until the button has
    // been created.
    const LoadedSheet sheet(FileUtils::resolveContentPath(CurrentCity::getInstance()->getCityFolder() + "/common/ui/premium_city.plist"));
    return createPremiumBuyButton(PremiumOffer::ofCase(getCase()->getId()), this, &NotePadBuyCaseNode::onButtonClicked);
}

// No popup or star payment follows that would end the action, so the button that press() turned
// off is turned on again here. press() has also made sure that there is one.
void NotePadBuyCaseNode::onPress() {
    if (CaseScreen* screen = getCaseScreen()) screen->buyExclusiveCase();
    getButton()->setEnabled(true);  // the screen is blocked until the store has answered
}

// --- another play

NotePadReplayNode::NotePadReplayNode(bool forCollection) : NotePadNodeListBigNode(nullptr, Ground::Gold), _forCollection(forCollection) {}

std::string NotePadReplayNode::getActionText() const {
    return TextManager::getText(_forCollection ? "CollectionModeTaskTitle" : "VR_NotePadEliteModeCase");
}

CCNode* NotePadReplayNode::createPictureSprite() { return notePadArt::cropToSquare(notePadArt::createCasePreview(getCase()->getId())); }

void NotePadReplayNode::onPress() {
    NotePadNodeListNode::onPress();
    // The collection asks for all stars, elite mode for a case that is also finished. This comes
    // before the limit, so a player who lacks both is first told how to unlock it. Reaching the
    // limit is already too many: the count must be below kLimit.
    const bool isReady = _forCollection ? getCase()->hasAllStars() : getCase()->isFinishedWithAllStars();
    if (!isReady) return openPopup(HowToUnlockElitePopup::create(_forCollection));
    if (Player::getInstance()->getEliteCasesInPlayCount() >= EliteTooManyCasesPopup::kLimit) {
        return openPopup(EliteTooManyCasesPopup::create(_forCollection));
    }
    openPopup(StartEliteModePopup::create(_forCollection));
}

// The case begins anew with the touch, and leaves this screen.
void NotePadReplayNode::popupWillClose(Popup* popup) {
    // Other popups, and a start popup closed without starting, give null here and go on to
    // popupDidClose().
    const auto* start = dynamic_cast<StartEliteModePopup*>(popup);
    CaseScreen* screen = start && start->wasStarted() ? getCaseScreen() : nullptr;
    if (!screen) return;
    // The popup must let go of this entry before the case is replayed, so that it doesn't report
    // its closing to an entry that may have gone with the screen.
    popup->setDelegate(nullptr);
    screen->replayCase();
}

void NotePadReplayNode::popupDidClose(Popup* popup) {
    // The inherited part comes first, so the button is on again and the delegate told before
    // anything else is opened or pressed.
    NotePadNodeListNode::popupDidClose(popup);
    const auto* help = dynamic_cast<HowToUnlockElitePopup*>(popup);
    CaseScreen* screen = getCaseScreen();
    if (!help || !screen) return;
    // For the collection any answer leads to the scenes, since stars are all it lacks. For elite
    // mode the answer decides between the scenes and finishing the case.
    if (_forCollection || help->getAnswer() == HowToUnlockElitePopup::Answer::Stars) {
        showStagesToImprove(_forCollection);
    } else if (help->getAnswer() == HowToUnlockElitePopup::Answer::Unlock && screen->getNotePad()) {
        // The entry that ends the case is pressed as if by the player, with the end of the city
        // standing in when the case has no end of its own. If neither exists or has an entry in
        // the list, nothing happens.
        const Node* end = getCase()->getEndCaseNode() ? getCase()->getEndCaseNode() : getCase()->getEndCityNode();
        if (NotePadNodeListNode* entry = end ? screen->getNotePad()->getEntryByNodeId(end->getId()) : nullptr) entry->press();
    }
}

}  // namespace vorlane
