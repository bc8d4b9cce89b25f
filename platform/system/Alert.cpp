/*
 * Shows one alert at a time. showAlert() puts it at the end of a line and showNext() opens the
 * first if none is shown; a pressed button closes that one, queues its answer and calls showNext()
 * again.
 */
#include "system/Alert.h"

#include <deque>
#include <utility>

#include "system/AlertView.h"
#include "system/Threads.h"

namespace os {

namespace {

struct Alert {
    AlertText text;
    std::function<void(int button)> answer;
};

struct Line {
    AlertSounds sounds;
    std::deque<Alert> waiting;
    cocos2d::RefPtr<AlertView> shown;
};

// Not deleted, so an alert can still be asked for while statics are destroyed at exit.
Line& line() {
    static auto* line = new Line;
    return *line;
}

void showNext() {
    // Called after each addition and each closing, so it must do nothing while an alert is open.
    if (line().shown || line().waiting.empty()) return;
    const Alert alert = std::move(line().waiting.front());
    line().waiting.pop_front();
    line().shown = AlertView::create(alert.text, [answer = alert.answer](int button) {
        if (line().sounds.pressed) line().sounds.pressed();
        // Removed while the line still holds it; clearing shown then lets showNext() open another.
        line().shown->removeFromParent();
        line().shown = nullptr;
        if (answer) callLater([=] { answer(button); });
        showNext();
    });
    line().shown->show();
    if (line().sounds.opened) line().sounds.opened();
}

}  // namespace

void showAlert(const std::string& title, const std::string& message, const std::vector<std::string>& buttons, int preferred,
               std::function<void(int button)> answer, int wayOut) {
    line().waiting.push_back({{title, message, buttons, preferred, wayOut}, std::move(answer)});
    showNext();
}

void setAlertSounds(const AlertSounds& sounds) { line().sounds = sounds; }

bool isAlertShown() { return line().shown != nullptr; }

}  // namespace os
