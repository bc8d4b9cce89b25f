/*
 * Sells the immediate end of a running analysis. The purchase is asynchronous, so the chosen
 * sample travels through the player's game state: buying writes its case and node ids there, and
 * delivery reads them back to find the sample, finishes it and removes the record. The check
 * before delivery uses the same search, so both agree on whether there is a sample to finish.
 */
#include "Case/instantAnalysis.h"

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/SampleNode.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Managers/Social/LocalNotificationManager.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Popup/MessagePopup.h"
#include "Text/TextManager.h"
#include "Util/utilsData.h"

namespace vorlane::instantAnalysis {

namespace {

constexpr char kRecord[] = "paid_analysis";  // of the player: the sample that was asked for, until its purchase is delivered

// The one that was asked for, else another one of its case. Null while that case isn't open.
SampleNode* findSample() {
    const Case* openCase = CurrentCity::getInstance()->getCurrentCase();
    if (!openCase || !openCase->isOpened()) return nullptr;
    CCDictionary* asked = utils::getDictionaryForKey(Player::getInstance()->getGameState(), kRecord);
    SampleNode* found = nullptr;
    for (SampleNode* sample : openCase->getSampleNodes()->as<SampleNode>()) {
        // A sample asked for in another case blocks delivery here, rather than finishing one of
        // the open case instead.
        if (asked && utils::getIntForKey(asked, "case_id") != sample->getCaseId()) return nullptr;
        const bool isAsked = asked && utils::getIntForKey(asked, "node_id") == sample->getId();
        // The first running one is kept as a substitute and gives way to the one asked for. If 401
        // and 402 run and 402 was asked for, 401 is taken first and then replaced.
        if (sample->getState() == NodeState::Analysing && (!found || isAsked)) found = sample;
    }
    return found;
}

}  // namespace

std::string getPrice(SampleNode* sample) { return PurchaseManager::getInstance()->getProduct(sample->getInstantOfferId()).price; }

void buy(SampleNode* sample, PurchaseRequestDelegate* delegate) {
    Player* player = Player::getInstance();
    CCDictionary* asked = CCDictionary::create();
    putInt(asked, "case_id", sample->getCaseId());
    putInt(asked, "node_id", sample->getId());
    player->getGameState()->setObject(asked, kRecord);
    // Saved before the store is asked, so that a delivery after a restart still finds the ids.
    player->saveGameState();
    PurchaseManager::getInstance()->purchase(sample->getInstantOfferId(), delegate);
}

void showBoughtPopup() {
    const std::string title = TextManager::getText("LabPopupReady"), text = TextManager::getText("LabPopupBought");
    MessagePopup::create(title, text, Popup::kBlue, 900, MessagePopup::kOkButton | Popup::kTapOutside)->enqueue(Popup::kLast);
}

bool canDeliver() { return findSample(); }

void deliver() {
    if (SampleNode* sample = findSample()) {
        sample->finishAnalysis(true);
        // The result is there already, so the notification for this sample has lost its reason.
        LocalNotificationManager::cancelLabSample(sample->getCaseId(), sample->getId());
    }
    Player::getInstance()->getGameState()->removeObjectForKey(kRecord);
}

}  // namespace vorlane::instantAnalysis
