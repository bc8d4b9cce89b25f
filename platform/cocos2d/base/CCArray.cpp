/*
 * Implements an index-checked list, a variant sorted by object id, and a small set, each on a
 * vector of references that keep the members alive. In CCArray, adding ends in insertObject and
 * single removal in removeObjectAtIndex, so the checks sit in one place. Letting go of an object
 * may run code that comes back to the same array, so CCArray puts its vector in order first and
 * releases the old object last.
 */
#include "cocos2d/base/CCArray.h"

#include <algorithm>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/base/CCValues.h"

namespace cocos2d {

CCArray* CCArray::create() { return autoreleased(new CCArray); }

CCArray* CCArray::createWithCapacity(int capacity) {
    CCArray* array = create();
    // The clamp keeps a negative capacity from turning into a huge unsigned number. It bounds only
    // the reservation: 100000 reserves 65536 places, and the array still grows beyond that.
    array->_objects.reserve(static_cast<std::size_t>(std::clamp(capacity, 0, 1 << 16)));
    return array;
}

CCArray* CCArray::createWithArray(CCArray* other) {
    CCArray* array = create();
    // Copies the references, not the objects, so both arrays share their members.
    if (other) array->_objects = other->_objects;
    return array;
}

CCObject* CCArray::objectAtIndex(int index) const {
    return index >= 0 && index < count() ? _objects[static_cast<std::size_t>(index)].get() : nullptr;
}

int CCArray::indexOfObject(CCObject* object) const {
    // Compares identity, not content, and finds the first of several equal entries; removeObject
    // therefore takes out one occurrence per call.
    const auto found = std::find(_objects.begin(), _objects.end(), object);
    return found == _objects.end() ? -1 : static_cast<int>(found - _objects.begin());
}

void CCArray::addObject(CCObject* object) { insertObject(object, count()); }

void CCArray::insertObject(CCObject* object, int index) {
    if (!CCAssert(object, "An array takes no null object")) return;
    // An index equal to count() is allowed here and appends, which addObject relies on.
    if (!CCAssert(index >= 0 && index <= count(), "Invalid index in CCArray::insertObject")) return;
    _objects.insert(_objects.begin() + index, object);
}

void CCArray::replaceObjectAtIndex(int index, CCObject* object) {
    if (!CCAssert(object, "An array takes no null object")) return;
    if (!CCAssert(index >= 0 && index < count(), "Invalid index in CCArray::replaceObjectAtIndex")) return;
    // The old object is held until the end of the function, when its place already has the new
    // one.
    const RefPtr<CCObject> old = std::exchange(_objects[static_cast<std::size_t>(index)], object);
}

// An absent object gives index -1, which removeObjectAtIndex ignores.
void CCArray::removeObject(CCObject* object) { removeObjectAtIndex(indexOfObject(object)); }

void CCArray::removeObjectAtIndex(int index) {
    if (index < 0 || index >= count()) return;
    const RefPtr<CCObject> removed = _objects[static_cast<std::size_t>(index)];  // its end may change this array again
    _objects.erase(_objects.begin() + index);
}

void CCArray::removeAllObjects() {
    // The members are released when this local ends, after the array is empty, so code run by
    // their destructors finds no half-cleared list.
    const std::vector<RefPtr<CCObject>> removed = std::move(_objects);
    _objects.clear();
}

void CCArray::exchangeObjectAtIndex(int a, int b) {
    // A null test serves as the range check, because insertion and replacement refuse null
    // objects.
    if (!CCAssert(objectAtIndex(a) && objectAtIndex(b), "Invalid index in CCArray::exchangeObjectAtIndex")) return;
    std::swap(_objects[static_cast<std::size_t>(a)], _objects[static_cast<std::size_t>(b)]);
}

void CCArray::sort(const std::function<bool(CCObject*, CCObject*)>& less) {
    std::stable_sort(_objects.begin(), _objects.end(), [&](const RefPtr<CCObject>& a, const RefPtr<CCObject>& b) { return less(a, b); });
}

void CCArray::acceptVisitor(CCDataVisitor& visitor) { visitor.visit(this); }

CCArrayForObjectSorting* CCArrayForObjectSorting::create() { return autoreleased(new CCArrayForObjectSorting); }

// Binary search for the first member whose id is not below the wanted one, or count() if there is
// none: in ids 2, 5, 9, the id 5 gives 1, 6 gives 2 and 10 gives 3. It needs members that are
// CCSortableObjects in rising order of id, so add them through insertSortedObject and do not sort
// them otherwise.
int CCArrayForObjectSorting::_firstIndexFrom(unsigned id) const {
    const auto place = std::lower_bound(_objects.begin(), _objects.end(), id, [](const RefPtr<CCObject>& object, unsigned wanted) {
        return dynamic_cast<CCSortableObject*>(object.get())->getObjectID() < wanted;
    });
    return static_cast<int>(place - _objects.begin());
}

void CCArrayForObjectSorting::insertSortedObject(CCSortableObject* object) {
    auto* member = dynamic_cast<CCObject*>(object);
    if (!CCAssert(member, "Only objects can be sorted into an array")) return;
    // Goes before members with the same id, so a look-up then finds the newest of them.
    insertObject(member, _firstIndexFrom(object->getObjectID()));
}

void CCArrayForObjectSorting::removeSortedObject(CCSortableObject* object) { removeObject(dynamic_cast<CCObject*>(object)); }

CCObject* CCArrayForObjectSorting::objectWithObjectID(unsigned id) const {
    CCObject* found = objectAtIndex(_firstIndexFrom(id));
    // The search may stop at the next larger id: looking for 5 in 2, 9 lands on 9, which must
    // count as absent.
    return found && dynamic_cast<CCSortableObject*>(found)->getObjectID() == id ? found : nullptr;
}

CCSet* CCSet::create() { return autoreleased(new CCSet); }

bool CCSet::containsObject(CCObject* object) const { return std::find(_objects.begin(), _objects.end(), object) != _objects.end(); }

void CCSet::addObject(CCObject* object) {
    if (CCAssert(object, "A set takes no null object") && !containsObject(object)) _objects.push_back(object);
}

void CCSet::removeObject(CCObject* object) {
    const auto found = std::find(_objects.begin(), _objects.end(), object);
    if (found != _objects.end()) _objects.erase(found);
}

void CCSet::acceptVisitor(CCDataVisitor& visitor) { visitor.visit(this); }

}  // namespace cocos2d
