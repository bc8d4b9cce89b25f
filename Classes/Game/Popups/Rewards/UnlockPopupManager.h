#pragma once

#include <functional>
#include <vector>

#include "Managers/Rewards/RewardItemData.h"
#include "Popup/Popup.h"

namespace vorlane {

class Case;
class Node;

// Announces what a step of the case has opened and earned: one popup after another, related things together. Then the case goes on.
class UnlockPopupManager : public PopupDelegate {
public:
    using Continuation = std::function<void()>;

    static UnlockPopupManager* getInstance();

    // Goes on at once when there is nothing to show. Clothes for the other gender aren't granted.
    void showUnlockPopups(const std::vector<int>& nodeIds, const std::vector<RewardItemData>& rewards, Continuation continuation);
    // The first meeting with the police chief: a medal, the player's avatar, his name; what he hasn't chosen yet.
    void showPlayerNamePopups(Continuation continuation);

    void popupDidOpen(Popup* popup) override;  // the last one may tell news
    void popupWillClose(Popup* popup) override;
    void popupDidClose(Popup* popup) override;

private:
    UnlockPopupManager() = default;

    void _enqueue(Popup* popup);
    void _grant(const std::vector<RewardItemData>& rewards);
    void _finishBatch(Continuation continuation);
    void _enqueueNodes(Case* current, const std::vector<int>& ids);
    std::vector<Node*> _enqueueNode(Case* current, const std::vector<Node*>& nodes, Node* node);
    Popup* _createPopup(Case* current, Node* node) const;

    Popup* _last = nullptr;  // of the batch that is being made
    Continuation _continuation;
};

}  // namespace vorlane
