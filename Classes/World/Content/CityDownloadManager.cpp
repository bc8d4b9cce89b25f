/*
 * Gives the shared archive downloader what is particular to cities: address, target folder and the
 * calls to the delegates. After each change to the installed cities, and once in init, the full
 * list goes to HashManager, so the two agree.
 */
#include "Content/CityDownloadManager.h"

#include <cstdlib>

#include "Content/HashManager.h"
#include "Util/Endpoints.h"
#include "Util/FileUtils.h"

namespace vorlane {

CityDownloadManager* CityDownloadManager::getInstance() {
    static auto* manager = new CityDownloadManager;
    return manager;
}

void CityDownloadManager::init() {
    ArchiveDownloadManager::init();
    HashManager::getInstance()->setInstalledCities(getInstalledCities());
}

std::vector<int> CityDownloadManager::getInstalledCities() const {
    // City 1 needs no record. Recorded keys are numbers as text, so "3" and "5" give 1, 3, 5.
    std::vector<int> ids{1};
    for (const std::string& key : _records.getInstalled()) ids.push_back(std::atoi(key.c_str()));
    return ids;
}

void CityDownloadManager::deleteCity(int cityId) {
    // The record goes first, so a city whose files are half removed no longer counts as installed.
    _records.set(DownloadRecords::Installed, toText(cityId), false);
    FileUtils::removeDirectory(getFolder(cityId));
    HashManager::getInstance()->setInstalledCities(getInstalledCities());
}

void CityDownloadManager::onInstalled(int cityId) {
    // The hashes of the new files are renewed before the base class finishes the installation.
    HashManager::getInstance()->updateCityHashes(cityId);
    ArchiveDownloadManager::onInstalled(cityId);
    HashManager::getInstance()->setInstalledCities(getInstalledCities());
}

// Nothing is put between the base address and the name, so the base has to end with its own
// separator.
std::string CityDownloadManager::getUrl(int cityId) const { return getEndpoints().cities + "city_" + std::to_string(cityId) + ".7z"; }
std::string CityDownloadManager::getFolder(int cityId) const {
    return FileUtils::getContentUpdatePath() + "city_" + std::to_string(cityId) + "/common/";
}

void CityDownloadManager::tellProgress(CityDownloadManagerDelegate* delegate, int cityId, bool isEstimate, float percent) const {
    delegate->onCityDownloadProgress(cityId, isEstimate, percent);
}
void CityDownloadManager::tellEnd(CityDownloadManagerDelegate* delegate, int cityId, DownloadState state) const {
    delegate->onCityDownloadFinished(cityId, state);
}

}  // namespace vorlane
