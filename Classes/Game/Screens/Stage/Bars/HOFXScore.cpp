/*
 * Sets the score as a row of sprites, written from left to right. The pen holds the x where the
 * next sprite begins, and each one added moves it on. When the row is complete, half of its width
 * is taken off every position.
 */
#include "Screens/Stage/Bars/HOFXScore.h"

#include <algorithm>

#include "Case/CurrentCity.h"
#include "Util/utils.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

// How one character is drawn: its frame, a shift that doesn't move the pen, and how far the next
// glyph reaches over it.
struct Glyph {
    std::string frame;
    CCPoint shift;
    float overlap;  // of the next one
};

Glyph getGlyph(char character) {
    if (character == ',') return {"ho_fx_score_comma", {-4, 0}, 2};
    if (character == '.') return {"ho_fx_score_dot", {-4, 2}, 5};
    return {std::string("ho_fx_score_") + character, {}, 2};
}

std::string getCaseIcon() {
    const CurrentCity* city = CurrentCity::getInstance();
    // Replay is asked first, so a replayed elite case gets the collection icon.
    if (city->isCurrentCaseReplayed()) return "ho_fx_collection_icon";
    return city->isCurrentCaseElite() ? "ho_fx_elite_icon" : "";
}

}  // namespace

HOFXScore* HOFXScore::create(int points) {
    auto* score = autoreleased(new HOFXScore);
    score->_build(utils::formatNumber(std::to_string(points)));
    return score;
}

void HOFXScore::_build(const std::string& digits) {
    constexpr float kBlank = 8, kIconScale = 0.45f;
    setCascadeOpacityEnabled(true);
    _add("ho_fx_score_plus", CCPointZero, 2);
    for (const char character : digits) {
        const Glyph glyph = getGlyph(character);
        if (character == ' ') _pen += kBlank;
        else _add(glyph.frame, glyph.shift, glyph.overlap);
    }
    if (CCSprite* icon = _add(getCaseIcon(), CCPoint(2, 4), 0)) {
        icon->setScale(kIconScale);
        // The pen has moved by the unscaled width, but the icon shrinks towards its left edge. At
        // 40 wide it shows 18: the pen went on by 40 and now goes back by 20, to the icon's right
        // edge, its shift of 2 included.
        _pen += 2 - (1 - kIconScale) * icon->getContentSize().width;
    }
    // Only now is the full width known.
    for (CCNode* glyph : getChildren()->as<CCNode>()) {
        glyph->setPositionX(glyph->getPositionX() - _pen / 2);
        setContentSize(CCSize(_pen, std::max(getContentSize().height, glyph->getContentSize().height)));
    }
}

CCSprite* HOFXScore::_add(const std::string& frame, const CCPoint& shift, float overlap) {
    CCSprite* glyph = frame.empty() ? nullptr : CCSprite::createWithSpriteFrameName(frame);
    if (!glyph) return nullptr;
    glyph->setAnchorPoint(CCPoint(0, 0.5f));
    glyph->setPosition(CCPoint(_pen, 0) + shift);
    addChild(glyph);
    _pen += glyph->getContentSize().width - overlap;
    return glyph;
}

}  // namespace vorlane
