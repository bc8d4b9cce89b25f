/*
 * Makes friends from a profile or from an id alone; they are autoreleased, so whoever keeps one
 * must retain it.
 */
#include "Managers/Social/Friend.h"

namespace vorlane {

Friend* Friend::create(CCDictionary* profile) {
    auto* person = autoreleased(new Friend);
    person->setData(profile);
    return person;
}

Friend* Friend::createUnknown(const std::string& id) {
    auto* person = autoreleased(new Friend);
    person->setId(id);
    return person;
}

}  // namespace vorlane
