/*
 * Drives a text field as the keyboard, clipboard and input method would, through static functions
 * that act on the first responder. The fixture is also the field's delegate: it limits the text,
 * decides when editing may end and lets go of the field on Return. Both the stored text and the
 * label in the overlay are checked.
 */
#include "system/TextField.h"

#include <SDL.h>

#include "support/OverlayTap.h"

using namespace cocos2d;
using Key = os::TextField::Key;

namespace {

struct TextFieldTest : testing::Test, os::TextFieldDelegate {
    TextFieldTest() {
        Canvas::open();
        field->setDelegate(this);
        field->becomeFirstResponder();
    }

    bool textFieldShouldChangeCharacters(os::TextField*, int start, int length, const std::u16string& replacement) override {
        const int newLength = static_cast<int>(field->getText().size() + replacement.size()) - length;
        return newLength <= 8 && replacement.find(u'#') == std::u16string::npos;
    }
    bool textFieldShouldReturn(os::TextField*) override {
        // Must come before resigning, because textFieldShouldEndEditing() answers with it.
        confirmed = true;
        field->resignFirstResponder();
        field = nullptr;  // whoever made it may let go of it here
        return true;
    }
    // Keeps the field open on Escape until Return has been pressed.
    bool textFieldShouldEndEditing(os::TextField*) override { return confirmed; }

    RefPtr<os::TextField> field = RefPtr<os::TextField>::adopt(new os::TextField);
    bool confirmed = false;
};

}  // namespace

TEST_F(TextFieldTest, FollowsTheKeyboard) {
    // Each step goes on from the last, typing first and pressing keys after. From "Ann", Home and
    // Delete leave "nn", and Left and Backspace do nothing at the start. "I" makes "Inn"; Right
    // moves past the first n, so "a" makes "Inan". The long text would pass 8, so it is refused
    // whole.
    const struct {
        const char* typed;
        std::vector<Key> keys;
        const char* expected;
    } steps[] = {
        {"Ann", {}, "Ann"},
        {"#", {}, "Ann"},
        {"", {Key::Home, Key::Delete, Key::Left, Key::Backspace}, "nn"},
        {"I", {Key::Right}, "Inn"},
        {"a", {Key::End, Key::Right}, "Inan"},
        {"", {Key::Backspace, Key::Escape}, "Ina"},
        {"much too long", {}, "Ina"},
    };
    for (const auto& step : steps) {
        os::TextField::type(step.typed);
        for (const Key key : step.keys) os::TextField::press(key);
        EXPECT_EQ(step.expected, field->getText());
        EXPECT_TRUE(overlay::shows(step.expected));
    }
    SDL_SetClipboardText("s\nand a second line");
    os::TextField::paste();
    // Just the first line of the clipboard is pasted.
    EXPECT_EQ(field->getText(), "Inas");
    os::TextField::press(Key::Backspace);
    field->setRoom(20);
    const os::Label* label = overlay::findLabel("Ina");
    // The width on screen, after both scales, must shrink to the room given.
    EXPECT_NEAR(label->getSize().width * label->getParent()->getScale() * CCEGLView::sharedOpenGLView()->getScaleX(), 20, 0.1f);
    os::TextField::press(Key::Return);
    EXPECT_TRUE(confirmed);
    EXPECT_FALSE(overlay::shows("Ina"));
    // The field has resigned, so typing must pass without effect or failure.
    os::TextField::type("nobody listens");
}

TEST_F(TextFieldTest, KeepsLettersOfTwoUnitsWhole) {
    os::TextField::type("a😀");
    // The emoji takes two UTF-16 units; one step must cross both, or "b" would split it.
    os::TextField::press(Key::Left);
    os::TextField::type("b");
    EXPECT_EQ("ab😀", field->getText());
    os::TextField::press(Key::Delete);
    EXPECT_EQ("ab", field->getText());
}

TEST_F(TextFieldTest, ShowsWhatAnInputMethodStillWorksOn) {
    os::TextField::type("a");
    os::TextField::compose("に");
    EXPECT_TRUE(overlay::shows("aに"));
    EXPECT_EQ("a", field->getText());
    // Committed text takes the place of the unfinished one.
    os::TextField::type("日");
    EXPECT_EQ("a日", field->getText());
}
