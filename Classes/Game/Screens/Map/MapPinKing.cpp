/*
 * Puts up the pin of a police character and, on a tap, decides what stands between the player and
 * the next case. A case that isn't available ends in a popup; otherwise open reports on the
 * previous case come first, and without them the map moves on directly.
 */
#include "Screens/Map/MapPinKing.h"

#include "App/cityLook.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Player/Player.h"
#include "Popups/Case/ReportsCompletePopup.h"
#include "Popups/Case/ReportsPopup.h"
#include "Popups/Map/CaseComingSoonPopup.h"
#include "Screens/Map/MapScreen.h"

namespace vorlane {

namespace {

constexpr int kCaseOfThePartner = 51;  // once it is solved, the partner waits in city 1

std::string getFrame() {
    // Only in city 1, and only with a medal in that case; otherwise the look of the city names the
    // chief.
    if (CurrentCity::getInstance()->getCityId() == 1 && Player::getInstance()->getCaseMedal(kCaseOfThePartner, true) > 0) return "map_pin_harper";
    return std::string("map_pin_") + getCityLook().chief;
}

}  // namespace

MapPinKing::MapPinKing(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int caseId)
    : MapPin(screen, layers, point), _caseId(caseId), _case(CurrentCity::getInstance()->getCase(caseId)) {}

MapPinKing* MapPinKing::create(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int caseId) {
    auto* pin = autoreleased(new MapPinKing(screen, layers, point, caseId));
    pin->setPinSprite(getFrame(), {2, -16});
    pin->setTouchEnabled(true);
    return pin;
}

void MapPinKing::onTapped() {
    if (!_case) return;
    if (_case->getStatus() != Case::Available) return CaseComingSoonPopup::create(_case)->open();
    const Case* solved = CurrentCity::getInstance()->getCase(CurrentCity::getPreviousCaseId(_caseId));  // the reports are on that one
    // Also taken when there is no previous case at all.
    if (!solved || !solved->hasReports()) return getScreen()->goToNextCase();
    // The popups wait in a queue and may outlast the map, so the screen is held weakly and the pin
    // isn't captured.
    const auto showReports = [screen = WeakPtr<MapScreen>(getScreen())] {
        // The givers are read when this runs, not at the tap, so it sees those added since.
        ReportsCompletePopup::create(Player::getInstance()->getReportGivers(), [screen] {
            if (screen) screen->goToNextCase();
        })->enqueue(Popup::kLast);
    };
    // Without any givers the popup for them comes first and gets showReports as its callback; with
    // some, that step is left out.
    if (Player::getInstance()->getReportGivers().empty()) {
        ReportsPopup::create(showReports, [screen = WeakPtr<MapScreen>(getScreen())] {
            if (screen) screen->showChangeCityPopup();
        })->enqueue(Popup::kLast);
    } else {
        showReports();
    }
}

}  // namespace vorlane
