/*
 * Fills a tooltip with a heading and two ability lines for the given level, and colours one marked
 * part of each line.
 */
#include "Popups/Pets/PetAbilityTooltip.h"

#include "Font/Textfield.h"
#include "Managers/Pets/Pet.h"
#include "Text/TextManager.h"
#include "Widget/Tooltip.h"
#include "Widget/parts.h"

namespace vorlane {

namespace {

constexpr ccColor3B kChance{190, 110, 0};
constexpr float kWidth = 640, kLineHeight = 62;
constexpr int kLines = 2;

void addLine(CCNode* parent, std::string text, float size, float y) {
    // The ranges have to be taken from the text before it becomes a label. Only the first pair,
    // start and end, is coloured; with fewer than two numbers the line stays black.
    const std::vector<int> marked = TextManager::extractMarkupRanges(text);
    Textfield* line = addLabel(parent, text, TextStyle(size, ccBLACK), TextStroke::none, {kWidth / 2, y}, {kWidth, kLineHeight});
    if (marked.size() > 1) line->setColor(kChance, marked[0], marked[1]);
}

}  // namespace

void showPetAbilities(const Pet* pet, int level, CCNode* target, const CCPoint& place) {
    CCNode* content = CCNode::create();
    content->setContentSize({kWidth, kLineHeight * (kLines + 1)});
    content->setAnchorPoint({0.5f, 0.5f});
    addLine(content, TextManager::getText("PetAbilityTooltip"), 54, kLineHeight * (kLines + 0.5f));
    // Lines are counted from the top while y grows upwards: of 186 in all, the heading is centred
    // at 155, the lines at 93 and 31.
    for (int i = 0; i < kLines; ++i) addLine(content, pet->getAbilityText(i, level), 44, kLineHeight * (static_cast<float>(kLines - i) - 0.5f));
    Tooltip::create(content, place, "petAbilities", Tooltip::Basic, Tooltip::Above, static_cast<int>(kWidth), 40, target);
}

}  // namespace vorlane
