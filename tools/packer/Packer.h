#pragma once

#include <memory>
#include <ostream>
#include <string>
#include <vector>

#include "Maker.h"

// Makes all files of the pack from the sources, again only for what changed since the last time.
namespace packer {

struct Folders {
    std::string content;  // the sources
    std::string pack;     // what the game reads; locked while it is worked on
    std::string icons;    // the icon set, one file each
};

// Throws Fault at the first mistake; what was made before it stays.
void packAll(const Folders& folders, const std::vector<std::unique_ptr<Maker>>& makers, std::ostream& log);

// The text of an icon; throws when there is none.
std::string readIcon(const std::string& icons, const std::string& name);

// The source, read; throws when it is missing.
Source readSource(const std::string& content, const std::string& name);

}  // namespace packer
