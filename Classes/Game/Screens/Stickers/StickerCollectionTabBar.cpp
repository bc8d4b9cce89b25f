/*
 * Fills a fixed column of 13 tabs for one district and keeps track of which is selected. setup
 * hands out the ids from the top, then selects a case, which marks its tab and, unless silent, has
 * the screen show the case. Taps come in through onTabTapped and either select a case in the same
 * way or ask the screen for the information page or another district. The screen answers which
 * districts come before and after.
 */
#include "Screens/Stickers/StickerCollectionTabBar.h"

#include <algorithm>

#include "Case/District.h"
#include "Effect/QBDrawNode.h"
#include "Screens/Stickers/StickerCollectionScreen.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kTabHeight = 104, kWidth = 306;
// With one tab above the cases and one below, 11 cases fill the 13 places exactly.
constexpr std::size_t kMostCases = 11;

}  // namespace

StickerCollectionTabBar* StickerCollectionTabBar::create(StickerCollectionScreen* screen) {
    auto* bar = autoreleased(new StickerCollectionTabBar(screen));
    bar->_build();
    return bar;
}

// Tabs that are drawn back disappear behind the book.
void StickerCollectionTabBar::_build() {
    // The stencil reaches down from 0 to -1352, and the tabs are centred in their rows: the first
    // at -52, the last at -1300.
    const float height = kTabHeight * static_cast<float>(_tabs.size());
    QBDrawNode* stencil = QBDrawNode::create();
    stencil->drawRect(CCRect(0, -height, kWidth, height), {0, 0, 0, 1});
    CCClippingNode* clip = CCClippingNode::create(stencil);
    addChild(clip);
    for (std::size_t i = 0; i < _tabs.size(); ++i) {
        _tabs[i] = StickerCollectionTab::create(this);
        _tabs[i]->setPosition(StickerCollectionTab::kRestX, -kTabHeight * (static_cast<float>(i) + 0.5f));
        clip->addChild(_tabs[i]);
    }
    _cover = CCSprite::createWithSpriteFrameName("stickers_book_tab_on_cover");
    _cover->setAnchorPoint({1, 0.5f});
    _cover->setScale(2);
    _cover->setVisible(false);
    // Added outside the clipping node, so the stencil doesn't cut the cover where it overlaps the
    // book.
    addChild(_cover);
}

void StickerCollectionTabBar::setup(int districtId, int caseToSelect, bool animated) {
    const District* district = _screen->getCity().getDistrict(districtId);
    // An unknown district leaves the tabs as they were.
    if (!district) return;
    _districtId = districtId;
    _tabs[0]->setCase(_screen->hasPreviousDistrict(districtId) ? StickerCollectionTab::kPreviousDistrict : StickerCollectionTab::kInformation, false);
    int next = _fillCases(district);
    if (_screen->hasNextDistrict(districtId)) _tabs[next++]->setCase(StickerCollectionTab::kNextDistrict, false);
    for (std::size_t i = next; i < _tabs.size(); ++i) _tabs[i]->setInUse(false);

    // Selecting searches the tabs in use, so they must all be filled by now. It also shows the
    // cover, which _slideIn then hides again for a while.
    if (caseToSelect > 0) selectCase(caseToSelect, false, false, false);
    else if (caseToSelect < 0) selectLastCase();
    else selectFirstCase();
    if (animated) _slideIn();
}

// Answers the place of the next free tab.
int StickerCollectionTabBar::_fillCases(const District* district) {
    std::vector<int> cases = district->getCases();
    std::sort(cases.begin(), cases.end());
    _firstCase = cases.empty() ? 0 : cases.front();
    _lastCase = -1;
    bool allOpen = true;
    int next = 1;
    for (const int caseId : cases) {
        if (next > static_cast<int>(kMostCases)) break;
        StickerCollectionTab* tab = _tabs[next++];
        tab->setCase(caseId, allOpen);
        // Only the first shut case is reachable, as allOpen turns false right after it. If 1 and 2
        // are open and 3 and 4 are shut, _lastCase becomes 3. An open case behind a shut one
        // counts too.
        if (tab->isOpen() || allOpen) _lastCase = std::max(_lastCase, caseId);
        allOpen = allOpen && tab->isOpen();
    }
    return next;
}

// --- selecting

void StickerCollectionTabBar::_select(StickerCollectionTab* tab, bool silent, bool animated, bool toLastPage, bool keepPage) {
    // Marked first, also when silent; the screen is told only afterwards.
    markAsShown(tab->getId());
    if (!silent) _screen->showCase(tab->getId(), animated, toLastPage, keepPage);
}

void StickerCollectionTabBar::markAsShown(int id) {
    for (StickerCollectionTab* tab : _tabs) {
        // A tab out of use keeps its old id, which must not match here.
        if (!tab->isInUse()) continue;
        tab->setSelected(tab->getId() == id);
        if (tab->getId() != id) continue;
        _cover->setPosition(2, tab->getPositionY());
        _cover->setScaleY(tab->isCaseTab() ? 2 : 1.5f);  // as high as the tab
    }
    _cover->setVisible(true);
}

void StickerCollectionTabBar::selectCase(int caseId, bool silent, bool animated, bool keepPage) {
    const auto found = std::find_if(_tabs.begin(), _tabs.end(), [=](StickerCollectionTab* tab) { return tab->isInUse() && tab->getId() == caseId; });
    if (found != _tabs.end()) _select(*found, silent, animated, false, keepPage);
}

void StickerCollectionTabBar::selectFirstCase() {
    // Passes over the topmost tab, which never belongs to a case.
    const auto found = std::find_if(_tabs.begin(), _tabs.end(), [](StickerCollectionTab* tab) { return tab->isInUse() && tab->isCaseTab(); });
    if (found != _tabs.end()) _select(*found, false, false, false, false);
}

void StickerCollectionTabBar::selectLastCase() {
    // Searched from the bottom, past the tab for the next district if there is one.
    const auto found = std::find_if(_tabs.rbegin(), _tabs.rend(), [](StickerCollectionTab* tab) { return tab->isInUse() && tab->isCaseTab(); });
    if (found != _tabs.rend()) _select(*found, false, false, true, false);
}

void StickerCollectionTabBar::onTabTapped(StickerCollectionTab* tab) {
    switch (tab->getId()) {
        case StickerCollectionTab::kInformation: return _screen->showInfoPage();
        // Neither way is backwards, so the previous district isn't opened at its last page when
        // reached by its tab.
        case StickerCollectionTab::kNextDistrict: return _screen->selectDistrictInSlider(_districtId + 1, false);
        case StickerCollectionTab::kPreviousDistrict: return _screen->selectDistrictInSlider(_districtId - 1, false);
        default: return selectCase(tab->getId(), false, true, false);
    }
}

// --- all of them

void StickerCollectionTabBar::_slideIn() {
    // At -141 even the selected ground, 246 wide around -10, ends at -28 and so lies left of the
    // stencil, which begins at 0.
    constexpr float kHiddenX = -141, kStep = 0.06f, kTime = 0.18f;
    float delay = 0;
    for (StickerCollectionTab* tab : _tabs) {
        delay += kStep;
        // Ends a slide that may still run, so that two don't pull at the same tab.
        tab->stopAllActions();
        tab->setPositionX(kHiddenX);
        tab->runAction(CCSequence::create(CCDelayTime::create(delay),
                                          CCEaseBackOut::create(CCMoveTo::create(kTime, {StickerCollectionTab::kRestX, tab->getPositionY()}))));
    }
    _cover->setVisible(false);
    // After 13 steps of 0.06 the delay is 0.78 seconds: the cover appears as the last tab sets
    // off, so it doesn't stand alone at the edge before.
    _cover->runAction(CCSequence::create(CCDelayTime::create(delay), CCShow::create()));
}

void StickerCollectionTabBar::refreshNewIcons() {
    for (StickerCollectionTab* tab : _tabs) tab->refreshNewIcon();
}

void StickerCollectionTabBar::setInteractionBlocked(bool blocked) {
    // Each tab weighs this against its own lock, so lifting the block doesn't free them all.
    for (StickerCollectionTab* tab : _tabs) tab->setInteractionBlocked(blocked);
}

}  // namespace vorlane
