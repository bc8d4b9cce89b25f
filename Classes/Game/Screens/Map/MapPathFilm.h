#pragma once

#include "Screens/Map/MapPath.h"
#include "gaf/GAFAnimatedObject.h"
#include "vorlane.h"

namespace vorlane {

// Of the first cities: a film with a labelled frame for each case, "path2" and so on, whose origin is the airport where the way begins. A
// second film lets the team drive along the last part.
class MapPathFilm : public MapPath, public GAFAnimationPlaybackDelegate {
public:
    static MapPathFilm* create(int cityId, const MapPoints& points);

    void showUpTo(int caseNumber) override;
    bool drive(int caseNumber, CCObject* target, CCSelector arrived) override;

    void onAnimationFinished(GAFAnimatedObject* object) override;

private:
    MapPathFilm() = default;
    GAFAnimatedObject* _add(const std::string& path);

    GAFAnimatedObject *_path = nullptr, *_car = nullptr;  // children; null without a film
    int _lastLabel = 0;
    CCObject* _target = nullptr;
    CCSelector _arrived;
};

}  // namespace vorlane
