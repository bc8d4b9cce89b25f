/*
 * Draws one scene on the board and takes it through its states: a plain picture, a built box, a
 * selected one and, for a new scene, one covered by a note that falls off. The constructor sets up
 * picture, shade and frame, build() adds the rest, and a highlight or an unblocking asked for too
 * early waits in a pending flag. select() and deselect() move the same children to and fro, while
 * update() fades the shade and brings back a changed rank. _onPlay() leads out of it: it pays the
 * fare, if there is one, and starts the node.
 */
#include "Screens/Case/StageBox.h"

#include <algorithm>

#include "App/VorlaneGame.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/StageNode.h"
#include "Case/stageIds.h"
#include "Content/FlashVars.h"
#include "Effect/QBDrawNode.h"
#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Player/stageFare.h"
#include "Popup/PopupManager.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/CaseScreenLocations.h"
#include "Screens/Case/caseLabels.h"
#include "Screens/Stage/Bars/StarGauge.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "TopBar/UITopBar.h"
#include "TopBar/UITopBarEnergyGauge.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/ComicBubble.h"
#include "Widget/ControlButton.h"
#include "Widget/ScrollingTextfieldH.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"
#include "gaf/GAFAsset.h"

namespace vorlane {

namespace {

constexpr float kPictureScale = 1.225f, kSelectedScale = 1.13f;
constexpr int kEnergyGradient = 8;
const CCRect kFrameInsets(36, 36, 56, 40), kGlowInsets(68, 68, 8, 8), kMaskInsets(40, 40, 8, 8);
const CCSize kBoxSize(StageBox::kWidth, StageBox::kHeight), kOpening(444, 316);
// The lower part of the box, measured from its centre: 480 wide, from the bottom edge at -173 up
// to 27.
const CCRect kShade(-240, -173, 480, 200);

constexpr char kNotePaper[] = "casescreen_locations_stagebox_bg_locked";
constexpr float kCaptionY = -147;
constexpr ccColor3B kInk{59, 42, 60};  // of what is written on paper
constexpr ccColor3B kNotes[] = {{255, 226, 140}, {206, 190, 246}, {178, 232, 210}};
constexpr CCPoint kLockPlace{0, 34}, kFilmOffset{-6, -18};
constexpr CCPoint kPinPlace{0, 162};
constexpr ccColor3B kMissing{176, 40, 60};
constexpr CCPoint kFlagPlace{164, 108}, kMedalFlagPlace{154, 114}, kFlagAway{194, 114};  // below the thread
constexpr CCPoint kNoticePlace{-146, 104};                                               // below the thread; farther right when the text is long
constexpr float kNoticeGrowth = 1.107f;
// Pairs of rest and start heights: select() moves name and bubble from start to rest, deselect()
// takes them back.
constexpr float kNameY = -36, kNameStartY = -64, kBubbleY = -189, kBubbleStartY = -149;

CCSprite* createPart(const std::string& part) { return createSprite("casescreen_locations_" + part); }

// Returns the label in its own type, so that it can be created, fitted and handed on within one
// expression.
template <class Label>
Label* fitted(Label* label, const CCSize& room, float cap) {
    label->fitInto(room, cap);
    return label;
}

// To its place and size in one movement.
void animate(CCNode* node, float delay, float duration, GLubyte opacity, float scale, const CCPoint& place) {
    // Ends whatever still runs on the node, an endless pulse included, which would otherwise go on
    // changing the same opacity or scale.
    node->stopAllActions();
    node->runAction(
        CCSequence::create(CCDelayTime::create(delay), CCSpawn::create(CCFadeTo::create(duration, opacity), CCScaleTo::create(duration, scale),
                                                                       CCEaseOut::create(CCMoveTo::create(duration, place), 2))));
}

void pulseOpacity(CCNode* node, float up, GLubyte high, float down, GLubyte low) {
    node->stopAllActions();
    node->runAction(createSwing(CCFadeTo::create(up, high), CCFadeTo::create(down, low)));
}

}  // namespace

// With buildNow false the box shows its placeholder, and select() ignores it until build() has
// run.
StageBox* StageBox::create(float scale, StageNode* node, CaseScreenLocations* tab, bool buildNow) {
    auto* box = autoreleased(new StageBox(scale, node, tab));
    if (buildNow) box->build();
    return box;
}

// Whether the scene is locked is read once, here. Paper, children and reactions to the finger all
// follow from it, so a node that becomes playable later needs a new box.
StageBox::StageBox(float scale, StageNode* node, CaseScreenLocations* tab) : _node(node), _tab(tab), _baseScale(scale), _locked(!node->isPlayable()) {
    // The panel is the stencil: the picture and both gradients show only where its alpha exceeds
    // 0.2.
    CCClippingNode* picture = CCClippingNode::create(createPanel("casescreen_locations_stagebox_mask", kOpening, kMaskInsets));
    picture->setAlphaThreshold(0.2f);
    addChild(_picture = picture);
    _placeholder = addSprite(_picture, "default_crime_scene");
    _placeholder->setScale(kPictureScale);
    // Both gradients lie at 1, so that the real picture, which _buildPicture() adds later at 0,
    // still comes below them.
    _picture->addChild(_shadeBelow = QBDrawNode::create(), 1);
    _picture->addChild(_lightBelow = QBDrawNode::create(), 1);
    _frame = addPanel(this, _locked ? kNotePaper : "casescreen_locations_stagebox_bg", kBoxSize);
    _picture->setVisible(!_locked);
    setScale(scale);
    _shade();
}

// --- building, from back to front

void StageBox::build() {
    if (_locked) {
        _buildNote();
    } else {
        _buildPicture();
        _buildPlayButton();
        _buildGlow();
        _buildPlayLabel();
        _buildStars();
        _buildCaption();
        // The group must exist before the rank is refreshed, as refreshRankFlag() does nothing
        // without it.
        _flag = addGroup(this);
        refreshRankFlag();
        _buildNotice();
        if (_node->isNewlyUnlocked()) _coverWithNote();
    }
    // Set before the pending calls are served, because both would merely put themselves off again
    // while the box counts as not built. Under a note the highlight stays pending even now, until
    // _onUnlocked().
    _built = true;
    if (_highlightPending) highlight();
    if (_unblockPending) unblockPlayButton();
}

void StageBox::_buildPicture() {
    const std::string file = utils::resolveResourcePath(_node->getViewResource(), ".webp");
    CCSprite* picture = CCSprite::create(FileUtils::resolveContentPath(file));
    // Without an image for the scene the placeholder stays.
    if (!picture) return;
    if (_placeholder) _placeholder->removeFromParent();
    _placeholder = nullptr;
    picture->setScale(kPictureScale);
    _picture->addChild(picture);
}

void StageBox::_buildNote() {
    _fillNote(this, _frame);
    addSprite(this, "casescreen_locations_lock", kLockPlace);
    if (_node->getNeededStars() > 0) _addMissingStars({0, -78});
    else addLabel(this, TextManager::getText("StageBoxUnavailable"), TextStyle(36, kInk), TextStroke::none, {0, -78}, CCSize(400, 80));
}

void StageBox::_fillNote(CCNode* note, CCScale9Sprite* paper) {
    // Neighbouring ids get different colours, also across a ten: 18 gives (18 + 1) % 3 = 1, 19
    // gives 2, and 20 gives (20 + 2) % 3 = 1.
    paper->setColor(kNotes[(_node->getStageId() + _node->getStageId() / 10) % 3]);
    addSprite(note, "casescreen_locations_stagebox_locked_mask")->setScale(4);
    addLabel(note, TextManager::getText(_node->getName()), TextStyle(36, kInk), TextStroke::none, {0, 116}, CCSize(400, 60));
    addSprite(note, "casescreen_locations_pin_blue", kPinPlace);
}

void StageBox::_buildCaption() {
    _caption = addGroup(this, {0, kCaptionY});
    addLabel(_caption, TextManager::getText(_node->getName()), TextStyle(34, kInk), TextStroke::none, CCPointZero, CCSize(420, 46));
    addSprite(this, "casescreen_locations_pin_red", kPinPlace);
}

// "Earn 3 more", a star, and below it what for.
void StageBox::_addMissingStars(const CCPoint& place) {
    constexpr float kGap = 7, kLineHeight = 42;
    const int earned = Player::getInstance()->getCaseStarsEarned(_node->getCaseId());
    // Never below 0, even when more stars have been earned than the scene needs. With 5 needed and
    // 2 earned it says 3.
    const std::string missing = std::to_string(std::max(0, _node->getNeededStars() - earned));
    CCNode* group = addGroup(this, place);
    CCSprite* star = addSprite(group, "casescreen_locations_star_ico");
    const std::string words = TextManager::getTextWithArgs("StageBoxUnlocksEarnMore", {missing});
    // Words and star are centred as one row: each moves aside by half the width of the other plus
    // half the gap. With words 200 wide and a star of 40, the words reach from -123.5 to 76.5 and
    // the star from 83.5 to 123.5.
    Textfield* first = addLabel(group, words, TextStyle(32, kInk), TextStroke::none, {-(star->getContentSize().width + kGap) / 2, kLineHeight / 2});
    first->setColorForSubstring(missing, kMissing);
    Textfield* second = addLabel(group, TextManager::getText("StageBoxUnlocks"), TextStyle(32, kInk), TextStroke::none, {0, -kLineHeight / 2});
    const float textWidth = first->boundingBox().size.width, starWidth = star->getContentSize().width;
    star->setPosition((textWidth + kGap) / 2, kLineHeight / 2);
    // The wider of the two lines decides the scale, since either may be the longer one, depending
    // on the language.
    const float width = std::max(textWidth + kGap + starWidth, second->boundingBox().size.width);
    group->setScale(utils::getFitScaleCapped(CCSize(420, 100), width, 2 * kLineHeight, 1.15f));
}

// The button covers the whole box but starts hidden and blocked. select() shows it without lifting
// the block; that takes unblockPlayButton(), so selecting a scene and being able to start it
// remain two steps.
void StageBox::_buildPlayButton() {
    _playButton = ControlButton::createWithFrame("casescreen_locations_stagebox_bg", this, &StageBox::_onPlay, kFrameInsets);
    // Every change of the touch goes to _onPlayTouch(), because the green label that has to look
    // pressed is a separate node.
    _playButton->addTargetWithActionForControlEvents(this, &StageBox::_onPlayTouch,
                                                     CCControlEventTouchDown | CCControlEventTouchDragEnter | CCControlEventTouchDragExit |
                                                         CCControlEventTouchUpInside | CCControlEventTouchUpOutside | CCControlEventTouchCancel);
    _playButton->setPreferredSize(kBoxSize);
    _playButton->setVisible(false);
    _playButton->setInteractionBlocked(true);
    addChild(_playButton);
}

void StageBox::_buildGlow() {
    _glow = addGroup(this);
    CCScale9Sprite* around = createPanel("casescreen_locations_glow", CCSize(512, 372), kGlowInsets);
    around->setPositionY(7);
    _glow->addChild(around);
    CCSprite* edge = addSprite(_glow, "casescreen_locations_stagebox_hl");
    edge->setScale(4);
    _glow->setOpacity(0);

    // Stays hidden until highlight() calls for it.
    _clickText = fitted(createCaseTitle("VR_Click"), CCSize(400, 300), 1.8f);
    _clickText->setPositionY(16);
    _clickText->setVisible(false);
    addChild(_clickText);
}

// What a selected scene shows: its price, the way in, and its name.
void StageBox::_buildPlayLabel() {
    _energyBadge = addSprite(this, "casescreen_locations_energycost_bg", {0, 154}, 1);
    // Cost and bolt are children of the badge and have to fade together with it.
    _energyBadge->setCascadeOpacityEnabled(true);
    _showEnergyCost();
    _energyBadge->setOpacity(0);

    _playLabel = ControlButton::createColored(kButtonGreen, nullptr, nullptr);
    // The label is only the face of the button. It lets touches through to the large play button,
    // which does the work.
    _playLabel->setTouchEnabled(false);
    _playLabel->setPreferredSize(CCSize(300, 120));
    const std::string word = TextManager::toUpperCase(TextManager::getText("BtnPlayStage"));
    _playLabel->setContent(fitted(createCaseLabel(word, isRussianLanguage() ? 60 : 64), CCSize(260, 200), 1.1f));
    _playLabel->setPositionY(52);
    _playLabel->setOpacity(0);
    addChild(_playLabel);

    Textfield* name = createCaseLabel(TextManager::getText(_node->getName()));
    name->setScale(1.3f);
    _name = ScrollingTextfieldH::create(name, 430, 23, false);
    _name->setPositionY(kNameY);
    _name->setOpacity(0);
    addChild(_name);
}

void StageBox::refreshEnergyCost() {
    // There is no badge while the box is unbuilt or locked, nor after removeControls(). Once
    // built, the badge takes the current cost from the node.
    if (!_energyBadge) return;
    _energyBadge->removeAllChildren();
    _showEnergyCost();
}

void StageBox::_showEnergyCost() {
    constexpr float kOverlap = 4;
    Textfield* cost = Textfield::createWithGradient(std::to_string(_node->getStartCost()), TextStyle(64), TextStroke::defaultShadow, kEnergyGradient);
    cost->setScale(0.8f);
    CCSprite* bolt = createPart("energy");
    bolt->setScale(0.85f);
    const CCSize badge = _energyBadge->getContentSize();
    const float costWidth = cost->boundingBox().size.width, boltWidth = bolt->boundingBox().size.width;
    // Cost and bolt are centred as a pair that overlaps by 4. In a badge 120 wide, with a cost of
    // 50 and a bolt of 34, left is 20: the cost reaches from 20 to 70, the bolt from 66 to 100,
    // and 20 remain on the right.
    const float left = (badge.width - costWidth - boltWidth + kOverlap) / 2;
    cost->setPosition(left + costWidth / 2, badge.height / 2 + 2);
    bolt->setPosition(left + costWidth - kOverlap + boltWidth / 2, badge.height / 2 + 2);
    _energyBadge->addChild(cost);
    _energyBadge->addChild(bolt);
}

void StageBox::_buildStars() {
    const int stage = _node->getStageId();
    _stars = StarGauge::create(FlashVars::getPreset(stage));
    _stars->setScore(false, Player::getInstance()->getStageStarScoreTarget(stage));
    _stars->setScale(0.6f);
    _stars->setPositionY(-92);
    addChild(_stars);
    const int stars = _node->getStars();
    // With five stars there is no next one to point at, so _nextStar stays null, which select()
    // and deselect() allow for.
    if (stars < 5) _buildNextStarBubble(stars);
}

// It points at the star that comes next.
void StageBox::_buildNextStarBubble(int stars) {
    constexpr float kStarDistance = 82.5f;
    const int missing = Player::getInstance()->getStageCurrentScore(_node->getCaseId(), _node->getStageId());
    _nextStar = ComicBubble::create("casescreen_bubble", "casescreen_bubble_arrow", ComicBubble::ArrowTop, CCSize(420, 100), 0);
    _nextStar->setCascadeOpacityEnabled(true);
    // The arrow is placed from the middle star: with 0 stars it stands at -165 under the first,
    // with 2 at 0 under the third, with 4 at 165 under the last.
    if (CCSprite* arrow = _nextStar->getArrow()) arrow->setPositionX(static_cast<float>(stars - 2) * kStarDistance);
    const TextStyle style(32, {11, 28, 46});
    const std::string number = utils::formatNumber(std::to_string(missing));
    addText(_nextStar, TextManager::getTextWithArgs("TooltipStarGaugeNext", {number}), style, TextStroke::none, CCPointZero, {380, 84}, 1.2f);
    _nextStar->setOpacity(0);
    addChild(_nextStar, 1);
}

void StageBox::_buildNotice() {
    const Case* current = CurrentCity::getInstance()->getCurrentCase();
    const bool isInvestigated = _node->getInvestigation() != nullptr;
    // An investigated scene always gets a notice. Otherwise a scene that had to be earned with
    // stars counts as new until it has been played, and one without such a condition as long as
    // its state is Open.
    const bool isNew = isInvestigated || (_node->getNeededStars() > 0 ? !current->isStagePlayed(_node) : _node->getState() == NodeState::Open);
    if (!isNew) return;
    const bool hasNewClues = isInvestigated && current->isStageInvestigated(_node);
    const bool isWarm = utils::hasOwnInterface();
    TextStyle style(32, isWarm ? ccColor3B{247, 217, 128} : ccColor3B{0, 220, 255});
    const TextStroke outline(2.5f, isWarm ? ccColor3B{50, 15, 0} : ccColor3B{0, 91, 115});
    Textfield* text = Textfield::create(TextManager::getText(hasNewClues ? "CasePageNewCluesNotice" : "CasePageNewNotice"), style, outline);
    fitted(text, CCSize(236, 500), 1.4f);
    // Measured at the largest size of the pulse, so that the left end of the text stays inside the
    // opening even then. A text 100 wide keeps the usual -146; one 236 wide has a half width of
    // 130.6 and moves to 130.6 - 222 = -91.4.
    const float halfWidth = text->boundingBox().size.width * kNoticeGrowth / 2;
    _notice = addGroup(this, {std::max(kNoticePlace.x, halfWidth - kOpening.width / 2), kNoticePlace.y}, 1);
    _notice->addChild(text);
    _pulseNotice();
}

void StageBox::_pulseNotice() {
    if (!_notice) return;
    // Starts afresh from size 1, so it may be called at any time. It also shows the notice again
    // after select() has hidden it.
    _notice->stopAllActions();
    _notice->setVisible(true);
    _notice->setScale(1);
    _notice->runAction(CCRepeatForever::create(CCSequence::create(CCEaseSineInOut::create(CCScaleTo::create(0.3f, kNoticeGrowth)),
                                                                  CCDelayTime::create(0.5f), CCEaseSineInOut::create(CCScaleTo::create(0.3f, 1)))));
}

void StageBox::removeControls() {
    // Some of these are null, depending on the scene, and all are in a locked one.
    for (CCNode* control : std::initializer_list<CCNode*>{_playButton, _glow, _energyBadge, _playLabel, _nextStar, _flag, _notice, _clickText}) {
        if (control) control->removeFromParent();
    }
    // The cleared pointers turn later refreshes of cost, rank and notice into no-ops. select() and
    // highlight() count on these nodes, so an unlocked box is for looking at only from here on.
    _playButton = _playLabel = nullptr;
    _glow = _energyBadge = _flag = _notice = _clickText = nullptr;
    _nextStar = nullptr;
}

// Goes through the whole transform, so the pin's place follows position, scale and slope of the
// box, also while it swings.
CCPoint StageBox::getPinPlace() const { return nodeToParentTransform().apply(kPinPlace); }

void StageBox::hang(float degrees) {
    // Kept as the angle of rest: a selected box swings around it, and deselect() turns back to it.
    _slope = degrees;
    setRotation(degrees);
}

// --- the finger

void StageBox::select() {
    // Unbuilt and locked boxes lack the children used below.
    if (!_built || _selected || _locked) return;
    _selected = true;
    stopAllActions();
    // The play button uses the same panel in the same size, so it can take the place of the frame.
    _frame->setVisible(false);
    _playButton->setVisible(true);
    animate(_flag, 0, 0.2f, 0, 1, kFlagAway);
    _energyBadge->setScale(0.2f);
    animate(_energyBadge, 0, 0.2f, 255, 1, _energyBadge->getPosition());
    pulseOpacity(_glow, 0.65f, 255, 0.65f, 0);
    // The fade runs beside an endless pulse of the scale, which animate() could not give. Its
    // stopAllActions() in deselect() later ends both.
    _playLabel->stopAllActions();
    _playLabel->setScale(0.8f);
    _playLabel->runAction(CCFadeIn::create(0.2f));
    pulseForever(_playLabel, 1, 1.1f, 0.65f, 0.65f);
    _name->setPositionY(kNameStartY);
    animate(_name, 0, 0.2f, 255, 1, {0, kNameY});
    _name->startScrolling();
    _caption->runAction(CCFadeTo::create(0.2f, 0));  // the name has moved into the light
    if (_nextStar) {
        // The bubble starts behind the lower part of the box and slides out below its edge, a
        // little after the rest.
        _nextStar->setPositionY(kBubbleStartY);
        _nextStar->setScale(0.8f);
        animate(_nextStar, 0.23f, 0.2f, 255, 1, {0, kBubbleY});
    }
    // The notice keeps pulsing unseen; deselect() shows it and the highlight again.
    for (CCNode* sign : {_notice, _highlight, _clickText}) {
        if (sign) sign->setVisible(false);
    }
    setZOrder(kRaisedZ);
    // Relative to the scale given at creation: a box of 0.5 grows to 0.565.
    runAction(CCEaseSineIn::create(CCScaleTo::create(0.15f, _baseScale * kSelectedScale)));
    // The angles are absolute, so the swing cannot drift: with a slope of 2 it goes between 2.5
    // and 1.5 degrees.
    const auto swing = [this](float degrees) { return CCEaseSineInOut::create(CCRotateTo::create(1.4f, _slope + degrees)); };
    runAction(CCRepeatForever::create(CCSequence::create(swing(0.5f), swing(-0.5f))));
}

void StageBox::deselect() {
    if (!_built || !_selected) return;
    _selected = false;
    // Ends the endless swing and any growth still under way, which would work against the way back
    // below.
    stopAllActions();
    _frame->setVisible(true);
    _playButton->setVisible(false);
    // Blocked anew, so that the next selection again depends on unblockPlayButton().
    _playButton->setInteractionBlocked(true);
    // The place is asked for again, because the rank may have changed meanwhile, and a medal hangs
    // elsewhere than a numbered flag.
    animate(_flag, 0, 0.1f, 255, 1, _getFlagPlace());
    animate(_glow, 0, 0.1f, 0, 1, CCPointZero);
    animate(_energyBadge, 0, 0.1f, 0, 0.5f, _energyBadge->getPosition());
    animate(_playLabel, 0, 0.1f, 0, 0.8f, _playLabel->getPosition());
    animate(_name, 0, 0.1f, 0, 1, {0, kNameStartY});
    _name->stopScrolling();
    _caption->stopAllActions();
    _caption->runAction(CCFadeTo::create(0.1f, 255));
    if (_nextStar) animate(_nextStar, 0, 0.1f, 0, 0.8f, {0, kBubbleStartY});
    _pulseNotice();
    if (_highlight) _highlight->setVisible(true);
    _clickText->setVisible(_highlight != nullptr);
    setZOrder(0);
    runAction(CCEaseSineIn::create(CCScaleTo::create(0.1f, _baseScale)));
    runAction(CCRotateTo::create(0.1f, _slope));
}

void StageBox::unblockPlayButton() {
    // Before build() there is no button to unblock, so the wish is kept and build() repeats the
    // call.
    _unblockPending = !_built;
    if (_playButton) _playButton->setInteractionBlocked(false);
}

void StageBox::update(float dt) {
    // Once no popup is open any more, a play without enough energy may bring up the food shop
    // again.
    if (PopupManager::getInstance()->getStack().empty()) _foodShopShown = false;
    // Light comes in a quarter of a second and goes in an eighth. The limits give exactly 0 or 1,
    // so the comparison below ends the redrawing once the fade is done.
    const float light = _selected ? std::min(1.0f, _light + 4 * dt) : std::max(0.0f, _light - 8 * dt);
    if (light != _light) {
        _light = light;
        _shade();
    }
    // The pause after a changed rank is over; this second refresh draws the new one.
    if (_rank.update(dt)) refreshRankFlag();
}

// The lower part of the picture lies in the shade, where stars and texts stand; in the light once it is selected.
void StageBox::_shade() {
    // The light fades out in its own colour, with just its alpha going to 0, so its upper end
    // doesn't turn grey. At a _light of 0.25 the lower edge has a shade of 0.75 and a light of
    // 0.25.
    const ccColor4F clear{0, 0, 0, 0}, clearLight{0.5f, 0.8f, 1, 0};
    const ccColor4F dark{0, 0, 0, 1 - _light}, bright{0.5f, 0.8f, 1, _light};
    _shadeBelow->drawRect(kShade, {dark, dark, clear, clear});
    _lightBelow->drawRect(kShade, {bright, bright, clearLight, clearLight});
}

// --- the player's rank

CCPoint StageBox::_getFlagPlace() const { return _rank.isShown() && _rank.get() <= 3 ? kMedalFlagPlace : kFlagPlace; }

void StageBox::refreshRankFlag() {
    // set() refuses a rank that is already shown, which makes repeated calls cheap. When a shown
    // rank changes, say from 5 to 3, this call draws a neutral flag and the one from update(), a
    // second later, the medal.
    if (!_flag || !_rank.set(Player::getInstance()->getStageRank(_node->getCaseId(), _node->getStageId()))) return;
    _flag->removeAllChildren();
    _flag->setPosition(_selected ? kFlagAway : _getFlagPlace());
    const int rank = _rank.get();
    // Rank 0 leaves the place empty, unlike an unknown rank, which gets a neutral flag.
    if (_rank.isShown() && rank == 0) return;
    // During the pause get() already returns the new rank, so isShown() has to be asked as well,
    // or the medal would appear too early.
    const bool isMedal = _rank.isShown() && rank <= 3;
    CCSprite* flag = createPart("flag_" + (isMedal ? std::to_string(rank) : "neutral"));
    _flag->addChild(flag);
    if (isMedal) return;
    if (_rank.isShown()) {
        Textfield* number = fitted(createCaseLabel(std::to_string(rank)), CCSize(58, 100), 1.7f);
        number->setPosition(-2, 2);
        _flag->addChild(number);
    } else if (Player::areScoresAwaited()) {
        CCNode* spinner = utils::createWaitSpinner();
        spinner->setScale(0.5f);
        spinner->setPositionY(7);
        _flag->addChild(spinner);
    }
}

void StageBox::clearRankFlag() {
    if (_flag) _flag->removeAllChildren();
    // Forgets the old rank, so that the next one counts as the first and appears without a pause.
    _rank.reset();
}

// --- a new scene opens

void StageBox::_coverWithNote() {
    // At 2 the note covers badge, bubble and notice, which lie at 1.
    _note = addGroup(this, CCPointZero, 2);
    _fillNote(_note, addPanel(_note, kNotePaper, kBoxSize));
    // Without the film the note still falls; it merely has no lock that springs open.
    if (GAFAsset* asset = GAFAsset::create("data/app/anim/cs_anim_unlock.gaf")) {
        _unlockFilm = asset->createObject();
        _unlockFilm->setPosition(kLockPlace + kFilmOffset);
        _note->addChild(_unlockFilm);
    }
}

// The lock springs open, and the note falls off the board.
void StageBox::playUnlock() {
    constexpr float kOpensAfter = 0.9f, kFall = 0.7f;
    // Works once for each note: while it falls _idle is false, and afterwards _note is null.
    if (!_note || !_idle) return;
    _idle = false;
    setZOrder(kRaisedZ);
    if (_unlockFilm) _unlockFilm->start();
    utils::callAfterDelay(this, &StageBox::_playUnlockSound, 0.2f);
    _note->runAction(CCSequence::create(CCDelayTime::create(kOpensAfter),
                                        CCSpawn::create(CCEaseIn::create(CCMoveBy::create(kFall, {90, -1500}), 2), CCRotateBy::create(kFall, 50))));
    // Comes when the fall has ended, 1.6 seconds after the start. Both times are shared with the
    // action above, so they can't come apart.
    utils::callAfterDelay(this, &StageBox::_onUnlocked, kOpensAfter + kFall);
}

void StageBox::_playUnlockSound() { SoundManager::getInstance()->playEffect("case/cse_newstage"); }

void StageBox::_onUnlocked() {
    _note->removeFromParent();
    _note = nullptr;
    // The film was a child of the note and has gone with it.
    _unlockFilm = nullptr;
    setZOrder(0);
    _pulseNotice();
    // A box built for this node later on gets no covering note.
    _node->setNewlyUnlocked(false);
    _idle = true;
    // _note must be null by now, or highlight() would put itself off once more.
    if (_highlightPending) highlight();
}

// --- the notebook points at it

void StageBox::highlight() {
    // Waits while the box is unbuilt or covered. build() and _onUnlocked() call again.
    _highlightPending = !_built || _note;
    // A locked scene drops the call for good, and a second call adds no second frame.
    if (_highlightPending || _locked || _highlight) return;
    _highlight = addSprite(this, "casescreen_locations_stagebox_hl");
    _highlight->setScale(3.8f);
    _highlight->setOpacity(64);
    pulseOpacity(_highlight, 0.6f, 200, 0.5f, 115);
    // A selected scene keeps both signs hidden until deselect() shows them.
    _clickText->setVisible(!_selected);
    _highlight->setVisible(!_selected);
    if (!_selected) _pulseNotice();
    if (Player::getInstance()->isInTutorial() && _node->getStageId() == kTutorialStage) {
        TutorialManager::getInstance()->showArrow(getPositionX(), getPositionY() - 60, 180);
    }
}

void StageBox::unhighlight() {
    // Also withdraws a highlight that is still waiting; otherwise it would appear after build() or
    // the unlocking.
    _highlightPending = false;
    if (!_highlight) return;
    _highlight->removeFromParent();
    _highlight = nullptr;
    _clickText->setVisible(false);
}

// --- play

void StageBox::_onPlayTouch(CCObject* sender, unsigned event) {
    // Lit while the finger is on the button; leaving it, letting go and cancelling put it out.
    _playLabel->setHighlighted(event == CCControlEventTouchDown || event == CCControlEventTouchDragEnter);
}

void StageBox::_onPlay() {
    // _busy keeps a second tap from paying again during the delay before the start. Nothing in the
    // box clears it, so each box starts its scene at most once.
    if (_busy || !_tab || _locked) return;
    const int cost = _node->getStartCost();
    if (Player::getInstance()->getEnergy() < cost) {
        // Further taps don't open a second shop while a popup is still there. Energy equal to the
        // cost is enough to play.
        if (!_foodShopShown) VorlaneGame::getInstance()->showFoodShop();
        _foodShopShown = true;
        return;
    }
    _busy = true;
    _tab->getScreen()->closeAllPopups();
    if (Player::getInstance()->isInTutorial()) TutorialManager::getInstance()->hideArrow();
    // The rest of the tab must not react while the scene is about to start.
    _tab->setInteractionBlocked(true);
    if (cost > 0) _spendEnergy(cost);
    else _start();
}

void StageBox::_spendEnergy(int cost) {
    animate(_playLabel, 0, 0.1f, 0, 0.8f, _playLabel->getPosition());
    animate(_energyBadge, 0, 0.1f, 0, 1, _energyBadge->getPosition());
    _playButton->setClickSoundEnabled(false);
    stageFare::pay(cost);
    if (UITopBar* topBar = VorlaneGame::getInstance()->getTopBar()) {
        // The number of stars follows the cost within limits: 3 gives 10, 12 gives 12, 20 gives
        // 15. The position belongs to the parent's space, so the parent converts it.
        topBar->getEnergyGauge()->playStarEffect(std::clamp(cost, 10, 15), getParent()->convertToWorldSpace(getPosition()));
    }
    _showSpentEnergy(cost);
    // Matches _showSpentEnergy(), whose sign has gone after 0.8 + 0.1 + 1.2 + 0.2 = 2.3 seconds.
    // Change both together.
    utils::callAfterDelay(this, &StageBox::_start, 2.3f);
}

// "-20" and a bolt rise out of the button.
void StageBox::_showSpentEnergy(int cost) {
    CCNodeRGBA* sign = addGroup(this, {0, 50}, 2);
    Textfield* number = createCaseLabel("-" + std::to_string(cost), 64, 3);
    CCSprite* bolt = createPart("energy");
    const float numberWidth = number->boundingBox().size.width, boltWidth = bolt->getContentSize().width;
    // Centres the pair: with a number 80 wide and a bolt of 40, the number reaches from -60 to 20
    // and the bolt from 20 to 60.
    number->setPositionX(-boltWidth / 2);
    bolt->setPositionX(numberWidth / 2);
    sign->addChild(number);
    sign->addChild(bolt);
    sign->setOpacity(0);
    const auto playSound = [](CCNode*) { SoundManager::getInstance()->playEffect("case/ui_suspectinfo"); };
    sign->runAction(CCSequence::create(CCDelayTime::create(0.8f), CCCallFunc::create(playSound), CCFadeIn::create(0.1f), CCDelayTime::create(1.2f),
                                       CCFadeOut::create(0.2f)));
    // Runs beside the fading with the same delay, and both end after 2.3 seconds.
    sign->runAction(CCSequence::create(CCDelayTime::create(0.8f), CCEaseSineOut::create(CCMoveBy::create(1.5f, {0, 100}))));
}

void StageBox::_start() { _node->start(); }

}  // namespace vorlane
