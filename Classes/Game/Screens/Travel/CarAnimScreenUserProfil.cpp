#include "Screens/Travel/CarAnimScreenUserProfil.h"

#include "Font/Textfield.h"
#include "Managers/Social/FriendManager.h"
#include "Player/Player.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kPictureSize = 136;
constexpr float kBorderWidth = 175;
constexpr float kBorderOffset = 20;

}  // namespace

CarAnimScreenUserProfil* CarAnimScreenUserProfil::create(User* user, bool isPlayer) {
    auto* profile = autoreleased(new CarAnimScreenUserProfil);
    profile->_build(user, isPlayer);
    return profile;
}

CarAnimScreenUserProfil::~CarAnimScreenUserProfil() {
    if (!_request) return;
    _request->setDelegate(nullptr);
    ImageCacheManager::getInstance()->cancel(_request);
}

void CarAnimScreenUserProfil::_build(User* user, bool isPlayer) {
    setCascadeOpacityEnabled(true);
    const std::string text = isPlayer ? Player::getInstance()->getDisplayFirstName() : user->getFirstName();
    Textfield* name = Textfield::createWithStyle(text, TextStyle(0, 64));
    name->setAnchorPoint({isPlayer ? 0.0f : 1.0f, 1});
    name->setPosition(isPlayer ? CCPoint(160, 140) : CCPoint(-160, 0));
    addChild(name);
    _addPicture(user, isPlayer ? 1 : -1);
}

// The side is 1 for a picture above and to the right of this node, -1 for one below and to the left.
void CarAnimScreenUserProfil::_addPicture(User* user, float side) {
    auto* picture = CCNodeRGBA::create();
    picture->setCascadeOpacityEnabled(true);
    picture->setPosition(side * kPictureSize / 2, side * kPictureSize / 2);
    addChild(picture, 10);
    _picture = picture;

    CCNode* portrait = FriendManager::createFramedAvatar(user, CCSize(kPictureSize, kPictureSize), "car_anim_grey");
    _picture->addChild(portrait ? portrait : AssetManager::getInstance()->createSprite("car_anim_default_picture"));
    if (!user->isSilhouette()) _requestPicture(user->getPicture());

    CCSprite* border = AssetManager::getInstance()->createSprite("car_anim_picture_border");
    border->setScale(kBorderWidth / border->getContentSize().width);
    border->setAnchorPoint(side > 0 ? CCPoint(0, 0) : CCPoint(1, 1));
    border->setPosition(-side * kBorderOffset, -side * kBorderOffset);
    addChild(border, 10);
}

void CarAnimScreenUserProfil::_requestPicture(const std::string& url) {
    _request = new HttpImageRequest(url, _picture);
    _request->setImageParams(static_cast<int>(kPictureSize), static_cast<int>(kPictureSize), HttpImageRequest::kStretch);
    _request->setDelegate(this);
    HttpImageRequest* request = _request;
    if (!ImageCacheManager::getInstance()->request(request)) return;
    _request = nullptr;
    delete request;
}

}  // namespace vorlane
