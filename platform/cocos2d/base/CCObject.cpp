#include "cocos2d/base/CCObject.h"

#include <vector>

namespace cocos2d {

namespace {

// All pools of a thread share one list; each begins where the one around it ended.
std::vector<CCObject*>& pooledObjects() {
    thread_local std::vector<CCObject*> objects;
    return objects;
}

}  // namespace

CCObject::~CCObject() {
    if (WeakRecord* record = _weak.load()) {
        record->clear();
        record->release();
    }
}

void CCObject::retain() { _references.fetch_add(1, std::memory_order_relaxed); }

void CCObject::release() {
    if (_references.fetch_sub(1, std::memory_order_acq_rel) != 1) return;
    if (WeakRecord* record = _weak.load()) record->clear();
    delete this;
}

CCObject* CCObject::autorelease() {
    pooledObjects().push_back(this);
    return this;
}

bool CCObject::_retainUnlessGone() {
    int count = _references.load();
    while (count > 0) {
        if (_references.compare_exchange_weak(count, count + 1)) return true;
    }
    return false;
}

WeakRecord* CCObject::_weakRecord() {
    WeakRecord* record = _weak.load();
    if (record) return record;
    auto* fresh = new WeakRecord(this);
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

CCAutoreleasePool::CCAutoreleasePool() : _start(pooledObjects().size()) {}

CCAutoreleasePool::~CCAutoreleasePool() { drain(); }

void CCAutoreleasePool::drain() {
    std::vector<CCObject*>& objects = pooledObjects();
    while (objects.size() > _start) {
        CCObject* last = objects.back();
        objects.pop_back();
        last->release();
    }
}

}  // namespace cocos2d
