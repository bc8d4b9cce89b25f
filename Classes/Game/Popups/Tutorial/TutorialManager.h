#pragma once

#include <optional>
#include <string>

#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class TutoMessageBox;

// Guides a new player through the first case: somebody speaks, an arrow points at a button, light falls on a spot. It draws above
// everything else, but waits while there is a popup. Which step comes when is up to the screens.
class TutorialManager : public CCObject, public LayerDelegate {
public:
    static TutorialManager* getInstance();

    void setRootNode(Layer* layer);  // from the game scene, which keeps it
    Layer* getLayer() const { return _layer; }
    void update(float dt) override;  // from the game scene

    // --- somebody speaks. Places are points of the window, for the middle of the box; a new message replaces the old one.
    enum Speaker { kHarper = 0, kChief = 1 };
    enum Mood {
        kIronic = 0,
        kGrin,
        kDefault,
        kLaughing,
        kThinking,
        kThinking3,
        kDetermined,
        kDetermined2,
        kSmiling,
        kCheerful,
        kDynamic,
        kIronic3,
        kExcited,
        kHappy,
        kEnthusiastic,
    };
    void showMessage(float x, float y, const std::string& textKey, int speaker, int mood, float width, float height, float speakerOffset = 0);
    void hideMessage();
    bool isMessageRead() const;  // there was time enough; also when there is none
    // The message then waits for the button, and what lies below is deaf. With tapAnywhere it isn't: a tap there counts, and continues, too.
    void showContinueButton(CCObject* target, CCSelector callback, bool tapAnywhere = false);

    // --- an arrow whose tip swings towards the point. The angle tells where it stands: 0 above the point, 90 right of it, 180 below.
    void showArrow(float x, float y, float angle, float distance = 60);
    void hideArrow();
    bool hasArrow() const { return _arrow; }

    // --- an oval of light in a darkened screen, around the point
    void showHighlight(float x, float y, float width, float height);
    void hideHighlight();

    void hideAll();          // the game starts again
    void unloadResources();  // the tutorial is over; the player's record is told, too

    bool layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) override;
    bool mayWheelPassLayer() const override { return !_waits || _tapAnywhere; }

private:
    TutorialManager() = default;
    void _loadSheet();
    void _onContinue();
    void _continue();

    Layer* _layer = nullptr;
    // children of the layer
    TutoMessageBox* _messageBox = nullptr;
    CCNode *_arrow = nullptr, *_highlight = nullptr;

    WeakPtr<CCObject> _target;  // of the continue button
    CCSelector _callback;
    bool _waits = false, _tapAnywhere = false;
    float _messageAge = 0;  // seconds
    std::optional<LoadedSheet> _sheet;
};

// Light breaks out where something new is.
void playAppearance(CCNode* parent, const CCPoint& place, float scale = 1);

}  // namespace vorlane
