#pragma once

#include <string>

#include "Util/utilsAssets.h"

namespace vorlane {

// Keeps a sheet loaded for as long as it exists: that of the present city, when it has one of its own.
class LoadedSheet {
public:
    explicit LoadedSheet(const std::string& plist) : _path(utils::getCityResourcePath(plist)) { utils::loadSpriteSheet(_path); }
    ~LoadedSheet() { utils::unloadSpriteSheet(_path); }
    LoadedSheet(const LoadedSheet&) = delete;
    LoadedSheet& operator=(const LoadedSheet&) = delete;

    bool isDamaged() const { return utils::isSpriteSheetDamaged(_path); }

private:
    const std::string _path;
};

}  // namespace vorlane
