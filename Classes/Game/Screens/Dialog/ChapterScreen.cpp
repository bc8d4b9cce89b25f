#include "Screens/Dialog/ChapterScreen.h"

namespace vorlane {

ChapterScreen* ChapterScreen::create(ChapterNode* chapter) {
    auto* screen = new ChapterScreen(chapter);
    screen->autorelease();
    return screen;
}

}  // namespace vorlane
