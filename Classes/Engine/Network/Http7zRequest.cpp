#include "Network/Http7zRequest.h"

#include "Network/extractArchive.h"
#include "Util/FileUtils.h"
#include "Util/crypto.h"

namespace vorlane {

Http7zRequest::Http7zRequest(const std::string& url, const std::string& targetFolder, bool unpack, bool resume)
    : HTTPWorker(url), _targetFolder(targetFolder), _unpack(unpack) {
    reportProgress = true;
    deliverOnMainThread = false;
    output = Output::File;
    outputFolder = FileUtils::getTemporaryPath() + "HTTPWorker/";
    outputFileName = crypto::sha1HexOfString(url) + ".7z";
    if (!resume) discardOutput();
    resumeFrom = FileUtils::getFileSize(getOutputPath());
}

bool Http7zRequest::install() {
    const std::string path = getOutputPath();
    if (!_unpack) return FileUtils::moveToDirectory(path, _targetFolder, outputFileName);
    const bool isUnpacked = extractArchive(path, _targetFolder) == 0;
    discardOutput();
    return isUnpacked;
}

}  // namespace vorlane
