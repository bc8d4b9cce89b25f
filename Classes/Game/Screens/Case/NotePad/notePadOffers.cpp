/*
 * Decides what the notebook offers beside the tasks and creates the entries for it. The conditions
 * are worked out afresh from case, player and collection at each call; nothing is stored here. The
 * stars left after paying for the end of the case decide which prizes are listed. The question
 * whether nothing is left uses the same conditions as the replay entry, so the two agree. The case
 * passed in must not be null.
 */
#include "Screens/Case/NotePad/notePadOffers.h"

#include "Case/Case.h"
#include "Case/ChapterNode.h"
#include "Managers/Rewards/starBurners.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Player/Player.h"
#include "Screens/Case/NotePad/NotePadOfferNodes.h"

namespace vorlane::notePadOffers {

namespace {

// Null counts as not open, so a case without such a node needs no check by the caller.
bool isOpen(Node* node) { return node && (node->getState() == NodeState::Open || node->getState() == NodeState::EnoughStars); }
bool isDone(Node* node) { return node && node->getState() == NodeState::Done; }

bool isEliteOffered(Case* currentCase) {
    // Relies on the medal constants rising in value, so that better medals pass too. As this needs
    // a case that isn't elite and the collection needs one that is, the two are not offered
    // together.
    return currentCase->canBeReplayed() && !currentCase->isElite() && Player::getInstance()->getCaseMedal(currentCase->getId()) >= kSilverMedal;
}

// With a silver medal, or a silver ring, after the last task.
bool isMedalOffered(Case* currentCase) {
    const Player* player = Player::getInstance();
    const int medal = player->getCaseMedal(currentCase->getId());
    return currentCase->isInChargeChapter() && currentCase->getCurrentChapterProgress() >= 1 && (medal == kSilverMedal || medal == kSilverRing) &&
           player->getMissingStars(currentCase->getId()) > 0;
}

bool isCollectionOffered(Case* currentCase) {
    return StickerCollection::getInstance()->isUnlocked() && currentCase->canBeReplayed() && currentCase->isElite() && !currentCase->isReplayed() &&
           (currentCase->isEndCaseDone() || currentCase->isEndCityDone());
}

}  // namespace

// An open end keeps its price back: 5 stars with an end that costs 2 leave 3, but all 5 once it is
// done. The result can fall below zero, as 1 - 2 = -1.
int getStarsToBurn(Case* currentCase) {
    Node* end = currentCase->getEndCaseNode() ? currentCase->getEndCaseNode() : currentCase->getEndCityNode();
    return Player::getInstance()->getPotentialStars(currentCase->getId()) - (isOpen(end) ? end->getStarCost() : 0);
}

bool areStarBurnersOffered(Case* currentCase) {
    Node* end = currentCase->getEndCaseNode();
    // The end of a city is enough by itself, whatever the stars; an open end of a case also needs
    // stars to spare.
    if (!end) return isOpen(currentCase->getEndCityNode()) || isDone(currentCase->getEndCityNode());
    return isDone(end) || (isOpen(end) && getStarsToBurn(currentCase) > 0);
}

bool isNothingLeft(Case* currentCase) {
    // A case without an end node of its own counts as over.
    const bool isOver = !currentCase->getEndCaseNode() || currentCase->isEndCaseDone();
    const bool buysPrizes = !starBurners::convert(Player::getInstance()->getPotentialStars(currentCase->getId())).empty();  // one star doesn't
    return isOver && !buysPrizes && !isEliteOffered(currentCase) && !isCollectionOffered(currentCase);
}

NotePadNodeListNode* createMedal(Case* currentCase) { return isMedalOffered(currentCase) ? createNotePadEntry<NotePadGoldMedalNode>() : nullptr; }

std::vector<NotePadStarBurnerNode*> createStarBurners(Case* currentCase) {
    std::vector<NotePadStarBurnerNode*> entries;
    if (!areStarBurnersOffered(currentCase)) return entries;
    for (const RewardItemData& prize : starBurners::getPrizes()) {
        // Each prize is held against the full number, not against what the others would leave:
        // with 3 stars, prizes for 2 and for 3 are both listed.
        if (prize.cost <= getStarsToBurn(currentCase)) entries.push_back(createNotePadEntry<NotePadStarBurnerNode>(prize));
    }
    return entries;
}

NotePadNodeListNode* createReplay(Case* currentCase) {
    // The flag tells the entry which replay it stands for: false for the elite one, true for the
    // collection.
    if (isEliteOffered(currentCase)) return createNotePadEntry<NotePadReplayNode>(false);
    return isCollectionOffered(currentCase) ? createNotePadEntry<NotePadReplayNode>(true) : nullptr;
}

}  // namespace vorlane::notePadOffers
