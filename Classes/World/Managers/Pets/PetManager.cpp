/*
 * Holds the catalogue of pets from the rules and decides what the equipped pet finds, who eats
 * bought food and how a pet is drawn. Lookups find nothing until loadPets has run. What a pet has
 * reached lies with the player, so drawing a reward needs both the player's record and the
 * catalogue entry. Bought food goes back through the player once an eater is found.
 */
#include "Managers/Pets/PetManager.h"

#include <algorithm>

#include "Content/FlashVars.h"
#include "Managers/Pets/PetData.h"
#include "Managers/Social/Teammate.h"
#include "Player/Player.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// Each animal in its own time.
void blink(CCSprite* lids, int id) {
    const CCSize size = lids->getContentSize();
    lids->setPosition(size.width / 2, size.height / 2);
    lids->setVisible(false);
    // Pet 3 waits 2.4 + 1.29 = 3.69 seconds between blinks, so animals side by side don't blink in
    // step.
    const float pause = 2.4f + 0.43f * static_cast<float>(id);
    lids->runAction(
        CCRepeatForever::create(CCSequence::create(CCDelayTime::create(pause), CCShow::create(), CCDelayTime::create(0.14f), CCHide::create())));
}

bool canGrow(const PetDataItem* pet) { return pet && pet->getLevel() < PetDataItem::kMaxLevel; }

}  // namespace

PetManager* PetManager::getInstance() {
    static auto* manager = new PetManager;
    return manager;
}

void PetManager::loadPets() {
    // The catalogue gives out plain pointers that hold no reference, so none from before should be
    // used after a reload.
    _pets.clear();
    for (const auto& [id, record] : utils::getRecords(FlashVars::getRuleDictionary("pets"))) _pets[id] = RefPtr<Pet>::adopt(new Pet(id, record));
}

Pet* PetManager::getPet(int id) const {
    const auto pet = _pets.find(id);
    return pet == _pets.end() ? nullptr : pet->second.get();
}

Pet* PetManager::getEquippedPet() const { return getPet(Player::getInstance()->getEquippedPetId()); }

std::vector<Pet*> PetManager::getPetsOfShop(int shop) const {
    std::vector<Pet*> pets;
    for (const auto& [id, pet] : _pets) {
        if (pet->getShop() == shop) pets.push_back(pet.get());
    }
    // Pets with equal order may come in any sequence, as the sort isn't stable.
    std::sort(pets.begin(), pets.end(), [](const Pet* a, const Pet* b) { return a->getOrder() < b->getOrder(); });
    return pets;
}

// The first time it always finds something.
std::optional<PetReward> PetManager::drawReward(bool hasAllStars) const {
    PetDataItem* item = Player::getInstance()->getEquippedPet();
    const Pet* pet = getEquippedPet();
    if (!item || !pet) return {};
    const std::vector<PetReward>& rewards = pet->getRewards();
    // Gives the second reward without a draw. The flag is changed in the player's record although
    // this method is const, and it stays set while a pet has fewer than two rewards.
    if (item->isFirstUse() && rewards.size() > 1) {
        item->setFirstUse(false);
        return rewards[1];
    }
    CCArray* chances = FlashVars::getRuleArray("pet_reward_probability_by_level");
    if (!chances) return {};
    const auto draw = static_cast<float>(utils::randomInt(0, 100));
    float reach = 0;
    for (const PetReward& reward : rewards) {
        const auto chance = static_cast<float>(utils::getIntAtIndex(chances, reward.getSkill(item->getLevel()) - 1));
        // The chances add up along the list. With 20 and 30, a draw of 35 passes the first at 20
        // and takes the second at 50; with all stars the sums are 5 and 12.5, and nothing is
        // found.
        reach += hasAllStars ? chance / 4 : chance;
        if (reach >= draw) return reward;
    }
    return {};
}

// --- food from the store

PetDataItem* PetManager::_findEater() const {
    const Player* player = Player::getInstance();
    for (PetDataItem* pet : {player->getPet(_servedPet), player->getEquippedPet()}) {
        // A served or equipped pet that is missing or fully grown is passed over, so the food goes
        // to the next candidate.
        if (canGrow(pet)) return pet;
    }
    CCArray* adopted = player->getAdoptedPets();
    for (int i = 0; adopted && i < adopted->count(); ++i) {
        auto* pet = static_cast<PetDataItem*>(adopted->objectAtIndex(i));
        if (canGrow(pet)) return pet;
    }
    return nullptr;
}

void PetManager::eatBoughtFood(int loyalty) {
    // Without an eater the loyalty is lost, so canEatBoughtFood, which makes the same search,
    // should be asked before.
    if (const PetDataItem* pet = _findEater()) Player::getInstance()->addPetLoyalty(pet->getId(), loyalty);
}

// --- pictures

CCNode* PetManager::createPetNode(int id, int level) const {
    const Pet* pet = getPet(id);
    const std::string sheet = FileUtils::resolveContentPath("pets/pet_" + std::to_string(id) + ".plist");
    CCSprite *sprite = nullptr, *lids = nullptr;
    if (pet && !sheet.empty()) {
        const std::string frame = "pet_" + std::to_string(id) + "_" + std::to_string(pet->getStage(level));
        utils::loadSpriteSheet(sheet);
        sprite = CCSprite::createWithSpriteFrameName(frame);
        lids = CCSprite::createWithSpriteFrameName(frame + "_shut");
        // The sheet is needed just while the sprites are made; they keep their texture themselves.
        utils::unloadSpriteSheet(sheet);
    }
    // A pet without a catalogue entry or sheet comes here with neither picture nor lids, so its
    // placeholder doesn't blink.
    if (!sprite) sprite = CCSprite::create(FileUtils::resolveContentPath("pets/pet_not_found.webp"));
    CCNodeRGBA* node = CCNodeRGBA::create();
    node->setCascadeOpacityEnabled(true);
    // Without even the placeholder the caller gets an empty node, not null.
    if (!sprite) return node;
    const CCSize size = sprite->getContentSize();
    node->setContentSize(size);
    node->setAnchorPoint({0.5f, 0.5f});
    sprite->setPosition(size.width / 2, size.height / 2);
    node->addChild(sprite);
    if (!lids) return node;
    // The lids hang on the sprite, not the node, because blink places them from the sprite's
    // corner.
    sprite->addChild(lids);
    blink(lids, id);
    return node;
}

CCNode* PetManager::createUserPetNode(User* user) const {
    const auto* teammate = dynamic_cast<Teammate*>(user);
    const bool isPlayer = user == Player::getInstance();
    const int id = teammate ? teammate->getPetId() : isPlayer ? Player::getInstance()->getEquippedPetId() : 0;
    const int level = teammate ? teammate->getPetLevel() : Player::getInstance()->getEquippedPetLevel();
    // Asked here because createPetNode would show the placeholder for an unknown id, where this
    // method promises null.
    return getPet(id) ? createPetNode(id, level) : nullptr;
}

}  // namespace vorlane
