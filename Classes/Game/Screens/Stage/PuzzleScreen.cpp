/*
 * Cuts pieces out of a scene's picture, moves them into each other's holes and lets the player
 * swap two at a time until all are home. buildContent() makes board and pieces, playIntro()
 * shuffles them, and the banner at its end calls startPlay(), after which touches count. A touch
 * selects a piece and names a target, and _swap() exchanges their holes; _place() takes a piece
 * that got home out of _pieces, and the last one ends the play. The board keeps placed pieces as
 * children, so _pieces holds only those still to be placed.
 */
#include "Screens/Stage/PuzzleScreen.h"

#include <algorithm>

#include "Screens/Stage/Bars/StageBottomBar.h"
#include "Screens/Stage/Bars/StageTopBar.h"
#include "Screens/Stage/PuzzleHint.h"
#include "Screens/Stage/PuzzlePiece.h"
#include "Screens/Stage/backdrop.h"
#include "Screens/Stage/introBanner.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kBorder = 100;    // of the picture, which stays whole
constexpr float kDragStart = 32;  // a shorter way is a tap
constexpr float kSwapTime = 0.2f;

void play(const char* effect) { SoundManager::getInstance()->playEffect(effect); }

}  // namespace

PuzzleScreen::PuzzleScreen(StageNode* stage, Teammate* partner) : StageScreen(stage, partner, "puzzle") {}

PuzzleScreen* PuzzleScreen::create(StageNode* stage, Teammate* partner) {
    auto* screen = autoreleased(new PuzzleScreen(stage, partner));
    return screen->init() ? screen : nullptr;
}

std::vector<std::string> PuzzleScreen::getSoundEffects() {
    std::vector<std::string> effects = StageScreen::getSoundEffects();
    effects.insert(effects.end(),
                   {"minigames/mg_restoredrop", "minigames/mg_restoreselect", "minigames/mg_restorefb", "minigames/mg_start", "bonus/bns_puzzlestart",
                    "bonus/bns_puzzlestartin", "bonus/bns_puzzlestartstop", "bonus/bns_puzzleshuff", "ho/ho_help"});
    return effects;
}

// --- building

void PuzzleScreen::buildContent() {
    loadSheet("data/app/ui/puzzle/puzzle.plist");
    getBottomBar()->initForPuzzle();
    getBottomBar()->buildHintPanel(getPartner());
    getBottomBar()->getHintPanel()->setDelegate(this);
    // Stays off during the shuffle and the banner; onPlayStarted() turns it on.
    getBottomBar()->setEnabled(false);
    _buildBoard();

    std::vector<int> rule = getGoalsRule();  // pieces to place, columns and rows inside the border
    // Missing columns or rows become 1, so that the reads below stay in range. A rule of 6, 4, 3
    // gives 12 cuts, six of which are taken out at random.
    rule.resize(3, 1);
    std::vector<CCRect> cuts = _cutInside(std::max(rule[1], 1), std::max(rule[2], 1));
    for (int i = 0; i < rule[0] && !cuts.empty(); ++i) {
        const auto choice = cuts.begin() + utils::randomInt(0, static_cast<int>(cuts.size()) - 1);
        _takeOut(*choice);
        // Erased only after _takeOut() has read it. No cell can be drawn twice, and the loop ends
        // early when the rule asks for more pieces than there are cells.
        cuts.erase(choice);
    }
    // Counts the pieces really made, not those asked for. It stays the same while _pieces shrinks,
    // as the scores need the full number at the end.
    _goalCount = static_cast<int>(_pieces.size());
    getBottomBar()->setPiecesLeft(_goalCount, false);
    SoundManager::getInstance()->playSceneMusic();
}

void PuzzleScreen::_buildBoard() {
    const CCRect area = getPlayArea();
    const std::string path = resolveStagePath(getSceneName() + ".webp");
    _board = CCNode::create();
    _picture = CCSprite::create(path);
    // An empty sprite stands in for a picture that can't be read, so that the board can still be
    // built.
    if (!_picture) _picture = CCSprite::create();
    const CCSize size = _picture->getContentSize();
    _picture->setAnchorPoint(CCPointZero);
    if (CCSprite* surroundings = createSurroundings(path)) _board->addChild(surroundings);
    _board->addChild(_picture);
    addSideShades(_picture);
    _board->addChild(_holes = CCNode::create());
    _board->setContentSize(size);
    _board->setAnchorPoint({0.5f, 0.5f});
    _board->setPosition(area.getMidX(), area.getMidY());
    // Only the board is scaled. Cuts, homes, holes and piece positions are all in unscaled points
    // of the picture, so touches have to go through convertToNodeSpace().
    _board->setScale(utils::getFitScale(area.size, size.width, size.height));
    getSceneLayer()->addChild(_board);

    _touchLayer = SimpleLayer::create("Puzzle", false);
    _touchLayer->setDelegate(this);
    getSceneLayer()->addChild(_touchLayer);
}

// On a picture of 1200 x 900 with 5 columns and 4 rows, 1000 x 700 are left inside the border and
// a piece is 200 x 175; the one in column 2, row 1 has its corner at (500, 275). Without a texture
// there are no cuts, the goal count becomes 0 and StageScreen leaves the scene as damaged.
std::vector<CCRect> PuzzleScreen::_cutInside(int columns, int rows) const {
    const CCSize inside(_board->getContentSize().width - 2 * kBorder, _board->getContentSize().height - 2 * kBorder);
    const CCSize piece(inside.width / static_cast<float>(columns), inside.height / static_cast<float>(rows));
    std::vector<CCRect> cuts;
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            const CCPoint corner(kBorder + static_cast<float>(column) * piece.width, kBorder + static_cast<float>(row) * piece.height);
            if (_picture->getTexture()) cuts.push_back({corner, piece});
        }
    }
    return cuts;
}

// The black hole lies below the piece and shows while the piece is away from it. Pieces are
// children of the board itself at z 1 or more, so they pass over all holes.
void PuzzleScreen::_takeOut(const CCRect& cut) {
    CCLayerColor* hole = CCLayerColor::create({0, 0, 0, 255}, cut.size.width, cut.size.height);
    hole->setPosition(cut.origin);
    _holes->addChild(hole);
    PuzzlePiece* piece = PuzzlePiece::create(_picture->getTexture(), cut);
    _board->addChild(piece, 1);
    _pieces.emplace_back(piece);
}

// --- life

void PuzzleScreen::playIntro() {
    play("bonus/bns_puzzlestart");
    play("bonus/bns_puzzleshuff");
    _shuffleSound = SoundManager::getInstance()->playEffectWithParams("bonus/bns_puzzlestartin", true, 1, 0, 1);
    for (std::size_t i = 0; i < _pieces.size(); ++i) {
        // Each takes the home of the next: of three pieces, 0 goes to home 1, 1 to home 2 and 2 to
        // home 0. So every home of an unplaced piece is the hole of exactly one unplaced piece.
        // Swaps keep this rule, and the hint relies on it.
        _pieces[i]->setHole(_pieces[(i + 1) % _pieces.size()]->getHome());  // none stays at home
        _shuffleAfter(_pieces[i], 0.5f + 0.08f * static_cast<float>(i));
    }
    // Leaves a short rest after the last landing. With 10 pieces the last one starts at 1.22 s and
    // lies at 2.82 s; the banner comes at 3.3 s.
    const float end = 2.5f + 0.08f * static_cast<float>(_goalCount);
    runAction(CCSequence::create(CCDelayTime::create(end), CCCallFunc::create(this, &PuzzleScreen::_showBanner)));
}

void PuzzleScreen::_shuffleAfter(PuzzlePiece* piece, float delay) {
    const auto move = [this, piece](CCNode*) {
        // Raised when its move starts, not when it is planned, so a later piece flies over the
        // earlier ones. _topZ only grows, which makes the piece raised last the topmost.
        piece->setZOrder(++_topZ);
        piece->moveToHole(1.6f, 0.5f, [] {});
    };
    piece->runAction(CCSequence::create(CCDelayTime::create(delay), CCCallFunc::create(move)));
}

void PuzzleScreen::_showBanner() {
    SoundManager::getInstance()->stopEffect(_shuffleSound);
    play("bonus/bns_puzzlestartstop");
    play("minigames/mg_start");
    const CCRect area = getPlayArea();
    showIntroBanner(getEffectsLayer(), {area.getMidX(), area.getMidY()}, "puzzle_intro_blue_shape", TextManager::getText("PuzzleAppIntro"),
                    [this] { startPlay(); });
}

void PuzzleScreen::onPlayStarted() {
    _touchLayer->setTouchEnabledWithSwallow(true, false);
    getBottomBar()->setEnabled(true);
    schedule(&PuzzleScreen::_shineSomewhere, 3);
}

void PuzzleScreen::_shineSomewhere(float) {
    // An empty list would ask for a random number between 0 and -1.
    if (!_pieces.empty()) _pieces[static_cast<std::size_t>(utils::randomInt(0, static_cast<int>(_pieces.size()) - 1))]->shine();
}

// Reached from within _swap(), while the last pieces are still on their way home; the light's
// delay of 0.6 s lets them land first.
void PuzzleScreen::onPlayStopped() {
    _clearHint();
    unschedule(&PuzzleScreen::_shineSomewhere);
    _touchLayer->setTouchEnabled(false);
    _shineOverAll();
    // The light needs 0.6 s of delay and 1 s of way, so it has gone at 1.6 s, before the scores
    // come.
    runAction(CCSequence::create(CCDelayTime::create(1.8f), CCCallFunc::create([this](CCNode*) { showStageOver(); })));
}

void PuzzleScreen::_shineOverAll() {
    constexpr float kWidth = 500;
    const CCSize size = _board->getContentSize();
    CCSprite* light = createSprite("puzzle_piece_reflect");
    utils::scaleToSize(light, kWidth, size.height * 1.1f);
    // The light is 500 wide and starts just outside the left edge. On a board 1200 wide its middle
    // goes from -250 to 1450, where it is just outside on the right.
    light->setPosition(-kWidth / 2, size.height / 2);
    CCMoveBy* way = CCMoveBy::create(1, {size.width + kWidth, 0});
    light->runAction(CCSequence::create(CCDelayTime::create(0.6f), CCEaseSineInOut::create(way), CCRemoveSelf::create()));
    _board->addChild(light, _topZ + 1);
}

// --- touches

PuzzlePiece* PuzzleScreen::_findPieceAt(const CCPoint& point, const PuzzlePiece* except) const {
    const CCPoint place = _board->convertToNodeSpace(point);
    for (PuzzlePiece* piece : _pieces) {
        const CCSize size = piece->getContentSize();
        const CCPoint way = piece->getPosition() - place;
        const bool isHit = std::abs(way.x) <= size.width / 2 && std::abs(way.y) <= size.height / 2;
        if (isHit && piece != except && !piece->isMoving()) return piece;
    }
    return nullptr;
}

bool PuzzleScreen::layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) {
    const CCPoint point = touch->getLocation();
    if (!isPlaying() || isPaused() || (_hint && _hint->isFlying()) || !getPlayArea().containsPoint(point)) return false;
    if (_selected && _isDragging) return false;                   // one finger at a time
    if (CCClickSeries::shared().isAnswered(*touch)) return true;  // it may still drag what the first click has taken
    PuzzlePiece* piece = _findPieceAt(point);
    _touchStart = point;
    _isDragging = _isNewlySelected = false;
    // A touch beside all pieces puts the selected one down. A second piece only becomes the target
    // here; the swap waits for the end of the touch. Touching the selected piece again changes
    // nothing yet, but _isNewlySelected is now false, so layerTouchEnded() drops it unless it is
    // swapped.
    if (!piece) _drop();
    else if (!_selected) _select(piece);
    else if (piece != _selected) _setTarget(piece);
    return true;
}

void PuzzleScreen::layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) {
    const CCPoint point = touch->getLocation();
    // A target without a drag comes from tapping the second piece; that touch must not pull the
    // first one along.
    if (!_selected || (!_isDragging && _target)) return;
    if (!_isDragging && point.getDistance(_touchStart) < kDragStart) return;
    const CCPoint place = _board->convertToNodeSpace(point);
    // Taken once, while the piece still lies where the touch began, so that it doesn't jump under
    // the finger. With the piece at (400, 300) and the start at (420, 310) the offset is (-20,
    // -10); a finger at (500, 310) puts the piece at (480, 300).
    if (!_isDragging) _dragOffset = _selected->getPosition() - _board->convertToNodeSpace(_touchStart);
    _isDragging = true;
    const CCSize size = _board->getContentSize(), half = _selected->getContentSize() / 2;
    // Keeps the whole piece on the board: one 200 wide on a board of 1200 stays between 100 and
    // 1100. The target below goes by the finger, not by the middle of the piece.
    _selected->setPosition(std::clamp(place.x + _dragOffset.x, half.width, size.width - half.width),
                           std::clamp(place.y + _dragOffset.y, half.height, size.height - half.height));
    _setTarget(_findPieceAt(point, _selected));
}

void PuzzleScreen::layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) {
    CCClickSeries::shared().setAnswered(*touch);
    if (!_selected) return;
    // The finger must still be on the target; sliding off it before letting go calls the swap off.
    if (_target && _findPieceAt(touch->getLocation(), _selected) == _target) {
        _swap();
        return;
    }
    _setTarget(nullptr);
    if (_isDragging) _selected->moveToHole(kSwapTime, 0, [] {});
    // A first tap keeps its piece selected, so that the next tap can name the target. A drag
    // without a target, or a second tap on the same piece, puts it down.
    if (_isDragging || !_isNewlySelected) _drop();
    _isDragging = false;
}

void PuzzleScreen::_select(PuzzlePiece* piece) {
    _selected = piece;
    _isNewlySelected = true;
    piece->setZOrder(++_topZ);
    piece->lift(true);
    play("minigames/mg_restoreselect");
}

// Does nothing without a selection, so callers needn't check. It leaves the position alone: a
// dragged piece has to be sent to its hole by the caller, before _selected is cleared here.
void PuzzleScreen::_drop() {
    if (!_selected) return;
    _selected->lift(false);
    _selected = nullptr;
    play("minigames/mg_restoredrop");
}

void PuzzleScreen::_setTarget(PuzzlePiece* piece) {
    if (_target == piece) return;
    if (_target) _target->setHighlighted(false);
    if (piece) piece->setHighlighted(true);
    _target = piece;
}

void PuzzleScreen::_swap() {
    // Copies, because _setTarget() and _drop() clear the members and _place() removes the pieces
    // from _pieces. The callbacks hold them until they have arrived.
    const RefPtr<PuzzlePiece> moved = _selected, other = _target;
    _setTarget(nullptr);
    _drop();
    const CCPoint hole = moved->getHole();
    moved->setHole(other->getHole());
    other->setHole(hole);
    other->setZOrder(++_topZ);
    moved->setZOrder(++_topZ);
    moved->moveToHole(kSwapTime, 0, [this, moved] { _onArrived(moved); });
    other->moveToHole(kSwapTime, 0.5f, [this, other] { _onArrived(other); });
    // Comes after both holes are set and both moves have begun, since placing the last piece ends
    // the play at once. When the last two get home together, the first call leaves one and the
    // second leaves none.
    for (PuzzlePiece* piece : {moved.get(), other.get()}) {
        if (piece->isAtHome()) _place(piece);
    }
}

// The piece must still be in _pieces. It is, because one that gets home leaves the list in the
// same swap and can't be touched again.
void PuzzleScreen::_place(PuzzlePiece* piece) {
    _pieces.erase(std::find(_pieces.begin(), _pieces.end(), piece));
    if (_hint && _hint->getPiece() == piece) _clearHint();
    const int left = static_cast<int>(_pieces.size());
    getBottomBar()->setPiecesLeft(left > 0 ? left : -1, true);
    addFind(_board->convertToWorldSpace(piece->getHome()), left == 0);
    // After addFind(), because stopPlay() records the score as it stands.
    if (left == 0) stopPlay();
}

// Runs for both pieces of a swap, but only one that is home settles. It was already counted in
// _place(), when its move began.
void PuzzleScreen::_onArrived(PuzzlePiece* piece) {
    if (!piece->isAtHome()) return;
    piece->settle();
    play("minigames/mg_restorefb");
}

// --- hints

void PuzzleScreen::_clearHint() {
    if (_hint) _hint->removeFromParent();
    _hint = nullptr;
}

bool PuzzleScreen::onHintPanelPressed() {
    if (_hint || !isPlaying() || isPaused() || _pieces.empty()) return false;
    PuzzlePiece* piece = _pieces[static_cast<std::size_t>(utils::randomInt(0, static_cast<int>(_pieces.size()) - 1))];
    // Finds the piece that lies where the hinted one belongs. It is handed to the hint as a
    // function, since a swap can put another piece there while the hint shows. _place() clears the
    // hint when its piece gets home.
    const auto findOther = [this, piece]() -> PuzzlePiece* {
        const auto found = std::find_if(_pieces.begin(), _pieces.end(),
                                        [piece](const PuzzlePiece* each) { return each->getHole().getDistance(piece->getHome()) < 1; });
        return found == _pieces.end() ? nullptr : found->get();
    };
    const PuzzlePiece* other = findOther();
    if (!other || piece->isMoving() || other->isMoving()) return false;
    if (_selected && _isDragging) _selected->moveToHole(kSwapTime, 0, [] {});
    _drop();
    _hint = PuzzleHint::create(piece, getBottomBar()->getHintPanel()->getPosition(), findOther);
    getEffectsLayer()->addChild(_hint);
    play("ho/ho_help");
    return true;
}

}  // namespace vorlane
