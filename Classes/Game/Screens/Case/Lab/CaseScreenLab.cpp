/*
 * Builds the laboratory when the tab is shown and drops it when it is hidden; what lies in _shown
 * lives just that long, while _selectedSample stays and brings the selection back. selectBox is
 * the centre: it marks the box, then has the expert, his words and the monitor follow the sample.
 * When a sample changes, its box calls refresh, which renews the words and the monitor if that box
 * is the selected one. The room, monitor, bubble and strip must stand before a box is selected,
 * because selecting writes to them.
 */
#include "Screens/Case/Lab/CaseScreenLab.h"

#include <algorithm>

#include "App/CheckpointTracker.h"
#include "App/cityLook.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/Npc.h"
#include "Case/SampleNode.h"
#include "Case/stageIds.h"
#include "Effect/NpcGAF.h"
#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popups/Tutorial/TutorialManager.h"
#include "Screens/Case/Lab/LabMonitor.h"
#include "Screens/Case/Lab/SampleBox.h"
#include "Screens/Case/PagedStrip.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kBoxWidth = 272;
constexpr float kBarY = 375, kBarTop = 599, kStripHeight = 400;
const CCRect kDrawerInsets(64, 64, 32, 282);
constexpr float kSlideTime = 0.2f, kSlideWay = 60;

// Asked for each time, since they hang on the width of the window: at 2048 the expert stands at x
// 124 and the bubble at 464.
CCPoint expertPlace() { return {getWindowSize().width / 2 - 900, 1255}; }
CCPoint bubblePlace() { return {getWindowSize().width / 2 - 560, 1322}; }

// New ones, running ones and results first, then what is done.
int getRank(const SampleNode* sample) { return sample->getState() == NodeState::Done ? 1 : 0; }

// highlight must be a literal part of text, because it is looked up there to be coloured; empty
// means that nothing is coloured.
struct Message {
    std::string text, highlight;
    ccColor3B color = ccBLACK;
};

const ccColor3B kCallColor{88, 172, 70}, kOfferColor{255, 102, 51};

// The words follow the state of the sample, and a null sample has its own. Where there is
// something to press, the button's text is put into the sentence and also returned as the
// highlight, so the two match in every language.
Message getMessage(const SampleNode* sample) {
    if (!sample) return {TextManager::getText("LabMsgNoSample"), ""};
    const bool isAutopsy = sample->getAnalysisKind() == "autopsy";
    const auto call = [](const char* key, const char* buttonKey, const ccColor3B& color) {
        const std::string button = TextManager::getText(buttonKey);
        return Message{TextManager::getTextWithArgs(key, {button}), button, color};
    };
    switch (sample->getState()) {
        case NodeState::Done: return {TextManager::getText(isAutopsy ? "LabMsgAutopsied" : "LabMsgProcessed"), ""};
        case NodeState::ResultReady: return call("LabMsgCollect", "BtnGetResults", kCallColor);
        case NodeState::Analysing:
            // Checked before the offer, so that the words don't name a button for a sample that
            // isn't offered one.
            if (!SampleBox::isOffered(sample)) return {TextManager::getText("LabMsgTutoWait"), ""};
            return call("LabMsgProcessing", "BtnInstantAnalyze", kOfferColor);
        default:
            // Reached by a sample that waits to be analysed. The autopsy's sentence takes the
            // player's rank before the button's text, so it can't go through call.
            if (!isAutopsy) return call("LabMsgProcess", "BtnAnalyze", kCallColor);
            const std::string button = TextManager::getText("BtnAutopsy");
            return {TextManager::getTextWithArgs("LabMsgAutopsy", {Player::getInstance()->getRankName(), button}), button, kCallColor};
    }
}

}  // namespace

CaseScreenLab* CaseScreenLab::create(CaseScreen* screen) { return autoreleased(new CaseScreenLab(screen)); }

// _room keeps its own reference to the picture, so onHide can remove it from the tab and the next
// onShow adds the same one again.
CaseScreenLab::CaseScreenLab(CaseScreen* screen) : CaseScreenTab(screen), _room(createCityPicture("bg_forensics")) {}

std::vector<std::string> CaseScreenLab::getSoundEffects() { return {"case/lab_open", "case/lab_select"}; }

// --- building

void CaseScreenLab::onShow() {
    _buildRoom();
    addChild(_shown.monitor = LabMonitor::create());
    _shown.monitor->setPosition(getWindowSize().width / 2 + 360, getWindowSize().height / 2 + 230);
    addChild(_shown.expertHolder = CCNode::create());
    _buildBubble();
    _buildBar();
    // The last selection wins if its sample is still on the strip. Otherwise the first box is
    // taken; samples fill the strip from the front, so if that one is empty there are none, and
    // the lab chief speaks instead.
    SampleBox* first = _findBox(_selectedSample);
    if (!first && !_shown.boxes.empty() && _shown.boxes.front()->getSample()) first = _shown.boxes.front();
    if (first) selectBox(first);
    else _showExpert();
    if (Player::getInstance()->isInTutorial() && getCase()->isOpenNode(kTutorialSample)) _guide();
    SoundManager::getInstance()->playEffect("case/lab_open");
}

void CaseScreenLab::onHide() {
    // Cleared together with the children it points to. The null monitor and strip and the empty
    // list of boxes then tell refresh, choose and setInteractionBlocked that there is nothing to
    // do.
    _shown = {};
    removeAllChildren();
}

// In a long window it is higher than its place, and moves up until what stands on its bench is seen.
void CaseScreenLab::_buildRoom() {
    constexpr float kBenchDepth = 0.69f;  // a share of the room's height
    utils::scaleToWidth(_room, getWindowSize().width, true);
    const float height = _room->boundingBox().size.height, place = getWindowSize().height - kBarTop - platform::getSafeAreaInsets().bottom;
    // The top of the room meets the top of the window unless its bench would then lie behind the
    // bar. In a window 1536 high without insets, 937 is free above the bar; a room 1600 high has
    // its bench 1104 down, so it moves up by 167 and the bench line comes to 599, the top of the
    // bar.
    _room->setPosition(getWindowSize().width / 2, getWindowSize().height - height / 2 + std::max(0.f, kBenchDepth * height - place));
    addChild(_room);
}

void CaseScreenLab::_buildBubble() {
    _shown.bubble = addGroup(this);
    addPanel(_shown.bubble, "casescreen_lab_pnj_bubble", CCSize(760, 210), CCPointZero, CCRect(64, 64, 8, 8));
    addSprite(_shown.bubble, "casescreen_lab_pnj_bubble_arrow", CCPoint(-220, -145));
}

void CaseScreenLab::_buildBar() {
    const float width = getWindowSize().width;
    CCNode* bar = CCNode::create();
    bar->setPositionY(kBarY + platform::getSafeAreaInsets().bottom);
    addChild(bar);
    CCSprite* bench = createCityPicture("lab_bench");
    utils::scaleToWidth(bench, width, false);
    bench->setPositionX(width / 2);
    bar->addChild(bench);
    for (const bool isLeft : {true, false}) {
        CCSprite* end = createCityPicture("lab_bench_end");
        // Anchored at its outer edge, so the right end, mirrored by the negative scale, also
        // reaches inwards from its side of the window.
        end->setAnchorPoint({0, 0.5f});
        end->setPositionX(isLeft ? 0 : width);
        end->setScaleX(isLeft ? 1 : -1);
        bar->addChild(end);
    }
    _buildBoxes(bar);
}

// Open, with the strip in it.
void CaseScreenLab::_buildDrawer(CCNode* bar, float width) {
    CCSprite* picture = createCityPicture("lab_drawer");
    if (!picture->getTexture()) return;
    const CCRect whole(CCPointZero, picture->getContentSize());
    CCScale9Sprite* drawer = CCScale9Sprite::createWithSpriteFrame(CCSpriteFrame::createWithTexture(picture->getTexture(), whole), kDrawerInsets);
    // The height stays that of the picture, so only the width is stretched, and the corners keep
    // their shape.
    drawer->setPreferredSize(CCSize(width, whole.size.height));
    drawer->setPositionX(getWindowSize().width / 2);
    bar->addChild(drawer);
}

void CaseScreenLab::_buildBoxes(CCNode* bar) {
    // Five boxes for a width of 2048, rounded down: 2732 gives 6, and a strip 1632 wide. The
    // drawer is 60 wider, 30 at either side, and is built first so that it lies behind the strip.
    const int visible = static_cast<int>(getWindowSize().width * 5 / 2048);
    const auto width = static_cast<float>(visible * kBoxWidth);
    _buildDrawer(bar, width + 60);
    _shown.strip = PagedStrip::create({kBoxWidth, visible, kStripHeight, {110, 220}}, "casescreen_lab_arrow_on");
    _shown.strip->setPosition(getWindowSize().width / 2 - width / 2, -kStripHeight / 2);
    _shown.strip->setOnClicked([this](int column, float) {
        // Columns are indexes into boxes, as both are filled in the same order below. An empty box
        // is passed over, since selectBox needs a sample.
        if (_shown.boxes[static_cast<std::size_t>(column)]->getSample()) selectBox(_shown.boxes[static_cast<std::size_t>(column)]);
    });
    bar->addChild(_shown.strip);
    const std::vector<SampleNode*> samples = _collectSamples();
    // Empty boxes fill up a short strip: 3 samples with 5 places visible give 2 of them.
    const std::size_t places = std::max(samples.size(), static_cast<std::size_t>(visible));
    for (std::size_t i = 0; i < places; ++i) {
        _shown.boxes.push_back(SampleBox::create(i < samples.size() ? samples[i] : nullptr, this));
        _shown.strip->addBox(_shown.boxes.back(), static_cast<int>(i), kStripHeight / 2);
    }
    _shown.strip->finish(false);
}

std::vector<SampleNode*> CaseScreenLab::_collectSamples() const {
    std::vector<SampleNode*> samples;
    for (SampleNode* sample : getCase()->getSampleNodes()->as<SampleNode>()) {
        if (sample->getState() != NodeState::Locked) samples.push_back(sample);
    }
    // There are just two ranks, so the sort must be stable to keep the order of the case within
    // each.
    std::stable_sort(samples.begin(), samples.end(), [](SampleNode* a, SampleNode* b) { return getRank(a) < getRank(b); });
    return samples;
}

SampleBox* CaseScreenLab::_findBox(SampleNode* sample) const {
    // Without the test for null, a missing sample would match the first empty box.
    const auto found = std::find_if(_shown.boxes.begin(), _shown.boxes.end(), [=](SampleBox* box) { return sample && box->getSample() == sample; });
    return found == _shown.boxes.end() ? nullptr : *found;
}

// --- the selected sample

void CaseScreenLab::selectBox(SampleBox* box) {
    // Selecting the same box again would replay the slide of the bubble and the shutters of the
    // monitor.
    if (box == _shown.selectedBox) return;
    if (_shown.selectedBox) _shown.selectedBox->setSelected(false);
    _shown.selectedBox = box;
    // Set before _showExpert, which reads the sample as soon as a box is selected.
    _selectedSample = box->getSample();
    box->setSelected(true);
    _showExpert();
    _shown.monitor->setSample(_selectedSample);
}

// Also -1 while the tab is hidden, although _selectedSample is kept.
int CaseScreenLab::getChosenNode() const { return _shown.selectedBox ? _selectedSample->getId() : -1; }

void CaseScreenLab::choose(int sampleId) {
    // An id that is unknown, belongs to another kind of node or isn't on the strip leaves the
    // selection as it is.
    if (SampleBox* box = _findBox(dynamic_cast<SampleNode*>(getCase()->getNodeById(sampleId)))) selectBox(box);
}

void CaseScreenLab::refresh(SampleBox* box) {
    if (!_shown.monitor || box != _shown.selectedBox) return;
    _showBubbleText();
    _shown.monitor->setSample(_selectedSample);
}

void CaseScreenLab::_showExpert() {
    const CityLook& look = getCityLook();
    Npc* expert = _shown.selectedBox ? _selectedSample->getExpert() : CurrentCity::getInstance()->getNpcByName(look.labChief);
    // Comes before the return below: two samples can share an expert and still need different
    // words. The return keeps his film running instead of starting it anew.
    _showBubbleText();
    if (!expert || expert == _shown.expert) return;
    _shown.expert = expert;
    const std::string film = CurrentCity::getInstance()->getCityFolder() + "/" + expert->getResourcePath() + ".gaf";
    _shown.expertHolder->removeAllChildren();
    _shown.expertHolder->addChild(NpcGAF::create(film, expert->getAssignment() == look.smilingExpert ? "smiling" : "normal", ""));
    _shown.expertHolder->setScale(1.65f);
    // A slide that is still running would pull him away from the new start, which lies 60 to the
    // left of his place and 60 below it.
    _shown.expertHolder->stopAllActions();
    _shown.expertHolder->setPosition(expertPlace() - CCPoint(kSlideWay, kSlideWay));
    _shown.expertHolder->runAction(CCEaseSineOut::create(CCMoveTo::create(kSlideTime, expertPlace())));
}

void CaseScreenLab::_showBubbleText() {
    // Just the text is replaced; the bubble stays and slides in again from 60 to the left while it
    // fades in.
    if (_shown.bubbleText) _shown.bubbleText->removeFromParent();
    const Message message = getMessage(_shown.selectedBox ? _selectedSample : nullptr);
    _shown.bubbleText = addText(_shown.bubble, message.text, TextStyle(32, ccBLACK), TextStroke::none, CCPointZero, {520, 160}, 1.45f);
    if (!message.highlight.empty()) _shown.bubbleText->setColorForSubstring(message.highlight, message.color);
    _shown.bubble->stopAllActions();
    _shown.bubble->setOpacity(0);
    _shown.bubble->setPosition(bubblePlace() - CCPoint(kSlideWay, 0));
    _shown.bubble->runAction(CCSpawn::create(CCEaseSineOut::create(CCMoveTo::create(kSlideTime, bubblePlace())), CCFadeTo::create(kSlideTime, 255)));
}

// --- interaction

void CaseScreenLab::setInteractionBlocked(bool blocked) {
    CaseScreenTab::setInteractionBlocked(blocked);
    // The strip is null while the tab is hidden, and the loop then has no boxes to visit.
    if (_shown.strip) _shown.strip->setInteractionBlocked(blocked);
    for (SampleBox* box : _shown.boxes) box->setInteractionBlocked(blocked);
}

// Needs the tab to be shown, as the monitor is read without a test.
CCPoint CaseScreenLab::getMonitorPoint() const { return _shown.monitor->convertToWorldSpace(CCPointZero); }

void CaseScreenLab::pointAt(SampleBox* box) {
    ControlButton* button = box->getButton();
    if (!button || !box->getParent()) return;
    // A button's position is counted from its parent, so the parent has to convert it for the
    // arrow.
    const CCPoint place = button->getParent()->convertToWorldSpace(button->getPosition());
    TutorialManager::getInstance()->showArrow(place.x + 60, place.y + 30, 45);
    pulseForever(button, 1, 1.1f, 0.4f, 0.6f);
}

void CaseScreenLab::_guide() {
    // onShow calls this after the strip is filled. If the tutorial's sample has no box, the
    // checkpoint isn't passed either.
    SampleBox* box = _findBox(dynamic_cast<SampleNode*>(getCase()->getNodeById(kTutorialSample)));
    if (!box) return;
    pointAt(box);
    CheckpointTracker::getInstance()->passCheckpoint("FIRST_LAB_ENTER");
}

}  // namespace vorlane
