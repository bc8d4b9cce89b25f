#pragma once

#include "cocos2d/textures/CCSpriteFrame.h"
#include "gaf/GAFAsset.h"

namespace cocos2d {

// What an animation file says. Frames count from 1; places are points from the top left corner of the picture's box, y down.
struct GAFAsset::Film {
    struct Key {
        float frame, x, y, scaleX, scaleY, turn, opacity;
    };
    struct Part {
        std::string picture;
        std::vector<Key> keys;  // at least one, in ascending order
        RefPtr<CCSpriteFrame> frame;

        // Between two keys evenly; before the first and after the last the part stands still.
        Key at(float frame) const;
    };
    static Key between(const Key& a, const Key& b, float share);  // at the frame of the first one
    struct Sequence {
        std::string name;
        int first, last;
    };
    struct Label {
        std::string name;
        int frame;
    };

    float rate = 24;  // frames a second
    int frames = 1;
    CCSize size;
    CCPoint origin;  // the point of the box that lies on the node's position
    std::string sheet;
    std::vector<Sequence> sequences;
    std::vector<Label> labels;
    std::vector<Part> parts;  // in drawing order
    Part pose;                // moves the whole picture, by its middle; without keys it stands still

    // False for a text that is no film.
    bool read(const std::string& text);
    // False when a picture is missing, with a log line.
    bool loadPictures(const std::string& folder);
};

}  // namespace cocos2d
