/*
 * Supplies what the shared download code needs for cases: the address of the archive, the folder
 * it goes to and the calls to the delegates. It also lists and deletes installed cases, where
 * shipped ones, found in the bundle, differ from those that exist only as downloads.
 */
#include "Content/CaseDownloadManager.h"

#include <cstdlib>

#include "Case/CurrentCity.h"
#include "Util/Endpoints.h"
#include "Util/FileUtils.h"

namespace vorlane {

CaseDownloadManager* CaseDownloadManager::getInstance() {
    static auto* manager = new CaseDownloadManager;
    return manager;
}

std::string CaseDownloadManager::getCaseFolder(int caseId) {
    return "city_" + std::to_string(CurrentCity::getCityIdOfCase(caseId)) + "/case_" + std::to_string(caseId) + "/";
}

std::string CaseDownloadManager::getUrl(int caseId) const { return getEndpoints().cases + "case_" + std::to_string(caseId) + ".7z"; }
std::string CaseDownloadManager::getFolder(int caseId) const { return FileUtils::getContentUpdatePath() + getCaseFolder(caseId); }

void CaseDownloadManager::tellProgress(CaseDownloadManagerDelegate* delegate, int caseId, bool isEstimate, float percent) const {
    delegate->onCaseDownloadProgress(caseId, isEstimate, percent);
}
void CaseDownloadManager::tellEnd(CaseDownloadManagerDelegate* delegate, int caseId, DownloadState state) const {
    delegate->onCaseDownloadFinished(caseId, state);
}

std::vector<int> CaseDownloadManager::getInstalledCases() const {
    std::vector<int> ids;
    // The records keep ids as texts, "305" for case 305.
    for (const std::string& key : _records.getInstalled()) ids.push_back(std::atoi(key.c_str()));
    return ids;
}

bool CaseDownloadManager::_isShipped(int caseId) {
    // Looks in the bundle and not in the update folder, so a downloaded newer copy doesn't change
    // the answer.
    return FileUtils::isDirectory(FileUtils::getBundlePath() + "data/content/" + getCaseFolder(caseId));
}

std::vector<int> CaseDownloadManager::getDeletableCases() const {
    std::vector<int> ids;
    for (const int id : getInstalledCases()) {
        if (!_isShipped(id)) ids.push_back(id);
    }
    return ids;
}

void CaseDownloadManager::deleteCase(int caseId) {
    if (!isInstalled(caseId)) return;
    // A shipped case stays installed, as its copy in the bundle remains; the record of another one
    // is cleared.
    _records.set(DownloadRecords::Installed, toText(caseId), _isShipped(caseId));
    // A shipped case that was never downloaded has no folder here.
    if (FileUtils::isDirectory(getFolder(caseId))) FileUtils::removeDirectory(getFolder(caseId));
    getDelegates().tell([=](CaseDownloadManagerDelegate* delegate) { delegate->onCaseDeleted(caseId); });
}

}  // namespace vorlane
