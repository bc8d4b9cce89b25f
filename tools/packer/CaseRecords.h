#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

namespace packer {

// How a case is written: of which records it consists, and what each of their fields may hold.
// Throws a CaseMistake where the game wouldn't understand it. The mood files are those of listMoodFiles().
void checkCaseRecords(const nlohmann::json& theCase, const std::vector<std::string>& moodFiles);

}  // namespace packer
