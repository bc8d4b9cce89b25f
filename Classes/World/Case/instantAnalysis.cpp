#include "Case/instantAnalysis.h"

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/SampleNode.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Managers/Social/LocalNotificationManager.h"
#include "Popup/MessagePopup.h"
#include "Text/TextManager.h"

namespace vorlane::instantAnalysis {

namespace {

int askedFor = -1;  // id of the sample, until its purchase is delivered

SampleNode* findSample() {
    const Case* openCase = CurrentCity::getInstance()->getCurrentCase();
    SampleNode* found = nullptr;
    if (!openCase || !openCase->isOpened()) return nullptr;
    for (SampleNode* sample : openCase->getSampleNodes()->as<SampleNode>()) {
        if (sample->getState() == NodeState::Analysing && (!found || sample->getId() == askedFor)) found = sample;
    }
    return found;
}

}  // namespace

std::string getPrice(SampleNode* sample) { return PurchaseManager::getInstance()->getProduct(sample->getInstantOfferId()).price; }

void buy(SampleNode* sample, PurchaseRequestDelegate* delegate) {
    askedFor = sample->getId();
    PurchaseManager::getInstance()->purchase(sample->getInstantOfferId(), delegate);
}

void showBoughtPopup() {
    const std::string title = TextManager::getText("LabPopupReady"), text = TextManager::getText("LabPopupBought");
    MessagePopup::create(title, text, Popup::kBlue, 900, MessagePopup::kOkButton | Popup::kTapOutside)->enqueue(Popup::kLast);
}

// What was asked for may have ended by itself while the player paid.
bool canDeliver() { return askedFor != -1 || findSample(); }

void deliver() {
    if (SampleNode* sample = findSample()) {
        sample->finishAnalysis(true);
        LocalNotificationManager::cancelLabSample(sample->getCaseId(), sample->getId());
    }
    askedFor = -1;
}

}  // namespace vorlane::instantAnalysis
