#include "Screens/Map/MapDistrictCover.h"

#include "Case/CurrentCity.h"
#include "Json/CCJSONConverter.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kMargin = 80;
constexpr float kPictureScale = 1.498f;
const CCPoint kFirstCityCorners[] = {{0, 0}, {1119, 0}, {2314, 0}, {908, 831}, {3318, 0}};  // of districts 2 to 6, from the map's upper left

}  // namespace

MapDistrictCover::MapDistrictCover(int cityId, int currentDistrict, const CCSize& mapSize)
    : _cityId(cityId), _currentDistrict(currentDistrict), _mapSize(mapSize) {}

MapDistrictCover* MapDistrictCover::create(int cityId, int currentDistrict, const CCSize& mapSize) {
    auto* cover = autoreleased(new MapDistrictCover(cityId, currentDistrict, mapSize));
    const int districts = CurrentCity::getInstance()->getCity().getDistrictCount();
    if (cityId == 1) cover->_buildStripes(districts);
    else cover->_buildPictures(districts);
    return cover;
}

void MapDistrictCover::_buildStripes(int districts) {
    CCNode* shapes = CCNode::create();
    for (int district = std::max(2, _currentDistrict + 1); district <= std::min(districts, 6); ++district) {
        CCSprite* shape = CCSprite::create("data/app/ui/map/map_1_district_" + std::to_string(district) + ".png");
        if (!shape) continue;
        const CCPoint& corner = kFirstCityCorners[district - 2];
        shape->setAnchorPoint({0, 1});
        shape->setPosition(corner.x + kMargin + 1, _mapSize.height - corner.y + kMargin);
        shapes->addChild(shape);
        _covers.push_back(shape);
    }
    if (_covers.empty()) return;
    CCSprite* stripes = utils::createRepeatedSprite("data/app/ui/map/map_1_stripes.png", _mapSize.width + kMargin + 1, _mapSize.height + kMargin);
    if (!stripes) return;
    stripes->setAnchorPoint(CCPointZero);
    CCClippingNode* clip = CCClippingNode::create(shapes);
    clip->setAlphaThreshold(0);
    clip->addChild(stripes);
    addChild(clip);
}

std::string MapDistrictCover::_getPicture(int district) const {
    const std::string city = std::to_string(_cityId);
    return FileUtils::resolveContentPath("city_" + city + "/common/ui/map_" + city + "_district_" + std::to_string(district) + ".webp");
}

void MapDistrictCover::_buildPictures(int districts) {
    if (_currentDistrict >= districts) return;
    const std::string file = FileUtils::resolveContentPath("city_" + std::to_string(_cityId) + "/common/ui/district_cover_coord.json");
    CCDictionary* corners = CCJSONConverter::sharedConverter()->dictionaryFromString(FileUtils::readFile(file));
    for (int district = _currentDistrict + 1; district <= districts; ++district) {
        const std::string picture = _getPicture(district);
        CCSprite* cover = picture.empty() ? nullptr : CCSprite::create(picture);
        if (!cover) continue;
        CCArray* corner = utils::getArrayForKey(corners, std::to_string(district));
        cover->setAnchorPoint({0, 1});
        cover->setScale(kPictureScale);
        cover->setPosition(kPictureScale * utils::getIntAtIndex(corner, 0) + 66, _mapSize.height - kPictureScale * utils::getIntAtIndex(corner, 1) + 95);
        addChild(cover);
        _covers.push_back(cover);
    }
}

// --- uncovering

void MapDistrictCover::playUnlock(MapDistrictCoverDelegate* delegate) {
    _delegate = delegate;
    if (_covers.empty()) {
        utils::callAfterDelay(this, &MapDistrictCover::_endUnlock, 0.01f);
        return;
    }
    const RefPtr<CCSprite> cover = _covers.front();
    _covers.erase(_covers.begin());
    cover->removeFromParent();
    addChild(cover);  // above the others, and in the first city out of the stripes
    if (_cityId == 1) {
        cover->setOpacity(0);
        cover->runAction(CCSequence::create(CCFadeIn::create(0.5f), CCFadeOut::create(0.5f)));
        utils::callAfterDelay(this, &MapDistrictCover::_endUnlock, 1);
        return;
    }
    _flashSilhouette(cover);
    cover->runAction(CCSequence::create(CCDelayTime::create(0.92f), CCEaseSineOut::create(CCMoveBy::create(0.8f, {0, 100}))));
    cover->runAction(CCSequence::create(CCDelayTime::create(1.02f), CCFadeTo::create(0.2f, 0)));
    utils::callAfterDelay(this, &MapDistrictCover::_endUnlock, 1.52f);
}

void MapDistrictCover::_flashSilhouette(CCSprite* cover) {
    const CCSize size = cover->getContentSize();
    CCSprite* silhouette = utils::createSilhouette(cover, ccWHITE, static_cast<int>(size.width), static_cast<int>(size.height));
    if (!silhouette) return;
    silhouette->setPosition(size.width / 2, size.height / 2);
    silhouette->setOpacity(0);
    cover->addChild(silhouette);
    const auto flash = [](float duration) { return CCSequence::create(CCFadeTo::create(duration, 225), CCFadeTo::create(duration, 0)); };
    silhouette->runAction(CCSequence::create(CCRepeat::create(flash(0.07f), 3), CCDelayTime::create(0.5f), flash(0.2f)));
}

void MapDistrictCover::_endUnlock() {
    ++_currentDistrict;
    if (_delegate) _delegate->onCoverUnlocked();
}

}  // namespace vorlane
