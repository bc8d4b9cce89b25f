#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

constexpr int kReportCount = 3;

// The paper of a report with its writer: a teammate or a friend by his id, or for any other id somebody of the city, by the report's index. "": nobody
// has written it yet.
CCNode* createReportSlot(const std::string& writerId, int index);

}  // namespace vorlane
