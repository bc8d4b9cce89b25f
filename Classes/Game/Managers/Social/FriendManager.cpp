#include "Managers/Social/FriendManager.h"

#include "Case/CurrentCity.h"
#include "Case/Npc.h"
#include "Managers/Social/Teammate.h"
#include "Text/TextManager.h"

namespace vorlane {

FriendManager* FriendManager::getInstance() {
    static auto* manager = new FriendManager;
    return manager;
}

// The partner of the city, until the player chooses another one.
Teammate* FriendManager::getCurrentTeammate() {
    if (_currentTeammate) return _currentTeammate;
    _currentTeammate = RefPtr<Teammate>::adopt(new Teammate);
    _currentTeammate->setNpc(true);
    if (const Npc* partner = CurrentCity::getInstance()->getNpcByName("partner")) {
        _currentTeammate->setId(std::to_string(partner->getId()));
        _currentTeammate->setFirstName(TextManager::getText(partner->getName()));
        _currentTeammate->setHints(partner->getHints());
    }
    return _currentTeammate;
}

}  // namespace vorlane
