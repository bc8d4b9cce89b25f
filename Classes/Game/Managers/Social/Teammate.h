#pragma once

#include <algorithm>

#include "Player/User.h"

namespace vorlane {

// Whoever comes along into a scene and gives hints there: a character of the city, or another player.
class Teammate : public User {
public:
    int getHints() const { return _hints; }  // 1 to 5
    void setHints(int hints) { _hints = std::clamp(hints, 1, 5); }
    bool isNpc() const { return _npc; }
    void setNpc(bool npc) { _npc = npc; }
    int getRequestIndex() const { return _requestIndex; }  // -1: none

private:
    int _hints = 1;
    bool _npc = false;
    int _requestIndex = -1;
};

}  // namespace vorlane
