#pragma once

#include <atomic>
#include <cstddef>
#include <utility>

namespace cocos2d {

class CCDataVisitor;
class WeakRecord;

// Base of every node, action, container and record: counted by its owners and freed with the last of them.
// retain, release and autorelease may be called on any thread.
class CCObject {
public:
    CCObject() = default;
    CCObject(const CCObject&) = delete;
    CCObject& operator=(const CCObject&) = delete;
    virtual ~CCObject();

    void retain();
    void release();
    // Hands this reference to the pool of the calling thread, which lets go of it when it is drained.
    CCObject* autorelease();
    unsigned retainCount() const { return static_cast<unsigned>(_references.load(std::memory_order_relaxed)); }
    // Whether somebody holds it besides the calls to it that are under way; see CCHold.
    bool isOwned() const { return _references.load(std::memory_order_relaxed) > _holds; }

    // A copy that belongs to the caller; null where a class has none.
    virtual CCObject* copyWithZone() const { return nullptr; }
    // Called every frame while scheduled.
    virtual void update(float dt) {}
    virtual void acceptVisitor(CCDataVisitor& visitor) {}

private:
    friend class WeakRecord;
    template <class T>
    friend class CCHold;
    WeakRecord* _weakRecord();
    bool _retainUnlessGone();

    std::atomic<int> _references{1};
    int _holds = 0;
    std::atomic<WeakRecord*> _weak{nullptr};
};

// A new object that the pool of the calling thread owns: what every create() returns.
template <class T>
T* autoreleased(T* object) {
    object->autorelease();
    return object;
}

// Tells weak pointers whether their object is still there. Outlives the object as long as one of them does.
class WeakRecord {
public:
    static WeakRecord* of(CCObject* object);

    void retain();
    void release();
    CCObject* get() const { return _object.load(std::memory_order_acquire); }
    // The object with a reference for the caller, or null; safe while another thread releases it.
    CCObject* lock();
    void clear();

private:
    friend class CCObject;
    explicit WeakRecord(CCObject* object) : _object(object) {}

    std::atomic<CCObject*> _object;
    std::atomic<int> _users{1};
    std::atomic_flag _busy = ATOMIC_FLAG_INIT;
};

// Owns one reference.
template <class T>
class RefPtr {
public:
    RefPtr() = default;
    RefPtr(std::nullptr_t) {}
    RefPtr(T* object) : _object(object) { _retain(); }
    RefPtr(const RefPtr& other) : _object(other._object) { _retain(); }
    template <class U>
    RefPtr(const RefPtr<U>& other) : _object(other.get()) {
        _retain();
    }
    RefPtr(RefPtr&& other) noexcept : _object(std::exchange(other._object, nullptr)) {}
    ~RefPtr() { reset(); }

    RefPtr& operator=(RefPtr other) noexcept {
        std::swap(_object, other._object);
        return *this;
    }

    // Takes over the reference of a new object, which counts 1 already.
    static RefPtr adopt(T* object) {
        RefPtr result;
        result._object = object;
        return result;
    }

    void reset() {
        if (T* old = std::exchange(_object, nullptr)) old->release();
    }
    T* get() const { return _object; }
    T* operator->() const { return _object; }
    T& operator*() const { return *_object; }
    operator T*() const { return _object; }

private:
    void _retain() {
        if (_object) _object->retain();
    }

    T* _object = nullptr;
};

// Keeps an object alive while the layer calls it, without being an owner: after the call isOwned() tells whether to go on with
// it. For the main thread.
template <class T>
class CCHold {
public:
    explicit CCHold(T* object) : _object(object) {
        if (_object) ++_object->_holds;
    }
    ~CCHold() {
        if (_object) --_object->_holds;
    }

    T* get() const { return _object; }
    T* operator->() const { return _object; }
    operator T*() const { return _object; }

private:
    const RefPtr<T> _object;
};

// Points to an object without keeping it: null once the object is gone.
template <class T>
class WeakPtr {
public:
    WeakPtr() = default;
    WeakPtr(std::nullptr_t) {}
    WeakPtr(T* object) : _object(object), _record(object ? WeakRecord::of(object) : nullptr) {}
    WeakPtr(const WeakPtr& other) : _object(other._object), _record(other._record) {
        if (_record) _record->retain();
    }
    WeakPtr(WeakPtr&& other) noexcept : _object(std::exchange(other._object, nullptr)), _record(std::exchange(other._record, nullptr)) {}
    ~WeakPtr() {
        if (_record) _record->release();
    }

    WeakPtr& operator=(WeakPtr other) noexcept {
        std::swap(_object, other._object);
        std::swap(_record, other._record);
        return *this;
    }

    // For the thread that the object lives on.
    T* get() const { return _record && _record->get() ? _object : nullptr; }
    // Holds the object for the caller; for objects that another thread may release.
    RefPtr<T> lock() const { return _record && _record->lock() ? RefPtr<T>::adopt(_object) : nullptr; }
    T* operator->() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }

private:
    T* _object = nullptr;
    WeakRecord* _record = nullptr;
};

// A WeakPtr to a delegate, whose type is an interface: null once the object that implements it is gone. One that is no object, such as
// the manager of something, lives as long as the program.
template <class T>
class WeakDelegate {
public:
    WeakDelegate() = default;
    WeakDelegate(T* delegate) : _delegate(delegate), _object(dynamic_cast<CCObject*>(delegate)), _mayGo(_object) {}

    T* get() const { return _mayGo && !_object ? nullptr : _delegate; }
    T* operator->() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }
    CCObject* getObject() const { return _object.get(); }

private:
    T* _delegate = nullptr;
    WeakPtr<CCObject> _object;
    bool _mayGo = false;
};

// A pool for as long as the variable lives. Each thread has its own stack of pools; at its bottom lies one that lasts as long as
// the thread.
class CCAutoreleasePool {
public:
    CCAutoreleasePool();
    ~CCAutoreleasePool();
    CCAutoreleasePool(const CCAutoreleasePool&) = delete;
    CCAutoreleasePool& operator=(const CCAutoreleasePool&) = delete;

    // Lets go of what was added so far, and of what that adds in turn.
    void drain();
    // The same for the pool that was opened last on this thread. The director does so once a frame.
    static void drainInnermost();

private:
    std::size_t _start, _outerStart;
};

}  // namespace cocos2d
