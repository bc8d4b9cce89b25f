#include "Player/saveFiles.h"

#include <filesystem>

#include "Json/CCJSONConverter.h"
#include "Util/FileUtils.h"
#include "Util/crashLog.h"
#include "Util/utilsData.h"
#include "Util/utilsMath.h"
#include "json/CCJSONParser.h"

namespace vorlane::saveFiles {

namespace {

constexpr char kTogether[] = "saves.json";  // the texts of several files, until each of them is written

std::string getPath(const std::string& name) { return std::filesystem::path(FileUtils::getLibraryPath()) / name; }
std::string getFormerPath(const std::string& name) { return getPath(getFormerName(name)); }

bool writeOne(const std::string& name, const std::string& text) {
    return FileUtils::writeProtectedFile(text, getPath(name), true, FileUtils::getSaveKeyPath());
}

CCDictionary* parse(const std::string& path) {
    return dynamic_cast<CCDictionary*>(ccParseJSON(FileUtils::readProtectedFile(path).c_str()));
}

// A second name for the same bytes, or their copy where the disk has no such names.
void duplicate(const std::string& from, const std::string& to) {
    std::error_code error;
    std::filesystem::remove(to, error);
    std::filesystem::create_hard_link(from, to, error);
    if (error) std::filesystem::copy_file(from, to, error);
}

bool replace(const std::string& name, const std::string& text) {
    if (text.empty()) return remove(name);
    if (exists(name)) duplicate(getPath(name), getFormerPath(name));
    else FileUtils::removeFile(getFormerPath(name));
    return writeOne(name, text);
}

}  // namespace

// --- writing

bool write(const Texts& texts) {
    if (!finishWriting()) return false;
    if (texts.size() == 1) return replace(texts.begin()->first, texts.begin()->second);
    return writeOne(kTogether, pack(texts)) && finishWriting();
}

bool finishWriting() {
    const Texts together = readPacked(kTogether);
    for (const auto& [name, text] : together) {
        if (!replace(name, text)) return false;
    }
    return together.empty() || FileUtils::removeFile(getPath(kTogether));
}

std::string getFormerName(const std::string& name) { return name + ".former"; }

std::string toText(CCDictionary* store) { return CCJSONConverter::sharedConverter()->stringFromDictionary(store); }

std::string pack(const Texts& texts) {
    CCDictionary* packed = CCDictionary::create();
    for (const auto& [name, text] : texts) packed->setObject(CCString::create(text), name);
    return toText(packed);
}

Texts readPacked(const std::string& name) {
    Texts texts;
    CCDictionary* packed = exists(name) ? parse(getPath(name)) : nullptr;
    if (!packed) return texts;
    for (auto* each : packed->allKeys()->as<CCString>()) texts[each->getString()] = utils::getStringForKey(packed, each->getString());
    return texts;
}

// --- reading

bool exists(const std::string& name) { return FileUtils::fileExists(getPath(name)); }

CCDictionary* read(const std::string& name) {
    CCDictionary* store = parse(getPath(name));
    if (!store) crashLog("[Saves] Can't read " + name);
    return store;
}

CCDictionary* readFormer(const std::string& name) {
    CCDictionary* store = FileUtils::fileExists(getFormerPath(name)) ? parse(getFormerPath(name)) : nullptr;
    if (store && setAside(name)) duplicate(getFormerPath(name), getPath(name));
    return store;
}

// --- moving away

bool remove(const std::string& name) { return FileUtils::removeFile(getFormerPath(name)) && FileUtils::removeFile(getPath(name)); }

bool setAside(const std::string& name) {
    return FileUtils::renameFile(getPath(name), getPath(name) + "." + std::to_string(utils::currentTime()) + ".unreadable");
}

}  // namespace vorlane::saveFiles
