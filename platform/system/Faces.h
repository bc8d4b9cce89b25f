#pragma once

#include <string>

namespace os {

// The file of a font that has every letter of the text: the first such face of the game, else one of the system. "" when
// there is none.
std::string findFace(const std::string& text);

}  // namespace os
