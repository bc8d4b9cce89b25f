/*
 * Runs any number of downloads side by side, one for each address, and passes their progress and
 * end on to all delegates. The map of running downloads both holds them and prevents a second one
 * for the same address. An entry goes only after the delegates have heard of the end.
 */
#include "Content/FileDownloadManager.h"

#include "Content/HashManager.h"
#include "Util/FileUtils.h"

namespace vorlane {

FileDownloadManager* FileDownloadManager::getInstance() {
    static auto* manager = new FileDownloadManager;
    return manager;
}

bool FileDownloadManager::startDownload(const std::string& url, const std::string& folder) {
    if (isDownloading(url)) return false;
    const RefPtr<FileDownload> download = FileDownload::create(this);
    _running[url] = download;
    download->start(url, folder);
    return true;
}

FileDownload* FileDownloadManager::getDownload(const std::string& url) const {
    const auto found = _running.find(url);
    return found == _running.end() ? nullptr : found->second.get();
}

void FileDownloadManager::_updateHash(const std::string& folder) {
    const std::string library = FileUtils::getLibraryPath();
    // Hashes go by the path within the library: for a library "/lib/", the folder
    // "/lib/avatar/hat/" gives the key "avatar/hat". Folders elsewhere, and the library itself,
    // have none.
    if (folder.compare(0, library.size(), library) != 0) return;
    std::string key = folder.substr(library.size());
    if (!key.empty() && key.back() == '/') key.pop_back();
    if (!key.empty()) HashManager::getInstance()->updateHash(key);
}

void FileDownloadManager::onDownloadProgress(FileDownload* download, bool isEstimate) {
    _delegates.tell([=](FileDownloadManagerDelegate* each) { each->onFileDownloadProgress(download->getUrl(), download->getProgress()); });
}

void FileDownloadManager::onDownloadFinished(FileDownload* download) {
    const DownloadState state = download->getState();
    // The hash is brought up to date first, so delegates that look at it find the new one.
    if (state == DownloadState::Done) _updateHash(download->getFolder());
    _delegates.tell([=](FileDownloadManagerDelegate* each) { each->onFileDownloadFinished(download->getUrl(), state); });
    // Until this line the address still counts as downloading, so a delegate that starts it again
    // while being told gets false.
    _running.erase(download->getUrl());
}

}  // namespace vorlane
