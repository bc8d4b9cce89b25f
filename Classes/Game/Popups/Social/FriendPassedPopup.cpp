/*
 * Builds a popup with two avatars, the player's large on the left and the passed user's smaller on
 * the right, above a sentence that names the score and the one who was passed.
 */
#include "Popups/Social/FriendPassedPopup.h"

#include "Player/Player.h"
#include "Text/TextManager.h"
#include "Util/utils.h"

namespace vorlane {

namespace {

constexpr float kPictureHeight = 420;

void addPicture(ComposedPopupIllustration* illustration, User* user, float x, float share) {
    CCNode* picture = user->createAvatar(true);
    // A user without a picture is left out, and a height of zero would divide the scale below.
    if (!picture || picture->getContentSize().height <= 0) return;
    picture->setScale(kPictureHeight * share / picture->getContentSize().height);
    // Lowers a smaller picture so that both stand on one line: a share of 0.7 gives 420 * -0.3 / 2
    // = -63.
    illustration->addNode(picture, {x, kPictureHeight * (share - 1) / 2}, 0, true);
}

}  // namespace

FriendPassedPopup* FriendPassedPopup::create(User* passed, int finalScore) { return autoreleased(new FriendPassedPopup(passed, finalScore)); }

FriendPassedPopup::FriendPassedPopup(User* passed, int finalScore)
    : ComposedPopup(kBlue, 920, kCloseButton | kTapOutside | kCityThemed), _passed(passed), _finalScore(finalScore) {}

void FriendPassedPopup::buildContent() {
    addTitle(TextManager::getText("TitleFriendPassed"));
    getTitle()->fitToWidth(CCSize(720, 9999));
    addIllustration(720, static_cast<int>(kPictureHeight), 20);
    addPicture(getIllustration(), Player::getInstance(), -150, 1);
    addPicture(getIllustration(), _passed, 190, 0.7f);
    const std::string score = utils::formatNumber(std::to_string(_finalScore));
    addDescription(TextManager::getTextWithArgs("FriendPassedDescription", {score, _passed->getFirstName()}), 800);
    // Takes the formatted string that went into the sentence, so that the number is found there
    // with its separators.
    getDescription()->setTextColor(score, {244, 179, 15});
    addButtons(nullptr, 20, 20);
}

}  // namespace vorlane
