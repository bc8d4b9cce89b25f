#pragma once

#include <string>
#include <vector>

namespace packer {

// What is wrong in a case, and where: keys from the outside in; "#2" is the third record of a list, "=601" a value.
struct CaseMistake {
    std::vector<std::string> place;
    std::string what;
};

}  // namespace packer
