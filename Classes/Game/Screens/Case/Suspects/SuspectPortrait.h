#pragma once

#include <string>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class SuspectNode;

// A suspect in the line-up, from the top of the head, which is its position, down to beyond the evidence bar. Empty without a film.
class SuspectPortrait : public CCNodeRGBA {
public:
    static void loadAhead(const SuspectNode* suspect);  // begins to, for several that are drawn in this frame
    static SuspectPortrait* create(SuspectNode* suspect);
    void showArrested();     // how he takes the verdict
    float getWidth() const;  // as shown

private:
    explicit SuspectPortrait(SuspectNode* suspect);
    void _build(const std::string& mood);

    SuspectNode* _suspect;
    float _width = 0;
};

}  // namespace vorlane
