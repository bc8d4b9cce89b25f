#pragma once

#include "system/Application.h"

namespace os {

// Tells a program of its life in the order that it relies on, whatever the window reports: in the background it is never
// active, and it ends there.
class LifeCycle {
public:
    explicit LifeCycle(ApplicationDelegate& delegate) : _delegate(delegate) {}

    void start(const LaunchOptions& launch);
    void setActive(bool active);
    void setInBackground(bool hidden);
    void end();

    bool isActive() const { return _active; }
    ApplicationDelegate& getDelegate() const { return _delegate; }

private:
    ApplicationDelegate& _delegate;
    bool _active = false;
    bool _inBackground = false;
};

}  // namespace os
