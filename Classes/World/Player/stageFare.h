#pragma once

// The energy that a scene costs. It is paid before the drive there; who closes the game on the way has it back.
namespace vorlane::stageFare {

void pay(int energy);
void confirm();       // the player sees the scene
void returnUnused();  // when he is on the map again

}  // namespace vorlane::stageFare
