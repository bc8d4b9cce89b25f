/*
 * Lends out a scene's price against notes: pay, takeBoosters and takeAlong each deduct something
 * and write down, under a key of their own in the player's settings, what it was. The scene's end
 * calls confirm, which erases the notes. Whatever returnUnused still finds noted was paid for a
 * scene without a result, so it gives that back and erases the notes itself.
 */
#include "Player/stageFare.h"

#include "Case/Npc.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane::stageFare {

namespace {

constexpr const char *kEnergy = "energy_on_the_way", *kBoosters = "boosters_on_the_way", *kCharacter = "character_on_the_way";

Player* player() { return Player::getInstance(); }

}  // namespace

void pay(int energy) {
    putInt(player()->getSettings(), kEnergy, energy);
    player()->spendEnergy(energy);  // saves both
}

void takeBoosters(const std::vector<int>& ids) {
    player()->saveTogether([&] {
        CCArray* taken = CCArray::create();
        for (const int id : ids) {
            // An id listed twice is taken twice and noted twice, so {3, 3} comes back as two.
            BoosterManager::getInstance()->addStock(id, -1);
            taken->addObject(CCInteger::create(id));
        }
        player()->getSettings()->setObject(taken, kBoosters);
        player()->saveSettings();
        player()->saveGameState();
    });
}

void takeAlong(const Npc* character) {
    putInt(player()->getSettings(), kCharacter, character->getId());
    player()->setNpcCooldown(character->getId(), utils::currentTime() + character->getCooldown());
    player()->saveSettings();
}

void confirm() {
    for (const char* key : {kEnergy, kBoosters, kCharacter}) player()->getSettings()->removeObjectForKey(key);
    player()->saveSettings();
}

void returnUnused() {
    const int energy = utils::parseIntForKey(player()->getSettings(), kEnergy);
    const std::vector<int> boosters = utils::readInts(utils::getArrayForKey(player()->getSettings(), kBoosters));
    // The key's presence decides, so a character whose id is 0 counts too.
    const bool isAccompanied = player()->getSettings()->objectForKey(kCharacter);
    if (energy <= 0 && boosters.empty() && !isAccompanied) return;
    player()->saveTogether([&] {
        if (isAccompanied) player()->setNpcCooldown(utils::parseIntForKey(player()->getSettings(), kCharacter), 0);
        player()->addEnergy(energy, false, true);
        for (const int id : boosters) BoosterManager::getInstance()->addStock(id, 1);
        player()->saveGameState();
        // Erased in the same group of saves: notes that outlived the return would pay it out again
        // at the next call.
        confirm();
    });
}

}  // namespace vorlane::stageFare
