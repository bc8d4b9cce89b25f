/*
 * Makes the one SyncManager on first use and never frees it.
 */
#include "Player/SyncManager.h"

namespace vorlane {

SyncManager* SyncManager::getInstance() {
    static auto* manager = new SyncManager;
    return manager;
}

}  // namespace vorlane
