#pragma once

#include <functional>
#include <string>

// What the program prints during the call.
std::string outputOf(const std::function<void()>& call);
