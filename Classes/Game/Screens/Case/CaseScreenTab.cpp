/*
 * Ties a tab to the case that is current when it is made, and passes blocking on to the screen.
 */
#include "Screens/Case/CaseScreenTab.h"

#include "Case/CurrentCity.h"
#include "Screens/Case/CaseScreen.h"

namespace vorlane {

CaseScreenTab::CaseScreenTab(CaseScreen* screen) : _case(CurrentCity::getInstance()->getCurrentCase()), _screen(screen) {}

void CaseScreenTab::setInteractionBlocked(bool blocked) { _screen->setInteractionBlocked(blocked); }

}  // namespace vorlane
