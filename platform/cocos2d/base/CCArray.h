#pragma once

#include <functional>
#include <vector>

#include "cocos2d/base/CCObject.h"

namespace cocos2d {

// A list of objects that it holds. Indices are int, so that loops can run from the last element down to 0.
// Promises nothing while it is changed during a walk: copy first, or walk backwards and remove behind you.
class CCArray : public CCObject {
public:
    static CCArray* create();
    static CCArray* createWithCapacity(int capacity);
    static CCArray* createWithArray(CCArray* other);

    int count() const { return static_cast<int>(_objects.size()); }
    CCObject* objectAtIndex(int index) const;  // null outside
    CCObject* lastObject() const { return objectAtIndex(count() - 1); }
    int indexOfObject(CCObject* object) const;  // -1 when absent
    bool containsObject(CCObject* object) const { return indexOfObject(object) >= 0; }

    void addObject(CCObject* object);
    void insertObject(CCObject* object, int index);
    void replaceObjectAtIndex(int index, CCObject* object);
    void removeObject(CCObject* object);
    void removeObjectAtIndex(int index);
    void removeLastObject() { removeObjectAtIndex(count() - 1); }
    void removeAllObjects();
    void exchangeObjectAtIndex(int a, int b);
    void sort(const std::function<bool(CCObject*, CCObject*)>& less);  // stable

    void acceptVisitor(CCDataVisitor& visitor) override;

    template <class T>
    class Iterator {
    public:
        explicit Iterator(const RefPtr<CCObject>* place) : _place(place) {}
        T* operator*() const { return static_cast<T*>(_place->get()); }
        Iterator& operator++() {
            ++_place;
            return *this;
        }
        bool operator!=(const Iterator& other) const { return _place != other._place; }

    private:
        const RefPtr<CCObject>* _place;
    };

    template <class T>
    struct Range {
        Iterator<T> first, last;
        Iterator<T> begin() const { return first; }
        Iterator<T> end() const { return last; }
    };

    Iterator<CCObject> begin() const { return Iterator<CCObject>(_objects.data()); }
    Iterator<CCObject> end() const { return Iterator<CCObject>(_objects.data() + _objects.size()); }
    // for (Case* c : cases->as<Case>()), where all members are known to be of that class.
    template <class T>
    Range<T> as() const {
        return {Iterator<T>(_objects.data()), Iterator<T>(_objects.data() + _objects.size())};
    }
    // The members of that class, for lists that come from outside and may hold anything.
    template <class T>
    std::vector<T*> only() const {
        std::vector<T*> members;
        for (const RefPtr<CCObject>& object : _objects) {
            if (auto* member = dynamic_cast<T*>(object.get())) members.push_back(member);
        }
        return members;
    }

protected:
    std::vector<RefPtr<CCObject>> _objects;
};

// Mix-in of objects that a CCArrayForObjectSorting keeps in the order of their ids.
class CCSortableObject {
public:
    virtual ~CCSortableObject() = default;
    virtual void setObjectID(unsigned id) = 0;
    virtual unsigned getObjectID() const = 0;
};

// A list that is always sorted by object id, with a quick look-up: the visible cells of a table.
class CCArrayForObjectSorting : public CCArray {
public:
    static CCArrayForObjectSorting* create();

    void insertSortedObject(CCSortableObject* object);
    void removeSortedObject(CCSortableObject* object);
    CCObject* objectWithObjectID(unsigned id) const;  // null when absent

private:
    int _firstIndexFrom(unsigned id) const;
};

// The touches of one event.
class CCSet : public CCObject {
public:
    static CCSet* create();

    int count() const { return static_cast<int>(_objects.size()); }
    CCObject* anyObject() const { return _objects.empty() ? nullptr : _objects.front().get(); }  // the first
    bool containsObject(CCObject* object) const;
    void addObject(CCObject* object);
    void removeObject(CCObject* object);

    CCArray::Iterator<CCObject> begin() const { return CCArray::Iterator<CCObject>(_objects.data()); }
    CCArray::Iterator<CCObject> end() const { return CCArray::Iterator<CCObject>(_objects.data() + _objects.size()); }
    void acceptVisitor(CCDataVisitor& visitor) override;

private:
    std::vector<RefPtr<CCObject>> _objects;
};

}  // namespace cocos2d
