#include "Popups/Trophies/trophyCount.h"

#include "Font/Textfield.h"

namespace vorlane {

// Joins the two numbers and marks the reached part by colour, the rest by smaller characters.
Textfield* createTrophyCount(int reached, int total, float fontSize) {
    constexpr ccColor3B kGold{255, 195, 0};
    const std::string number = std::to_string(reached);
    Textfield* count = Textfield::create(number + "/" + std::to_string(total), TextStyle(fontSize), TextStroke::defaultShadow);
    const int slash = static_cast<int>(number.size());
    // For 12 of 20 characters 0 to 1 turn gold; for 20 of 20 all do.
    if (reached > 0) count->setColor(kGold, 0, reached == total ? -1 : slash - 1);
    count->setCharScale(slash, -1, 0.88f);
    return count;
}

}  // namespace vorlane
