#pragma once

#include "Network/HTTPWorker.h"

namespace vorlane {

// Asks the content server which versions of the game there are, while the loading screen shows. Nobody waits for the answer: one that comes
// too late is asked for again at the next start.
class AppUpdateCheck : public HTTPWorkerDelegate {
public:
    enum class Update { None, Optional, Forced };  // the last one: the server no longer plays with this version

    ~AppUpdateCheck() override;
    void start();
    Update takeUpdate();  // what the player has to be told, once
    void onRequestFinished(bool error, int64_t code, HTTPWorker* worker) override;

private:
    HTTPWorker* _request = nullptr;  // until it is answered
    Update _update = Update::None;
};

}  // namespace vorlane
