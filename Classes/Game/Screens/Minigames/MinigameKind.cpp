/*
 * Holds the fixed table of what sets the minigames apart and looks entries up, either directly by
 * kind or by searching for the name.
 */
#include "Screens/Minigames/MinigameKind.h"

#include <algorithm>
#include <iterator>

namespace vorlane {

namespace {

using Info = MinigameInfo;

// By the number of the kind.
constexpr Info kInfos[] = {
    {MinigameKind::Cleaner, "cleaner", "MGCleanHeadLine", "MGCleanAction", "CollectResult", true, 1, false, Info::kCityFour},
    {MinigameKind::Microscope, "microscope", "MGMicroscopeHeadLine", "MGMicroscopeAction", "FindTheSameResult", true, 3, false, Info::kNone},
    {MinigameKind::Find, "find", "MGFindHeadLine", "MGFindAction", "FindResult", true, 3, false, Info::kCentred},
    {MinigameKind::Restore, "restore", "MGRestoreHeadLine", "MGRestoreAction", "RestoreResult", false, 1, true, Info::kCentred},
    {MinigameKind::Reveal, "reveal", "MGCollectHeadLine", "MGCollectAction", "CollectResult", true, 3, true, Info::kCorner},
    {MinigameKind::Decode, "decode", "MGDecodeHeadLine", "MGDecodeAction", "DecodeResult", false, 1, true, Info::kCentred},
    {MinigameKind::Scratch, "scratch", "MGScratchHeadLine", "MGScratchAction", "ScratchResult", true, 1, false, Info::kCityFour},
    {MinigameKind::FindTheSame, "findTheSame", "MGFindTheSameHeadLine", "MGFindTheSameAction", "FindTheSameResult", true, 1, true, Info::kCorner},
    {MinigameKind::Decrypt, "decrypt", "MGDecryptHeadLine", "MGDecryptAction", "DecryptResult", true, 1, true, Info::kCityFour},
};

}  // namespace

// Kinds count from 1 and the table from 0, so Cleaner is entry 0 and Decrypt entry 8. The kind
// must be one of the enum's values, and a new row has to stand in the enum's order.
const MinigameInfo& getMinigameInfo(MinigameKind kind) { return kInfos[static_cast<int>(kind) - 1]; }

const MinigameInfo* findMinigameInfo(const std::string& name) {
    // The captured std::string makes this compare the characters, not the pointers; upper and
    // lower case count as different.
    const Info* found = std::find_if(std::begin(kInfos), std::end(kInfos), [&](const Info& info) { return name == info.name; });
    return found == std::end(kInfos) ? nullptr : found;
}

}  // namespace vorlane
