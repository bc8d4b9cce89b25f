/*
 * Decides whether a partner can be thanked and tells the server how the player parted from them.
 * Ask canThank() first: it alone accepts null, the other two read the partner's id at once.
 */
#include "Screens/StageOver/partnerThanks.h"

#include "Managers/Social/MessageCenter.h"
#include "Managers/Social/Teammate.h"
#include "Network/RPCRequest.h"
#include "Player/Player.h"
#include "cocos2d/base/CCValues.h"

namespace vorlane {

namespace {

void tellServer(const char* action, const char* key, Teammate* partner) {
    CCDictionary* params = CCDictionary::create();
    params->setObject(CCString::create(Player::getInstance()->getId()), "fb_id");
    params->setObject(CCString::create(partner->getId()), key);
    RPCRequest* request = RPCRequest::create();
    request->addAction(action, params);
    request->send();
}

}  // namespace

bool canThank(Teammate* partner) { return partner && !partner->isNpc() && Player::isFacebookConnectedAndOnline(); }

void sendThanks(Teammate* partner) {
    // The card goes to the partner through the message center; the request below reports it to the
    // server separately.
    MessageCenter::getInstance()->send(MessageCenter::kCard, {partner->getId()});
    tellServer("sendCardAfterStage", "to", partner);
}

void leaveWithoutThanks(Teammate* partner) { tellServer("consumeTeammate", "teammate_id", partner); }

}  // namespace vorlane
