#pragma once

#include <vector>

#include "Content/CaseDownloadManager.h"
#include "Content/CaseUpdateManager.h"
#include "Widget/SimpleTableView.h"

namespace vorlane {

class PremiumCityCaseSlot;
class PremiumCityScreen;

// A row of the list: the head of a season, or one of its cases.
struct PremiumCityEntry {
    bool isSeason;
    int seasonId;
    int caseId = -1;
    bool isHighlighted = false;  // the player is sent to its button
};

// The seasons of a premium city, the newest first, each with its cases. Shows how their downloads come along.
class PremiumCityCaseList : public CCNode,
                            public SimpleTableViewDataSource,
                            public SimpleTableViewDelegate,
                            public CaseDownloadManagerDelegate,
                            public CaseUpdateManagerDelegate {
public:
    static constexpr float kHeight = 1280;

    static PremiumCityCaseList* create(PremiumCityScreen* screen);  // of the loaded city
    ~PremiumCityCaseList() override;

    void scrollToCase(int caseId);
    void setHighlighted(int caseId, bool highlighted);
    void setBlocked(bool blocked) { _table->setCellTouchEnabled(!blocked); }
    void refresh() { _table->refreshCells(); }

    CCSize getCellSize(SimpleTableView* table) override;
    SimpleTableViewCell* getCellAtIndex(SimpleTableView* table, int index) override;
    int getCellCount(SimpleTableView* table) override { return static_cast<int>(_entries.size()); }
    void onCellTouchBegan(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) override;
    void onCellTouchEnded(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch, bool released) override;

    void onCaseDownloadProgress(int caseId, bool isEstimate, float percent) override;
    void onCaseDownloadFinished(int caseId, DownloadState state) override;
    void onCaseUpdateInstalled(int caseId, bool success) override { refresh(); }

private:
    explicit PremiumCityCaseList(PremiumCityScreen* screen);
    static std::vector<PremiumCityEntry> _collectEntries();
    int _findIndex(int caseId) const;  // -1: it isn't listed

    PremiumCityScreen* const _screen;
    std::vector<PremiumCityEntry> _entries;
    RefPtr<SimpleTableView> _table;
};

}  // namespace vorlane
