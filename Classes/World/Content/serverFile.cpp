/*
 * Looks for a JSON dictionary in the library folder first and in the bundle second.
 */
#include "Content/serverFile.h"

#include "Util/FileUtils.h"
#include "cocos2d/base/CCDictionary.h"
#include "json/CCJSONParser.h"

namespace vorlane {

namespace {

CCDictionary* parse(const std::string& path, std::string (*read)(const std::string& path)) {
    // The cast turns any other JSON value, such as an array, into null, so a saved copy of the
    // wrong shape also falls back to the bundle.
    return FileUtils::fileExists(path) ? dynamic_cast<CCDictionary*>(ccParseJSON(read(path))) : nullptr;
}

}  // namespace

CCDictionary* readServerFile(const std::string& name) {
    CCDictionary* saved = parse(FileUtils::getLibraryPath() + name, FileUtils::readProtectedFile);
    return saved ? saved : parse(FileUtils::getBundlePath() + name, FileUtils::readContentFile);
}

}  // namespace vorlane
