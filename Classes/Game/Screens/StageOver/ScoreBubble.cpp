/*
 * Explains the final score as a small table in a speech bubble, one row for each source of points.
 * _build() first collects the rows, then creates and measures their texts, and at last sets the
 * columns and the size of the bubble. Nothing is updated later: a bubble shows the outcome it was
 * created with.
 */
#include "Screens/StageOver/ScoreBubble.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "Font/Textfield.h"
#include "Screens/Stage/StageOutcome.h"
#include "Text/TextManager.h"
#include "Util/utils.h"

namespace vorlane {

namespace {

constexpr float kRowHeight = 50, kGap = 30;
constexpr int kPadding = 30;

Textfield* createText(const std::string& text, const ccColor3B& color) {
    Textfield* field = Textfield::create(text, TextStyle(40, color), TextStroke::none);
    // Anchored at the left middle, so a position is the left end of the text.
    field->setAnchorPoint(CCPoint(0, 0.5f));
    return field;
}

}  // namespace

// The size is zero here because it depends on the texts; _build() sets it.
ScoreBubble::ScoreBubble() : ComicBubble("score_tooltip_bubblebg", "score_tooltip_bubblearrow", ArrowTop, CCSizeZero, kPadding) {}

ScoreBubble* ScoreBubble::create(const StageOutcome& outcome) {
    auto* bubble = autoreleased(new ScoreBubble);
    bubble->_build(outcome);
    return bubble;
}

void ScoreBubble::_build(const StageOutcome& outcome) {
    struct Row {
        const char* titleKey;
        int points;
    };
    std::vector<Row> rows = {{"TooltipFinalScoreAccuracy", outcome.accuracyScore},
                             {"TooltipFinalScoreTime", outcome.timeScore},
                             {"TooltipFinalScoreHint", outcome.hintsLeft * StageOutcome::kPointsPerHint}};
    // The row for the pet appears just when it brought something, while the other three stay even
    // with 0 points.
    if (outcome.getPetBonus() > 0) rows.push_back({"TooltipFinalScorePetReward", outcome.getPetBonus()});
    const float height = kRowHeight * static_cast<float>(rows.size());
    // The rows are centred on 0: three of them stand at 50, 0 and -50, four at 75, 25, -25 and
    // -75.
    float y = (height - kRowHeight) / 2, titles = 0, values = 0;
    std::vector<std::pair<Textfield*, Textfield*>> texts;
    for (const Row& row : rows) {
        texts.emplace_back(createText(TextManager::getText(row.titleKey), {11, 28, 46}),
                           createText(utils::formatNumber(std::to_string(row.points)), {35, 105, 168}));
        for (Textfield* text : {texts.back().first, texts.back().second}) text->setPositionY(y);
        titles = std::max(titles, texts.back().first->boundingBox().size.width);
        values = std::max(values, texts.back().second->boundingBox().size.width);
        y -= kRowHeight;
    }
    // Known after all texts are measured, hence the second loop. With titles up to 260 and values
    // up to 90 it is 380: titles begin at -190 and points end at 190, so a value 40 wide begins at
    // 150.
    const float width = titles + kGap + values;
    for (const auto& [title, points] : texts) {
        title->setPositionX(-width / 2);
        points->setPositionX(width / 2 - points->boundingBox().size.width);
        addChild(title, 1);
        addChild(points, 1);
    }
    setInnerSize(CCSize(width, height));
}

}  // namespace vorlane
