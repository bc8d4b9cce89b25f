#pragma once

#include "cocos2d/base/CCDictionary.h"
#include "vorlane.h"

namespace vorlane {

// Short offers of the shop. There are none here: what the game state says of them is only kept.
class FlashOfferManagerV2 {
public:
    static FlashOfferManagerV2* getInstance() {
        static auto* manager = new FlashOfferManagerV2;
        return manager;
    }

    void loadState(CCDictionary* state) { _state = state; }  // or null
    CCDictionary* getStateDictionary() const { return _state; }
    void resetState() { _state = nullptr; }

private:
    FlashOfferManagerV2() = default;

    RefPtr<CCDictionary> _state;
};

}  // namespace vorlane
