/*
 * Counts references, tells weak records when an object goes, and keeps the autorelease pools of
 * each thread. An object starts with one reference; autorelease leaves it in the thread's list,
 * and draining a pool releases whatever lies above the pool's start. The release that takes the
 * last reference first clears the weak record, then deletes.
 */
#include "cocos2d/base/CCObject.h"

#include <vector>

namespace cocos2d {

namespace {

// All pools of a thread share one list; each begins where the one around it ended.
struct PoolStack {
    std::vector<CCObject*> objects;
    std::size_t innermostStart = 0;

    ~PoolStack() { drainTo(0); }

    void drainTo(std::size_t start) {
        while (objects.size() > start) {
            CCObject* last = objects.back();
            // Taken off before the release, since a destructor may autorelease more objects onto
            // this same list. The loop drains those as well.
            objects.pop_back();
            last->release();
        }
    }
};

PoolStack& pools() {
    thread_local PoolStack stack;
    return stack;
}

// So that destructors may hand the object to calls that retain and release it.
constexpr int kBeingDeleted = 1 << 30;

}  // namespace

CCObject::~CCObject() {
    if (WeakRecord* record = _weak.load()) {
        record->clear();
        record->release();
    }
}

void CCObject::retain() { _references.fetch_add(1, std::memory_order_relaxed); }

void CCObject::release() {
    // fetch_sub answers the count before the subtraction, so 1 means that this was the last
    // reference.
    if (_references.fetch_sub(1, std::memory_order_acq_rel) != 1) return;
    if (WeakRecord* record = _weak.load()) record->clear();
    // From this high count, a retain and release pair inside a destructor can't come down to 1 and
    // delete a second time.
    _references.store(kBeingDeleted, std::memory_order_relaxed);
    delete this;
}

CCObject* CCObject::autorelease() {
    pools().objects.push_back(this);
    return this;
}

bool CCObject::_retainUnlessGone() {
    int count = _references.load();
    // A count of 0 must not be raised again, as its last owner is already deleting. A failed
    // exchange reloads count, and the test is repeated.
    while (count > 0) {
        if (_references.compare_exchange_weak(count, count + 1)) return true;
    }
    return false;
}

WeakRecord* CCObject::_weakRecord() {
    WeakRecord* record = _weak.load();
    if (record) return record;
    auto* fresh = new WeakRecord(this);
    // Two threads may both make a record. The loser finds the winner's in record, deletes its own
    // and returns that one.
    if (_weak.compare_exchange_strong(record, fresh)) return fresh;
    delete fresh;
    return record;
}

WeakRecord* WeakRecord::of(CCObject* object) {
    WeakRecord* record = object->_weakRecord();
    record->retain();
    return record;
}

void WeakRecord::retain() { _users.fetch_add(1); }

void WeakRecord::release() {
    if (_users.fetch_sub(1) == 1) delete this;
}

CCObject* WeakRecord::lock() {
    // clear() waits for the same flag, so the object can't be deleted between the load and the
    // retain.
    while (_busy.test_and_set(std::memory_order_acquire)) {
    }
    CCObject* object = _object.load();
    if (object && !object->_retainUnlessGone()) object = nullptr;
    _busy.clear(std::memory_order_release);
    return object;
}

void WeakRecord::clear() {
    while (_busy.test_and_set(std::memory_order_acquire)) {
    }
    _object.store(nullptr);
    _busy.clear(std::memory_order_release);
}

// With 5 objects in the list, a new pool starts at 5 and drains back to 5. Pools must close in the
// reverse order of opening.
CCAutoreleasePool::CCAutoreleasePool() : _start(pools().objects.size()), _outerStart(pools().innermostStart) { pools().innermostStart = _start; }

CCAutoreleasePool::~CCAutoreleasePool() {
    drain();
    pools().innermostStart = _outerStart;
}

void CCAutoreleasePool::drain() { pools().drainTo(_start); }
void CCAutoreleasePool::drainInnermost() { pools().drainTo(pools().innermostStart); }

}  // namespace cocos2d
