#pragma once

#include "Maker.h"

namespace packer {

bool isCase(const Source& source);  // C1.json, C202.json ...

// Throws a Fault where a case couldn't be played to its end: a step that the game doesn't know, an id that isn't there, a task that the
// arrest doesn't wait for, a chapter whose weight_sum isn't that of its tasks. Nor may a talk ask for a mood that nobody can show.
void checkCase(const Source& source);

// What says which moods there are: the film of those who speak, and those of the signs beside their heads.
std::vector<std::string> listMoodFiles(const Source& source);

}  // namespace packer
