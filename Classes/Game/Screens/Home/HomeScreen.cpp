/*
 * Builds the title screen, plays its intro and sends the player on to the map. build() hangs up
 * the nodes from back to front with the buttons hidden and blocked, then _playIntro() starts timed
 * steps that end in _onIntroFinished(), where the buttons open and the lights begin to repeat.
 * _buttonsBlocked ties the intro, the login, createAgain() and goBack() together: while it is set,
 * the screen is not made again and the settings stay shut. The map is reached by the play button
 * or when the welcome popup after a login closes.
 */
#include "Screens/Home/HomeScreen.h"

#include "App/AboutPopup.h"
#include "App/VorlaneGame.h"
#include "Font/Textfield.h"
#include "Managers/SyncManager.h"
#include "Player/Player.h"
#include "Popups/Social/LoginPopups.h"
#include "Text/TextManager.h"
#include "Text/builtinTexts.h"
#include "Util/Endpoints.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

const std::string kFolder = "data/app/ui/loading/", kPicture = kFolder + "homescreen_bg.jpg";
const CCPoint kMysteryWindow(1613.5f, 1141.5f);  // of the picture
constexpr float kCrimeY = 270;                   // between the buttons and the banner
constexpr float kShineTime = 1.5f;
constexpr float kShineInterval = 6;
const CCSize kButtonSize(620, 154), kAboutSize(350, 100), kShineSize(610, 130);

// Where the people stand in the end in a window of 4:3, from its middle, and when they set off. Wider ones give them more room.
constexpr struct {
    // Serves twice: as the sprite frame of the portrait and as the name of its sequence in the
    // film of the team.
    const char* frame;
    // With anchorX 0, x places the left edge, with 1 the right edge. In a window 2048 wide the
    // first row ends with its left edge at 1024 - 694 = 330, the second with its right edge at
    // 1024 + 768 = 1792.
    float anchorX, x, delay;
    bool inFront;
} kPeople[] = {
    {"homescreen_harper", 0, -694, 0, false},
    {"homescreen_edith", 1, 768, 0, false},
    {"homescreen_colin", 0, -1020, 0.2f, true},
    {"homescreen_king", 1, 1096, 0.2f, true},
};

}  // namespace

// Puts the picture into the texture cache early, so that _buildBackground() finds it there instead
// of reading the file while it builds.
HomeScreen::HomeScreen() : Layer("HomeScreen") { CCTextureCache::sharedTextureCache()->addImage(kPicture); }

HomeScreen* HomeScreen::create() {
    auto* screen = autoreleased(new HomeScreen);
    return screen->init() ? screen : nullptr;
}

void HomeScreen::build() {
    Player* player = Player::getInstance();  // whose session begins here
    player->selectedCase = -1;
    player->resetSessionVideoCounts();
    player->resetSessionVideoShown();
    // The background comes first because it makes the two groups that the portraits and buttons
    // are added to. The intro comes after the building because it moves nodes that must exist by
    // then.
    _buildBackground();
    _buildLogo();
    _buildPortraits();
    _buildButtons();
    _buildBanner();
    _playIntro();
    VorlaneGame::getInstance()->offerLoginForReward();
}

// Gives null while the intro or a login is running, as a new screen would cut either of them off.
Layer* HomeScreen::createAgain() { return _buttonsBlocked ? nullptr : create(); }

// --- building

void HomeScreen::_buildBackground() {
    const CCSize window = getWindowSize();
    const CCPoint middle(window.width / 2, window.height / 2);
    _ground = addGroup(this);
    _ground->addChild(CCLayerColor::create(getBackgroundColor(), window.width, window.height));
    addSprite(_ground, "loadingscreen_bg", middle)->setScale(4);
    _picture = CCSprite::create(kPicture);
    if (_picture) {
        // Makes the picture 60 of its own pixels wider than the window, so 30 are hidden at either
        // side. A picture 2108 wide in a window of 2048 gets the scale 1.
        _picture->setScale(window.width / (_picture->getContentSize().width - 60));
        _picture->setPosition(middle);
        _picture->setOpacity(0);
        addChild(_picture);
        _addTraces();
    }
    // Made even when the picture could not be loaded, since portraits and buttons need them.
    // Coming after the picture, they are drawn over it.
    _portraitsBehind = addGroup(this);
    _portraitsInFront = addGroup(this);
}

// What has happened in the street, and what is going on behind a window of it.
void HomeScreen::_addTraces() {
    // Lets the fade of the picture carry its children along; without it they would not follow its
    // opacity.
    _picture->setCascadeOpacityEnabled(true);
    if (GAFAsset* asset = GAFAsset::create(kFolder + "title_window.gaf")) {
        GAFAnimatedObject* mystery = asset->createObjectAndRun(true);
        mystery->setPosition(kMysteryWindow);
        _picture->addChild(mystery);
    }
    CCSprite* crime = createSprite("homescreen_crime");
    // Undoes the scale of the parent, so the sprite keeps its own size on the screen. The next
    // line likewise turns a point of the window into one of the picture, which must have its scale
    // and position by then.
    crime->setScale(1 / _picture->getScale());
    crime->setPosition(_picture->convertToNodeSpace({getWindowSize().width / 2, kCrimeY}));
    _picture->addChild(crime);
}

void HomeScreen::_buildLogo() {
    _logo = addSprite(this, "loadingscreen_logo");
    const CCSize size = _logo->getContentSize();
    _logo->setPosition(getWindowSize().width / 2 - 445 + size.width / 2, getWindowSize().height / 2 - 128 + size.height / 2);
    CCSprite* mask = CCSprite::createWithSpriteFrameName("homescreen_logo_mask");
    // The logo grows to 1.1 in the intro, and the light runs over it only after that, so its mask
    // has the final size from the start.
    mask->setScale(1.1f);
    _logoShine = _addShine(this, mask, "homescreen_logo_reflect", mask->boundingBox().size.height, 255);
    _logoClip = _logoShine->getParent();
}

// A light that waits at the left of what it will run over.
CCNode* HomeScreen::_addShine(CCNode* parent, CCNode* stencil, const std::string& frame, float height, GLubyte opacity) {
    CCClippingNode* clip = CCClippingNode::create(stencil);
    clip->setAlphaThreshold(0.05f);
    parent->addChild(clip);
    CCSprite* shine = addSprite(clip, frame);
    utils::scaleToHeight(shine, height, true);
    shine->setOpacity(opacity);
    // Puts the light just outside the mask. With a mask 600 wide and a light 100 wide it waits at
    // -350 and covers -400 to -300, where the mask begins. _playShine() takes the length of its
    // sweep from this value.
    shine->setPositionX(-(stencil->boundingBox().size.width + shine->boundingBox().size.width) / 2);
    return shine;
}

void HomeScreen::_buildPortraits() {
    GAFAsset* life = GAFAsset::create(kFolder + "title_team.gaf");  // eyes, steam and crumbs
    for (const auto& person : kPeople) {
        CCSprite* portrait = addSprite(person.inFront ? _portraitsInFront : _portraitsBehind, person.frame);
        const float width = portrait->getContentSize().width;
        portrait->setAnchorPoint({person.anchorX, 0});
        // Starts each portrait just out of sight: at the left its right edge is at 0, at the right
        // its left edge is at the window's width.
        portrait->setPositionX(person.anchorX == 0 ? -width : getWindowSize().width + width);
        // Must keep the order of kPeople, because _slidePortraitsIn() looks up the place and the
        // delay by the same index.
        _portraits.push_back(portrait);
        if (!life) continue;
        GAFAnimatedObject* film = life->createObjectAndRun(true);
        film->playSequence(person.frame, true);
        portrait->addChild(film);
    }
}

void HomeScreen::_buildButtons() {
    const CCSize window = getWindowSize();
    _playButton =
        ControlButton::createColoredWithTitle(TextManager::getText("VR_BtnPlay"), kButtonGreen, kButtonSize, this, &HomeScreen::_onClickPlay);
    _playButton->setPosition(window.width / 2, window.height / 2 - kButtonSize.height / 2);

    _aboutButton = ControlButton::createColored(kButtonWhite, this, &HomeScreen::_onClickAbout);
    _aboutButton->setPreferredSize(kAboutSize);
    Textfield* label = Textfield::createWithStyle(TextManager::getText("VR_About"), TextStyle(32, {90, 90, 90}));
    label->fitInto(CCSize(310, 100), 1.5f);
    _aboutButton->setContent(label);
    label->setStroke(TextStroke(3, {242, 242, 242}, {}, 220));  // dark letters take a light outline, not the button's
    _aboutButton->setPosition(window.width - 225, window.height - 100);

    if (!Player::getInstance()->isLoggedIn()) _buildLoginButton();
    for (ControlButton* button : _getButtons()) {
        button->setVisible(false);
        _portraitsInFront->addChild(button);
    }
    // Has to come before the next line, as it blocks the about button too. _buttonsBlocked stays
    // true although that one button is opened again.
    _setButtonsBlocked(true);
    _aboutButton->setInteractionBlocked(false);  // answers as soon as it is seen
}

void HomeScreen::_buildLoginButton() {
    _loginButton = ControlButton::createColored(kButtonDarkBlue, this, &HomeScreen::_onClickLogin);
    _loginButton->setPreferredSize(kButtonSize);
    Textfield* label = Textfield::createWithStyle(TextManager::getText("VR_FbButtonLogin"), TextStyle(64));
    label->fitInto(CCSize(470, 120));
    label->setPositionX(40);
    CCSprite* icon = CCSprite::createWithSpriteFrameName("fb_f_logo");
    icon->setPositionX(-240);
    _loginButton->setContent(label, icon);
    label->setStroke(TextStroke(5, {2, 71, 132}));
    // Measured from the play button, which must have its place by now. The centres are 154 + 70 =
    // 224 apart, which leaves a gap of 70.
    _loginButton->setPosition(_playButton->getPosition() - CCPoint(0, kButtonSize.height + 70));
}

// The buttons that are blocked and settled together. The banner is left out, so it answers even
// while these are blocked.
std::vector<ControlButton*> HomeScreen::_getButtons() const {
    std::vector<ControlButton*> buttons = {_playButton, _aboutButton};
    if (_loginButton) buttons.push_back(_loginButton);
    return buttons;
}

void HomeScreen::_buildBanner() {
    _banner = ControlButton::createWithFrame("homescreen_banner", this, &HomeScreen::_onClickBanner);
    const CCSize size = _banner->getContentSize();
    _banner->setScale(2);
    _banner->setPosition(getWindowSize().width / 2, size.height);  // twice as large, it stands on the lower edge
    _banner->setVisible(false);
    _banner->setCascadeOpacityEnabled(true);  // its cross comes with it
    addChild(_banner);
    ControlButton* close = ControlButton::createWithFrame("homescreen_banner_close", this, &HomeScreen::_onClickBannerClose);
    close->setScale(0.75f);
    close->setPosition(30, size.height / 2 - 20);
    close->setOpacity(200);
    _banner->addChild(close);
}

CCNode* HomeScreen::_addButtonShine(ControlButton* button) {
    CCScale9Sprite* mask = createPanel("homescreen_btn_mask", kShineSize, CCRect(50, 50, 4, 4));
    // Mask and light are laid out around a zero point, and the holder moves that point to the
    // middle of the button.
    CCNode* holder = CCNode::create();
    holder->setPosition(button->getContentSize().width / 2, button->getContentSize().height / 2);
    button->addChild(holder, 1);
    return _addShine(holder, mask, "homescreen_button_reflect", button->getContentSize().height, 150);
}

// --- intro

void HomeScreen::_playIntro() {
    // The ground is hidden once the picture is opaque and covers it. Without a picture it stays
    // visible as the background.
    if (_picture) {
        CCCallFunc* clear = CCCallFunc::create([this](CCNode*) { _ground->setVisible(false); });
        _picture->runAction(CCSequence::create(CCEaseSineOut::create(CCFadeIn::create(0.5f)), clear));
    }
    const CCPoint place(_logo->getPositionX(), getWindowSize().height / 2 + 280 + _logo->getContentSize().height / 2);
    _logo->runAction(
        CCSequence::create(CCEaseExponentialIn::create(CCMoveTo::create(1, place)), CCCallFunc::create(this, &HomeScreen::_onLogoArrived)));
    _logo->runAction(CCEaseExponentialIn::create(CCScaleTo::create(1, 1.1f)));
    // Counted from the start of the intro: people at 0.5 seconds, logo in place and buttons at 1,
    // everything open at 1.9.
    utils::callAfterDelay(this, &HomeScreen::_slidePortraitsIn, 0.5f);
    utils::callAfterDelay(this, &HomeScreen::_tellOfServerState, 0.5f);
    utils::callAfterDelay(this, &HomeScreen::_showButtons, 1);
}

void HomeScreen::_slidePortraitsIn() {
    // Lets the people step apart by a quarter of the extra width. At 2048 the factor is 1; at 2732
    // it is about 1.083, so an x of 1096 becomes about 1187.
    const float width = getWindowSize().width, spread = 1 + (width / 2048 - 1) / 4;
    for (size_t i = 0; i < _portraits.size(); ++i) {
        CCMoveTo* move = CCMoveTo::create(2, CCPoint(width / 2 + kPeople[i].x * spread, 0));
        _portraits[i]->runAction(CCSequence::create(CCDelayTime::create(kPeople[i].delay), CCEaseExponentialOut::create(move)));
    }
}

// The game of the server took the place of the local one; or the player has logged in for the first time somewhere else, and goes on as if here.
void HomeScreen::_tellOfServerState() {
    const Player::Arrival arrival = Player::getInstance()->getArrival();
    // A first login takes the way of a login made here and ends on the map. The popup of the other
    // arrivals gets no delegate, so closing it does not call popupDidClose() and the player stays
    // on this screen.
    if (arrival == Player::kFirstLogin) onLoggedIn();
    else if (arrival != Player::kNoArrival) FBSyncSuccessPopup::create()->enqueue(Popup::kNext);
    SyncManager::getInstance()->expireGameState();
}

// The node must implement CCRGBAProtocol, through which it fades. It is visible at once but
// transparent, and shrinks from 1.25 times its final scale: the banner goes from 2.5 to 2, dipping
// a little below before it settles.
void HomeScreen::_popIn(CCNode* node, float scale, float delay) {
    node->setVisible(true);
    node->setScale(scale * 1.25f);
    dynamic_cast<CCRGBAProtocol*>(node)->setOpacity(0);
    node->runAction(CCSequence::create(CCDelayTime::create(delay), CCFadeIn::create(0.7f)));
    node->runAction(CCSequence::create(CCDelayTime::create(delay), CCEaseBackOut::create(CCScaleTo::create(0.7f, scale))));
}

void HomeScreen::_showButtons() {
    _popIn(_playButton, 1, 0);
    _popIn(_aboutButton, 1, 0.2f);
    if (_loginButton) _popIn(_loginButton, 1, 0.2f);
    _popIn(_banner, 2, 0.2f);
    // The longest delay above plus the time of the fade, 0.2 + 0.7, so nothing is opened before it
    // has come to rest.
    utils::callAfterDelay(this, &HomeScreen::_onIntroFinished, 0.9f);
}

void HomeScreen::_onLogoArrived() {
    // Mask and light are moved here and not earlier because the logo has been travelling until
    // now.
    _logoClip->setPosition(_logo->getPosition() + CCPoint(-118, 12));
    // The lights of the buttons do not exist yet, so this first run sweeps over the logo alone,
    // and the magnifier follows a second later.
    _playShine(0);
    if (!isLanguage("ja_JP") && !isLanguage("ko_KR")) return;
    Textfield* name = Textfield::create(getBuiltinText(builtin::gameTitle), TextStyle(86), TextStroke(2));
    name->setPosition(getWindowSize().width / 2, std::floor(getWindowSize().height / 2 + 230));
    _portraitsBehind->addChild(name);
}

void HomeScreen::_onIntroFinished() {
    _playShineLight = _addButtonShine(_playButton);
    if (_loginButton) _loginShineLight = _addButtonShine(_loginButton);
    schedule(&HomeScreen::_playShine, kShineInterval);
    _setButtonsBlocked(false);
}

// --- lights

void HomeScreen::_playShine(float dt) {
    const auto sweep = [](CCNode* shine, float delay) {
        if (!shine) return;
        // The light rests at one end or the other, so the absolute value gives the same distance
        // from both: -350 and 350 lead to a sweep from -350 to 350. This holds because a sweep
        // ends after at most 0.7 + 1.5 = 2.2 seconds, well before the next one after 6.
        const float end = std::abs(shine->getPositionX());
        shine->stopAllActions();
        shine->runAction(CCSequence::create(CCDelayTime::create(delay), CCPlace::create(CCPoint(-end, 0)),
                                            CCEaseSineOut::create(CCMoveTo::create(kShineTime, CCPoint(end, 0)))));
    };
    sweep(_logoShine, 0);
    sweep(_playShineLight, 0.5f);
    sweep(_loginShineLight, 0.7f);
    utils::callAfterDelay(this, &HomeScreen::_playMagnifier, 1);
}

void HomeScreen::_playMagnifier() {
    // Created on the first call and merely started again later. If the film cannot be loaded the
    // pointer stays null and the next call tries once more.
    if (_magnifier) {
        _magnifier->start();
        return;
    }
    GAFAsset* asset = GAFAsset::create(kFolder + "EXPORTMAG.gaf");
    if (!asset) return;
    _magnifier = asset->createObjectAndRun(false);
    _magnifier->setScale(1.1f);
    _magnifier->setPosition(_logo->getPosition() + CCPoint(417, 95));
    addChild(_magnifier);
}

// --- buttons

void HomeScreen::_settleButtons() {
    for (ControlButton* button : _getButtons()) {
        button->stopAllActions();
        button->setScale(1);
        button->setOpacity(255);
    }
    unschedule(&HomeScreen::_playShine);
}

void HomeScreen::_setButtonsBlocked(bool blocked) {
    _buttonsBlocked = blocked;
    for (ControlButton* button : _getButtons()) button->setInteractionBlocked(blocked);
}

void HomeScreen::_resume() {
    _setButtonsBlocked(false);
    schedule(&HomeScreen::_playShine, kShineInterval);
}

void HomeScreen::_onClickPlay() {
    _settleButtons();
    stopAllActions();
    VorlaneGame::getInstance()->goToMap();
}

// --- login

void HomeScreen::_onClickLogin() {
    _settleButtons();
    _setButtonsBlocked(true);
    // The answer can come after the screen is gone, hence the weak pointer. After a success the
    // buttons stay blocked, because closing the welcome popup leads to the map; a failure opens
    // them again and restarts the lights.
    logIn("HomeScreen", [self = WeakPtr<HomeScreen>(this)](bool success) {
        if (!self) return;
        if (success) self->onLoggedIn();
        else self->_resume();
    });
}

// Does not go to the map itself: it makes this screen the delegate of the popup, and
// popupDidClose() goes on from there.
void HomeScreen::onLoggedIn() {
    Popup* welcome = FBSyncSuccessPopup::create();
    welcome->setDelegate(this);
    welcome->enqueue(Popup::kLast);
}

void HomeScreen::popupDidClose(Popup* popup) {
    stopAllActions();
    VorlaneGame::getInstance()->goToMap();
}

// --- the other buttons

void HomeScreen::_onClickAbout() {
    _banner->setVisible(false);
    AboutPopup::create()->enqueue(Popup::kLast);
}

void HomeScreen::_onClickBanner() { platform::openUrl(getEndpoints().newGamePage); }
void HomeScreen::_onClickBannerClose() { _banner->setVisible(false); }

// The first call closes a visible banner, the next one opens the settings. The result is true even
// when the buttons are blocked and nothing happens.
bool HomeScreen::goBack() {
    if (_banner->isVisible()) _banner->setVisible(false);
    else if (!_buttonsBlocked) VorlaneGame::getInstance()->openSettings();
    return true;
}

void HomeScreen::onWindowActive() { VorlaneGame::getInstance()->offerLoginForReward(); }

}  // namespace vorlane
