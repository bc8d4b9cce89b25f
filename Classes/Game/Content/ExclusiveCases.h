#pragma once

#include "vorlane.h"

namespace vorlane {

// Cases that are sold one by one.
class ExclusiveCases {
public:
    static ExclusiveCases* getInstance() {
        static auto* cases = new ExclusiveCases;
        return cases;
    }

    int getHighestUnlockableCase() const { return -1; }

private:
    ExclusiveCases() = default;
};

}  // namespace vorlane
