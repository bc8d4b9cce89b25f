#pragma once

#include "Popup/ComposedPopup.h"

namespace vorlane {

class User;

// Tells that the player has beaten another player's score of a scene.
class FriendPassedPopup : public ComposedPopup {
public:
    static FriendPassedPopup* create(User* passed, int finalScore);

    std::string getName() const override { return "FriendPassedPopup"; }
    void buildContent() override;

private:
    FriendPassedPopup(User* passed, int finalScore);

    const RefPtr<User> _passed;
    const int _finalScore;
};

}  // namespace vorlane
