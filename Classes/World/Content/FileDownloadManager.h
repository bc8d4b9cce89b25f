#pragma once

#include <map>
#include <string>

#include "Content/DelegateList.h"
#include "Content/FileDownload.h"

namespace vorlane {

class FileDownloadManagerDelegate {
public:
    virtual ~FileDownloadManagerDelegate() = default;
    virtual void onFileDownloadProgress(const std::string& url, float percent) {}
    virtual void onFileDownloadFinished(const std::string& url, DownloadState state) {}
};

// Downloads of single archives by their address, such as items of the avatar. Nothing of them is remembered.
class FileDownloadManager : public FileDownloadOwner {
public:
    static FileDownloadManager* getInstance();

    void addDelegate(FileDownloadManagerDelegate* delegate) { _delegates.add(delegate); }
    void removeDelegate(FileDownloadManagerDelegate* delegate) { _delegates.remove(delegate); }

    bool startDownload(const std::string& url, const std::string& folder);  // false when it is under way already
    bool isDownloading(const std::string& url) const { return getDownload(url) != nullptr; }
    FileDownload* getDownload(const std::string& url) const;  // the running one, or null

    void onDownloadProgress(FileDownload* download, bool isEstimate) override;
    void onDownloadFinished(FileDownload* download) override;

private:
    FileDownloadManager() = default;
    static void _updateHash(const std::string& folder);

    DelegateList<FileDownloadManagerDelegate> _delegates;
    std::map<std::string, RefPtr<FileDownload>> _running;  // by address
};

}  // namespace vorlane
