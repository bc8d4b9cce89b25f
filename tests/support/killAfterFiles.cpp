/*
 * Defines fsync, rename and remove for the test program itself, so that successful renames and
 * removals can count down to a sudden end of the process.
 */
#include "support/killAfterFiles.h"

#include <fcntl.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstdio>

namespace {

std::atomic<int> filesLeft{0};
std::function<void()> words;

int count(int result) {
    // Failures don't count, and 0 means that no end is set. From 2, the first success leaves 1 and
    // returns; the second reaches 0 and ends the process.
    if (result != 0 || filesLeft == 0 || --filesLeft > 0) return result;
    if (words) words();
    _exit(0);
}

}  // namespace

void killAfterFiles(int count, std::function<void()> lastWords) {
    words = std::move(lastWords);
    // Comes last, as a count above 0 lets the next rename use the words.
    filesLeft = count;
}

bool filesReachTheDisk = false;

// These take the place of the system's.
extern "C" int fsync(int file) { return filesReachTheDisk ? static_cast<int>(syscall(SYS_fsync, file)) : 0; }

extern "C" int rename(const char* from, const char* to) noexcept { return count(renameat(AT_FDCWD, from, AT_FDCWD, to)); }

extern "C" int remove(const char* path) noexcept {
    const int result = unlinkat(AT_FDCWD, path, 0);
    return count(result != 0 && errno == EISDIR ? rmdir(path) : result);
}
