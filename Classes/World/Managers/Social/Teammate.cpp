/*
 * Makes a companion either from a server's record or from a character of the game, and lets both
 * be used as a User. Whether _character is set decides everything: with it the names come from the
 * game's texts and the avatar is a film, without it User answers. Both ways keep the hints between
 * 1 and kMaxHints.
 */
#include "Managers/Social/Teammate.h"

#include <algorithm>

#include "Case/characters.h"
#include "Effect/NpcGAF.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

namespace {

constexpr float kAvatarSize = 512;  // of every avatar's picture
constexpr float kFilmSize = 400;
constexpr float kHeadStart = 0.9f;  // of one character before the next, so that they don't shut their eyes together

}  // namespace

Teammate* Teammate::create(CCDictionary* record) {
    auto* teammate = autoreleased(new Teammate);
    teammate->setData(record);
    return teammate;
}

Teammate* Teammate::createNpc(Npc* character) {
    auto* teammate = autoreleased(new Teammate);
    teammate->_character = character;
    teammate->_hints = std::clamp(character->getHints(), 1, kMaxHints);
    // Character 7 gets the id "npc_7", which can't be mistaken for a bare number.
    teammate->setId("npc_" + std::to_string(character->getId()));
    teammate->setHasAvatar(true);
    return teammate;
}

void Teammate::setData(CCDictionary* record) {
    User::setData(record);
    // A record with 0 hints gives 1, and one with 9 gives 5.
    _hints = std::clamp(utils::parseIntForKey(record, "hints"), 1, kMaxHints);
    _currentCase = utils::parseIntForKey(record, "current_case");
    _petId = utils::parseIntForKey(record, "pet_id");
    _petLevel = utils::parseIntForKey(record, "pet_level");
}

// Replaces only what is shown of a person. The id, hints, case and pet stay as they were.
void Teammate::setPerson(const User& person) {
    setFirstName(person.getFirstName());
    setLastName(person.getLastName());
    setName(person.getName());
    setPicture(person.getPicture());
    setIsSilhouette(person.isSilhouette());
}

std::string Teammate::getFirstName() const { return _character ? TextManager::getText(_character->getName()) : User::getFirstName(); }
std::string Teammate::getName() const { return _character ? TextManager::getText(_character->getDisplayName()) : User::getName(); }

// A character is drawn by its film, in the size and from the middle of an avatar.
CCNode* Teammate::createAvatar(bool mipmap, bool withPet, const CCPoint& petOffset) {
    if (!_character) return User::createAvatar(mipmap, withPet, petOffset);
    NpcGAF* film = NpcGAF::create(utils::resolveGafPath(_character->getId()), "normal", "");
    // Character 3 starts 2.7 into its film, character 4 at 3.6.
    film->skip(kHeadStart * static_cast<float>(_character->getId()));
    // 512 / 400 enlarges the film 1.28 times.
    film->setScale(kAvatarSize / kFilmSize);
    // In cocos2d y grows upwards, so this is the top left corner of the avatar's square.
    film->setPosition(0, kAvatarSize);
    CCNodeRGBA* avatar = CCNodeRGBA::create();
    // Without this, fading the avatar would leave the film inside it fully visible.
    avatar->setCascadeOpacityEnabled(true);
    avatar->setContentSize(CCSize(kAvatarSize, kAvatarSize));
    avatar->setAnchorPoint({0.5f, 0.5f});
    avatar->addChild(film);
    return avatar;
}

}  // namespace vorlane
