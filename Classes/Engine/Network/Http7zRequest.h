#pragma once

#include "Network/HTTPWorker.h"

namespace vorlane {

// Downloads an archive into a file of its own, which outlives a broken transfer so that the next one can go on behind it.
// Its delegate is called on the transfer thread, and installs the file there once the transfer has succeeded.
class Http7zRequest : public HTTPWorker {
public:
    // Without resuming, an earlier part is thrown away.
    Http7zRequest(const std::string& url, const std::string& targetFolder, bool unpack, bool resume);

    // Unpacks the archive into the folder, or moves it there as it is. A broken one is gone afterwards.
    bool install();

    static void removeParts();  // of all broken transfers, to make room

private:
    const std::string _targetFolder;
    const bool _unpack;
};

}  // namespace vorlane
