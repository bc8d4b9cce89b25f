/*
 * Ties the archive download popup to a single case. The questions of the base class about the
 * download are answered by asking the shared CaseDownloadManager for the id given at creation, so
 * no copy of that state is kept here. Progress and the end of the download arrive through the
 * delegate callbacks, which name the case they are about.
 */
#pragma once

#include "Content/CaseDownloadManager.h"
#include "Popups/Downloads/DownloadArchivePopup.h"

namespace vorlane {

// Downloads a case of a premium city.
class DownloadCasePopup : public DownloadArchivePopup, public CaseDownloadManagerDelegate {
public:
    static DownloadCasePopup* create(int caseId);
    ~DownloadCasePopup() override;
    std::string getName() const override { return "DownloadCasePopup"; }

    void onCaseDownloadProgress(int caseId, bool isEstimate, float percent) override;
    void onCaseDownloadFinished(int caseId, DownloadState state) override;

protected:
    FileDownload* getDownload() const override { return _getManager()->getDownload(_caseId); }
    bool hasDownloadFailed() const override { return _getManager()->hasDownloadFailed(_caseId); }
    bool isInstalled() const override { return _getManager()->isCaseInstalled(_caseId); }
    bool startDownload() override { return _getManager()->startDownload(_caseId); }
    void buildIllustration() override;
    void buildTitle() override;

private:
    explicit DownloadCasePopup(int caseId);
    static CaseDownloadManager* _getManager() { return CaseDownloadManager::getInstance(); }

    // Fixed for the life of the popup, as the manager lookups above go by it.
    const int _caseId;
};

}  // namespace vorlane
