/*
 * Reads a whole file in binary mode, so that encrypted bytes arrive unchanged.
 */
#pragma once

#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>

// "" when it can't be read.
inline std::string readFile(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), std::istreambuf_iterator<char>()};
}
