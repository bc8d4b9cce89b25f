#pragma once

#include <functional>
#include <vector>

#include "Case/DialogScreenDelegate.h"
#include "cocos2d/base/CCArray.h"
#include "vorlane.h"

namespace vorlane {

// Plays dialogs one after another, each on a screen of its own, with the announcements that follow each of them. Then calls back.
class TheaterApp : public CCObject, public DialogScreenDelegate {
public:
    // Dialogs that the current case doesn't know are left out.
    static TheaterApp* create(const std::vector<int>& dialogs, std::function<void()> finished, bool skipUnlockPopups);
    void start();

    void onDialogFinished() override;

private:
    TheaterApp(const std::vector<int>& dialogs, std::function<void()> finished, bool skipUnlockPopups);
    void _playNext(bool isHeard = false);

    RefPtr<CCArray> _dialogs;
    std::function<void()> _finished;
    bool _skipUnlockPopups;
    int _next = 0;
};

}  // namespace vorlane
