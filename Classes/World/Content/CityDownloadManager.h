#pragma once

#include <vector>

#include "Content/ArchiveDownloadManager.h"

namespace vorlane {

class CityDownloadManagerDelegate {
public:
    virtual ~CityDownloadManagerDelegate() = default;
    virtual bool requestCityDownload(int cityId) { return false; }  // from a popup that leaves the start to its owner
    virtual void onCityDownloadProgress(int cityId, bool isEstimate, float percent) {}
    virtual void onCityDownloadFinished(int cityId, DownloadState state) {}
};

// Downloads of whole cities, and which ones are installed. The first one is shipped.
class CityDownloadManager : public ArchiveDownloadManager<int, CityDownloadManagerDelegate> {
public:
    static CityDownloadManager* getInstance();
    void init() override;

    bool isCityInstalled(int cityId) const { return isInstalled(cityId); }
    std::vector<int> getInstalledCities() const;  // the first one first
    void deleteCity(int cityId);

private:
    CityDownloadManager() : ArchiveDownloadManager("city_", "installed_cities") {}
    bool isInstalled(int cityId) const override { return cityId == 1 || ArchiveDownloadManager::isInstalled(cityId); }
    void onInstalled(int cityId) override;
    std::string getUrl(int cityId) const override;
    std::string getFolder(int cityId) const override;
    void tellProgress(CityDownloadManagerDelegate* delegate, int cityId, bool isEstimate, float percent) const override;
    void tellEnd(CityDownloadManagerDelegate* delegate, int cityId, DownloadState state) const override;
};

}  // namespace vorlane
