/*
 * Dragging the brush leaves stamp sprites in a batch node. On each frame of play, update() renders
 * the waiting stamps into the powder texture, empties the batch and reads back only the area they
 * covered. Pixels with enough powder are struck from _hidden, and the share of struck pixels
 * drives the percentage and finally ends the game. The powder sprite and the picture sprite both
 * use that one texture, so they change without further calls. Places count from the picture's
 * middle but pixels from its lower left corner, hence the shifts by half its size.
 */
#include "Screens/Minigames/MGScratch.h"

#include <algorithm>
#include <cmath>

#include "Font/Textfield.h"
#include "Screens/Minigames/MGScratchBrush.h"
#include "Screens/Minigames/MinigameCounter.h"
#include "Screens/Minigames/MinigameTopBar.h"
#include "Screens/Minigames/TwoTextureSprite.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr const char* kStrokeSound = "minigames/mg_scratch_brushloop";
constexpr const char* kReminderSound = "minigames/mg_scratch_inactivity";
constexpr const char* kSparkleSound = "ho/mg_scorelp";
constexpr float kPictureScale = 2;
constexpr float kSpray = 30;  // how far powder flies
constexpr float kTextScale = 0.55f;

// The spread is in the caller's own units: crumbs and clouds live in the workpiece, which is
// scaled by 2, so their 30 points look like 60 on the table, while sparks are placed on the table
// itself.
CCPoint getSprayed(const CCPoint& place) { return place + CCPoint(utils::randomFloat(-kSpray, kSpray), utils::randomFloat(-kSpray, kSpray)); }

// Rows from the bottom. The picture that it drew for that is handed out, too, when it is asked for.
std::vector<unsigned char> readAlphas(CCSprite* sprite, int width, int height, RefPtr<CCRenderTexture>* picture) {
    const RefPtr<CCRenderTexture> canvas = CCRenderTexture::create(width, height);
    canvas->begin();
    sprite->draw();  // without its place and scale
    canvas->end();
    std::vector<unsigned char> pixels(static_cast<std::size_t>(width * height * 4)), alphas;
    canvas->readPixels(0, 0, width, height, pixels.data());
    // Each pixel has four bytes with alpha last, so the pixel at x, y ends up at y * width + x.
    for (std::size_t i = 3; i < pixels.size(); i += 4) alphas.push_back(pixels[i]);
    if (picture) *picture = canvas;
    return alphas;
}

std::string pickFrame(const std::string& name, int count) { return name + std::to_string(utils::randomInt(1, count)); }

}  // namespace

MGScratch* MGScratch::create(ClueNode* clue) { return autoreleased(new MGScratch(clue)); }

MGScratch::MGScratch(ClueNode* clue)
    : MinigameScreen(clue, MinigameKind::Scratch), _strokeSound(SoundManager::kNothing), _sparkleSound(SoundManager::kNothing) {}

MGScratch::~MGScratch() {
    // A looping sound would outlast the screen. The table has this object as its delegate, so that
    // tie is cut too; _table is null if buildGame() never ran.
    _stopStrokeSound();
    if (_table) _table->setDelegate(nullptr);
}

std::vector<std::string> MGScratch::getSoundEffects() {
    std::vector<std::string> sounds = MinigameScreen::getSoundEffects();
    sounds.insert(sounds.end(), {kSparkleSound, kReminderSound, kStrokeSound});
    return sounds;
}

// --- building

void MGScratch::buildGame() {
    // The order matters: the floor goes beneath the table, the pad takes its place from the
    // workpiece, and the workpiece joins the table after pad, box and display so that it is drawn
    // over them.
    _buildFloor();
    _table = SimpleLayer::create("", false);
    _table->setDelegate(this);
    getBackgroundLayer()->addChild(_table);
    _workpiece = CCNode::create();
    // With the origin in the window's middle, going down by half the bar's height centres it in
    // the room below the bar: a bar of 100 lowers it by 50.
    _workpiece->setPosition(-300, -static_cast<float>(getTopBar()->getHeight()) / 2);
    _workpiece->setScale(kPictureScale);
    _buildTable();
    _buildDisplay();
    _table->addChild(_workpiece);
    _buildPictures();
}

// It stays where it is while the table slides in.
void MGScratch::_buildFloor() {
    if (!utils::hasOwnInterface()) addDesk(getBackgroundLayer(), false);  // the powder stands there
}

void MGScratch::_buildTable() {
    _pad = addSprite(_table, "scratch_pad", _workpiece->getPosition());
    _powderBox = addSprite(_table, "scratch_powder");
    // The scales come first, because boundingBox() includes them and the box is placed by the
    // measured sizes.
    utils::scaleToWidth(_pad, utils::hasOwnInterface() ? 1205 : 1230, true);
    const CCRect pad = _pad->boundingBox();
    _powderBox->setScale(2);
    // Half the box is added because its position is its middle. What stays clear between the two
    // edges is 8 % of the pad's width, about 98 points for a pad of 1230.
    const float gap = 0.08f * pad.size.width + _powderBox->boundingBox().size.width / 2;
    _powderBox->setPosition(pad.getMaxX() + gap, pad.getMinY() + 0.3f * pad.size.height);
}

// It waits to the right of the window.
void MGScratch::_buildDisplay() {
    _display = addSprite(_table, "scratch_lcd");
    if (!utils::hasOwnInterface()) _display->setScale(2);
    // The scaled size serves to place the display on the table, the unscaled one to place its
    // children, which are scaled along with it.
    const CCSize size = _display->boundingBox().size, inside = _display->getContentSize();
    // Its left edge touches the window's right edge: with a window of 2000 and a display of 300, x
    // is 1150 and the edge lies at 1000. The height is set anew in onGameStarted().
    _display->setPosition((getWindowSize().width + size.width) / 2, getWindowSize().height / 2 - 280 - size.height / 2);
    const CCPoint middle(inside.width / 2, inside.height / 2);
    if (utils::hasOwnInterface()) {
        _counter = MinigameCounter::create(0, true, 0.2f, 60);
        _counterView = MinigameCounterView::createPercent(inside.width * 0.92f);
        _counterView->setPosition(middle.x, inside.height * 0.05f);
        _display->addChild(_counterView);
        return;
    }
    TextStyle style(64);
    _percentText = Textfield::createWithStyle("0%", style);
    Textfield* label = Textfield::createWithStyle(TextManager::getText("MGScratchPercentageRevealed"), style);
    if (!_percentText || !label) return;
    _percentText->setScale(kTextScale);
    _percentText->setPosition(middle + CCPoint(-4, 30));
    label->setScale(utils::getNodeFitScale(label, {119, 27}));
    label->setPosition(middle + CCPoint(-7, 2));
    _display->addChild(_percentText);
    _display->addChild(label);
}

// From below: the thing as it is, the powder on it, and what the powder shows.
void MGScratch::_buildPictures() {
    CCSprite* cover = CCSprite::create(findResource(0, ".webp"));
    CCSprite* hidden = CCSprite::create(findResource(1, ".webp"));
    // This and the later early returns all leave _brush null, which onGameStarted() takes as the
    // sign that there is nothing to play.
    if (!cover || !hidden) return;
    _width = static_cast<int>(hidden->getContentSize().width);
    _height = static_cast<int>(hidden->getContentSize().height);
    _hidden = readAlphas(hidden, _width, _height, &_picture);
    // Clear pixels have nothing to reveal and stay out of the total: of 100 pixels with 40 clear
    // ones, 60 count as the whole.
    _hiddenCount = static_cast<int>(_hidden.size()) - static_cast<int>(std::count(_hidden.begin(), _hidden.end(), 0));

    _powder = CCRenderTexture::create(_width, _height);
    // A batch node draws all its children with one texture, so the slide, tap and pop frames must
    // share a sheet. It gets no parent here; _spreadStamps() draws it by hand.
    _stamps = CCSpriteBatchNode::createWithTexture(createSprite("scratch_slide_black")->getTexture(), 29);
    CCTexture2D* powder = _powder->getSprite()->getTexture();
    TwoTextureSprite* picture = TwoTextureSprite::create(_picture->getSprite()->getTexture(), powder, "mask", "mask");
    _powderSprite = TwoTextureSprite::create(powder, _createGrains(cover), "mask", "mask");
    _pictureSprite = picture;
    if (!_powderSprite || !_pictureSprite) return;
    picture->setStrength(2);
    // Render textures hold their rows from the bottom, so they would stand on their heads without
    // the flip.
    for (CCSprite* sprite : {_powderSprite, _pictureSprite}) sprite->setFlipY(true);
    _clouds = CCNode::create();
    _brush = MGScratchBrush::create();
    for (CCNode* node : {static_cast<CCNode*>(cover), static_cast<CCNode*>(_powderSprite), static_cast<CCNode*>(_pictureSprite), _clouds}) {
        _workpiece->addChild(node);
    }
    if (!_brush) return;
    _brush->setRotation(35);
    _brush->setOpacity(0);
    _workpiece->addChild(_brush);
}

// Grains of many shades, only where the thing lies.
CCTexture2D* MGScratch::_createGrains(CCSprite* cover) const {
    std::vector<unsigned char> grains;
    // The cover is read at the hidden picture's size, so that each grain matches one powder pixel.
    // Its rows also run from the bottom, as those of the powder texture do, and one flip suits
    // both.
    for (const unsigned char alpha : readAlphas(cover, _width, _height, nullptr)) {
        // All four bytes get the same value, so a grain's colour is already multiplied by its
        // alpha. A shade of 200 on a cover alpha of 128 gives 100; where the cover is clear, it
        // gives 0 and no powder shows.
        grains.insert(grains.end(), 4, static_cast<unsigned char>(utils::randomInt(100, 250) * alpha / 255));
    }
    auto* texture = autoreleased(new CCTexture2D);
    texture->initWithData(grains.data(), kCCPixelFormatRGBA8888, _width, _height, cover->getContentSize());
    return texture;
}

// --- the beginning

void MGScratch::onShown() {
    _table->setPosition(0, -getWindowSize().height);
    _table->runAction(CCSequence::create(CCMoveTo::create(0.5f, CCPointZero), CCCallFunc::create(this, &MGScratch::showIntroBanner)));
}

void MGScratch::onGameStarted() {
    // An empty total would also make _countRevealed() divide by zero.
    if (!_brush || _hiddenCount == 0) return endGame();  // nothing can come to light
    _table->setTouchEnabled(true);
    // The display's upper edge is lined up with the pad's, then it slides in sideways until it
    // stands above the powder box.
    _display->setPositionY(_pad->boundingBox().getMaxY() - _display->boundingBox().size.height / 2);
    _display->runAction(CCEaseSineOut::create(CCMoveTo::create(0.5f, {_powderBox->getPositionX(), _display->getPositionY()})));
    _brush->setScale(2);
    // Also turns the hairs upright, as the brush got its rotation after its head was made.
    _brush->rest();
    _brush->runAction(CCEaseSineOut::create(CCFadeIn::create(1)));
    _brush->runAction(CCEaseSineOut::create(CCEaseBackOut::create(CCScaleTo::create(1, 1))));
}

// --- the player's hand

bool MGScratch::layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) {
    const CCPoint place = _workpiece->convertTouchToNodeSpace(touch);
    // True even for a touch that misses the brush, so that its end still reaches
    // layerTouchEnded(), which may answer with a reminder. While one finger holds the brush,
    // others can't take it.
    if (_isWon || _finger || !_brush->containsPoint(place)) return true;
    _finger = touch;
    // Keeps the brush from jumping to the finger. Gripped at (14, 50) with the brush at (10, 20),
    // the offset is (4, 30), and a finger at (24, 50) puts the brush at (20, 20). _getBrushPlace()
    // needs it set first.
    _grip = place - _brush->getPosition();
    _hasMoved = false;
    const CCPoint start = _getBrushPlace(touch);
    _sprinkle(start);
    _stamp("scratch_tap_black", start, 1.5f);
    _brush->setPosition(start);
    _brush->rest();
    SoundManager::getInstance()->playEffect("common/ui_button");
    return true;
}

void MGScratch::layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) {
    if (_isWon || touch != _finger) return;
    const CCPoint from = _brush->getPosition(), to = _getBrushPlace(touch);
    const float distance = to.getDistance(from);
    _stroke(from, to);
    _brush->setPosition(to);
    _hasMoved = true;
    // While moves keep coming, this holds off the pause in update() that silences the stroke
    // sound.
    _sinceMove = 0;
    if (distance > 1 && _sincePuff > 0.03f) _puff(to);
    // The loop starts only when none is running; after a pause the next real move starts it again.
    if (distance > 2 && _strokeSound == SoundManager::kNothing) _strokeSound = SoundManager::getInstance()->playEffect(kStrokeSound, true);
}

void MGScratch::layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) {
    constexpr float kPatience = 1;
    if (_isWon) return;
    if (touch != _finger) {
        // A touch beside the free brush brings the reminder early, once the brush has lain idle
        // for more than a second.
        if (!_finger && _idle > kPatience) _remind();
        return;
    }
    _finger = nullptr;
    _idle = 0;
    _stopStrokeSound();
    _brush->rest();
    // A drag ends in loose crumbs. A mere tap presses a second print, after the one from its
    // beginning.
    if (_hasMoved) _sprinkle(_brush->getPosition());
    else _stamp("scratch_tap_black", _brush->getPosition(), 1.5f);
}

CCPoint MGScratch::_getBrushPlace(CCTouch* touch) const {
    const CCPoint place = _workpiece->convertTouchToNodeSpace(touch) - _grip;
    const float right = static_cast<float>(_width) / 2, top = static_cast<float>(_height) / 2;
    // Keeps the brush over the picture: at a width of 600, x stays from -285 to 270. std::clamp
    // needs the lower bound not above the upper one, so the picture must measure at least 45 each
    // way.
    return {std::clamp(place.x, 15 - right, right - 30), std::clamp(place.y, 15 - top, top - 30)};
}

// --- powder

void MGScratch::_stroke(const CCPoint& from, const CCPoint& to) {
    constexpr float kStep = 25, kSprinkling = 0.3f;
    const float distance = to.getDistance(from);
    // Runs backwards from the new place. A move of 60 stamps at its end and at 25 and 50 before
    // it, but not at its start, which the previous stamp covered. With no distance the loop is
    // skipped, and with it the division.
    for (float way = 0; way < distance; way += kStep) {
        const CCPoint place = to + (from - to) * (way / distance);
        if (utils::random01() < kSprinkling) _sprinkle(place);
        _stamp("scratch_slide_black", place, 1);
    }
    const float edge = static_cast<float>(_width) / 2;
    _brush->sway(to.x - from.x, utils::mapRange(to.x, -edge, edge, 8, -8, true));
}

// It lies along the way from the last one.
void MGScratch::_stamp(const std::string& frame, const CCPoint& place, float scale) {
    CCSprite* stamp = addSprite(_stamps, frame, place);
    const CCPoint way = place - _lastStamp;
    // With x before y, atan2 gives the angle clockwise from upwards, as node rotations count: a
    // way of (10, 0) gives 90 degrees. No way at all gives 0.
    stamp->setRotation(static_cast<float>(std::atan2(way.x, way.y) * 180 / M_PI));
    stamp->setScale(scale);
    _lastStamp = place;
}

void MGScratch::_sprinkle(const CCPoint& place) {
    // Crumbs join the same batch as the strokes, so they too become powder and help to reveal the
    // picture.
    for (int i = utils::randomInt(3, 8); i > 0; --i) {
        CCSprite* crumb = addSprite(_stamps, pickFrame("scratch_pop_black", 5), getSprayed(place));
        crumb->setRotation(utils::randomFloat(0, 360));
        crumb->setScale(utils::randomFloat(1, 2));
        crumb->setOpacity(static_cast<GLubyte>(utils::randomInt(50, 255)));
    }
}

void MGScratch::_puff(const CCPoint& place) {
    CCSprite* cloud = addSprite(_clouds, pickFrame("scratch_cloud", 3), getSprayed(place));
    // Limits the clouds, as layerTouchMoved() asks for more than 0.03 seconds between two. They
    // are mere decoration and never reach the powder texture.
    _sincePuff = 0;
    const float scale = utils::randomFloat(0.4f, 0.8f), duration = utils::randomFloat(1, 1.7f);
    cloud->setRotation(utils::randomFloat(0, 360));
    cloud->setOpacity(static_cast<GLubyte>(utils::randomInt(20, 100)));
    cloud->setScale(scale);
    cloud->runAction(CCScaleTo::create(duration, 1.8f * scale));
    cloud->runAction(CCSequence::create(CCFadeOut::create(duration), CCRemoveSelf::create()));
}

void MGScratch::update(float dt) {
    constexpr float kReminderTime = 7, kStrokePause = 0.05f;
    // Comes before the check for the end, so that the number can still run up to 100 after the
    // win.
    if (_counter) {
        _counter->update(dt);
        _counterView->setFirstValue(_counter->getValue());
    }
    if (_isWon || !isPlaying()) return;
    for (float* time : {&_sinceMove, &_sincePuff, &_sinceSparkle}) *time += dt;
    // A finger that holds still sends no moves, so the sound has to be stopped from here.
    if (_sinceMove > kStrokePause) _stopStrokeSound();
    _idle = _finger ? 0 : _idle + dt;
    if (_idle > kReminderTime) _remind();
    // Touches only collect stamps; drawing and counting them happens once a frame, however many
    // moves came in between.
    _spreadStamps();
}

void MGScratch::_spreadStamps() {
    if (_stamps->getChildrenCount() == 0) return;
    const CCPoint middle(static_cast<float>(_width) / 2, static_cast<float>(_height) / 2);
    // Begins with a real stamp, since joining with an empty rectangle would stretch the area to
    // the origin.
    CCRect area = static_cast<CCNode*>(_stamps->getChildren()->objectAtIndex(0))->boundingBox();
    for (CCNode* stamp : _stamps->getChildren()->as<CCNode>()) area = area.unionRect(stamp->boundingBox());
    // Moves the stamps from places around the middle to pixels from the corner: in a picture of
    // 600 by 400, a stamp at (0, 0) lands on (300, 200). The counted area gets the same shift
    // below.
    _stamps->setPosition(middle);
    // begin() doesn't clear the texture, so powder builds up over the frames. The stamps must go
    // afterwards, or they would be laid on again in the next one.
    _powder->begin();
    _stamps->visit();
    _powder->end();
    _stamps->removeAllChildren();
    _countRevealed({area.origin + middle, area.size});
}

// Looks only at the pixels of the area, which new powder has reached.
void MGScratch::_countRevealed(const CCRect& area) {
    constexpr float kEnoughPowder = 0.15f, kEnoughPicture = 0.97f, kSparklePause = 0.05f;
    // The upper bounds are exclusive, hence the 1: an area up to 120.4 still includes column 120.
    // Stamps may hang over the picture's edge, so everything is cut to its size.
    const int left = std::max(0, static_cast<int>(area.getMinX())), right = std::min(_width, static_cast<int>(area.getMaxX()) + 1);
    const int bottom = std::max(0, static_cast<int>(area.getMinY())), top = std::min(_height, static_cast<int>(area.getMaxY()) + 1);
    if (left >= right || bottom >= top) return;
    std::vector<unsigned char> powder(static_cast<std::size_t>((right - left) * (top - bottom) * 4));
    _powder->readPixels(left, bottom, right - left, top - bottom, powder.data());
    CCPoint last;
    const int before = _revealedCount;
    // i walks over the alphas of the small area without gaps, while _hidden is indexed by the full
    // width of the picture.
    for (int y = bottom, i = 3; y < top; ++y) {
        for (int x = left; x < right; ++x, i += 4) {
            unsigned char& hidden = _hidden[static_cast<std::size_t>(y * _width + x)];
            // The need for powder follows the pixel's own alpha: at 255 the bound is 38.25, so 39
            // is enough, while a faint edge pixel needs less.
            if (hidden == 0 || powder[static_cast<std::size_t>(i)] < kEnoughPowder * hidden) continue;
            // Zero marks the pixel as done, so it is counted once however often the brush returns.
            hidden = 0;
            ++_revealedCount;
            last = CCPoint(static_cast<float>(x - _width / 2), static_cast<float>(y - _height / 2));
        }
    }
    if (_revealedCount == before) return;
    if (_sinceSparkle > kSparklePause) _sparkle(last);
    const float share = static_cast<float>(_revealedCount) / static_cast<float>(_hiddenCount);
    // Fractions are cut off, so 0.965 shows as 96. The last few percent are given to the player,
    // and onGameEnded() sets the 100.
    if (share >= kEnoughPicture) endGame();
    else _showPercent(static_cast<int>(share * 100));
}

void MGScratch::_showPercent(int percent) {
    if (percent == _percent) return;
    _percent = percent;
    if (_counter) _counter->setValue(percent);
    if (!_percentText) return;
    _percentText->setString(std::to_string(percent) + "%");
    // A bounce still running would fight the new one over the scale. The new one ends at the
    // normal scale, wherever it began.
    _percentText->stopAllActions();
    _percentText->runAction(CCSequence::create(CCScaleTo::create(0.1f, 0.68f), CCScaleTo::create(0.1f, kTextScale)));
}

// Flies from the new piece of the picture to the display.
void MGScratch::_sparkle(const CCPoint& place) {
    _sinceSparkle = 0;
    if (!_display) return;
    // Turns a place in the picture into one on the table: (100, 50) lies 200 to the right of the
    // workpiece's position and 100 above it.
    const CCPoint start = _workpiece->getPosition() + place * kPictureScale, end = _display->getPosition();
    for (int i = 0; i < 3; ++i) {
        CCSprite* spark = addSprite(_table, pickFrame("scratch_sparkle", 3));
        const CCPoint from = getSprayed(start), control = utils::getArcControlPoint(from, end, -1, 0.5f);
        spark->setPosition(from);
        spark->runAction(CCSequence::create(CCEaseInOut::create(CCBezierTo::create(0.7f, control, control, end), 2), CCRemoveSelf::create()));
    }
    // Sparkles can follow each other quickly, so the earlier sound is cut off instead of piling
    // up.
    SoundManager::getInstance()->stopEffect(_sparkleSound);
    _sparkleSound = SoundManager::getInstance()->playEffectWithParams(kSparkleSound, false, 1, 0, 3);
}

void MGScratch::_remind() {
    // The next reminder by itself is then another 7 seconds away.
    _idle = 0;
    _brush->wobble();
    SoundManager::getInstance()->playEffect(kReminderSound);
}

void MGScratch::_stopStrokeSound() {
    if (_strokeSound != SoundManager::kNothing) SoundManager::getInstance()->stopEffect(_strokeSound);
    // Marks the loop as gone, so that further calls do nothing and the next move can start a new
    // one.
    _strokeSound = SoundManager::kNothing;
}

// --- the end

void MGScratch::onGameEnded() {
    if (_isWon) return;
    // From here on touches and the counting in update() are ignored, and a second call returns at
    // once.
    _isWon = true;
    _table->setTouchEnabled(false);
    _stopStrokeSound();
    _showPercent(100);
    playEndSound();
    // Without a brush the sprites used below may be missing as well, so the popup opens directly.
    // Otherwise _flashPicture() opens it when its animation is over.
    if (!_brush) return _openEndPopup();
    _brush->runAction(CCFadeOut::create(1));
    _brush->runAction(CCScaleTo::create(1, 1.1f));
    _powderSprite->runAction(CCEaseSineOut::create(CCFadeOut::create(0.6f)));
    _flashPicture();
}

// The whole picture, without powder, shines up in white.
void MGScratch::_flashPicture() {
    constexpr float kTime = 0.6f;
    // A plain sprite of the full texture replaces the masked one, so the pixels that never got
    // powder appear too.
    CCSprite* picture = CCSprite::createWithTexture(_picture->getSprite()->getTexture());
    picture->setFlipY(true);
    _workpiece->addChild(picture);
    _pictureSprite->removeFromParent();
    _pictureSprite = picture;
    picture->runAction(CCSequence::create(CCScaleTo::create(kTime, 1.3f), CCScaleTo::create(kTime, 1)));
    // Runs beside the scaling, and opens the popup after 0.6 + 0.6 + 0.5 = 1.7 seconds. It hangs
    // on the picture and not on the light, so it comes even if no silhouette could be made.
    picture->runAction(CCSequence::create(CCFadeTo::create(kTime, 55), CCFadeTo::create(kTime, 255), CCDelayTime::create(0.5f),
                                          CCCallFunc::create(this, &MGScratch::_openEndPopup)));
    CCSprite* light = utils::createSilhouette(picture, ccWHITE, _width, _height);
    if (!light) return;
    light->setOpacity(0);
    light->runAction(CCSequence::create(CCScaleTo::create(kTime, 1.3f), CCScaleTo::create(kTime, 1)));
    light->runAction(CCSequence::create(CCFadeTo::create(kTime, 200), CCFadeTo::create(kTime, 0), CCRemoveSelf::create()));
    _workpiece->addChild(light);
}

}  // namespace vorlane
