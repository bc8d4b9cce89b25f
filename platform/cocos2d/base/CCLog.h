#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace cocos2d {

// Writes one line to the console as given. Lines of this layer begin with "Cocos2d: ".
void CCLog(const char* format, ...) __attribute__((format(printf, 1, 2)));

// Hears each line, on the thread that writes it.
void ccSetLogListener(std::function<void(std::string_view line)> listener);

// Logs "Assert failed: " and the message when the condition does not hold, and goes on. Answers the condition.
bool CCAssert(bool condition, std::string_view message);

// The system cuts a thread's name at 15 bytes; log lines keep all of it.
void ccSetThreadName(const std::string& name);
const std::string& ccGetThreadName();

}  // namespace cocos2d
