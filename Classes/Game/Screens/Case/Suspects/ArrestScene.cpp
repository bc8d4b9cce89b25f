/*
 * Plays an arrest as a chain of actions: one card after another flies from the evidence bar to the
 * fact it concerns and is compared with the suspect, then a stamp gives the verdict. Each step
 * starts the next from a callback, with _next as the only counter, and the finished callback comes
 * last. Bar, profile and portrait belong to the surrounding screen and have to outlive the scene's
 * actions.
 */
#include "Screens/Case/Suspects/ArrestScene.h"

#include "Case/SuspectNode.h"
#include "Font/Textfield.h"
#include "Screens/Case/Suspects/EvidenceBar.h"
#include "Screens/Case/Suspects/FactBox.h"
#include "Screens/Case/Suspects/SuspectInfoPanel.h"
#include "Screens/Case/Suspects/SuspectPortrait.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"
#include "gaf/GAFAsset.h"

namespace vorlane {

namespace {

// One piece of evidence takes 0.3 + 0.5 seconds to its comparison and 0.75 more to the next, so
// three need 4.65 before the verdict.
constexpr float kLiftTime = 0.3f, kFlightTime = 0.5f, kNextAfter = 0.75f;
constexpr int kStampZ = 200;

// Worked out from the window at each call and rounded down to a whole x: a width of 1705 gives
// 1292.
CCPoint getVerdictPlace() { return {std::floor(getWindowSize().width / 2 + 440), 645}; }

// Wraps a function without arguments as an action and drops the node that cocos2d passes.
CCCallFunc* call(std::function<void()> what) {
    return CCCallFunc::create([what = std::move(what)](CCNode*) { what(); });
}

}  // namespace

ArrestScene* ArrestScene::create(SuspectNode* suspect, bool isKiller, SuspectPortrait* portrait, EvidenceBar* evidence, SuspectInfoPanel* profile,
                                 std::function<void()> finished) {
    return autoreleased(new ArrestScene(suspect, isKiller, portrait, evidence, profile, std::move(finished)));
}

ArrestScene::ArrestScene(SuspectNode* suspect, bool isKiller, SuspectPortrait* portrait, EvidenceBar* evidence, SuspectInfoPanel* profile,
                         std::function<void()> finished)
    : _suspect(suspect),
      _isKiller(isKiller),
      _portrait(portrait),
      _bar(evidence),
      _profile(profile),
      _finished(std::move(finished)),
      _boxes(evidence->getFilledBoxes()) {}

void ArrestScene::start() { _presentNext(); }

// --- the evidence

void ArrestScene::_presentNext() {
    // Without any filled box the verdict comes at once.
    if (_next == _boxes.size()) return _showVerdict();
    _present(_boxes[_next++]);
}

void ArrestScene::_present(EvidenceBox* box) {
    CCNode* card = box->createCard();
    // The box's position counts within the bar, so the bar's own is added to let the card start
    // right above its box.
    card->setPosition(_bar->getPosition() + box->getPosition());
    addChild(card);
    SoundManager::getInstance()->playEffect("case/cse_movefb");
    // Strictly one after the other: _compare() reads the card's position, which is right only
    // after the flight.
    card->runAction(CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(kLiftTime, 1.4f)),
                                       CCEaseExponentialIn::create(CCMoveTo::create(kFlightTime, _getPlaceOf(box->getEvidenceNode()))),
                                       call([this, box, card] { _compare(box, card); })));
}

// Beside the ruler, on the profile, or on the suspect.
CCPoint ArrestScene::_getPlaceOf(const EvidenceNode* evidence) const {
    const CCSize window = getWindowSize();
    // Height is shown by the ruler, not in the profile. Other evidence goes to its fact there or,
    // if none is found, to a fixed place on the right.
    if (evidence->getRelatedTo() == "height") return {window.width / 2 + 55, window.height / 2 + 300};
    return _profile->findFact(evidence).value_or(CCPoint(window.width / 2 + 440, 800));
}

void ArrestScene::_compare(EvidenceBox* box, CCNode* card) {
    const bool match = _suspect->matchesEvidence(box->getEvidenceNode());
    box->showComparison(match, true);
    _showMatch(match, card->getPosition());
    card->runAction(CCSequence::create(CCFadeOut::create(0.4f), CCRemoveSelf::create()));
    // Runs on the scene, because the card removes itself after 0.4 seconds and its actions would
    // end with it.
    runAction(CCSequence::create(CCDelayTime::create(kNextAfter), CCCallFunc::create(this, &ArrestScene::_presentNext)));
}

void ArrestScene::_showMatch(bool match, const CCPoint& place) {
    GAFAsset* burst = match ? GAFAsset::create("data/app/ui/case_screen/suspect_wall_hint_effect.gaf") : nullptr;
    // A missing film costs just the burst; the word appears in either case.
    if (burst) {
        GAFAnimatedObject* film = burst->createObjectAndRun(false);
        film->setPosition(place + CCPoint(-200, 200));
        addChild(film);
    }
    const TextStroke outline(4, match ? ccColor3B{53, 80, 0} : ccColor3B{80, 0, 4});
    const std::string word = TextManager::toUpperCase(TextManager::getText(match ? "MsgMatch" : "MsgNoMatch"));
    Textfield* text = Textfield::createWithGradient(word, TextStyle(68), outline, match ? 5 : 6);
    text->setScale(1.5f);
    text->setPosition(place);
    addChild(text, 1);
    text->runAction(CCEaseSineOut::create(CCMoveBy::create(1.5f, {0, 80})));
    // Rising and fading end together after 1.5 seconds. By then the next card is already on its
    // way, hence the word at 1, above the cards.
    text->runAction(CCSequence::create(CCDelayTime::create(1.1f), CCFadeOut::create(0.4f), CCRemoveSelf::create()));
}

// --- the verdict

CCNodeRGBA* ArrestScene::createVerdict(bool isKiller) {
    CCNodeRGBA* stamp = CCNodeRGBA::create();
    stamp->setCascadeOpacityEnabled(true);
    const TextStroke outline(2, isKiller ? ccColor3B{80, 2, 8} : ccColor3B{60, 64, 70});
    Textfield* text =
        Textfield::createWithGradient(TextManager::getText(isKiller ? "chargeSuccess" : "chargeFailure"), TextStyle(64), outline, isKiller ? 15 : 14);
    text->setScale(2.2f);
    // Taken after scaling, so the panel fits the text as it is seen: 300 by 60 gives 420 by 140.
    // The panel is added first and so lies behind the text.
    const CCSize size = text->boundingBox().size;
    addPanel(stamp, isKiller ? "casescreen_suspect_result_bg_guilty" : "casescreen_suspect_result_bg_innocent",
             CCSize(std::floor(size.width + 120), std::floor(size.height + 80)), CCPointZero, {48, 48, 16, 16});
    stamp->addChild(text);
    stamp->setPosition(getVerdictPlace());
    stamp->setZOrder(kStampZ);
    return stamp;
}

// The killer's stamp falls hard and shakes, the other one sinks.
void ArrestScene::_showVerdict() {
    SoundManager::getInstance()->fadeMusicToKeep(1000, 0);
    SoundManager::getInstance()->playEffect(_isKiller ? "case/cse_guilty" : "case/cse_innocent");
    CCNodeRGBA* stamp = createVerdict(_isKiller);
    stamp->setScale(1.8f);
    stamp->setOpacity(0);
    addChild(stamp);
    stamp->runAction(CCFadeIn::create(0.4f));
    // The portrait changes as the killer's stamp lands, after 0.3 + 0.4 seconds, or once the other
    // stamp has faded in.
    runAction(CCSequence::create(CCDelayTime::create(_isKiller ? 0.7f : 0.4f), call([this] { _portrait->showArrested(); })));
    // Goes to the end of one of the two sequences below, so _finished() is called once.
    CCCallFunc* end = call([this] { _finished(); });
    if (!_isKiller) {
        stamp->runAction(CCSequence::create(CCEaseExponentialOut::create(CCScaleTo::create(1.6f, 1)), end));
        return;
    }
    // Moves to absolute places around the verdict's, (8, -2) and (-8, 2) from it, so that
    // repeating the shake doesn't let the stamp wander.
    const auto shake = [](float way) { return CCEaseSineInOut::create(CCMoveTo::create(0.04f, getVerdictPlace() + CCPoint(way, -way / 4))); };
    stamp->runAction(CCSequence::create(CCDelayTime::create(0.3f), CCEaseExponentialIn::create(CCScaleTo::create(0.4f, 1)),
                                        CCRepeat::create(CCSequence::create(shake(8), shake(-8)), 4), CCDelayTime::create(1.3f), end));
}

}  // namespace vorlane
