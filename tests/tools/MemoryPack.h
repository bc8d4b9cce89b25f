/*
 * Holds written files in a map by name, without a disk; a second write under the same name
 * replaces the first.
 */
#pragma once

#include <map>
#include <stdexcept>
#include <string>

#include "Maker.h"

// Keeps what a maker writes.
class MemoryPack : public packer::Pack {
public:
    void write(const std::string& name, const std::string& bytes) override { files[name] = bytes; }
    std::string icon(const std::string& name) const override { throw std::runtime_error("no icon " + name); }

    std::map<std::string, std::string> files;
};
