#include "Managers/Social/Friend.h"

namespace vorlane {

Friend* Friend::create(CCDictionary* profile) {
    auto* person = new Friend;
    person->autorelease();
    person->setData(profile);
    return person;
}

Friend* Friend::createUnknown(const std::string& id) {
    auto* person = new Friend;
    person->autorelease();
    person->setId(id);
    person->setFirstName("?");
    person->setName("?");
    return person;
}

}  // namespace vorlane
