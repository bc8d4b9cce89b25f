#pragma once

#include <string>

// The game language, a locale code like "de_DE" that is fixed at the start, and what text layout asks about its characters.
namespace vorlane {

void initDeviceLanguage();  // that of the system when the game has texts in it, else English
std::string getLanguage();
bool isLanguage(const std::string& code);
bool isCJKLanguage();
bool isKoreanLanguage();
bool isRussianLanguage();
bool isLatinLanguage();  // neither of these

// --- classes of characters, for breaking lines
bool isOpeningBracket(char16_t unit);
bool isClosingPunctuation(char16_t unit);
bool isJapaneseSentenceEnd(char16_t unit);  // in Japanese only
bool isBreakingSpace(char16_t unit);
bool isNoBreakMark(char16_t unit);
bool isHiragana(char16_t unit);
bool isKatakana(char16_t unit);
bool isSmallKana(char16_t unit);

}  // namespace vorlane
