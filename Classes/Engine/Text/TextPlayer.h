#pragma once

#include <string>

namespace vorlane {

// What texts say about the player. The player's record registers itself before any text is loaded.
class TextPlayer {
public:
    virtual ~TextPlayer() = default;
    virtual int getRank() const = 0;
    virtual std::string getRankName() const = 0;
    virtual int getGender() const = 0;
    virtual std::string getDisplayFirstName() const = 0;
    virtual std::string getFirstName() const = 0;
    virtual std::string getLastName() const = 0;
};

}  // namespace vorlane
