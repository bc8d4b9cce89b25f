#pragma once

#include <vector>

#include "Screens/Map/MapPin.h"
#include "Screens/Map/MapPinCount.h"

namespace vorlane {

class Case;
class MapTeammateThumb;
class QBDrawNode;
class Teammate;
class Textfield;

// The pin of a case: its number, whether it can be played, the stars and medals won, a download that runs, and the teammates who have
// come as far. A tap opens the preview of the case.
class MapPinCase : public MapPin {
public:
    enum State { Ready, Locked, NotDownloaded, NotAvailable, UpdatePending };

    // Locked: shown so although the case has begun, because its opening is still to be played.
    static MapPinCase* create(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int caseId, bool locked);

    int getCaseId() const { return _caseId; }
    Case* getCase() const { return _case; }  // null when the city doesn't have it
    State getState() const { return _state; }
    int getDistrictId() const override;

    void refresh(bool locked);
    void showDownloading(bool withProgress);
    void showDownloadFailed();
    void setDownloadProgress(float percent) { _targetProgress = percent; }

    void showTeammates(std::vector<const Teammate*> teammates);  // who have come as far as this
    void collapseThumbs();

    bool touchBegan(CCTouch* touch) override;
    void update(float dt) override;
    void setVisible(bool isShown) override;
    void onZoomChanged(float zoom, float duration) override;
    CCPoint getIndicatorOffset() const override;

    void refreshHappyHour();  // a flag while it counts for the case
    void fadeHappyHour(float duration);

protected:
    void setPressed(bool pressed) override;
    void onTapped() override;
    void setFaceVisible(bool visible) override;
    std::vector<CCNodeRGBA*> getDetails() const override;

private:
    MapPinCase(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int caseId);

    State _findState(bool locked) const;
    void _setState(State state);
    bool _hasResults() const { return _state != Locked && _state != NotAvailable; }
    void _buildPin();
    void _buildNumber();
    void _buildStars();
    void _buildMedals();
    void _setDownloadIcon(const std::string& frame);
    void _drawProgress(bool failed);
    bool _isThumbTouched(CCTouch* touch) const;
    void _expandThumbs();

    const int _caseId;
    Case* const _case;
    State _state = Locked;
    bool _isBuilt = false;

    // pieces; null where there is none
    CCSprite *_lock = nullptr, *_downloadIcon = nullptr;
    CCSprite* _medals[6] = {};  // bronze, silver, gold; then the same as rings
    Textfield* _number = nullptr;
    CCNodeRGBA* _happyHour = nullptr;
    MapPinCount _stars;
    QBDrawNode* _progressRing = nullptr;

    float _shownProgress = -1, _targetProgress = -1;  // percent; -1 without a download
    bool _downloadFailed = false;

    std::vector<MapTeammateThumb*> _thumbs;  // the first one lies on top
    bool _thumbsExpanded = false;
};

}  // namespace vorlane
