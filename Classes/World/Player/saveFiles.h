#pragma once

#include <map>
#include <string>

#include "cocos2d/base/CCDictionary.h"
#include "vorlane.h"

// The player's files in the library folder, each the encrypted text of one dictionary. Those that are written together count all or none,
// whatever ends the program meanwhile, and each has its former version beside it.
namespace vorlane::saveFiles {

constexpr char kSettings[] = "user_settings.json", kGameState[] = "game_state.json", kHighScores[] = "best_scores.json";

using Texts = std::map<std::string, std::string>;  // by the name of the file; an empty one removes it

bool write(const Texts& texts);                      // false when nothing has changed
bool finishWriting();                                // what was cut off, or found no room; each write begins with it
std::string getFormerName(const std::string& name);  // of the version before

std::string toText(CCDictionary* store);
CCDictionary* fromText(const std::string& text);  // null when it can't be read

// Several files in one.
std::string pack(const Texts& texts);
Texts readPacked(const std::string& name);  // none when it can't be read

bool exists(const std::string& name);
CCDictionary* read(const std::string& name);        // null when it can't be read
CCDictionary* readFormer(const std::string& name);  // likewise; it takes the place of the damaged one
bool replaceLost(const std::string& name);          // by its former version, which only a file that was removed on purpose lacks

bool setAside(const std::string& name);  // under another name, where nothing is written over it

}  // namespace vorlane::saveFiles
