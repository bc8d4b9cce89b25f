#pragma once

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

// How the team drives through a city, by sounds.
struct CityDrive {
    const char *move, *stop;  // on the map
    const char* toScene;
    bool isLong;  // the last one goes on until the team is there
};

// What differs from city to city on the screens: a new city is a new row of the table in the source. Its people are drawn under the names
// that stand there; roles are those of the city's file.
struct CityLook {
    int cityId;
    const char* partner;           // "lucky_card_harper", "startelite_harper"
    const char* calmingPartner;    // "CalmDownHarper.png"
    const char* chief;             // "map_pin_king", "levelup_king"
    const char* reportWriters[3];  // roles; they write when no teammate does
    CityDrive drive;
    ccColor3B notice, noticeEdge;       // of the word beside a new clue
    const char* labChief = "labChief";  // role
    const char* smilingExpert = "";     // role; the others look earnest in the laboratory
    const char* killer = "normal";      // how the killer looks in the notebook
    const char* airport = "map_pin_airport";
};

const CityLook& getCityLook();  // of the present city; that of the first one where it has none

}  // namespace vorlane
