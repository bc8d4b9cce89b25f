/*
 * Finds a happy hour's colour by the name of its theme and builds its icon from a sprite named
 * after its kind. The manager loads and unloads the sprite sheet.
 */
#include "Managers/Rewards/HappyHourManager.h"

#include "Font/Textfield.h"
#include "Util/utilsAssets.h"
#include "Widget/AssetManager.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr const char* kSheet = "data/app/ui/common/happyhour.plist";

constexpr struct {
    const char* name;
    ccColor3B color;
} kThemes[] = {
    {"yellow", {255, 200, 53}},  {"green", {0, 211, 181}}, {"blue", {45, 254, 228}}, {"pink", {250, 107, 157}},
    {"purple", {196, 110, 229}}, {"orange", {237, 105, 0}}, {"red", {250, 78, 73}},   {"skyBlue", {88, 217, 255}},
};

}  // namespace

ccColor3B HappyHourInfo::getThemeColor() const {
    for (const auto& each : kThemes) {
        if (theme == each.name) return each.color;
    }
    return ccWHITE;
}

CCNode* HappyHourInfo::createIcon() const {
    // Free energy has a picture of its own and returns before the label, so "x0" is never drawn on
    // it.
    const bool isFree = kind == "energy_cost" && value == 0;
    CCNode* icon = AssetManager::getInstance()->createSprite("happyhour_ico_" + (isFree ? "unlimited_energy" : kind));
    // Without the sprite the caller still gets a node, only an empty one.
    if (!icon) return CCNode::create();
    if (isFree) return icon;
    if (Textfield* label = Textfield::create("x" + std::to_string(value), TextStyle{0, 56}, TextStroke{4, ccBLACK, {}, 255})) {
        // On an icon of 100 by 80 the label sits at 75, 16: towards the lower right.
        label->setPosition(icon->getContentSize().width * 0.75f, icon->getContentSize().height * 0.2f);
        icon->addChild(label);
    }
    return icon;
}

void HappyHourManager::retainArt() { utils::loadSpriteSheet(kSheet); }

void HappyHourManager::releaseArt() { utils::unloadSpriteSheet(kSheet); }

}  // namespace vorlane
