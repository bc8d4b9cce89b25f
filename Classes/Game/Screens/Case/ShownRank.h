#pragma once

#include <algorithm>

#include "vorlane.h"

namespace vorlane {

// The rank that a medal or a flag shows. When it changes, it hides for a moment, so that the player sees the change.
class ShownRank {
public:
    explicit ShownRank(float pause) : _pause(pause) {}

    bool set(int rank) {  // below 0: unknown. False when nothing is to be drawn anew
        rank = std::min(rank, kMax);
        if (_isShown && rank == _rank) return false;
        const bool changes = _isShown;
        _rank = rank;
        _isShown = rank >= 0 && !changes;
        if (changes) _timeLeft = _pause;
        return true;
    }
    bool isShown() const { return _isShown; }
    int get() const { return _rank; }
    void reset() { *this = ShownRank(_pause); }

    bool update(float dt) {  // true when it is time to set it again
        if (_timeLeft <= 0) return false;
        _timeLeft -= dt;
        return _timeLeft <= 0;
    }

private:
    static constexpr int kMax = 99;

    float _pause;
    float _timeLeft = 0;
    int _rank = -1;
    bool _isShown = false;
};

}  // namespace vorlane
