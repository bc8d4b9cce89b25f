/*
 * Lays a bar across the whole window with five places for the evidence of the charge, and marks
 * there what fits a given suspect. create builds the ground first and then the boxes over it.
 * collectEvidence settles which evidence goes to which place; a place left over gets an empty box,
 * which getFilledBoxes leaves out and showComparison therefore never marks.
 */
#include "Screens/Case/Suspects/EvidenceBar.h"

#include <algorithm>

#include "Case/Case.h"
#include "Case/ChargeNode.h"
#include "Case/SuspectNode.h"
#include "Screens/Case/Suspects/FactBox.h"
#include "Util/platform.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kBoxDistance = 250, kTop = 140;

CCSprite* createPart(const std::string& part) { return createSprite("casescreen_suspect_" + part); }

// In the order of the accusation, what is found first.
std::vector<EvidenceNode*> collectEvidence(Case* current) {
    std::vector<EvidenceNode*> evidence;
    const ChargeNode* charge = current->getChargeNode();
    if (!charge) return evidence;
    for (const int id : charge->getEvidence()) {
        // An id without a node is skipped, so the next evidence moves up and no gap remains.
        if (EvidenceNode* node = current->getEvidenceNodeById(id)) evidence.push_back(node);
    }
    // Stable, so both groups keep their order: A locked, B found, C found becomes B, C, A.
    std::stable_partition(evidence.begin(), evidence.end(), [](const EvidenceNode* node) {
        return node->getState() != NodeState::Locked && node->getState() != NodeState::NotEnoughStars;
    });
    return evidence;
}

}  // namespace

EvidenceBar* EvidenceBar::create(Case* current) {
    auto* bar = autoreleased(new EvidenceBar);
    bar->setPosition(0, platform::getSafeAreaInsets().bottom + 300);
    bar->_buildGround();
    bar->_buildBoxes(current);
    return bar;
}

void EvidenceBar::_buildGround() {
    const float width = getWindowSize().width;
    CCSprite *left = createPart("bar_left"), *right = createPart("bar_left"), *centre = createPart("bar_center");
    const float end = left->getContentSize().width;
    left->setPositionX(end / 2);
    right->setFlipX(true);
    right->setPositionX(width - end / 2);
    centre->setPositionX(width / 2);
    // The 2 extra units let the centre reach one unit under each end, so no gap opens between
    // them.
    centre->setScaleX((width - 2 * end + 2) / centre->getContentSize().width);
    for (CCSprite* part : {centre, left, right}) {
        part->setAnchorPoint({0.5f, 1});
        part->setPositionY(kTop);
        addChild(part);
    }
}

void EvidenceBar::_buildBoxes(Case* current) {
    const float width = getWindowSize().width;
    // The shift is 90 up to a width of 2048 and grows beyond it: at 4096 it is 90 + 70 = 160.
    const float shift = 90 + std::max(0.0f, (width / 2048 - 1) * 70);  // makes room for the button at the right
    _middle = width / 2 - shift;
    CCSprite* link = addSprite(this, "casescreen_suspect_evidencelink", {_middle, 8 + EvidenceBox::kSize / 2});
    // 4 * 250 + 220 + 60 = 1280, which is 30 more than the outer boxes on either side.
    link->setScale((4 * kBoxDistance + EvidenceBox::kSize + 60) / link->getContentSize().width, 2);
    const std::vector<EvidenceNode*> evidence = collectEvidence(current);
    for (std::size_t i = 0; i < _boxes.size(); ++i) {
        // Evidence beyond the fifth is not shown.
        _boxes[i] = EvidenceBox::create(i < evidence.size() ? evidence[i] : nullptr);
        // The third box stands at _middle, the first 500 to its left and the last 500 to its
        // right.
        _boxes[i]->setPosition(_middle + kBoxDistance * (static_cast<float>(i) - 2), 8);
        addChild(_boxes[i]);
    }
}

std::vector<EvidenceBox*> EvidenceBar::getFilledBoxes() const {
    std::vector<EvidenceBox*> filled;
    std::copy_if(_boxes.begin(), _boxes.end(), std::back_inserter(filled), [](EvidenceBox* box) { return box->getEvidenceNode() != nullptr; });
    return filled;
}

void EvidenceBar::showComparison(SuspectNode* suspect) {
    for (EvidenceBox* box : getFilledBoxes()) {
        // Cleared in any case, so null leaves the bar without marks.
        box->clearMark();
        if (suspect) box->showComparison(suspect->matchesEvidence(box->getEvidenceNode()), false);
    }
}

void EvidenceBar::setInteractionBlocked(bool blocked) {
    for (EvidenceBox* box : _boxes) box->setButtonBlocked(blocked);
}

}  // namespace vorlane
