/*
 * Leads the player through rows of photos, one of which matches the detail in the scanner's lens.
 * _beginSet runs a scan, _setUpPhotos builds the row and _openChoice lets the player choose. A
 * wrong photo falls away and the rest open again; the right one raises _set, and once its check
 * reaches the lamp, _dropPhotos clears the row and leads back to _beginSet, unless it was the last
 * row. The steps are chained by delays, so a changed duration must also be changed in the step
 * that waits for it.
 */
#include "Screens/Minigames/MGFindTheSame.h"

#include <algorithm>

#include "Case/ClueNode.h"
#include "Screens/Case/Desk.h"
#include "Screens/Minigames/MGFindTheSameScanner.h"
#include "Sound/SoundManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

constexpr const char* kSheets[] = {"data/app/ui/minigames/find_the_same/FTS_Assets_RGBA.plist",
                                   "data/app/ui/minigames/find_the_same/FTS_Assets_PVRTC.plist"};
constexpr float kPhotoShare = 0.3f, kPhotoMargin = 44;  // of the window's height; of the card around the picture
constexpr CCSize kLetterSize(360, 100);
constexpr float kSmallestGap = 20, kLargestGap = 70, kLetterMargin = 15;  // of a letter: from its photo, from the lower edge

void playEffect(const char* id) { SoundManager::getInstance()->playEffect(id); }
float getPhotoSize() { return getWindowSize().height * kPhotoShare; }

// From the middle of a photo to the lower edge of its letter.
float getLetterReach(float scale, float gap) { return scale * (getPhotoSize() / 2 + gap + kLetterSize.height); }

// So high that the letters have room below.
float getPhotosY(float scale) { return std::max(getWindowSize().height * 0.22f - 20, kLetterMargin + getLetterReach(scale, kSmallestGap)); }

// In the middle of a photo, or a little above it.
CCSprite* addOverlay(ControlButton* photo, const char* frame, float size, float rise = 0) {
    CCSprite* overlay = addSprite(photo, frame, {photo->getContentSize().width / 2, photo->getContentSize().height / 2 + rise}, 1);
    overlay->setScale(utils::getNodeFitScale(overlay, {size, size}));
    return overlay;
}

}  // namespace

MGFindTheSame* MGFindTheSame::create(ClueNode* clue) { return autoreleased(new MGFindTheSame(clue)); }

// _sets is const and so is filled before the body runs. The score divisor counts only the sets
// that _readSets kept.
MGFindTheSame::MGFindTheSame(ClueNode* clue) : MinigameScreen(clue, MinigameKind::FindTheSame), _sets(_readSets(clue->getFindTheSameParams())) {
    for (const char* sheet : kSheets) loadSheet(sheet);
    loadSheet(findResource(0, ".plist"));  // the photos
    setScoreDivisor(static_cast<int>(_sets.size()));
}

// A set without a solution could never be won, and nobody can leave a game: it doesn't count.
std::vector<MGFindTheSame::PhotoSet> MGFindTheSame::_readSets(CCArray* sets) {
    std::vector<PhotoSet> found;
    for (int i = 0; sets && i < sets->count(); ++i) {
        auto* photos = dynamic_cast<CCArray*>(sets->objectAtIndex(i));
        PhotoSet set;
        for (int j = 0; photos && j < photos->count(); ++j) {
            auto* photo = dynamic_cast<CCDictionary*>(photos->objectAtIndex(j));
            // The key alone marks the solution, whatever its value. If several photos have it, the
            // last one counts.
            if (photo && photo->objectForKey("is_solution")) set.solution = j;
            // Each entry adds a name, even one that is no dictionary, so that the solution stays a
            // valid index into the names.
            set.names.push_back(utils::getStringForKey(photo, "name") + ".png");
        }
        if (set.solution >= 0) found.push_back(set);
    }
    return found;
}

std::vector<std::string> MGFindTheSame::getSoundEffects() {
    std::vector<std::string> sounds = MinigameScreen::getSoundEffects();
    for (const char* name : {"case/cse_positivefb", "case/cse_negativefb", "minigames/mg_ftsstart", "minigames/mg_findsame_popchoice",
                             "minigames/mg_findsame_scan", "minigames/mg_findsame_goodchoice"}) {
        sounds.emplace_back(name);
    }
    return sounds;
}

// --- the beginning

void MGFindTheSame::buildGame() {
    if (utils::hasOwnInterface()) _buildLeather();
    else _buildMat();
    // The table is added after the scanner and so is drawn over it; the check can then be seen as
    // it flies to its lamp.
    _scanner = MGFindTheSameScanner::create(findViewPicture(), static_cast<int>(_sets.size()), utils::hasOwnInterface());
    _table = CCNode::create();
    getBackgroundLayer()->addChild(_scanner);
    getBackgroundLayer()->addChild(_table);
}

// On the desk, its lower end below the window. Who sleeps there lies beside it.
void MGFindTheSame::_buildMat() {
    constexpr float kScale = 2, kTop = 586, kHeight = 700, kNarrowest = 1890;  // five photos need that
    // A window 2048 wide gives 0.8 * 2048 = 1638, so the mat takes 1890 and ends at 1969; the 79
    // points beside it are too few for the sleeper. At 2732 the mat is 2186 wide and ends at 2459,
    // which leaves 273, and the sleeper is shown.
    const float window = getWindowSize().width, width = std::max(window * 0.8f, kNarrowest), end = (window + width) / 2;
    const CCPoint middle(window / 2, kTop - kHeight / 2);
    // The panel is laid out at half size and then doubled. Its middle lies at 586 - 350 = 236,
    // which puts the lower edge at -114.
    addPanel(getBackgroundLayer(), "fts_leather.png", CCSize(width, kHeight) / kScale, middle, {90, 70, 20, 20})->setScale(kScale);
    CCSprite* sleeper = Desk::createSleeper(1.6f);
    sleeper->setPosition(end + 20 + sleeper->boundingBox().size.width / 2, 210);
    sleeper->setVisible(window - end > 220);  // at least its head
    getBackgroundLayer()->addChild(sleeper);
}

// In cities with an interface of their own, from side to side.
void MGFindTheSame::_buildLeather() {
    CCSprite* leather = addSprite(getBackgroundLayer(), "fts_leather.png");
    const float bottom = platform::getSafeAreaInsets().bottom;
    // The inset is taken off the height and added to the position, so the upper edge stays put: in
    // a window 1000 high it lies at 360, with an inset of 0 as with one of 40.
    utils::scaleToSize(leather, getWindowSize().width, getWindowSize().height * 0.38f - 20 - bottom);
    leather->setAnchorPoint({0.5f, 0});
    leather->setPosition(getWindowSize().width / 2, bottom);
}

void MGFindTheSame::playStartSound() { playEffect("minigames/mg_ftsstart"); }

void MGFindTheSame::onShown() {
    _scanner->comeIn();
    // The 1.4 s are what comeIn needs until the head stands over the plate. A shorter wait would
    // fire the laser while the head is still on its way.
    runAction(CCSequence::create(CCDelayTime::create(1.4f), CCCallFunc::create(this, &MGFindTheSame::_beginSet), CCDelayTime::create(1.7f),
                                 CCCallFunc::create(this, &MGFindTheSame::showIntroBanner)));
}

void MGFindTheSame::onGameStarted() {
    if (_sets.empty()) endGame();  // nothing to compare
    else _openChoice();
}

// --- the photos

void MGFindTheSame::_beginSet() {
    if (_sets.empty()) return;
    playEffect("minigames/mg_findsame_scan");
    _scanner->scan();
    // The laser sweeps for 0.7 s, so the new detail fades in while it is still moving.
    utils::callAfterDelay(this, &MGFindTheSame::_setUpPhotos, 0.2f);
}

void MGFindTheSame::_setUpPhotos() {
    const PhotoSet& set = _sets[static_cast<std::size_t>(_set)];
    _scanner->setLamp(_set, MGFindTheSameScanner::kBlue);
    _table->removeAllChildren();
    // _photos holds bare pointers to children of the table, so it must be emptied together with
    // it.
    _photos.clear();
    for (const std::string& name : set.names) _addPhoto(name);
    // The layout needs the whole row, as scale and spacing depend on the count. _showPhotos in
    // turn reads the scale that is set here.
    _layOutPhotos();
    _scanner->showDetail(set.names[static_cast<std::size_t>(set.solution)]);
    _showPhotos();
}

void MGFindTheSame::_addPhoto(const std::string& name) {
    constexpr CCRect kInsets(11, 12, 66, 40);
    const float size = getPhotoSize();
    // The photo isn't in the list yet, so its size is the new index: 0 gives "A.", 1 gives "B.".
    const std::string letter = std::string(1, static_cast<char>('A' + _photos.size())) + ".";
    ControlButton* button =
        ControlButton::createWithFrame("fts_photo_base.png", this, &MGFindTheSame::_onPhotoChosen, utils::hasOwnInterface() ? CCRectZero : kInsets);
    ControlButton* label = ControlButton::createColoredWithTitle(letter, kButtonBlue, kLetterSize, this, &MGFindTheSame::_onPhotoChosen);
    button->setPressBrightness(1.5f);
    button->setPreferredSize({size, size});
    CCSprite *picture = createSprite(name), *rim = createSprite("fts_photo_neutral.png");
    for (CCSprite* sprite : {picture, rim}) sprite->setScale(utils::getNodeFitScale(sprite, {size - kPhotoMargin, size - kPhotoMargin}));
    button->setContent(nullptr, picture, rim);
    label->setAnchorPoint({0.5f, 1});
    // As a child of the photo the letter shrinks, moves and shakes with it, and its place is given
    // in the photo's unscaled points.
    button->addChild(label);
    for (ControlButton* each : {button, label}) {
        each->setClickSound("");
        each->addTargetWithActionForControlEvents(this, &MGFindTheSame::_onPhotoPressed, CCControlEventTouchDown);
        each->addTargetWithActionForControlEvents(this, &MGFindTheSame::_onPhotoReleased, CCControlEventTouchUpOutside | CCControlEventTouchCancel);
        // Nothing can be tapped while the row rises; _openChoice lifts the block.
        each->setInteractionBlocked(true);
    }
    _table->addChild(button);
    _photos.push_back({button, label, true});
}

// In one row; in a narrow window the photos shrink.
void MGFindTheSame::_layOutPhotos() {
    const float size = getPhotoSize(), count = static_cast<float>(_photos.size()), width = getWindowSize().width;
    const float spacing = utils::hasOwnInterface() ? 1.3f : 1.2f;
    const float wanted = std::min(utils::getFitScale(getWindowSize() * 0.27f, size, size), width / (size * count * 1.2f));
    // In a window of 2000 by 1000 a photo measures 300. If wanted is 0.9 for five photos, largest
    // is 0.7 * 2000 / (1.2 * 300 * 0.9 * 5) = 0.864. The row doesn't fit, so it takes 0.864 and
    // moves closer together, with a step of 300 * 0.864 * 1.1 = 285.
    const float largest = 0.7f * width / (1.2f * size * wanted * count);
    const bool fits = wanted <= largest;
    const float scale = fits ? wanted : largest, step = size * scale * (fits ? spacing : 1.1f);
    // What is left between photo and letter when the letter keeps its margin from the lower edge.
    // In a window 1000 high, scale 0.5 puts the photos at 200, so room is (200 - 15 - 125) / 0.5 =
    // 120 and the gap is cut to 70. It can't fall below kSmallestGap, because getPhotosY has
    // already reserved that much.
    const float room = (getPhotosY(scale) - kLetterMargin - getLetterReach(scale, 0)) / scale;
    const float gap = fits ? kSmallestGap : std::min(room, kLargestGap);
    for (std::size_t i = 0; i < _photos.size(); ++i) {
        _photos[i].button->setScale(scale);
        // The row is centred: with four photos the factors are -1.5, -0.5, 0.5 and 1.5. It starts
        // a whole window height below the edge, out of sight, until _showPhotos raises it.
        _photos[i].button->setPosition(width / 2 + (static_cast<float>(i) - (count - 1) / 2) * step, -getWindowSize().height);
        _photos[i].letter->setPosition(size / 2, -gap);
    }
}

void MGFindTheSame::_showPhotos() {
    constexpr float kWait = 0.6f, kBetween = 0.2f, kRise = 0.32f;
    // The first photo can speak for the row, as all have the same scale. It exists, since a set
    // with a solution has at least one photo.
    const float y = platform::getSafeAreaInsets().bottom + getPhotosY(_photos[0].button->getScale());
    for (std::size_t i = 0; i < _photos.size(); ++i) {
        ControlButton* photo = _photos[i].button;
        photo->runAction(CCSequence::create(CCDelayTime::create(kWait + kBetween * static_cast<float>(i)),
                                            CCCallFunc::create([](CCNode*) { playEffect("minigames/mg_findsame_popchoice"); }),
                                            CCEaseSineOut::create(CCMoveTo::create(kRise, {photo->getPositionX(), y}))));
    }
    // The wait ends with the last rise: for five photos after 0.6 + 0.2 * 4 + 0.32 = 1.72 s.
    utils::callAfterDelay(this, &MGFindTheSame::_openChoice, kWait + kBetween * static_cast<float>(_photos.size() - 1) + kRise);
}

void MGFindTheSame::_dropPhotos() {
    const float count = static_cast<float>(_photos.size()), wait = 0.3f + 0.1f * count;
    for (std::size_t i = 0; i < _photos.size(); ++i) {
        _photos[i].button->runAction(CCSequence::create(CCDelayTime::create(wait + 0.2f + 0.05f * static_cast<float>(i)),
                                                        CCMoveBy::create(0.2f, {0, -getWindowSize().height / 2})));
    }
    // Five photos give a wait of 0.8 s. The last one starts to fall at 1.2 s and is gone at 1.4 s;
    // the next set begins at 1.45 s. If it came sooner, _setUpPhotos might remove photos that are
    // still falling.
    utils::callAfterDelay(this, &MGFindTheSame::_beginSet, wait + 0.4f + 0.05f * count);
}

// The first row is there before the game begins, and waits for it.
void MGFindTheSame::_openChoice() {
    // Several paths lead here: the end of the rise, the start of the game, a finger that slid off
    // and the end of a wrong photo's fall. The call does nothing before the game runs, while a
    // finger holds a photo or after the last set.
    if (!isPlaying() || _pressed >= 0 || _set >= static_cast<int>(_sets.size())) return;
    // Also turns the lamp back from red after a wrong choice.
    _scanner->setLamp(_set, MGFindTheSameScanner::kBlue);
    for (const Photo& photo : _photos) {
        if (!photo.isOpen) continue;
        photo.button->setInteractionBlocked(false);
        photo.letter->setInteractionBlocked(false);
    }
}

// --- the player's choice

int MGFindTheSame::_findPhoto(CCObject* button) const {
    const auto found =
        std::find_if(_photos.begin(), _photos.end(), [button](const Photo& photo) { return photo.button == button || photo.letter == button; });
    return found == _photos.end() ? -1 : static_cast<int>(found - _photos.begin());
}

// The others are deaf while a finger is on one.
void MGFindTheSame::_onPhotoPressed(CCObject* sender, unsigned event) {
    // A second finger, even on the letter of the same photo, changes nothing until the first has
    // let go.
    if (_pressed >= 0) return;
    _pressed = _findPhoto(sender);
    playEffect("common/ui_button");
    for (int i = 0; i < static_cast<int>(_photos.size()); ++i) {
        if (i != _pressed) _block(_photos[static_cast<std::size_t>(i)]);
    }
}

void MGFindTheSame::_onPhotoReleased(CCObject* sender, unsigned event) {
    // Only the photo that took the press may give it up. _openChoice must come after the reset,
    // since it refuses while _pressed is set.
    if (_pressed < 0 || _findPhoto(sender) != _pressed) return;
    _pressed = -1;
    _openChoice();
}

void MGFindTheSame::_onPhotoChosen(CCObject* sender, unsigned event) {
    if (_pressed < 0 || _findPhoto(sender) != _pressed) return;
    // Cleared before the choice is judged, so a second finger on the same photo or letter can't
    // choose again. The other photos were blocked by the press and stay so until _openChoice.
    const int index = std::exchange(_pressed, -1);
    Photo& photo = _photos[static_cast<std::size_t>(index)];
    // Keeps a wrong photo shut when _openChoice opens the rest of the row again.
    photo.isOpen = false;
    _block(photo);
    if (index == _sets[static_cast<std::size_t>(_set)].solution) _onRightChoice(photo.button);
    else _onWrongChoice(photo);
}

void MGFindTheSame::_block(const Photo& photo) {
    photo.button->setInteractionBlocked(true);
    photo.letter->setInteractionBlocked(true);
}

void MGFindTheSame::_onRightChoice(ControlButton* photo) {
    const float size = getPhotoSize();
    playEffect("minigames/mg_findsame_goodchoice");
    addOverlay(photo, "fts_photo_match.png", size, 7);
    if (CCSprite* burst = addOverlay(photo, "fts_roundedburst.png", size)) {
        burst->setScale(0.6f);
        burst->setOpacity(0);
        burst->runAction(CCFadeIn::create(0.4f));
    }
    if (GAFAsset* film = GAFAsset::create("data/app/ui/case_screen/suspect_wall_hint_effect.gaf")) {
        GAFAnimatedObject* stars = film->createObjectAndRun(false);
        stars->setPosition(size / 2 - 200, size / 2 + 200);  // its corner
        photo->addChild(stars, 2);
    }
    if (CCNode* rings = utils::loadCCBI("data/app/ui/common", "hint_anim_ripples.ccbi", "Default Timeline")) {
        rings->setScale(2);
        rings->setPosition(size / 2, size / 2);
        photo->addChild(rings, 2);
    }
    // The check must get the index before _set moves on in the next line, or it would light the
    // lamp of the following row.
    _flyCheckToLamp(photo->getPosition(), _set);
    if (++_set < static_cast<int>(_sets.size())) return;
    recordWin();
    // The check needs 0.8 s to light the last lamp and 0.3 s more to fade, so it is finished
    // before the game ends.
    utils::callAfterDelay(this, &MGFindTheSame::endGame, 1.5f);
}

void MGFindTheSame::_flyCheckToLamp(const CCPoint& from, int index) {
    const auto lightLamp = [this, index](CCNode*) {
        _scanner->setLamp(index, MGFindTheSameScanner::kGreen);
        playEffect("case/cse_positivefb");
        // _set already names the next row by now. After the last one there is none, and the photos
        // stay where they are.
        if (_set < static_cast<int>(_sets.size())) _dropPhotos();
    };
    CCSprite* check = addSprite(_table, "fts_green_check.png", from, 1);
    // The photo's place is in the table's points and the lamp's in the scanner's. The two agree
    // only because the scanner has come to rest at the origin.
    check->runAction(CCSequence::create(CCDelayTime::create(0.3f), CCEaseSineIn::create(CCMoveTo::create(0.4f, _scanner->getLampPlace(index))),
                                        CCScaleTo::create(0.1f, 1.2f), CCCallFunc::create(lightLamp),
                                        CCSpawn::create(CCScaleTo::create(0.3f, 1.7f), CCFadeOut::create(0.3f)), CCRemoveSelf::create()));
}

void MGFindTheSame::_onWrongChoice(const Photo& photo) {
    const float size = getPhotoSize();
    _scanner->setLamp(_set, MGFindTheSameScanner::kRed);
    playEffect("case/cse_negativefb");
    photo.button->setGreyContrast(0.7f);
    photo.button->setEnabled(false);
    photo.letter->setEnabled(false);
    addOverlay(photo.button, "fts_photo_wrong.png", size, 7);
    if (CCSprite* cross = addOverlay(photo.button, "fts_red_cross.png", size * 0.8f)) {
        const float scale = cross->getScale();
        cross->setScale(scale / 2);
        cross->setOpacity(0);
        cross->runAction(CCSequence::create(CCEaseIn::create(CCSpawn::create(CCFadeIn::create(0.4f), CCScaleTo::create(0.4f, scale)), 2.5f),
                                            CCDelayTime::create(0.5f), CCFadeOut::create(0.5f)));
    }
    std::vector<CCAction*> steps{CCDelayTime::create(0.4f)};
    // The turns add up to 0, so the photo hangs straight again after 7 * 0.05 = 0.35 s.
    for (const float degrees : {10.0f, -20.0f, 20.0f, -20.0f, 20.0f, -20.0f, 10.0f}) steps.push_back(CCRotateBy::create(0.05f, degrees));
    steps.push_back(CCDelayTime::create(0.3f));
    steps.push_back(CCMoveBy::create(0.2f, {0, -getWindowSize().height / 2}));
    // Comes last, 1.25 s after the choice, so the others stay blocked and the lamp red until the
    // wrong photo has fallen.
    steps.push_back(CCCallFunc::create(this, &MGFindTheSame::_openChoice));
    photo.button->runAction(CCSequence::create(steps));
}

}  // namespace vorlane
