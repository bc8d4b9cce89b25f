#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace os {

struct Notification {
    std::string id, kind, title, body;
    int64_t fireTime = 0;  // milliseconds
};

// Reminders that the game schedules. They are kept in a file and never shown; permission counts as denied, so nothing asks
// for it again.
class Notifications {
public:
    static void requestPermission(std::function<void(bool granted)> answer);
    static int getPermission();  // 0 not asked, 1 denied, 2 granted
    static void schedule(const Notification& notification);
    static void cancel(const std::string& id);
    static std::vector<Notification> getPending();
};

}  // namespace os
