/*
 * Declares the popup that trades points for a pack; it is given the pack, the price and the points
 * by its caller and reports back to the screen alone.
 */
#pragma once

#include "Managers/Stickers/StickerCollection.h"
#include "Popup/Popup.h"
#include "Shader/ShaderNodes.h"
#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNodeRGBA.h"

namespace vorlane {

class StickersPackOpeningScreen;

// The doubles have brought enough points for a pack. It flies onto the desk of the opening screen.
class RecycleStickerPointsPopup : public Popup {
public:
    // The popup takes the numbers as they are and doesn't compare them, so the caller must know
    // that the points suffice.
    static RecycleStickerPointsPopup* create(const StickerPackId& pack, StickersPackOpeningScreen* screen, int pointsPerPack, int points);
    std::string getName() const override { return "RecycleStickerPointsPopup"; }

private:
    RecycleStickerPointsPopup(const StickerPackId& pack, StickersPackOpeningScreen* screen);
    void _build(int pointsPerPack, int points);
    void _buildGround();
    void _buildTrade(int pointsPerPack, int points);
    void _onTrade();
    void _handOver();

    const LoadedSheet _packsSheet{StickerCollection::kPacksSheet};
    const StickerPackId _pack;
    // Weak, because the popup neither owns the screen nor keeps it alive.
    const WeakPtr<StickersPackOpeningScreen> _screen;
    // A child, set while building; it carries the pack through the flash.
    ShaderFlashTint<CCNodeRGBA>* _holder = nullptr;
    ControlButton* _button = nullptr;
};

}  // namespace vorlane
