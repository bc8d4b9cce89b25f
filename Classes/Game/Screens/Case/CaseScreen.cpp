#include "Screens/Case/CaseScreen.h"

#include "Case/CurrentCity.h"
#include "Popup/PopupManager.h"
#include "Screens/Case/CaseScreenLocations.h"
#include "Screens/Case/Examine/CaseScreenForensic.h"
#include "Screens/Case/Lab/CaseScreenLab.h"
#include "Screens/Case/Suspects/CaseScreenSuspects.h"

namespace vorlane {

CaseScreen* CaseScreen::create(int initialTab, bool skipSave) {
    auto* screen = new CaseScreen(initialTab, skipSave);
    screen->autorelease();
    return screen;
}

CaseScreen::CaseScreen(int initialTab, bool skipSave)
    : Layer("CaseScreen"), _case(CurrentCity::getInstance()->getCurrentCase()), _initialIndex(initialTab) {}

CaseScreen::~CaseScreen() = default;

void CaseScreen::preloadSounds() {
    Layer::preloadSounds();
    _tabs = {CaseScreenLocations::create(this), CaseScreenForensic::create(this), CaseScreenLab::create(this), CaseScreenSuspects::create(this)};
    for (CaseScreenTab* tab : _tabs) {
        tab->build();
        tab->setVisible(false);
        addChild(tab);
    }
    showTab(_initialIndex, true);
}

void CaseScreen::unloadSounds() { Layer::unloadSounds(); }

std::vector<std::string> CaseScreen::getSoundEffects() { return {"common/ui_popup"}; }

// --- tabs

void CaseScreen::showTab(int index, bool instant) {
    if (index == _currentIndex) return;
    if (_currentIndex >= 0) {
        _tabs[static_cast<std::size_t>(_currentIndex)]->onHide();
        _tabs[static_cast<std::size_t>(_currentIndex)]->setVisible(false);
    }
    _currentIndex = index;
    _tabs[static_cast<std::size_t>(index)]->onShow();
    _tabs[static_cast<std::size_t>(index)]->setVisible(true);
}

void CaseScreen::showSuspectsTab(int suspectId) { showTab(kSuspects, false); }

void CaseScreen::setHighlightedIds(const std::vector<int>* stageIds) {}

void CaseScreen::refreshLocations(bool updated) {}

void CaseScreen::update(float dt) {}

// --- notebook

void CaseScreen::openNotePad(float delay) {}

void CaseScreen::closeNotePad() {}

void CaseScreen::setNotePadInteractionBlocked(bool blocked) {}

// --- interaction

void CaseScreen::setInteractionBlocked(bool blocked) { _interactionBlocked = blocked; }

void CaseScreen::closeAllPopups() { PopupManager::getInstance()->closeAll(); }

void CaseScreen::showBackToMapPopup() {}

bool CaseScreen::layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) { return true; }

void CaseScreen::layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) {}

void CaseScreen::layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) {}

void CaseScreen::popupWillOpen(Popup* popup) {}

void CaseScreen::popupDidClose(Popup* popup) {}

// --- leaving

void CaseScreen::goBackToMap(bool finished) {}

void CaseScreen::replayCase() {}

void CaseScreen::buyExclusiveCase() {}

void CaseScreen::onPurchaseResult(bool success) {}

}  // namespace vorlane
