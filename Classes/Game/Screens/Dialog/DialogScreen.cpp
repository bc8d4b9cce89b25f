/*
 * Plays a dialog line by line. build() makes the backdrop, the two sides, the text panel and the
 * layer that catches taps, then starts the lines or waits behind an intertitle. Taps arrive in
 * layerTouchEnded(), which closes the intertitle, completes the words or moves on by _goOn().
 * _showLine() shows film, people, backdrop and words in that order, because the people settle
 * _speakerIsLeft and the later steps read it. Skipping sets a flag that update() carries to
 * finish(), where the delegate is told.
 */
#include "Screens/Dialog/DialogScreen.h"

#include <algorithm>

#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/DialogLine.h"
#include "Case/DialogNode.h"
#include "Case/Npc.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Screens/Dialog/DialogBackdrop.h"
#include "Screens/Dialog/DialogHighlight.h"
#include "Screens/Dialog/DialogIntertitle.h"
#include "Screens/Dialog/DialogSide.h"
#include "Screens/Dialog/DialogTextPanel.h"
#include "Sound/SoundManager.h"
#include "Text/DialogKey.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

constexpr int kFirstDialog = 80101;
constexpr int kNobody = -1;
enum { kBackdropZ = 0, kListenerZ = 3, kSpeakerZ, kAnimationZ, kPanelZ, kCardZ, kIntertitleZ, kTapZ, kMarkZ, kBubbleZ };

}  // namespace

DialogScreen* DialogScreen::create(DialogNode* node, bool onlyLastLine) { return autoreleased(new DialogScreen(node, onlyLastLine)); }

// With onlyLastLine the index starts at the last line, 2 of three. An empty dialog starts at 0,
// since size() - 1 would wrap round to a huge number.
DialogScreen::DialogScreen(DialogNode* node, bool onlyLastLine)
    : Layer("DialogScreen"),
      _node(node),
      _index(onlyLastLine && !node->getLines().empty() ? node->getLines().size() - 1 : 0),
      _speakerIsLeft(node->isStartLeft()) {
    if (_isFirstOfTutorial()) _tutorialSheet.emplace("data/app/ui/tutorial/tutorial.plist");
    DialogBackdrop::loadPictures(*node);
}

// Cuts the catcher's way back to this screen, so that no late touch reaches a destroyed delegate.
// There is no catcher if build() never ran.
DialogScreen::~DialogScreen() {
    if (_tapCatcher) _tapCatcher->setDelegate(nullptr);
}

bool DialogScreen::_isFirstOfTutorial() const { return _node->getId() == kFirstDialog && Player::getInstance()->isInTutorial(); }

// --- building

std::vector<std::string> DialogScreen::getSoundEffects() {
    std::vector<std::string> sounds = {"dialog/cse_dialog2", "dialog/cse_dialog1", "dialog/cse_elements"};
    for (const RefPtr<DialogLine>& line : _node->getLines()) {
        for (const std::string& effect : line->getEffects()) {
            const std::string sound = SoundManager::getMoodSound(effect);
            if (!sound.empty()) sounds.push_back(sound);
        }
    }
    return sounds;
}

void DialogScreen::build() {
    VorlaneGame::getInstance()->refreshTopBar(false);
    SoundManager::getInstance()->playMainMusic(true);
    _backdrop = DialogBackdrop::create(*_node);
    addChild(_backdrop, kBackdropZ);
    _buildPeople();
    _panel = DialogTextPanel::create(_isFirstOfTutorial() ? "VR_TutoTapToContinue" : "NextCursorText");
    addChild(_panel, kPanelZ);
    _buildReplayMark();
    _buildTapCatcher();
    if (_isFirstOfTutorial()) _buildTutorialBubble();
    // Without an intertitle the lines start now. Otherwise the first tap calls _begin(), and until
    // then there are no characters, words or skip button.
    if (!_node->getIntertitle()) return _begin();
    _intertitle = DialogIntertitle::create(_node->getIntertitle());
    addChild(_intertitle, kIntertitleZ);
}

void DialogScreen::_buildPeople() {
    _left = DialogSide::create(true, _node->getStyle());
    _right = DialogSide::create(false, _node->getStyle());
    addChild(_left, kSpeakerZ);
    addChild(_right, kSpeakerZ);
}

void DialogScreen::_buildReplayMark() {
    const CurrentCity* city = CurrentCity::getInstance();
    const bool isReplayed = city->isCurrentCaseReplayed();
    if (!isReplayed && !city->isCurrentCaseElite()) return;
    CCSprite* mark = addSprite(this, isReplayed ? "dialog_collection_icon" : "dialog_elite_icon", {100, getWindowSize().height - 100}, kMarkZ);
    mark->setScale(isReplayed ? 0.9f : 1);
}

void DialogScreen::_buildSkipButton() {
    if (_isFirstOfTutorial()) return;
    _skipButton = ControlButton::createColored(kButtonLight, this, &DialogScreen::_onSkip);
    _skipButton->setPreferredSize(CCSize(280, 84));
    Textfield* label = Textfield::createWithStyle(TextManager::getText("BtnSkip"), TextStyle(64, {61, 92, 132}));
    label->fitInto(CCSize(isRussianLanguage() ? 250 : 270, 80), 0.7f);
    _skipButton->setContent(label);
    label->setStroke(TextStroke(3, {242, 242, 242}, {}, 220));  // dark letters take a light outline, not the button's
    // Lower values are asked first in cocos2d, so the button's place under the tap catcher doesn't
    // decide which of them gets the touch.
    _skipButton->setTouchPriority(-10);
    _skipButton->setAnchorPoint(CCPointZero);
    // At least 55 from the edge: an inset of 20 gives 43 and is raised to 55, one of 44 gives 67.
    _skipButton->setPosition(std::max(platform::getSafeAreaInsets().left + 23, 55.0f), 40);
    addChild(_skipButton, kPanelZ);
}

void DialogScreen::_buildTapCatcher() {
    _tapCatcher = SimpleLayer::create("NextLineButton", false);
    _tapCatcher->setDelegate(this);
    _tapCatcher->setTouchEnabled(true);
    addChild(_tapCatcher, kTapZ);
    CCClickSeries::shared().startAnew();  // who clicks on comes to the next line
}

// Tells a new player what to do, if a while passes without a tap.
void DialogScreen::_buildTutorialBubble() {
    constexpr float kPatience = 9;
    CCNodeRGBA* bubble = addGroup(this, {getWindowSize().width / 2 + 240, getWindowSize().height / 2 - 20}, kBubbleZ);
    addSprite(bubble, "tuto_bubble")->setScale(2);
    if (GAFAsset* film = GAFAsset::create("data/app/ui/dialog_screen/AnimHandNext.gaf")) {
        GAFAnimatedObject* hand = film->createObjectAndRun(true);
        hand->setScale(2);
        hand->setPosition(-230, 10);
        bubble->addChild(hand);
    }
    addText(bubble, TextManager::getText("VR_TutoTapToContinueBubble"), TextStyle(64, ccBLACK), TextStroke::none, {85, 40}, {400, 300}, 1.5f);
    // Stays invisible for nine seconds, then fades in and springs to a scale of 0.8.
    bubble->setScale(0);
    bubble->setOpacity(0);
    bubble->runAction(CCSequence::create(CCDelayTime::create(kPatience),
                                         CCSpawn::create(CCFadeTo::create(0.2f, 255), CCEaseElasticOut::create(CCScaleTo::create(1, 0.8f)))));
    _bubble = bubble;
}

void DialogScreen::update(float dt) {
    if (!_left) return;
    _left->update(dt);
    _right->update(dt);
    // finish() does nothing during a transition, so it is asked again frame by frame until it gets
    // through; a skip pressed early is not lost.
    if (_isSkipped || (!_intertitle && _node->getLines().empty())) finish();  // as soon as the curtain has gone
}

// --- lines

const DialogLine& DialogScreen::_getLine() const { return *_node->getLines()[_index]; }

// Lines that are left out still tell who stands where.
void DialogScreen::_begin() {
    _buildSkipButton();
    if (_node->getLines().empty()) return;
    const std::size_t first = std::exchange(_index, 0);
    bool left = _speakerIsLeft;
    while (_index < first) {
        _takeSide(left);
        ++_index;
        left = _isNextLeft();
    }
    _showLine(left);
}

void DialogScreen::_showLine(bool left) {
    _showAnimation();
    if (_getLine().getCharacterIds().front() == kNobody) {
        // The characters go but their ids stay, so the same speaker returns to this side on a
        // later line.
        _panel->removeSpeaker();
        (_speakerIsLeft ? _left : _right)->remove();
    } else {
        _showSpeakers(left);
    }
    _backdrop->showSplit(_getLine().hasSplitScreen(), _speakerIsLeft);
    // Has to come before _showText(), as a line without words completes at once and brings the
    // hint back.
    _panel->hideNextHint();
    _showText();
}

// Changes the record of who stands where, not the picture. _begin() uses it for the lines it
// passes over, _showSpeakers() for the line on show.
void DialogScreen::_takeSide(bool left) {
    const DialogLine& line = _getLine();
    if (line.getCharacterIds().front() == kNobody) return;
    _speakerIsLeft = left;
    (left ? _left : _right)->setIds(line.getCharacterIds());
    // A line spoken on the left with the clear side "right" makes the right side forget its ids,
    // so whoever comes there next counts as new.
    if (line.getClearSide() == (left ? "right" : "left")) (left ? _right : _left)->setIds({});
}

void DialogScreen::_showSpeakers(bool left) {
    const DialogLine& line = _getLine();
    // Turn and novelty are worked out before _takeSide(), which overwrites the side and the ids
    // they are compared with.
    const bool takesTurn = left != _speakerIsLeft;
    DialogSide *speakers = left ? _left : _right, *others = left ? _right : _left;
    const bool isNew = speakers->getIds() != line.getCharacterIds();
    _takeSide(left);
    // A line may clear its own speaker's side. Otherwise new or absent characters come in, and
    // those present step forward or talk on. Known ones who return on the side that spoke last
    // appear without a movement, as isNew and takesTurn are both false.
    if (line.getClearSide() == (left ? "left" : "right")) speakers->remove();
    else if (isNew || speakers->isEmpty()) speakers->enter(line, isNew || takesTurn);
    else if (takesTurn) speakers->speak(line);
    else speakers->speakOn(line);
    reorderChild(speakers, kSpeakerZ);
    _showName(left, isNew || takesTurn);

    if (line.getClearSide() == (left ? "right" : "left")) others->leave();
    else if (takesTurn) others->listen();
    reorderChild(others, kListenerZ);
}

// Looks for a name in three places, going on while there is none: the line, the people of the
// city, the nodes of the current case. With two characters the first id counts.
void DialogScreen::_showName(bool left, bool animated) {
    const DialogLine& line = _getLine();
    const CurrentCity* city = CurrentCity::getInstance();
    const int id = line.getCharacterIds().front();
    std::string key = line.getNameKey();
    if (const Npc* npc = key.empty() ? city->getNpc(id) : nullptr) key = npc->getDisplayName();
    const Case* currentCase = city->getCurrentCase();
    if (const Node* suspect = key.empty() && currentCase ? currentCase->getNodeById(id) : nullptr) key = suspect->getName();
    if (key.empty()) _panel->removeSpeaker();
    else _panel->setSpeaker(TextManager::getText(key), left, animated);
}

void DialogScreen::_showText() {
    const std::string& key = _getLine().getTextKey();
    if (key.empty()) {
        _panel->removeText();
        return _panel->completeText();
    }
    const bool hasNoName = Player::getInstance()->getDisplayFirstName().empty();
    CCArray* ranges = CCArray::create();
    const std::string text = TextManager::replaceUserMarkup(TextManager::getText(key), ranges, hasNoName);
    _panel->setText(text, ranges, _speakerIsLeft);
    _showHighlights(ranges);
}

// One beside the other, from the edge of the window that the speaker leaves free.
void DialogScreen::_showHighlights(CCArray* ranges) {
    constexpr float kMargin = 50, kGap = 10, kWay = 50, kInterval = 0.5f;
    const platform::Insets insets = platform::getSafeAreaInsets();
    const float direction = _speakerIsLeft ? -1 : 1;  // in which they go on
    float edge = _speakerIsLeft ? getWindowSize().width - std::max(kMargin, insets.right) : std::max(kMargin, insets.left);
    float delay = kInterval;
    for (const DialogKey* range : ranges->as<DialogKey>()) {
        DialogHighlight* card = DialogHighlight::create(range->key);
        const CCSize size = card->getContentSize();
        // With the speaker on the left, no inset and cards 300 wide, the first centre lies 200
        // from the right edge and the second 510, which is 50 + 300 + 10 + 150.
        const CCPoint target(edge + direction * size.width / 2, getWindowSize().height - size.height / 2 - kMargin);
        card->enter(target - CCPoint(direction * kWay, 0), target, delay);
        addChild(card, kCardZ);
        _highlights.push_back(card);
        edge += direction * (size.width + kGap);
        delay += kInterval;
    }
}

// A film that goes on is not started again.
void DialogScreen::_showAnimation() {
    const DialogLine& line = _getLine();
    if (line.getAnimationResource() == _animationName && line.isAnimationLooping()) return;
    if (_animation) _animation->removeFromParent();
    _animation = nullptr;
    _animationName = line.getAnimationResource();
    if (_animationName.empty()) return;
    const std::string path = FileUtils::resolveContentPath(utils::resolveResourcePath(_animationName, ".gaf"));
    GAFAsset* asset = path.empty() ? nullptr : GAFAsset::create(path);
    if (!asset) return;
    _animation = CCNode::create();
    addChild(_animation, kAnimationZ);
    GAFAnimatedObject* film = asset->createObjectAndRun(line.isAnimationLooping());
    // The anchor is the upper left corner. _addLetterbox() reckons with the same 865 and 177, so
    // they must change together.
    film->setAnchorPoint({0, 1});
    film->setScale(2.29f);
    film->setPosition(getWindowSize().width / 2 - 865, getWindowSize().height - 177);
    _animation->addChild(film);
    if (line.getBgColor() >= 0) _addLetterbox(line.getBgColor());
}

// Covers what the film leaves free on the left, above it, and on the right.
void DialogScreen::_addLetterbox(int color) {
    const float left = getWindowSize().width / 2 - 865, right = getWindowSize().width / 2 + 869, top = getWindowSize().height - 177;
    // Red is in the highest of the three bytes: 0x1A2B3C gives 26, 43 and 60.
    const auto channel = [color](int shift) { return static_cast<GLubyte>(color >> shift & 0xFF); };
    // The left and the upper bar reach one unit into the film, which leaves no gap at the seam. As
    // children of _animation they disappear together with the film.
    for (const CCRect& bar :
         {CCRect(0, 0, left + 1, top + 1), CCRect(0, top - 1, getWindowSize().width, 178), CCRect(right, 0, getWindowSize().width - right, top)}) {
        CCLayerColor* cover = CCLayerColor::create({channel(16), channel(8), channel(0), 255}, bar.size.width, bar.size.height);
        cover->setPosition(bar.origin);
        _animation->addChild(cover);
    }
}

// --- the player

void DialogScreen::layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) {
    CCClickSeries::shared().dropRepeats();
    if (_intertitle) {
        _intertitle->close();
        _intertitle = nullptr;
        _begin();
    } else if (_panel->isTextComplete()) {
        _goOn();
    } else {
        for (DialogHighlight* card : _highlights) card->finishEntering();
        _panel->completeText();
    }
}

void DialogScreen::_goOn() {
    // With three lines, index 2 is the last, as 2 + 1 reaches the size. Its words and cards stay
    // on show.
    if (_index + 1 >= _node->getLines().size()) return finish();
    for (DialogHighlight* card : _highlights) card->leave();
    _highlights.clear();
    if (_bubble) {
        // Without this the waiting sequence could still open the bubble on a later line.
        _bubble->stopAllActions();
        _bubble->runAction(CCScaleTo::create(0.1f, 0));
    }
    ++_index;
    _showLine(_isNextLeft());
}

// Who stands somewhere speaks from there; somebody new takes the side opposite to the last speaker.
bool DialogScreen::_isNextLeft() const {
    const int id = _getLine().getCharacterIds().front();
    const std::vector<int>&left = _left->getIds(), &right = _right->getIds();
    if (!left.empty() && left.front() == id) return true;
    // After a speaker on the right, the left is taken if somebody else stands on the right. If the
    // right is still empty, as after an opening line without a speaker, the newcomer goes there.
    return !_speakerIsLeft && !right.empty() && right.front() != id;
}

void DialogScreen::finish() {
    if (VorlaneGame::getInstance()->getTransitionScreen() || !_delegate) return;
    for (DialogSide* side : {_left, _right}) side->stopEffects();
    _panel->stopTypingSound();
    // Emptied before the call, so that a finish() from within the delegate, or from the next
    // update(), ends at the check above.
    DialogScreenDelegate* delegate = std::exchange(_delegate, nullptr);
    delegate->onDialogFinished();
}

}  // namespace vorlane
