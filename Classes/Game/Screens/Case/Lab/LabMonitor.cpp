/*
 * Draws the monitor of the laboratory: a fixed frame and shadow, with _content between them.
 * setSample empties _content and fills it again, with the sample at rest or, while it is analysed,
 * with a film and a progress bar, and then lays two shutters over it that open. The bar reads the
 * elapsed time of the sample by itself, but a change of state isn't followed here: the owner has
 * to call setSample again.
 */
#include "Screens/Case/Lab/LabMonitor.h"

#include <algorithm>
#include <map>

#include "Case/SampleNode.h"
#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/ScrollingTextfieldH.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"
#include "gaf/GAFAsset.h"

namespace vorlane {

namespace {

constexpr float kWidth = 850;
constexpr float kBarWidth = 810;
constexpr int kHoursMinutesSeconds = 3;
const CCRect kCornerInsets(40, 40, 8, 8);
const ccColor3B kRoomShade{74, 78, 94};  // so that the sample shines

// The films of the kinds of analysis. Cities that differ stand below; "chemistry" serves for every other kind.
using Films = std::map<std::string, const char*>;
const Films kFilms = {
    {"autopsy", "autopsy"},
    {"fiber", "microscope_fibers"},
    {"hair", "microscope_hair"},
    {"fabric", "microscope_fabrics"},
    {"skincells", "microscope_skincells"},
    {"blood", "blood_analysis"},
    {"firstFingerPrints", "comparison_fingerprint"},
    {"fingerPrints", "comparison_fingerprint"},
    {"shoePrint", "comparison_footprint"},
    {"tyrePrint", "comparison_tireprint"},
    {"bullet", "comparison_bullet"},
    {"symbol", "comparison_symbol"},
    {"dataBase", "database"},
    {"historian", "historian"},
    {"profiler", "profiler"},
    {"weapon", "weapon"},
    {"inventor", "inventor"},
    {"forgery", "forgery"},
};
// A city's entry wins over the general one, even to choose the plainer film: a shoePrint in city 6
// shows "chemistry", not "comparison_footprint".
const std::map<int, Films> kCityFilms = {
    {4,
     {{"fiber", "microscope"},
      {"hair", "microscope"},
      {"fabric", "microscope"},
      {"skincells", "chemistry"},
      {"blood", "chemistry"},
      {"tyrePrint", "chemistry"},
      {"bullet", "chemistry"},
      {"dataBase", "historian"}}},
    {5, {{"astronomy", "astronomy"}, {"research", "research"}}},
    {6, {{"shoePrint", "chemistry"}, {"tyrePrint", "chemistry"}, {"historian", "chemistry"}}},
    {7, {{"shoePrint", "chemistry"}, {"tyrePrint", "chemistry"}, {"historian", "chemistry"}, {"mechanic", "mechanic"}, {"occult", "occult"}}},
};

// Null rather than a default, so that the caller can go on to its next table.
const char* find(const Films& films, const std::string& kind) {
    const auto found = films.find(kind);
    return found == films.end() ? nullptr : found->second;
}

// What is added to the window shows only inside the rectangle. The stencil isn't one of its
// children and can be moved on its own, which is how the progress bar grows.
CCClippingNode* addWindow(CCNode* parent, const CCRect& rect) {
    QBDrawNode* stencil = QBDrawNode::create();
    stencil->drawRect(rect, {0, 0, 0, 1});
    CCClippingNode* window = CCClippingNode::create(stencil);
    parent->addChild(window);
    return window;
}

}  // namespace

LabMonitor* LabMonitor::create() { return autoreleased(new LabMonitor); }

LabMonitor::LabMonitor() {
    _buildFrame();
    addChild(_content = CCNode::create());
    // Added after _content, so the shadow falls on whatever is shown there later.
    if (CCSprite* shadow = CCSprite::create("data/app/ui/case_screen/casescreen_lab_monitor_inner_shadow.png")) {
        utils::scaleToSize(shadow, 874, 584);
        addChild(shadow);
    }
}

void LabMonitor::_buildFrame() {
    CCSprite* hook = addSprite(this, "casescreen_lab_monitor_attach");
    hook->setScale(2);
    // At twice its size, half its height equals its content height, so its lower edge comes to
    // 310. The panel, doubled to 640 high, ends at 320 and is added later, so it hides those last
    // 10.
    hook->setPositionY(320 + hook->getContentSize().height - 10);
    addPanel(this, "casescreen_lab_monitor_bg", CCSize(465, 320))->setScale(2);
    if (!utils::hasOwnInterface()) addSprite(this, "casescreen_lab_monitor_deco", {0, -308});
}

void LabMonitor::setSample(SampleNode* sample) {
    _sample = sample;
    _content->removeAllChildren();
    // These point to children that have just been removed. The refresh must stop too, or it would
    // move a stencil that is gone.
    _progress = nullptr;
    _time = nullptr;
    // No elapsed time equals -1, so the first refresh always draws the bar and the clock.
    _shownTime = -1;
    unschedule(&LabMonitor::_refreshProgress);
    if (!sample) return;
    if (sample->getState() == NodeState::Analysing) _showAnalysis();
    else _showSample();
    // Last, so that the shutters cover the new picture. A null sample returns before this and
    // leaves the monitor blank.
    _openShutters();
}

void LabMonitor::_showTitle(const std::string& text) {
    Textfield* title = Textfield::createWithStyle(text, TextStyle());
    title->setScale(1.75f);
    ScrollingTextfieldH* line = ScrollingTextfieldH::create(title, static_cast<int>(kWidth) - 40, 1);
    line->setPositionY(225);
    _content->addChild(line);
}

CCSprite* LabMonitor::_createPicture() const {
    const std::string path = FileUtils::resolveContentPath(utils::resolveResourcePath(_sample->getViewResource(), ".webp"));
    // Without a file there is no picture; both callers then leave it out and show the rest.
    return path.empty() ? nullptr : CCSprite::create(path);
}

// --- at rest

void LabMonitor::_showSample() {
    constexpr float kMiddle = -30;
    _showTitle(TextManager::getText(_sample->getName()));
    // Cuts the room, which is 1400 wide, down to the frame of 800 by 400 that is laid over its
    // edges at the end.
    CCClippingNode* window = addWindow(_content, CCRect(-400, kMiddle - 200, 798, 398));
    CCSprite* room = createCityPicture("bg_forensics");
    utils::scaleToWidth(room, 1400, true);
    room->setColor(kRoomShade);
    room->setPositionY(kMiddle);
    window->addChild(room);
    if (CCSprite* picture = _createPicture()) {
        // The cap of 1.5 keeps a small picture from being blown up until it fills the window.
        picture->setScale(utils::getNodeFitScaleCapped(picture, CCSize(760, 384), 1.5f));
        picture->setPositionY(kMiddle);
        window->addChild(picture);
    }
    addPanel(_content, "casescreen_lab_monitor_bigsample_cache", CCSize(800, 400), CCPoint(0, kMiddle), kCornerInsets);
}

// --- while it is analysed

void LabMonitor::_showAnalysis() {
    const bool isAutopsy = _sample->getAnalysisKind() == "autopsy";
    _showTitle(isAutopsy ? TextManager::getText("LabScreenAutopsying")
                         : TextManager::getTextWithArgs("LabScreenAnalyzing", {TextManager::getText(_sample->getName())}));
    const CCPoint place(-270, 20);
    addPanel(_content, "casescreen_lab_monitor_dark_overlay", CCSize(288, 288), place, kCornerInsets);
    if (CCSprite* picture = _createPicture()) {
        picture->setScale(utils::getNodeFitScale(picture, CCSize(270, 270)));
        picture->setPosition(place);
        _content->addChild(picture);
    }
    GAFAsset* film = GAFAsset::create(_getFilm());
    // Stands in when the film of this kind can't be loaded. If it fails as well, the bar and the
    // clock are still shown.
    if (!film) film = GAFAsset::create("data/app/ui/case_screen/lab_anims/casescreen_lab_anim_comparison_symbol.gaf");
    if (film) {
        GAFAnimatedObject* analysis = film->createObjectAndRun(true);
        analysis->setPosition(-10, 150);
        _content->addChild(analysis);
    }
    _showProgress();
}

std::string LabMonitor::_getFilm() const {
    const std::string& kind = _sample->getAnalysisKind();
    const auto city = kCityFilms.find(utils::getCityId());
    // First the table of the city, then the general one, then "chemistry". In city 5 "astronomy"
    // is found at once, while "blood" isn't listed there and gets "blood_analysis" from the
    // general table.
    const char* name = city == kCityFilms.end() ? nullptr : find(city->second, kind);
    if (!name) name = find(kFilms, kind);
    const std::string folder = "data/app/ui/case_screen/lab_anims/casescreen_lab_anim_";
    return utils::getCityResourcePath(folder + (name ? name : "chemistry") + ".gaf");
}

void LabMonitor::_showProgress() {
    CCNode* group = CCNode::create();
    group->setPositionY(-220);
    _content->addChild(group);
    addPanel(group, "casescreen_lab_progressbar_bg", CCSize(kBarWidth, 88));
    CCClippingNode* window = addWindow(group, CCRect(-405, -44, 808, 86));
    addPanel(window, "casescreen_lab_progressbar", CCSize(796, 74));
    // The bar itself stays still and the stencil slides over it from the left. Moved by -810 it
    // ends at -407, short of the bar's left edge at -398, so nothing is seen.
    _progress = window->getStencil();
    _time = Textfield::createWithStyle("", TextStyle());
    if (_time) {
        _time->setScale(2);
        group->addChild(_time);
    }
    // Called once by hand, so that the bar and the clock are right before the first scheduled
    // call.
    _refreshProgress(0);
    schedule(&LabMonitor::_refreshProgress);
}

// The tutorial's analysis takes only seconds: its bar moves evenly, a second ahead.
void LabMonitor::_refreshProgress(float) {
    // At least 1, because the share of the bar is divided by it.
    const int64_t elapsed = _sample->getElapsedTime(), duration = std::max(1, _sample->getAnalysisTime());
    // Runs every frame but goes on only when the elapsed time has changed.
    if (_sample->getState() != NodeState::Analysing || elapsed == _shownTime) return;
    _shownTime = elapsed;
    const auto place = [&](int64_t time) {
        // From -810 at the start to 0 at the end, where it is held: 30 of 120 seconds give a
        // quarter, 202.5 - 810 = -607.5.
        return CCPoint(kBarWidth * std::min(1.f, static_cast<float>(time) / static_cast<float>(duration)) - kBarWidth, 0);
    };
    _progress->setPosition(place(elapsed));
    // From the true place it glides for a second to where the next one will put it, instead of
    // jumping.
    if (Player::getInstance()->isInTutorial()) _progress->runAction(CCMoveTo::create(1, place(elapsed + 1)));
    // Held at zero if the time is already up and the state hasn't changed yet.
    if (_time) _time->setString(utils::formatClock(std::max<int64_t>(0, duration - elapsed), kHoursMinutesSeconds));
}

// Two halves that open from the middle each time the picture changes.
void LabMonitor::_openShutters() {
    constexpr float kHeight = 290, kTime = 0.45f;
    const ccColor4F edge{0.04f, 0.11f, 0.18f, 1}, middle{0.33f, 0.65f, 0.85f, 1};
    for (const int side : {-1, 1}) {
        QBDrawNode* shutter = QBDrawNode::create();
        if (side > 0) shutter->drawRect(CCRect(-kWidth / 2, -kHeight, kWidth, kHeight), {middle, middle, edge, edge});
        else shutter->drawRect(CCRect(-kWidth / 2, 0, kWidth, kHeight), {edge, edge, middle, middle});
        // The origin of each half lies on its outer edge, at -290 or 290, so shrinking the height
        // to nothing draws it away from the middle. It then removes itself; a new sample before
        // that clears it with the rest of _content.
        shutter->setPositionY(static_cast<float>(side) * kHeight);
        shutter->runAction(CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(kTime, 1, 0)), CCRemoveSelf::create()));
        _content->addChild(shutter);
    }
}

}  // namespace vorlane
