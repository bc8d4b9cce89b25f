#pragma once

#include <string>

namespace vorlane {

// Unpacks a 7z archive into a folder; answers 0, or 1 when it can't be unpacked as a whole. Then the folder is as it was. Files of the
// same names are replaced, others stay. Callable from any thread.
int extractArchive(const std::string& archivePath, const std::string& folder);

}  // namespace vorlane
