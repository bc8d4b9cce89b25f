#pragma once

#include "App/TransitionScreen.h"

namespace vorlane {

class ChapterNode;

// The curtain between two chapters of a case: it opens a little to show the picture and the title of the new one, and goes on when the
// player starts it. Set as the curtain of the game scene, like any other.
class ChapterScreen : public TransitionScreen {
public:
    static ChapterScreen* create(ChapterNode* chapter);  // not held

private:
    explicit ChapterScreen(ChapterNode* chapter) : TransitionScreen(true, true), _chapter(chapter) {}

    ChapterNode* _chapter;
};

}  // namespace vorlane
