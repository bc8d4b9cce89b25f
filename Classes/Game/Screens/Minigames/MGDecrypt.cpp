/*
 * Lets the player type codes that are shown as symbols on cards, with a notepad to look the
 * symbols up. The table rises, the cards turn up and the notepad opens before the introduction.
 * Each code then goes from its announcement through typing to _judge, and _onJudged chooses
 * between another try, the next code and the celebration. _current names the code and _typed the
 * digits so far; the keys work only while digits are awaited, so both hold still during the
 * animations.
 */
#include "Screens/Minigames/MGDecrypt.h"

#include <algorithm>

#include "Case/ClueNode.h"
#include "Screens/Minigames/MGDecryptCodex.h"
#include "Screens/Minigames/MGDecryptPanel.h"
#include "Screens/Minigames/MinigameTopBar.h"
#include "Screens/Minigames/machineParts.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const std::string kFolder = "data/app/ui/minigames/decrypt/";
constexpr const char* kBackgroundSheet = "Decrypt_Assets_RGBA";
constexpr const char* kSheets[] = {"Decrypt_Assets_PVRTC4", kBackgroundSheet, "Decrypt_Symbols"};

// The entries of the notepad where a clue has no order of its own.
const std::vector<int> kOrders[] = {
    {4, 8, 2, 0, 1, 3, 5, 7, 6}, {6, 1, 7, 3, 5, 2, 4, 8, 0}, {2, 6, 3, 8, 4, 1, 0, 5, 7}, {8, 2, 4, 5, 7, 0, 1, 6, 3}, {1, 3, 5, 0, 8, 2, 7, 4, 6},
    {5, 8, 6, 2, 1, 7, 3, 4, 0}, {3, 7, 0, 6, 2, 8, 4, 1, 5}, {7, 0, 1, 8, 5, 4, 2, 6, 3}, {0, 3, 4, 7, 1, 5, 6, 8, 2}, {5, 0, 6, 7, 2, 4, 3, 1, 8},
};

// All of one length, for which the panel has room.
std::vector<std::vector<int>> readCodes(ClueNode* clue) {
    std::vector<std::vector<int>> codes;
    for (const std::vector<int>& code : clue->getDecryptCodes()) {
        // The first code that isn't empty sets the length. Of codes with 4, 5, 0 and 4 digits, the
        // two with 4 remain.
        if (!code.empty() && (codes.empty() || code.size() == codes.front().size())) codes.push_back(code);
    }
    return codes;
}

// Whether a digit is typed twice in a row. Only then a double click may mean two.
bool hasTwins(const std::vector<std::vector<int>>& codes) {
    // Each code is searched on its own: 3 3 5 has twins, 3 5 3 has none, and equal digits at the
    // end of one code and the start of the next don't count.
    return std::any_of(codes.begin(), codes.end(), [](const auto& code) { return std::adjacent_find(code.begin(), code.end()) != code.end(); });
}

}  // namespace

MGDecrypt* MGDecrypt::create(ClueNode* clue) { return autoreleased(new MGDecrypt(clue)); }

// The codes are read before anything is built, since the panel takes its length from them and the
// keys their way of counting clicks.
MGDecrypt::MGDecrypt(ClueNode* clue) : MinigameScreen(clue, MinigameKind::Decrypt), _codes(readCodes(clue)) {
    for (const char* sheet : kSheets) loadSheet(kFolder + sheet + ".plist");
    loadSheet(findResource(0, ".plist"));  // the clue's own symbols
}

std::vector<std::string> MGDecrypt::getSoundEffects() {
    std::vector<std::string> sounds = MinigameScreen::getSoundEffects();
    sounds.insert(sounds.end(), {"minigames/mg_ftsstart", "minigames/mg_findsame_popchoice", "dialog/beep_error", "ho/ho_clue"});
    return sounds;
}

// --- building

// Notepad, keys and cards stand side by side. They wait below the window.
void MGDecrypt::buildGame() {
    setScoreDivisor(static_cast<int>(_codes.size()));
    if (!utils::hasOwnInterface()) _buildDoor();
    _table = CCNode::create();
    getBackgroundLayer()->addChild(_table);
    _codex = MGDecryptCodex::create(getClue()->getDecryptSymbols(), _getOrder());
    _panel = MGDecryptPanel::create(_codes.empty() ? 0 : static_cast<int>(_codes.front().size()));
    CCNode* const parts[] = {_codex, _createKeypad(), _panel};
    float width = 0;
    for (const CCNode* part : parts) width += part->getContentSize().width;
    // Lines the parts up without gaps around the middle. Widths of 600, 800 and 700 start at -1050
    // and give the middles -750, -50 and 700.
    float x = -width / 2;
    for (CCNode* part : parts) {
        part->setPositionX(x + part->getContentSize().width / 2);
        x += part->getContentSize().width;
        // The shadow copies the part's position, so it comes after the part is placed.
        if (!utils::hasOwnInterface()) _addShadow(part);
        _table->addChild(part);
    }
    _table->setPositionY(-getWindowSize().height);
}

// It locks up the town's pastries. Below the cards sits who knows another way in.
void MGDecrypt::_buildDoor() {
    constexpr float kCardsX = 624, kRoomForMore = 2680, kSideX = 1176;
    constexpr float kHatchMiddle = 131.0f / 216, kSill = 20;
    addBackground("decrypt_background", {0.5f, 0.5f});
    addTiledBackground("decrypt_background_tile", true, kFolder + kBackgroundSheet, 4);
    CCNode* door = getBackgroundLayer();
    const CCSize window = getWindowSize();
    const auto bar = static_cast<float>(getTopBar()->getHeight());
    // Fills what the top bar leaves, with 8 to spare on each side, and so sits half a bar below
    // the middle.
    addPanel(door, "decrypt_door_lines", {window.width - 16, window.height - bar - 16}, {0, -bar / 2}, {100, 100, 20, 20});
    addPart(door, "decrypt_promise", 2)->setPosition(kCardsX, 516);
    // The anchor is the middle of the opening, not of the picture, so the opening lies under the
    // cards.
    addPart(door, "decrypt_hatch", 2, {kHatchMiddle, 0})->setPosition(kCardsX, -window.height / 2);
    CCSprite* thief = createCityPicture("way_thief");
    thief->setScale(1.15f);
    thief->setAnchorPoint({0.5f, 0});
    thief->setPosition(kCardsX, kSill - window.height / 2);
    door->addChild(thief);
    // A narrower window goes without the hinges, the note and the wheel.
    if (window.width < kRoomForMore) return;
    for (const float y : {504.0f, -526.0f}) addPart(door, "decrypt_hinge", 2, {0, 0.5f})->setPosition(-window.width / 2, y);
    addPart(door, "decrypt_note", 2)->setPosition(-kSideX, 252);
    addPart(door, "decrypt_wheel", 2)->setPosition(kSideX, 4);
}

void MGDecrypt::_addShadow(const CCNode* part) {
    constexpr float kScale = 2;  // softer
    const CCSize size = part->getContentSize() / kScale;
    // Made at half size and then doubled. A part 700 wide gives 350 + 32 = 382, doubled 764, so
    // the shadow reaches 32 beyond each side before its offset.
    CCNode* shadow = addPanel(_table, "decrypt_shadow", {size.width + 32, size.height + 32}, part->getPosition() + CCPoint(12, -26), {46, 46, 4, 4});
    shadow->setScale(kScale);
    // Behind all the parts, so that it doesn't fall on a neighbour added earlier.
    shadow->setZOrder(-1);
}

std::vector<int> MGDecrypt::_getOrder() const {
    const std::vector<int>& own = getClue()->getDecryptOrder();
    // Drawn once for a game, as only buildGame asks for it.
    return own.empty() ? kOrders[utils::randomInt(0, static_cast<int>(std::size(kOrders)) - 1)] : own;
}

CCNode* MGDecrypt::_createKeypad() {
    constexpr float kRowLength = 3;
    const CCSize size = utils::hasOwnInterface() ? CCSize(750, 539) : CCSize(730, 512);
    CCNode* keypad = CCNode::create();
    addPart(keypad, "decrypt_pipes", 2);
    const CCSize frame = addPart(keypad, "decrypt_keypad_frame", 2)->boundingBox().size;
    keypad->setContentSize(frame);
    const float bottom = (utils::hasOwnInterface() ? 0.112f : 0.12f) * frame.height - frame.height / 2;
    addPanel(keypad, "decrypt_keypad_background", size, {0, bottom}, {100, 85, 54, 23})->setAnchorPoint({0.5f, 0});
    // Nine tenths of the background are split into three by three cells. At 730 by 512 a cell is
    // 219 by 153.6.
    const CCSize cell = size * 0.9f / kRowLength;
    // One cell above the middle of the background, so the second row falls on the middle, or 12
    // below it without the own interface.
    const float top = bottom + size.height / 2 + cell.height - (utils::hasOwnInterface() ? 0 : 12);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            // Digits run from 0 to 8, from the upper left. Row 1 and column 2 give 3 * 1 + 2 = 5.
            _addKey(keypad, 3 * row + column, {cell.width * static_cast<float>(column - 1), top - cell.height * static_cast<float>(row)});
        }
    }
    return keypad;
}

void MGDecrypt::_addKey(CCNode* keypad, int digit, const CCPoint& place) {
    CCSprite* slot = addPart(keypad, "decrypt_button_slot", 1);
    slot->setPosition(place);
    const CCSize size(0.95f * slot->getContentSize().width, 0.98f * slot->getContentSize().height);
    ControlButton* key = ControlButton::createColoredWithTitle(std::to_string(digit + 1), kButtonGold, size, this, &MGDecrypt::_onKey);
    key->setPosition(place);
    // The tag counts from 0 like the codes, while the title shows one more: the key titled 6 types
    // a 5.
    key->setTag(digit);
    // Dead until _startTyping, so nothing can be typed during the introduction.
    key->setEnabled(false);
    if (hasTwins(_codes)) key->setCountsEachClick();
    keypad->addChild(key);
    _keys.push_back(key);
}

// --- the beginning

void MGDecrypt::playStartSound() { SoundManager::getInstance()->playEffect("minigames/mg_ftsstart"); }

void MGDecrypt::onShown() {
    // Centres the table in the space below the top bar.
    const CCPoint place(0, static_cast<float>(-getTopBar()->getHeight()) / 2);
    // The cards need their symbols before _raiseCards turns to them, 0.9 seconds later.
    _dealCards();
    _table->runAction(CCSequence::create(CCEaseSineOut::create(CCMoveTo::create(0.54f, place)), CCDelayTime::create(0.36f),
                                         CCCallFunc::create(this, &MGDecrypt::_raiseCards)));
}

void MGDecrypt::_raiseCards() { _panel->raiseCards(CCCallFunc::create(this, &MGDecrypt::_openCodex)); }

void MGDecrypt::_openCodex() {
    _codex->open();
    utils::callAfterDelay(this, &MGDecrypt::showIntroBanner, 0.46f);
}

void MGDecrypt::_dealCards() {
    if (_codes.empty()) return;
    const std::vector<std::string>& all = getClue()->getDecryptSymbols();
    std::vector<std::string> symbols;
    for (const int symbol : _codes[_current]) {
        // A number without a symbol still gets an entry, so there are as many cards as digits to
        // type.
        const bool isKnown = symbol >= 0 && symbol < static_cast<int>(all.size());
        symbols.push_back(isKnown ? all[static_cast<std::size_t>(symbol)] : "");
    }
    _panel->dealCards(symbols);
}

// --- a code

void MGDecrypt::_announceCode() {
    if (_codes.empty()) return endGame();  // nothing to decrypt
    // Counts the present code too: with three codes and _current at 1, two are left.
    const std::size_t left = _codes.size() - _current;
    const std::string text =
        left == 1 ? TextManager::getText("MGDecryptFinalCode") : TextManager::getTextWithArgs("MGDecryptCodesToGo", {std::to_string(left)});
    _panel->showMessage(text, CCCallFunc::create(this, &MGDecrypt::_startTyping));
}

// Begins a code and also repeats one after a mistake. The cards stay as they are; only the typed
// digits go.
void MGDecrypt::_startTyping() {
    _typed.clear();
    _panel->clearDigits();
    _panel->showCursor(0);
    _setKeysEnabled(true);
}

void MGDecrypt::_setKeysEnabled(bool enabled) {
    for (ControlButton* key : _keys) key->setEnabled(enabled);
}

void MGDecrypt::_onKey(CCObject* sender, unsigned) {
    const int digit = static_cast<ControlButton*>(sender)->getTag();
    // The number of digits typed so far is the place of this one, so it is shown before it is
    // stored.
    _panel->showDigit(static_cast<int>(_typed.size()), digit);
    _typed.push_back(digit);
    _panel->showCursor(static_cast<int>(_typed.size()));
    // The last digit judges by itself, without a key to confirm. As _judge disables the keys,
    // _typed can't outgrow the code.
    if (_typed.size() == _codes[_current].size()) _judge();
}

void MGDecrypt::_judge() {
    _setKeysEnabled(false);
    const std::vector<int>& code = _codes[_current];
    const bool isRight = _typed == code, isLast = _current + 1 == _codes.size();
    // Recorded before the animations, so the win doesn't wait for the congratulation.
    if (isRight && isLast) recordWin();
    std::vector<bool> areRight;
    // Each place is judged alone, so the panel can tell right digits from wrong ones even in a
    // wrong code. Both lists have the same length here.
    for (std::size_t i = 0; i < code.size(); ++i) areRight.push_back(_typed[i] == code[i]);
    SoundManager::getInstance()->playEffectWithParams(isRight ? "ho/ho_clue" : "dialog/beep_error", false, 1, 0, isRight ? 1 : 0.4f);
    _panel->judge(areRight, isRight && isLast);
    utils::callAfterDelay(this, &MGDecrypt::_onJudged, MGDecryptPanel::kJudgeTime);
}

void MGDecrypt::_onJudged() {
    // Compares again instead of keeping the verdict, which works because _typed isn't touched
    // until _startTyping clears it.
    if (_typed != _codes[_current]) return _startTyping();
    if (_current + 1 == _codes.size()) return _celebrate();
    _panel->lowerCards(CCCallFunc::create(this, &MGDecrypt::_nextCode));
}

void MGDecrypt::_nextCode() {
    // Done only once the old cards are down. The new code has to be current before its cards are
    // dealt, and they are dealt before they rise.
    ++_current;
    _panel->clearDigits();
    _dealCards();
    _panel->raiseCards(CCCallFunc::create(this, &MGDecrypt::_announceCode));
}

// --- the end

void MGDecrypt::_celebrate() {
    _panel->celebrate();
    // The banner waits until the panel's celebration is over, and the game ends after the banner.
    utils::callAfterDelay(this, &MGDecrypt::_congratulate, MGDecryptPanel::kCelebrationTime);
}

void MGDecrypt::_congratulate() { showBanner(TextManager::getText("MGDecryptCongratulations"), &MGDecrypt::endGame); }

}  // namespace vorlane
