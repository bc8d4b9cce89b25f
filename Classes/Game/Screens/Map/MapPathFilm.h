#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "gaf/GAFAnimatedObject.h"
#include "vorlane.h"

namespace vorlane {

// The dotted way from case to case, as far as the player has come: a film with a labelled frame for each case, "path2" and so on, whose
// origin is the airport where the way begins. A second film lets the team drive along the last part.
class MapPathFilm : public CCNode, public GAFAnimationPlaybackDelegate {
public:
    static MapPathFilm* create(int cityId);

    void showUpTo(int caseNumber);
    // Calls the target once the car has arrived. False when no such drive was drawn.
    bool drive(int caseNumber, CCObject* target, CCSelector arrived);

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
