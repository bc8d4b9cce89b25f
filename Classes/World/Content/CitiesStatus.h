#pragma once

#include "cocos2d/base/CCDictionary.h"
#include "vorlane.h"

namespace vorlane {

// What the server says about the cities as a whole. The game keeps it as it comes.
class CitiesStatus {
public:
    static CitiesStatus* getInstance();
    void load();                                     // the server's last word, else what was shipped
    CCDictionary* getData() const { return _data; }  // or null

private:
    CitiesStatus() = default;
    RefPtr<CCDictionary> _data;
};

}  // namespace vorlane
