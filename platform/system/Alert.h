#pragma once

#include <functional>
#include <string>
#include <vector>

namespace os {

// A question above the game with one, two or three buttons. It takes all touches while the game goes on below; several wait in
// line. The answer comes in a later frame, with the index of the button. Escape presses the one that is the way out.
void showAlert(const std::string& title, const std::string& message, const std::vector<std::string>& buttons, int preferred,
               std::function<void(int button)> answer, int wayOut = 0);

// Called when one opens, and at each tap on a button: the game gives them their sounds.
struct AlertSounds {
    std::function<void()> opened, pressed;
};
void setAlertSounds(const AlertSounds& sounds);

// For whoever plays the user.
bool isAlertShown();

}  // namespace os
