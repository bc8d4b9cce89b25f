#pragma once

#include <functional>

namespace packer {

// Calls work(0) ... work(count - 1) on as many threads as the machine has free; calls inside calls share them. The first exception is
// thrown again when all have ended.
void inParallel(size_t count, const std::function<void(size_t)>& work);

}  // namespace packer
