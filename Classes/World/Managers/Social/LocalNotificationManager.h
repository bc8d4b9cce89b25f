#pragma once

namespace vorlane {

// Reminders that the system shows while the game is closed. Nothing is scheduled without the player's leave.
class LocalNotificationManager {
public:
    static void scheduleLabSampleReady(int caseId, int nodeId, int seconds);
    static void cancelLabSample(int caseId, int nodeId);  // the result is there already
};

}  // namespace vorlane
