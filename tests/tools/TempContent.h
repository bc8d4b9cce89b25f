#pragma once

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <random>
#include <sstream>
#include <string>

#include "Makers.h"
#include "Packer.h"

// A small content folder that a test fills, packs and looks into; gone when the test ends. It is the home folder, too: what checkouts share
// there is not for tests.
class TempContent {
public:
    TempContent() {
        root = std::filesystem::temp_directory_path() / ("packer_test_" + std::to_string(std::random_device()()));
        std::filesystem::create_directories(root / "content");
        std::filesystem::create_directories(root / "icons");
        setenv("HOME", root.c_str(), 1);
        put("../icons/dot.svg",
            "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 32 32\"><g><circle cx=\"16\" cy=\"16\" r=\"16\" fill=\"red\"/>"
            "<rect width=\"8\" height=\"8\" fill=\"blue\"/></g></svg>");
    }
    ~TempContent() {
        setenv("HOME", _home.c_str(), 1);
        std::filesystem::remove_all(root);
    }

    void put(const std::string& name, const std::string& text) {
        const std::filesystem::path path = root / "content" / name;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path, std::ios::binary) << text;
    }
    void remove(const std::string& name) { std::filesystem::remove(root / "content" / name); }

    // Packs everything; what the packer told, or its complaint.
    std::string pack() {
        std::ostringstream log;
        try {
            packer::packAll({root / "content", root / "pack", root / "icons"}, packer::allMakers(), log);
        } catch (const std::exception& fault) {
            return fault.what();
        }
        return log.str();
    }
    bool has(const std::string& made) const { return std::filesystem::exists(root / "pack" / made); }
    std::string read(const std::string& made) const {
        std::ostringstream text;
        text << std::ifstream(root / "pack" / made, std::ios::binary).rdbuf();
        return text.str();
    }

    std::filesystem::path root;

private:
    const std::string _home = std::getenv("HOME") ? std::getenv("HOME") : "";
};
