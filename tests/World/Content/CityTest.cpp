/*
 * Checks what a city makes of its JSON: the highest ids and numbers, which cases are available,
 * and how districts, cases and people are found. A second load into the same object must leave
 * nothing of the first city.
 */
#include "Content/City.h"

#include "Case/Case.h"
#include "Case/District.h"
#include "Case/Npc.h"
#include "World/GameTest.h"

using namespace vorlane;

using CityTest = GameTest;

TEST_F(CityTest, ReadsDistrictsCasesAndPeople) {
    download("city_3/common/city_3.json", R"({
        "districts": {
            "x": {"district_id": 7, "pet_shop": 2, "cases": {"302": {"case_number": 9, "status": "available", "no_reports": true}, "new": {}}},
            "a": {"district_id": 4, "cases": {"301": {"case_number": 8, "status": "available"},
                                              "304": {"case_number": 11, "status": "coming_soon"}, "303": {"end_city": true}}}},
        "npcs": {"5": {"assignment": "partner", "name": "Ann", "view_resource": "ann.gaf"}, "2": {"assignment": "partner"}}})");
    City city;
    city.load(3);
    EXPECT_EQ(city.getHighestCaseId(), 304);
    // 304 has the highest id but is still coming_soon, so the highest available case is 302.
    EXPECT_EQ(city.getHighestAvailableCaseId(), 302);
    EXPECT_EQ(city.getHighestCaseNumber(), 11);
    EXPECT_EQ(city.getEndCityCaseId(), 303);
    // 302 comes first, as in the text: sorting by district key (a, x) or district id (4, 7) would
    // put 301 first.
    EXPECT_EQ(city.getAvailableCases(), (std::vector<int>{302, 301}));
    EXPECT_EQ(city.getAvailableCases(4), std::vector<int>{301});
    EXPECT_EQ(city.getDistrictOfCase(304)->getId(), 4);
    EXPECT_EQ(city.getDistrictOfPetShop(2)->getCases(), std::vector<int>{302});
    EXPECT_EQ(city.findCaseByNumber(9)->getId(), 302);
    EXPECT_FALSE(city.getCase(302)->hasReports());
    EXPECT_EQ(city.getNpcByAssignment("partner")->getId(), 5);  // the first in the file
    EXPECT_EQ(city.getNpc(5)->getResourcePath(), "common/ann");

    city.load(1);
    EXPECT_EQ(city.getHighestCaseId(), -1);
    EXPECT_EQ(city.getCase(302), nullptr);
}
