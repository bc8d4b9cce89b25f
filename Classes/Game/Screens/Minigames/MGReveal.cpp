/*
 * Runs a search on a grid laid over a blurred part of a scene. The opening is a chain of timed
 * steps: the reticle finds the region, the device slides in, its lines appear, the banner shows,
 * and only then do touches count. A released touch goes to _probe(), which after a short look
 * leads either to _showFind() or to _miss() and a hint of the direction. _foundCells and
 * _closedCells together decide which cells can still be chosen, and _isBusy locks the grid during
 * a look. The game ends when the last reward has reached the slot, not when it is found.
 */
#include "Screens/Minigames/MGReveal.h"

#include <algorithm>
#include <cstdlib>

#include "Case/ClueNode.h"
#include "Font/Textfield.h"
#include "Json/contentJSON.h"
#include "Shader/ShaderNodes.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"
#include "json/CCJSONObject.h"

namespace vorlane {

namespace {

constexpr const char* kFolder = "data/app/ui/minigames/reveal/";
constexpr float kDeviceTop = 96;  // below the window's edge

void playEffect(const char* id) { SoundManager::getInstance()->playEffect(id); }

// Only the third part of the mode counts, and only as yes or no: "a_b_3" gives two items, while
// "a_b_0", "a_b_x" and "a_b" give one.
int readItems(ClueNode* clue) {
    const std::vector<std::string> mode = utils::split(clue->getMode(), "_");
    return mode.size() > 2 && std::atoi(mode[2].c_str()) > 0 ? 2 : 1;
}

// The player's first game of this kind: he finds something before he loses heart.
bool helpsBeginner(const ClueNode* clue) { return utils::getCityId() == 1 && clue->getCaseId() == 2 && clue->getId() == 306; }

}  // namespace

MGReveal* MGReveal::create(ClueNode* clue) { return autoreleased(new MGReveal(clue)); }

// The second additional resource is the picture of the item; with fewer than two of them the
// result picture serves.
MGReveal::MGReveal(ClueNode* clue)
    : MinigameScreen(clue, MinigameKind::Reveal),
      _items(readItems(clue)),
      _itemPicture(clue->getAdditionalResources().size() > 1 ? findResource(1, ".webp") : findResultPicture()) {
    setScoreDivisor(_items);
}

std::vector<std::string> MGReveal::getSoundEffects() {
    std::vector<std::string> sounds = MinigameScreen::getSoundEffects();
    // Each of these is played by one of the methods below, on top of what the base class lists.
    for (const char* name :
         {"minigames/mg_revealstart", "minigames/mg_revealfind", "minigames/mg_revealclick", "case/cse_profileswap", "ho/ho_help"}) {
        sounds.emplace_back(name);
    }
    return sounds;
}

// --- building

void MGReveal::buildGame() {
    // The scene comes first because it supplies the texture and the region for the close-up, and
    // the target comes last because it needs the size of the device's grid.
    _buildScene();
    _device =
        _items > 1 ? MGRevealDevice::create(_items, 9, 7, utils::hasOwnInterface()) : MGRevealDevice::create(_items, 8, 6, utils::hasOwnInterface());
    _device->showCloseUp(_scene->getTexture(), _region);
    _device->setPosition(getWindowSize().width / 2, getWindowSize().height * 2);
    _device->setVisible(false);  // until it slides in
    getBackgroundLayer()->addChild(_device);
    _pickTarget();
}

void MGReveal::_buildScene() {
    const std::string path = findResource(0, ".webp");
    _scene = path.empty() ? nullptr : CCSprite::create(path);
    // An empty sprite stands in for a picture that can't be had, so that the later steps can use
    // _scene without a check.
    if (!_scene) _scene = CCSprite::create();
    _region = _readRegion(_scene->getContentSize());
    const float size = getWindowSize().height / 2;
    _scene->setPosition(getWindowSize().width / 2, getWindowSize().height / 2);
    _scene->setScale(utils::getNodeFitScale(_scene, {size, size}));
    getBackgroundLayer()->addChild(_scene);
    const CCRect box = _scene->boundingBox();
    _reticle = addSprite(getBackgroundLayer(), "reveal_reticle", {box.getMinX(), box.getMaxY()});
    utils::scaleToSize(_reticle, 512, 512);
}

// Told from the upper left corner. The whole picture when nothing is told.
CCRect MGReveal::_readRegion(const CCSize& picture) const {
    CCJSONObject* file = CCJSONObject::create(readContentJSON(utils::resolveResourcePath("reveal", ".json")));
    CCJSONObject* nodes = file ? file->getObject("nodes") : nullptr;
    CCJSONObject* node = nodes ? nodes->getObject(std::to_string(getClue()->getId())) : nullptr;
    CCJSONArray* numbers = node ? node->getArray("rect") : nullptr;
    // Numbers 2 and 3 are width and height; a size below one pixel counts as not told.
    if (!numbers || numbers->getFloat(2) < 1 || numbers->getFloat(3) < 1) return {CCPointZero, picture};
    const CCSize size(numbers->getFloat(2), numbers->getFloat(3));
    // Flips y to the lower edge: in a picture 1000 high, a rect 300 high that starts 200 from the
    // top gets y = 1000 - 200 - 300 = 500.
    return {CCPoint(numbers->getFloat(0), picture.height - numbers->getFloat(1) - size.height), size};
}

void MGReveal::_pickTarget() {
    // Draws again while the cell has already given a find. At most one cell is barred when this
    // runs, so a free one is soon hit.
    do _target = {utils::randomInt(0, _device->getColumns() - 1), utils::randomInt(0, _device->getRows() - 1)};
    while (utils::contains(_foundCells, _target));
}

// --- the beginning

void MGReveal::playStartSound() { playEffect("minigames/mg_revealstart"); }

// The reticle looks around in the scene until it has the place.
void MGReveal::onShown() {
    constexpr float kLookTime = 1.9f;
    // The reticle's moves take 0.4 + 0.4 + 0.2 + 0.2 + 0.2 = 1.4 s, so it rests on the region for
    // half a second before the device comes.
    utils::callAfterDelay(this, &MGReveal::_slideIn, kLookTime);
    const CCPoint middle = _scene->getPosition(), place = _scene->convertToWorldSpace({_region.getMidX(), _region.getMidY()});
    // Makes the reticle as wide as the region looks on screen: 300 pixels at a scene scale of 0.5
    // are 150 points, which is scale 0.25 for a reticle of 600.
    const float scale = _region.size.width * _scene->getScale() / _reticle->getContentSize().width;
    // A running action keeps its own progress, so each blink in the sequence has to be a new
    // object.
    const auto blink = [] { return CCSequence::create(CCFadeOut::create(0.1f), CCFadeIn::create(0.1f)); };
    _reticle->runAction(CCSequence::create(CCEaseSineOut::create(CCMoveTo::create(0.4f, middle + CCPoint(60, -40))),
                                           CCEaseSineIn::create(CCMoveTo::create(0.4f, place)), blink(), blink(), CCScaleTo::create(0.2f, scale)));
}

void MGReveal::_slideIn() {
    const CCPoint place(getWindowSize().width / 2, getWindowSize().height - kDeviceTop);
    _device->setVisible(true);
    // The lines start from the end of the sequence, as they belong to a device at rest.
    _device->runAction(CCSequence::create(CCEaseSineOut::create(CCMoveTo::create(1, place)), CCCallFunc::create(this, &MGReveal::_drawLines)));
}

void MGReveal::_drawLines() {
    _scene->setVisible(false);  // the device covers it
    _reticle->setVisible(false);
    // drawLines() starts the lines and tells how long they take, and the banner waits for that
    // time.
    utils::callAfterDelay(this, &MGReveal::showIntroBanner, _device->drawLines());
}

void MGReveal::onGameStarted() {
    setDelegate(this);
    setTouchEnabled(true);
    _isBusy = false;
}

// --- the player's hand

bool MGReveal::layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) {
    // A first touch lights its cell just as a move does; true claims the touch so that its later
    // events come here.
    layerTouchMoved(layer, touch, event);
    return true;
}

void MGReveal::layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) {
    const Cell cell = _device->getCellAt(touch->getLocation());
    // During a look the light stays as it is. Off the grid, or over a cell that is used up, it
    // goes out.
    if (!_isBusy) _highlight(_isFree(cell) ? cell : Cell());
}

void MGReveal::layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) {
    const Cell cell = _device->getCellAt(touch->getLocation());
    // The light goes out even when the release doesn't count. Since only the release starts a
    // look, the player can slide to a better cell or off the grid first.
    _highlight({});
    if (!_isBusy && _isFree(cell)) _probe(cell);
}

bool MGReveal::_isFree(Cell cell) const {
    const auto has = [cell](const std::vector<Cell>& cells) { return utils::contains(cells, cell); };
    return !cell.isNone() && !has(_foundCells) && !has(_closedCells);
}

void MGReveal::_highlight(Cell cell) {
    // Moves within one cell end here, or the light would restart and click at each of them.
    if (cell == _highlighted) return;
    // The old mark fades and removes itself, while _light already turns to the new one.
    if (_light) _light->runAction(CCSequence::create(CCFadeOut::create(0.3f), CCRemoveSelf::create()));
    _light = cell.isNone() ? nullptr : _device->addMark(cell, "reveal_green_box");
    _highlighted = cell;
    if (_light) playEffect("minigames/mg_revealclick");
}

// --- looking into a cell

void MGReveal::_probe(Cell cell) {
    constexpr float kTime = 0.7f, kShare = 0.7f;
    constexpr int kPatience = 3;
    _isBusy = true;
    ++_probes;
    // A beginner's third look succeeds wherever it is, so the cell of a find need not be _target.
    // _probes is never set back, so this help comes once.
    const bool isFound = cell == _target || (_probes == kPatience && helpsBeginner(getClue()));
    // The win is recorded before the find is shown, and _found is already raised when _showFind()
    // runs.
    if (isFound && ++_found == _items) recordWin();
    // Closed at once; a find empties this list again and puts the cell among the found ones.
    _closedCells.push_back(cell);
    CCNodeRGBA* box = _device->addMark(cell, "reveal_black_box");
    if (GAFAsset* film = GAFAsset::create(std::string(kFolder) + "magnifier.gaf")) {
        GAFAnimatedObject* magnifier = film->createObjectAndRun(true);
        magnifier->setScale(utils::getNodeFitScale(magnifier, _device->getCellSize() * kShare));
        box->addChild(magnifier);
    }
    box->runAction(CCSequence::create(CCDelayTime::create(kTime), CCRemoveSelf::create()));
    const auto show = [this, cell, isFound](CCNode*) {
        if (isFound) _showFind(cell);
        else _miss(cell);
        // After the last find the grid stays locked. Otherwise it opens at once, while the cross
        // or the reward is still moving.
        _isBusy = _found == _items;
    };
    runAction(CCSequence::create(CCDelayTime::create(kTime), CCCallFunc::create(show)));
}

void MGReveal::_miss(Cell cell) {
    playEffect("case/cse_profileswap");
    CCNodeRGBA* box = _device->addMark(cell, "reveal_red_box");
    CCSprite* cross = addSprite(box, "reveal_red_cross");
    const float scale = utils::getNodeFitScale(cross, _device->getCellSize() * 0.7f);
    cross->setScale(scale * 2);
    cross->setOpacity(0);
    cross->runAction(CCSpawn::create(CCScaleTo::create(0.1f, scale), CCFadeIn::create(0.1f)));
    // The wait of 0.6 s is shorter than the 0.7 s of another look, so the direction is told before
    // a next find can change _target.
    box->runAction(
        CCSequence::create(CCDelayTime::create(0.6f), CCCallFunc::create([this, cell](CCNode*) { _showDirection(cell); }), CCRemoveSelf::create()));
}

void MGReveal::_showDirection(Cell cell) {
    // The longer distance wins, and a tie goes sideways. From a miss at column 2, row 5 to a
    // target at column 6, row 3 the distances are 4 and -2, so the way is {1, 0}, to the right. On
    // a miss the two cells differ, so the chosen distance is never zero.
    const int columns = _target.column - cell.column, rows = _target.row - cell.row;
    const bool isUpright = std::abs(columns) < std::abs(rows);
    const Cell way = isUpright ? Cell{0, rows < 0 ? -1 : 1} : Cell{columns < 0 ? -1 : 1, 0};
    playEffect("ho/ho_help");
    _ruleOut(cell, way);
    CCNodeRGBA* box = _device->addMark(cell, "reveal_black_box");
    CCSprite* arrow = addSprite(box, "reveal_arrow");
    constexpr float kMargin = 60, kStart = 0.3f;
    const CCSize size = _device->getCellSize();
    // Rows count down but points count up, so the opposite of a way down, row 1, is a positive y.
    // The arrow starts there and slides to the middle.
    const CCPoint back(static_cast<float>(-way.column) * size.width, static_cast<float>(way.row) * size.height);
    arrow->setScale(utils::getNodeFitScale(arrow, {size.width - kMargin, size.height - kMargin}));
    // Rotation is clockwise from an arrow that points up: up 0, right 90, down 180, left -90.
    arrow->setRotation(isUpright ? 90 + 90 * static_cast<float>(way.row) : 90 * static_cast<float>(way.column));
    arrow->setPosition(back * kStart);
    arrow->runAction(CCMoveTo::create(0.2f, CCPointZero));
}

// All cells that don't lie ahead, those beside this one included.
void MGReveal::_ruleOut(Cell cell, Cell way) {
    constexpr GLubyte kOpacity = 150;
    for (int i = 0; i < _device->getColumns() * _device->getRows(); ++i) {
        const Cell other{i % _device->getColumns(), i / _device->getColumns()};
        // Positive only beyond this cell along the way: from column 2 with way {1, 0}, column 3
        // gives 1 and stays, column 2 gives 0 and is closed. The target gives a positive number
        // too, so it is never ruled out.
        const bool isAhead = (other.column - cell.column) * way.column + (other.row - cell.row) * way.row > 0;
        // Cells closed earlier keep their one mark and aren't listed twice.
        if (isAhead || !_isFree(other)) continue;
        _device->addMark(other, "reveal_black_box")->setOpacity(kOpacity);
        _closedCells.push_back(other);
    }
    // The sweep runs away from the target, over the cells just closed.
    _device->addSweep(cell, {static_cast<float>(-way.column), static_cast<float>(way.row)});
}

// --- something is there

void MGReveal::_showFind(Cell cell) {
    playEffect("minigames/mg_revealfind");
    // Has to come before clearMarks(), which destroys the mark that _light points to.
    _highlight({});
    _device->clearMarks();
    // The next target may lie in a cell that was ruled out for the last one.
    _closedCells.clear();
    // Listed before _pickTarget(), so that the next target can't fall on the same cell.
    _foundCells.push_back(cell);
    if (_found < _items) _pickTarget();
    _showItem(cell);
    _showFindText(cell);
    _flyToSlot(cell);
}

// It jumps out, and then lies there in grey.
void MGReveal::_showItem(Cell cell) {
    CCNodeRGBA* box = _device->addFind(cell);
    auto* picture = autoreleased(new ShaderGrey<CCSprite>);
    // Without a picture the blue box alone marks the find.
    if (_itemPicture.empty() || !picture->initWithFile(_itemPicture)) return;
    const float scale = utils::getNodeFitScale(picture, _device->getCellSize() * 0.9f);
    const auto scaleTo = [](float factor) { return CCEaseSineOut::create(CCScaleTo::create(0.2f, factor)); };
    picture->setGreyContrast(0.8f);
    picture->setScale(scale);
    picture->setOpacity(0);
    // The grey shader is set only at the end, so the picture jumps out in colour.
    picture->runAction(CCSequence::create(CCFadeIn::create(0.2f), scaleTo(scale * 3), scaleTo(scale),
                                          CCCallFunc::create([](CCNode* node) { node->setShaderProgram(getShaderGrey()); })));
    box->addChild(picture);
}

void MGReveal::_showFindText(Cell cell) {
    const std::string count = std::to_string(_found) + "/" + std::to_string(_items);
    Textfield* text = Textfield::create(TextManager::toUpperCase(TextManager::getText("MGCollectWin") + " " + count), TextStyle(64), TextStroke(4));
    if (!text) return;
    const CCSize size = text->boundingBox().size;
    const CCPoint place = _device->convertToWorldSpace(_device->getCentre(cell)) + CCPoint(0, _device->getCellSize().height / 2 + size.height);
    // Kept at least 192 points below the window's top, also for a find in the upper rows.
    text->setPosition(keepBetweenSides(place.x, size.width), std::min(place.y, getWindowSize().height - 2 * kDeviceTop));
    text->setOpacity(0);
    text->runAction(CCSequence::create(CCFadeIn::create(0.2f), CCMoveBy::create(1, {0, 50}), CCFadeOut::create(0.2f), CCRemoveSelf::create()));
    getOverlayLayer()->addChild(text);
}

void MGReveal::_flyToSlot(Cell cell) {
    CCNodeRGBA* reward = CCNodeRGBA::create();
    // Lets the fade at the end reach both sprites.
    reward->setCascadeOpacityEnabled(true);
    reward->setPosition(_device->getCentre(cell));
    for (const char* frame : {"reveal_roundedburst", "reveal_particle_star"}) {
        addSprite(reward, frame);
    }
    const CCPoint slot = _device->getSlotPlace(), bend = utils::getArcControlPoint(reward->getPosition(), slot, 1, 0.4f);
    reward->runAction(CCSequence::create(CCEaseOut::create(CCBezierTo::create(0.7f, bend, bend, slot), 2),
                                         CCCallFunc::create(this, &MGReveal::_onArrived),
                                         CCSpawn::create(CCScaleTo::create(0.2f, 0.1f), CCFadeOut::create(0.2f)), CCRemoveSelf::create()));
    _device->addChild(reward, 1);
}

void MGReveal::_onArrived() {
    const float time = _device->countFind(_itemPicture);
    // Counts arrivals, because _found is already complete while the last reward still flies. The
    // time lets the device finish its own show.
    if (++_arrived == _items) utils::callAfterDelay(this, &MGReveal::endGame, time);
}

}  // namespace vorlane
