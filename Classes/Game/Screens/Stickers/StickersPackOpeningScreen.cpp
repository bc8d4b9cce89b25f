/*
 * Leads the player through his sticker packs as a state machine: a pack is shown and opened, its
 * five cards are dealt, turned and summed up, and after they have flown off comes the next pack, a
 * trade, the shop or the closing picture. Touches, buttons, delayed calls and update() move _state
 * on. _takeStickers() fills _pendingCards and _pendingResult; _dealCards() moves them to
 * _tableCards and _tableResult before it asks for the next pack, so the table keeps its own data.
 * _packsLeft and _dustShown hold what the player has seen so far, while the collection is already
 * booked when a pack opens. build() has to come first, as it makes _center and _flights.
 */
#include "Screens/Stickers/StickersPackOpeningScreen.h"

#include <algorithm>

#include "App/VorlaneGame.h"
#include "Effect/CCFlashAdvancedTintTo.h"
#include "Effect/CCShake.h"
#include "Effect/ShineParticleEmitter.h"
#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Network/RPCRequest.h"
#include "Player/Player.h"
#include "Popups/Stickers/RecycleStickerPointsPopup.h"
#include "Popups/Stickers/StickerShopPopup.h"
#include "Screens/Case/Desk.h"
#include "Screens/Stickers/StickerSprite.h"
#include "Screens/Stickers/StickersPackOpeningFX.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/TouchGate.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// Has to equal kStickersInPack in StickersPackRequest.cpp: that many cards are made there, and the
// loops here index _tableCards up to this number without a check.
constexpr int kCardsInPack = 5;
constexpr int kWobbleTag = 200;
constexpr float kTopBarHeight = 150, kCounterHeight = 66;  // of its middle, below the top
// Added to each half side of a card in _isMeant(). Neighbours in a row lie 500 apart and each
// reaches 169 + 90 = 259, so their areas overlap by 18.
constexpr float kCardReach = 90;                           // a finger beside a card still means it, and one between two means both
// Within _center the summary covers the lying cards, a card that flies off covers the summary, and
// the burst of light covers them all.
enum { kCardZ = 15, kSummaryZ = 20, kFlyingCardZ = 30, kEffectZ = 500 };

// Positions count from _center. The wobble delay and the phase differ from card to card, so that
// the five neither tremble nor float in step.
struct CardPlace {
    CCPoint position;
    float wobbleDelay, phase, rise;  // rise: when the summary comes
};
constexpr float kFloatPeriod = 2.15f, kFloatWay = 11;
const CardPlace kCardPlaces[kCardsInPack] = {
    {{-500, 275}, 4, 0, 70},
    {{0, 275}, 10, 1.2f / 1.5f, 70},
    {{500, 275}, 6.4f, 2.0f / 1.5f, 70},
    {{-250, -275}, 11.6f, 0.7f / 1.5f, 120},
    {{250, -275}, 7.4f, 1.7f / 1.5f, 120},
};

using TintNode = ShaderFlashTint<CCNodeRGBA>;

// Cascading opacity lets a fade of this node reach the pack or icon inside it.
TintNode* createTintNode() {
    auto* node = autoreleased(new TintNode);
    node->setCascadeOpacityEnabled(true);
    return node;
}

// White for a moment, whatever it is.
void flash(CCNode* node, float delay, float up, float down) {
    // Both callers pass a summary icon, whose holder comes from createTintNode(). With 0.1 up and
    // 0.1 down the flash is over after 0.2 seconds.
    node->runAction(CCSequence::create(CCDelayTime::create(delay), CCFlashAdvancedTintTo::create(up, {255, 255, 255, 255}, {255, 255, 255, 0}, false),
                                       CCFlashAdvancedTintTo::create(down, {255, 255, 255, 255}, {0, 0, 0, 0}, true)));
}

// Now and then it trembles, so that the player remembers to touch it.
void wobble(CCNode* node, float firstDelay) {
    // The pause is also the first step of the repeated sequence, so it adds to the first delay: a
    // card with a delay of 4 trembles for the first time after 8 seconds.
    constexpr float kPause = 4;
    CCAction* trembling = CCRepeatForever::create(CCSequence::create(CCDelayTime::create(kPause), createTrembling()));
    trembling->setTag(kWobbleTag);
    // An endless action can't be a step of a sequence, so a callback starts it on the node. The
    // RefPtr keeps the autoreleased action alive until the first delay has passed.
    node->runAction(CCSequence::create(CCDelayTime::create(firstDelay), CCCallFunc::create([trembling = RefPtr<CCAction>(trembling)](CCNode* target) {
                                           target->runAction(trembling);
                                       })));
}

// Only exactly 1 takes the "One" text; 0 uses the general one, unlike the pack counter, which
// takes its singular text for 0 too.
std::string getCount(const std::string& key, int count) {
    return TextManager::getTextWithArgs(count == 1 ? key + "One" : key, {std::to_string(count)});
}

// A text that appears on the table.
Textfield* addText(CCNode* table, const std::string& text, float size, const CCPoint& place, const CCSize& room, float fadeTime, int z) {
    // The label starts invisible and fades in at once. Position and room are in the space of the
    // table node, which is _center for all callers.
    Textfield* label = addLabel(table, text, TextStyle(size), TextStroke(4), place, room);
    label->setZOrder(z);
    label->setOpacity(0);
    label->runAction(CCFadeIn::create(fadeTime));
    return label;
}

}  // namespace

// --- building

StickersPackOpeningScreen* StickersPackOpeningScreen::create(int cityId) { return autoreleased(new StickersPackOpeningScreen(cityId)); }

StickersPackOpeningScreen::StickersPackOpeningScreen(int cityId)
    : Layer("StickersPackOpeningScreen"),
      _sheet(StickerCollection::getArt("stickers_opening.plist")),
      _packsSheet(StickerCollection::kPacksSheet),
      _cityId(cityId) {}

// The request is reference-counted and may still be under way; without this its answer would be
// delivered to a screen that no longer exists.
StickersPackOpeningScreen::~StickersPackOpeningScreen() {
    if (_request) _request->setDelegate(nullptr);
}

std::vector<std::string> StickersPackOpeningScreen::getSoundEffects() {
    std::vector<std::string> sounds = {"ho/ho_clue"};
    for (const char* name : {"tc_pack_card_album", "tc_pack_card_recycle", "tc_pack_appear", "tc_pack_open", "tc_pack_trade", "tc_pack_reveal_all",
                             "tc_pack_reveal_single", "tc_pack_reveal_rare", "tc_pack_explode"}) {
        // The names go through getSound() here just as they do when they are played, so both sides
        // arrive at the same name.
        sounds.push_back(StickerCollection::getSound(name));
    }
    return sounds;
}

// The order matters: the desk makes _center, the counters make the icon from which a pack flies
// in, and _requestNextPack() sets _currentPack before it returns, whatever the server answers
// later. An empty source therefore means at once that there is nothing to open.
void StickersPackOpeningScreen::build() {
    setTouchEnabledWithSwallow(true, true);
    VorlaneGame::getInstance()->refreshTopBar(false);
    _isAlbumMarked = Player::getInstance()->hasNewStickers();
    _packsLeft = StickerCollection::getInstance()->getPackCount();
    _dustShown = StickerCollection::getInstance()->getDust();
    _buildDesk();
    _buildCounters();
    _requestNextPack(false);
    if (_currentPack.source.empty()) _finish();
    else _showPack(false);
}

void StickersPackOpeningScreen::_buildDesk() {
    constexpr float kBesideWords = 1042;  // where a sleeper hides none of the summary; in a narrow window half of it looks in
    const CCSize window = getWindowSize();
    const CCPoint middle(window.width / 2, window.height / 2);
    Desk* desk = Desk::create(window.width);
    desk->setPosition(middle);
    _sleeper = desk->addSleeper();
    // The desk's own place for the sleeper wins only if it is further out than this limit.
    _sleeper->setPositionX(std::max(_sleeper->getPositionX(), kBesideWords));
    addChild(desk);
    utils::scaleToSize(addSprite(this, "stickers_opening_bg", middle), window.width, window.height);
    // The group sits 30 below the middle of the window, which _addHint() has to add again.
    // _flights gets the same position, so {0, 0} is the same spot in both.
    _center = addGroup(this, middle - CCPoint(0, 30), 2);
    _flights = CCNode::create();
    _flights->setPosition(_center->getPosition());
    addChild(_flights, 3);
}

void StickersPackOpeningScreen::_buildCounters() {
    const CCSize window = getWindowSize();
    CCSprite* bar = addSprite(this, "stickers_opening_top_bar", {window.width / 2, window.height - kTopBarHeight / 2}, 1);
    utils::scaleToSize(bar, window.width, kTopBarHeight);
    _packIcon = _addCounter("stickers_opening_ico_pack", 250, _packLabel);
    _addCounter("stickers_opening_recycle_icon", window.width - 250, _dustLabel);
    // Replaces the "0" with which both labels were made. Before the first pack is opened, the
    // price comes from the defaults of Result, so 45 dust reads "45/100".
    _refreshPackCount();
    _refreshDust();
}

// The label is handed back through the reference into the caller's member, the icon as the result.
// The icon stands 160 left of x and the text 30 right of it.
CCNode* StickersPackOpeningScreen::_addCounter(const char* icon, float x, Textfield*& label) {
    const float y = getWindowSize().height - kCounterHeight;
    addSprite(this, "stickers_opening_nb_pack_bg", {x, y}, 1);
    CCSprite* sign = addSprite(this, icon, {x - 160, y}, 1);
    sign->setScale(utils::getNodeFitScale(sign, {120, 116}));
    label = addLabel(this, "0", TextStyle(44), TextStroke(4), {x + 30, y}, {250, 80});
    label->setZOrder(1);
    return sign;
}

// Counts above 99 are shown as 99, while _packsLeft keeps the true number; 0 and 1 share the
// singular text. The text is fitted again after each change, since its length changes.
void StickersPackOpeningScreen::_refreshPackCount() {
    if (!_packLabel) return;
    constexpr int kMostShown = 99;
    const std::string count = std::to_string(std::min(_packsLeft, kMostShown));
    _packLabel->setString(TextManager::getTextWithArgs(_packsLeft < 2 ? "StickersPackOpenLeftOne" : "StickersPackOpenLeft", {count}));
    _packLabel->fitInto({250, 80});
}

void StickersPackOpeningScreen::_refreshDust() {
    if (!_dustLabel) return;
    const std::string dust = std::to_string(_dustShown);
    _dustLabel->setString(dust + "/" + std::to_string(_tableResult.dustPerTrade));
    // Enlarges only the digits before the slash: for "45/100" these are the characters 0 to 1. The
    // whole label stays grey until the dust reaches the price.
    _dustLabel->setCharScale(0, static_cast<int>(dust.size()) - 1, 1.4f);
    const ccColor3B grey{150, 164, 178};
    _dustLabel->setColor(_dustShown < _tableResult.dustPerTrade ? grey : ccWHITE);
}

void StickersPackOpeningScreen::_removeButton() {
    if (_button) _button->removeFromParent();
    _button = nullptr;
}

// There is one button at a time, and a new one replaces the old. It belongs to the layer and not
// to _center, so clearing the table leaves it standing. It takes no taps until it has faded in,
// 0.6 seconds after it was made, so a tap meant for the previous button doesn't hit it.
ControlButton* StickersPackOpeningScreen::_addButton(const std::string& textKey, int color, CCControlSelector selector) {
    _removeButton();
    const std::string title = TextManager::toUpperCase(TextManager::getText(textKey));
    _button = ControlButton::createColoredWithTitle(title, color, CCSize(430, 140), this, selector);
    _button->setPosition(_center->getPositionX(), 100);
    _button->setOpacity(0);
    _button->setInteractionBlocked(true);
    addChild(_button, 4);
    _button->runAction(CCSequence::create(CCDelayTime::create(0.4f), CCFadeIn::create(0.2f), CCCallFunc::create([](CCNode* button) {
                                              static_cast<ControlButton*>(button)->setInteractionBlocked(false);
                                          })));
    return _button;
}

// --- a pack

void StickersPackOpeningScreen::_showPack(bool fromTrade) {
    _state = State::PackShown;
    // _onContinue() has faded _center to 0, so its opacity has to be restored before anything new
    // is put there. The pointers to its former children are cleared or set again below.
    _center->stopAllActions();
    _center->removeAllChildren();
    _center->setOpacity(255);
    _flights->removeAllChildren();
    _tableCards.clear();
    _albumIcon = _recycleIcon = nullptr;
    _effect = nullptr;
    // _currentPack is overwritten as soon as the next pack is asked for; _shownPack goes on naming
    // the one on the table.
    _shownPack = _currentPack;

    _packHolder = createTintNode();
    _pack = StickerCollection::createPackNode(_shownPack, true);
    _packHolder->addChild(_pack);
    _center->addChild(_packHolder);
    wobble(_pack, 0);
    // A traded pack has already landed at {0, 0} in _flights, which was just cleared; the new node
    // takes its place at full size and without a wait. Other packs fly in from the counter.
    const float wait = fromTrade ? 0 : 0.35f;
    if (!fromTrade) {
        // The icon is a child of the layer, so the position of _center is taken off to get the
        // same spot in the space of the holder.
        if (_packIcon) _packHolder->setPosition(_packIcon->getPosition() - _center->getPosition());
        _packHolder->setScale(0.15f);
        _packHolder->runAction(CCSpawn::create(CCEaseSineOut::create(CCMoveTo::create(wait, {0, 0})), CCScaleTo::create(wait, 1)));
        utils::callAfterDelay(this, &StickersPackOpeningScreen::_playAppearSound, 0.15f);
    }
    // Floating starts 0.05 seconds after the flight has ended, so that two actions don't move the
    // holder at the same time.
    _packHolder->runAction(CCSequence::create(CCDelayTime::create(wait + 0.05f),
                                              CCCallFunc::create([](CCNode* pack) { pack->runAction(CCFloating::create(2.4f, kFloatWay, 0)); })));
    _addShine(wait);
    _addHint();
    _addWayOut();
    // The pack on the table no longer counts as left. For a traded pack this takes back the one
    // that flyTradedPack() added.
    _packsLeft = std::max(0, _packsLeft - 1);
    _refreshPackCount();
    // A failure that came while the cards of the last pack lay there was held back; now that the
    // player waits for a pack, he may be told.
    _showStatus();
}

void StickersPackOpeningScreen::_playAppearSound() { SoundManager::getInstance()->playEffect(StickerCollection::getSound("tc_pack_appear")); }

void StickersPackOpeningScreen::_addShine(float wait) {
    CCSprite* shine = addShine(_center, "stickers_opening_shine", CCPointZero, 5);
    shine->setZOrder(-1);
    shine->setScale(3.75f);
    shine->setOpacity(0);
    shine->runAction(CCSequence::create(CCDelayTime::create(wait), CCFadeIn::create(0.35f)));
    _shine = shine;
    const std::string texture = utils::getPvrPath(StickerCollection::getArt("stickers_opening"));
    _sparkles = ShineParticleEmitter::create(texture, "stickers_opening_particle", 260, 320, 0.25f, 1.4f);
    // Without an emitter the pack is shown all the same; _openPack() checks the pointer before it
    // stops the sparkles.
    if (!_sparkles) return;
    _center->addChild(_sparkles, 1);
    _sparkles->start();
}

void StickersPackOpeningScreen::_addHint() {
    const CCSize window = getWindowSize();
    // Seen from _center, the top of the window is at half its height plus 30. In a window 1500
    // high this gives 750 + 30 - 150 - 70 = 560, which is 70 below the top bar.
    _hint =
        addText(_center, TextManager::getText("StickersPackOpenPress"), 64, {0, window.height / 2 + 30 - kTopBarHeight - 70}, {900, 120}, 0.3f, 2);
}

// A pack that is shut can stay so. Aside, where nobody taps who opens one after the other.
void StickersPackOpeningScreen::_addWayOut() {
    _addButton("StickersPackOpenNoInternetGoToBook", kButtonBlue, &StickersPackOpeningScreen::_onDone)->setPositionX(280);
}

void StickersPackOpeningScreen::_openPack() {
    // Has to be set first: an answer that comes from now on is booked at once by _readAnswer(),
    // and one that is already here is booked in the next line.
    _state = State::Opening;
    if (_content) _takeStickers();
    _packHolder->stopAllActions();
    // The floating was stopped wherever it happened to be, so the pack glides back to the middle,
    // where the effect and the cards begin.
    _packHolder->runAction(CCMoveTo::create(1, {0, 0}));
    _pack->stopAllActions();
    if (_sparkles) _sparkles->stop();
    if (_hint) _hint->runAction(CCFadeOut::create(0.5f));
    _effect = StickersPackOpeningFX::create(_packHolder, _pack);
    _center->addChild(_effect, kEffectZ);
    // No cards yet means that the answer is still missing or has failed. The effect then waits,
    // and update() calls _burst() once _pendingCards is filled.
    if (_pendingCards.empty()) _effect->wait();
    else _burst();
    _showStatus();
}

void StickersPackOpeningScreen::_burst() {
    // Until here the player could still leave while he waited for the stickers; from now on they
    // are booked and the button goes.
    _removeButton();
    _effect->play();
}

// --- its cards

void StickersPackOpeningScreen::_dealCards() {
    // In this state update() and the touch handlers leave the cards alone until _onDealt().
    _state = State::Dealing;
    _packHolder->setVisible(false);
    if (_shine) _shine->runAction(CCFadeOut::create(0.3f));
    // A vector that was moved from has no promised content, hence the clear(): update() takes a
    // filled _pendingCards for the stickers of the pack being opened.
    _tableCards = std::move(_pendingCards);
    _pendingCards.clear();
    _tableResult = _pendingResult;
    _layCards();
    _requestNextPack(false);
    // The cards need 0.5 seconds to their places; a touch counts only after that.
    utils::callAfterDelay(this, &StickersPackOpeningScreen::_onDealt, 0.6f);
}

// Each card hovers with a node of its own.
void StickersPackOpeningScreen::_layCards() {
    // The holder carries the place and the floating, the card inside it the trembling, pressing
    // and turning, so neither disturbs the other. Earlier cards lie above later ones, from 15 down
    // to 11.
    for (int i = 0; i < kCardsInPack; ++i) {
        const CardPlace& place = kCardPlaces[i];
        CCNodeRGBA* holder = CCNodeRGBA::create();
        holder->setCascadeOpacityEnabled(true);
        holder->addChild(_tableCards[i]);
        _center->addChild(holder, kCardZ - i);
        // _bookStickers() made the cards hidden.
        _tableCards[i]->setVisible(true);
        wobble(_tableCards[i], place.wobbleDelay);
        holder->runAction(CCSequence::create(
            CCEaseSineOut::create(CCMoveTo::create(0.5f, place.position)),
            CCCallFunc::create([phase = place.phase](CCNode* node) { node->runAction(CCFloating::create(kFloatPeriod, kFloatWay, phase)); })));
    }
}

void StickersPackOpeningScreen::_onDealt() {
    _state = State::CardsDown;
    _addButton("StickersPackOpenFlipAllBtn", kButtonBlue, &StickersPackOpeningScreen::_onRevealAll);
}

// A card that is already turned is left alone, so a second touch or the button for all does
// nothing to it. Stopping its actions also ends the wobble.
void StickersPackOpeningScreen::_reveal(StickerSprite* card, bool playSound) {
    if (!card->isFaceDown()) return;
    card->stopAllActions();
    card->reveal(playSound);
}

void StickersPackOpeningScreen::_onRevealAll() {
    _button->setInteractionBlocked(true);
    SoundManager::getInstance()->playEffect(StickerCollection::getSound("tc_pack_reveal_all"));
    // Silent one by one, as the sound for all of them was started above.
    for (StickerSprite* card : _tableCards) _reveal(card, false);
}

bool StickersPackOpeningScreen::_isMeant(const StickerSprite* card, CCTouch* touch) {
    constexpr float kHalfWidth = 169 + kCardReach, kHalfHeight = 232 + kCardReach;
    // Measured in the holder's space, so that the card's own rotation or scale doesn't shift the
    // area. Halfway between the rows, at {250, 0}, even three cards are meant: the middle and
    // right one above are 250 to the side and 275 up, the right one below is 275 down, within 259
    // and 322.
    const CCPoint way = card->getParent()->convertTouchToNodeSpace(touch);
    return std::abs(way.x) <= kHalfWidth && std::abs(way.y) <= kHalfHeight;
}

// Runs in each frame while the cards lie there. The first finger found near a card presses it, and
// a card without one is let go. Stopping the actions ends the wobble for good, since nothing
// starts it again.
void StickersPackOpeningScreen::_hover() {
    for (StickerSprite* card : _tableCards) {
        const auto found = std::find_if(_touches.begin(), _touches.end(), [card](CCTouch* touch) { return _isMeant(card, touch); });
        if (found == _touches.end()) {
            card->letGo();
            continue;
        }
        card->stopAllActions();
        card->setRotation(0);
        card->press(card->getParent()->convertTouchToNodeSpace(*found));
    }
}

void StickersPackOpeningScreen::ccTouchesBegan(CCSet* touches, CCEvent* event) {
    if (!TouchGate::mayAnyReach(this, touches)) return;
    // Only touches that pass the gate are remembered, and ccTouchesEnded() ignores all others, so
    // a finger that was put down while the gate was shut opens nothing when lifted.
    for (CCObject* touch : *touches) _touches.insert(static_cast<CCTouch*>(touch));
}

void StickersPackOpeningScreen::ccTouchesEnded(CCSet* touches, CCEvent* event) {
    constexpr float kGrown = 0.9f;
    for (CCObject* each : *touches) {
        auto* touch = static_cast<CCTouch*>(each);
        if (_touches.count(touch) == 0) continue;
        // Keeps a pack from being opened while it flies in. It grows from 0.15 to 1 in 0.35
        // seconds and so passes 0.9 after about 0.31.
        if (_state == State::PackShown && _packHolder->getScale() > kGrown) _openPack();
        for (StickerSprite* card : _tableCards) {
            // No break here: one finger between two cards turns both.
            if (_state == State::CardsDown && _isMeant(card, touch)) _reveal(card, true);
        }
    }
    _forgetTouches(touches);
}

void StickersPackOpeningScreen::_forgetTouches(CCSet* touches) {
    // _touches holds bare pointers that _hover() uses in each frame, so a touch has to leave the
    // set when it ends or is cancelled.
    for (CCObject* touch : *touches) _touches.erase(static_cast<CCTouch*>(touch));
}

void StickersPackOpeningScreen::update(float dt) {
    // Happens once, when the transition is over, and brings up a message that _showStatus() had
    // held back until then.
    if (!_isUncovered && !VorlaneGame::getInstance()->getTransitionScreen()) {
        _isUncovered = true;
        _showStatus();
    }
    // The waiting effect is started in one frame, and the cards are dealt in a later one, when it
    // has turned the screen white. With cards already there, _openPack() has started it itself.
    if (_state == State::Opening && !_pendingCards.empty()) {
        if (_effect->isWaiting()) _burst();
        else if (_effect->isFinished()) _dealCards();
    } else if (_state == State::CardsDown) {
        _hover();
        const auto isFaceDown = [](StickerSprite* card) { return card->isFaceDown(); };
        if (std::none_of(_tableCards.begin(), _tableCards.end(), isFaceDown)) _showSummary();
    }
}

// --- what they bring

void StickersPackOpeningScreen::_showSummary() {
    _state = State::Summary;
    int newOnes = 0;
    for (int i = 0; i < kCardsInPack; ++i) {
        if (_tableCards[i]->isNew()) ++newOnes;
        CCNode* holder = _tableCards[i]->getParent();
        holder->stopAllActions();
        // The goal is reckoned from the fixed place and not from where the floating stopped, so no
        // offset remains.
        holder->runAction(CCEaseSineOut::create(CCMoveTo::create(1, kCardPlaces[i].position + CCPoint(0, kCardPlaces[i].rise))));
    }
    // The new values were set silently when the pack was booked; the counts from before that let
    // the trophies be announced now.
    for (const auto& [trophy, before] : _tableResult.trophiesBefore) TrophyManager::getInstance()->announceSince(trophy, before);
    const int doubles = kCardsInPack - newOnes;
    _albumIcon = _addSummaryPart("stickers_opening_book_icon", getCount("StickersPackOpenNewNb", newOnes), "StickersPackOpenCongratsBook", -450);
    const char* useOfDoubles = _tableResult.areAlbumsFull ? "CollectionAlbumFull" : "StickersPackOpenCongratsRecycle";
    _recycleIcon = _addSummaryPart("stickers_opening_recycle_icon", getCount("CollectionStickersNb", doubles), useOfDoubles, 450);
    // The icon is made anew for each pack, so a mark from an earlier one has to be put on it
    // again.
    if (_isAlbumMarked) _markAlbum();
    _stickOnSleeper();
    _addButton("BtnContinue", kButtonGreen, &StickersPackOpeningScreen::_onContinue);
}

// An icon with what goes there beside it; answers the icon.
CCNode* StickersPackOpeningScreen::_addSummaryPart(const char* icon, const std::string& count, const std::string& explanationKey, float x) {
    constexpr float kY = -480, kTextWidth = 580;
    CCScale9Sprite* plate = addPanel(_center, "stickers_opening_trade_txt_bg", {820, 170}, {x, kY - 4}, {44, 44, 4, 4});
    plate->setZOrder(kSummaryZ - 1);
    plate->setOpacity(0);
    plate->runAction(CCFadeIn::create(0.35f));
    // A tint node, since flash() is run on it when cards arrive.
    CCNode* holder = createTintNode();
    holder->setPosition(x - 300, kY);
    addSprite(holder, icon);
    holder->setScale(0);
    holder->runAction(CCEaseBackOut::create(CCScaleTo::create(0.35f, 1)));
    _center->addChild(holder, kSummaryZ);
    const struct {
        std::string text;
        float size, y;
        ccColor3B color;
    } lines[] = {{count, 56, 34, {255, 216, 100}}, {TextManager::getText(explanationKey), 36, -32, ccWHITE}};
    for (const auto& line : lines) {
        Textfield* label = addText(_center, line.text, line.size, {x - 180, kY + line.y}, {kTextWidth, 80}, 0.35f, kSummaryZ);
        // With the anchor at the left edge the text begins at x - 180. For x = 450 it has the room
        // from 270 to 850, on a plate that reaches from 40 to 860.
        label->setAnchorPoint({0, 0.5f});
        label->setColor(line.color);
    }
    return holder;
}

// Each pack leaves a sticker on whoever sleeps there, as long as there is room.
void StickersPackOpeningScreen::_stickOnSleeper() {
    const CCPoint places[] = {{206, 80}, {238, 150}, {252, 108}};
    // The number of children serves as the count of stickers, 0 to 2 being the index of place and
    // picture. After the third nothing is added; any other child of the sleeper would use up a
    // place.
    const int stuck = _sleeper->getChildrenCount();
    if (stuck >= static_cast<int>(std::size(places))) return;
    CCSprite* sticker = addSprite(_sleeper, "stickers_opening_stuck_" + std::to_string(stuck), places[stuck]);
    sticker->setScale(0);
    sticker->runAction(CCSequence::create(CCDelayTime::create(0.6f), CCEaseBackOut::create(CCScaleTo::create(0.3f, 1))));
}

void StickersPackOpeningScreen::_markAlbum() {
    // Remembered even when there is no icon, for the next summary. The tag on the mark keeps a
    // second one from being added when several new cards arrive.
    _isAlbumMarked = true;
    if (!_albumIcon || _albumIcon->getChildByTag(kWobbleTag)) return;
    CCSprite* mark = addSprite(_albumIcon, "stickers_opening_new_ico", {65, 46}, 1);
    mark->setTag(kWobbleTag);
    mark->runAction(CCFadeIn::create(0.2f));
    pulseForeverWithDelay(mark, 1, 1.1f, 0.3f, 0.3f, 0.6f);
}

// New stickers fly into the album, then the doubles into the recycling.
void StickersPackOpeningScreen::_onContinue() {
    _state = State::CardsLeaving;
    // A second tap would send the cards off again.
    _button->setInteractionBlocked(true);
    // With three new cards and two doubles, the new ones start at 0.02, 0.32 and 0.62 and the
    // doubles at 0.92 and 1.045. The last lands at 1.295, the table fades from 1.67 on, and
    // _goOn() follows at 2.02.
    float time = 0.02f;
    for (StickerSprite* card : _tableCards) {
        if (!card->isNew()) continue;
        _sendAway(card, _albumIcon, time, 0.3f, &StickersPackOpeningScreen::_onCardAtAlbum);
        time += 0.3f;
    }
    for (StickerSprite* card : _tableCards) {
        if (card->isNew()) continue;
        _sendAway(card, _recycleIcon, time, 0.25f, &StickersPackOpeningScreen::_onCardRecycled);
        time += 0.125f;
    }
    time += 0.5f;
    _button->runAction(CCSequence::create(CCDelayTime::create(0.1f), CCFadeOut::create(0.35f)));
    _center->runAction(CCSequence::create(CCDelayTime::create(time), CCFadeTo::create(0.35f, 0)));
    for (CCNode* flashed : {_albumIcon, _recycleIcon}) {  // which no longer fades
        flashed->runAction(CCSequence::create(CCDelayTime::create(time), CCScaleTo::create(0.35f, 0)));
    }
    utils::callAfterDelay(this, &StickersPackOpeningScreen::_goOn, time + 0.35f);
}

void StickersPackOpeningScreen::_sendAway(StickerSprite* card, CCNode* target, float delay, float duration, CCSelector arrival) {
    CCNode* holder = card->getParent();
    // Ends the floating, which would pull against the flight. Card holder and icon are both
    // children of _center, so the icon's position can be used as it is.
    holder->stopAllActions();
    _center->reorderChild(holder, kFlyingCardZ);
    holder->runAction(CCSequence::create(CCDelayTime::create(delay),
                                         CCSpawn::create(CCMoveTo::create(duration, target->getPosition()), CCScaleTo::create(duration, 0.01f)),
                                         CCHide::create(), CCCallFunc::create(this, arrival)));
}

void StickersPackOpeningScreen::_onCardAtAlbum() {
    SoundManager::getInstance()->playEffect(StickerCollection::getSound("tc_pack_card_album"));
    flash(_albumIcon, 0, 0.1f, 0.1f);
    _markAlbum();
}

void StickersPackOpeningScreen::_onCardRecycled() {
    SoundManager::getInstance()->playEffect(StickerCollection::getSound("tc_pack_card_recycle"));
    flash(_recycleIcon, 0, 0.1f, 0.1f);
    // Only the shown number grows, card by card; the collection received this dust when the pack
    // was opened.
    _dustShown += _tableResult.dustPerSticker;
    _refreshDust();
}

// --- what comes next

void StickersPackOpeningScreen::_goOn() {
    // A trade comes first, and its popup leads on through flyTradedPack(). Otherwise _currentPack,
    // set when these cards were dealt, tells whether another pack is left.
    if (_tableResult.hasTraded) _offerTrade();
    else if (!_currentPack.source.empty()) _showPack(false);
    else _offerPacks();
}

void StickersPackOpeningScreen::_offerTrade() {
    _state = State::Trading;
    // _dustShown still includes the price here, although the collection has paid it;
    // flyTradedPack() takes it off.
    Popup* popup = RecycleStickerPointsPopup::create(_currentPack, this, _tableResult.dustPerTrade, _dustShown);
    popup->setVerticalOffset(-60);
    popup->enqueue(Popup::kLast);
}

void StickersPackOpeningScreen::flyTradedPack(CCNode* source) {
    constexpr float kFlightTime = 0.5f;
    ++_packsLeft;
    _dustShown = std::max(0, _dustShown - _tableResult.dustPerTrade);
    _refreshPackCount();
    _refreshDust();
    CCNodeRGBA* pack = StickerCollection::createPackNode(_currentPack, true);
    // The start is converted through world coordinates, as the popup's node has another parent.
    // The pack flies in _flights because _center has been faded out.
    pack->setPosition(_flights->convertToNodeSpace(source->convertToWorldSpace(CCPointZero)));
    pack->runAction(CCEaseOut::create(CCMoveTo::create(kFlightTime, {0, 0}), 1));
    _flights->addChild(pack);
    utils::callAfterDelay(this, &StickersPackOpeningScreen::_onTradedPackArrived, kFlightTime);
}

void StickersPackOpeningScreen::_onTradedPackArrived() { _showPack(true); }

// When the shop has closed, that was all.
void StickersPackOpeningScreen::_offerPacks() {
    // With nothing to sell, the closing picture comes at once. Otherwise popupDidClose() brings it
    // when the shop is closed.
    if (StickerShopPopup::getProducts().empty()) return _finish();
    _state = State::Shop;
    Popup* shop = StickerShopPopup::create();
    shop->setDelegate(this);
    shop->enqueue(Popup::kLast);
    _shopPopup = shop;
}

void StickersPackOpeningScreen::_finish() {
    _state = State::Done;
    _center->stopAllActions();
    _center->removeAllChildren();
    _tableCards.clear();
    // Needed after _onContinue(), which left _center at 0; after build() it changes nothing.
    _center->setOpacity(255);
    addSprite(_center, "stickers_opening_book_icon", {0, 80})->setScale(2.4f);
    addText(_center, TextManager::getText("StickersPackOpenDone"), 72, {0, -210}, {1400, 140}, 0.3f, 0);
    _addButton("BtnContinue", kButtonGreen, &StickersPackOpeningScreen::_onDone);
}

// Answers true even when no button was found to tap.
bool StickersPackOpeningScreen::goBack() {
    if (ControlButton* button = ControlButton::findOnly(this)) button->tap();
    return true;
}

void StickersPackOpeningScreen::leave() {
    // An answer that comes during the change of screens is no longer wanted. A pack whose stickers
    // haven't been booked stays in the collection.
    if (_request) _request->setDelegate(nullptr);
    VorlaneGame::getInstance()->goToCaseForCity(0, _cityId, true);
}

}  // namespace vorlane
