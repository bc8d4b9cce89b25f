#pragma once

#include <string>

#include "vorlane.h"

// Texts that are part of the program: shown before the text files are loaded, or without them.
namespace vorlane {

struct BuiltinText {
    // In the order of the languages in builtinTexts.cpp; null where a language has none.
    const char* texts[13];
};

namespace builtin {

extern const BuiltinText loading, updating;
extern const BuiltinText notEnoughStorageTitle, notEnoughStorageMessage, ok;
extern const BuiltinText unreadableGameTitle, unreadableGameMessage, tryAgain, goOnWithout;
extern const BuiltinText formerGameTitle, formerGameMessage;
extern const BuiltinText unsavedGameTitle, unsavedGameMessage;
extern const BuiltinText noBrowserTitle, noBrowserMessage;
extern const BuiltinText gameTitle, homeTitle2, homeTitle3, homeTitle4, homeTitle5;  // Japanese and Korean only
extern const BuiltinText greatNews, newVersionAvailable, updateNow;

}  // namespace builtin

// In the game language, else in English, else "-null-".
std::string getBuiltinText(const BuiltinText& text);

}  // namespace vorlane
