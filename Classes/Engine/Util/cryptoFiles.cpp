// The part of crypto that reads and writes files.
#include <cerrno>
#include <cstdio>
#include <mutex>

#include "Util/FileUtils.h"
#include "Util/crypto.h"

namespace vorlane::crypto {

namespace {

enum class Reading { Done, Missing, Failed };

Reading readWhole(const std::string& path, std::string& bytes) {
    std::FILE* file = std::fopen(path.c_str(), "rb");
    if (!file) return errno == ENOENT ? Reading::Missing : Reading::Failed;
    char block[1024];
    while (const std::size_t size = std::fread(block, 1, sizeof block, file)) bytes.append(block, size);
    const bool failed = std::ferror(file);
    std::fclose(file);
    return failed ? Reading::Failed : Reading::Done;
}

}  // namespace

std::string sha1HexOfFile(const std::string& path) { return sha1HexOfString(FileUtils::readFile(path)); }

bool createKeyMaterial(const std::string& path, std::string& password, std::string& salt, std::string& iv) {
    std::string file;
    return makeKeyFile(file, kStoresKeyPosition, password, salt, iv) && FileUtils::writeFileAtomically(file.data(), file.size(), path, true);
}

bool readOrCreateKeyMaterial(const std::string& path, std::string& password, std::string& salt, std::string& iv) {
    static std::mutex mutex;  // two first writers must not make two keys
    const std::lock_guard<std::mutex> lock(mutex);
    std::string file;
    const Reading reading = readWhole(path, file);
    if (reading == Reading::Failed) return false;
    if (reading == Reading::Done) {
        if (parseKeyFile(file, kStoresKeyPosition, password, salt, iv)) return true;
        if (!FileUtils::renameFile(path, path + ".damaged")) return false;
    }
    return createKeyMaterial(path, password, salt, iv);
}

bool readKeyMaterial(const std::string& path, std::size_t position, std::string& password, std::string& salt, std::string& iv) {
    std::string file;
    return readWhole(path, file) == Reading::Done && parseKeyFile(file, position, password, salt, iv);
}

bool readKeyMaterialA(const std::string& path, std::string& password, std::string& salt, std::string& iv) {
    return readKeyMaterial(path, kContentKeyPosition, password, salt, iv);
}

bool readKeyMaterialB(const std::string& path, std::string& password, std::string& salt, std::string& iv) {
    return readKeyMaterial(path, kStoresKeyPosition, password, salt, iv);
}

}  // namespace vorlane::crypto
