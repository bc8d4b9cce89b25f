#include "system/Notifications.h"

#include <algorithm>
#include <cstdlib>

#include "system/RecordFile.h"
#include "system/Threads.h"

namespace os {

namespace {

constexpr const char* kFile = "notifications.plist";
constexpr int kDenied = 1;

std::vector<Record> readAllBut(const std::string& id) {
    std::vector<Record> records = readRecords(kFile);
    records.erase(std::remove_if(records.begin(), records.end(), [&](Record& record) { return record["id"] == id; }), records.end());
    return records;
}

}  // namespace

void Notifications::requestPermission(std::function<void(bool granted)> answer) {
    callLater([answer] { answer(false); });
}

int Notifications::getPermission() { return kDenied; }

void Notifications::schedule(const Notification& notification) {
    std::vector<Record> records = readAllBut(notification.id);
    records.push_back({{"id", notification.id}, {"kind", notification.kind}, {"title", notification.title}, {"body", notification.body},
                       {"fireTime", std::to_string(notification.fireTime)}});
    writeRecords(kFile, records);
}

void Notifications::cancel(const std::string& id) { writeRecords(kFile, readAllBut(id)); }

std::vector<Notification> Notifications::getPending() {
    std::vector<Notification> pending;
    for (Record& record : readRecords(kFile)) {
        pending.push_back({record["id"], record["kind"], record["title"], record["body"], std::atoll(record["fireTime"].c_str())});
    }
    return pending;
}

}  // namespace os
