#pragma once

#include <string>

#include "Widget/ComicBubble.h"

namespace vorlane {

struct StageOutcome;

// Tells what the final score is made of.
class ScoreBubble : public ComicBubble {
public:
    static ScoreBubble* create(const StageOutcome& outcome);  // while the sheet "score_panel" is loaded

private:
    ScoreBubble();
    void _build(const StageOutcome& outcome);
};

}  // namespace vorlane
