/*
 * Unpacks a 7z archive so that the target changes only after everything in it could be read.
 * extractArchive has Unpacker write into a draft folder beside the target, and moveInto then puts
 * the draft in its place. Where the file system allows, exchange swaps the two in one step, after
 * linking in the old files that the archive lacks. The draft is removed at the end, whatever
 * happened.
 */
#include "Network/extractArchive.h"

#include <archive.h>
#include <archive_entry.h>
#include <fcntl.h>
#include <locale.h>
#include <unistd.h>

#include <cstdint>
#include <cstdio>
#include <fstream>
#include <memory>

#include "Util/FileUtils.h"
#include "cocos2d/base/CCLog.h"
#include "vorlane.h"

namespace vorlane {

namespace {

constexpr std::size_t kBlockSize = 1 << 18;
// Content shrinks to a half or a tenth. What grows beyond this was made to fill the disk.
constexpr int64_t kLargestGrowth = 100, kAlwaysAllowed = 64 << 20;

// The library writes names in the thread's character set, and gives up on those that it lacks.
class Utf8Names {
public:
    // If the locale is missing, newlocale gives null, and uselocale then changes nothing but still
    // returns the current one, so the destructor works either way.
    Utf8Names() : _utf8(newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr)), _before(uselocale(_utf8)) {}
    ~Utf8Names() {
        // Must come before freelocale, as a locale still in use must not be freed.
        uselocale(_before);
        if (_utf8) freelocale(_utf8);
    }
    Utf8Names(const Utf8Names&) = delete;
    Utf8Names& operator=(const Utf8Names&) = delete;

private:
    // The order matters: _utf8 is initialised first, and _before takes what was active until then.
    const locale_t _utf8, _before;
};

// Reads one archive into an empty folder.
class Unpacker {
public:
    Unpacker(const std::string& archivePath, const std::string& folder)
        : _path(archivePath),
          _folder(folder),
          _bytesLeft(kAlwaysAllowed + kLargestGrowth * FileUtils::getFileSize(archivePath)),
          _archive(archive_read_new(), archive_read_free) {}

    bool run() {
        archive_read_support_format_7zip(_archive.get());
        if (archive_read_open_filename(_archive.get(), _path.c_str(), kBlockSize) != ARCHIVE_OK) return _fail(_getError());
        archive_entry* entry = nullptr;
        int result;
        while ((result = archive_read_next_header(_archive.get(), &entry)) == ARCHIVE_OK) {
            if (!_unpack(entry)) return false;
        }
        // Only the proper end counts as success. A mere warning from the library also ends the
        // loop, and fails the archive.
        return result == ARCHIVE_EOF || _fail(_getError());
    }

private:
    bool _unpack(archive_entry* entry) {
        const char* name = archive_entry_pathname(entry);
        // Checked before the name is joined to the folder, since one with ".." could climb out of
        // it.
        if (!name || !FileUtils::staysInFolder(name)) return _fail("a name in it leads elsewhere");
        const std::string path = _folder + name;
        if (archive_entry_filetype(entry) == AE_IFDIR) return _makeFolder(path);
        // Skipped without failing the archive. As no link is ever made, no later entry can be
        // written through one.
        if (archive_entry_filetype(entry) != AE_IFREG) return true;  // links and the like
        // An archive may hold a file without listing its folder first.
        return _makeFolder(FileUtils::getDirectory(path)) && _writeFile(path);
    }

    bool _makeFolder(const std::string& path) {
        return FileUtils::isDirectory(path) || FileUtils::createDirectory(path, true) || _fail("can't make a folder");
    }

    bool _writeFile(const std::string& path) {
        std::ofstream file(path, std::ios::binary);
        const void* block;
        std::size_t size;
        la_int64_t offset;
        int result;
        while ((result = archive_read_data_block(_archive.get(), &block, &size, &offset)) == ARCHIVE_OK) {
            _bytesLeft -= static_cast<int64_t>(size);
            // Counted before writing, so the block that exceeds the budget never reaches the disk.
            if (_bytesLeft < 0) return _fail("it is far larger than it looks");
            file.write(static_cast<const char*>(block), static_cast<std::streamsize>(size));
        }
        if (result != ARCHIVE_EOF) return _fail(_getError());
        // Closing flushes the last bytes, so a full disk may show only here. A file that couldn't
        // be opened is noticed by the same check.
        file.close();
        return file.good() || _fail("can't write a file");
    }

    std::string _getError() const {
        const char* text = archive_error_string(_archive.get());
        return text ? text : "it is damaged";
    }

    bool _fail(const std::string& cause) const {
        CCLog("Unpacking %s failed: %s", _path.c_str(), cause.c_str());
        return false;
    }

    const std::string _path, _folder;
    // One budget for all files together: 64 MiB plus 100 times the size of the archive, so 1 MiB
    // may unpack to 164 MiB.
    int64_t _bytesLeft;
    const std::unique_ptr<archive, decltype(&archive_read_free)> _archive;
};

// The new folder takes what only the old one has, and then its place, at once: no end of the program leaves it half new.
bool exchange(const std::string& from, const std::string& folder) {
    for (const std::string& name : FileUtils::listFiles(folder, true)) {
        const std::string kept = from + "/" + name;
        // The new file wins. With a and b in the old folder and b and c in the new one, the result
        // has a, b and c, with b from the archive.
        if (FileUtils::fileExists(kept)) continue;
        FileUtils::createDirectory(FileUtils::getDirectory(kept), true);
        // A hard link copies no data and leaves the old folder complete until the swap. It needs
        // both folders on one file system, which the draft beside the target provides.
        if (link((folder + "/" + name).c_str(), kept.c_str()) != 0) return false;
    }
    // Swaps the two names atomically; both must exist. Afterwards the old content lies under the
    // name of the draft.
    return renameat2(AT_FDCWD, from.c_str(), AT_FDCWD, folder.c_str(), RENAME_EXCHANGE) == 0;
}

bool moveInto(const std::string& from, const std::string& folder) {
    // There is nothing to keep or to swap with, so a plain rename will do.
    if (!FileUtils::fileExists(folder)) return FileUtils::renameFile(from, folder);
    if (exchange(from, folder)) return true;
    // Some file systems can't: there files move one by one.
    for (const std::string& name : FileUtils::listFiles(from, true)) {
        if (!FileUtils::moveToDirectory(from + "/" + name, folder, name)) return false;
    }
    return true;
}

}  // namespace

int extractArchive(const std::string& archivePath, const std::string& folder) {
    // Without its slash "data/" gives the draft "data.unpacking" next to the folder, not inside
    // it. The folder must not be an empty string, as back() needs a character.
    const std::string target = folder.back() == '/' ? folder.substr(0, folder.size() - 1) : folder;
    const std::string draft = target + ".unpacking";
    // Leftovers would otherwise end up in the target as if they came from this archive.
    FileUtils::removeDirectory(draft);  // of an attempt that was cut short
    const Utf8Names utf8Names;
    // Each step runs only if the one before succeeded, so a broken archive never touches the
    // target.
    const bool isWhole = FileUtils::createDirectory(draft, true) && Unpacker(archivePath, draft + "/").run() && moveInto(draft, target);
    // After a swap this deletes the old content, after a failure the unfinished new one.
    FileUtils::removeDirectory(draft);
    return isWhole ? 0 : 1;
}

}  // namespace vorlane
