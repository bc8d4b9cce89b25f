#pragma once

#include "system/Application.h"

namespace vorlane {

// Hears of the program's life from the system and hands it on: starts the services, then the engine with its first scene;
// pauses and resumes them. Made by main.
class AppController : public os::ApplicationDelegate {
public:
    bool applicationDidFinishLaunchingWithOptions(const os::LaunchOptions& options) override;
    void applicationWillResignActive() override;
    void applicationDidBecomeActive() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;
    void applicationDidReceiveMemoryWarning() override;
    void reachabilityChanged() override;
    void keyPressed(os::Key key) override;
    bool applicationOpenURL(const std::string& url) override;

private:
    void _startServices();
};

}  // namespace vorlane
