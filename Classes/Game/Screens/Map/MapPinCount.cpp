/*
 * Draws a "count/total" box out of three nodes in the counts layer and remembers them, so that the
 * owner can fade or hide them and remove() can take them away. show() may be called again at any
 * time, as it clears the old box first.
 */
#include "Screens/Map/MapPinCount.h"

#include "Font/Textfield.h"
#include "Screens/Map/MapPin.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

void MapPinCount::show(const MapPinLayers& layers, const std::string& frames, const std::string& icon, const CCPoint& place, int count, int total) {
    constexpr float kScale = 0.85f, kTextScale = kScale * MapPin::kPinScale;
    const auto addNumber = [&](const std::string& text, float size, const ccColor3B& color, const CCPoint& at) {
        // The scale is multiplied, not set, to keep one that addLabel() may have given the text.
        Textfield* number = addLabel(layers.counts, text, TextStyle(size, color), TextStroke::none, at, {31, 9999});
        number->setScale(number->getScale() * kScale);
        number->setAnchorPoint({1, 0.5f});
        return number;
    };
    remove();
    CCSprite* box = addSprite(layers.counts, frames + "_stars_bg", place);
    box->setScale(kScale);
    // The icon is a child of the box and not in _pieces, so it can fade only along with the box.
    box->setCascadeOpacityEnabled(true);
    const bool isShort = count < 10;
    addSprite(box, frames + icon, {isShort ? 24.0f : 20.0f, 24})->setScale(isShort ? 0.5f : 0.4f);
    Textfield* of = addNumber("/" + std::to_string(total), 19, {113, 63, 23}, place + CCPoint(50, -4) * kTextScale);
    // Anchored at its right edge, the count ends where "/total" begins, so the total has to be
    // placed and scaled first.
    Textfield* number =
        addNumber(std::to_string(count), 27, {79, 36, 7}, {of->boundingBox().getMinX(), place.y + (count > 99 ? 1 : -2) * kTextScale});
    _pieces = {box, of, number};
}

void MapPinCount::remove() {
    for (CCNodeRGBA* piece : _pieces) piece->removeFromParent();
    _pieces.clear();
}

}  // namespace vorlane
