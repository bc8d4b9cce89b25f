#pragma once

#include <string>
#include <vector>

#include "TopBar/StarItem.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class StarGauge;
struct HappyHourInfo;

class StarDelegate {
public:
    virtual ~StarDelegate() = default;
    virtual void onStarReached(StarGauge* gauge, StarItem* star) {}
};

class GaugeDelegate {
public:
    virtual ~GaugeDelegate() = default;
    virtual void onGaugeFilled(StarGauge* gauge) {}  // as far as the points go
};

// The five stars of a scene in a row, filled with the points that the player has.
class StarGauge : public CCNodeRGBA, public StarItemDelegate {
public:
    static constexpr float kWidth = 680;

    // The points that each star takes (see FlashVars::getPreset), and the happy hour that multiplies them, if one runs.
    static StarGauge* create(CCArray* starPoints, const HappyHourInfo* happyHour = nullptr);
    void setStarDelegate(StarDelegate* delegate) { _starDelegate = delegate; }     // not held
    void setGaugeDelegate(GaugeDelegate* delegate) { _gaugeDelegate = delegate; }  // not held
    void bendToArch();                                                             // larger, the middle one the highest

    // --- at once
    void setScore(bool animated, int value);  // animated: with the percentage of the star that fills
    void refresh() { setScore(false, _score); }
    void reset();

    // --- filling: first the points, then the start
    void addScore(int points, int durationMs);
    void start();  // one star after the other
    void stop();   // at its end at once; tells nobody

    int getScore() const { return _score; }
    bool isFull() const;
    int getStarCount() const;  // full ones
    StarItem* getStar(int index) const;

    void showNextStarTooltip();                 // how many points are missing; while the sheet "score_panel" is loaded
    void flyHappyHourFlag(const CCPoint& way);  // to what it multiplies; it comes back

    void onStarItemFilled(StarItem* item) override;

private:
    void _buildStars(CCArray* starPoints);
    void _buildFlag(const HappyHourInfo& happyHour);
    StarItem* _getCurrentStar() const;  // the one that fills; at last the last one
    std::string _getTooltipText() const;
    void _placeFlag();

    std::vector<StarItem*> _stars;    // children
    std::vector<StarItem*> _filling;  // of them; the first one runs
    bool _isArch = false;
    int _score = 0;
    CCNodeRGBA* _flag = nullptr;  // of a happy hour
    CCNode* _tooltip = nullptr;
    StarDelegate* _starDelegate = nullptr;
    GaugeDelegate* _gaugeDelegate = nullptr;
};

}  // namespace vorlane
