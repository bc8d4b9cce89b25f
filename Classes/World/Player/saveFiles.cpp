/*
 * Stores texts under file names so that several of them change together. A write of several files
 * first puts all texts into one common file; from then on they count, and readers look there
 * before they look at the file itself. Then each text replaces its own file, whose earlier bytes
 * stay under the former name, and the common file is removed last. If the program ends in between,
 * finishWriting() carries on from the common file, so it has to run before anything new is
 * written.
 */
#include "Player/saveFiles.h"

#include <filesystem>
#include <optional>

#include "Json/CCJSONConverter.h"
#include "Util/FileUtils.h"
#include "Util/crashLog.h"
#include "Util/utilsData.h"
#include "Util/utilsMath.h"
#include "json/CCJSONParser.h"

namespace vorlane::saveFiles {

namespace {

constexpr char kTogether[] = "saves.json";  // the texts of several files, which count from then on, until each is written

std::string getPath(const std::string& name) { return std::filesystem::path(FileUtils::getLibraryPath()) / name; }
std::string getFormerPath(const std::string& name) { return getPath(getFormerName(name)); }

bool writeOne(const std::string& name, const std::string& text) {
    return FileUtils::writeProtectedFile(text, getPath(name), true, FileUtils::getSaveKeyPath());
}

// Saved games may come from others: none may name a file outside of its folder.
Texts unpack(const std::string& text) {
    Texts texts;
    CCDictionary* packed = fromText(text);
    if (!packed) return texts;
    for (auto* name : packed->allKeys()->as<CCString>()) {
        if (FileUtils::staysInFolder(name->getString())) texts[name->getString()] = utils::getStringForKey(packed, name->getString());
    }
    return texts;
}

std::string readOne(const std::string& name) { return FileUtils::fileExists(getPath(name)) ? FileUtils::readProtectedFile(getPath(name)) : ""; }
Texts readTogether() { return unpack(readOne(kTogether)); }

// What takes the place of that file with the next write or start, if anything.
std::optional<std::string> findWaiting(const std::string& name) {
    // An empty text that waits stands for a removal, which is why the result is an optional: no
    // value means that nothing waits and the file itself counts.
    const Texts together = readTogether();
    const auto waiting = together.find(name);
    return waiting == together.end() ? std::nullopt : std::optional(waiting->second);
}

std::string readText(const std::string& name) {
    const std::optional<std::string> waiting = findWaiting(name);
    return waiting ? *waiting : readOne(name);
}

// A second name for the same bytes, or their copy where the disk has no such names.
void duplicate(const std::string& from, const std::string& to) {
    std::error_code error;
    // A link can't be made over an existing name, so the older one has to go first. The second
    // name keeps the old bytes only if the next write puts a new file under the first name instead
    // of changing the bytes in place.
    std::filesystem::remove(to, error);
    std::filesystem::create_hard_link(from, to, error);
    if (error) std::filesystem::copy_file(from, to, error);
}

// The former version goes first. If only the file itself were gone, replaceLost() would take it
// for lost and bring it back.
bool remove(const std::string& name) { return FileUtils::removeFile(getFormerPath(name)) && FileUtils::removeFile(getPath(name)); }

bool replace(const std::string& name, const std::string& text) {
    if (text.empty()) return remove(name);
    // Without a current file, a former version left from earlier is removed, as it wouldn't be the
    // one before this text.
    if (FileUtils::fileExists(getPath(name))) duplicate(getPath(name), getFormerPath(name));
    else FileUtils::removeFile(getFormerPath(name));
    return writeOne(name, text);
}

}  // namespace

// --- writing

bool write(const Texts& texts) {
    // Texts that still wait would be read in place of newer ones and written over them later, so
    // nothing new starts before they are done.
    if (!finishWriting()) return false;
    // A single file needs no common one, since there is nothing that it must agree with.
    if (texts.size() == 1) return replace(texts.begin()->first, texts.begin()->second);
    // Once the common file is written the texts count, so the answer is true even if spreading
    // them fails now.
    if (writeOne(kTogether, pack(texts))) {
        finishWriting();  // else the next write or start does
        return true;
    }
    // Left behind, it would bring in texts later that the caller was told had failed.
    FileUtils::removeFile(getPath(kTogether));  // it may have got its name all the same
    return false;
}

bool finishWriting() {
    const Texts together = readTogether();
    for (const auto& [name, text] : together) {
        // On a failure the common file stays, and the next run goes through all its texts again.
        if (!replace(name, text)) return false;
    }
    return together.empty() || FileUtils::removeFile(getPath(kTogether));
}

std::string getFormerName(const std::string& name) { return name + ".former"; }

std::string toText(CCDictionary* store) { return CCJSONConverter::sharedConverter()->stringFromDictionary(store); }

// Valid JSON whose top level is something else, such as an array, gives null as well.
CCDictionary* fromText(const std::string& text) { return dynamic_cast<CCDictionary*>(ccParseJSON(text.c_str())); }

std::string pack(const Texts& texts) {
    CCDictionary* packed = CCDictionary::create();
    for (const auto& [name, text] : texts) packed->setObject(CCString::create(text), name);
    return toText(packed);
}

// --- reading

bool exists(const std::string& name) {
    const std::optional<std::string> waiting = findWaiting(name);
    // What waits decides: a file that is to be removed counts as gone even while it is still on
    // the disk.
    return waiting ? !waiting->empty() : FileUtils::fileExists(getPath(name));
}

Texts readPacked(const std::string& name) { return unpack(readText(name)); }

CCDictionary* read(const std::string& name) {
    CCDictionary* store = fromText(readText(name));
    if (!store) crashLog("[Saves] Can't read " + name);
    return store;
}

CCDictionary* readFormer(const std::string& name) {
    CCDictionary* store = fromText(readOne(getFormerName(name)));
    // The damaged file is moved away before the former version gets its name, as duplicate()
    // deletes what it finds there. If the move fails the file stays, but the caller still gets the
    // former content.
    if (store && setAside(name)) duplicate(getFormerPath(name), getPath(name));
    return store;
}

bool replaceLost(const std::string& name) {
    // The rename uses up the former version, so the file has none beside it until the next write.
    return !exists(name) && exists(getFormerName(name)) && FileUtils::renameFile(getFormerPath(name), getPath(name));
}

bool setAside(const std::string& name) {
    // The time in the name keeps files that were set aside at different seconds apart.
    return FileUtils::renameFile(getPath(name), getPath(name) + "." + std::to_string(utils::currentTime()) + ".unreadable");
}

}  // namespace vorlane::saveFiles
