#pragma once

#include <functional>

// Ends the process without a farewell, once so many files more have got their name or were removed. The game writes each file under another
// name first, so that nothing else changes what the next start finds.
void killAfterFiles(int count, std::function<void()> lastWords = nullptr);

// Off unless somebody measures: tests end programs, never the computer, and waiting for the disk takes most of the time.
extern bool filesReachTheDisk;
