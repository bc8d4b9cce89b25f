#include "Screens/Partner/TeammateSelectorScreen.h"

#include <algorithm>

#include "App/VorlaneGame.h"
#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Managers/Social/FriendManager.h"
#include "Player/Player.h"
#include "Player/stageFare.h"
#include "Popup/PopupTitle.h"
#include "Screens/Case/PagedStrip.h"
#include "Screens/Travel/CarAnimScreen.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCSize kPanelSize(1680, 1180), kPlaySize(560, 154);
constexpr int kCardDistance = 354, kVisibleCards = 4;
constexpr float kCardHeight = 450;  // with the frame around the chosen one
constexpr float kBoosterDistance = 400;
constexpr float kTitleY = 570, kCardsY = 230, kBoostersY = -202, kPlayY = -480;

struct BoosterLook {
    int id;
    const char *icon, *titleKey, *textKey;
};
constexpr BoosterLook kBoosters[] = {{kMagnifierBooster, "booster_magnifier", "BoosterTitle0", "BoosterDesc0"},
                                     {kHintBooster, "booster_hint", "BoosterTitle1", "BoosterDesc1"},
                                     {kComboBooster, "booster_combo", "BoosterTitle2", "BoosterDesc2"}};

// The magnifier belongs to the list of words, the others to quick finds and hints.
std::vector<int> getBoostersFor(const std::string& mode) {
    if (mode == "puzzle") return {};
    if (mode == "differences") return {kHintBooster, kComboBooster};
    return {kMagnifierBooster, kHintBooster, kComboBooster};
}

// How many seconds a character of the city still needs before he comes along again. More than he ever needs: the clock was wrong.
int64_t getRest(const Teammate* teammate) {
    const Npc* character = teammate->getNpc();
    if (!character || character == FriendManager::getPartner()->getNpc()) return 0;
    const int64_t left = Player::getInstance()->getNpcCooldown(character->getId()) - utils::currentTime();
    return left > character->getCooldown() ? 0 : std::max<int64_t>(0, left);
}

// What it costs to take somebody along: who gives more hints is tired afterwards.
std::string describeRest(const Teammate* teammate) {
    const int64_t rest = getRest(teammate), needed = teammate->getNpc() ? teammate->getNpc()->getCooldown() : 0;
    if (rest > 0) return TextManager::getTextWithArgs("PartnerResting", {utils::formatClock(rest, 0)});
    return needed > 0 ? TextManager::getTextWithArgs("PartnerRestsAfter", {utils::formatShortDuration(needed)})
                      : TextManager::getText("PartnerNeverRests");
}

}  // namespace

TeammateSelectorScreen* TeammateSelectorScreen::create(StageNode* stage) {
    auto* screen = autoreleased(new TeammateSelectorScreen(stage));
    return screen->init() ? screen : nullptr;
}

TeammateSelectorScreen::TeammateSelectorScreen(StageNode* stage) : Layer("TeammateSelectorScreen"), _stage(stage) { _findCandidates(); }

// The partner of the city is always there; others need a rest after each scene, and stand at the end meanwhile.
void TeammateSelectorScreen::_findCandidates() {
    FriendManager* friends = FriendManager::getInstance();
    _candidates.emplace_back(friends->getPartner());
    for (auto* id : friends->getTeammateIds()->as<CCString>()) _candidates.emplace_back(friends->getTeammate(id->getString()));
    for (const auto& [id, character] : utils::getRecords<Npc>(CurrentCity::getInstance()->getCity().getNpcs())) {
        const bool isPartner = _candidates.front()->getNpc() == character;
        if (!isPartner && character->hasStats()) _candidates.emplace_back(Teammate::createNpc(character));
    }
    std::stable_partition(_candidates.begin(), _candidates.end(), [](const RefPtr<Teammate>& each) { return getRest(each) == 0; });
}

// --- building

void TeammateSelectorScreen::build() {
    const CCSize window = getWindowSize();
    const CCPoint middle(window.width / 2, window.height / 2);
    _buildBackground(window);
    _buildPanel(middle);
    _buildCandidates(middle + CCPoint(0, kCardsY));
    _buildBoosters(middle + CCPoint(0, kBoostersY));
    auto* play =
        ControlButton::createColoredWithTitle(TextManager::getText("BtnPlayStage"), kButtonGreen, kPlaySize, this, &TeammateSelectorScreen::_onPlay);
    play->setPosition(middle + CCPoint(0, kPlayY));
    addChild(play);
    schedule(&TeammateSelectorScreen::_updateRests, 1);
    if (BoosterManager::getInstance()->getState()) _pointOutBoosters();
}

void TeammateSelectorScreen::_buildBackground(const CCSize& window) {
    const std::string path = FileUtils::resolveContentPath(utils::resolveResourcePath(_stage->getAppResource(), ".webp"));
    if (CCSprite* scene = path.empty() ? nullptr : CCSprite::create(path)) {
        scene->setScale(utils::getNodeFillScale(scene, window));
        scene->setPosition(window.width / 2, window.height / 2);
        addChild(scene);
    }
    addChild(CCLayerColor::create({8, 20, 34, 170}, window.width, window.height));
}

void TeammateSelectorScreen::_buildPanel(const CCPoint& middle) {
    addPanel(this, "partner_panel", kPanelSize, middle);
    PopupTitle* title = PopupTitle::create(TextManager::getText("PartnerTitle"));
    title->fit(CCSize(kPanelSize.width - 400, 110), 1.25f);
    title->setPosition(middle + CCPoint(0, kTitleY));
    addChild(title);
}

// More than the panel holds can be scrolled. While there are no boosters below them, the cards are larger, and grow downwards.
void TeammateSelectorScreen::_buildCandidates(const CCPoint& middle) {
    const int count = static_cast<int>(_candidates.size()), visible = std::min(count, kVisibleCards);
    PagedStrip* strip = PagedStrip::create({kCardDistance, visible, kCardHeight, {64, kCardHeight / 2}}, count > visible ? "partner_arrow" : "");
    for (int i = 0; i < count; ++i) strip->addBox(_createCard(_candidates[static_cast<std::size_t>(i)]), i, kCardHeight / 2);
    strip->finish(false);
    strip->setOnClicked([this](int column, float) { _onCandidate(_candidates[static_cast<std::size_t>(column)]); });
    const float scale = BoosterManager::getInstance()->areBoostersUnlocked() || count > 3 ? 1 : 1.25f;
    strip->setScale(scale);
    strip->setPosition(middle - CCPoint(strip->getContentSize().width * scale / 2, kCardHeight * (scale - 0.5f)));
    addChild(strip);

    Teammate* current = FriendManager::getInstance()->getCurrentTeammate();
    const auto isCurrent = [=](const RefPtr<Teammate>& other) { return other->getId() == current->getId() && getRest(other) == 0; };
    const auto found = std::find_if(_candidates.begin(), _candidates.end(), isCurrent);
    _select(found == _candidates.end() ? _candidates.front() : *found);
}

CCNodeRGBA* TeammateSelectorScreen::_createCard(Teammate* teammate) {
    const int64_t rest = getRest(teammate);
    CCNodeRGBA* card = CCNodeRGBA::create();
    card->setCascadeOpacityEnabled(true);
    auto* button = ControlButton::createWithFrame("partner_card", nullptr, nullptr);
    button->setTouchEnabled(false);  // the strip hears the touches, so that it can be dragged by its cards
    button->setEnabled(rest == 0);
    card->addChild(button);

    CCClippingNode* window = CCClippingNode::create(createSprite("partner_card_mask"));
    window->setAlphaThreshold(0.05f);
    window->setPositionY(66);
    if (CCNode* portrait = teammate->createAvatar(true)) {
        portrait->setScale(0.49f);  // from the lower edge to the upper one, which the highest hats reach
        window->addChild(portrait);
    }
    CCSprite* shade = rest > 0 ? addSprite(window, "partner_card_rest") : nullptr;
    card->addChild(window);

    constexpr CCSize kRoom(284, 60);
    const std::string hints = TextManager::getTextWithArgs("PartnerHints", {std::to_string(teammate->getHints())});
    addLabel(card, teammate->getFirstName(), TextStyle(46), TextStroke(4), {0, -86}, kRoom);
    addLabel(card, hints, TextStyle(40, {255, 224, 138}), TextStroke(4), {0, -134}, kRoom);
    Textfield* text = addLabel(card, describeRest(teammate), TextStyle(34, {190, 226, 250}), TextStroke(4), {0, -174}, kRoom);
    if (rest > 0) _resting.push_back({teammate, button, shade, text});
    _marks.push_back(addSprite(card, "partner_card_mark"));
    return card;
}

// Until the last one is back.
void TeammateSelectorScreen::_updateRests(float) {
    for (const Resting& resting : _resting) {
        resting.text->setString(describeRest(resting.teammate));
        if (getRest(resting.teammate) > 0) continue;
        resting.card->setEnabled(true);
        resting.shade->setVisible(false);
    }
    const auto isBack = [](const Resting& resting) { return getRest(resting.teammate) <= 0; };
    _resting.erase(std::remove_if(_resting.begin(), _resting.end(), isBack), _resting.end());
}

void TeammateSelectorScreen::_buildBoosters(const CCPoint& middle) {
    BoosterManager* boosters = BoosterManager::getInstance();
    if (!boosters->areBoostersUnlocked()) {
        const std::string level = std::to_string(boosters->getUnlockLevel());
        addLabel(this, TextManager::getTextWithArgs("PartnerBoostersAt", {level}), TextStyle(56), TextStroke(4), middle,
                 CCSize(kPanelSize.width - 300, 80));
        return;
    }
    boosters->setAvailableBoosters(getBoostersFor(_stage->getMode()));
    float x = -kBoosterDistance;
    for (const BoosterLook& booster : kBoosters) {
        BoosterBox* box = BoosterBox::create(booster.id, booster.icon, booster.titleKey, booster.textKey);
        box->setDelegate(this);
        box->setPosition(middle + CCPoint(x, 0));
        addChild(box);
        _boosters.push_back(box);
        x += kBoosterDistance;
    }
}

// Once, after they were unlocked.
void TeammateSelectorScreen::_pointOutBoosters() {
    BoosterManager::getInstance()->setState(false);
    for (BoosterBox* box : _boosters) {
        box->runAction(CCSequence::create(CCDelayTime::create(1), CCEaseSineOut::create(CCScaleTo::create(0.3f, 1.15f)),
                                          CCEaseSineIn::create(CCScaleTo::create(0.3f, 1))));
    }
}

// --- choosing

void TeammateSelectorScreen::_select(Teammate* teammate) {
    FriendManager::getInstance()->setCurrentTeammate(teammate);
    for (std::size_t i = 0; i < _candidates.size(); ++i) _marks[i]->setVisible(_candidates[i] == teammate);
}

void TeammateSelectorScreen::_onCandidate(Teammate* teammate) {
    if (getRest(teammate) > 0) return;
    SoundManager::getInstance()->playEffect("common/ui_button");
    _select(teammate);
}

void TeammateSelectorScreen::onBoosterTapped(BoosterBox* box) {
    if (!box->isAvailable() || (box->getStock() <= 0 && !box->isHappyHour())) return;
    box->highlight(!box->isHighlighted());
}

void TeammateSelectorScreen::onBoosterAdded(BoosterBox* box) {
    if (box->getPrice() < 0) return;
    if (Player::getInstance()->getCoins() < box->getPrice()) return VorlaneGame::getInstance()->showCoinShop();
    Player::getInstance()->addCoins(-box->getPrice(), true);
    BoosterManager::getInstance()->addStock(box->getId(), 1);
    Player::getInstance()->saveGameState();
    box->confirmPurchase();
    box->highlight(true);
}

void TeammateSelectorScreen::_takeBoosters() {
    std::vector<int> chosen, paid;
    for (const BoosterBox* box : _boosters) {
        if (!box->isHighlighted()) continue;
        chosen.push_back(box->getId());
        if (!box->isHappyHour()) paid.push_back(box->getId());
    }
    stageFare::takeBoosters(paid);
    BoosterManager::getInstance()->setSelectedBoosters(chosen);
}

void TeammateSelectorScreen::_onPlay() {
    Teammate* partner = FriendManager::getInstance()->getCurrentTeammate();
    Player::getInstance()->saveTogether([this, partner] {
        _takeBoosters();
        if (partner->getNpc() && partner != _candidates.front()) stageFare::takeAlong(partner->getNpc());
    });
    VorlaneGame* game = VorlaneGame::getInstance();
    game->setTransitionScreen(TransitionScreen::create(false, true));
    game->switchLayer(CarAnimScreen::create(_stage, partner), true, false);
}

}  // namespace vorlane
