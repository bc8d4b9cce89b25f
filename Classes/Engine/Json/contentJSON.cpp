/*
 * Returns the first copy of a content file that parses, logging each damaged one before it; the
 * parsed values themselves are not passed on.
 */
#include "Json/contentJSON.h"

#include "Util/crashLog.h"
#include "json/CCJSONParser.h"
#include "vorlane.h"

namespace vorlane {

std::string readContentJSON(const std::string& name, std::string (*read)(const std::string& path)) {
    for (const std::string& path : FileUtils::findContentCopies(name)) {
        std::string text = read(path);
        if (ccParseJSON(text)) return text;
        crashLog("[Content] Can't read " + path);
    }
    return "";
}

}  // namespace vorlane
