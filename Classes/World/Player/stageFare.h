#pragma once

#include <vector>

namespace vorlane {
class Npc;
}

// What a scene costs: energy, boosters, and the strength of the character who comes along. It is paid before the drive there; who closes
// the game before the scene's end has it back.
namespace vorlane::stageFare {

void pay(int energy);
void takeBoosters(const std::vector<int>& ids);  // from the stock
void takeAlong(const Npc* character);            // who rests afterwards
void confirm();                                  // the scene has brought its result
void returnUnused();                             // when he is on the map again

}  // namespace vorlane::stageFare
