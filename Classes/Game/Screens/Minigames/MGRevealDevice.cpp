/*
 * Draws the scanner and turns window points into cells and back. Its parts hang from the node's
 * origin, so most places have a negative y; the grid starts at _gridCorner, its upper left corner,
 * and rows count downward from there. Marks and finds lie on separate layers, so that the marks
 * can be cleared while the finds stay. The own interface swaps the housing and replaces the lamps
 * and text with a counter view, and countFind() serves both.
 */
#include "Screens/Minigames/MGRevealDevice.h"

#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Minigames/MinigameCounter.h"
#include "Shader/ShaderNodes.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// The grid keeps this size for any number of cells: 8 by 6 gives cells of about 190.9 by 199.7,
// and 9 by 7 about 169.7 by 171.1.
constexpr CCSize kGrid(1527, 1198);
// The items share the lamps: one item lights all 18, two light 9 each.
constexpr int kLamps = 18;
// Upward from the lowest lamp, so the top one lies at -810 + 17 * 33 = -249.
constexpr float kLampStep = 33;
constexpr CCPoint kLowestLamp(-804, -810), kCountPlace(-827, -850), kSlotPlace(-804, -1108);
constexpr float kSlotSize = 210;

// Draws a part of a picture, blurred, so that it fills the grid.
CCSprite* renderBlurred(CCTexture2D* scene, const CCRect& region) {
    CCSprite* whole = CCSprite::createWithTexture(scene);
    // With its corner at the origin, the region's pixels are also the node's points.
    whole->setAnchorPoint(CCPointZero);
    CCSprite* part = utils::renderNodeRectToSprite(whole, region);
    auto* blurred = autoreleased(new ShaderBlur<CCSprite>);
    if (!part || !blurred->initWithTexture(part->getTexture())) return nullptr;
    blurred->setShaderProgram(getShaderBlur());
    blurred->setBlurSize({0.25f, 0.25f});
    // One factor for both sides has to cover the grid, so a region of other proportions hangs
    // over; the clipping node cuts that off.
    blurred->setScale(utils::getNodeFillScale(blurred, kGrid));
    // Rendered once more, so that the blur is part of the picture and need not be worked out in
    // each frame.
    return utils::renderNodeToSprite(blurred, false, {0.5f, 0.5f});
}

}  // namespace

MGRevealDevice* MGRevealDevice::create(int items, int columns, int rows, bool ownInterface) {
    auto* device = autoreleased(new MGRevealDevice(items, columns, rows, ownInterface));
    device->_buildScreen();
    device->_buildHousing();
    device->_buildCounter();
    device->_buildSlot();
    return device;
}

// The own interface has its grid 30 points further right.
MGRevealDevice::MGRevealDevice(int items, int columns, int rows, bool ownInterface)
    : _items(items), _columns(columns), _rows(rows), _ownInterface(ownInterface), _gridCorner(ownInterface ? -575.0f : -605.0f, -127) {}

// --- building, from back to front

void MGRevealDevice::_buildScreen() {
    QBDrawNode* window = QBDrawNode::create();
    // The clipping node sits at the grid's upper left corner, so its window reaches down from
    // there. The shape only limits what is seen of the close-up that showCloseUp() adds.
    window->drawRect({CCPoint(0, -kGrid.height), kGrid}, {1, 1, 1, 1});
    _closeUp = CCClippingNode::create(window);
    _closeUp->setPosition(_gridCorner);
    addChild(_closeUp);
    // One point higher than the grid at the top and one lower at the bottom, so that no seam shows
    // at these edges.
    utils::scaleToSize(_addPart("reveal_screen", _gridCorner + CCPoint(0, 1), {0, 1}), kGrid.width + 1, kGrid.height + 2);

    if (!_ownInterface) _addStrips();
    // The order sets what covers what: finds over marks, and marks over lines.
    for (CCNode** layer : {&_lines, &_marks, &_finds}) {
        *layer = CCNode::create();
        addChild(*layer);
    }
}

// As on an old television.
void MGRevealDevice::_addStrips() {
    constexpr int kStrips = 100;
    // A batch draws all strips in one go, which needs them to share this one texture.
    CCSpriteBatchNode* strips = CCSpriteBatchNode::createWithTexture(createSprite("reveal_screen_lines")->getTexture(), kStrips);
    strips->setPosition(_gridCorner);
    for (int i = 0; i < kStrips; ++i) {
        // Each strip is 1198 / 100 = 11.98 points high and hangs from its upper edge, so strip 50
        // starts 599 below the corner.
        CCSprite* strip = addSprite(strips, "reveal_screen_lines", {0, -static_cast<float>(i) * kGrid.height / kStrips});
        utils::scaleToSize(strip, kGrid.width, kGrid.height / kStrips);
        strip->setAnchorPoint({0, 1});
    }
    addChild(strips);
}

void MGRevealDevice::_buildHousing() {
    const CCPoint middle = _gridCorner + CCPoint(kGrid.width, -kGrid.height) / 2;
    _addPart("reveal_device_left", {_gridCorner.x, middle.y}, {1, 0.5f});
    _addPart("reveal_device_truck", kSlotPlace, {0.5f, 0.5f});
    if (_ownInterface) {
        // At scale 2 the panel measures 1626 by 1298, about 50 points more than the grid on each
        // side.
        addPanel(this, "reveal_device_frame", {813, 649}, middle)->setScale(2);
        return;
    }
    // Behind everything else, although it is added late.
    _addPart("reveal_device_cable", {700, 0}, {0.5f, 0})->setZOrder(-1);
    _addPart("reveal_device_right", {_gridCorner.x + kGrid.width, middle.y}, {0, 0.5f});
    _addPart("reveal_device_top", {middle.x, _gridCorner.y}, {0.5f, 0});
    _addPart("reveal_device_bottom", {middle.x, _gridCorner.y - kGrid.height}, {0.5f, 1});
}

void MGRevealDevice::_buildCounter() {
    // Either _counter or the lamps and _count are built, never both, so countFind() checks each
    // before use.
    if (_ownInterface) {
        _counter = MinigameCounterView::create(MinigameCounterView::kTwoNumbers, 1, "mg_common_counter_", "mg_common_counter_slash",
                                               "mg_common_counter_background", "mg_common_counter_divider", 0.8f);
        _counter->build(kSlotSize, 0, _items);
        _counter->setPosition(kCountPlace);
        return addChild(_counter);
    }
    // The dark lamps stay; countFind() puts lit ones over them.
    for (int i = 0; i < kLamps; ++i) _addPart("reveal_gauge_off", kLowestLamp + CCPoint(0, kLampStep * static_cast<float>(i)), {0.5f, 0.5f}, 1);
    const auto addText = [this](const std::string& words, float anchorX) {
        Textfield* text = Textfield::create(words, TextStyle(64), TextStroke(4));
        if (!text) return text;
        text->setScale(1.2f);
        text->setAnchorPoint({anchorX, 1});
        text->setPosition(kCountPlace);
        addChild(text);
        return text;
    };
    // The number ends where the slash begins, so the two parts meet at kCountPlace whatever their
    // width.
    _count = addText("0", 1);
    addText("/" + std::to_string(_items), 0);
}

void MGRevealDevice::_buildSlot() {
    _slot = CCNode::create();
    _slot->setPosition(kSlotPlace);
    addChild(_slot);
    // Stays until the first find whose picture can be loaded takes its place.
    addSprite(_slot, "reveal_interrogation");
}

CCSprite* MGRevealDevice::_addPart(const char* frame, const CCPoint& place, const CCPoint& anchor, float scale) {
    CCSprite* part = addSprite(this, frame, place);
    part->setScale(scale);
    part->setAnchorPoint(anchor);
    return part;
}

void MGRevealDevice::showCloseUp(CCTexture2D* scene, const CCRect& region) {
    CCSprite* picture = scene ? renderBlurred(scene, region) : nullptr;
    // Without a picture the screen stays empty, and the game can still be played.
    if (!picture) return;
    picture->setPosition(kGrid.width / 2, -kGrid.height / 2);
    _closeUp->addChild(picture);
}

float MGRevealDevice::drawLines() {
    constexpr float kStep = 0.1f, kFadeTime = 0.3f;
    // Only the lines between cells: 8 by 6 has 5 + 7 = 12, rows first.
    const int rowLines = _rows - 1, count = rowLines + _columns - 1;
    for (int i = 0; i < count; ++i) {
        const bool isRow = i < rowLines;
        const CCPoint start = isRow ? CCPoint(0, -getCellSize().height * static_cast<float>(i + 1))
                                    : CCPoint(getCellSize().width * static_cast<float>(i - rowLines + 1), 0);
        CCSprite* line = addSprite(_lines, "reveal_screen_blue_line", _gridCorner + start);
        utils::scaleToWidth(line, isRow ? kGrid.width : kGrid.height, false);
        line->setAnchorPoint({0, 0.5f});
        // A column's line is the same sprite turned clockwise about its left end, so it runs down
        // from the top edge and needs the grid's height as its length.
        line->setRotation(isRow ? 0 : 90);
        line->setOpacity(0);
        line->runAction(CCSequence::create(CCDelayTime::create(static_cast<float>(i) * kStep), CCFadeIn::create(kFadeTime)));
    }
    // For 12 lines this is 1.5 s; the last one starts at 1.1 s and is complete at 1.4 s.
    return static_cast<float>(count) * kStep + kFadeTime;
}

// --- cells

CCSize MGRevealDevice::getCellSize() const { return {kGrid.width / static_cast<float>(_columns), kGrid.height / static_cast<float>(_rows)}; }

MGRevealDevice::Cell MGRevealDevice::getCellAt(const CCPoint& point) const {
    const CCPoint place = convertToNodeSpace(point) - _gridCorner;
    // Points on the edge count as outside, which keeps the indices below the numbers of columns
    // and rows.
    if (place.x <= 0 || place.x >= kGrid.width || place.y >= 0 || place.y <= -kGrid.height) return {};
    // On 8 by 6, a point 400 right of the corner and 500 below it gives 2.09 and 2.50, so column
    // 2, row 2.
    return {static_cast<int>(place.x / getCellSize().width), static_cast<int>(-place.y / getCellSize().height)};
}

CCPoint MGRevealDevice::getCentre(Cell cell) const {
    return _gridCorner +
           CCPoint((static_cast<float>(cell.column) + 0.5f) * getCellSize().width, -(static_cast<float>(cell.row) + 0.5f) * getCellSize().height);
}

CCNodeRGBA* MGRevealDevice::addMark(Cell cell, const char* frame) { return _addBox(_marks, cell, frame); }
CCNodeRGBA* MGRevealDevice::addFind(Cell cell) { return _addBox(_finds, cell, "reveal_blue_box"); }
// Destroys the boxes that addMark() gave out, so a caller that kept one has to forget it first.
void MGRevealDevice::clearMarks() { _marks->removeAllChildren(); }

CCNodeRGBA* MGRevealDevice::_addBox(CCNode* layer, Cell cell, const char* frame) {
    CCNodeRGBA* box = CCNodeRGBA::create();
    box->setCascadeOpacityEnabled(true);
    box->setPosition(getCentre(cell));
    layer->addChild(box);
    CCSprite* ground = addSprite(box, frame);
    // Only the ground is scaled, so what a caller adds to the box keeps its own size, with the
    // cell's centre as its origin.
    utils::scaleToSize(ground, getCellSize().width, getCellSize().height);
    return box;
}

// The way is one step with y up. A way up or down moves a band as wide as the grid, a way to the
// side one as high as the grid, turned by 90 degrees; both travel one cell's height while they
// fade.
void MGRevealDevice::addSweep(Cell cell, const CCPoint& way) {
    CCSprite* sweep = addSprite(_marks, "reveal_white_scan");
    const bool isRow = way.x == 0;
    const CCPoint centre = getCentre(cell), middle = _gridCorner + CCPoint(kGrid.width, -kGrid.height) / 2;
    utils::scaleToSize(sweep, isRow ? kGrid.width : kGrid.height, isRow ? getCellSize().height : getCellSize().width);
    sweep->setRotation(isRow ? 0 : 90);
    sweep->setPosition(isRow ? CCPoint(middle.x, centre.y) : CCPoint(centre.x, middle.y));
    sweep->runAction(
        CCSequence::create(CCSpawn::create(CCMoveBy::create(0.5f, way * getCellSize().height), CCFadeOut::create(0.5f)), CCRemoveSelf::create()));
}

// --- what was found

CCPoint MGRevealDevice::getSlotPlace() const { return kSlotPlace; }

float MGRevealDevice::countFind(const std::string& picture) {
    // Later finds leave the picture in the slot and only repeat its appearance.
    if (++_found == 1) _showInSlot(picture);
    playAppearance(_slot, CCPointZero, 2);
    if (_count) _count->setString(std::to_string(_found));
    if (_counter) _counter->setFirstValue(_found);
    // Multiplied before dividing, so the shares join without a gap and the last find always
    // reaches lamp 18. With two items the finds light lamps 0 to 8 and 9 to 17.
    const int first = (_found - 1) * kLamps / _items, end = _found * kLamps / _items;
    for (int i = first; i < end && !_ownInterface; ++i) {
        CCSprite* lamp = _addPart("reveal_gauge_on", kLowestLamp + CCPoint(0, kLampStep * static_cast<float>(i)), {0.5f, 0.5f}, 1);
        if (!lamp) break;
        lamp->setOpacity(0);
        lamp->runAction(CCSequence::create(CCDelayTime::create(static_cast<float>(i - first) * 0.1f), CCFadeIn::create(0.3f)));
    }
    // One item takes 18 * 0.1 + 0.3 = 2.1 s, each of two takes 1.2 s. The own interface gets the
    // same time, though it has no lamps.
    return static_cast<float>(end - first) * 0.1f + 0.3f;
}

void MGRevealDevice::_showInSlot(const std::string& path) {
    CCSprite* picture = path.empty() ? nullptr : CCSprite::create(path);
    // Leaves before the slot is emptied, so a missing picture keeps the old content.
    if (!picture) return;
    const float scale = utils::getNodeFitScale(picture, {kSlotSize, kSlotSize});
    picture->setScale(scale * 3);
    picture->setOpacity(0);
    picture->runAction(CCSpawn::create(CCScaleTo::create(0.2f, scale), CCFadeIn::create(0.2f)));
    _slot->removeAllChildren();
    _slot->addChild(picture);
}

}  // namespace vorlane
