/*
 * Keeps the game's reminders as records in a file, with no copy in memory, so each call reads the
 * file anew. Reading filters out what is due, and the next write makes that lasting. Permission is
 * fixed as denied, but scheduling doesn't look at it.
 */
#include "system/Notifications.h"

#include <algorithm>
#include <cstdlib>

#include "system/Device.h"
#include "system/RecordFile.h"
#include "system/Threads.h"

namespace os {

namespace {

constexpr const char* kFile = "notifications.plist";
constexpr int kDenied = 1;

// Those that are still to come, but for one.
std::vector<Record> readPendingBut(const std::string& id) {
    std::vector<Record> records = readRecords(kFile);
    // A missing or unreadable time counts as 0 and is therefore over.
    const auto isOver = [&](Record& record) { return record["id"] == id || std::atoll(record["fireTime"].c_str()) <= getTimeMillis(); };
    records.erase(std::remove_if(records.begin(), records.end(), isOver), records.end());
    return records;
}

}  // namespace

void Notifications::requestPermission(std::function<void(bool granted)> answer) {
    // Handed to callLater, so the answer doesn't come while the caller is still inside this call.
    callLater([answer] { answer(false); });
}

int Notifications::getPermission() { return kDenied; }

void Notifications::schedule(const Notification& notification) {
    // Leaving out the same id first makes a second schedule replace the earlier reminder.
    std::vector<Record> records = readPendingBut(notification.id);
    records.push_back({{"id", notification.id},
                       {"kind", notification.kind},
                       {"title", notification.title},
                       {"body", notification.body},
                       {"fireTime", std::to_string(notification.fireTime)}});
    writeRecords(kFile, records);
}

void Notifications::cancel(const std::string& id) {
    const std::vector<Record> others = readPendingBut(id);
    // The sizes differ if the id was there or another reminder has come due; otherwise the file
    // needs no writing.
    if (others.size() != readRecords(kFile).size()) writeRecords(kFile, others);
}

std::vector<Notification> Notifications::getPending() {
    std::vector<Notification> pending;
    for (Record& record : readPendingBut("")) {
        pending.push_back({record["id"], record["kind"], record["title"], record["body"], std::atoll(record["fireTime"].c_str())});
    }
    return pending;
}

}  // namespace os
