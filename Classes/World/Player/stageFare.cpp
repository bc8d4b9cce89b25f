#include "Player/stageFare.h"

#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utils.h"

namespace vorlane::stageFare {

namespace {

constexpr const char* kKey = "energy_on_the_way";

}  // namespace

void pay(int energy) {
    putInt(Player::getInstance()->getSettings(), kKey, energy);
    Player::getInstance()->spendEnergy(energy);  // saves both
}

void confirm() {
    Player* player = Player::getInstance();
    if (!player->getSettings()->objectForKey(kKey)) return;
    player->getSettings()->removeObjectForKey(kKey);
    player->saveSettings();
}

void returnUnused() {
    const int energy = utils::parseIntForKey(Player::getInstance()->getSettings(), kKey);
    if (energy > 0) Player::getInstance()->addEnergy(energy, false, true);
    confirm();
}

}  // namespace vorlane::stageFare
