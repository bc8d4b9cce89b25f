#include "Popups/Pets/PetSkillGauge.h"

#include "Font/Textfield.h"
#include "Managers/Pets/Pet.h"
#include "Managers/Pets/PetData.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kSegments = 5;
constexpr float kStep = 32, kBarX = 20, kIconX = -150, kIconSize = 58;

}  // namespace

PetSkillGauge* PetSkillGauge::create(const PetReward& reward, int level, bool showGain) {
    auto* gauge = autoreleased(new PetSkillGauge);
    CCSprite* icon = addSprite(gauge, reward.getIcon(), {kIconX, 0});
    icon->setScale(utils::getNodeFitScale(icon, {kIconSize, kIconSize}));
    addLabel(gauge, "+" + reward.getQuantityText(), TextStyle(52), TextStroke(4), {kIconX + 86, 0}, {112, 60});
    const int skill = reward.getSkill(level), before = showGain ? reward.getSkill(level - 1) : skill;
    for (int i = 0; i < kSegments; ++i) {
        const char* segment = i >= skill ? "petshop_gauge_empty" : i >= before ? "petshop_gauge_green" : "petshop_gauge_content";
        addSprite(gauge, segment, {kBarX + kStep * static_cast<float>(i), 0});
    }
    std::string gain = skill > before ? "+" + std::to_string(skill - before) : "";
    if (level >= PetDataItem::kMaxLevel) gain = TextManager::getText("GaugeMaxed");
    addLabel(gauge, gain, TextStyle(36, {150, 240, 110}), TextStroke(4), {kBarX + kStep * kSegments + 16, 0}, {64, 50});
    return gauge;
}

}  // namespace vorlane
