#pragma once

#include <string>
#include <vector>

#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

// One line of a dialog: who speaks, in which mood, and what is shown meanwhile.
class DialogLine : public CCObject {
public:
    static DialogLine* create(CCDictionary* record);

    // One or two characters stand on the speaking side; id -1: nobody.
    const std::vector<int>& getCharacterIds() const { return _characterIds; }
    const std::vector<std::string>& getAnimations() const { return _animations; }  // for each character
    const std::vector<std::string>& getEffects() const { return _effects; }        // for each character; "" for none
    float getNpcSpacing() const { return _npcSpacing; }                            // between the two
    const std::string& getTextKey() const { return _textKey; }
    const std::string& getNameKey() const { return _nameKey; }  // "": the character's own name

    bool hasSplitScreen() const { return _splitScreen; }
    const std::string& getClearSide() const { return _clearSide; }  // "left", "right" or ""
    const std::string& getAnimationResource() const { return _animationResource; }
    bool isAnimationLooping() const { return _animationLooping; }
    int getBgColor() const { return _bgColor; }  // 0xRRGGBB around the animation; negative: none

private:
    explicit DialogLine(CCDictionary* record);
    void _addCharacter(int id, const std::string& mode);

    std::vector<int> _characterIds;
    std::vector<std::string> _animations, _effects;
    float _npcSpacing = 0;
    std::string _textKey, _nameKey, _clearSide, _animationResource;
    bool _splitScreen, _animationLooping;
    int _bgColor;
};

}  // namespace vorlane
