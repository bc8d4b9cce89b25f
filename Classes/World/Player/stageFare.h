#pragma once

#include <vector>

// What a scene costs, in energy and boosters. It is paid before the drive there; who closes the game before the scene's end has it back.
namespace vorlane::stageFare {

void pay(int energy);
void takeBoosters(const std::vector<int>& ids);  // from the stock
void confirm();       // the scene has brought its result
void returnUnused();  // when he is on the map again

}  // namespace vorlane::stageFare
