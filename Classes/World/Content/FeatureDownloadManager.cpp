/*
 * Supplies what the shared archive download needs to know about features, which go by name:
 * address, folder, space and how delegates are told. The name alone decides both the folder and
 * the archive's address, so the three must agree.
 */
#include "Content/FeatureDownloadManager.h"

#include "Util/Endpoints.h"
#include "Util/FileUtils.h"

namespace vorlane {

FeatureDownloadManager* FeatureDownloadManager::getInstance() {
    static auto* manager = new FeatureDownloadManager;
    return manager;
}

void FeatureDownloadManager::setFeatureInstalled(const std::string& name, bool installed) {
    _records.set(DownloadRecords::Installed, name, installed);
}

std::string FeatureDownloadManager::getFeaturePath(const std::string& name) { return FileUtils::getContentUpdatePath() + "features/" + name; }

// Megabytes are shifted into bytes: 15 gives 15728640 and 50 gives 52428800. The shift is done in
// int, so figures have to stay below 2048.
uint64_t FeatureDownloadManager::getRequiredSpace(const std::string& name) { return (name == "stickers" ? 15 : 50) << 20; }

std::string FeatureDownloadManager::getUrl(const std::string& name) const { return getEndpoints().features + name + ".7z"; }

void FeatureDownloadManager::tellProgress(FeatureDownloadManagerDelegate* delegate, const std::string& name, bool isEstimate, float percent) const {
    delegate->onFeatureDownloadProgress(name, isEstimate, percent);
}
void FeatureDownloadManager::tellEnd(FeatureDownloadManagerDelegate* delegate, const std::string& name, DownloadState state) const {
    delegate->onFeatureDownloadFinished(name, state);
}

}  // namespace vorlane
