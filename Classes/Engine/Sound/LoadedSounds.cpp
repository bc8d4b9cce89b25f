/*
 * Preloads the new list of effects first, then unloads the one it replaces.
 */
#include "Sound/LoadedSounds.h"

#include "Sound/SoundManager.h"

namespace vorlane {

void LoadedSounds::load(std::vector<std::string> ids) {
    SoundManager::getInstance()->preloadEffects(ids);
    _ids.swap(ids);
    SoundManager::getInstance()->unloadEffects(ids);
}

}  // namespace vorlane
