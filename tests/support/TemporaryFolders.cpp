/*
 * Gives a test its own folders on disk and points the program's library and resource paths at
 * them; the destructor restores the former paths and deletes the whole folder.
 */
#include "support/TemporaryFolders.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "system/Folders.h"

namespace fs = std::filesystem;

namespace {

std::string makeFolder() {
    std::string path = fs::temp_directory_path() / "thistlegrove-XXXXXX";
    return mkdtemp(path.data());
}

}  // namespace

TemporaryFolders::TemporaryFolders() : TemporaryFolders(makeFolder()) {}

TemporaryFolders::TemporaryFolders(const std::string& root)
    : library(root + "/library/"), shipped(root + "/shipped/"), _formerLibrary(os::getLibraryPath()), _formerResources(os::getResourcePath()) {
    // The library folder is only named here, not created.
    fs::create_directory(shipped);
    os::setLibraryPath(library);
    os::setResourcePath(shipped);
}

TemporaryFolders::~TemporaryFolders() {
    os::setLibraryPath(_formerLibrary);
    os::setResourcePath(_formerResources);
    std::error_code ignored;
    // The path ends with "/", so the first parent_path() only drops the slash: "/tmp/x/shipped/"
    // gives "/tmp/x/shipped", then "/tmp/x".
    fs::remove_all(fs::path(shipped).parent_path().parent_path(), ignored);
}

std::string TemporaryFolders::ship(const std::string& name, const std::string& data) const {
    fs::create_directories(fs::path(shipped + name).parent_path());
    std::ofstream(shipped + name, std::ios::binary) << data;
    return shipped + name;
}
