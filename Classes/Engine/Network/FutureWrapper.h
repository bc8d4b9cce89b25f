#pragma once

#include <atomic>
#include <exception>
#include <functional>

#include "Network/futures.h"
#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

// One step of a chain such as the social login: keeps a promise once, whoever completes it.
class FutureWrapper : public CCObject {
public:
    using Maker = std::function<FutureWrapper*()>;

    void setPromise(cf::promise<bool> promise) { _promise = std::move(promise); }
    void setFailsWithFalse(bool failsWithFalse) { _failsWithFalse = failsWithFalse; }  // in place of an exception

    virtual bool start() = 0;
    void complete(bool result);
    void completeWithException(std::exception_ptr error);

    // Starts a step and waits for its end; never on the main thread.
    static bool runBlocking(const Maker& make);
    // The same as the next link of a chain, for future::then. A failure of the link before it goes through.
    static std::function<bool(cf::future<bool>)> wait(const Maker& make);

protected:
    RefPtr<FutureWrapper> _self;  // while the step is under way

private:
    cf::promise<bool> _promise;
    bool _failsWithFalse = false;
    std::atomic<bool> _isDone{false};
};

// A step whose function only begins it; its callback completes the wrapper later.
class AsyncWrapper : public FutureWrapper {
public:
    static AsyncWrapper* create();
    void setFunction(const std::function<void()>& function) { _function = function; }
    bool start() override;

private:
    std::function<void()> _function;
};

// A step that is done when its function returns.
class SyncWrapper : public FutureWrapper {
public:
    static SyncWrapper* create(const std::function<void()>& function);
    bool start() override;

private:
    std::function<void()> _function;
};

}  // namespace vorlane
