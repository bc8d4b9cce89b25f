#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

class Popup;

constexpr int kReportCount = 3;

// A typewriter with the sheet of a report. Who has written it comes out of it after a delay: a teammate or a friend by his id, or for any other id
// somebody of the city, by the report's index. "": nobody has written it yet.
CCNode* createReportSlot(const std::string& writerId, int index);

// Where reports are written: the wall up to the ribbon, a moulding that carries who stands beside it, and a desk with so many drawers on each side.
void addTypingRoom(CCNode* content, const CCSize& popup, float moulding, float desk, int drawers);

// The title, and beside it somebody of the police by his role. He stands on the upper edge of the popup's picture.
void addReportTitle(Popup* popup, const std::string& role, const std::string& textKey, float pictureTop);

}  // namespace vorlane
