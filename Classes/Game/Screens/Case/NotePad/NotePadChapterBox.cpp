/*
 * Draws the header of the current case around its own middle: icon, city, number and name on top,
 * the chapter's picture below, and a progress bar with a percentage at the bottom. The constructor
 * reads the case once and adds the pieces from back to front, so the box doesn't follow later
 * progress and has to be made anew. It needs a current case, but copes with one that has no
 * current chapter by leaving out the picture and the chapter's name.
 */
#include "Screens/Case/NotePad/NotePadChapterBox.h"

#include <algorithm>

#include "Case/Case.h"
#include "Case/ChapterNode.h"
#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Screens/Case/NotePad/notePadArt.h"
#include "Screens/Case/caseLabels.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kLeft = -292, kTop = 270;

struct TitleColors {
    ccColor3B text, city;
};
const TitleColors kPlain{{22, 154, 244}, {22, 154, 244}}, kElite{{211, 178, 0}, {255, 234, 123}}, kCity4{{160, 104, 44}, {238, 192, 34}};

}  // namespace

NotePadChapterBox* NotePadChapterBox::create() { return autoreleased(new NotePadChapterBox); }

NotePadChapterBox::NotePadChapterBox()
    : _case(CurrentCity::getInstance()->getCurrentCase()), _isElite(_case->isElite()), _isReplayed(_case->isReplayed()) {
    notePadArt::addPanel(this, "notepad_box_bg", CCRect(16, 16, 8, 8), CCSize(582, 326), CCPoint(0, -107));
    _buildPicture();
    _buildTitle();
    _buildProgress();
}

void NotePadChapterBox::_buildPicture() {
    const CCPoint center(0, -36);
    const CCSize size(582, 186);
    const float artScale = notePadArt::getScale();
    notePadArt::addPanel(this, "notepad_chapter_bg", CCRectZero, CCSize(size.width + 5, size.height + 5), center, artScale);
    utils::scaleToSize(addSprite(this, "notepad_chapter_fx", center), 562, 180);
    const ChapterNode* chapter = _case->getCurrentChapter();
    if (CCSprite* picture = chapter ? notePadArt::createCasePicture(chapter->getViewResource(), "_np.webp") : nullptr) {
        utils::scaleToSize(picture, size.width - 8, size.height - 8);
        picture->setPosition(center);
        addChild(picture);
    }
    notePadArt::addPanel(this, "notepad_box_stroke", CCRect(20, 20, 4, 4), size, center);
}

// A replay takes precedence over elite here and in the mode line, while the colours ask for elite
// alone: a replayed elite case has the collection icon with elite colours.
const char* NotePadChapterBox::_getModeIcon() const {
    if (_isReplayed) return "notepad_collection_mode_icon";
    return _isElite ? "notepad_elite_mode_icon" : "notepad_iconfolder";
}

// Icon, city and number; below them the name of the case.
void NotePadChapterBox::_buildTitle() {
    CCSprite* icon = addSprite(this, _getModeIcon());
    const float width = icon->getContentSize().width, left = kLeft + width + 12;
    icon->setPosition(kLeft + width / 2, kTop - 46);
    const TitleColors& colors = _isElite ? kElite : utils::hasOwnInterface() ? kCity4 : kPlain;
    const std::string city = CurrentCity::getInstance()->getCity().getName();
    const std::string number = TextManager::getTextWithArgs("CaseNumberLowerCase", {std::to_string(_case->getCaseNumber())});
    const std::string mode = _isReplayed ? "CollectionMode" : _isElite ? "VR_EliteMode" : "";
    // Without a mode line the title stands level with the icon, at y = 224; with one the two lines
    // share the height, at 242 and 200.
    Textfield* title = _addLine(city + " " + number, colors.text, {left, mode.empty() ? kTop - 46 : kTop - 28}, 1.5f);
    if (title) title->setColorForSubstring(city, colors.city);
    if (!mode.empty()) _addLine(TextManager::getText(mode), colors.text, {left, kTop - 70}, 1.2f);
    _addLine(_case->getName(), _isElite ? ccColor3B{255, 246, 205} : ccWHITE, {kLeft + 8, 114}, 1.8f);
}

// Fitted into the room to its right.
Textfield* NotePadChapterBox::_addLine(const std::string& text, const ccColor3B& color, const CCPoint& left, float maxScale) {
    Textfield* line = Textfield::createWithStyle(text, TextStyle(32, color));
    if (!line) return nullptr;
    // The room ends at x = 292, the mirror image of kLeft: a line that starts at -200 gets 292 +
    // 200 = 492.
    line->fitInto(CCSize(-kLeft - left.x, 400), maxScale);
    line->setAnchorPoint({0, 0.5f});
    line->setPosition(left);
    addChild(line);
    return line;
}

void NotePadChapterBox::_buildProgress() {
    // The bar is inset by 16 at both ends of its background of 578, so it runs from -273 to 273.
    constexpr float kBarY = -199, kBarLeft = 16 - 289, kBarWidth = 546;
    const float artScale = notePadArt::getScale();
    const float progress = std::clamp(_case->getCurrentChapterProgress(), 0.f, 1.f);
    notePadArt::addPanel(this, "notepad_chapter_loading_bg", CCRect(40, 26, 8, 4), CCSize(578, 84), CCPoint(0, kBarY), artScale);
    // The bar grows from a fixed left end, so its middle moves: at 0.5 it is 273 wide and centred
    // at -136.5. At 0 no panel is made.
    if (progress > 0) {
        const CCSize size(kBarWidth * progress, 84);
        notePadArt::addPanel(this, "notepad_chapter_loadingbar", CCRect(40, 26, 8, 4), size, CCPoint(kBarLeft + size.width / 2, kBarY), artScale);
    }
    notePadArt::addPanel(this, "notepad_chapter_loading_mask", CCRect(42, 42, 4, 4), CCSize(579, 85), CCPoint(0, kBarY), artScale);

    // The fraction is cut off, so 0.996 reads 99% and a chapter doesn't look complete too early;
    // the 0.01 keeps a product such as 28.9999 from reading 28.
    const std::string percent = std::to_string(static_cast<int>(progress * 100 + 0.01f)) + "%";
    Textfield* number = createCaseLabel(percent);
    number->setScale(1.4f);
    number->setAnchorPoint({1, 0.5f});
    number->setPosition(kBarLeft + kBarWidth - 18, kBarY);
    addChild(number);
    const ChapterNode* chapter = _case->getCurrentChapter();
    if (!chapter) return;
    Textfield* name = createCaseLabel(TextManager::getText(chapter->getName()));
    // The name starts 22 inside the bar, so taking off 40 leaves 18 before the number. The number
    // must have its scale, anchor and position by now, as its bounding box depends on them.
    const float room = number->boundingBox().getMinX() - kBarLeft - 40;
    name->fitInto(CCSize(room, 60), 1.2f);
    name->setAnchorPoint({0, 0.5f});
    name->setPosition(kBarLeft + 22, kBarY);
    addChild(name);
}

}  // namespace vorlane
