#pragma once

#include <vector>

#include "vorlane.h"

namespace vorlane {

class Case;
class NotePadNodeListNode;
class NotePadStarBurnerNode;

// What the notebook offers beside the tasks of a case: once it is solved, better medals, prizes for stars, and another play.
namespace notePadOffers {

NotePadNodeListNode* createMedal(Case* currentCase);                       // null when there is none to win
std::vector<NotePadStarBurnerNode*> createStarBurners(Case* currentCase);  // those that the player can pay, now or after the next stars
NotePadNodeListNode* createReplay(Case* currentCase);                      // null while it isn't offered

bool areStarBurnersOffered(Case* currentCase);
int getStarsToBurn(Case* currentCase);  // less those that the end of the case costs
bool isNothingLeft(Case* currentCase);  // to do or to win

}  // namespace notePadOffers
}  // namespace vorlane
