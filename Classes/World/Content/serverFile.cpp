#include "Content/serverFile.h"

#include "Json/CCJSONConverter.h"
#include "Util/FileUtils.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane {

CCDictionary* readServerFile(const std::string& name) {
    const std::string saved = FileUtils::getLibraryPath() + name, shipped = FileUtils::getBundlePath() + name;
    const bool isSaved = FileUtils::fileExists(saved);
    if (!isSaved && !FileUtils::fileExists(shipped)) return nullptr;
    const std::string text = isSaved ? FileUtils::readProtectedFile(saved) : FileUtils::readContentFile(shipped);
    return CCJSONConverter::sharedConverter()->dictionaryFromString(text);
}

}  // namespace vorlane
