/*
 * Lays out the conditions for elite mode or the collection as tickets on a curtain. The
 * constructor builds everything from the current case and the player's stars at that moment, and
 * nothing is refreshed later. _addTask() makes the common ticket, on which the two build methods
 * then put a picture and either a check mark or a button. A button stores its answer and closes
 * the popup, so the caller reads getAnswer() to learn what to do next.
 */
#include "Popups/Elite/HowToUnlockElitePopup.h"

#include <vector>

#include "Case/Case.h"
#include "Case/ChapterNode.h"
#include "Case/CurrentCity.h"
#include "Case/stageIds.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popups/Elite/valance.h"
#include "Screens/Case/NotePad/notePadArt.h"
#include "Screens/Case/StageBox.h"
#include "Screens/Case/starPrice.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCSize kButtonSize(516, 148);
// The ticket reaches from -884 to 884 and is cut at the two inner values into a picture part 464
// wide, words 736 wide and a stub 568 wide.
constexpr float kTicketWidth = 1768, kTicketHeight = 424, kPictureEnd = -420, kPerforation = 316;  // from its middle
constexpr float kPictureX = -650, kTextX = -290, kTextEnd = 286;

Textfield* addLeftText(CCNode* parent, const std::string& text, const CCPoint& topLeft, const CCSize& room, float scale) {
    TextStyle style(64, {58, 30, 52});
    style.horizontalAlignment = kTextLeft;
    Textfield* field = addText(parent, text, style, TextStroke::none, topLeft, room, scale);
    // Moves the anchor after the text was placed, so that the given point becomes its top left
    // corner and the text grows right and down from there.
    field->setAnchorPoint({0, 1});
    return field;
}

// A node that does not exist counts as not done, so callers can pass what the case returned
// without a test.
bool isDone(Node* node) { return node && node->getState() == NodeState::Done; }

}  // namespace

HowToUnlockElitePopup* HowToUnlockElitePopup::create(bool collectionMode) { return autoreleased(new HowToUnlockElitePopup(collectionMode)); }

HowToUnlockElitePopup::HowToUnlockElitePopup(bool collectionMode)
    : Popup(kBlue, 1860, collectionMode ? 760 : 1200, kCloseButton | kTapOutside | kCityThemed),
      _collectionMode(collectionMode),
      _case(CurrentCity::getInstance()->getCurrentCase()) {
    const std::string title = _collectionMode ? "HowToUnlockCollectionModePopupTitle" : "VR_HowToUnlockEliteModePopupTitle";
    addRibbon(TextManager::getText(title));
    constexpr float kMiddle = -80;
    // Two tickets stand at -80 + 230 = 150 and -80 - 230 = -310, which leaves 460 - 424 = 36
    // between them. A single one stays at -80.
    const float distance = collectionMode ? 0 : 230;
    _buildCurtain();
    if (!collectionMode) _buildEndTask(kMiddle + distance);
    _buildStarsTask(kMiddle - distance);
}

// Still closed.
void HowToUnlockElitePopup::_buildCurtain() {
    constexpr float kHiddenEdge = 6, kBelowRibbon = 100;
    const float width = static_cast<float>(getWidth()) - 2 * kHiddenEdge, height = static_cast<float>(getHeight()) - 2 * kHiddenEdge - kBelowRibbon;
    // At a height of 1200 the curtain is 1200 - 12 - 100 = 1088 high and runs from -594 to 494.
    // The valance hangs at that same upper edge, (1088 - 100) / 2 = 494.
    addStretched(getContentNode(), "howto_curtain", CCRect(-width / 2, -(height + kBelowRibbon) / 2, width, height));
    addValance(getContentNode(), "howto_scallop", width, (height - kBelowRibbon) / 2);
}

// --- the tasks, each a ticket

CCNode* HowToUnlockElitePopup::_addTask(float y, const char* number, bool isDone, const std::string& title, const std::string& description) {
    CCNode* task = addGroup(this, {0, y});
    const auto addPart = [task](const char* frame, float from, float to) { addPanel(task, frame, {to - from, kTicketHeight}, {(from + to) / 2, 0}); };
    addPart("howto_ticket_picture", -kTicketWidth / 2, kPictureEnd);
    addPart("howto_ticket_words", kPictureEnd, kPerforation);
    addPart("howto_ticket_stub", kPerforation, kTicketWidth / 2);
    addSprite(task, _collectionMode ? "howto_collection_icon" : "howto_elite_icon", {596, 108});
    // Has to come before the callers add their picture, as children added later are drawn on top.
    if (!isDone) _addShine(task);
    const float left = _collectionMode ? kTextX - 60 : kTextX;
    if (!_collectionMode) addSprite(task, number, {-365, 120});
    const Textfield* heading = addLeftText(task, title, CCPoint(left, 160), CCSize(kTextEnd - left, 130), 1.1f);
    // Measured from the finished heading, since a translation may shrink or wrap: if the heading
    // ends at y 100, the description starts at 84.
    const float below = heading->boundingBox().getMinY() - 16;
    if (!description.empty()) addLeftText(task, description, CCPoint(left, below), CCSize(kTextEnd - left, 130), 0.85f);
    // The only ticket of the collection is the stars task, which passes "howto_two"; it is shown
    // as number one here.
    addSprite(task, std::string(_collectionMode ? "howto_one" : number) + "_admitted", {(kPictureEnd + kPerforation) / 2, -132});
    return task;
}

// Behind the picture of what is still to be done.
void HowToUnlockElitePopup::_addShine(CCNode* task) {
    addShine(task, "howto_shine", {kPictureX, 0}, 5)->setScale(1.7f);
    addSparkles(task, "data/app/ui/popup/elite/howtounlockelite_popup", "howto_particle", {kPictureX, 0}, 228, 200, 0.5f);
}

void HowToUnlockElitePopup::_addAction(CCNode* task, bool isDone, ControlButton* button) {
    const CCPoint place(596, -100);
    // The button is then never added to the ticket, although the caller has made it.
    if (isDone) {
        addSprite(task, "howto_check", place);
        return;
    }
    // In cocos2d-x a lower number is offered the touch earlier.
    button->setTouchPriority(-128);
    button->setPosition(place);
    task->addChild(button);
}

void HowToUnlockElitePopup::_buildEndTask(float y) {
    Node *endCase = _case->getEndCaseNode(), *endCity = _case->getEndCityNode();
    // The end of the city wins over the end of the case, and with neither the cost is 0. The
    // description, which names the cost, is left out below 1.
    const int cost = endCity ? endCity->getStarCost() : endCase ? endCase->getStarCost() : 0;
    const std::string key = "VR_HowToUnlockEliteModePopupTask1";
    const std::string description = cost < 1 ? "" : TextManager::getTextWithArgs(key + "Desc", {std::to_string(cost)});
    const bool done = isDone(endCase) || isDone(endCity);
    CCNode* task = _addTask(y, "howto_one", done, TextManager::getText(key + (endCity ? "CityTitle" : "CaseTitle")), description);
    CCSprite* next =
        endCity ? createSprite("howto_endcity") : notePadArt::cropToSquare(notePadArt::createCasePreview(CurrentCity::getNextCaseId(_case->getId())));
    // Without a picture the ticket keeps its empty gold border, which is added afterwards so that
    // it lies over the picture's edge.
    if (next) {
        utils::scaleToWidth(next, 276, true);
        next->setPositionX(kPictureX);
        task->addChild(next);
    }
    addSprite(task, "howto_goldborder", {kPictureX, 0});
    ControlButton* button = ControlButton::createColored(kButtonGreen, this, &HowToUnlockElitePopup::_onUnlock);
    button->setPreferredSize(kButtonSize);
    setStarPrice(button, "ActionUnlock", cost, CCSize(430, 80));
    _addAction(task, done, button);
}

void HowToUnlockElitePopup::_buildStarsTask(float y) {
    const Player* player = Player::getInstance();
    const int caseId = _case->getId();
    // The same choice feeds the stars won and the missing ones, so the text and the check mark
    // speak of the same plays.
    const Player::Play play = _collectionMode ? Player::Play::Any : Player::Play::Normal;
    const std::string won = std::to_string(player->getCaseStarsEarned(caseId, play)), all = std::to_string(Player::getCaseMaxStars(caseId));
    const std::string key = "VR_HowToUnlockEliteModePopupTask2";
    const bool done = player->getMissingStars(caseId, play) <= 0;
    CCNode* task = _addTask(y, "howto_two", done, TextManager::getText(key + "Title"), TextManager::getTextWithArgs(key + "Desc", {won, all}));
    _addScenes(task);
    ControlButton* button = ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText("VR_NotePadGoldMedalButton")),
                                                                  kButtonGreen, kButtonSize, this, &HowToUnlockElitePopup::_onStars);
    _addAction(task, done, button);
}

// The first of each chapter, one before the other.
void HowToUnlockElitePopup::_addScenes(CCNode* task) {
    std::vector<StageNode*> scenes;
    for (const int id : {kStageIds[0], kStageIds[3], kStageIds[6]}) {
        // A case without one of these scenes just shows fewer boxes.
        if (StageNode* scene = _case->getStageNodeById(id)) scenes.push_back(scene);
    }
    // Centres the pile on kPictureX. Three boxes get steps -1, 0 and 1, so x is -680, -650, -620
    // and y is -70, 0, 70, with the last in front; two get -0.5 and 0.5. The cast comes before the
    // subtraction because an unsigned 0 - 1 would wrap around.
    const float middle = (static_cast<float>(scenes.size()) - 1) / 2;
    for (std::size_t i = 0; i < scenes.size(); ++i) {
        const float step = static_cast<float>(i) - middle;
        StageBox* box = StageBox::create(0.75f, scenes[i], nullptr, true);
        box->removeControls();
        box->setPosition(kPictureX + 30 * step, 70 * step);
        task->addChild(box);
    }
}

void HowToUnlockElitePopup::_close(Answer answer) {
    // Keeps the first answer: a second tap while the popup closes must not replace it. The answer
    // is set before close(), and stays None if the popup is closed in another way.
    if (getState() == kClosing || getState() == kClosed) return;
    _answer = answer;
    close();
}

}  // namespace vorlane
