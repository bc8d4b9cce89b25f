/*
 * Turns the records of a scene file into nodes, each showing either a picture from the sprite
 * sheet or a GAF film. The constructor settles which of the two it is, and addTo then builds the
 * node with its parts; before that there is no picture or film for the later calls to act on. A
 * film also gets a hidden still drawn from it, which showStill, setBrightness and createPicture
 * use.
 */
#include "Screens/Stage/HOItem.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <limits>
#include <utility>

#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"
#include "json/CCJSONObject.h"

namespace vorlane {

namespace {

CCPoint parsePlace(const std::string& text) {
    CCPoint place;
    std::sscanf(text.c_str(), "%f,%f", &place.x, &place.y);
    return place;
}

// A number, or its digits as text.
int readClass(CCJSONArray* record) {
    constexpr int kIndex = 3;
    return record->getKind(kIndex) == kCCJSONString ? std::atoi(record->getString(kIndex).c_str()) : record->getInt(kIndex);
}

}  // namespace

std::vector<HOItem::Record> HOItem::readRecords(const std::string& sceneFile) {
    std::vector<Record> records;
    const RefPtr<CCJSONArray> scene = CCJSONArray::create(FileUtils::readFile(sceneFile));
    for (int i = 1; scene && i < scene->count(); ++i) {  // the first is a header
        CCJSONArray* entry = scene->getArray(i);
        if (!entry) continue;
        Record record;
        record.name = entry->getString(0);
        record.place = parsePlace(entry->getString(1));
        // An entry with just a name and a place keeps the record's defaults: no effect, class 0,
        // node -1.
        if (entry->count() > 2) {
            record.effect = entry->getString(2);
            record.itemClass = readClass(entry);
            record.nodeId = entry->getInt(4, -1);
        }
        records.push_back(record);
    }
    return records;
}

HOItem::HOItem(const Record& record, const std::string& sceneName)
    : _record(record), _sceneName(sceneName), _frameName(record.name + "_" + sceneName + ".png") {
    const bool hasEffect = record.effect.rfind("fx_", 0) == 0;
    // The scene's frames must be in the cache before an item is created, because a name that is
    // not found there makes it an animation.
    _animated = hasEffect || !CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName(_frameName);
}

// Boxes are larger than what they hold: in two at once the finger is on the smaller thing.
HOItem* HOItem::findAt(const std::vector<HOItem*>& items, const CCPoint& place, float reach) {
    HOItem* found = nullptr;
    // Pairs compare distance first and size second. Inside a box the distance is 0, so of two
    // overlapping boxes one of 50 x 40 (2000) wins over one of 300 x 200 (60000). On a full tie
    // the earlier item stays.
    std::pair<float, float> least(reach, std::numeric_limits<float>::max());  // distance and size
    for (HOItem* item : items) {
        const CCRect box = item->getNode()->boundingBox();
        const CCPoint nearest(std::clamp(place.x, box.getMinX(), box.getMaxX()), std::clamp(place.y, box.getMinY(), box.getMaxY()));
        const std::pair<float, float> rank(nearest.getDistance(place), box.size.width * box.size.height);
        if (rank >= least) continue;
        found = item;
        least = rank;
    }
    return found;
}

HOItem* HOItem::create(const Record& record, const std::string& sceneName) { return autoreleased(new HOItem(record, sceneName)); }

// The copy shares only the record and the scene name; it starts without a node, neither found nor
// hinted.
HOItem* HOItem::createCopy() const { return create(_record, _sceneName); }

std::string HOItem::getText() const { return TextManager::getText(_record.name); }

// --- in the scene

void HOItem::addTo(CCNode* layer, int z, const std::string& animationFolder) {
    _node = CCNodeRGBA::create();
    _node->setCascadeOpacityEnabled(true);
    _node->setAnchorPoint({0.5f, 0.5f});
    if (_animated) {
        const std::string film = FileUtils::getFileNameOrPath(_record.effect.empty() ? _record.name : _record.effect);  // from no other folder
        _addFilm(animationFolder + "/" + film + ".gaf");
    } else {
        _picture = autoreleased(new ShaderBrightSatCont<CCSprite>);
        _picture->initWithSpriteFrameName(_frameName);
        _addPart(_picture);
    }
    const CCSize size = _node->getContentSize();
    // Goes from an upper left corner with y down to a middle with y up. In a layer 1294 high,
    // place (100, 50) and a size of 80 x 60 give x = 179.64 + 40 = 219.64 and y = 1294 - 89.82 -
    // 30 = 1174.18.
    _node->setPosition(_record.place.x * kSceneScale + size.width / 2,
                       layer->getContentSize().height - _record.place.y * kSceneScale - size.height / 2);
    layer->addChild(_node, z);
}

void HOItem::_addFilm(const std::string& path) {
    GAFAsset* asset = GAFAsset::create(path);
    // Without its film the item keeps an empty node, so getNode still works after addTo.
    if (!asset) return;
    _film = asset->createObject(true);
    if (CCSprite* still = _film->renderToSprite()) {
        _picture = autoreleased(new ShaderBrightSatCont<CCSprite>);
        _picture->initWithTexture(still->getTexture(), still->getTextureRect());
        // What is rendered into a texture comes out upside down; createPicture flips its copy for
        // the same reason.
        _picture->setFlipY(true);
        _addPart(_picture);
        _picture->setVisible(false);
    }
    // Added after the still, so the node ends up with the film's size.
    _addPart(_film);
    _film->start();
}

// The node takes the part's size; the part's own anchor keeps its place.
void HOItem::_addPart(CCNode* part) {
    const CCSize size = part->getContentSize() * kSceneScale;
    part->setScale(kSceneScale);
    part->setPosition(part->getAnchorPoint().x * size.width, part->getAnchorPoint().y * size.height);
    _node->setContentSize(size);
    _node->addChild(part);
}

CCSprite* HOItem::createPicture() const {
    CCSprite* picture = nullptr;
    if (!_animated) picture = CCSprite::createWithSpriteFrameName(_frameName);
    else if (_picture) picture = CCSprite::createWithTexture(_picture->getTexture(), _picture->getTextureRect());
    if (!picture) return nullptr;
    picture->setFlipY(_animated);
    picture->setScale(kSceneScale);
    return picture;
}

void HOItem::setBrightness(float factor) {
    if (!_picture) return;
    // The shader is switched on with the first factor other than 1; going back to 1 keeps it and
    // resets only the value.
    if (factor != 1) _picture->setShaderProgram(getShaderBrightSatCont());
    _picture->setBrightness(factor);
}

int HOItem::getCurrentFrame() const { return _film ? _film->getCurrentFrame() : 0; }

void HOItem::setFrame(int frame) {
    if (_film) _film->gotoAndPlay(frame);
}

void HOItem::stopAnimation() {
    if (_film) _film->stop();
}

void HOItem::showStill() {
    // Without a still the film stays visible, so no gap appears in the scene.
    if (!_film || !_picture) return;
    _film->setVisible(false);
    _picture->setVisible(true);
}

}  // namespace vorlane
