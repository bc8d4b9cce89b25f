#pragma once

#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"
#include "vorlane.h"

namespace vorlane {

class TiltDelegate {
public:
    virtual ~TiltDelegate() = default;
    virtual void onTiltEnded() {}  // removes the overlay
};

// Who taps wildly has to calm down: closes the scene for three seconds, while the partner counts them.
class Tilt : public Layer {
public:
    static Tilt* create();
    Tilt();
    bool init() override;
    void setDelegate(TiltDelegate* delegate) { _delegate = delegate; }  // not held
    std::vector<std::string> getSoundEffects() override;

protected:
    virtual void showCountdown();
    void onCountdownStep();  // each second
    CCSprite* getGrill() const { return _grill; }
    CCSprite* getDigit() const { return _digit; }  // null while none is shown

private:
    void _addPartner();
    void _addBubble();

    const LoadedSheet _sheet{"data/app/ui/ho/calmdown.plist"};
    int _countdown = 3;
    CCSprite *_grill = nullptr, *_digit = nullptr;
    TiltDelegate* _delegate = nullptr;
};

}  // namespace vorlane
