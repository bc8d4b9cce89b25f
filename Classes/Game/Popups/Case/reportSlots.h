#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

class Popup;

constexpr int kReportCount = 3;

// The paper of a report with its writer: a teammate or a friend by his id, or for any other id somebody of the city, by the report's index. "": nobody
// has written it yet.
CCNode* createReportSlot(const std::string& writerId, int index);

// The title, and beside it somebody of the police by his role. He stands on the upper edge of the popup's picture.
void addReportTitle(Popup* popup, const std::string& role, const std::string& textKey, float pictureTop);

}  // namespace vorlane
