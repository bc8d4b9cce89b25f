/*
 * Shows one suspect as a portrait and settles what can be done with him: talk, repeat, arrest or
 * nothing. The action is chosen once, in the constructor, and kept until endAction clears it;
 * getStarCost and createActionButton go by it and don't look at the suspect's state again. Buttons
 * are made on demand and placed by the caller, and a tap passes through _onAction to the tab
 * together with this box.
 */
#include "Screens/Case/Suspects/SuspectBox.h"

#include "Case/Case.h"
#include "Case/ChargeNode.h"
#include "Case/SuspectNode.h"
#include "Font/Textfield.h"
#include "Screens/Case/Suspects/CaseScreenSuspects.h"
#include "Screens/Case/Suspects/SuspectPortrait.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kPortraitScale = 1.65f;
const CCSize kButtonSize(330, 130);

}  // namespace

SuspectBox* SuspectBox::create(SuspectNode* suspect, CaseScreenSuspects* tab, int index) { return autoreleased(new SuspectBox(suspect, tab, index)); }

// _findAction runs among the initializers and reads _suspect and _tab, so both must be set before
// _action.
SuspectBox::SuspectBox(SuspectNode* suspect, CaseScreenSuspects* tab, int index)
    : _suspect(suspect), _tab(tab), _index(index), _action(_findAction()), _portrait(SuspectPortrait::create(suspect)) {
    _portrait->setScale(kPortraitScale);
    addChild(_portrait);
    if (isArrested()) _portrait->showArrested();
}

// Once the killer is caught, he alone is.
bool SuspectBox::isArrested() const {
    const Case* current = _tab->getCase();
    // In charge mode everybody accused counts, guilty or not. Otherwise it takes both the killer
    // and a charge that is done.
    return _tab->isChargeMode() ? _suspect->isAccused()
                                : current->isKiller(_suspect->getId()) && current->getChargeNode()->getState() == NodeState::Done;
}

float SuspectBox::getPortraitWidth() const { return _portrait->getWidth(); }

float SuspectBox::getPortraitScale() const { return _portrait->getScale(); }

// In world space, because the large portrait that starts from here hangs in another layer.
CCPoint SuspectBox::getPortraitWorldPosition() const { return convertToWorldSpace(_portrait->getPosition()); }

void SuspectBox::fade(bool show, bool immediate) {
    const GLubyte opacity = show ? 255 : 0;
    // A fade still running would overwrite the opacity set here.
    _portrait->stopAllActions();
    if (immediate) _portrait->setOpacity(opacity);
    else _portrait->runAction(CCFadeTo::create(0.2f, opacity));
}

// --- what can be done

SuspectBox::Action SuspectBox::_findAction() const {
    // In charge mode the talks no longer matter: whoever isn't accused yet can be arrested.
    if (_tab->isChargeMode()) return _suspect->isAccused() ? kNone : kArrest;
    switch (_suspect->getTalkState()) {
        case NodeState::Open: return kTalk;
        case NodeState::Done: return kRepeat;
        default: return kNone;
    }
}

void SuspectBox::endAction() {
    _action = kNone;
    _portrait->showArrested();
}

int SuspectBox::getStarCost() const {
    // The price of an arrest belongs to the charge and is the same for all suspects; that of a
    // talk is the suspect's own. A repeat costs nothing.
    if (_action == kArrest) return _tab->getCase()->getChargeNode()->getStarCost();
    return _action == kTalk ? _suspect->getTalkStarCost() : 0;
}

ControlButton* SuspectBox::createActionButton() {
    if (_action == kNone) return nullptr;
    // Indexed by _action, so the order must match the values of kTalk, kRepeat and kArrest. kNone
    // has no text and has returned above.
    constexpr const char* kTexts[] = {"BtnTalk", "BtnRepeat", "BtnCharge"};
    ControlButton* button = ControlButton::createColored(_action == kArrest ? kButtonRed : kButtonGreen, this, &SuspectBox::_onAction);
    button->setPreferredSize(kButtonSize);
    const int cost = getStarCost();
    // An arrest counts as a decision even when it is free.
    if (cost > 0 || _action == kArrest) button->setDecides();
    const std::string price = cost > 0 ? "  " + std::to_string(cost) : "";
    Textfield* label = Textfield::createWithStyle(TextManager::toUpperCase(TextManager::getText(kTexts[_action])) + price, TextStyle(48));
    CCSprite* star = cost > 0 ? createSprite("starcounter_star") : nullptr;
    const float starWidth = star ? 60 : 0;
    if (star) utils::scaleToWidth(star, starWidth, true);
    const float scale = utils::getFitScaleCapped(CCSize(290, 90), label->boundingBox().size.width + starWidth, 48, 1.2f);
    label->setScale(scale);
    // Moves the text left by half the star so that both are centred together. With a label 200
    // wide and a star of 60, the text spans -130 to 70 and the star, centred at 104, spans 74 to
    // 134.
    label->setPositionX(-starWidth / 2);
    if (star) star->setPosition(label->boundingBox().size.width / 2 + 4, 4);
    button->setContent(label, star);
    return button;
}

void SuspectBox::_onAction(CCObject* sender, unsigned event) { _tab->onSuspectAction(this, static_cast<ControlButton*>(sender)); }

}  // namespace vorlane
