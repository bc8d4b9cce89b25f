/*
 * Creates the one tracker at first use and keeps it.
 */
#include "App/CheckpointTracker.h"

namespace vorlane {

CheckpointTracker* CheckpointTracker::getInstance() {
    static auto* tracker = new CheckpointTracker;
    return tracker;
}

}  // namespace vorlane
