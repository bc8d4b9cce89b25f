#pragma once

#include <vector>

#include "vorlane.h"

namespace vorlane {

class Case;
class NotePadNodeListNode;

// What the notebook offers beside the tasks of a case.
namespace notePadOffers {

// In the order of the page.
std::vector<NotePadNodeListNode*> create(Case* currentCase);

// Whether they wait for the new tasks to appear first: when the case has just been finished.
bool comeLast(Case* currentCase, bool isFinishedNow);

// Nothing is left to do or to win in the case.
bool isNothingLeft(Case* currentCase);

}  // namespace notePadOffers
}  // namespace vorlane
