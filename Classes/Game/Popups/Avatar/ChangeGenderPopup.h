#pragma once

#include "Effect/VRSpriteEmitter.h"
#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"
#include "cocos2d/base/CCSelector.h"

namespace vorlane {

// Asks whether the avatar shall become a man or a woman, for coins. Who opened it charges them and changes the avatar.
class ChangeGenderPopup : public Popup, public VRSpriteEmitterFactory, public VRSpriteEmitterDelegate {
public:
    static ChangeGenderPopup* create(int currentGender);  // 1 male, 2 female
    ~ChangeGenderPopup() override;

    void setCallback(CCObject* target, CCSelector callback);  // for a yes; not held

    std::string getName() const override { return "ChangeGenderPopup"; }

    CCNode* createParticle(VRSpriteEmitter* emitter) override;
    void onEmitterFinished(VRSpriteEmitter* emitter) override { close(); }

private:
    explicit ChangeGenderPopup(int currentGender);
    void _buildPicture(bool becomesMale);
    void _buildMessage(bool becomesMale);
    void _buildButtons();
    void _onConfirm();
    void _onCancel(CCObject* sender, unsigned event) { close(); }

    LoadedSheet _pictureSheet, _signSheet;
    WeakPtr<CCObject> _target;
    CCSelector _callback;
    RefPtr<VRSpriteEmitter> _coins;
    ControlButton* _confirmButton = nullptr;
};

}  // namespace vorlane
