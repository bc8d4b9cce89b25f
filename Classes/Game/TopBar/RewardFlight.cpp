/*
 * Lets icons fly between a place in a container and a counter of the top bar, for rewards gained
 * or coins paid. The flight is a child of the container and serves its emitter as both factory and
 * delegate: it makes the particles, refreshes the counter as they go, and at the end removes
 * itself and calls back.
 */
#include "TopBar/RewardFlight.h"

#include <utility>

#include "App/VorlaneGame.h"
#include "Player/Player.h"
#include "TopBar/UITopBar.h"
#include "TopBar/UITopBarCoinCounter.h"
#include "TopBar/UITopBarEnergyGauge.h"
#include "TopBar/UITopBarXpGauge.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

std::optional<RewardFlight::Kind> RewardFlight::findKind(const std::string& rewardType) {
    if (rewardType == "coins") return Kind::Coins;
    if (rewardType == "energy") return Kind::Energy;
    return rewardType == "xp" ? std::optional(Kind::Xp) : std::nullopt;
}

RewardFlight* RewardFlight::start(Kind kind, int count, CCNode* container, const CCPoint& from, std::function<void()> arrived) {
    return _start(kind, count, container, from, false, std::move(arrived));
}

RewardFlight* RewardFlight::startPayment(int count, CCNode* container, const CCPoint& to, std::function<void()> arrived) {
    return _start(Kind::Coins, count, container, to, true, std::move(arrived));
}

RewardFlight* RewardFlight::_start(Kind kind, int count, CCNode* container, const CCPoint& place, bool isPayment, std::function<void()> arrived) {
    constexpr int kDuration = 800;  // milliseconds, of all launches as of each flight
    const UITopBarCounter* counter = _findCounter(kind);
    // Without a counter or with nothing to fly there is no flight, and arrived is not called:
    // callers must handle null themselves.
    if (!counter || count < 1) return nullptr;
    auto* flight = autoreleased(new RewardFlight(kind, std::move(arrived)));
    container->addChild(flight, 10);
    // Both ends are in the container's coordinates, which hold for the flight too, as it stays at
    // the container's origin.
    CCPoint from = place, to = container->convertToNodeSpace(counter->getIconPosition());
    if (isPayment) std::swap(from, to);
    // Launches are spread over 800 ms: 10 icons start 80 ms apart, 3 icons 266 ms, as the division
    // drops the rest.
    flight->_emitter = VRSpriteEmitter::createWithFactory(flight, flight, from, to, utils::getArcControlPoint(from, to, 1, 0.25f), count,
                                                          kDuration / count, kDuration);
    flight->_emitter->setSound("common/ui_staruseout", 50);
    flight->_emitter->setDelegate(flight);
    flight->_emitter->start();
    return flight;
}

UITopBarCounter* RewardFlight::_findCounter(Kind kind) {
    if (kind == Kind::Energy) return dynamic_cast<UITopBarCounter*>(Player::getInstance()->getEnergyGauge());
    const UITopBar* bar = VorlaneGame::getInstance()->getTopBar();
    if (!bar) return nullptr;
    return kind == Kind::Xp ? static_cast<UITopBarCounter*>(bar->getXpGauge()) : bar->getCoinCounter();
}

RewardFlight::~RewardFlight() {
    // Detached before stop(), so that nothing can call back into a flight that is being destroyed.
    _emitter->setDelegate(nullptr);
    _emitter->stop();
}

CCNode* RewardFlight::createParticle(VRSpriteEmitter*) {
    // Indexed by the value of Kind, so the order has to follow that of the enum.
    const char* const frames[] = {"IconCoins.png", "IconEnergy.png", "IconXpStar.png"};
    return createSprite(frames[static_cast<int>(_kind)]);
}

void RewardFlight::onParticleRemoved(VRSpriteEmitter*) {
    // Looked up anew for each particle, as the top bar may be rebuilt or go away during the
    // flight. Null passes through both casts and nothing is refreshed.
    UITopBarCounter* counter = _findCounter(_kind);
    if (auto* gauge = dynamic_cast<UITopBarEnergyGauge*>(counter)) gauge->refreshText(true);
    else if (auto* coins = dynamic_cast<UITopBarCoinCounter*>(counter)) coins->refresh();
}

void RewardFlight::onEmitterFinished(VRSpriteEmitter*) {
    // Leaving the container may drop the last reference; this one keeps _arrived valid until the
    // call is over.
    const RefPtr<RewardFlight> self(this);
    removeFromParent();
    if (_arrived) _arrived();
}

}  // namespace vorlane
