/*
 * Sets up the buttons from static tables of Kind and keeps their badges and word bubbles in step
 * with the state of the player. A Kind names a picture, an action and optional functions that are
 * asked on each refresh. A Button remembers the count and the bubble shown last, so _refresh
 * replaces nodes only when something has changed. create adds the shade before the buttons, so
 * that it lies below them, and refreshes once at the end to show the first badges. While
 * interaction is blocked, refresh does nothing.
 */
#include "Screens/Map/MapDock.h"

#include <algorithm>

#include "App/VorlaneGame.h"
#include "Effect/QBDrawNode.h"
#include "Managers/Rewards/FoodBonusManager.h"
#include "Managers/Social/MessageCenter.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Player/Player.h"
#include "Popups/AvatarShop/AvatarShopPopup.h"
#include "Popups/DailySpin/DailySpinPopup.h"
#include "Popups/LuckyCards/LuckyCardPopup.h"
#include "Popups/Pets/PetHousePopup.h"
#include "Popups/Pets/petPopups.h"
#include "Popups/Social/InviteFriendsPopup.h"
#include "Popups/Social/MessageCenterPopup.h"
#include "Popups/Trophies/TrophiesPopup.h"
#include "Screens/Map/MapScreen.h"
#include "Screens/Map/mapNotices.h"
#include "Util/platform.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"

namespace vorlane {

namespace {

Player* getPlayer() { return Player::getInstance(); }
// For a word that stays as long as its button is there.
bool always() { return true; }

int countMessages() { return MessageCenter::getInstance()->getPendingCount(); }
int countHungryPets() { return getPlayer()->getHungryPetsCount(); }
int countNewClothes() { return getPlayer()->getNewItemsCount(); }
int countNewTrophies() { return getPlayer()->getNewTrophiesCount(); }

int countStickers() {
    const StickerCollection* stickers = StickerCollection::getInstance();
    // Packs and new stickers are added up into one number, but they stay hidden until the
    // collection is unlocked.
    return stickers->isUnlocked() ? stickers->getPackCount() + getPlayer()->getNewStickersCount() : 0;
}

int countBreakfasts() {
    const FoodBonusManager* food = FoodBonusManager::getInstance();
    // Not a real count: the badge shows 1 when breakfast can be claimed and its time has not run
    // out.
    return food->getBreakfastSecondsToClaim() > 0 && food->canClaimBreakfastNow() ? 1 : 0;
}

bool hasGifts() { return !MessageCenter::getInstance()->findRecipients(MessageCenter::kGift).empty(); }
bool hasMessages() { return countMessages() > 0; }
bool hasCardRow() { return getPlayer()->hasCompleteDeckRow(); }
// Decides on the word alone; canSpin enables the button separately, so it can be enabled without a
// word beside it.
bool hasFreeSpin() { return !getPlayer()->isDailyBonusCollected() && platform::isNetworkReachable(); }
bool canSpin() { return getPlayer()->canSpinDailyWheel() && !getPlayer()->isInTutorial(); }

}  // namespace

// A null function means no badge, no bubble, or a button that is always enabled. The tables below
// fill the fields by position, so their order matters.
struct MapDock::Kind {
    const char* frame;
    CCControlSelector action;
    int (*count)() = nullptr;    // what is new behind it
    const char* word = nullptr;  // beside it
    bool (*hasWord)() = nullptr;
    bool (*isEnabled)() = nullptr;  // always, without it
};

MapDock* MapDock::create(MapScreen* map) {
    auto* dock = autoreleased(new MapDock(map));
    dock->_buildShade();
    dock->_buildColumn();
    dock->_buildRow();
    MessageCenter::getInstance()->refresh();
    dock->refresh();
    return dock;
}

// --- building

// So that the column stands out from a bright map.
void MapDock::_buildShade() {
    constexpr ccColor4F kDark = {0, 0, 0, 0.85f}, kClear = {0, 0, 0, 0};
    QBDrawNode* shade = QBDrawNode::create();
    shade->drawRect(CCRect(platform::getSafeAreaInsets().left, 0, 260, getWindowSize().height), {kDark, kClear, kDark, kClear});
    addChild(shade);
}

void MapDock::_buildColumn() {
    // Static, because each Button keeps a pointer to its Kind for as long as the dock lives.
    static const Kind kMessages = {"map_btn_messagecenter", &MapDock::_onMessages, countMessages, "VR_NewMessages", hasMessages};
    static const Kind kLogin = {"map_btn_facebook", &MapDock::_onLogin, nullptr, "VR_ConnectToFacebookButtonBubble", always};
    static const Kind kGifts = {"map_btn_freegift", &MapDock::_onGifts, nullptr, "TooltipFreeGift", hasGifts, Player::hasTeammates};
    static const Kind kWheel = {"map_btn_dailyspin", &MapDock::_onDailySpin, nullptr, "TooltipDailybonusAvailable", hasFreeSpin, canSpin};
    static const Kind kCards = {"map_btn_cards", &MapDock::_onLuckyCards, nullptr, "TooltipFullset", hasCardRow};
    constexpr float kX = 100, kHighest = 220, kStep = 185;
    // From the middle of the window the four buttons stand at 220, 35, -150 and -335.
    CCPoint place(platform::getSafeAreaInsets().left + kX, getWindowSize().height / 2 + kHighest);
    // Login and gifts share the second place. The choice is made once, here; refresh doesn't
    // exchange them when the player connects later.
    for (const Kind* kind : {&kMessages, getPlayer()->isFacebookConnected() ? &kGifts : &kLogin, &kWheel, &kCards}) {
        _addButton(*kind, place);
        place.y -= kStep;
    }
}

void MapDock::_buildRow() {
    static const Kind kRow[] = {
        {"map_btn_foodshop", &MapDock::_onFoodShop, countBreakfasts},     {"map_btn_coinshop", &MapDock::_onCoinShop},
        {"map_btn_avatarshop", &MapDock::_onAvatarShop, countNewClothes}, {"map_btn_pethouse", &MapDock::_onPetHouse, countHungryPets},
        {"map_btn_trophies", &MapDock::_onTrophies, countNewTrophies},    {"map_btn_stickers", &MapDock::_onStickers, countStickers},
    };
    constexpr float kStep = 190, kHeight = 114;
    // Six buttons give a panel 1240 wide, with the first button 475 to the left of the middle and
    // the last 475 to the right.
    const float count = std::size(kRow), middle = getWindowSize().width / 2;
    addPanel(this, "map_dock_bottom", {kStep * count + 100, kHeight}, {middle, kHeight / 2});
    float x = middle - kStep * (count - 1) / 2;
    for (const Kind& kind : kRow) {
        // Added before the button, so that it lies below it.
        addSprite(this, "map_btn_bottom_shadow", {x, 42});
        _addButton(kind, {x, 122});
        x += kStep;
    }
}

void MapDock::_addButton(const Kind& kind, const CCPoint& place) {
    ControlButton* control = ControlButton::createWithFrame(kind.frame, this, kind.action);
    control->setPressZoom(true);
    control->setPosition(place);
    addChild(control);
    // Keeps the address of the kind, so a temporary one must not be passed in.
    _buttons.push_back({&kind, control});
}

// --- what waits

void MapDock::refresh() {
    if (_isBlocked) return;  // it would free them
    for (Button& button : _buttons) _refresh(button);
}

void MapDock::_refresh(Button& button) {
    const Kind& kind = *button.kind;
    const bool isEnabled = !kind.isEnabled || kind.isEnabled();
    if (button.control->isEnabled() != isEnabled) button.control->setEnabled(isEnabled);
    // The remembered count starts at 0, so a button with nothing new never gets a badge. From 3 to
    // 5 the old badge is replaced, and from 5 to 0 it is just removed.
    if (const int count = kind.count ? kind.count() : 0; count != button.count) {
        if (button.badge) button.badge->removeFromParent();
        button.badge = count > 0 ? addMapBadge(button.control, count) : nullptr;
        button.count = count;
    }
    // The bubble itself is the memory of whether the word is shown.
    if (const bool hasWord = kind.hasWord && kind.hasWord(); hasWord != !!button.bubble) {
        if (button.bubble) button.bubble->removeFromParent();
        // The bubble is a child of the dock and not of the button, hence the position relative to
        // that of the button.
        button.bubble =
            hasWord ? addMapBubble(button.control->getParent(), kind.word, button.control->getPosition() + CCPoint(70, 60), true) : nullptr;
        // Passed on when null as well, so that the control isn't left with the bubble just
        // removed.
        button.control->setSign(button.bubble);
    }
}

void MapDock::setInteractionBlocked(bool blocked) {
    // Nothing is refreshed on release; what changed in the meantime appears with the next refresh.
    _isBlocked = blocked;
    for (const Button& button : _buttons) button.control->setInteractionBlocked(blocked);
}

bool MapDock::covers(const CCPoint& point) const {
    constexpr float kRim = 20;
    return std::any_of(_buttons.begin(), _buttons.end(), [&](const Button& button) {
        // Widens each box by the rim on all sides, so a button 100 wide counts as 140. The boxes
        // are in the space of the dock, which matches the window as long as the dock stands at its
        // origin.
        const CCRect box = button.control->boundingBox();
        return CCRect(box.origin.x - kRim, box.origin.y - kRim, box.size.width + 2 * kRim, box.size.height + 2 * kRim).containsPoint(point);
    });
}

bool MapDock::letsIn(CCTouch* touch) const { return !_map->isBelowPreview(touch); }

// --- buttons

void MapDock::_onMessages() {
    // A connected player with an empty inbox is sent to ask friends for energy. With messages, or
    // without a connection, the message center opens.
    if (getPlayer()->isFacebookConnected() && countMessages() == 0) {
        _map->openPopup(InviteFriendsPopup::create(MessageCenter::kAskForEnergy, {"MapScreen"}));
    } else {
        _map->openPopup(MessageCenterPopup::create());
    }
}

void MapDock::_onLogin() { _map->openPopup(InviteFriendsPopup::create(MessageCenter::kAskForEnergy, {"MapScreen"})); }
void MapDock::_onGifts() { _map->openPopup(InviteFriendsPopup::create(MessageCenter::kGift, {"MapScreen"})); }
void MapDock::_onDailySpin() { _map->openPopup(DailySpinPopup::create()); }
void MapDock::_onLuckyCards() { _map->openPopup(LuckyCardPopup::create()); }

void MapDock::_onFoodShop() { VorlaneGame::getInstance()->showFoodShop(); }
void MapDock::_onCoinShop() { VorlaneGame::getInstance()->showCoinShop(); }
void MapDock::_onAvatarShop() { _map->openPopup(AvatarShopPopup::create()); }
void MapDock::_onTrophies() { _map->openPopup(TrophiesPopup::create()); }
void MapDock::_onStickers() { _map->openStickers(); }

void MapDock::_onPetHouse() {
    // Without an adopted pet there is no house to show, so another popup opens instead.
    if (getPlayer()->getAdoptedPetCount() > 0) _map->openPopup(PetHousePopup::create(0));
    else _map->openPopup(NoPetAdoptedPopup::create());
}

}  // namespace vorlane
