/*
 * Lets callback code be waited for like a blocking call. runBlocking makes a step, gives it the
 * promise, starts it and sleeps on the future until complete or completeWithException is called;
 * wait wraps the same for a chain. An AsyncWrapper holds a reference to itself from start until
 * its end.
 */
#include "Network/FutureWrapper.h"

#include "cocos2d/base/CCLog.h"

namespace vorlane {

void FutureWrapper::complete(bool result) {
    if (_isDone.exchange(true)) return;
    // The first call wins. The reference moves to a local one, so the step outlives set_value even
    // if this was its last.
    const RefPtr<FutureWrapper> held = std::move(_self);
    _promise.set_value(result);
}

void FutureWrapper::completeWithException(std::exception_ptr error) {
    if (_failsWithFalse) return complete(false);
    if (_isDone.exchange(true)) return;
    const RefPtr<FutureWrapper> held = std::move(_self);
    _promise.set_exception(error);
}

bool FutureWrapper::runBlocking(const Maker& make) {
    const CCAutoreleasePool pool;
    cf::promise<bool> promise;
    const cf::future<bool> result = promise.get_future();
    const RefPtr<FutureWrapper> wrapper = make();
    // Must precede start, which may complete the step at once.
    wrapper->setPromise(std::move(promise));
    wrapper->start();
    return result.get();
}

std::function<bool(cf::future<bool>)> FutureWrapper::wait(const Maker& make) {
    return [make](const cf::future<bool>& previous) {
        previous.get();
        return runBlocking(make);
    };
}

AsyncWrapper* AsyncWrapper::create() { return autoreleased(new AsyncWrapper); }

bool AsyncWrapper::start() {
    _self = this;
    if (_function) {
        _function();
    } else {
        CCLog("No wrapped function in AsyncWrapper, completing the request immediately");
        complete(true);
    }
    return true;
}

SyncWrapper* SyncWrapper::create(const std::function<void()>& function) {
    auto* wrapper = new SyncWrapper;
    wrapper->_function = function;
    wrapper->autorelease();
    return wrapper;
}

bool SyncWrapper::start() {
    _function();
    complete(true);
    return true;
}

}  // namespace vorlane
