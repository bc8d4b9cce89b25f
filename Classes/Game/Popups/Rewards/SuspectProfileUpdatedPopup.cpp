/*
 * Builds a popup about the killer or about one suspect, depending on whether a suspect was passed.
 * A row of boxes joins what was known with what was found, and a summary below puts the found
 * facts into words. Both read the same copied lists, but only the row drops nodes that don't
 * belong to the profile, so the caller has to pass found nodes that fit.
 */
#include "Popups/Rewards/SuspectProfileUpdatedPopup.h"

#include <algorithm>

#include "Case/SuspectNode.h"
#include "Popups/Rewards/ProfileBox.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"

namespace vorlane {

SuspectProfileUpdatedPopup* SuspectProfileUpdatedPopup::create(const std::vector<Node*>& known, const std::vector<Node*>& found, SuspectNode* suspect,
                                                               bool isNewSuspect) {
    return autoreleased(new SuspectProfileUpdatedPopup(known, found, suspect, isNewSuspect));
}

// The base gets no node, so setScenePicture(), which reads it, can't be used here. Both lists are
// copied: nodes that the case adds to its own lists later don't appear in this popup.
SuspectProfileUpdatedPopup::SuspectProfileUpdatedPopup(const std::vector<Node*>& known, const std::vector<Node*>& found, SuspectNode* suspect,
                                                       bool isNewSuspect)
    : UnlockPopup(nullptr, kBlue),
      _known(known.begin(), known.end()),
      _found(found.begin(), found.end()),
      _suspect(suspect),
      _isNewSuspect(isNewSuspect) {}

void SuspectProfileUpdatedPopup::buildContent() {
    addHeading(!_suspect ? "VR_NewKillersProfile" : _isNewSuspect ? "NewSuspect" : "VR_NewSuspectsProfile");
    addPicture(_suspect ? "profileupdated_suspect_background" : "profileupdated_killer_background", 20);
    if (_suspect) addCharacter(_suspect->getId());
    // The call adds the row and answers the number of boxes; from the fifth box on, the popup is
    // 960 wide instead of 920.
    setContentWidth(_addBoxes() > 4 ? 960 : 920);
    addDescription(_getSummary(), isRussianLanguage() ? 870 : 900, 0, -18, true, 3);
    addButtons(nullptr, 20, 30, 0);
}

// A suspect's profile takes the nodes that he has as attributes, the killer's takes evidence of
// any sort.
bool SuspectProfileUpdatedPopup::_belongsToProfile(const Node* node) const {
    return _suspect ? _suspect->hasAttribute(node->getId()) : node->getKind() == NodeKind::Evidence;
}

// What is new stands at the end, also when it was known before. Answers how many there are.
int SuspectProfileUpdatedPopup::_addBoxes() {
    constexpr int kGap = 10, kStep = ProfileBox::kSize + kGap, kRoom = 840;
    const auto isNew = [this](const Node* node) { return std::find(_found.begin(), _found.end(), node) != _found.end(); };
    std::vector<Node*> nodes;
    // Leaves out what was found again, so that no node gets two boxes. Known A, B and found B, C
    // give A, B, C, with B and C marked as new.
    std::copy_if(_known.begin(), _known.end(), std::back_inserter(nodes), [&](const Node* node) { return !isNew(node); });
    nodes.insert(nodes.end(), _found.begin(), _found.end());
    nodes.erase(std::remove_if(nodes.begin(), nodes.end(), [this](const Node* node) { return !_belongsToProfile(node); }), nodes.end());

    const int count = static_cast<int>(nodes.size()), width = count * kStep - kGap;
    // The row only ever shrinks. If a box were 150 wide, six would need 6 * 160 - 10 = 950 and be
    // scaled by 840 / 950, about 0.88. Without nodes the width is -10, and the inner maximum keeps
    // the divisor at 1.
    const float scale = std::min(1.0f, static_cast<float>(kRoom) / static_cast<float>(std::max(1, width)));
    auto* row = new ComposedPopupElement;
    row->setSize({static_cast<float>(width) * scale, ProfileBox::kHeight * scale});
    CCNode* boxes = addGroup(row);
    boxes->setScale(scale);
    // Boxes are placed by their middle around 0. With three boxes of 150 the width is 470, so they
    // stand at -160, 0 and 160.
    int x = (ProfileBox::kSize - width) / 2;
    for (Node* node : nodes) {
        ProfileBox* box = ProfileBox::create(node, _suspect, isNew(node));
        box->setPositionX(static_cast<float>(x));
        boxes->addChild(box);
        x += kStep;
    }
    _addElement(row, 20, 0);
    return count;
}

// "The killer wears a red shirt. And is left-handed."; languages that build such sentences otherwise have a text of their own for it.
std::string SuspectProfileUpdatedPopup::_getSummary() const {
    std::vector<std::string> facts;
    for (const Node* node : _found) facts.push_back(TextManager::getText(node->getInfo()));
    const std::string name = TextManager::getText(_suspect ? _suspect->getName() : "AttributeKiller");
    if (TextManager::isNativeText("SuspectDescription") || TextManager::isNativeText("KillerDescription")) {
        // The suspect's name becomes the first argument and moves the facts back by one; the
        // killer's text gets the facts alone.
        if (_suspect) facts.insert(facts.begin(), name);
        return TextManager::getTextWithArgs(_suspect ? "SuspectDescription" : "KillerDescription", facts);
    }
    std::string summary = name;
    for (const std::string& fact : facts) {
        if (fact != facts.front()) summary += " " + TextManager::getText("And");
        // Some texts bring their own leading space, and those get no second one.
        summary += (fact.rfind(' ', 0) == 0 ? "" : " ") + fact;
    }
    return summary;
}

}  // namespace vorlane
