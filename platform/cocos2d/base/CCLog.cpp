/*
 * Formats a log line, writes it to standard output and then hands it to a single listener that the
 * whole program shares. CCAssert goes through the same path, while thread names are kept apart,
 * one string for each thread. The listener is set and called under one mutex, so it is not swapped
 * by another thread while it runs.
 */
#include "cocos2d/base/CCLog.h"

#include <pthread.h>

#include <cstdarg>
#include <cstdio>
#include <mutex>
#include <utility>
#include <vector>

namespace cocos2d {

namespace {

std::string& threadName() {
    thread_local std::string name;
    return name;
}

std::recursive_mutex logListenerMutex;  // a listener may log, too
std::function<void(std::string_view)> logListener;

}  // namespace

void CCLog(const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    va_list again;
    va_copy(again, arguments);
    // The first pass only measures, and it uses up the argument list; the second needs the copy. A
    // negative length means the format failed, and nothing is written.
    const int length = std::vsnprintf(nullptr, 0, format, arguments);
    va_end(arguments);
    if (length >= 0) {
        // Two bytes more: for "abc" the length is 3 and the buffer 5. The newline replaces the
        // terminator at index 3, four bytes are written, and the listener gets the three without
        // the newline.
        std::vector<char> line(static_cast<std::size_t>(length) + 2);
        std::vsnprintf(line.data(), line.size(), format, again);
        line[static_cast<std::size_t>(length)] = '\n';
        std::fwrite(line.data(), 1, static_cast<std::size_t>(length) + 1, stdout);  // one write, so lines of threads don't mix
        std::fflush(stdout);
        const std::lock_guard<std::recursive_mutex> lock(logListenerMutex);
        if (logListener) logListener({line.data(), static_cast<std::size_t>(length)});
    }
    va_end(again);
}

void ccSetLogListener(std::function<void(std::string_view)> listener) {
    const std::lock_guard<std::recursive_mutex> lock(logListenerMutex);
    logListener = std::move(listener);
}

bool CCAssert(bool condition, std::string_view message) {
    // The precision bounds the read, as a string_view need not end in a zero byte.
    if (!condition) CCLog("Assert failed: %.*s", static_cast<int>(message.size()), message.data());
    return condition;
}

void ccSetThreadName(const std::string& name) {
    threadName() = name;
    pthread_setname_np(pthread_self(), name.substr(0, 15).c_str());
}

const std::string& ccGetThreadName() { return threadName(); }

}  // namespace cocos2d
