/*
 * Puts together the message for an unlocked district: title, preview picture, a sign with the
 * district's name, a line about its cases and an offer to share the news. Only the district's
 * number is kept; the district itself is looked up in the current city when buildContent runs. A
 * district that isn't found still gives a popup, with an empty name and the text for cases to
 * come.
 */
#include "Popups/Map/NewDistrictPopup.h"

#include <algorithm>
#include <vector>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Case/District.h"
#include "Font/Textfield.h"
#include "Popups/Social/ShareOffer.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

std::string describeCases(const District* district) {
    const std::vector<int> cases = district ? district->getCases() : std::vector<int>();
    const auto isOut = [](int id) { return CurrentCity::getInstance()->getCase(id)->getStatus() == Case::Available; };
    // An empty list or a null district also ends here, since none_of is true for an empty range.
    // One Available case is enough for the other text, which gives the length of the whole list:
    // with 5 cases of which 2 are Available, it says 5.
    if (std::none_of(cases.begin(), cases.end(), isOut)) return TextManager::getText("DistrictCasesSoon");
    return TextManager::getTextWithArgs("DiscoverSolveDistrict", {std::to_string(cases.size())});
}

}  // namespace

NewDistrictPopup::NewDistrictPopup(int districtId) : ComposedPopup(kBlue, 1100, kCloseButton), _districtId(districtId) {}

NewDistrictPopup* NewDistrictPopup::create(int districtId) { return autoreleased(new NewDistrictPopup(districtId)); }

void NewDistrictPopup::buildContent() {
    const CurrentCity* city = CurrentCity::getInstance();
    const District* district = city->getDistrict(_districtId);
    addTitle(TextManager::getText("DistrictUnlocked"), 0, 0);
    getTitle()->fitToWidth({800, 9999});
    addIllustration(720, 512, 60);
    const std::string own = FileUtils::resolveContentPath(city->getCityFolder() + "/common/district_preview_" + std::to_string(_districtId) + ".jpg");
    // The district's own preview wins; without one the map's default is used. If neither can be
    // loaded, the illustration stays without a picture but the sign is still added to it.
    CCSprite* view = CCSprite::create(own.empty() ? "data/app/ui/map/map_case_preview_default.webp" : own);
    if (view) getIllustration()->setPicture(view, true);
    _addSign(district ? district->getName() : "");
    addDescription(describeCases(district), 900, 0, 60);
    ShareOffer::addTo(this, {"BtnTellFriends", "", {600, 140}, 0, 0}, MessageCenter::kNews);
}

// Across the lower edge of the picture.
void NewDistrictPopup::_addSign(const std::string& name) {
    CCNode* sign = CCNode::create();
    addPanel(sign, "map_district_green_sign", {620, 150}, CCPointZero, {16, 16, 96, 96});
    addLabel(sign, name, TextStyle(64), TextStroke(4, {0, 60, 20}), CCPointZero, {isCJKLanguage() ? 370.0f : 470.0f, 110});
    getIllustration()->addNodeAtSide(sign, 3);
}

}  // namespace vorlane
