#pragma once

#include "cocos2d/base/CCDictionary.h"
#include "vorlane.h"

namespace vorlane {

// Short offers. The player keeps their state in the game state.
class FlashOfferManagerV2 {
public:
    static FlashOfferManagerV2* getInstance() {
        static auto* manager = new FlashOfferManagerV2;
        return manager;
    }

    void loadState(CCDictionary* state) { _state = state; }  // or null
    CCDictionary* getStateDictionary() const { return _state; }
    void resetState() { _state = nullptr; }

    // --- after a scene, on the case screen
    bool shouldOfferNow() const { return false; }
    bool isDisplayBeforeNotepad() const { return false; }  // the offer comes before the notebook, else inside it
    void showOffer(bool opensNotePad) {}                   // which follows when the offer has closed

private:
    FlashOfferManagerV2() = default;

    RefPtr<CCDictionary> _state;
};

}  // namespace vorlane
