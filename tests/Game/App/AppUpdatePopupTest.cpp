/*
 * Shows the update popup through the popup manager and collects what it reports to its delegate,
 * which is the fixture itself. An optional update has a close button that answers false. A forced
 * one has only the update button, which answers true on each press and leaves the popup open.
 */
#include "App/AppUpdatePopup.h"

#include "Popup/PopupManager.h"
#include "Widget/ControlButton.h"
#include "World/WidgetTest.h"

using namespace vorlane;

namespace {

class AppUpdatePopupTest : public WidgetTest, public AppUpdatePopupDelegate {
protected:
    AppUpdatePopupTest() { PopupManager::getInstance()->setRoot(add(SimpleLayer::create("popups", true))); }
    ~AppUpdatePopupTest() override {
        PopupManager::getInstance()->closeAll();
        // Gives the closing popups time to finish while the fixture still exists as their
        // delegate.
        run(1);
    }

    AppUpdatePopup* show(bool optional) {
        auto* popup = AppUpdatePopup::create(optional);
        popup->setUpdateDelegate(this);
        popup->enqueue(Popup::kLast);
        run(1);
        return popup;
    }
    void onUpdateButton(bool update) override { answers.push_back(update); }

    // The update button has a title, the close button none.
    static ControlButton* findButton(CCNode* node, bool withTitle) {
        // The first button on a branch ends the search there, whether it fits or not. With a title
        // wanted, a button with text gives false != true and is taken.
        if (auto* button = dynamic_cast<ControlButton*>(node)) return getTexts(button).empty() != withTitle ? button : nullptr;
        for (CCNode* child : node->getChildren()->as<CCNode>()) {
            if (ControlButton* found = findButton(child, withTitle)) return found;
        }
        return nullptr;
    }

    std::vector<bool> answers;
};

}  // namespace

TEST_F(AppUpdatePopupTest, AnOptionalUpdateCanBeDeclined) {
    AppUpdatePopup* popup = show(true);
    ControlButton* closeButton = findButton(popup, false);
    ASSERT_TRUE(closeButton);
    EXPECT_FALSE(popup->isClosableByTapOutside());
    closeButton->sendActionsForControlEvents(CCControlEventTouchUpInside);
    // Closing once more after the button must not add a second answer.
    popup->close();
    run(1);
    EXPECT_EQ(answers, std::vector<bool>{false});
    EXPECT_FALSE(PopupManager::getInstance()->getTopPopup());
}

TEST_F(AppUpdatePopupTest, AForcedUpdateLeadsOnlyToTheStore) {
    AppUpdatePopup* popup = show(false);
    EXPECT_FALSE(findButton(popup, false));
    ControlButton* updateButton = findButton(popup, true);
    ASSERT_TRUE(updateButton);
    PopupManager::getInstance()->pressWayOut();  // by Escape: there is none
    for (int i = 0; i < 3; ++i) updateButton->sendActionsForControlEvents(CCControlEventTouchUpInside);
    run(1);
    // Three presses give three answers, so the popup neither closes nor goes dead after the first.
    EXPECT_EQ(answers, std::vector<bool>(3, true));
    EXPECT_EQ(PopupManager::getInstance()->getTopPopup(), popup);
}
