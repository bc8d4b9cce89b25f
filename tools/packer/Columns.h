#pragma once

#include <string>
#include <vector>

namespace packer {

// Rows of words as a table for the eye: each column as wide as its longest word.
std::string inColumns(const std::vector<std::vector<std::string>>& rows);

}  // namespace packer
