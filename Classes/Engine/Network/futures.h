#pragma once

#include <condition_variable>
#include <deque>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <string>
#include <thread>
#include <type_traits>
#include <utility>

// Results that come later, for chains of steps that wait for each other on a thread of their own.
namespace vorlane::cf {

// A promise that was broken, kept twice or moved away; what() names the case.
class future_error : public std::logic_error {
public:
    using std::logic_error::logic_error;
};

// Runs tasks one after the other on its own thread. Those that still wait when it goes are dropped.
class async_queued_executor {
public:
    using Task = std::function<void()>;

    async_queued_executor();
    ~async_queued_executor();
    void post(Task task);

private:
    struct Queue {
        std::mutex mutex;
        std::condition_variable changed;
        std::deque<Task> tasks;
        bool isStopped = false;
    };
    static void _run(Queue& queue);

    const std::shared_ptr<Queue> _queue = std::make_shared<Queue>();  // outlives this when a task lets go of it last
    std::thread _thread;
};

// What a promise and its future share.
template <class T>
class shared_state {
public:
    void finish(std::optional<T> value, std::exception_ptr error) {
        std::unique_lock<std::mutex> lock(_mutex);
        if (_isReady) throw future_error("promise_already_satisfied");
        _value = std::move(value);
        _error = error;
        _isReady = true;
        const auto continuation = std::exchange(_continuation, nullptr);
        lock.unlock();
        _becameReady.notify_all();
        if (continuation) continuation();
    }

    void breakUnlessReady() {
        if (!isReady()) finish(std::nullopt, std::make_exception_ptr(future_error("broken_promise")));
    }

    T get() {
        std::unique_lock<std::mutex> lock(_mutex);
        _becameReady.wait(lock, [this] { return _isReady; });
        if (_error) std::rethrow_exception(_error);
        return *_value;
    }

    bool isReady() {
        const std::lock_guard<std::mutex> lock(_mutex);
        return _isReady;
    }

    void continueWith(std::function<void()> continuation) {
        std::unique_lock<std::mutex> lock(_mutex);
        if (!_isReady) {
            _continuation = std::move(continuation);
            return;
        }
        lock.unlock();
        continuation();
    }

private:
    std::mutex _mutex;
    std::condition_variable _becameReady;
    bool _isReady = false;
    std::optional<T> _value;
    std::exception_ptr _error;
    std::function<void()> _continuation;
};

template <class T>
class promise;

template <class T>
class future {
public:
    explicit future(std::shared_ptr<shared_state<T>> state) : _state(std::move(state)) {}

    T get() const { return _state->get(); }  // waits; throws what the other side reported

    // Calls the function with this future once it is ready: on the thread that made it so, or on the executor's. Answers the future of
    // what the function returns.
    template <class Function>
    auto then(Function function, std::shared_ptr<async_queued_executor> executor = nullptr) const {
        using Result = std::invoke_result_t<Function, future<T>>;
        const auto next = std::make_shared<promise<Result>>();
        const future<Result> result = next->get_future();
        const auto step = [finished = *this, function, next]() mutable {
            try {
                next->set_value(function(finished));
            } catch (...) {
                next->set_exception(std::current_exception());
            }
        };
        if (executor) {
            _state->continueWith([executor, step] { executor->post(step); });
        } else {
            _state->continueWith(step);
        }
        return result;
    }

private:
    std::shared_ptr<shared_state<T>> _state;
};

template <class T>
class promise {
public:
    promise() : _state(std::make_shared<shared_state<T>>()) {}
    promise(promise&& other) noexcept = default;
    promise& operator=(promise&& other) noexcept {
        std::swap(_state, other._state);
        return *this;
    }
    ~promise() {
        if (_state) _state->breakUnlessReady();
    }

    future<T> get_future() const { return future<T>(_getState()); }
    void set_value(T value) { _getState()->finish(std::move(value), nullptr); }
    void set_exception(std::exception_ptr error) { _getState()->finish(std::nullopt, error); }

private:
    const std::shared_ptr<shared_state<T>>& _getState() const {
        if (!_state) throw future_error("no_state");
        return _state;
    }

    std::shared_ptr<shared_state<T>> _state;
};

}  // namespace vorlane::cf
