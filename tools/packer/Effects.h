#pragma once

#include "Canvas.h"

// What a drawn layer can be given: a blur, other colours, light from one side, an outline, a shadow.
namespace packer {

void blur(Canvas& canvas, double radius);

// Goes on below the shape as it ends there.
void lengthen(Canvas& canvas, double by);

// hue in degrees; saturation and brightness 1 = unchanged.
void shiftColours(Canvas& canvas, double hue, double saturation, double brightness);

// Gives everything one colour but keeps light and shade.
void dye(Canvas& canvas, const Colour& colour);

// Mixes every pixel towards the colour, as far as its alpha says.
void tint(Canvas& canvas, const Colour& colour);

// A soft edge of colour inside the shape, on the side that (dx, dy) points away from: light or shade.
void edge(Canvas& canvas, double dx, double dy, double radius, const Colour& colour);

// A line of even width around the shape, below it.
void outline(Canvas& canvas, double width, const Colour& colour);

// The shape in one colour, moved and blurred, below it.
void shadow(Canvas& canvas, double dx, double dy, double radius, const Colour& colour);

// The shadow that the shape casts on the ground behind it, as seen from the front: `lean` to the right and `height` up for each unit
// that the shape stands above its foot.
void cast(Canvas& canvas, double lean, double height, double radius, const Colour& colour);

}  // namespace packer
