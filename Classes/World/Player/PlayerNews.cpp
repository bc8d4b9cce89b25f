// What the player has won and not been told yet. It is saved with what was won, so that the next start can go on telling.

#include <algorithm>

#include "Player/News.h"
#include "Player/Player.h"
#include "Player/storedValues.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

namespace {

// Keeps a list of untold news inside _gameState, sorted by the order in which it is to be told.
// getNews turns the stored records into News and _setNews turns them back; adding and removing
// read the whole list, change it and store it again. addNews leaves saving to the caller, so that
// the news is written along with what was won, while removeNews saves by itself.
constexpr char kNews[] = "news";

// By the number of the kind. A ring's clothes come right after it.
constexpr struct {
    // Stored in the saved game, so a changed name would make getNews drop the records that have
    // the old one.
    const char* name;
    // Smaller places are told first. Kinds may share a place, and then they are told in the order
    // in which they came.
    int place;
} kKinds[] = {{"welcome_back", 0},  {"recruit", 0},        {"gift", 1},          {"prize", 1},      {"mastered_scene", 2}, {"bonus_scene", 3},
              {"level", 4},         {"rank", 5},           {"level_clothes", 6}, {"boosters", 7},   {"medal", 8},          {"ring_clothes", 8},
              {"sticker_packs", 9}, {"sticker_pages", 10}, {"elite_mode", 11},   {"pet_level", 12}, {"pet_evolution", 12}, {"pet_shop", 13}};

int findKind(const std::string& name) {
    const auto* found = std::find_if(std::begin(kKinds), std::end(kKinds), [&](const auto& kind) { return name == kind.name; });
    return found == std::end(kKinds) ? -1 : static_cast<int>(found - std::begin(kKinds));
}

}  // namespace

std::vector<News> Player::getNews() const {
    std::vector<News> news;
    const CCArray* records = utils::getArrayForKey(_gameState, kNews);
    if (!records) return news;
    for (auto* record : records->only<CCDictionary>()) {
        const int kind = findKind(utils::getStringForKey(record, "kind"));
        // A kind that the table doesn't know is passed over, and it is gone for good once the list
        // is stored again.
        if (kind < 0) continue;
        news.push_back({static_cast<News::Kind>(kind), utils::parseIntForKey(record, "case"), utils::parseIntForKey(record, "number"),
                        utils::getStringForKey(record, "detail")});
    }
    return news;
}

void Player::_setNews(const std::vector<News>& news) {
    CCArray* records = CCArray::create();
    for (const News& each : news) {
        CCDictionary* record = CCDictionary::create();
        // The kind is saved by name, so its number may change as long as the table and News::Kind
        // stay in the same order.
        putText(record, "kind", kKinds[each.kind].name);
        putInt(record, "case", each.caseId);
        putInt(record, "number", each.number);
        putText(record, "detail", each.detail);
        records->addObject(record);
    }
    _gameState->setObject(records, kNews);
}

bool Player::hasNews(News::Kind kind, int caseId) const {
    const std::vector<News> all = getNews();
    // A caseId of 0 asks for news of this kind about any case.
    return std::any_of(all.begin(), all.end(), [=](const News& news) { return news.kind == kind && (caseId == 0 || news.caseId == caseId); });
}

void Player::addNews(const News& news) {
    std::vector<News> all = getNews();
    // News equal to one already waiting isn't told twice.
    if (utils::contains(all, news)) return;
    const auto isLater = [&](const News& each) { return kKinds[each.kind].place > kKinds[news.kind].place; };
    // Goes in before the first one with a higher place, thus behind those of its own. With a gift
    // (1) and a rank (5) waiting, a level (4) lands between them.
    all.insert(std::find_if(all.begin(), all.end(), isLater), news);
    _setNews(all);
}

void Player::removeNews(const News& news) {
    std::vector<News> all = getNews();
    all.erase(std::remove(all.begin(), all.end(), news), all.end());
    _setNews(all);
    saveGameState();
}

}  // namespace vorlane
