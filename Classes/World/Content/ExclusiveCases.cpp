/*
 * Answers whether a premium case or season can be had, and at what price, by joining three
 * sources: the server's data held here, the products of the shop and what the player owns. The
 * data is a dictionary with the sections "cases" and "seasons", each keyed by id. Status comes
 * first, the questions about unlocking build on it, and the season's answer builds on those of its
 * cases. Prices go from the id to the product id and from there to the shop. Call load or setData
 * before asking, since both fill the same dictionary.
 */
#include "Content/ExclusiveCases.h"

#include <algorithm>

#include "Case/CurrentCity.h"
#include "Case/District.h"
#include "Content/serverFile.h"
#include "Json/CCJSONConverter.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Player/Player.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/platform.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane {

namespace {

constexpr char kFileName[] = "exclusive_cases.json";

bool isOnSale(const std::string& productId) { return PurchaseManager::getInstance()->findProductIndex(productId) != -1; }
ProductInfo findProduct(const std::string& id) { return PurchaseManager::getInstance()->getProduct(id); }

std::string formatFullPrice(const ProductInfo& product) {
    // The full price is worked out from the numeric price and the discount and then formatted in
    // the product's own currency, so it needs no text from the shop.
    return platform::formatPrice(product.currency, utils::priceBeforeDiscount(static_cast<float>(product.discount), product.priceNumber));
}

}  // namespace

ExclusiveCases* ExclusiveCases::getInstance() {
    static auto* cases = new ExclusiveCases;
    return cases;
}

// --- the data

void ExclusiveCases::load() {
    // When nothing can be read, the data already held stays in use.
    if (CCDictionary* data = readServerFile(kFileName)) _data = data;
}

void ExclusiveCases::setData(CCDictionary* data) {
    if (!data) return;
    // The new data serves from here on; the copy on disk, under the name that load asks for, is
    // for the next start.
    _data = data;
    FileUtils::writeProtectedFile(CCJSONConverter::sharedConverter()->stringFromDictionary(data), FileUtils::getLibraryPath() + kFileName, false,
                                  FileUtils::getSaveKeyPath());
}

CCDictionary* ExclusiveCases::_getEntry(const char* section, int id) const {
    // Keys in JSON are text, so the id is turned into one: case 12 is found under "cases" and then
    // "12".
    return utils::getDictionaryForKey(utils::getDictionaryForKey(_data, section, false, true), std::to_string(id), false, true);
}

// --- cases

CCDictionary* ExclusiveCases::getCase(int caseId) const { return _getEntry("cases", caseId); }
std::string ExclusiveCases::getCaseProductId(int caseId) const { return utils::getStringForKey(getCase(caseId), "product_id"); }

Case::Status ExclusiveCases::getCaseStatus(int caseId) const {
    // Ownership is asked before the server's entry, so a bought case stays available even when its
    // entry says otherwise or is gone.
    if (Player::getInstance()->hasExclusiveCase(caseId)) return Case::Available;
    return Case::parseStatus(utils::getStringForKey(getCase(caseId), "status"));
}

bool ExclusiveCases::isCaseAvailable(int caseId) const { return getCaseStatus(caseId) != Case::Closed; }

bool ExclusiveCases::isCaseUnlockable(int caseId) const {
    // Being available isn't enough: the player must own the case already, or its product must be
    // in the shop. A case that is coming soon stops here.
    if (getCaseStatus(caseId) != Case::Available) return false;
    return Player::getInstance()->hasExclusiveCase(caseId) || isOnSale(getCaseProductId(caseId));
}

bool ExclusiveCases::isCaseNew(int caseId) const {
    CCDictionary* entry = getCase(caseId);
    // An entry without "is_new" counts as new, and only a false value ends that. A case without an
    // entry isn't new.
    return entry && (!entry->objectForKey("is_new") || utils::getBoolForKey(entry, "is_new"));
}

int ExclusiveCases::getHighestUnlockableCase() const {
    CCDictionary* cases = utils::getDictionaryForKey(_data, "cases", false, true);
    if (!cases) return -1;
    int highest = -1;
    // The keys come in no order to rely on, so each one is tried. With 3 and 12 unlockable and 15
    // still to come, the result is 12.
    for (auto* key : cases->allKeys()->as<CCString>()) {
        if (isCaseUnlockable(key->intValue())) highest = std::max(highest, key->intValue());
    }
    return highest;
}

std::string ExclusiveCases::getCaseReleaseDateText(int caseId) const {
    CCDictionary* entry = getCase(caseId);
    // Together the two tests catch each available case: the first one those that are owned or on
    // sale, the second one those whose product the shop lacks. A date is left only for cases that
    // aren't out.
    if (isCaseUnlockable(caseId) || (getCaseStatus(caseId) == Case::Available && !isOnSale(getCaseProductId(caseId)))) return "";
    const int day = utils::getIntForKey(entry, "release_day"), month = utils::getIntForKey(entry, "release_month"),
              year = utils::getIntForKey(entry, "release_year");
    // The text needs all three parts, so a 0 in one of them gives no date at all.
    if (day == 0 || month == 0 || year == 0) return "";
    // Month 3 is looked up as "VR_Month_3". Day, month name and year are passed in this order,
    // which the text "VR_Date" has to match.
    const std::string monthName = TextManager::getText("VR_Month_" + std::to_string(month));
    return TextManager::getTextWithArgs("VR_Date", {std::to_string(day), monthName, std::to_string(year)});
}

// --- seasons

CCDictionary* ExclusiveCases::getSeason(int seasonId) const { return _getEntry("seasons", seasonId); }
std::string ExclusiveCases::getSeasonProductId(int seasonId) const { return utils::getStringForKey(getSeason(seasonId), "product_id"); }

bool ExclusiveCases::isSeasonLocked(int seasonId) const {
    const CurrentCity* city = CurrentCity::getInstance();
    const District* district = city->getDistrict(seasonId);
    const std::string product = getSeasonProductId(seasonId);
    // The season's id is also that of a district in the current city, so a season of another city
    // gives false here.
    if (!district || product.empty() || !isOnSale(product)) return false;
    const std::vector<int>& cases = district->getCases();
    const auto canBeHad = [&](int id) { return city->getCase(id) && isCaseUnlockable(id); };
    const auto isOwned = [](int id) { return Player::getInstance()->hasExclusiveCase(id); };
    // Each case must be obtainable and at least one still not owned. With two of five owned and
    // three on sale this is true; it turns false when one of them is only coming soon, or once all
    // are owned. A district without cases gives false, as all_of holds for an empty list.
    return std::all_of(cases.begin(), cases.end(), canBeHad) && !std::all_of(cases.begin(), cases.end(), isOwned);
}

// --- prices

std::string ExclusiveCases::getCasePrice(int caseId) const { return findProduct(getCaseProductId(caseId)).price; }
std::string ExclusiveCases::getCaseFullPrice(int caseId) const { return formatFullPrice(findProduct(getCaseProductId(caseId))); }
int ExclusiveCases::getCaseDiscount(int caseId) const { return findProduct(getCaseProductId(caseId)).discount; }
std::string ExclusiveCases::getSeasonPrice(int seasonId) const { return findProduct(getSeasonProductId(seasonId)).price; }
std::string ExclusiveCases::getSeasonFullPrice(int seasonId) const { return formatFullPrice(findProduct(getSeasonProductId(seasonId))); }
int ExclusiveCases::getSeasonDiscount(int seasonId) const { return findProduct(getSeasonProductId(seasonId)).discount; }

}  // namespace vorlane
