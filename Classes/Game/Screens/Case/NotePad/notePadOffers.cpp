#include "Screens/Case/NotePad/notePadOffers.h"

#include "Case/Case.h"
#include "Case/ChapterNode.h"
#include "Player/Player.h"

namespace vorlane::notePadOffers {

std::vector<NotePadNodeListNode*> create(Case*) { return {}; }
bool comeLast(Case*, bool) { return false; }

bool isNothingLeft(Case* currentCase) {
    const bool isOver = !currentCase->getEndCaseNode() || currentCase->isEndCaseDone();
    return isOver && Player::getInstance()->getPotentialStars(currentCase->getId()) == 0;
}

}  // namespace vorlane::notePadOffers
