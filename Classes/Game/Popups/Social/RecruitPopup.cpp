#include "Popups/Social/RecruitPopup.h"

#include "Managers/Social/FBHelper.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

RecruitPopup* RecruitPopup::create() { return autoreleased(new RecruitPopup); }

void RecruitPopup::buildContent() {
    addHeading(TextManager::getText("RecruitTitle"));
    addPhotoBoard(false);
    addDescription(TextManager::getText("RecruitText"), 1080);
    addButtons(ControlButton::createColoredWithTitle(TextManager::toUpperCase(TextManager::getText("RecruitButton")), kButtonGreen, {560, 130}, this,
                                                     &RecruitPopup::_onInvite),
               0, 40);
}

// The social network lets the player choose whom.
void RecruitPopup::_onInvite() {
    disableButtons();
    const auto end = [self = WeakPtr<RecruitPopup>(this)](bool success, FBException::ErrorType) {
        if (!self) return;
        self->enableButtons();
        if (success) self->close();
    };
    FBHelper::getInstance()->sendGameRequest({}, FBHelper::kInvitation, TextManager::getText("RecruitTitle"), TextManager::getText("RecruitText"),
                                             end);
}

}  // namespace vorlane
