/*
 * Runs the decoding game as a chain of timed steps, each started by the end of an action or by a
 * delay. The machine slides in, a light uncovers the message, and _goOn then moves _current to the
 * next part and offers its candidates. A click leads through placing, scanning and judging the
 * answer, and from there to _goOn again or back to the remaining candidates. _current and _chosen
 * carry the state between these steps, and the buttons stay blocked from a click until the next
 * choice is due, so nothing changes them in between.
 */
#include "Screens/Minigames/MGDecode.h"

#include <algorithm>

#include "Screens/Minigames/machineParts.h"
#include "Sound/SoundManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr CCSize kAnswerWindow(1150, 670), kMessageWindow(1220, 270);
constexpr float kAnswerY = -195, kMessageY = 410;
// Below the default order of zero, so the highlight is drawn behind the letters.
constexpr int kHighlightZ = -1;

// How much larger the frames around a part of the message are.
float getFrameGrowth() { return utils::hasOwnInterface() ? 90 : 70; }

// Something that appears, runs to the right, and is gone.
void sweep(CCSprite* sprite, float from, float to, float seconds) {
    // The fade starts from nothing. With both fades the whole run takes 0.4 seconds longer than
    // the given time.
    sprite->setOpacity(0);
    sprite->setPositionX(from);
    // The height is read here, so the sprite has to be at its height before the call.
    CCActionInterval* run = CCEaseSineIn::create(CCMoveTo::create(seconds, {to, sprite->getPositionY()}));
    sprite->runAction(CCSequence::create(CCFadeIn::create(0.2f), run, CCFadeOut::create(0.2f), CCRemoveSelf::create()));
}

// The node should be transparent when it comes in. It lives 0.6 seconds longer than the given time
// and then removes itself.
void flash(CCNode* node, float seconds) {
    node->runAction(CCSequence::create(CCFadeIn::create(0.3f), CCDelayTime::create(seconds), CCFadeOut::create(0.3f), CCRemoveSelf::create()));
}

}  // namespace

MGDecode* MGDecode::create(ClueNode* clue) { return autoreleased(new MGDecode(clue)); }

MGDecode::MGDecode(ClueNode* clue) : MinigameScreen(clue, MinigameKind::Decode) {}

std::vector<std::string> MGDecode::getSoundEffects() {
    std::vector<std::string> sounds = MinigameScreen::getSoundEffects();
    for (const char* name : {"decodestart", "revealclick", "decodeswap", "decodescan"}) sounds.push_back(std::string("minigames/mg_") + name);
    for (const char* name : {"profileswap", "positivefb", "negativefb"}) sounds.push_back(std::string("case/cse_") + name);
    return sounds;
}

// --- building

// All of it waits above the window.
void MGDecode::buildGame() {
    _machine = CCNode::create();
    _machine->setPositionY(getWindowSize().height);
    getBackgroundLayer()->addChild(_machine);
    _buildMachine();
    _buildAnswerWindow();
    _buildMessage();
    // Only now is the number of parts known, because _buildMessage fills _problems.
    setScoreDivisor(static_cast<int>(_problems.size()));
}

void MGDecode::_buildMachine() {
    constexpr float kScale = 2.5f, kMarginAbove = 100;
    if (!utils::hasOwnInterface()) addPart(_machine, "decode_glass", 5)->setPositionY(kAnswerY);
    CCSprite* body = addPart(_machine, "decode_machine", kScale);
    // Puts the upper edge 100 below that of the window. With a window 1536 high and a picture of
    // 400, the middle lies at 768 - 500 - 100 = 168, and the edge at 668.
    body->setPositionY(getWindowSize().height / 2 - body->getContentSize().height * kScale / 2 - kMarginAbove);
}

void MGDecode::_buildAnswerWindow() {
    _answerWindow = addWindow(_machine, kAnswerWindow, kAnswerY);
    // Actions run on this node, and its opacity passes on to the picture inside. Without a picture
    // file it stays empty, but the actions that lead on to _goOn still run.
    _picture = CCNodeRGBA::create();
    _picture->setCascadeOpacityEnabled(true);
    _answerWindow->addChild(_picture);
    const std::string file = findResource(0, ".webp");
    if (CCSprite* picture = file.empty() ? nullptr : CCSprite::create(file)) _picture->addChild(picture);
    if (!utils::hasOwnInterface()) addPart(_answerWindow, "decode_screen_lines", 5);
}

// A part without an answer could never be solved, so it is left out.
void MGDecode::_buildMessage() {
    constexpr std::size_t kManyRunes = 9;
    _messageWindow = addWindow(_machine, kMessageWindow, kMessageY);
    _messageWindow->setVisible(false);

    std::vector<Runes> parts = getClue()->getDecodeProblem();
    // The smaller size wins, so this only ever shortens: four parts with three answers leave
    // three. Later steps rely on it when they index the solution with _current.
    parts.resize(std::min(parts.size(), getClue()->getDecodeSolution().size()));
    std::size_t runes = 0;
    for (const Runes& part : parts) runes += part.size();
    float width = 0;
    for (const Runes& part : parts) {
        // The runes of all parts are counted together, so every part gets the same scale.
        _problems.push_back(MGDecodeProblemSlot::create(part, runes < kManyRunes ? 2.8f : 2));
        width += _problems.back()->getContentSize().width;
        _messageWindow->addChild(_problems.back());
    }
    // Shares the free width among both sides of each part. Parts of 300 and 400 leave 520 of 1220,
    // so the margin is 520 / 2 / 2 = 130. The first then stands at -610 + 280 = -330 and the
    // second at -50 + 330 = 280, which ends exactly at 610. Without parts the margin stays 0 and
    // nothing is divided.
    if (!parts.empty()) _margin = (kMessageWindow.width - width) / 2 / static_cast<float>(parts.size());
    float x = -kMessageWindow.width / 2;
    for (MGDecodeProblemSlot* problem : _problems) {
        const float half = _margin + problem->getContentSize().width / 2;
        problem->setPositionX(x + half);
        x += 2 * half;
    }
}

// --- the beginning

void MGDecode::playStartSound() { SoundManager::getInstance()->playEffect("minigames/mg_decodestart"); }

void MGDecode::onShown() {
    _machine->runAction(
        CCSequence::create(CCEaseSineOut::create(CCMoveTo::create(1, CCPointZero)), CCCallFunc::create(this, &MGDecode::_scanMessage)));
    _picture->setPositionY(-kAnswerWindow.height);
    // The wait and the move add up to one second, so the picture arrives together with the
    // machine.
    _picture->runAction(CCSequence::create(CCDelayTime::create(0.2f), CCEaseSineOut::create(CCMoveTo::create(0.8f, CCPointZero))));
}

// The message appears behind the light.
void MGDecode::_scanMessage() {
    const float edge = kAnswerWindow.width / 2;
    if (!utils::hasOwnInterface()) {
        CCSprite* scanner = addPart(_machine, "decode_scanner", 2);
        scanner->setPositionY(kMessageY);
        sweep(scanner, -kMessageWindow.width / 2, kMessageWindow.width / 2, 2.6f);
    }
    CCSprite* line = addPart(_answerWindow, "decode_scaner_line", 1);
    utils::scaleToHeight(line, kAnswerWindow.height, false);
    sweep(line, -edge, edge, 2.6f);

    CCNode* opening = _messageWindow->getStencil();
    const CCPoint place = opening->getPosition();
    // The stencil starts one width to the left, so that its right edge lies where the light
    // begins. It then waits, runs and eases just as sweep does, which keeps the edge of the
    // visible message at the light. Change the times of both together.
    opening->setPositionX(place.x - kMessageWindow.width);
    opening->runAction(CCSequence::create(CCDelayTime::create(0.2f), CCEaseSineIn::create(CCMoveTo::create(2.6f, place))));
    _messageWindow->setVisible(true);
    // Three seconds are the whole sweep: 0.2 to appear, 2.6 to run and 0.2 to vanish. The picture
    // then dims behind the coming answers.
    _picture->runAction(CCSequence::create(CCDelayTime::create(3), CCFadeTo::create(0.2f, 150), CCCallFunc::create(this, &MGDecode::_goOn)));
}

// The first candidates already stand there, blocked, while the introduction is shown.
void MGDecode::onGameStarted() { _blockCandidates(false); }

// --- a part of the message

void MGDecode::_goOn() {
    // The chosen piece has left the list by now and removes itself. The list doesn't own the
    // others, so it is cleared together with their removal.
    for (MGDecodeAnswerSlot* answer : _answers) answer->removeFromParent();
    _answers.clear();
    // Starts at -1, so the first call reaches part 0. A message without parts ends the game at
    // once, before anything is indexed.
    if (++_current == static_cast<int>(_problems.size())) return endGame();
    for (std::size_t i = 0; i < _problems.size(); ++i) _problems[i]->setLit(static_cast<int>(i) <= _current);
    _moveHighlight();
    _showCandidates();
}

// The first place would be guessed first, so the right one seldom stands there.
std::vector<Runes> MGDecode::_getCandidates() const {
    constexpr float kShareOfFirst = 0.1f;
    const auto part = static_cast<std::size_t>(_current);
    std::vector<Runes> candidates;
    for (const std::vector<Runes>& trap : getClue()->getDecodeTraps()) {
        // A trap holds a wrong piece for each part in turn. One that is too short has none to
        // offer here.
        if (part >= trap.size()) continue;
        // Each piece goes in at a random place among those before it, which mixes the traps.
        candidates.insert(candidates.begin() + utils::randomInt(0, static_cast<int>(candidates.size())), trap[part]);
    }
    // With three traps the right piece comes first about once in ten times, and otherwise takes
    // one of the places 1 to 3, each about 30 percent. Without traps there is only place 0, and no
    // range to draw from.
    const bool isFirst = candidates.empty() || utils::random01() < kShareOfFirst;
    const int place = isFirst ? 0 : utils::randomInt(1, static_cast<int>(candidates.size()));
    candidates.insert(candidates.begin() + place, getClue()->getDecodeSolution()[part]);
    return candidates;
}

void MGDecode::_showCandidates() {
    SoundManager::getInstance()->playEffect("minigames/mg_decodeswap");
    float delay = 0;
    for (const Runes& runes : _getCandidates()) {
        const auto i = static_cast<int>(_answers.size());
        MGDecodeAnswerSlot* answer = MGDecodeAnswerSlot::create(runes, static_cast<char>('A' + i), this, &MGDecode::_onAnswer);
        // Two columns, filled row by row: A and B at height 140, C and D at 140 - 320 = -180. The
        // division is one of integers, so both of a row get the same height.
        answer->setPosition(i % 2 == 0 ? -275 : 275, 140 - 320 * static_cast<float>(i / 2));
        answer->setOpacity(0);
        answer->runAction(CCSequence::create(CCDelayTime::create(delay), CCFadeIn::create(0.4f)));
        _answerWindow->addChild(answer);
        _answers.push_back(answer);
        delay += 0.2f;
    }
    _blockCandidates(true);
    // Four answers start at 0, 0.2, 0.4 and 0.6 seconds. The call comes at 0.8 + 0.2 = 1, just
    // when the last has faded in.
    utils::callAfterDelay(this, &MGDecode::_onCandidatesShown, delay + 0.2f);
}

void MGDecode::_onCandidatesShown() {
    // The first time the game hasn't started, so the introduction comes first and onGameStarted
    // frees the buttons. For later parts they are freed here.
    if (isPlaying()) _blockCandidates(false);
    else showIntroBanner();
}

void MGDecode::_blockCandidates(bool blocked) {
    for (MGDecodeAnswerSlot* answer : _answers) answer->getButton()->setInteractionBlocked(blocked);
}

void MGDecode::_moveHighlight() {
    const MGDecodeProblemSlot* problem = _problems[static_cast<std::size_t>(_current)];
    // Kept before the panel is made, because the pointer is set by the time the move is decided
    // on.
    const bool isNew = !_highlight;
    if (isNew) {
        _highlight = createPanel("decode_problem_slot_cache", CCSizeZero);
        // The first highlight fades in at its place; later it glides there from the part before,
        // while its size changes at once.
        _highlight->setPosition(problem->getPosition());
        _highlight->setOpacity(0);
        _highlight->runAction(CCFadeIn::create(0.3f));
        _messageWindow->addChild(_highlight, kHighlightZ);
    }
    _highlight->setPreferredSize({problem->getContentSize().width + getFrameGrowth(), problem->getContentSize().height + getFrameGrowth()});
    if (!isNew) _highlight->runAction(CCEaseSineOut::create(CCMoveTo::create(0.3f, problem->getPosition())));
}

// --- an answer

void MGDecode::_onAnswer(CCObject* sender, unsigned) {
    // The sender is the button inside a slot, so the slot is found by comparing buttons. A button
    // whose slot has left the list is ignored.
    const auto isPressed = [sender](const MGDecodeAnswerSlot* answer) { return answer->getButton() == sender; };
    const auto chosen = std::find_if(_answers.begin(), _answers.end(), isPressed);
    if (chosen == _answers.end()) return;
    SoundManager::getInstance()->playEffect("minigames/mg_revealclick");
    SoundManager::getInstance()->playEffect("case/cse_profileswap");
    _blockCandidates(true);
    MGDecodeAnswerSlot* answer = *chosen;
    // Takes the piece out for good, so neither the dimming below nor _chooseAgain touches it. The
    // pointer was copied first, as erasing ends the iterator.
    _answers.erase(chosen);
    for (MGDecodeAnswerSlot* other : _answers) other->runAction(CCFadeTo::create(0.3f, 100));

    // A copy, because the slot is gone before the answer is judged.
    _chosen = answer->getRunes();
    // Recorded at the click, so the win doesn't hang on the animations that follow.
    if (_isRight() && _current + 1 == static_cast<int>(_problems.size())) recordWin();
    answer->runAction(CCFadeOut::create(0.1f));
    // The piece is invisible after 0.1 seconds, and the rest of the move is a pause before the
    // answer shows up in the message. The callback comes before the removal.
    answer->runAction(CCSequence::create(CCMoveTo::create(0.3f, {answer->getPositionX(), kAnswerWindow.height / 2}),
                                         CCCallFunc::create(this, &MGDecode::_placeAnswer), CCRemoveSelf::create()));
}

// The pieces have to match in number and order. Valid only while _current points to a part.
bool MGDecode::_isRight() const { return _chosen == getClue()->getDecodeSolution()[static_cast<std::size_t>(_current)]; }

void MGDecode::_placeAnswer() {
    _problems[static_cast<std::size_t>(_current)]->showAnswer(_chosen, CCCallFunc::create(this, &MGDecode::_scanAnswer));
}

void MGDecode::_scanAnswer() {
    SoundManager::getInstance()->playEffect("minigames/mg_decodescan");
    const MGDecodeProblemSlot* problem = _problems[static_cast<std::size_t>(_current)];
    // With its margin, so the light crosses the part's whole share of the window.
    const float half = problem->getContentSize().width / 2 + _margin;
    CCSprite* line = addPart(_messageWindow, "decode_scaner_line", 1);
    utils::scaleToHeight(line, kMessageWindow.height, false);
    sweep(line, problem->getPositionX() - half, problem->getPositionX() + half, 0.5f);
    // The sweep lasts 0.2 + 0.5 + 0.2 = 0.9 seconds, so the verdict falls when the light is gone.
    utils::callAfterDelay(this, &MGDecode::_judgeAnswer, 0.9f);
}

void MGDecode::_judgeAnswer() {
    // Longer than either animation in the slot: 1.2 seconds for a right answer and 1.3 for a wrong
    // one. A shorter time would start the next step while they still run.
    constexpr float kVerdictTime = 1.5f;
    const auto part = static_cast<std::size_t>(_current);
    const bool isRight = _isRight();
    const float edge = _problems[part]->getContentSize().width / 2;
    SoundManager::getInstance()->playEffect(isRight ? "case/cse_positivefb" : "case/cse_negativefb");
    if (isRight) {
        _problems[part]->confirmAnswer();
        _showVerdict("decode_good_answer", "decode_validate", edge + _margin / 2);
        utils::callAfterDelay(this, &MGDecode::_goOn, kVerdictTime);
    } else {
        _problems[part]->refuseAnswer();
        _showVerdict("decode_wrong_answer", "decode_wrong_x", edge + _margin);
        utils::callAfterDelay(this, &MGDecode::_chooseAgain, kVerdictTime);
    }
}

// A frame around the part, and a mark at its upper right corner.
void MGDecode::_showVerdict(const std::string& frame, const std::string& mark, float markX) {
    const MGDecodeProblemSlot* problem = _problems[static_cast<std::size_t>(_current)];
    const CCSize size(problem->getContentSize().width + getFrameGrowth(), kMessageWindow.height);
    CCScale9Sprite* border = addPanel(_messageWindow, frame, size, problem->getPosition(), {54, 54, 4, 4});
    border->setOpacity(0);
    flash(border, 0.6f);
    // A child of the machine, not of the message window, which would clip the half that rises
    // above its edge. Hence the height of the window is added here.
    CCSprite* sign = addPart(_machine, mark, 3);
    sign->setPosition(problem->getPositionX() + markX, kMessageY + kMessageWindow.height / 2);
    sign->setOpacity(0);
    // With its fades this fills the 1.5 seconds of the verdict, while the mark shrinks from 3 to 2
    // with a little overshoot.
    flash(sign, 0.9f);
    sign->runAction(CCEaseBackOut::create(CCScaleTo::create(1.2f, 2), 1.70158f));
}

void MGDecode::_chooseAgain() {
    // Brings back those dimmed in _onAnswer. The right piece is still among them, since only a
    // refused one has left.
    for (MGDecodeAnswerSlot* answer : _answers) answer->runAction(CCFadeTo::create(0.3f, 255));
    _blockCandidates(false);
}

// --- the end

// The whole message sinks into the large window.
void MGDecode::onGameEnded() {
    if (_highlight) _highlight->removeFromParent();
    _highlight = nullptr;
    _picture->runAction(CCFadeTo::create(1.5f, 100));
    // Narrows the message to the width of the answer window: 1220 * 0.943 is about 1150. The
    // answers were already removed by _goOn.
    _messageWindow->runAction(CCEaseSineOut::create(CCScaleTo::create(1.5f, 0.943f)));
    _messageWindow->runAction(CCSequence::create(CCEaseSineOut::create(CCMoveTo::create(1.5f, {0, kAnswerY})), CCDelayTime::create(0.5f),
                                                 CCCallFunc::create(this, &MGDecode::_openEndPopup)));
}

}  // namespace vorlane
