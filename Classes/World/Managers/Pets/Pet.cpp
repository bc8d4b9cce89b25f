/*
 * Turns the rules of a pet into an object that tells what it costs, how it grows and what it may
 * bring. The constructor reads the dictionary once; after that, answers are worked out from the
 * stored tables and the level that the caller passes, since a Pet doesn't know its own level.
 * Rewards keep a kind number that leads, through one table, to their icon, text and prizes.
 */
#include "Managers/Pets/Pet.h"

#include <algorithm>

#include "Managers/Rewards/rewardKinds.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane {

namespace {

// By the number of the kind. Points are counted with the score, so no prize holds them.
constexpr struct {
    // The row is the value of PetReward::Kind, so the rows must stay in the order of that enum.
    const char *type, *prize;
} kKinds[] = {{"coins", "coins"},   {"card", "lucky_card"}, {"xp", "xp"},         {"energy", "energy"},
              {"food_0", "food_0"}, {"food_1", "food_1"},   {"food_2", "food_2"}, {"score", ""}};

int findKind(const std::string& type) {
    const auto* found = std::find_if(std::begin(kKinds), std::end(kKinds), [&](const auto& kind) { return type == kind.type; });
    // "food_1" gives 5. A type that the table doesn't know counts as coins.
    return found == std::end(kKinds) ? PetReward::Coins : static_cast<int>(found - std::begin(kKinds));
}

std::vector<int> readInts(CCDictionary* rules, const char* key) { return utils::readInts(utils::getArrayForKey(rules, key, false, true)); }

// Of a table by level, whose last entry counts for all that follow.
int valueAt(const std::vector<int>& table, int level) {
    if (table.empty()) return 0;
    // Levels start at 1. With {5, 10, 20}, level 2 gives 10, level 9 gives 20, and level 0 is
    // treated as 1.
    return table[static_cast<std::size_t>(std::clamp(level, 1, static_cast<int>(table.size())) - 1)];
}

}  // namespace

// --- what it brings

int PetReward::getSkill(int level) const { return valueAt(skill, level); }
std::string PetReward::getIcon() const { return std::string("petshop_") + kKinds[kind].type; }

std::string PetReward::getText() const {
    // Points have no prize name that describeReward could use, so they have a text of their own.
    return kind == Score ? TextManager::getTextWithArgs("PointCount", {getQuantityText()}) : describeReward({kKinds[kind].prize, quantity});
}

std::vector<RewardItemData> PetReward::getPrizes() const {
    if (kind == Score) return {};
    // Three cards become three entries of one card each, where 50 coins stay one entry of 50. The
    // quantity must not be negative, as it becomes a size.
    if (kind == Card) return std::vector<RewardItemData>(static_cast<std::size_t>(quantity), {kKinds[kind].prize, 1});
    return {{kKinds[kind].prize, quantity}};
}

std::string PetReward::getQuantityText() const { return utils::formatNumber(std::to_string(quantity)); }

// --- the animal

Pet::Pet(int id, CCDictionary* rules)
    : _id(id),
      _type(utils::getStringForKey(rules, "pet_type")),
      _isCash(utils::getStringForKey(rules, "type") == "cash"),
      _price(utils::getIntForKey(rules, "price")),
      _shop(utils::getIntForKey(rules, "shop")),
      _order(utils::getIntForKey(rules, "order")),
      _loyalty(readInts(rules, "loyalty")),
      _evolution(readInts(rules, "evolution")) {
    CCArray* rewards = utils::getArrayForKey(rules, "reward", false, true);
    // Rules without rewards leave the list empty.
    for (int i = 0; rewards && i < rewards->count(); ++i) {
        auto* reward = dynamic_cast<CCDictionary*>(rewards->objectAtIndex(i));
        _rewards.push_back({findKind(utils::getStringForKey(reward, "type")), utils::getIntForKey(reward, "quantity"), readInts(reward, "skill")});
    }
}

// The keys begin with "Dog" for other animals as well: pet 3 is "Dog3Name".
std::string Pet::getName() const { return TextManager::getText("Dog" + std::to_string(_id) + "Name"); }

int Pet::getStage(int level) const {
    // Counts the steps reached: with {5, 10}, level 4 is stage 1, level 5 stage 2 and level 10
    // stage 3. The steps needn't be sorted.
    return 1 + static_cast<int>(std::count_if(_evolution.begin(), _evolution.end(), [=](int step) { return step <= level; }));
}

bool Pet::isEvolutionLevel(int level) const { return utils::contains(_evolution, level); }
// Past the end there is no next level, so the answer is 0 instead of the last entry repeated. With
// {100, 250}, level 2 gives 250 and level 3 gives 0.
int Pet::getLoyaltyForLevel(int level) const { return level > static_cast<int>(_loyalty.size()) ? 0 : valueAt(_loyalty, level); }

std::string Pet::getAbilityText(int reward, int level) const {
    if (reward < 0 || reward >= static_cast<int>(_rewards.size())) return "";
    const PetReward& brought = _rewards[static_cast<std::size_t>(reward)];
    // The skill at this level picks the wording: skill 3 takes the text
    // "PetAbilityTooltipChanceSkillLevel_3", which is then set into the sentence before the
    // reward. Each skill in the rules needs such a text.
    const std::string chance = TextManager::getText("PetAbilityTooltipChanceSkillLevel_" + std::to_string(brought.getSkill(level)));
    return TextManager::getTextWithArgs("PetAbilityTooltipChance2", {chance, brought.getText()});
}

void Pet::playSound() const {
    // Dogs have several barks to choose from; all other pets share one sound.
    SoundManager::getInstance()->playEffect(isDog() ? "pets/bark_0" + std::to_string(utils::randomInt(1, 3)) : "ho/ho_clue");
}

}  // namespace vorlane
