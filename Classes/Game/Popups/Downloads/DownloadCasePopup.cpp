/*
 * Fills the general download popup for a single case, with its picture and title, and forwards
 * those of the manager's reports that concern this case.
 */
#include "Popups/Downloads/DownloadCasePopup.h"

#include "Case/Case.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"

namespace vorlane {

DownloadCasePopup::DownloadCasePopup(int caseId) : _caseId(caseId) { _getManager()->addDelegate(this); }
DownloadCasePopup::~DownloadCasePopup() { _getManager()->removeDelegate(this); }

DownloadCasePopup* DownloadCasePopup::create(int caseId) {
    auto* popup = autoreleased(new DownloadCasePopup(caseId));
    // Only now do the overrides below answer the virtual calls in build().
    popup->build();
    return popup;
}

void DownloadCasePopup::buildIllustration() {
    const std::string name = utils::resolveResourcePath("common:case_preview_" + std::to_string(_caseId), "_dl_popup.webp");
    const std::string path = FileUtils::resolveContentPath(name);
    // A case without a preview picture of its own gets the general one.
    addPremiumPicture(path.empty() ? "data/app/ui/popup/downloadcity/dl_city_popup_premium_illus.webp" : path);
}

void DownloadCasePopup::buildTitle() {
    addRibbon(TextManager::getText("VR_PremiumCity_NewCaseTitle"));
    addSubtitle(Case::getNameForId(_caseId), 0.95f, 410, 64);
}

void DownloadCasePopup::onCaseDownloadProgress(int caseId, bool isEstimate, float percent) {
    // An estimate is shown at once, while other progress lets the bar glide. Reports about other
    // cases are ignored.
    if (caseId == _caseId) showProgress(isEstimate, percent);
}
void DownloadCasePopup::onCaseDownloadFinished(int caseId, DownloadState state) {
    if (caseId == _caseId) finish(state);
}

}  // namespace vorlane
