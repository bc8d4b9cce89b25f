/*
 * Sets the preferred locale and then has the game choose its language anew, after making sure that
 * eleven languages have a text file.
 */
#pragma once

#include <string>

#include "Text/Language.h"
#include "Util/FileUtils.h"
#include "system/Locale.h"

// The system speaks a language in which the game has texts.
inline void speak(const std::string& language) {
    using namespace vorlane;
    for (const char* code : {"fr_FR", "de_DE", "es_ES", "it_IT", "ja_JP", "ko_KR", "pt_BR", "tr_TR", "id_ID", "zh_TW", "ru_RU"}) {
        const std::string path = FileUtils::getContentUpdatePath() + "languages/text_content_" + code + ".strings";
        // An empty file will do, and texts already there stay.
        if (!FileUtils::fileExists(path)) FileUtils::writeFileAtomically("", 0, path, true);
    }
    os::setPreferredLocale({language, "", ""});
    initDeviceLanguage();
}
