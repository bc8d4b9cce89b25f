#include "Screens/StageOver/ScoreBubble.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Screens/Stage/StageOutcome.h"
#include "Text/TextManager.h"
#include "Util/utils.h"

namespace vorlane {

namespace {

constexpr float kRowHeight = 50, kGap = 30;
constexpr int kPadding = 30;

Textfield* createText(const std::string& text, const ccColor3B& color) {
    TextStyle style(0, 40);
    style.color = color;
    Textfield* field = Textfield::create(text, style, TextStroke::none);
    field->setAnchorPoint(CCPoint(0, 0.5f));
    return field;
}

}  // namespace

ScoreBubble::ScoreBubble() : ComicBubble("score_tooltip_bubblebg", "score_tooltip_bubblearrow", ArrowTop, CCSizeZero, kPadding) {}

ScoreBubble* ScoreBubble::create(const StageOutcome& outcome) {
    auto* bubble = autoreleased(new ScoreBubble);
    bubble->_build(outcome);
    return bubble;
}

void ScoreBubble::_build(const StageOutcome& outcome) {
    const struct {
        const char* titleKey;
        int points;
    } rows[] = {{"TooltipFinalScoreAccuracy", outcome.accuracyScore},
                {"TooltipFinalScoreTime", outcome.timeScore},
                {"TooltipFinalScoreHint", outcome.hintsLeft * StageOutcome::kPointsPerHint}};
    float y = kRowHeight, titles = 0, values = 0;
    Textfield *fields[3], *points[3];
    for (int i = 0; i < 3; ++i, y -= kRowHeight) {
        fields[i] = createText(TextManager::getText(rows[i].titleKey), {11, 28, 46});
        points[i] = createText(utils::formatNumber(std::to_string(rows[i].points)), {35, 105, 168});
        fields[i]->setPositionY(y);
        points[i]->setPositionY(y);
        titles = std::max(titles, fields[i]->boundingBox().size.width);
        values = std::max(values, points[i]->boundingBox().size.width);
    }
    const float width = titles + kGap + values;
    for (int i = 0; i < 3; ++i) {
        fields[i]->setPositionX(-width / 2);
        points[i]->setPositionX(width / 2 - points[i]->boundingBox().size.width);
        addChild(fields[i], 1);
        addChild(points[i], 1);
    }
    setInnerSize(CCSize(width, 3 * kRowHeight));
}

}  // namespace vorlane
