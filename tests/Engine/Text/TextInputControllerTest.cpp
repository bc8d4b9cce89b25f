/*
 * Types into the text field key by key and checks which text is confirmed. Return does nothing
 * while the field is empty or holds just a blank.
 */
#include "Text/TextInputController.h"

#include "Font/FontManager.h"
#include "support/Canvas.h"

using namespace vorlane;

class TextInputControllerTest : public Canvas {};

TEST_F(TextInputControllerTest, TakesNamesThatTheGameCanShow) {
    FontManager::getInstance()->loadFont(0, FontManager::kLatinCharacters, {});
    std::string confirmed = "none";
    const RefPtr<TextInputController> input = TextInputController::create({500, 500}, 900, [&](const std::string& text) { confirmed = text; });
    input->showTextfield();
    input->showKeyboard();
    os::TextField::press(os::TextField::Key::Return);
    os::TextField::type(" ");
    os::TextField::press(os::TextField::Key::Return);
    EXPECT_EQ(confirmed, "none");
    os::TextField::press(os::TextField::Key::Backspace);
    // Of these, A, n, n and e stay. The long piece after them is refused whole instead of being
    // cut to fit.
    for (const char* typed : {"A", "n", "#", "{", "\u6F22", "\u2665", "\u3000", "n", "e"}) os::TextField::type(typed);
    os::TextField::type("-of-the-long-long-name");
    os::TextField::press(os::TextField::Key::Return);
    EXPECT_EQ(confirmed, "Anne");
}
