#pragma once

#include <filesystem>
#include <string>

#include "system/Folders.h"

// Puts packed content that doesn't ship with the game, such as "city_1/case_3/", where its download would; "" is all of it. False when it ships.
inline bool installDownload(const std::string& folder) {
    const std::string source = os::getResourcePath() + "downloads/data/content/" + folder, target = os::getLibraryPath() + "data/content/" + folder;
    if (!std::filesystem::exists(source)) return false;
    std::filesystem::create_directories(target);
    std::filesystem::copy(source, target, std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
    return true;
}
