#include "Popups/Pets/PetSkillGauge.h"

#include "Font/Textfield.h"
#include "Managers/Pets/Pet.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kSegments = 5;
constexpr float kStep = 32, kBarX = 20, kIconX = -150, kIconSize = 52;
constexpr const char* kIcons[] = {"coin", "card", "xp", "energy", "orangejuice", "chips", "burger", "score"};

}  // namespace

PetSkillGauge* PetSkillGauge::create(const PetReward& reward, int level, bool showGain) {
    auto* gauge = autoreleased(new PetSkillGauge);
    const auto add = [gauge](const std::string& frame, float x, float size) {
        CCSprite* sprite = AssetManager::getInstance()->createSprite(frame);
        if (!sprite) return;
        if (size > 0) sprite->setScale(utils::getNodeFitScale(sprite, {size, size}));
        sprite->setPositionX(x);
        gauge->addChild(sprite);
    };
    add(std::string("petshop_") + kIcons[reward.kind], kIconX, kIconSize);
    if (Textfield* quantity = Textfield::create("+" + reward.getQuantityText(), TextStyle(0, 40), TextStroke(3))) {
        quantity->setScale(utils::getNodeFitScaleCapped(quantity, {110, 48}, 1));
        quantity->setPositionX(kIconX + 85);
        gauge->addChild(quantity);
    }
    const int skill = reward.getSkill(level), before = showGain ? reward.getSkill(level - 1) : skill;
    for (int i = 0; i < kSegments; ++i) {
        const char* segment = i >= skill ? "petshop_gauge_empty" : i >= before ? "petshop_gauge_green" : "petshop_gauge_content";
        add(segment, kBarX + kStep * static_cast<float>(i), 0);
    }
    return gauge;
}

}  // namespace vorlane
