#pragma once

#include <string>

namespace sdk {

// Lines with their time in a file of the library folder that starts anew at 256 KB. Callable from any thread.
class CrashLog {
public:
    static void append(const std::string& line);
    static void setUser(const std::string& id);
};

}  // namespace sdk
