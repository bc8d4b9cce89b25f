/*
 * Binds the shared download manager to cases, with the integer id as key. Starting, tracking and
 * recording a download happen in the base class, which calls the overrides below for places and
 * delegates.
 */
#pragma once

#include <vector>

#include "Content/ArchiveDownloadManager.h"

namespace vorlane {

// The empty bodies let a listener override only the calls it needs.
class CaseDownloadManagerDelegate {
public:
    virtual ~CaseDownloadManagerDelegate() = default;
    virtual void onCaseDownloadProgress(int caseId, bool isEstimate, float percent) {}
    // Told while the base class still holds the download, so isDownloading() is true for this case
    // and a new start from here is refused. After Done, the case is already recorded as installed.
    virtual void onCaseDownloadFinished(int caseId, DownloadState state) {}
    virtual void onCaseDeleted(int caseId) {}
};

// Downloads of single cases, and which ones are installed.
class CaseDownloadManager : public ArchiveDownloadManager<int, CaseDownloadManagerDelegate> {
public:
    static CaseDownloadManager* getInstance();

    bool isCaseInstalled(int caseId) const { return isInstalled(caseId); }
    std::vector<int> getInstalledCases() const;
    std::vector<int> getDeletableCases() const;  // those that were not shipped
    void deleteCase(int caseId);                 // of a shipped one, what was downloaded

    static std::string getCaseFolder(int caseId);  // "city_3/case_305/", below a content folder

private:
    CaseDownloadManager() : ArchiveDownloadManager("", "installed_cases") {}
    static bool _isShipped(int caseId);
    // Cases use their own kind of download in place of the plain FileDownload of the base class.
    FileDownload* createDownload(int caseId) override { return CaseDownload::create(this, caseId); }
    std::string getUrl(int caseId) const override;
    std::string getFolder(int caseId) const override;
    void tellProgress(CaseDownloadManagerDelegate* delegate, int caseId, bool isEstimate, float percent) const override;
    void tellEnd(CaseDownloadManagerDelegate* delegate, int caseId, DownloadState state) const override;
};

}  // namespace vorlane
