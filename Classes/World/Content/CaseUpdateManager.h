#pragma once

#include <map>
#include <string>
#include <vector>

#include "Content/BackgroundTask.h"
#include "Content/DelegateList.h"
#include "Content/FileDownload.h"

namespace vorlane {

class CaseUpdateManagerDelegate {
public:
    virtual ~CaseUpdateManagerDelegate() = default;
    virtual void onCaseUpdateInstalled(int caseId, bool success) {}
};

// Replaces installed cases by newer versions. It asks the content server which ones there are, and downloads them; what was downloaded is
// installed when the map or a list of cases is next built. A case that the player has begun stays as it is: a new version may tell it in
// another order, or have another killer in the cell. The album of stickers is renewed at once. Main thread only.
class CaseUpdateManager : public CCObject, public HTTPWorkerDelegate, public FileDownloadOwner {
public:
    static CaseUpdateManager* getInstance();
    CaseUpdateManager();  // reads what was under way, and puts back a case that a killed installation has left aside
    ~CaseUpdateManager() override;

    void checkForUpdates();
    bool hasUpdate(int caseId) const;
    void downloadUpdate(int caseId);  // only when there is one, and the case hasn't begun
    void resumeUpdates();             // installs what was downloaded, and downloads what had to wait

    bool isUpdating(int caseId) const;           // downloading, downloaded or being installed
    bool isWaitingForInstall(int caseId) const;  // or being installed

    void addDelegate(CaseUpdateManagerDelegate* delegate) { _delegates.add(delegate); }
    void removeDelegate(CaseUpdateManagerDelegate* delegate) { _delegates.remove(delegate); }

    void onRequestFinished(bool error, int64_t code, HTTPWorker* worker) override;
    void onDownloadFinished(FileDownload* download) override;

private:
    enum class State { Downloading, Downloaded, Installing };
    struct Update {
        State state = State::Downloading;
        RefPtr<FileDownload> download;
    };

    void _readCache();
    void _writeCache() const;
    void _readVersions(const std::string& text);
    void _downloadAll();
    void _putOff(int caseId);
    void _startInstalling();
    void _onInstalled(int caseId, bool success);

    std::vector<int> _available;     // cases with a newer version
    std::map<int, Update> _updates;  // by case
    DelegateList<CaseUpdateManagerDelegate> _delegates;
    BackgroundTask _task;
};

}  // namespace vorlane
