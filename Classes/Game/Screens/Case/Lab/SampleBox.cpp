/*
 * Shows one sample in the laboratory and lets the player start its analysis, buy the result or
 * fetch it. What depends on the state sits in _content, which _refresh empties and builds again
 * from the sample's present state. A one-second tick, a press that starts the analysis and a
 * successful purchase all lead to _refresh, followed by a call to the laboratory's own refresh.
 * The frame and the picture are built once and stay. A box without a sample is a bare panel: its
 * _content, _button and slots stay null, and the methods that read the sample must not be called
 * on it.
 */
#include "Screens/Case/Lab/SampleBox.h"

#include <algorithm>

#include "App/CheckpointTracker.h"
#include "Case/SampleNode.h"
#include "Case/instantAnalysis.h"
#include "Font/Textfield.h"
#include "Managers/Social/LocalNotificationManager.h"
#include "Player/Player.h"
#include "Popups/Case/AnalysisInProgressPopup.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/CaseScreen.h"
#include "Screens/Case/Lab/CaseScreenLab.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// The selected size is 50 larger than the slot both ways, so the highlight stands out by 25 on
// each side: (306 - 256) / 2 and (410 - 360) / 2.
const CCSize kSlotSize(256, 360), kEmptySize(266, 364), kSelectedSize(306, 410), kButtonSize(242, 130);
constexpr float kPictureY = -90, kButtonY = 108, kCaptionY = 16;
constexpr int kHoursMinutesSeconds = 3;

bool isInTutorial() { return Player::getInstance()->isInTutorial(); }

}  // namespace

SampleBox* SampleBox::create(SampleNode* sample, CaseScreenLab* lab) { return autoreleased(new SampleBox(sample, lab)); }

// _content is added after the frame and the picture, so it is drawn over them. The sample is
// brought up to date before the first _refresh; otherwise an analysis that ran out in the meantime
// would still be shown as running until the first tick.
SampleBox::SampleBox(SampleNode* sample, CaseScreenLab* lab) : _sample(sample), _lab(lab) {
    if (!sample) {
        addPanel(this, "casescreen_laboratory_slot_empty", kEmptySize);
        return;
    }
    _buildSlot();
    _buildPicture();
    _content = addGroup(this);
    _sample->updateAnalysis();
    _refresh();
}

SampleBox::~SampleBox() {
    // Only a box that is itself waiting for a purchase lifts the busy state. Any other box leaves
    // it alone, since it may belong to someone else's purchase.
    if (_isBuying) PurchaseManager::getInstance()->setBusy(false);
}

// --- building

void SampleBox::_buildSlot() {
    _slot = addPanel(this, "casescreen_laboratory_slot", kSlotSize);
    // Both looks exist from the start and setSelected merely swaps their visibility. The highlight
    // goes in first so that it lies behind the panel.
    _selectedSlot = addGroup(this);
    addPanel(_selectedSlot, "casescreen_laboratory_slot_selected_hl", kSelectedSize);
    addPanel(_selectedSlot, "casescreen_laboratory_slot_selected", kSlotSize);
    _selectedSlot->setVisible(false);
}

void SampleBox::_buildPicture() {
    CCSprite* ground = addSprite(this, "casescreen_lab_slot_ico_bg", CCPoint(0, kPictureY));
    const std::string path = FileUtils::resolveContentPath(utils::resolveResourcePath(_sample->getViewResource(), ".webp"));
    CCSprite* picture = path.empty() ? nullptr : CCSprite::create(path);
    // The same picture as the ground serves as the stencil. At 0.92 of the size it leaves a rim of
    // the ground visible around the sample. If the picture or the stencil is missing, the ground
    // stays on its own.
    CCSprite* window = AssetManager::getInstance()->createSprite("casescreen_lab_slot_ico_bg");
    if (!picture || !window) return;
    window->setScale(0.92f);
    window->setPositionY(kPictureY);
    CCClippingNode* clip = CCClippingNode::create(window);
    // The stencil counts only where its alpha is above 0.05, so the picture follows the shape of
    // the sprite instead of its rectangle.
    clip->setAlphaThreshold(0.05f);
    picture->setScale(utils::getNodeFitScale(picture, ground->getContentSize()));
    picture->setPositionY(kPictureY);
    clip->addChild(picture);
    addChild(clip);
}

// --- the state of the sample

void SampleBox::_refresh() {
    _content->removeAllChildren();
    // These pointed at children that have just been removed. Null tells _updateTime, setSelected
    // and setInteractionBlocked that the present state has no such part.
    _button = nullptr;
    _time = _caption = nullptr;
    // The tick is stopped for every state and started again only under Analysing, so it ends by
    // itself once the analysis is over.
    unschedule(&SampleBox::_tick);
    const bool isAutopsy = _sample->getAnalysisKind() == "autopsy";
    switch (_sample->getState()) {
        case NodeState::Analysing:
            _addInstantButton();
            _addTime();
            schedule(&SampleBox::_tick, 1);
            break;
        case NodeState::ResultReady:
            _addButton("BtnGetResults");
            _addCaption("LabScreenFlashingReady");
            _flashCaption();
            if (isInTutorial()) _lab->pointAt(this);
            break;
        case NodeState::Done:
            _addButton("BtnViewResults");
            _addCaption(isAutopsy ? "LabScreenDoneAutopsy" : "LabScreenDone");
            break;
        default: _addButton(isAutopsy ? "BtnAutopsy" : "BtnAnalyze"); _addTime();
    }
    // The new children know nothing of an opacity set earlier, so a half-faded box would get a
    // fully opaque button without this.
    utils::setOpacityRecursive(_content, getOpacity());
}

void SampleBox::_addButton(const char* textKey) {
    // A null textKey leaves the button without a title, for _addInstantButton to fill. Blue is
    // kept for results already collected; the other states get green.
    const int color = _sample->getState() == NodeState::Done ? kButtonBlue : kButtonGreen;
    _button = ControlButton::createColored(color, this, &SampleBox::_onButton);
    if (!_button) return;
    _button->setPreferredSize(kButtonSize);
    _button->setPositionY(kButtonY);
    if (textKey) _button->setTitle(TextManager::getText(textKey));
    _button->setContentFitRatio(0.85f, 0.5f);
    _button->fitContent();
    // Each rebuild makes a new button, so a block set earlier has to be applied again.
    _button->setInteractionBlocked(_isBlocked);
    _content->addChild(_button);
}

// New players don't get the offer.
bool SampleBox::isOffered(const SampleNode* sample) { return !isInTutorial() && !sample->getInstantOfferId().empty(); }

void SampleBox::_addInstantButton() {
    // Remembered even when no button follows. Otherwise a sample with an offer would differ from
    // _offer at every tick of the tutorial and be rebuilt each second.
    _offer = _sample->getInstantOfferId();
    if (!isOffered(_sample)) return;
    _addButton(nullptr);
    if (!_button) return;
    const std::string price = instantAnalysis::getPrice(_sample);
    Textfield* words = Textfield::createWithStyle(TextManager::getText("BtnInstantAnalyze"), TextStyle());
    // Without a price the general word for buying takes its place, so the button never lacks its
    // second line.
    Textfield* cost = Textfield::createWithStyle(price.empty() ? TextManager::getText("ItemBuyButton") : price, TextStyle());
    if (!words || !cost) return;
    words->fitInto(CCSize(210, 50), 1.2f);
    words->setPositionY(25);
    cost->fitInto(CCSize(210, 60), 1.4f);
    cost->setPositionY(-20);
    _button->setContent(words, cost);
    _button->getContent()->setScale(1);
}

void SampleBox::_addTime() {
    addSprite(_content, "casescreen_lab_timer", CCPoint(-91, 20));
    _time = addLabel(_content, "", TextStyle(), TextStroke::none, CCPoint(20, kCaptionY));
    _time->setScale(1.35f);
    _updateTime();
}

void SampleBox::_updateTime() {
    if (!_time) return;
    // Time left is the full time minus the elapsed time, never below zero: 3600 - 3590 gives 10,
    // while 3600 - 3605 would give -5 and is shown as 0.
    _time->setString(utils::formatClock(std::max<int64_t>(0, _sample->getAnalysisTime() - _sample->getElapsedTime()), kHoursMinutesSeconds));
    _time->setColor(_isSelected ? ccWHITE : ccBLACK);
}

void SampleBox::_addCaption(const char* textKey) {
    _caption = addLabel(_content, TextManager::getText(textKey), TextStyle(), TextStroke::none, CCPoint(0, kCaptionY));
    _caption->setColor(_isSelected ? ccWHITE : ccBLACK);
    _caption->fitInto(CCSize(222, 300), 1.35f);
}

// A copy grows out of it and fades, again and again.
void SampleBox::_flashCaption() {
    // Copies the text and scale of _caption, so _addCaption must have run first.
    Textfield* flash = addLabel(_content, _caption->getString(), TextStyle(), TextStroke::none, CCPoint(0, kCaptionY));
    const float scale = _caption->getScale();
    flash->setScale(scale);
    // The first two steps take no time: they make the copy invisible and bring it back to the
    // caption's scale before each round. A round lasts 1.1 seconds: 0.5 waiting, 0.1 appearing,
    // 0.5 growing and fading. A caption at scale 1 grows to 1.7.
    flash->runAction(CCRepeatForever::create(
        CCSequence::create(CCFadeTo::create(0, 0), CCScaleTo::create(0, scale), CCDelayTime::create(0.5f), CCFadeTo::create(0.1f, 255),
                           CCSpawn::create(CCFadeTo::create(0.5f, 0), CCEaseSineOut::create(CCScaleTo::create(0.5f, scale * 1.7f))))));
}

void SampleBox::_tick(float) {
    _sample->updateAnalysis();
    const bool isOver = _sample->getState() != NodeState::Analysing;
    // A changed offer needs a new button, but not while a purchase is running: the old one stays
    // until onPurchaseResult. The end of the analysis rebuilds the box in either case.
    if (isOver || (!_isBuying && _sample->getInstantOfferId() != _offer)) {
        _refresh();
        _lab->refresh(this);
    } else {
        _updateTime();
    }
}

// --- asked by the laboratory

void SampleBox::setSelected(bool selected) {
    _isSelected = selected;
    if (selected) SoundManager::getInstance()->playEffect("case/lab_select");
    if (_slot) _slot->setVisible(!selected);
    if (_selectedSlot) _selectedSlot->setVisible(selected);
    // This also recolours the time, which must stand out from the panel that is now visible. The
    // caption has no such update and is coloured below.
    _updateTime();
    if (_caption) _caption->setColor(selected ? ccWHITE : ccBLACK);
}

void SampleBox::setInteractionBlocked(bool blocked) {
    _isBlocked = blocked;
    if (_button) _button->setInteractionBlocked(blocked);
}

void SampleBox::setOpacity(GLubyte opacity) {
    CCNodeRGBA::setOpacity(opacity);
    utils::setOpacityRecursive(this, opacity);
}

// --- the button

void SampleBox::_onButton() {
    // One handler serves every button. The state is read at the press, and the default branch is a
    // sample whose analysis has not begun.
    switch (_sample->getState()) {
        case NodeState::Analysing: return buyResult();
        case NodeState::ResultReady: return _collect();
        case NodeState::Done: return _view();
        default: return _startAnalysis();
    }
}

void SampleBox::_startAnalysis() {
    // Must come before _refresh, which reads the new state and puts the countdown in place of the
    // start button.
    _sample->startAnalysis();
    if (isInTutorial()) {
        TutorialManager::getInstance()->hideArrow();
        _flyToMonitor();
    } else {
        AnalysisInProgressPopup::create(this)->enqueue(Popup::kLast);
        LocalNotificationManager::scheduleLabSampleReady(_sample->getCaseId(), _sample->getId(), _sample->getAnalysisTime());
    }
    _refresh();
    _lab->selectBox(this);
    _lab->refresh(this);
}

// A light with stars leads from the sample to the monitor, where the analysis can be watched.
void SampleBox::_flyToMonitor() const {
    CCNode* layer = TutorialManager::getInstance()->getLayer();
    if (!layer) return;
    // Both ends are world points, used unchanged as positions in the tutorial layer.
    const CCPoint start = convertToWorldSpace(CCPointZero), end = _lab->getMonitorPoint();
    const CCPoint control = utils::getArcControlPoint(start, end, 1, -0.5f);
    CCNode* light = addGroup(layer, start);
    addSprite(light, "tuto_roundedburst");
    addSparkles(light, "data/app/ui/case_screen/casescreen_lab", "casescreen_laboratory_particle_star", CCPointZero, 80, 80, 0.05f, 0.8f);
    // Captures the layer and the point but not the box, because the action runs on the light and
    // can outlive this box. It fires after 0.5 + 0.2 + 0.5 = 1.2 seconds, then the light removes
    // itself.
    const auto arrive = [layer, end](CCNode*) { playAppearance(layer, end); };
    light->runAction(CCSequence::create(CCEaseSineOut::create(CCBezierTo::create(0.5f, start, control, end)),
                                        CCSpawn::create(CCScaleTo::create(0.2f, 0), CCFadeTo::create(0.2f, 0)), CCDelayTime::create(0.5f),
                                        CCCallFunc::create(arrive), CCRemoveSelf::create()));
}

void SampleBox::_collect() {
    if (isInTutorial()) {
        TutorialManager::getInstance()->hideArrow();
        CheckpointTracker::getInstance()->passCheckpoint("TFIRST_SAMPLE_RESULT");
    }
    _lab->getScreen()->closeAllPopups();
    _sample->complete();
}

void SampleBox::_view() {
    _lab->getScreen()->closeAllPopups();
    _sample->collectResult();
}

void SampleBox::buyResult() {
    // The flag makes a second press harmless while the first purchase is still open. The answer
    // comes back through onPurchaseResult, which clears it.
    if (isInTutorial() || _isBuying) return;
    _isBuying = true;
    instantAnalysis::buy(_sample, this);
}

// The analysis may finish by itself while the purchase is under way, and then there is nothing
// left to buy.
bool SampleBox::isStillWanted() const { return _sample->getState() == NodeState::Analysing; }

void SampleBox::onPurchaseResult(bool success) {
    _isBuying = false;
    // After a failure the content stays as it is. The flag is already cleared, so the next tick
    // picks up an offer that changed meanwhile.
    if (!success) return;
    _refresh();
    _lab->refresh(this);
    instantAnalysis::showBoughtPopup();
}

}  // namespace vorlane
