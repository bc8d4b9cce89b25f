/*
 * Unfolds a ribbon across the window with words on it, keeps both for the reading time, folds them
 * up and then calls onEnded. Opacity and scale run as separate actions on ribbon and words, and
 * only their durations keep them in step. Whoever changes one has to adjust the others and the
 * banner's final delay.
 */
#include "Screens/Stage/introBanner.h"

#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kRibbonHeight = 285;
constexpr float kReadingTime = 1.8f;

void addRibbon(CCNode* banner, const std::string& frame, float width) {
    CCSprite* ribbon = addSprite(banner, frame);
    const CCSize size = ribbon->getContentSize();
    const float x = width / size.width, y = kRibbonHeight / size.height;
    // Starts flat and opens in height only; the width fills the window from the beginning.
    ribbon->setScale(x, 0);
    ribbon->setOpacity(0);
    ribbon->runAction(CCSequence::create(CCFadeTo::create(0.5f, 200), CCDelayTime::create(kReadingTime), CCFadeTo::create(0.3f, 0)));
    // Takes 0.4 + 1.9 + 0.3 = 2.6 seconds, as long as the fades above: 0.5 + 1.8 + 0.3. While it
    // is read, the ribbon slowly grows by 15 percent.
    ribbon->runAction(CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(0.4f, x, y)), CCScaleTo::create(kReadingTime + 0.1f, x, y * 1.15f),
                                         CCEaseSineOut::create(CCScaleTo::create(0.3f, x, 0))));
}

void addWords(CCNode* banner, const std::string& text, float width) {
    Textfield* words = Textfield::create(TextManager::toUpperCase(text), TextStyle(96), TextStroke(4));
    // Without words the ribbon still plays, and onEnded is still called.
    if (!words) return;
    words->fitInto({width * 0.85f, kRibbonHeight}, 1.3f);
    // The scale that fitInto() found is the goal of the animation; growing to 1 instead would undo
    // the fitting.
    const float scale = words->getScale();
    words->setOpacity(0);
    words->setScale(scale / 2);
    words->runAction(
        CCSequence::create(CCDelayTime::create(0.3f), CCFadeIn::create(0.2f), CCDelayTime::create(kReadingTime), CCFadeOut::create(0.3f)));
    words->runAction(CCSequence::create(CCDelayTime::create(0.3f), CCEaseSineOut::create(CCScaleTo::create(0.4f, scale)),
                                        CCScaleTo::create(kReadingTime, scale * 1.05f)));
    banner->addChild(words);
}

}  // namespace

void showIntroBanner(CCNode* layer, const CCPoint& middle, const std::string& ribbonFrame, const std::string& text, std::function<void()> onEnded) {
    const float width = getWindowSize().width;
    CCNode* banner = CCNode::create();
    banner->setPosition(middle);
    addRibbon(banner, ribbonFrame, width);
    addWords(banner, text, width);
    // 2.7 seconds, 0.1 after ribbon and words have faded. onEnded has to hold a function, since
    // calling an empty one throws.
    banner->runAction(CCSequence::create(CCDelayTime::create(kReadingTime + 0.9f),
                                         CCCallFunc::create([onEnded = std::move(onEnded)](CCNode*) { onEnded(); }), CCRemoveSelf::create()));
    layer->addChild(banner);
}

}  // namespace vorlane
