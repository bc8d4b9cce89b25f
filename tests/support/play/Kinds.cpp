/*
 * Tells what a node means to a player, by testing its class with dynamic_cast and asking the
 * game's objects for their present state. Nothing is remembered between calls, so an answer holds
 * only for the moment. Places come in world coordinates, whatever parent the node has.
 */
#include "support/play/Kinds.h"

#include "App/VorlaneGame.h"
#include "Font/Textfield.h"
#include "Popup/Popup.h"
#include "Popup/PopupManager.h"
#include "Screens/Stage/DifferenceScreen.h"
#include "Screens/Stage/HOItem.h"
#include "Screens/Stage/PuzzlePiece.h"
#include "Screens/Stage/PuzzleScreen.h"
#include "Widget/ControlButton.h"
#include "Widget/SimpleTableView.h"
#include "cocos2d/cocos2d.h"
#include "system/Cover.h"
#include "system/Label.h"

using namespace cocos2d;

namespace kinds {

namespace {

// The node must have a parent, since its position is given in the parent's coordinates.
CCPoint getPlace(const CCNode* node) { return node->getParent()->convertToWorldSpace(node->getPosition()); }

}  // namespace

bool isScreen(const CCNode& node) {
    const CCNode* parent = node.getParent();
    // Only a layer directly in the running scene with a z-order of 0 is a screen; the scene itself
    // and layers at other orders are not.
    return parent && parent == CCDirector::sharedDirector()->getRunningScene() && node.getZOrder() == 0 && dynamic_cast<const CCLayer*>(&node);
}

bool isPopup(const CCNode& node) { return dynamic_cast<const os::Cover*>(&node) || dynamic_cast<const vorlane::Popup*>(&node); }

std::string getPopupName(const CCNode& node) {
    const auto* popup = dynamic_cast<const vorlane::Popup*>(&node);
    return popup ? popup->getName() : "";
}

std::string getText(const CCNode& node) {
    if (const auto* text = dynamic_cast<const vorlane::Textfield*>(&node)) return text->getString();
    const auto* label = dynamic_cast<const os::Label*>(&node);
    return label ? label->getString() : "";
}

bool hearsTouches(const CCNode& node) {
    using namespace vorlane;
    const CCNode* curtain = VorlaneGame::getInstance()->getTransitionScreen();
    bool isDeaf = false;
    // Climbs from the node towards the root. The first popup, overlay or curtain on the way
    // decides; a disabled button is only noted until then, and a table further up clears that
    // note.
    for (const CCNode* above = &node; above; above = above->getParent()) {
        const auto* button = dynamic_cast<const ControlButton*>(above);
        isDeaf |= button && !button->isEnabled();
        if (dynamic_cast<const SimpleTableView*>(above)) isDeaf = false;  // it may hear for the buttons of its rows
        const auto* popup = dynamic_cast<const Popup*>(above);
        // A popup in any state but kOpen hears nothing, even if the button in it is enabled.
        if (popup) return !isDeaf && popup->getState() == Popup::kOpen && popup->letsIn(nullptr);
        if (above == CCDirector::sharedDirector()->getOverlay() || above == curtain) return !isDeaf;
    }
    // The node lies in none of these, so a curtain or a top popup would cover it.
    return !isDeaf && !curtain && !PopupManager::getInstance()->getTopPopup();
}

std::vector<CCPoint> getNextFind(CCNode& screen) {
    using namespace vorlane;
    const auto* scene = dynamic_cast<const StageScreen*>(&screen);
    if (!scene || !scene->isPlaying()) return {};
    if (const auto* pair = dynamic_cast<const DifferenceScreen*>(&screen)) {
        if (!pair->getDifferences().empty()) return {getPlace(pair->getDifferences().front().getVisible()->getNode())};
    } else if (const auto* puzzle = dynamic_cast<const PuzzleScreen*>(&screen)) {
        if (puzzle->getPieces().empty()) return {};
        const PuzzlePiece* piece = puzzle->getPieces().front();
        // Two places mean a drag, from where the piece lies to its home, which is in the
        // coordinates of the piece's parent.
        return {getPlace(piece), piece->getParent()->convertToWorldSpace(piece->getHome())};
    } else {
        // Serves the stages that are neither of the two kinds above: the first item not yet found
        // is next, in the order of the list.
        for (const HOItem* item : scene->getItems()->as<HOItem>()) {
            if (!item->isFound()) return {getPlace(item->getNode())};
        }
    }
    // Also reached when a pair of pictures has no differences left.
    return {};
}

bool isInScene(const CCNode& screen, const CCPoint& place) {
    const auto* stage = dynamic_cast<const vorlane::StageScreen*>(&screen);
    // A screen that is no stage has no play area, so no place is inside it.
    return stage && stage->getPlayArea().containsPoint(place);
}

bool isPausedScene(const CCNode& screen) {
    const auto* stage = dynamic_cast<const vorlane::StageScreen*>(&screen);
    return stage && stage->isPaused();
}

}  // namespace kinds
