/*
 * Shows the drive to a scene and then starts that scene. build() sets up the passing city and the
 * caption while the curtain may still cover the screen; update() waits until the curtain has gone,
 * and then adds the riders, the sounds, the timer and the touches. The timer and a tap both lead
 * to _arrive(), which takes effect once and hands stage and partner to the current case. Without a
 * case, a stage or a needed partner the drive doesn't begin and the player is sent back.
 */
#include "Screens/Travel/CarAnimScreen.h"

#include "App/VorlaneGame.h"
#include "App/cityLook.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Player/Player.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Travel/CarAnimScreenUserProfil.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

constexpr float kDriveTime = 2.5f;
constexpr float kDotTime = 0.3f;
constexpr int kDots = 3;
constexpr float kCaptionY = 150;
constexpr float kRiderDistance = 85, kRiderScale = 0.55f;
constexpr float kProfileMargin = 60;
const ccColor4B kGround = {35, 44, 76, 255};

// A layer of what passes by: a frame of the loaded sheets, or a film or picture of the city. Its place is from the middle of the
// window's lower edge.
struct View {
    // A name without a dot is a sprite frame, one with a dot is a file in the folder of the
    // current city.
    const char* picture;
    float x, y, scale;
    float drift = 0;  // to the left while the car drives
};

// By city, from back to front.
const std::vector<View> kViews[] = {
    {{"car_anim_bg.gaf", 0, 768, 2}, {"car_anim.gaf", 0, 500, 2}},  // the special cases
    {{"sky", 0, 1060, 40},
     {"cloud", -500, 1300, 1.3f, 260},
     {"cloud", 500, 1120, 1, 200},
     {"cloud", 1400, 1380, 1.5f, 320},
     {"bg_city_2", 200, 860, 1.2f, 240},
     {"bg_city_1", 350, 780, 1.1f, 600},
     {"car_anim_bg.gaf", 0, 560, 2},
     {"car_anim.gaf", 0, 540, 2}},
    {},  // as city 1
    {{"helico_anim_back.gaf", 0, 768, 1}, {"helico_anim_clouds.gaf", 0, 768, 1}, {"helico_anim_front.gaf", 0, 768, 1}},
    {{"car_anim_sky.webp", 0, 768, 2}, {"car_anim_city.gaf", 0, 768, 1}, {"car_anim_bg.gaf", 0, 768, 1}, {"car_anim.gaf", 0, 620, 2}},
    {},  // as city 4
    {{"car_anim_bg.webp", 0, 768, 2},
     {"car_anim_fx.gaf", 0, 768, 1},
     {"car_anim.gaf", 0, 620, 2},
     {"car_anim_purple.webp", 0, 768, 2},
     {"car_anim_smoke.webp", 0, 768, 2}},
    {{"car_anim_bg.webp", 0, 768, 2}, {"car_anim_moon.webp", 0, 1200, 2}, {"car_anim_road.gaf", 0, 768, 1}, {"car_anim.gaf", 0, 620, 2}},
    {{"car_anim_bg_sky", 0, 768, 2},
     {"car_anim_bg_cloud", -500, 1250, 1, 200},
     {"car_anim_bg_cloud", 700, 1100, 1, 140},
     {"car_anim_bg_city_2", 200, 800, 2, 100},
     {"car_anim_bg_city_1", 300, 700, 2, 160},
     {"car_anim_road.gaf", 0, 768, 1},
     {"car_anim.gaf", 0, 620, 2}},
};

// Cities 2 and 5 borrow the list of their neighbour, but createView() still looks for the files in
// their own folders. Zero, negative numbers and numbers beyond the table get the first entry: with
// nine entries, 8 is the last city with its own list and 9 falls back to 0.
const std::vector<View>& getViews(int city) {
    constexpr int kCities = static_cast<int>(std::size(kViews));
    if (city == 2) return kViews[1];
    if (city == 5) return kViews[4];
    return kViews[city > 0 && city < kCities ? city : 0];
}

int getCity() { return CurrentCity::getInstance()->getCityId(); }
std::string getCityFile(const std::string& name) { return "city_" + std::to_string(getCity()) + "/common/" + name; }

CCNode* createView(const std::string& picture) {
    if (picture.find('.') == std::string::npos) return createSprite(picture);
    const std::string path = FileUtils::resolveContentPath(getCityFile(picture));
    // A null result is allowed: _buildView() leaves that layer out.
    if (path.empty()) return nullptr;
    if (picture.find(".gaf") == std::string::npos) return CCSprite::create(path);
    GAFAsset* film = GAFAsset::create(path);
    return film ? film->createObjectAndRun(true) : nullptr;
}

}  // namespace

CarAnimScreen* CarAnimScreen::create(StageNode* stage, Teammate* partner) {
    auto* screen = autoreleased(new CarAnimScreen(stage, partner));
    // When init() fails, the autorelease pool disposes of the screen, so callers have to expect
    // null.
    return screen->init() ? screen : nullptr;
}

CarAnimScreen::CarAnimScreen(StageNode* stage, Teammate* partner)
    : Layer("CarAnimScreen"), _stage(stage), _partner(partner), _ownSheet(FileUtils::resolveContentPath(getCityFile("car_anim_bg.plist"))) {
    AvatarManager::getInstance()->loadArtAhead();
}

void CarAnimScreen::build() {
    VorlaneGame::getInstance()->refreshTopBar(false);
    SoundManager::getInstance()->preloadBackgroundMusic(SoundManager::kSceneMusic);
    _buildView();
    SoundManager::getInstance()->pauseMusic(true);
    _updateCaption();
}

std::vector<std::string> CarAnimScreen::getSoundEffects() { return {getCityLook().drive.toScene}; }

// --- building

void CarAnimScreen::_buildView() {
    const CCSize window = getWindowSize();
    // Added first, hence behind all views; it shows wherever a layer is missing or doesn't reach.
    addChild(CCLayerColor::create(kGround, window.width, window.height));
    for (const View& view : getViews(getCity())) {
        CCNode* node = createView(view.picture);
        if (!node) continue;
        node->setPosition(window.width / 2 + view.x, view.y);
        node->setScale(view.scale);
        addChild(node);
        // Twice the way in twice the time keeps the speed, but the layer goes on moving if the
        // screen stays longer than the drive. A drift of 260 means 520 in 5 s, or 104 per second.
        if (view.drift != 0) node->runAction(CCMoveBy::create(kDriveTime * 2, CCPoint(-view.drift * 2, 0)));
    }
}

// Needs a partner. update() calls it after _hasDestination() and outside the tutorial, which
// together guarantee one.
void CarAnimScreen::_buildRiders() {
    const CCSize window = getWindowSize();
    CCNode* frame = addGroup(this, {window.width - 330, window.height - 330});

    CCClippingNode* inside = CCClippingNode::create(createSprite("car_anim_avatar_mask"));
    // The mask lets through what lies under its pixels with an alpha above 0.05, so its shape
    // counts and not its whole rectangle.
    inside->setAlphaThreshold(0.05f);
    frame->addChild(inside);
    addSprite(inside, "car_anim_avatar_bg");
    float x = -kRiderDistance;
    for (User* rider : {static_cast<User*>(_partner.get()), static_cast<User*>(Player::getInstance())}) {
        if (CCNode* avatar = rider->createAvatar(true)) {
            avatar->setScale(kRiderScale);
            avatar->setPosition(x, -20);
            inside->addChild(avatar);
        }
        // Moves on even when an avatar is missing, so the partner's place stays at -85 and the
        // player's at 85.
        x += 2 * kRiderDistance;
    }
    _addStreetLight(inside);
    // Belongs to the frame and not to the clipped node, otherwise the mask would cut the outline
    // too.
    addSprite(frame, "car_anim_avatar_outline");
    _addProfiles(window);
}

void CarAnimScreen::_addProfiles(const CCSize& window) {
    CCNode* player = CarAnimScreenUserProfil::create(Player::getInstance(), true);
    // The player's picture rises 136 from this point, hence the further 140 below the margin: its
    // upper edge lies 64 under the window's. The partner's picture hangs down and to the left of
    // its own point.
    player->setPosition(kProfileMargin, window.height - kProfileMargin - 140);
    addChild(player);
    CCNode* partner = CarAnimScreenUserProfil::create(_partner, false);
    partner->setPosition(window.width - kProfileMargin, kCaptionY + 260);
    addChild(partner);
}

// Street lamps throw their light through the car.
void CarAnimScreen::_addStreetLight(CCNode* car) {
    constexpr float way = 400;
    CCSprite* light = addSprite(car, "car_anim_inside_street_light", {way, 0});
    // CCPlace takes no time, so the light sweeps to the left in 0.6 s and starts again at the
    // right.
    light->runAction(CCRepeatForever::create(CCSequence::create(CCMoveTo::create(0.6f, CCPoint(-way, 0)), CCPlace::create(CCPoint(way, 0)))));
}

// It is measured with all its dots once, so that it doesn't move while they come and go.
void CarAnimScreen::_updateCaption() {
    const std::string text = TextManager::getTextWithArgs("HeadingTo", {_stage ? TextManager::getText(_stage->getName()) : ""});
    if (!_caption) {
        const float width = getWindowSize().width;
        _caption = addLabel(this, text + std::string(kDots, '.'), TextStyle(64, {238, 238, 238}), TextStroke::none, CCPointZero);
        _caption->fitInto(CCSize(width * (isRussianLanguage() ? 0.8f : 0.9f), 400), 1.5f);
        // With the anchor at the left end, added dots extend the text to the right and leave the
        // words in place. A full caption 1000 wide in a window of 2048 starts at 524.
        _caption->setAnchorPoint({0, 0.5f});
        _caption->setPosition((width - _caption->boundingBox().size.width) / 2, kCaptionY);
    }
    _caption->setString(text + std::string(static_cast<std::size_t>(_dots), '.'));
    // Runs through 0, 1, 2, 3 and back to 0. The call from build() shows no dots, the first one of
    // the drive shows one.
    _dots = (_dots + 1) % (kDots + 1);
}

// --- the drive: it begins when the curtain has gone

void CarAnimScreen::update(float dt) {
    // Called again and again, so _started has to be set before anything else happens; otherwise
    // sounds, riders and timers would pile up.
    if (_started || VorlaneGame::getInstance()->getTransitionScreen()) return;
    _started = true;
    if (!_hasDestination()) return _turnBack();
    _playSounds();
    if (!Player::getInstance()->isInTutorial()) _buildRiders();
    runAction(CCRepeatForever::create(CCSequence::create(CCDelayTime::create(kDotTime), CCCallFunc::create(this, &CarAnimScreen::_updateCaption))));
    utils::callAfterDelay(this, &CarAnimScreen::_arrive, kDriveTime);
    // Touches are enabled last, so a tap can't reach _arrive() before the destination has been
    // checked.
    setTouchEnabled(true);
}

void CarAnimScreen::ccTouchEnded(CCTouch*, CCEvent*) { _arrive(); }

void CarAnimScreen::_playSounds() {
    SoundManager* sounds = SoundManager::getInstance();
    const CityDrive& drive = getCityLook().drive;
    _driveSound = sounds->playEffect(drive.toScene, drive.isLong);
    // A long sound starts to fade at 2.2 s, shortly before the arrival; a tap before that fades it
    // from _arrive().
    if (drive.isLong) utils::callAfterDelay(this, &CarAnimScreen::_fadeSound, kDriveTime - 0.3f);
    sounds->playSceneMusic();
}

void CarAnimScreen::_fadeSound() {
    // Taking the number out of _driveSound makes a second call do nothing, as when the timer has
    // already faded the sound before _arrive() asks again.
    if (const unsigned sound = std::exchange(_driveSound, 0)) SoundManager::getInstance()->fadeOutEffect(sound, 1000, true, 1);
}

void CarAnimScreen::_arrive() {
    // The timer still fires after a tap, and more taps may follow; without this the stage would be
    // played twice.
    if (std::exchange(_arrived, true)) return;
    _fadeSound();
    // The case was checked in update() before the drive began. The partner may be null here, in
    // the tutorial.
    CurrentCity::getInstance()->getCurrentCase()->playStage(_stage, _partner);
}

// The tutorial drives alone.
bool CarAnimScreen::_hasDestination() const {
    return CurrentCity::getInstance()->getCurrentCase() && _stage && (_partner || Player::getInstance()->isInTutorial());
}

void CarAnimScreen::_turnBack() {
    VorlaneGame* game = VorlaneGame::getInstance();
    CurrentCity::getInstance()->getCurrentCase() ? game->goToCaseScreen(kLocationsTab, false) : game->goToMap();
}

}  // namespace vorlane
