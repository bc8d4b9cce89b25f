/*
 * Makes boxed strings and nulls for containers and reads numbers and truth values out of the text.
 * New values belong to the calling thread's pool, so a caller that keeps one must retain it.
 */
#include "cocos2d/base/CCValues.h"

#include <cerrno>
#include <climits>
#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <vector>

namespace cocos2d {

CCNull* CCNull::create() { return autoreleased(new CCNull); }

void CCNull::acceptVisitor(CCDataVisitor& visitor) { visitor.visit(this); }

CCString* CCString::create(const std::string& text) { return autoreleased(new CCString(text)); }

CCString* CCString::createWithFormat(const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    va_list again;
    va_copy(again, arguments);
    const int length = std::vsnprintf(nullptr, 0, format, arguments);
    va_end(arguments);
    // A format that fails to measure gets a buffer of one zero byte.
    std::vector<char> text(static_cast<std::size_t>(length < 0 ? 0 : length) + 1);
    std::vsnprintf(text.data(), text.size(), format, again);
    va_end(again);
    // Read as a C string, so the text ends at its first zero byte.
    return create(text.data());
}

int CCString::intValue() const {
    const long long value = std::strtoll(_text.c_str(), nullptr, 10);
    // Clamped, not wrapped: "3000000000" gives INT_MAX, and "12px" gives 12.
    return value > INT_MAX ? INT_MAX : value < INT_MIN ? INT_MIN : static_cast<int>(value);
}

float CCString::floatValue() const { return std::strtof(_text.c_str(), nullptr); }

bool CCString::boolValue() const { return !_text.empty() && _text != "0" && _text != "false"; }

void CCString::acceptVisitor(CCDataVisitor& visitor) { visitor.visit(this); }

}  // namespace cocos2d
