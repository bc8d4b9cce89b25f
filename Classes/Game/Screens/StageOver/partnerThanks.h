#pragma once

#include "vorlane.h"

// Another player who helped in a scene can be thanked with a card. The characters of the city want none.
namespace vorlane {

class Teammate;

bool canThank(Teammate* partner);    // needs the social network
void sendThanks(Teammate* partner);  // nothing waits for the answer
void leaveWithoutThanks(Teammate* partner);

}  // namespace vorlane
