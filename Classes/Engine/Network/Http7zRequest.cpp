/*
 * Fetches an archive into a part file whose name depends on the address, and then unpacks or moves
 * it.
 */
#include "Network/Http7zRequest.h"

#include "Network/extractArchive.h"
#include "Util/FileUtils.h"
#include "Util/crypto.h"

namespace vorlane {

namespace {

std::string getPartsFolder() { return FileUtils::getTemporaryPath() + "HTTPWorker/"; }

// Named without the server, which may have another port when the rest is fetched.
std::string getPartName(const std::string& url) {
    // Only what follows the host and port is hashed, from the first slash on, so "/a/b.7z" gives
    // the same name on any port.
    const std::size_t path = url.find('/', url.find("://") + 3);
    return crypto::sha1HexOfString(path == std::string::npos ? url : url.substr(path)) + ".7z";
}

}  // namespace

Http7zRequest::Http7zRequest(const std::string& url, const std::string& targetFolder, bool unpack, bool resume)
    : HTTPWorker(url), _targetFolder(targetFolder), _unpack(unpack) {
    reportProgress = true;
    deliverOnMainThread = false;
    output = Output::File;
    outputFolder = getPartsFolder();
    outputFileName = getPartName(url);
    if (!resume) discardOutput();
    // Has to follow discardOutput, or the transfer would resume behind bytes that are gone.
    resumeFrom = FileUtils::getFileSize(getOutputPath());
}

void Http7zRequest::removeParts() { FileUtils::removeDirectory(getPartsFolder()); }

bool Http7zRequest::install() {
    const std::string path = getOutputPath();
    if (!_unpack) return FileUtils::moveToDirectory(path, _targetFolder, outputFileName);
    const bool isUnpacked = extractArchive(path, _targetFolder) == 0;
    // Removed after a failure too, or the next request would resume behind a broken archive.
    discardOutput();
    return isUnpacked;
}

}  // namespace vorlane
