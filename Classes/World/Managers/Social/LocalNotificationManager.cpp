/*
 * Schedules and cancels the reminder for a lab sample, which both calls find by an id made from
 * case and node.
 */
#include "Managers/Social/LocalNotificationManager.h"

#include "Text/TextManager.h"
#include "system/Device.h"
#include "system/Notifications.h"

namespace vorlane {

namespace {

constexpr int kGranted = 2;

// The line between the numbers keeps case 1, node 23 apart from case 12, node 3.
std::string getLabSampleId(int caseId, int nodeId) { return "lab_sample_" + std::to_string(caseId) + "_" + std::to_string(nodeId); }

}  // namespace

void LocalNotificationManager::scheduleLabSampleReady(int caseId, int nodeId, int seconds) {
    if (os::Notifications::getPermission() != kGranted) return;
    // Multiplied in 64 bits: in an int the milliseconds would overflow beyond 2147483 seconds.
    os::Notifications::schedule({getLabSampleId(caseId, nodeId), "lab_sample", TextManager::getText("NotificationLabSampleReadyTitle"),
                                 TextManager::getText("NotificationLabSampleReadyContent"), os::getTimeMillis() + int64_t{1000} * seconds});
}

void LocalNotificationManager::cancelLabSample(int caseId, int nodeId) { os::Notifications::cancel(getLabSampleId(caseId, nodeId)); }

}  // namespace vorlane
