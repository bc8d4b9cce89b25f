#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Screens/PremiumCity/PremiumCityCaseList.h"
#include "Widget/SimpleTableView.h"

namespace vorlane {

class ControlButton;
class DownloadBar;
struct PremiumOffer;

// A row of the special cases: the head of a season, which can be bought as a whole, or a case with its picture, its sentence, the medals
// won, and what can be done with it now.
class PremiumCityCaseSlot : public SimpleTableViewCell {
public:
    static constexpr float kHeight = 302;

    static PremiumCityCaseSlot* create(PremiumCityScreen* screen);
    void setEntry(const PremiumCityEntry& entry);
    void setProgress(float percent, bool immediately);  // of the download

    // The list takes all touches, and tells its rows.
    void onTouchBegan(CCTouch* touch);
    void onTouchEnded(CCTouch* touch, bool released);

private:
    explicit PremiumCityCaseSlot(PremiumCityScreen* screen);
    void _buildSeason(int seasonId);
    void _buildCase(const PremiumCityEntry& entry);
    void _addPicture(int caseId, bool isOut);
    void _addSeasonNumber(int seasonId);
    void _addTitle(int caseId);
    float _addMedals(int caseId, float x);
    void _addDate(int caseId);
    void _addPlayButton(const PremiumCityEntry& entry, float y);  // or how its download comes along
    static ControlButton* _createRetryButton();
    void _addGlow(const CCPoint& place);
    ControlButton* _addButton(ControlButton* button, float y, std::function<void()> action);

    struct Button {
        ControlButton* control;
        std::function<void()> action;
    };

    PremiumCityScreen* const _screen;
    const float _margin;  // wide windows have more room beside the picture
    std::vector<Button> _buttons;
    DownloadBar* _bar = nullptr;  // while it is downloaded
};

}  // namespace vorlane
