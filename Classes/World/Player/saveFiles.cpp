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

std::string getPath(const std::string& name) { return FileUtils::getLibraryPath() + name; }
std::string getFormerPath(const std::string& name) { return getPath(name) + ".former"; }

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
    if (exists(name)) duplicate(getPath(name), getFormerPath(name));
    else FileUtils::removeFile(getFormerPath(name));
    return writeOne(name, text);
}

}  // namespace

// --- writing

bool write(const Texts& texts) {
    if (!finishWriting()) return false;
    if (texts.size() == 1) return replace(texts.begin()->first, texts.begin()->second);
    CCDictionary* together = CCDictionary::create();
    for (const auto& [name, text] : texts) together->setObject(CCString::create(text), name);
    return writeOne(kTogether, CCJSONConverter::sharedConverter()->stringFromDictionary(together)) && finishWriting();
}

bool finishWriting() {
    CCDictionary* together = exists(kTogether) ? parse(getPath(kTogether)) : nullptr;
    if (!together) return true;
    for (auto* name : together->allKeys()->as<CCString>()) {
        if (!replace(name->getString(), utils::getStringForKey(together, name->getString()))) return false;
    }
    return FileUtils::removeFile(getPath(kTogether));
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

bool moveTo(const std::string& name, const std::string& folder, const std::string& newName) {
    return FileUtils::moveToDirectory(getPath(name), folder, newName) && FileUtils::removeFile(getFormerPath(name));
}

bool moveFrom(const std::string& path, const std::string& name) {
    return FileUtils::fileExists(path) && parse(path) && FileUtils::removeFile(getFormerPath(name)) &&
           FileUtils::moveToDirectory(path, FileUtils::getLibraryPath(), name);
}

}  // namespace vorlane::saveFiles
