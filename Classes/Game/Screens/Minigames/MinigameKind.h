#pragma once

#include <string>

namespace vorlane {

// The nine games with clues.
enum class MinigameKind { Cleaner = 1, Microscope, Find, Restore, Reveal, Decode, Scratch, FindTheSame, Decrypt };

// What tells them apart outside their own screens.
struct MinigameInfo {
    MinigameKind kind;
    const char* name;  // in the rules, and in the settings of a clue
    // --- text keys
    const char *headline, *banner;
    const char* result;
    bool namesResult;  // the text of the result takes the name of what was found

    // --- how fast the score falls
    float timeDivisor;
    bool dividedByParts;  // by the number of pieces, problems or codes, too

    enum { kNone, kCityFour, kCentred, kCorner } background;  // where the common one lies; kCityFour: centred, and only there
};
const MinigameInfo& getMinigameInfo(MinigameKind kind);
const MinigameInfo* findMinigameInfo(const std::string& name);  // or null

}  // namespace vorlane
