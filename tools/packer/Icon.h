#pragma once

#include <string>

// The icons of the set are SVG drawings of some dozens of parts, numbered from 1 from back to front.
namespace packer {

// The drawing with only some of its parts, such as "1-12,15", or without some, such as "!3,7-9".
std::string chooseParts(const std::string& svg, const std::string& numbers);

int countParts(const std::string& svg);

}  // namespace packer
