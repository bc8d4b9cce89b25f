// Scores, stars and medals of the scenes and cases.

#include <algorithm>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/stageIds.h"
#include "Content/FlashVars.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

namespace {

// Turns the points of a play into stars, experience, coins and high scores, and full sets of stars
// into medals. addStageScore takes in a play and lets _addStarPoints move the scene's record
// forward, which also raises the case's available stars. updateCaseMedals compares earned stars
// with possible ones and hands a due medal to _winStoredMedal, which stores it, tells of it and
// saves. Normal and elite progress are kept apart, in separate records and under separate keys.
// Points in current_score run downwards: they are what the next star still needs.
constexpr int kStars = 5;
constexpr int kEliteOffset = kGoldMedal;  // from a medal to its ring
constexpr int kScoreForCoin = 10000;

int getCurrentCaseId() { return CurrentCity::getInstance()->getCurrentCaseId(); }

// Medals and rings have separate maps, so a case that turned elite still has its gold medal in the
// normal one.
const char* getMedalsKey(bool elite) { return elite ? "elite_medals" : "medals"; }
const char* getStarsKey(bool elite) { return elite ? "elite_available_stars" : "available_stars"; }

}  // namespace

// --- one scene

bool Player::_isElite(int caseId, Play play) const { return play == Play::Any ? isEliteCase(caseId) : play == Play::Elite; }

StageScore Player::getStageScore(int caseId, int stageId, Play play) const {
    StageScore score;
    CCDictionary* record = getStageRecord(caseId, stageId, false, _isElite(caseId, play));
    if (!record) return score;
    score.high = utils::parseIntForKey(record, "high_score");
    score.stars = utils::parseIntForKey(record, "current_star");
    // Without a stored value the default stays, which the other methods recognise as a scene not
    // begun by its being negative. A stored 0 would mean something else.
    if (record->objectForKey("current_score")) score.current = utils::parseIntForKey(record, "current_score");
    // After the last star nothing is missing, whatever the record says.
    if (score.stars >= kStars) score.current = 0;
    return score;
}

int Player::getStageStars(int caseId, int stageId, bool elite) const {
    return std::min(kStars, getStageScore(caseId, stageId, elite ? Play::Elite : Play::Normal).stars);
}

int Player::getStageCurrentScore(int caseId, int stageId) const {
    const int current = getStageScore(caseId, stageId).current;
    // A scene not begun still needs all the points of its first star.
    return current >= 0 ? current : utils::getIntAtIndex(FlashVars::getPreset(stageId), 0);
}

int Player::getStageStarScoreTarget(int stageId) const {
    CCArray* preset = FlashVars::getPreset(stageId);
    if (!preset) return 0;
    const StageScore score = getStageScore(getCurrentCaseId(), stageId);
    int points = 0;
    for (int star = 0; star < std::min(kStars, score.stars); ++star) points += utils::getIntAtIndex(preset, star);
    // Adds the part already gathered for the next star. With a preset of 100, 200 and so on, one
    // star and 50 still missing, the result is 100 + (200 - 50) = 250.
    if (score.stars < kStars && score.current > 0) points += utils::getIntAtIndex(preset, score.stars) - score.current;
    return points;
}

bool Player::setStageCurrentScore(int stageId) {
    CCArray* preset = FlashVars::getPreset(stageId);
    const int caseId = getCurrentCaseId();
    const StageScore score = getStageScore(caseId, stageId);
    if (!preset || score.stars >= kStars || score.current < 1) return false;
    const int most = utils::getIntAtIndex(preset, score.stars);
    // More can't be missing than the whole star costs, which may happen once a preset asks for
    // less than before. The record is then lowered to that cost, and the true answer tells the
    // caller that something changed. Nothing is saved here.
    if (score.current <= most) return false;
    putInt(getStageRecord(caseId, stageId, true, isEliteCase(caseId)), "current_score", most);
    return true;
}

int Player::getBestHighScore(int caseId, int stageId) const {
    const int normal = getStageScore(caseId, stageId, Play::Normal).high;
    // A case that has become elite may still have its better score from normal play.
    return isEliteCase(caseId) ? std::max(normal, getStageScore(caseId, stageId, Play::Elite).high) : normal;
}

// --- a play

StageResult Player::addStageScore(int stageId, int score, int extra) {
    const int caseId = getCurrentCaseId();
    const HappyHourInfo* event = HappyHourManager::getInstance()->getActiveHappyHour(caseId);
    // Answers 1 without a happy hour or during one of another kind, so the products below stay
    // unchanged.
    const auto factor = [event](const char* kind) { return event && event->kind == kind ? event->value : 1; };
    StageResult result;
    // The division drops the rest before the factor applies: a score of 25999 with a factor of 2
    // gives 4 coins, not 5. They are only reported in the result, not added to the purse.
    result.coins = score / kScoreForCoin * factor("coins_earned");
    if (!FlashVars::getPreset(stageId)) return result;

    // Read before _addStarPoints changes the record, as both the experience and the high score
    // need the old state.
    const StageScore before = getStageScore(caseId, stageId);
    const int gained = _addStarPoints(stageId, extra + score * factor("star_points_earned"));
    // Each star gained adds the factor of its step, and a play without a new star still gets one.
    // Going from 1 star to 3 adds the factors for 1 and 2.
    for (int i = 0; i < std::max(1, gained); ++i) result.xp += FlashVars::getStarFactor(before.stars + i);
    result.xp *= factor("xp_earned");

    // The happy hour factor stays out of the high score, while the extra points count towards it.
    if (score + extra > before.high) {
        putInt(getStageRecord(caseId, stageId, true, isEliteCase(caseId)), "high_score", score + extra);
        _addImprovedHighScore(caseId, stageId);
        result.improved = true;
    }
    return result;
}

void Player::addStageStarPoints(int stageId, int points) { _addStarPoints(stageId, points); }

// Answers how many stars were gained. What is left over after a star counts for the next one.
int Player::_addStarPoints(int stageId, int points) {
    const int caseId = getCurrentCaseId();
    CCArray* preset = FlashVars::getPreset(stageId);
    const StageScore before = getStageScore(caseId, stageId);
    if (!preset || before.stars >= kStars) return 0;

    int stars = before.stars;
    // A scene not begun starts from the full cost of its first star.
    int missing = (before.current < 0 && stars == 0 ? utils::getIntAtIndex(preset, 0) : before.current) - points;
    while (missing <= 0 && stars < kStars) {
        ++stars;
        // The overshoot is negative and so lowers the cost of the next star. With a preset of 100,
        // 200, 300 and 350 points on a new scene, missing goes from -250 to -50 to 250, which
        // leaves 2 stars and 250 to go. Whatever is left after the fifth star is dropped.
        missing = stars < kStars ? missing + utils::getIntAtIndex(preset, stars) : 0;
    }
    CCDictionary* record = getStageRecord(caseId, stageId, true, isEliteCase(caseId));
    putInt(record, "current_score", missing);
    putInt(record, "current_star", stars);

    const int gained = stars - before.stars;
    if (gained > 0) {
        starsEarned = true;
        // Gained stars are counted twice on purpose of use: in the scene's record as earned, and
        // here as available for the case.
        setAvailableStars(caseId, getAvailableStars(caseId) + gained);
    }
    return gained;
}

void Player::_addImprovedHighScore(int caseId, int stageId) {
    if (!_improvedHighScores) _improvedHighScores = CCDictionary::create();
    CCArray* stages = utils::getArrayForKey(_improvedHighScores, std::to_string(caseId), true, true);
    const std::vector<int> known = utils::readInts(stages);
    // A scene is listed once for each case, and a repeat costs no save.
    if (utils::contains(known, stageId)) return;
    stages->addObject(CCInteger::create(stageId));
    saveImprovedHighScores();
}

// --- stars of a case

int Player::getAvailableStars(int caseId) const { return getCaseIntValue(caseId, getStarsKey(isEliteCase(caseId))); }

void Player::setAvailableStars(int caseId, int stars) { setCaseIntValue(caseId, getStarsKey(isEliteCase(caseId)), stars); }

int Player::getCaseStarsEarned(int caseId, Play play) const {
    int stars = 0;
    for (const int stageId : kStageIds) stars += getStageStars(caseId, stageId, _isElite(caseId, play));
    return stars;
}

int Player::getCaseMaxStars(int caseId) {
    const Case* open = CurrentCity::getInstance()->getCase(caseId);
    // A case that isn't open has 0 possible stars, so callers must not take a difference of 0 as a
    // finished case without checking this.
    return open && open->isOpened() ? kStars * open->getNumberOfStages() : 0;
}

int Player::getMissingStars(int caseId, Play play) const { return getCaseMaxStars(caseId) - getCaseStarsEarned(caseId, play); }

// Stars in hand plus those that can still be earned.
int Player::getPotentialStars(int caseId) const { return getAvailableStars(caseId) + getMissingStars(caseId); }

// --- medals

int Player::getCaseMedal(int caseId, bool withoutOffset) const {
    const bool elite = isEliteCase(caseId);
    const int medal = getCaseIntValue(caseId, getMedalsKey(elite));
    if (!elite) return medal;
    // An elite case without a ring yet has 0 in the map of rings.
    if (medal == 0) return kGoldMedal;  // the one that made it elite
    return withoutOffset && medal > kEliteOffset ? medal - kEliteOffset : medal;
}

// Shifts a medal to its ring for storing, the reverse of what getCaseMedal does when asked to
// leave out the offset.
int Player::toStoredMedal(int caseId, int medal) const { return isEliteCase(caseId) ? medal + kEliteOffset : medal; }

void Player::winMedal(int caseId, int medal) { _winStoredMedal(caseId, toStoredMedal(caseId, medal)); }

// The last gold medal may open a pet shop.
void Player::_winStoredMedal(int caseId, int medal) {
    // The value itself decides on the map, not the present state of the case, because
    // updateCaseMedals may award the gold medal of a case that is already elite.
    const bool isRing = medal > kGoldMedal;
    // Has to come before the pet shop is looked up below, so that the city's count includes this
    // medal.
    setCaseIntValue(caseId, getMedalsKey(isRing), medal);
    addNews({News::kMedal, caseId, medal});
    if (isRing) addNews({News::kRingClothes, caseId, medal});
    if (medal == kGoldMedal) {
        TrophyManager::getInstance()->onGoldMedal();
        const int shop = FlashVars::getPetShop(getMedalCount(CurrentCity::getCityIdOfCase(caseId), false));
        if (shop > 0) addNews({News::kPetShop, caseId, shop});
    }
    saveGameState();
}

void Player::updateCaseMedals(int caseId) {
    if (getCaseMaxStars(caseId) == 0) return;  // not open: no star could be missing
    for (const bool elite : {false, true}) {
        const int best = elite ? kGoldRing : kGoldMedal;
        const int missing = getMissingStars(caseId, elite ? Play::Elite : Play::Normal);
        // Every star is not enough: the end of the case must have its record as well, in the same
        // kind of play.
        if (!getStageRecord(caseId, kEndCaseNode, false, elite) || missing != 0) continue;
        // Skips a case that already has its best medal, so calling this again brings no second
        // round of news.
        if (getCaseIntValue(caseId, getMedalsKey(elite)) < best) _winStoredMedal(caseId, best);
    }
}

// Games of earlier versions may have ended between the last star and its medal.
void Player::ensureGoldMedals() {
    for (const bool elite : {false, true}) {
        const int best = elite ? kGoldRing : kGoldMedal;
        for (const int caseId : utils::readIds(utils::getDictionaryForKey(_gameState, getMedalsKey(elite)))) {
            const int stars = getCaseStarsEarned(caseId, elite ? Play::Elite : Play::Normal);
            // Only cases one step below the best are due. The check for more than 0 stars keeps a
            // case whose total is 0 from matching.
            const bool isDue = stars > 0 && getCaseIntValue(caseId, getMedalsKey(elite)) == best - 1;
            // Compares with the total from CurrentCity, as getCaseMaxStars would give 0 for a case
            // that isn't open.
            if (isDue && stars == CurrentCity::getTotalStarsOfCase(caseId)) _winStoredMedal(caseId, best);
        }
    }
}

// Of all cities when cityId is 0.
int Player::_countMedals(bool elite, int minimum, int cityId) const {
    CCDictionary* medals = utils::getDictionaryForKey(_gameState, getMedalsKey(elite));
    if (!medals) return 0;
    int count = 0;
    for (auto* key : medals->allKeys()->as<CCString>()) {
        const bool here = cityId == 0 || CurrentCity::getCityIdOfCase(key->intValue()) == cityId;
        // Better medals count too, since minimum is a lower bound.
        count += here && utils::parseIntForKey(medals, key->getString()) >= minimum;
    }
    return count;
}

int Player::getMedalCount(int cityId, bool elite) const { return _countMedals(elite, elite ? kGoldRing : kGoldMedal, cityId); }

// The minimum also picks the map: anything above a gold medal is a ring and is looked up among the
// elite medals.
int Player::getMedalCountForCity(int minimum, int cityId) const { return _countMedals(minimum > kEliteOffset, minimum, cityId); }

int Player::getMedals(int minimum) const { return _countMedals(minimum > kEliteOffset, minimum, 0); }

}  // namespace vorlane
