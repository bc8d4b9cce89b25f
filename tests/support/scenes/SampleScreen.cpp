/*
 * Builds a screen with a sliding row of portraits on the left and a name plate and a button on the
 * right. init() runs the build steps, and children added later are drawn over earlier ones. The
 * name lives in the text field: it is read from CCUserDefault at the start, written back when the
 * field returns, and read again for the greeting. The button opens an alert, whose second answer
 * leads to that greeting.
 */
#include "support/scenes/SampleScreen.h"

#include "cocos2d/cocos2d.h"
#include "system/Alert.h"
#include "system/BoxPainting.h"
#include "system/Label.h"
#include "vorlane.h"

namespace vorlane {

namespace {

constexpr CCSize kWindowSize(860, 900), kPortraitSize(640, 740);
// More than half the opening and half a portrait, 420 + 320 = 740, so that a resting portrait is
// alone in the window.
constexpr float kPortraitDistance = 760;
constexpr float kColumnWidth = 780, kButtonHeight = 160;
const char* const kDetectives[] = {"homescreen_colin", "homescreen_harper", "homescreen_king", "homescreen_edith"};
const char* const kNameKey = "sample_name";
constexpr int kLongestName = 14;

constexpr ccColor3B kPaleBlue{217, 239, 255};
constexpr ccColor4B kInk{11, 28, 46, 255}, kRim{133, 213, 255, 255};

// The rim is a full box under a smaller one. Taking the border off the radius too keeps the rim
// equally wide round the corners: 860 by 900 with radius 56 and border 10 leaves 840 by 880 with
// radius 46, just what _buildWindow() uses for its opening.
CCSprite* createBox(const CCSize& size, float radius, float border, const ccColor4B& top, const ccColor4B& bottom) {
    os::BoxPainting painting(size);
    painting.add(CCRect(0, 0, size.width, size.height), radius, kRim, kRim);
    painting.add(CCRect(border, border, size.width - 2 * border, size.height - 2 * border), radius - border, top, bottom);
    return painting.createSprite();
}

// Shows its children inside a box with round corners around its position.
CCClippingNode* createOpening(const CCSize& size, float radius) {
    CCClippingNode* opening = CCClippingNode::create(createBox(size, radius, 0, kInk, kInk));
    // Without a threshold the clear corners of the box would count as part of the opening, and it
    // would be a plain rectangle.
    opening->setAlphaThreshold(0.5f);
    return opening;
}

// The person stands on the lower edge and is scaled to the full height of 740. The opening is 12
// smaller on each side, the width of the rim, and cuts off what would lie over the rim or stick
// out sideways.
CCNode* createPortrait(const std::string& frame) {
    CCSprite* person = CCSprite::createWithSpriteFrameName(frame);
    person->setAnchorPoint(CCPoint(0.5f, 0));
    person->setPosition(0, -kPortraitSize.height / 2);
    person->setScale(kPortraitSize.height / person->getContentSize().height);
    CCClippingNode* opening = createOpening(CCSize(kPortraitSize.width - 24, kPortraitSize.height - 24), 36);
    opening->addChild(person);

    CCNode* portrait = CCNode::create();
    portrait->addChild(createBox(kPortraitSize, 48, 12, {93, 139, 176, 255}, {44, 95, 138, 255}));
    portrait->addChild(opening);
    return portrait;
}

// The 4 by 4 middle stretches both ways, while the corners of 50 by 50 around it keep their shape
// at any button size.
CCScale9Sprite* createButtonSprite(const std::string& frame) { return CCScale9Sprite::createWithSpriteFrameName(frame, CCRect(50, 50, 4, 4)); }

// From scene points, which count from the lower left, to view pixels from the upper left. With a
// height of 1000, a scale of 0.5 and a view port at (0, 20), (100, 720) becomes (100, 280), then
// (50, 160).
CCPoint toPixels(const CCPoint& point) {
    const CCEGLView* view = CCEGLView::sharedOpenGLView();
    return view->getViewPortRect().origin + CCDirector::sharedDirector()->convertToUI(point) * view->getScaleX();
}

}  // namespace

CCScene* SampleScreen::createScene() {
    CCScene* scene = CCScene::create();
    // The scene keeps the screen as its child, so the reference held here may go at the end.
    const auto screen = RefPtr<SampleScreen>::adopt(new SampleScreen);
    screen->init();
    scene->addChild(screen);
    return scene;
}

bool SampleScreen::init() {
    _size = CCDirector::sharedDirector()->getWinSize();
    // The build steps look up frames by name in this shared cache, so the sheets have to be in it
    // first.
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
    // The larger ratio covers the whole screen: a picture of 1000 by 500 on 2000 by 1500 gets 3,
    // not 2, and loses 500 on each side.
    background->setScale(std::max(_size.width / background->getContentSize().width, _size.height / background->getContentSize().height));
    addChild(background);

    CCSprite* logo = CCSprite::createWithSpriteFrameName("loadingscreen_logo");
    logo->setPosition(_size.width / 2, _size.height - 210);
    addChild(logo);
    logo->runAction(CCRepeatForever::create(
        CCSequence::create(CCEaseSineInOut::create(CCScaleTo::create(2, 1.04f)), CCEaseSineInOut::create(CCScaleTo::create(2, 1)))));
}

void SampleScreen::_buildWindow() {
    const CCPoint middle(_size.width / 2 - kWindowSize.width / 2 - 40, 590);
    CCNode* frame = createBox(kWindowSize, 56, 10, {53, 87, 122, 255}, {14, 43, 66, 255});
    frame->setPosition(middle);
    addChild(frame);

    CCClippingNode* window = createOpening(CCSize(kWindowSize.width - 20, kWindowSize.height - 20), 46);
    window->setPosition(middle);
    window->addChild(_createPortraits());
    addChild(window);
}

// They hang in a row that moves on by one place after the other and begins anew where the first one hangs again.
CCNode* SampleScreen::_createPortraits() {
    CCNode* row = CCNode::create();
    const int count = static_cast<int>(std::size(kDetectives));
    // One portrait more than there are detectives: the fifth, at 4 * 760 = 3040, is the first one
    // again.
    for (int i = 0; i <= count; ++i) {
        CCNode* portrait = createPortrait(kDetectives[i % count]);
        portrait->setPosition(i * kPortraitDistance, 0);
        row->addChild(portrait);
    }
    CCArray* steps = CCArray::create();
    for (int i = 0; i < count; ++i) {
        steps->addObject(CCDelayTime::create(2));
        steps->addObject(CCEaseSineInOut::create(CCMoveBy::create(1.5f, CCPoint(-kPortraitDistance, 0))));
    }
    // After four moves the row is at -3040 and shows the copy. Back at 0 the first portrait stands
    // in the same spot, so the jump isn't seen.
    steps->addObject(CCPlace::create(CCPointZero));
    row->runAction(CCRepeatForever::create(CCSequence::create(steps)));
    return row;
}

// The pointer returned doesn't own the button; the screen does, as its parent.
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
    CCNode* question = os::Label::create("Who takes the case?", {88, ccWHITE, 10});
    question->setPosition(middle + CCPoint(0, 180));
    addChild(question);

    // Painted in the size that the button gets, so the whole picture may serve as the stretching
    // part.
    CCTexture2D* plate = createBox(CCSize(kColumnWidth, kButtonHeight), 50, 8, kInk, {22, 58, 92, 255})->getTexture();
    const CCRect whole(CCPointZero, plate->getContentSize());
    _addButton(CCScale9Sprite::createWithSpriteFrame(CCSpriteFrame::createWithTexture(plate, whole), whole), middle, &SampleScreen::_onNamePlate);
    _hint = os::Label::create("Your name", {72, {93, 139, 176}});
    _hint->setPosition(middle);
    addChild(_hint);

    _name = RefPtr<os::TextField>::adopt(new os::TextField);
    // The field takes its place and font size in pixels of the view, not in points of the scene.
    _name->setCenter(toPixels(middle));
    _name->setFont("", 78 * CCEGLView::sharedOpenGLView()->getScaleY());
    _name->setTextColor(kPaleBlue);
    _name->setDelegate(this);
    _name->setText(CCUserDefault::sharedUserDefault()->getStringForKey(kNameKey));
    // Hint and field share one place, so the hint may show only while the field is empty.
    _hint->setVisible(_name->getText().empty());
}

void SampleScreen::_buildButton() {
    CCControlButton* button = _addButton(createButtonSprite("btn_green_on"), {_columnX(), 480}, &SampleScreen::_onTakeCase);
    button->setBackgroundSpriteForState(createButtonSprite("btn_green_off"), CCControlStateHighlighted);
    CCNode* title = os::Label::create("Take the case", {84, ccWHITE, 10});
    // Children count from the button's lower left corner, which makes (390, 80) its middle.
    title->setPosition(kColumnWidth / 2, kButtonHeight / 2);
    button->addChild(title);
}

// The column begins 80 right of the screen's middle; the window ends 40 left of it.
float SampleScreen::_columnX() const { return _size.width / 2 + kColumnWidth / 2 + 80; }

// --- the name

void SampleScreen::_onNamePlate() {
    _hint->setVisible(false);
    _name->becomeFirstResponder();
}

bool SampleScreen::textFieldShouldChangeCharacters(os::TextField* field, int, int length, const std::u16string& replacement) {
    // Counts what the change would leave: with "abcdefghijklmn" in the field, two new letters in
    // place of two selected ones give 14 and pass, one more letter gives 15 and is refused.
    return static_cast<int>(field->getText().size() + replacement.size()) - length <= kLongestName;
}

bool SampleScreen::textFieldShouldReturn(os::TextField* field) {
    field->resignFirstResponder();
    _hint->setVisible(field->getText().empty());
    CCUserDefault::sharedUserDefault()->setStringForKey(kNameKey, field->getText());
    CCUserDefault::sharedUserDefault()->flush();
    return true;
}

// --- the case

void SampleScreen::_onTakeCase() {
    // The alert may be answered after the screen has gone; then self is empty and nothing happens.
    const WeakPtr<SampleScreen> self = this;
    os::showAlert("A new case", "The owl of the town museum is gone, and the night guard slept. Will you look into it?", {"Not now", "I will"}, 1,
                  [self](int button) {
                      if (self && button == 1) self->_welcome();
                  });
}

void SampleScreen::_welcome() {
    // A second greeting would otherwise lie over the first.
    if (_welcomeText) _welcomeText->removeFromParent();
    const std::string name = _name->getText().empty() ? "detective" : _name->getText();
    _welcomeText = os::Label::create("Good luck, " + name + "!", {92, {255, 208, 108}, 10});
    _welcomeText->setPosition(_columnX(), 280);
    addChild(_welcomeText);
    // The label may come with a scale of its own, so the animation has to end there and not at 1.
    const float scale = _welcomeText->getScale();
    _welcomeText->setScale(0);
    _welcomeText->runAction(CCEaseBackOut::create(CCScaleTo::create(0.4f, scale)));
}

}  // namespace vorlane
