/*
 * Brings installed cases up to the server's versions without disturbing one that the player has
 * begun. The answer to the version check fills a list of available updates; each is downloaded as
 * an archive into a work folder, and resumeUpdates() later has the finished ones unpacked and
 * swapped in on a background thread. The map of updates and the list belong to the main thread:
 * the background thread gets copied ids, touches only files, and posts each result back. A cache
 * file remembers completed downloads across restarts.
 */
#include "Content/CaseUpdateManager.h"

#include <algorithm>
#include <cstdlib>

#include "Case/stageIds.h"
#include "Content/CaseDownloadManager.h"
#include "Content/FeatureDownloadManager.h"
#include "Json/CCJSONConverter.h"
#include "Network/HTTPManager.h"
#include "Network/extractArchive.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/Endpoints.h"
#include "Util/FileUtils.h"
#include "Util/SchedulerHelper.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/director/CCDirector.h"

namespace vorlane {

namespace {

constexpr int kVersionsTimeout = 5;  // seconds

// --- places: the archive, the unpacked case, and where it belongs. Case folders end with "/".
std::string getWorkFolder() { return FileUtils::getTemporaryPath() + "case_update/"; }
// Lies inside the work folder, so removing that folder forgets the cache as well.
std::string getCachePath() { return getWorkFolder() + "case_update_cache.json"; }
std::string getDownloadFolder(int caseId) { return getWorkFolder() + "download/" + CaseDownloadManager::getCaseFolder(caseId); }
std::string getExtractFolder(int caseId) { return getWorkFolder() + "extract/" + CaseDownloadManager::getCaseFolder(caseId); }
std::string getInstalledFolder(int caseId) { return FileUtils::getContentUpdatePath() + CaseDownloadManager::getCaseFolder(caseId); }

std::string withoutSlash(const std::string& folder) { return folder.substr(0, folder.size() - 1); }
// A sibling of the folder: ".../case_305/" is set aside as ".../case_305.old", so a rename is
// enough to move it there and back.
std::string getAside(const std::string& folder) { return withoutSlash(folder) + ".old"; }

int getInstalledVersion(const std::string& folder) {
    const std::string path = FileUtils::resolveContentPath(folder + "version");
    // Without a version file the case counts as version 0, older than every positive number of the
    // server.
    return path.empty() ? 0 : std::atoi(FileUtils::readFile(path).c_str());
}

// A case lies open on the map before anybody has entered it: then its first chapter is all there is, and its opening hasn't been heard.
bool hasBegun(int caseId) {
    const Player* player = Player::getInstance();
    const CCArray* records = player->getCaseStages(caseId);
    if (!records || records->count() == 0) return false;
    const CCDictionary* start = player->getStageRecord(caseId, kStartNode);
    // One record, of the start node and without "told", means not begun. A second record, a single
    // one of another node, or "told" means begun.
    return records->count() > 1 || !start || start->objectForKey("told");
}

// --- replacing a case: the old one is set aside until the new one is in place

void putBackIfCutOff(const std::string& folder) {
    const std::string aside = getAside(folder);
    if (!FileUtils::isDirectory(aside)) return;
    if (FileUtils::isDirectory(folder)) FileUtils::removeDirectory(aside);
    else FileUtils::renameFile(aside, withoutSlash(folder));
}

bool replaceFolder(const std::string& source, const std::string& target) {
    // Clears what an earlier attempt left, since the name for setting aside has to be free for the
    // rename below.
    putBackIfCutOff(target);
    const std::string parent = FileUtils::getDirectory(withoutSlash(target));
    if (!FileUtils::isDirectory(parent) && !FileUtils::createDirectory(parent, true)) return false;
    if (FileUtils::isDirectory(target) && !FileUtils::renameFile(withoutSlash(target), getAside(target))) return false;
    const bool isReplaced = FileUtils::renameFile(withoutSlash(source), withoutSlash(target));
    // Serves both outcomes: after success it deletes the old case, after a failed rename it
    // restores it.
    putBackIfCutOff(target);
    return isReplaced;
}

// The archive stays until the case is in place, so that an installation that was cut off begins anew.
bool installCase(int caseId) {
    const std::string archiveFolder = getDownloadFolder(caseId);
    const std::vector<std::string> files = FileUtils::listFiles(archiveFolder, false);
    const std::string unpacked = getExtractFolder(caseId);
    // An unpacking that was cut off may have left files here, which would be mixed into the new
    // case.
    FileUtils::removeDirectory(unpacked);
    const bool isInstalled =
        !files.empty() && extractArchive(archiveFolder + files[0], unpacked) == 0 && replaceFolder(unpacked, getInstalledFolder(caseId));
    // Removed after a failure too, so the same archive isn't tried again.
    FileUtils::removeDirectory(archiveFolder);
    return isInstalled;
}

}  // namespace

CaseUpdateManager* CaseUpdateManager::getInstance() {
    static const auto manager = RefPtr<CaseUpdateManager>::adopt(new CaseUpdateManager);
    return manager;
}

CaseUpdateManager::CaseUpdateManager() : _task("CaseUpdateManager -- install") {
    // Must come before the cases are used: a replacement cut off by the end of the game may have
    // left one only under its ".old" name.
    for (const int id : CaseDownloadManager::getInstance()->getInstalledCases()) putBackIfCutOff(getInstalledFolder(id));
    _readCache();
}

CaseUpdateManager::~CaseUpdateManager() = default;

// --- what is under way

void CaseUpdateManager::_readCache() {
    if (!FileUtils::fileExists(getCachePath())) return;
    CCDictionary* cache = CCJSONConverter::sharedConverter()->dictionaryFromString(FileUtils::readProtectedFile(getCachePath()));
    for (const auto& [id, record] : utils::getRecords(cache)) {
        // Downloads that hadn't ended are dropped here; the next version check finds those cases
        // outdated again.
        if (utils::getBoolForKey(record, "dl_complete", false, true)) _updates[id].state = State::Downloaded;
    }
}

void CaseUpdateManager::_writeCache() const {
    CCDictionary* cache = CCDictionary::create();
    for (const auto& [id, update] : _updates) {
        CCDictionary* record = CCDictionary::create();
        // Compares by order, so the values of State must stay in the sequence an update passes
        // through. One being installed is written as downloaded and starts again from its archive.
        putBool(record, "dl_complete", update.state >= State::Downloaded);
        putText(record, "path", getDownloadFolder(id));
        cache->setObject(record, std::to_string(id));
    }
    FileUtils::writeProtectedFile(CCJSONConverter::sharedConverter()->stringFromDictionary(cache), getCachePath(), false,
                                  FileUtils::getSaveKeyPath());
}

bool CaseUpdateManager::isUpdating(int caseId) const { return _updates.count(caseId) > 0; }

bool CaseUpdateManager::isWaitingForInstall(int caseId) const {
    const auto found = _updates.find(caseId);
    // True for the whole batch from its start, also for cases whose turn hasn't come.
    return found != _updates.end() && found->second.state == State::Installing;
}

// --- versions

void CaseUpdateManager::checkForUpdates() {
    auto* worker = new HTTPWorker(getEndpoints().casesVersion);
    worker->timeout = kVersionsTimeout;
    worker->delegate = this;
    HTTPManager::getInstance()->addWorker(worker);
}

void CaseUpdateManager::onRequestFinished(bool error, int64_t code, HTTPWorker* worker) {
    // A failed check leaves the list of available updates as it was.
    if (!error && code == 200 && !worker->response.empty()) _readVersions(worker->response);
}

void CaseUpdateManager::_readVersions(const std::string& text) {
    CCDictionary* versions = CCJSONConverter::sharedConverter()->dictionaryFromString(text);
    _available.clear();
    for (const int id : CaseDownloadManager::getInstance()->getInstalledCases()) {
        const int newest = utils::getIntForKey(versions, std::to_string(id), false, true);
        // Installed version 3 with 4 on the server is listed, 4 with 4 is not. One under way is
        // left out, or it would be downloaded twice.
        if (getInstalledVersion(CaseDownloadManager::getCaseFolder(id)) < newest && !isUpdating(id)) _available.push_back(id);
    }
    _downloadAll();

    FeatureDownloadManager* features = FeatureDownloadManager::getInstance();
    const int newestAlbum = utils::getIntForKey(versions, "stickers", false, true);
    if (features->isFeatureInstalled("stickers") && getInstalledVersion("features/stickers/") < newestAlbum) features->renew("stickers");
}

bool CaseUpdateManager::hasUpdate(int caseId) const { return utils::contains(_available, caseId); }

// --- downloading

void CaseUpdateManager::_downloadAll() {
    // Goes over a copy, because downloadUpdate() erases from the list.
    for (const int id : std::vector<int>(_available)) downloadUpdate(id);
}

void CaseUpdateManager::downloadUpdate(int caseId) {
    const bool isInstalled = CaseDownloadManager::getInstance()->isCaseInstalled(caseId);  // or removed since, to make room
    // A case that has begun stays in the list, so hasUpdate() remains true for it.
    if (!isInstalled || !hasUpdate(caseId) || isUpdating(caseId) || hasBegun(caseId)) return;
    _available.erase(std::find(_available.begin(), _available.end(), caseId));
    const std::string folder = getDownloadFolder(caseId);
    // The installation takes the first file it finds in this folder, so an older archive must not
    // remain.
    FileUtils::removeDirectory(folder);
    FileUtils::createDirectory(folder, true);
    const RefPtr<FileDownload> download = FileDownload::create(this);
    // Entered before the start, as onDownloadFinished() finds the case by comparing this pointer.
    _updates[caseId] = {State::Downloading, download};
    _writeCache();
    // The archive is kept as it is; installCase() unpacks it later, away from the installed case.
    download->start(getEndpoints().cases + "case_" + std::to_string(caseId) + ".7z", folder, FileDownload::Mode::Keep);
}

// A failed one has left no archive, which the installation then reports.
void CaseUpdateManager::onDownloadFinished(FileDownload* download) {
    for (auto& [id, update] : _updates) {
        if (update.download != download) continue;
        update.state = State::Downloaded;
        update.download.reset();
    }
    _writeCache();
}

// --- installing

void CaseUpdateManager::resumeUpdates() {
    // A new batch would have to wait for the thread of the running one and hold up the caller.
    // Finished downloads stay Downloaded until a later call.
    if (!_task.isRunning()) _startInstalling();
    _downloadAll();
}

void CaseUpdateManager::_putOff(int caseId) {
    _updates.erase(caseId);
    _available.push_back(caseId);
    _writeCache();
    // The archive goes, so a later attempt downloads it anew.
    FileUtils::removeDirectory(getDownloadFolder(caseId));
}

// Whoever has begun a case since it was downloaded keeps the old one, too.
void CaseUpdateManager::_startInstalling() {
    std::vector<int> ids, begun;
    for (auto& [id, update] : _updates) {
        if (update.state != State::Downloaded) continue;
        if (hasBegun(id)) {
            begun.push_back(id);
        } else {
            // Marked before the thread starts, so that no later call picks the same case again.
            update.state = State::Installing;
            ids.push_back(id);
        }
    }
    // Done after the loop, because _putOff() erases from the map that the loop goes over.
    for (const int id : begun) _putOff(id);
    if (ids.empty()) return;
    _task.run([ids, self = WeakPtr<CaseUpdateManager>(this)] {
        for (const int id : ids) {
            const bool success = installCase(id);
            // The result changes the map and tells delegates, so it is handed over instead of
            // being handled on this thread. The weak pointer covers a manager that is gone by
            // then.
            SchedulerHelper::getInstance()->post([self, id, success] {
                if (self) self->_onInstalled(id, success);
            });
        }
    });
}

void CaseUpdateManager::_onInstalled(int caseId, bool success) {
    _updates.erase(caseId);
    _writeCache();
    // The folder also holds the archives of other updates, so it may go only with the last one.
    if (_updates.empty()) FileUtils::removeDirectory(getWorkFolder());
    CCDirector::sharedDirector()->purgeCachedData();  // the places of the old pictures on their sheets
    // Failures are told as well. Such a case isn't put back into the list, but its installed
    // version is still the old one, so the next version check can list it again.
    _delegates.tell([=](CaseUpdateManagerDelegate* each) { each->onCaseUpdateInstalled(caseId, success); });
}

}  // namespace vorlane
