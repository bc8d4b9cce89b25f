#pragma once

#include "vorlane.h"

namespace vorlane {

// Downloads of whole cities.
class CityDownloadManager {
public:
    static CityDownloadManager* getInstance() {
        static auto* manager = new CityDownloadManager;
        return manager;
    }

    bool isCityInstalled(int cityId) const { return cityId == 1; }  // the first one is shipped

private:
    CityDownloadManager() = default;
};

}  // namespace vorlane
