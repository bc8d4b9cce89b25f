#pragma once

#include <vector>

#include "cocos2d/base/CCObject.h"

namespace cocos2d {

// Walks end in the reverse order of their beginning, so all of a thread's share one stack.
std::vector<CCObject*>& ccWalkStack();

// Walks the members that a list has when the walk begins, and holds them until it ends. So every callback on the way may add,
// remove and reorder members: new ones wait for the next walk. Whoever walks skips those that have left; each kind of member
// knows that about itself. Works for a CCArray and for a vector of RefPtr, and costs no memory once it has warmed up.
//
//     for (CCNode* child : CCWalk<CCNode>(*_children)) {
//         if (child->getParent() == this) child->onEnter();
//     }
template <class T>
class CCWalk {
public:
    template <class List>
    explicit CCWalk(const List& list) : _first(_stack.size()) {
        for (T* member : _membersOf(list)) {
            member->retain();
            _stack.push_back(member);
        }
        _end = _stack.size();
    }
    ~CCWalk() {
        while (_stack.size() > _first) {
            CCObject* member = _stack.back();
            _stack.pop_back();
            member->release();
        }
    }
    CCWalk(const CCWalk&) = delete;
    CCWalk& operator=(const CCWalk&) = delete;

    int count() const { return static_cast<int>(_end - _first); }
    T* operator[](int index) const { return static_cast<T*>(_stack[_first + static_cast<std::size_t>(index)]); }

    class Iterator {
    public:
        Iterator(const CCWalk& walk, int index) : _walk(walk), _index(index) {}
        T* operator*() const { return _walk[_index]; }
        Iterator& operator++() {
            ++_index;
            return *this;
        }
        bool operator!=(const Iterator& other) const { return _index != other._index; }

    private:
        const CCWalk& _walk;
        int _index;
    };
    Iterator begin() const { return {*this, 0}; }
    Iterator end() const { return {*this, count()}; }

private:
    template <class Member>
    static const std::vector<RefPtr<Member>>& _membersOf(const std::vector<RefPtr<Member>>& list) {
        return list;
    }
    template <class List>
    static auto _membersOf(const List& list) {
        return list.template as<T>();
    }

    std::vector<CCObject*>& _stack = ccWalkStack();
    std::size_t _first, _end;
};

}  // namespace cocos2d
