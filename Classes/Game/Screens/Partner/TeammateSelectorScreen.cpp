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
#include "Screens/Partner/PartnerFigure.h"
#include "Screens/Partner/PlanningTable.h"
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

const CCSize kTitleRoom(1280, 110), kPlaySize(560, 154);
constexpr float kBoosterDistance = 400;
constexpr float kTitleY = 578, kTableY = 142, kBoostersY = -202, kPlayY = -480;  // from the middle
constexpr float kArrowRoom = 127;                                                // on each side of the team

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
    constexpr int kHour = 3600, kMinutesSeconds = 2, kHoursMinutesSeconds = 3;
    const int64_t rest = getRest(teammate), needed = teammate->getNpc() ? teammate->getNpc()->getCooldown() : 0;
    const int fields = rest < kHour ? kMinutesSeconds : kHoursMinutesSeconds;  // a lone number of seconds would have no unit
    if (rest > 0) return TextManager::getTextWithArgs("PartnerResting", {utils::formatClock(rest, fields)});
    return needed > 0 ? TextManager::getTextWithArgs("PartnerRestsAfter", {utils::formatShortDuration(needed)})
                      : TextManager::getText("PartnerNeverRests");
}

}  // namespace

TeammateSelectorScreen* TeammateSelectorScreen::create(StageNode* stage) {
    auto* screen = autoreleased(new TeammateSelectorScreen(stage));
    return screen->init() ? screen : nullptr;
}

TeammateSelectorScreen::TeammateSelectorScreen(StageNode* stage) : Layer("TeammateSelectorScreen"), _stage(stage) { _findCandidates(); }

// The partner is always there; others need a rest after each scene, and stand at the end meanwhile.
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

Layer* TeammateSelectorScreen::createAgain() {
    TeammateSelectorScreen* screen = create(_stage);
    for (const BoosterBox* box : _boosters) {
        if (box->isHighlighted()) screen->_boostersToTake.push_back(box->getId());
    }
    return screen;
}

// --- building

void TeammateSelectorScreen::build() {
    const CCSize window = getWindowSize();
    const CCPoint middle(window.width / 2, window.height / 2);
    _buildScene(window);
    PlanningTable* table = PlanningTable::create(window.width);
    table->setPosition(middle + CCPoint(0, kTableY));
    addChild(table);
    _buildCandidates(middle + CCPoint(0, kTableY));
    _buildTitle(middle);
    _buildBoosters(middle + CCPoint(0, kBoostersY));
    auto* play =
        ControlButton::createColoredWithTitle(TextManager::getText("BtnPlayStage"), kButtonGreen, kPlaySize, this, &TeammateSelectorScreen::_onPlay);
    play->setPosition(middle + CCPoint(0, kPlayY));
    addChild(play);
    schedule(&TeammateSelectorScreen::_updateRests, 1);
    schedule(&TeammateSelectorScreen::_letSomebodyOffer, 2.3f);
    if (BoosterManager::getInstance()->getState()) _pointOutBoosters();
}

// None of the things to find lies in it yet.
void TeammateSelectorScreen::_buildScene(const CCSize& window) {
    const std::string path = FileUtils::resolveContentPath(utils::resolveResourcePath(_stage->getAppResource(), ".webp"));
    if (CCSprite* scene = path.empty() ? nullptr : CCSprite::create(path)) {
        scene->setScale(utils::getNodeFillScale(scene, window));
        scene->setPosition(window.width / 2, window.height / 2);
        addChild(scene);
    }
    addChild(CCLayerColor::create({8, 20, 34, 120}, window.width, window.height));
}

void TeammateSelectorScreen::_buildTitle(const CCPoint& middle) {
    PopupTitle* title = PopupTitle::create(TextManager::getText("PartnerTitle"));
    title->fit(kTitleRoom, 1.25f);
    title->setPosition(middle + CCPoint(0, kTitleY));
    addChild(title);
}

// As many as the window holds; the others can be scrolled to.
void TeammateSelectorScreen::_buildCandidates(const CCPoint& edge) {
    constexpr float kAbove = PartnerFigure::kAbove, kBelow = PartnerFigure::kBelow;
    constexpr int kWidth = static_cast<int>(PartnerFigure::kWidth);
    const int count = static_cast<int>(_candidates.size());
    const int visible = std::min(count, static_cast<int>(getWindowSize().width - 2 * kArrowRoom) / kWidth);
    PagedStrip* strip =
        PagedStrip::create({kWidth, visible, kAbove + kBelow, {kArrowRoom / 2, kBelow + 180}}, count > visible ? "partner_arrow" : "");
    for (int i = 0; i < count; ++i) {
        Teammate* teammate = _candidates[static_cast<std::size_t>(i)];
        PartnerFigure* figure = PartnerFigure::create(teammate, i);
        figure->setRest(describeRest(teammate), getRest(teammate) > 0);
        strip->addBox(figure, i, kBelow);
        _figures.push_back(figure);
    }
    strip->setOnClicked([this](int column, float) { _onCandidate(_candidates[static_cast<std::size_t>(column)]); });
    strip->setPosition(edge - CCPoint(strip->getContentSize().width / 2, kBelow));
    addChild(strip);

    const int chosen = _findChosen();
    _select(_candidates[static_cast<std::size_t>(chosen)]);
    strip->finish(chosen >= visible);
}

// Who came along last, unless he is tired.
int TeammateSelectorScreen::_findChosen() const {
    const std::string current = FriendManager::getInstance()->getCurrentTeammate()->getId();
    const auto isCurrent = [&](const RefPtr<Teammate>& other) { return other->getId() == current && getRest(other) == 0; };
    const auto found = std::find_if(_candidates.begin(), _candidates.end(), isCurrent);
    return found == _candidates.end() ? 0 : static_cast<int>(found - _candidates.begin());
}

void TeammateSelectorScreen::_updateRests(float) {
    for (std::size_t i = 0; i < _candidates.size(); ++i) {
        if (_figures[i]->isAsleep()) _figures[i]->setRest(describeRest(_candidates[i]), getRest(_candidates[i]) > 0);
    }
}

// One after the other, as if to say: me!
void TeammateSelectorScreen::_letSomebodyOffer(float) {
    _lastOffer = (_lastOffer + 1) % _figures.size();
    _figures[_lastOffer]->offerHimself();
}

void TeammateSelectorScreen::_buildBoosters(const CCPoint& middle) {
    BoosterManager* boosters = BoosterManager::getInstance();
    if (!boosters->areBoostersUnlocked()) {
        const bool ownsSome =
            std::any_of(std::begin(kBoosters), std::end(kBoosters), [=](const auto& each) { return boosters->getStock(each.id) > 0; });
        const std::string level = std::to_string(boosters->getUnlockLevel());
        addLabel(this, TextManager::getTextWithArgs(ownsSome ? "PartnerBoostersKeep" : "PartnerBoostersAt", {level}), TextStyle(56, {96, 46, 62}),
                 TextStroke::none, middle, CCSize(1060, 80));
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
        if (std::count(_boostersToTake.begin(), _boostersToTake.end(), booster.id)) onBoosterTapped(box);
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
    for (std::size_t i = 0; i < _candidates.size(); ++i) _figures[i]->setChosen(_candidates[i] == teammate);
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

// Who gives all hints himself needs no booster for them: it stays in the stock.
void TeammateSelectorScreen::_takeBoosters(const Teammate* partner) {
    std::vector<int> chosen, paid;
    for (const BoosterBox* box : _boosters) {
        const bool isNeeded = box->getId() != kHintBooster || !partner->hasAllHints();
        if (!box->isHighlighted() || !isNeeded) continue;
        chosen.push_back(box->getId());
        if (!box->isHappyHour()) paid.push_back(box->getId());
    }
    stageFare::takeBoosters(paid);
    BoosterManager::getInstance()->setSelectedBoosters(chosen);
}

void TeammateSelectorScreen::_onPlay() {
    Teammate* partner = FriendManager::getInstance()->getCurrentTeammate();
    Player::getInstance()->saveTogether([this, partner] {
        _takeBoosters(partner);
        if (partner->getNpc() && partner != _candidates.front()) stageFare::takeAlong(partner->getNpc());
    });
    VorlaneGame* game = VorlaneGame::getInstance();
    game->setTransitionScreen(TransitionScreen::create(false, true));
    game->switchLayer(CarAnimScreen::create(_stage, partner), true, false);
}

}  // namespace vorlane
