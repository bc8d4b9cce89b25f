#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace os {

// Threads that do what the main thread has no time for, in the order of asking. They start with the first task.
class Workers {
public:
    Workers(const std::string& name, unsigned count) : _name(name), _count(count) {}
    ~Workers();  // waits for what has begun and drops the rest
    Workers(const Workers&) = delete;
    Workers& operator=(const Workers&) = delete;

    void add(std::function<void()> task);

private:
    void _work();

    const std::string _name;
    const unsigned _count;
    std::vector<std::thread> _threads;

    std::mutex _mutex;  // over everything below
    std::condition_variable _changed;
    std::deque<std::function<void()>> _tasks;
    bool _stopping = false;
};

}  // namespace os
