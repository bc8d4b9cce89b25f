#include "Screens/PremiumCity/PremiumCityCaseList.h"

#include <algorithm>
#include <tuple>

#include "Case/CurrentCity.h"
#include "Case/District.h"
#include "Content/ExclusiveCases.h"
#include "Screens/PremiumCity/PremiumCityCaseSlot.h"
#include "Util/utils.h"
#include "Widget/parts.h"

namespace vorlane {

PremiumCityCaseList::PremiumCityCaseList(PremiumCityScreen* screen) : _screen(screen), _entries(_collectEntries()) {
    _table = SimpleTableView::create(this, {getWindowSize().width, kHeight});
    _table->setTableDelegate(this);
    addChild(_table);
    CaseUpdateManager::getInstance()->resumeUpdates();
    CaseDownloadManager::getInstance()->addDelegate(this);
    CaseUpdateManager::getInstance()->addDelegate(this);
}

PremiumCityCaseList* PremiumCityCaseList::create(PremiumCityScreen* screen) { return autoreleased(new PremiumCityCaseList(screen)); }

PremiumCityCaseList::~PremiumCityCaseList() {
    _table->setTableDelegate(nullptr);
    CaseDownloadManager::getInstance()->removeDelegate(this);
    CaseUpdateManager::getInstance()->removeDelegate(this);
}

std::vector<PremiumCityEntry> PremiumCityCaseList::_collectEntries() {
    const City& city = CurrentCity::getInstance()->getCity();
    std::vector<PremiumCityEntry> entries;
    for (int season = 1; season <= city.getDistrictCount(); ++season) {
        const std::size_t before = entries.size();
        for (const int id : city.getDistrict(season)->getCases()) {
            if (ExclusiveCases::getInstance()->isCaseAvailable(id)) entries.push_back({false, season, id});
        }
        if (entries.size() > before) entries.push_back({true, season});
    }
    const auto getPlace = [](const PremiumCityEntry& entry) { return std::make_tuple(-entry.seasonId, !entry.isSeason, entry.caseId); };
    std::sort(entries.begin(), entries.end(), [&](const auto& a, const auto& b) { return getPlace(a) < getPlace(b); });
    return entries;
}

int PremiumCityCaseList::_findIndex(int caseId) const {
    const auto found = std::find_if(_entries.begin(), _entries.end(), [=](const auto& entry) { return !entry.isSeason && entry.caseId == caseId; });
    return found == _entries.end() ? -1 : static_cast<int>(found - _entries.begin());
}

// With the row above it, which may be the head of its season.
void PremiumCityCaseList::scrollToCase(int caseId) {
    const float way = static_cast<float>(std::max(0, _findIndex(caseId) - 1)) * PremiumCityCaseSlot::kHeight;
    _table->setOffset({0, std::min(way, std::max(0.0f, _table->getVerticalLimits().y))});
}

void PremiumCityCaseList::setHighlighted(int caseId, bool highlighted) {
    const int index = _findIndex(caseId);
    if (index < 0) return;
    _entries[static_cast<std::size_t>(index)].isHighlighted = highlighted;
    refresh();
}

// --- rows

CCSize PremiumCityCaseList::getCellSize(SimpleTableView*) { return {getWindowSize().width, PremiumCityCaseSlot::kHeight}; }

SimpleTableViewCell* PremiumCityCaseList::getCellAtIndex(SimpleTableView* table, int index) {
    auto* slot = static_cast<PremiumCityCaseSlot*>(table->dequeueCell());
    if (!slot) slot = PremiumCityCaseSlot::create(_screen);
    slot->setEntry(_entries[static_cast<std::size_t>(index)]);
    return slot;
}

void PremiumCityCaseList::onCellTouchBegan(SimpleTableView*, SimpleTableViewCell* cell, CCTouch* touch) {
    static_cast<PremiumCityCaseSlot*>(cell)->onTouchBegan(touch);
}
void PremiumCityCaseList::onCellTouchEnded(SimpleTableView*, SimpleTableViewCell* cell, CCTouch* touch, bool released) {
    static_cast<PremiumCityCaseSlot*>(cell)->onTouchEnded(touch, released);
}

// --- downloads

void PremiumCityCaseList::onCaseDownloadProgress(int caseId, bool isEstimate, float percent) {
    auto* slot = static_cast<PremiumCityCaseSlot*>(_table->cellAtIndex(_findIndex(caseId)));
    if (slot) slot->setProgress(percent, isEstimate);
}

// The manager still holds the download while it tells.
void PremiumCityCaseList::onCaseDownloadFinished(int caseId, DownloadState state) {
    if (const int index = _findIndex(caseId); index >= 0 && state == DownloadState::Done) {
        _entries[static_cast<std::size_t>(index)].isHighlighted = true;
    }
    utils::callAfterDelay(this, &PremiumCityCaseList::refresh, 0.05f);
}

}  // namespace vorlane
