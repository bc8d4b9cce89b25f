/*
 * Builds a cover for the districts beyond the current one and takes them away one at a time.
 * create picks a builder by city, and the builder pushes one entry per district into _covers, null
 * where nothing could be made, so that the front entry belongs to the next district. playUnlock
 * picks an animation by the kind of that front node. Its paths all end in _endUnlock, which drops
 * the entry, advances _currentDistrict and calls the delegate. A second playUnlock has to wait for
 * that call, because until then the front is still the same cover.
 */
#include "Screens/Map/MapDistrictCover.h"

#include "Case/CurrentCity.h"
#include "Case/District.h"
#include "Json/CCJSONConverter.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

enum { kCityWithStripes = 1, kCityWithFilms = 2 };
constexpr float kMargin = 80;
constexpr float kPictureScale = 1.498f, kFilmScale = 2;
// Indexed by district minus 2, so the range has to be checked before a lookup.
const CCPoint kFirstCityCorners[] = {{0, 0}, {1119, 0}, {2314, 0}, {908, 831}, {3318, 0}};  // of districts 2 to 6, from the map's upper left

// Where covers overlap, some lie above others.
int getOrder(int cityId, int district) {
    // Indexed by district; the higher number lies on top. District 4 gets 4 and district 5 gets 3,
    // so 4 covers the edge of 5.
    constexpr int kSixthCity[] = {0, 0, 1, 0, 4, 3, 2};
    // Each district lies above those with lower numbers, except the tenth, which goes to the
    // bottom.
    if (cityId == 4) return district == 10 ? 0 : district;
    return cityId == 6 && district <= 6 ? kSixthCity[district] : 0;
}

}  // namespace

MapDistrictCover::MapDistrictCover(int cityId, int currentDistrict, const CCSize& mapSize)
    : _cityId(cityId), _currentDistrict(currentDistrict), _mapSize(mapSize) {}

MapDistrictCover* MapDistrictCover::create(int cityId, int currentDistrict, const CCSize& mapSize) {
    auto* cover = autoreleased(new MapDistrictCover(cityId, currentDistrict, mapSize));
    const int districts = CurrentCity::getInstance()->getCity().getDistrictCount();
    if (cityId == kCityWithStripes) cover->_buildStripes(districts);
    else if (cityId == kCityWithFilms) cover->_buildFilms(districts);
    else cover->_buildPictures(districts);
    return cover;
}

// --- building

std::string MapDistrictCover::_getFile(const std::string& name) const {
    return FileUtils::resolveContentPath("city_" + std::to_string(_cityId) + "/common/ui/" + name);
}

void MapDistrictCover::_buildStripes(int districts) {
    CCNode* shapes = CCNode::create();
    for (int district = _currentDistrict + 1; district <= districts; ++district) {
        const bool hasPlace = district >= 2 && district <= 6;
        CCSprite* shape = hasPlace ? CCSprite::create("data/app/ui/map/map_1_district_" + std::to_string(district) + ".png") : nullptr;
        // A null is pushed too, or the later covers would move forward and be taken for the wrong
        // district.
        _covers.push_back(shape);
        if (!shape) continue;
        const CCPoint& corner = kFirstCityCorners[district - 2];
        shape->setAnchorPoint({0, 1});
        // The table counts y downwards and cocos2d upwards, hence the subtraction. District 5 with
        // its corner at 908, 831 lands at x = 989 and y = map height - 751.
        shape->setPosition(corner.x + kMargin + 1, _mapSize.height - corner.y + kMargin);
        shapes->addChild(shape);
    }
    if (shapes->getChildrenCount() == 0) return;
    CCSprite* stripes = utils::createRepeatedSprite("data/app/ui/map/map_1_stripes.png", _mapSize.width + kMargin + 1, _mapSize.height + kMargin);
    if (!stripes) return;
    stripes->setAnchorPoint(CCPointZero);
    CCClippingNode* clip = CCClippingNode::create(shapes);
    // With a threshold of 0 the stripes show just where a shape has some alpha. At the default of
    // 1 there is no alpha test, and they would fill the whole rectangle of each shape.
    clip->setAlphaThreshold(0);
    clip->addChild(stripes);
    addChild(clip);
}

CCPoint MapDistrictCover::_getCorner(CCDictionary* corners, int district) const {
    CCArray* corner = utils::getArrayForKey(corners, std::to_string(district));
    const int x = utils::getIntAtIndex(corner, 0), y = utils::getIntAtIndex(corner, 1);
    // For a corner of 100, 200 a film goes to x = 180 and y = height - 120. A picture goes to x =
    // 215.8 and y = height - 204.6, as its coordinates are scaled along with it.
    if (_cityId == kCityWithFilms) return {x + kMargin, _mapSize.height - y + kMargin};
    return {kPictureScale * x + 66, _mapSize.height - kPictureScale * y + 95};
}

// A film shows its first picture until the district is uncovered.
void MapDistrictCover::_buildFilms(int districts) {
    CCDictionary* corners = CCJSONConverter::sharedConverter()->dictionaryFromString(FileUtils::readFile(_getFile("district_cover_coord.json")));
    for (int district = _currentDistrict + 1; district <= districts; ++district) {
        // This cover comes first; a film is loaded only where there is none.
        CCNode* cover = _createSuperLocked(district);
        const std::string file = _getFile("city2_unlock_district" + std::to_string(district) + ".gaf");
        if (GAFAsset* film = cover || file.empty() ? nullptr : GAFAsset::create(file)) {
            cover = film->createObject();
            cover->setScale(kFilmScale);
        }
        _covers.push_back(cover);
        if (!cover) continue;
        cover->setPosition(_getCorner(corners, district));
        addChild(cover);
    }
}

// Of a district that is not out yet.
CCNode* MapDistrictCover::_createSuperLocked(int district) const {
    const District* locked = CurrentCity::getInstance()->getDistrict(district);
    if (!locked || locked->getStatus() != "superlocked") return nullptr;
    CCSprite* cover = CCSprite::createWithSpriteFrameName("district" + std::to_string(district) + "SuperLocked");
    // The corner given to it later is its upper left one.
    if (cover) cover->setAnchorPoint({0, 1});
    return cover;
}

void MapDistrictCover::_buildPictures(int districts) {
    CCDictionary* corners = CCJSONConverter::sharedConverter()->dictionaryFromString(FileUtils::readFile(_getFile("district_cover_coord.json")));
    for (int district = _currentDistrict + 1; district <= districts; ++district) {
        const std::string file = _getFile("map_" + std::to_string(_cityId) + "_district_" + std::to_string(district) + ".webp");
        CCSprite* cover = file.empty() ? nullptr : CCSprite::create(file);
        _covers.push_back(cover);
        if (!cover) continue;
        cover->setAnchorPoint({0, 1});
        cover->setScale(kPictureScale);
        cover->setPosition(_getCorner(corners, district));
        // The z-order is given here and read back in _liftPicture.
        addChild(cover, getOrder(_cityId, district));
    }
}

// --- uncovering

void MapDistrictCover::playUnlock(MapDistrictCoverDelegate* delegate) {
    // Kept as a bare pointer, so the delegate has to live until _endUnlock has called it.
    _delegate = delegate;
    CCNode* cover = _covers.empty() ? nullptr : _covers.front();
    // In the city with films a superlocked cover is a plain sprite; it fails this cast and is
    // lifted like a picture.
    auto* film = dynamic_cast<GAFAnimatedObject*>(cover);
    if (film && film->getTotalFrames() > 1) {
        film->setPlaybackDelegate(this);
        film->start();
    } else if (cover && _cityId == kCityWithStripes) {
        _fadeShape(cover);
    } else if (auto* picture = dynamic_cast<CCSprite*>(cover)) {
        _liftPicture(picture);
    } else {
        // Nothing to uncover, but the delegate is still told from a later call and not from inside
        // playUnlock.
        utils::callAfterDelay(this, &MapDistrictCover::_endUnlock, 0.01f);
    }
}

void MapDistrictCover::onAnimationFinished(GAFAnimatedObject* film) {
    // A second finish before the delayed call would otherwise schedule _endUnlock twice, and the
    // next district would lose its cover as well.
    film->setPlaybackDelegate(nullptr);
    utils::callAfterDelay(this, &MapDistrictCover::_endUnlock, 0.01f);  // it still plays
}

// It comes out of the stripes, so that they don't cover the district any more.
void MapDistrictCover::_fadeShape(CCNode* shape) {
    // The parent's reference goes with removeFromParent, so this one keeps the shape alive until
    // addChild. Its position still fits, as the nodes it comes out of were never moved from the
    // origin.
    const RefPtr<CCNode> held = shape;
    shape->removeFromParent();
    addChild(shape);
    static_cast<CCSprite*>(shape)->setOpacity(0);
    // Half a second in and half a second out, which is the second that _endUnlock waits for.
    shape->runAction(CCSequence::create(CCFadeIn::create(0.5f), CCFadeOut::create(0.5f)));
    utils::callAfterDelay(this, &MapDistrictCover::_endUnlock, 1);
}

void MapDistrictCover::_liftPicture(CCSprite* picture) {
    // The same z-order gives it a new order of arrival, and that decides among equals. Covers with
    // a higher z-order stay above it.
    reorderChild(picture, picture->getZOrder());  // above those beside it
    _flashSilhouette(picture);
    // The two actions run side by side. The picture rises from 0.92 s and is invisible by 1.22 s,
    // so its removal at 1.52 s cuts off the end of the move unseen.
    picture->runAction(CCSequence::create(CCDelayTime::create(0.92f), CCEaseSineOut::create(CCMoveBy::create(0.8f, {0, 100}))));
    picture->runAction(CCSequence::create(CCDelayTime::create(1.02f), CCFadeTo::create(0.2f, 0)));
    utils::callAfterDelay(this, &MapDistrictCover::_endUnlock, 1.52f);
}

void MapDistrictCover::_flashSilhouette(CCSprite* picture) {
    const CCSize size = picture->getContentSize();
    CCSprite* silhouette = utils::createSilhouette(picture, ccWHITE, static_cast<int>(size.width), static_cast<int>(size.height));
    if (!silhouette) return;
    // A child lives in the unscaled space of the picture, so the content size is used and not the
    // bounding box.
    silhouette->setPosition(size.width / 2, size.height / 2);
    silhouette->setOpacity(0);
    picture->addChild(silhouette);
    const auto flash = [](float in, float out) { return CCSequence::create(CCFadeTo::create(in, 225), CCFadeTo::create(out, 0)); };
    // Three flashes of 0.14 s and the pause make 0.92 s, when the lift begins. The last flash
    // takes 0.6 s more and ends at 1.52 s together with _endUnlock. A change to one of these times
    // has to be made in _liftPicture too.
    silhouette->runAction(CCSequence::create(CCRepeat::create(flash(0.07f, 0.07f), 3), CCDelayTime::create(0.5f), flash(0.2f, 0.4f)));
}

void MapDistrictCover::_endUnlock() {
    if (!_covers.empty()) {
        if (CCNode* cover = _covers.front()) cover->removeFromParent();
        // A null entry is erased as well, which keeps the front in step with _currentDistrict.
        _covers.erase(_covers.begin());
    }
    ++_currentDistrict;
    // Called last, so that a delegate that starts the next unlock from here finds the next cover
    // at the front.
    if (_delegate) _delegate->onCoverUnlocked();
}

}  // namespace vorlane
