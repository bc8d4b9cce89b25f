/*
 * Shows a small scene of its own: figures pass behind a window on the left, and on the right the
 * player enters a name and takes a case. init() loads the sprite sheets first, because the
 * builders after it use their frames. The name is read from the user defaults when the plate is
 * built and written back when editing ends. The button opens an alert, and accepting it greets the
 * player by the name in the field.
 */
#include "App/SampleScreen.h"

#include "cocos2d/cocos2d.h"
#include "system/Alert.h"
#include "system/BoxPainting.h"
#include "system/Label.h"
#include "vorlane.h"

namespace vorlane {

namespace {

constexpr float kWindowWidth = 860, kWindowHeight = 900, kColumnWidth = 780, kButtonHeight = 160;
// One figure's place takes 4 seconds, a speed of 185 units a second.
constexpr float kPasserDistance = 740, kPasserSeconds = 4;
const char* const kPassers[] = {"homescreen_colin", "homescreen_harper", "homescreen_king", "homescreen_edith"};
const char* const kNameKey = "sample_name";
constexpr int kLongestName = 14;

constexpr ccColor3B kPaleBlue{217, 239, 255};
constexpr ccColor4B kInk{11, 28, 46, 255}, kRim{133, 213, 255, 255};

// Paints a rim as a full box with a smaller one on top. The inner radius shrinks by the border so
// that the corners stay parallel: 56 with a border of 10 gives 46. With a border of 0 the inner
// box covers the rim entirely.
CCSprite* createBox(const CCSize& size, float radius, float border, const ccColor4B& top, const ccColor4B& bottom) {
    os::BoxPainting painting(size);
    painting.add(CCRect(0, 0, size.width, size.height), radius, kRim, kRim);
    painting.add(CCRect(border, border, size.width - 2 * border, size.height - 2 * border), radius - border, top, bottom);
    return painting.createSprite();
}

CCScale9Sprite* createButtonSprite(const std::string& frame) {
    // The 4 by 4 patch at (50, 50) is what stretches in both directions; the corners around it
    // keep their shape.
    return CCScale9Sprite::createWithSpriteFrameName(frame, CCRect(50, 50, 4, 4));
}

// Turns a point of the scene, counted from the bottom, into screen pixels counted from the top. In
// a scene 1536 high a y of 720 becomes 816, and at a scale of 0.5 that is 408 plus the viewport's
// origin.
CCPoint toPixels(const CCPoint& point) {
    const CCEGLView* view = CCEGLView::sharedOpenGLView();
    return view->getViewPortRect().origin + CCDirector::sharedDirector()->convertToUI(point) * view->getScaleX();
}

}  // namespace

CCScene* SampleScreen::createScene() {
    CCScene* scene = CCScene::create();
    // The local reference ends with this function; from then on the scene holds the screen.
    const auto screen = RefPtr<SampleScreen>::adopt(new SampleScreen);
    screen->init();
    scene->addChild(screen);
    return scene;
}

bool SampleScreen::init() {
    _size = CCDirector::sharedDirector()->getWinSize();
    for (const char* sheet : {"loading/loadingScreen", "loading/homeScreen", "common/generic_buttons"}) {
        CCSpriteFrameCache::sharedSpriteFrameCache()->addSpriteFramesWithFile(std::string("data/app/ui/") + sheet + ".plist");
    }
    _buildBackground();
    _buildWindow();
    _buildNamePlate();
    _buildButton();
    return true;
}

void SampleScreen::_buildBackground() {
    CCSprite* background = CCSprite::create("data/app/ui/loading/homescreen_bg.jpg");
    background->setPosition(_size.width / 2, _size.height / 2);
    // The larger ratio makes the picture cover the window and lets the rest hang over. For a
    // picture of 1024 by 1024 in a window of 2048 by 1536 it is 2, not 1.5.
    background->setScale(std::max(_size.width / background->getContentSize().width, _size.height / background->getContentSize().height));
    addChild(background);

    CCSprite* logo = CCSprite::createWithSpriteFrameName("loadingscreen_logo");
    logo->setPosition(_size.width / 2, _size.height - 210);
    addChild(logo);
    logo->runAction(CCRepeatForever::create(CCSequence::create(CCEaseSineInOut::create(CCScaleTo::create(2, 1.04f)),
                                                               CCEaseSineInOut::create(CCScaleTo::create(2, 1)))));
}

void SampleScreen::_buildWindow() {
    // The window's right edge ends up 40 left of the screen's middle, as half its width is taken
    // off too.
    const CCPoint middle(_size.width / 2 - kWindowWidth / 2 - 40, 590);
    const CCSize size(kWindowWidth, kWindowHeight);
    CCNode* frame = createBox(size, 56, 10, {53, 87, 122, 255}, {14, 43, 66, 255});
    frame->setPosition(middle);
    addChild(frame);

    CCSprite* opening = createBox(size * 0.96f, 46, 0, kInk, kInk);
    opening->setPosition(middle);
    CCClippingNode* window = CCClippingNode::create(opening);
    // Makes the clipping follow the alpha of the painted box. Without it the stencil would be the
    // sprite's full rectangle, and figures would show in the rounded corners.
    window->setAlphaThreshold(0.5f);
    addChild(window);

    CCNode* passers = _createPassers();
    // The figures stand on the lower edge of the frame, at 590 - 450 = 140. The opening is 864
    // high and begins at 158, so their lowest 18 units are hidden.
    passers->setPosition(middle.x, middle.y - kWindowHeight / 2);
    window->addChild(passers);
}

// They stand in a row that moves on by one place after the other and begins anew where the first one stands again.
CCNode* SampleScreen::_createPassers() {
    CCNode* row = CCNode::create();
    const int count = static_cast<int>(std::size(kPassers));
    // One more than there are figures: the fifth repeats the first. After 16 seconds the row has
    // moved by 2960 and the fifth stands where the first began, so the jump back in no time can't
    // be seen.
    for (int i = 0; i <= count; ++i) {
        CCSprite* passer = CCSprite::createWithSpriteFrameName(kPassers[i % count]);
        passer->setAnchorPoint(CCPoint(0.5f, 0));
        passer->setScale(0.75f);
        passer->setPosition(i * kPasserDistance, 0);
        row->addChild(passer);
    }
    const CCPoint way(-count * kPasserDistance, 0);
    row->runAction(CCRepeatForever::create(CCSequence::create(CCMoveBy::create(count * kPasserSeconds, way), CCMoveBy::create(0, -way))));
    return row;
}

// The screen holds the button as its child; the pointer returned is for further setup and isn't
// owned by the caller.
CCControlButton* SampleScreen::_addButton(CCScale9Sprite* background, const CCPoint& middle, CCControlSelector handler) {
    const auto button = RefPtr<CCControlButton>::adopt(new CCControlButton);
    button->initWithBackgroundSprite(background);
    button->setPreferredSize(CCSize(kColumnWidth, kButtonHeight));
    button->setPosition(middle);
    button->addTargetWithActionForControlEvents(this, handler, CCControlEventTouchUpInside);
    addChild(button);
    return button;
}

void SampleScreen::_buildNamePlate() {
    const CCPoint middle(_columnX(), 720);
    CCNode* question = os::Label::create("Who takes the case?", {76, ccWHITE, 10});
    question->setPosition(middle + CCPoint(0, 180));
    addChild(question);

    // Just the texture of the painted box is used. It is painted for the button's own size, so its
    // corners aren't distorted although the whole of it is the stretching part.
    CCTexture2D* plate = createBox(CCSize(kColumnWidth, kButtonHeight), 50, 8, kInk, {22, 58, 92, 255})->getTexture();
    const CCRect whole(CCPointZero, plate->getContentSize());
    _addButton(CCScale9Sprite::createWithSpriteFrame(CCSpriteFrame::createWithTexture(plate, whole), whole), middle, &SampleScreen::_onNamePlate);
    _hint = os::Label::create("Your name", {64, {93, 139, 176}});
    _hint->setPosition(middle);
    // Added after the button, so that it is drawn on top of the plate.
    addChild(_hint);

    _name = RefPtr<os::TextField>::adopt(new os::TextField);
    // The field isn't a child of this screen, so it gets its place and font size in screen pixels:
    // at a scale of 0.5 the size of 72 becomes 36.
    _name->setCenter(toPixels(middle));
    _name->setFont("", 72 * CCEGLView::sharedOpenGLView()->getScaleY());
    _name->setTextColor(kPaleBlue);
    _name->setDelegate(this);
    // Without a saved name this is an empty text, and the hint shows.
    _name->setText(CCUserDefault::sharedUserDefault()->getStringForKey(kNameKey));
    _hint->setVisible(_name->getText().empty());
}

void SampleScreen::_buildButton() {
    CCControlButton* button = _addButton(createButtonSprite("btn_green_on"), {_columnX(), 480}, &SampleScreen::_onTakeCase);
    button->setBackgroundSpriteForState(createButtonSprite("btn_green_off"), CCControlStateHighlighted);
    CCNode* title = os::Label::create("Take the case", {76, ccWHITE, 10});
    // Children of the button count from its lower left corner, so this is its middle.
    title->setPosition(kColumnWidth / 2, kButtonHeight / 2);
    button->addChild(title);
}

// The left edge of the column is 80 right of the screen's middle: in a width of 2048 the column's
// middle is at 1494.
float SampleScreen::_columnX() const { return _size.width / 2 + kColumnWidth / 2 + 80; }

// --- the name

void SampleScreen::_onNamePlate(CCObject*, unsigned) {
    // The hint lies where the typed text will appear, so it goes before the field takes the input.
    _hint->setVisible(false);
    _name->becomeFirstResponder();
}

bool SampleScreen::textFieldShouldChangeCharacters(os::TextField* field, int, int length, const std::u16string& replacement) {
    // Works out the length after the change before allowing it: of 12 plain letters, replacing 3
    // by 5 gives 14 and is accepted, while adding 3 gives 15 and is refused.
    return static_cast<int>(field->getText().size() + replacement.size()) - length <= kLongestName;
}

// Ends the editing and saves the name, also an empty one, which brings the hint back. flush()
// writes it out at once.
bool SampleScreen::textFieldShouldReturn(os::TextField* field) {
    field->resignFirstResponder();
    _hint->setVisible(field->getText().empty());
    CCUserDefault::sharedUserDefault()->setStringForKey(kNameKey, field->getText());
    CCUserDefault::sharedUserDefault()->flush();
    return true;
}

// --- the case

void SampleScreen::_onTakeCase(CCObject*, unsigned) {
    // The alert may outlast this screen; the weak pointer is empty then, and the answer is
    // ignored.
    const WeakPtr<SampleScreen> self = this;
    os::showAlert("A new case", "The owl of the town museum is gone, and the night guard slept. Will you look into it?", {"Not now", "I will"}, 1,
                  [self](int button) {
                      if (self && button == 1) self->_welcome();
                  });
}

void SampleScreen::_welcome() {
    // Taking the case again replaces the greeting instead of laying a second one over it.
    if (_welcomeText) _welcomeText->removeFromParent();
    // Read from the field, so a name that is typed but not yet saved counts too.
    const std::string name = _name->getText().empty() ? "detective" : _name->getText();
    _welcomeText = os::Label::create("Good luck, " + name + "!", {84, {255, 208, 108}, 10});
    _welcomeText->setPosition(_columnX(), 280);
    addChild(_welcomeText);
    // The label's own scale is kept before it is set to 0, so that the text grows back to its
    // proper size, a little past it at first.
    const float scale = _welcomeText->getScale();
    _welcomeText->setScale(0);
    _welcomeText->runAction(CCEaseBackOut::create(CCScaleTo::create(0.4f, scale)));
}

}  // namespace vorlane
