#pragma once

#include <algorithm>
#include <array>

namespace vorlane {

// The places of a case's graph: nine scenes that earn stars, and the nodes that mark its milestones.
constexpr std::array<int, 9> kStageIds{1011, 1012, 1013, 1021, 1022, 1023, 1031, 1032, 1033};
constexpr int kStartNode = 1, kAccusationNode = 777, kEndCaseNode = 9999;
// With these the first case teaches the game: two searches, in the scenes 1011 and 1012, and what they lead to.
constexpr int kFirstInvestigation = 1001, kSecondInvestigation = 1002;
constexpr int kFirstStage = 1011, kTutorialStage = 1012, kTutorialClue = 302, kTutorialSample = 401, kTutorialEnd = 999;

inline bool isStageId(int nodeId) { return std::find(kStageIds.begin(), kStageIds.end(), nodeId) != kStageIds.end(); }

// The others are named in the story, but not suspected.
inline bool isSuspectOnWall(int nodeId) { return (nodeId >= 601 && nodeId <= 605) || (nodeId >= 6001 && nodeId <= 6099); }

}  // namespace vorlane
