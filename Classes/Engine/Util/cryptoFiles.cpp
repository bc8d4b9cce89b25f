// The part of crypto that reads and writes files.
#include <algorithm>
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

// A key of the stores carries its digest behind the record, so that a changed bit shows. Those of earlier versions have none.
constexpr std::size_t kDigestSize = 40, kSizeWithoutDigest = 612;

std::string addDigest(const std::string& key) { return key + sha1HexOfString(key); }

// The key without its digest; "" when it is damaged.
std::string checkKey(const std::string& file) {
    const std::string key = file.substr(0, file.size() - std::min(file.size(), kDigestSize));
    if (file == addDigest(key)) return key;
    std::string password, salt, vector;
    return file.size() == kSizeWithoutDigest && parseKeyFile(file, kStoresKeyPosition, password, salt, vector) ? file : "";
}

// Without their key all saves are lost. Therefore it has a copy beside it.
struct StoresKey {
    std::string file;        // of the two, the first one that is whole; "" when there is none
    bool isSafe = true;      // both are whole, and carry their digest
    bool isReadable = true;  // what exists was read, damaged or not

    explicit StoresKey(const std::string& path) {
        for (const std::string& name : {path, path + ".copy"}) {
            std::string bytes;
            const Reading reading = readWhole(name, bytes);
            const std::string key = checkKey(bytes);
            if (file.empty()) file = key;
            isSafe = isSafe && bytes == addDigest(key);
            isReadable = isReadable && reading != Reading::Failed;
        }
    }
};

bool storeKey(const std::string& key, const std::string& path) {
    const std::string file = addDigest(key);
    const auto write = [&](const std::string& name) { return FileUtils::writeFileAtomically(file.data(), file.size(), name, true); };
    return write(path + ".copy") && write(path);
}

}  // namespace

std::string sha1HexOfFile(const std::string& path) { return sha1HexOfString(FileUtils::readFile(path)); }

bool createKeyMaterial(const std::string& path, std::string& password, std::string& salt, std::string& iv) {
    std::string key;
    return makeKeyFile(key, kStoresKeyPosition, password, salt, iv) && storeKey(key, path);
}

bool readOrCreateKeyMaterial(const std::string& path, std::string& password, std::string& salt, std::string& iv) {
    static std::mutex mutex;  // two first writers must not make two keys
    const std::lock_guard<std::mutex> lock(mutex);
    const StoresKey key(path);
    if (!key.file.empty()) {
        if (!key.isSafe) storeKey(key.file, path);
        return parseKeyFile(key.file, kStoresKeyPosition, password, salt, iv);
    }
    if (!key.isReadable || (FileUtils::fileExists(path) && !FileUtils::renameFile(path, path + ".damaged"))) return false;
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
    return parseKeyFile(StoresKey(path).file, kStoresKeyPosition, password, salt, iv);
}

}  // namespace vorlane::crypto
