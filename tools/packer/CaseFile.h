#pragma once

#include "Maker.h"

namespace packer {

bool isCase(const Source& source);  // C1.json, C202.json ...

// Throws a Fault where the game wouldn't understand a case, or the player couldn't come to its end.
void checkCase(const Source& source);

// Whom of the wall each evidence of the arrest fits, as a table.
std::string listSuspects(const Source& source);

// What says which moods there are: the film of those who speak, and those of the signs beside their heads.
std::vector<std::string> listMoodFiles(const Source& source);

}  // namespace packer
