#pragma once

#include <memory>
#include <vector>

#include "Maker.h"

namespace packer {

// All kinds of sources. A new kind is one line in the source file.
const std::vector<std::unique_ptr<Maker>>& allMakers();

}  // namespace packer
