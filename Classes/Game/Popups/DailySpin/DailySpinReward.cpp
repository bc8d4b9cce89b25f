/*
 * Shows a prize coming off the wheel and carries it to where it is kept. _build lets the icon jump
 * out with light, sound and a name, and after 2.3 seconds _onGiven calls _give and starts the
 * flight. Coins, energy and xp fly in parts to their counters in the top bar; other prizes go into
 * a gift, as one piece if there is just one, which then leaves upwards. Both ways finish in _end,
 * which removes the node and calls _ended. Whether _gift is set steers most of these choices.
 */
#include "Popups/DailySpin/DailySpinReward.h"

#include <algorithm>
#include <cmath>

#include "App/VorlaneGame.h"
#include "Managers/Rewards/rewardKinds.h"
#include "Popup/PopupTitle.h"
#include "Popups/DailySpin/DailySpinSlice.h"
#include "Sound/SoundManager.h"
#include "TopBar/UITopBar.h"
#include "TopBar/UITopBarCoinCounter.h"
#include "TopBar/UITopBarEnergyGauge.h"
#include "TopBar/UITopBarXpGauge.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

constexpr float kGiveTime = 2.3f;
constexpr CCPoint kGiftPlace{430, 400};

const char* getCounterFrame(const std::string& type) {
    if (type == "coins") return "IconCoins.png";
    if (type == "energy") return "IconEnergy.png";
    // Null means that the top bar has no counter for this prize, and _build brings in the gift
    // instead.
    return type == "xp" ? "IconXpStar.png" : nullptr;
}

void play(const char* sound) { SoundManager::getInstance()->playEffect(sound); }

}  // namespace

DailySpinReward* DailySpinReward::create(const DailySpinSlice& slice, std::function<void()> give, std::function<void()> ended) {
    auto* reward = autoreleased(new DailySpinReward(std::move(give), std::move(ended)));
    reward->_build(slice);
    return reward;
}

DailySpinReward::~DailySpinReward() {
    if (!_flight) return;
    // The delegate is cleared before the stop, so the emitter can't report its end to an object
    // that is being destroyed.
    _flight->setDelegate(nullptr);
    _flight->stop();
}

void DailySpinReward::_build(const DailySpinSlice& slice) {
    _type = slice.getPrize().type;
    _quantity = slice.getPrize().quantity;
    const char* counterFrame = getCounterFrame(_type);
    _particleFrame = counterFrame ? counterFrame : "dailyspin_" + _type;
    _addLight();
    if (!counterFrame) _addFilm("dailyspin_gift_anim", kGiftPlace, 1.5f);
    if (slice.isJackpot()) _addFilm("dailyspin_anim_jackpot", {-700, 470}, 2.5f);
    addChild(_icon = slice.createIcon());
    _jumpOut(_type == "completemeal" ? 1.4f : 1.6f);
    _addName(describeReward(slice.getPrize()));
    // The jackpot has its own sound, which DailySpinPopup plays when the wheel stops.
    if (!slice.isJackpot()) play(_type == "coins" ? "common/ui_storebuy" : "ho/ho_clue");
    utils::callAfterDelay(this, &DailySpinReward::_onGiven, kGiveTime);
}

void DailySpinReward::_addLight() {
    _shine = addShine(this, "dailyspin_shine", CCPointZero, 5);
    _shine->setScale(0);
    _shine->runAction(CCScaleTo::create(0.5f, 3.6f));
    addSparkles(this, kDailySpinArt, "dailyspin_particle", CCPointZero, 260, 220, 0.12f, 2);
}

// The gift stands on its own light.
void DailySpinReward::_addFilm(const char* name, const CCPoint& place, float scale) {
    GAFAsset* asset = GAFAsset::create(utils::getCityResourcePath(std::string("data/app/anim/") + name + ".gaf"));
    // A film that can't be loaded is left out together with its holder; for the gift that means
    // _gift stays null.
    if (!asset) return;
    CCNode* holder = addGroup(this, place, 1);
    if (place == kGiftPlace) {
        addSprite(holder, "dailyspin_gift_bg")->setScale(1.37f);
        _gift = holder;
    }
    GAFAnimatedObject* film = asset->createObjectAndRun(false);
    film->setScale(scale);
    holder->addChild(film);
}

void DailySpinReward::_jumpOut(float scale) {
    // The last two steps squash the icon and undo it: 0.8 * 1.25 and 0.6 * 1.6667 both come to 1,
    // so it ends at the given scale.
    _icon->runAction(CCSequence::create(CCSpawn::create(CCJumpTo::create(0.5f, CCPointZero, 250, 1), CCScaleTo::create(0.5f, scale)),
                                        CCScaleBy::create(0.3f, 0.8f, 0.6f), CCScaleBy::create(0.2f, 1.25f, 1.6667f)));
}

// On a ribbon below it.
void DailySpinReward::_addName(const std::string& name) {
    if (name.empty()) return;
    PopupTitle* ribbon = PopupTitle::create(name);
    ribbon->fit({800, 100}, 1.4f);
    ribbon->setPositionY(-230);
    ribbon->setScale(0);
    // Takes 3 seconds in all, less than either flight needs to reach _end, so the ribbon is gone
    // before the reward is.
    ribbon->runAction(CCSequence::create(CCDelayTime::create(0.5f), CCEaseBackOut::create(CCScaleTo::create(0.3f, 1)), CCDelayTime::create(2),
                                         CCScaleTo::create(0.2f, 0), CCRemoveSelf::create()));
    addChild(ribbon, 2);
}

// --- to where it is kept

void DailySpinReward::_onGiven() {
    // _give calls out to the popup; the reference keeps this object alive for the lines below,
    // even if it gets removed meanwhile.
    const RefPtr<DailySpinReward> self(this);
    _give();
    _shine->runAction(CCSequence::create(CCFadeTo::create(0.3f, 0), CCHide::create()));
    if (_quantity == 1 && _gift) _flyAsOne();
    else _flyInParts();
}

void DailySpinReward::_flyAsOne() {
    play("case/cse_newstage");
    _icon->runAction(
        CCSequence::create(CCSpawn::create(CCJumpTo::create(0.6f, kGiftPlace, 300, 1), CCScaleTo::create(0.6f, 0.6f)), CCFadeTo::create(0.1f, 0)));
    // The icon needs 0.6 seconds to land and 0.1 to fade, so it has vanished before the gift
    // moves.
    utils::callAfterDelay(this, &DailySpinReward::_sendGiftOff, 0.84f);
}

void DailySpinReward::_flyInParts() {
    constexpr int kFew = 6, kMany = 12, kTime = 750, kFlight = 500;  // milliseconds
    // Small quantities fly piece by piece, larger ones as a dozen: 4 gives 4 parts, 500 gives 12,
    // one every 750 / 12 = 62 milliseconds. At least one part flies, which also keeps the division
    // from meeting a zero.
    const int count = _quantity < kFew ? std::max(1, _quantity) : kMany;
    const CCPoint goal = _getGoal();
    _flight = VRSpriteEmitter::createWithFactory(this, this, CCPointZero, goal, utils::getArcControlPoint(CCPointZero, goal, 1, 0.3f), count,
                                                 kTime / count, kFlight);
    _flight->setSound("common/ui_staruseout", 50);
    _flight->setDelegate(this);
    _flight->start();
    _icon->runAction(CCSpawn::create(CCScaleBy::create(0.3f, 0.45f), CCFadeTo::create(0.3f, 0)));
}

CCNode* DailySpinReward::createParticle(VRSpriteEmitter*) {
    CCNode* particle = CCNode::create();
    addSprite(particle, _particleFrame)->setScale(_gift ? 0.4f : 1);
    return particle;
}

void DailySpinReward::onEmitterFinished(VRSpriteEmitter*) {
    if (_gift) _sendGiftOff();
    else _end();
}

CCPoint DailySpinReward::_getGoal() const {
    const UITopBar* bar = _gift ? nullptr : VorlaneGame::getInstance()->getTopBar();
    if (!bar) return kGiftPlace;
    // The counters lie outside this node, so their positions are converted into its own space,
    // which is scaled along with the wheel's stage.
    if (_type == "coins") return convertToNodeSpace(bar->getCoinCounter()->getIconPosition());
    if (_type == "energy") return convertToNodeSpace(bar->getEnergyGauge()->getIconPosition());
    return convertToNodeSpace(bar->getXpGauge()->getIconPosition());
}

void DailySpinReward::_sendGiftOff() {
    // Needs _gift, which both callers make sure of.
    _gift->runAction(CCEaseSineIn::create(CCMoveBy::create(0.3f, {0, 800})));
    utils::callAfterDelay(this, &DailySpinReward::_end, 0.35f);
}

void DailySpinReward::_end() {
    // Removal may drop the last other reference, and _ended is a member that has to outlive its
    // own call.
    const RefPtr<DailySpinReward> self(this);
    removeFromParent();
    _ended();
}

}  // namespace vorlane
