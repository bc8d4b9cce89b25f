#pragma once

#include <string>
#include <vector>

#include "Text/Language.h"
#include "vorlane.h"

namespace vorlane {

class TextPlayer;

// Every text of the game by its key, in the game language. Main thread only.
namespace TextManager {

void init();
void setPlayer(TextPlayer* player);             // not held
void setLanguage(const std::string& language);  // loads all texts; until then every key gives ""

// A key that no file has gives the text of "DefaultText", never the key.
std::string getText(const std::string& key);
bool hasText(const std::string& key);  // for those that may be missing; getText complains in the log
std::string getTextWithArgs(const std::string& key, const std::vector<std::string>& arguments);  // "{0}" is the first
std::string getGameName();
bool isNativeText(const std::string& key);  // one with expressions that can be evaluated

// --- texts of a feature
void loadCaseTexts(const std::string& caseName);
void loadStageTexts(const std::string& stageName);
void loadStickerTexts();
void unloadStickerTexts();

// --- what expressions know about the player
void updatePlayerVariables();
void setPlayerRankVariable();
void setPlayerGenderVariable();
void setPlayerNameVariable();
void setPlayerFirstnameVariable();
void setPlayerLastnameVariable();

// --- capitals; both indices -1: the whole text
std::string toUpperCase(const std::string& text, int first = -1, int last = -1);
char16_t toUpperChar(char16_t unit);

// --- markup
// Fills in the player's name and rank, takes the tags out and appends a DialogKey for each marked range. "combined" replaces rank
// and name together, for a player who has no name yet.
std::string replaceUserMarkup(const std::string& text, CCArray* keys, bool combined);
std::vector<int> extractMarkupRanges(std::string& text);  // first and last character of each "{}...{/}", which are taken out
bool hasMarkup(const std::string& text);
int replaceIndent(std::string& text, int count);  // "{i}" becomes so many spaces; the place of the first, or -1

}  // namespace TextManager

}  // namespace vorlane
