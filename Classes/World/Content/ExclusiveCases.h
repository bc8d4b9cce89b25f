#pragma once

#include <string>

#include "Case/Case.h"
#include "vorlane.h"

namespace vorlane {

struct ProductInfo;

// What the server says about the cases of premium cities, which are sold one by one or by the season (a district): their products in the
// shop, whether they are out, and when they will be. A missing entry gives "", 0, false or null.
class ExclusiveCases {
public:
    static ExclusiveCases* getInstance();

    void load();                       // the server's last word, else what was shipped
    void setData(CCDictionary* data);  // from the server; saves. Null is ignored

    // --- cases
    CCDictionary* getCase(int caseId) const;
    std::string getCaseProductId(int caseId) const;
    Case::Status getCaseStatus(int caseId) const;  // one that the player owns is always available
    bool isCaseAvailable(int caseId) const;        // also when it is coming soon
    bool isCaseUnlockable(int caseId) const;       // owned or on sale
    bool isCaseNew(int caseId) const;
    int getHighestUnlockableCase() const;  // -1: none
    std::string getCaseReleaseDateText(int caseId) const;

    // --- seasons
    CCDictionary* getSeason(int seasonId) const;
    std::string getSeasonProductId(int seasonId) const;
    bool isSeasonLocked(int seasonId) const;  // can be bought as a whole

    // --- prices; the full one is that before the discount
    std::string getCasePrice(int caseId) const;
    std::string getCaseFullPrice(int caseId) const;
    int getCaseDiscount(int caseId) const;  // percent
    std::string getSeasonPrice(int seasonId) const;
    std::string getSeasonFullPrice(int seasonId) const;
    int getSeasonDiscount(int seasonId) const;

private:
    ExclusiveCases() = default;
    CCDictionary* _getEntry(const char* section, int id) const;

    RefPtr<CCDictionary> _data;
};

}  // namespace vorlane
