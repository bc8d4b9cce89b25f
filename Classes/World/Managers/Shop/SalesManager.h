#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

struct Sale {
    std::string id;  // of the product
    int64_t startTime = 0, endTime = 0;
};

// What the game server announces: happy hours. Sales of products could come from it too, or be built in; there are none.
class SalesManager {
public:
    static SalesManager* getInstance();

    void requestSchedule();  // asks for the next happy hours

    const Sale* getCurrentSale() const { return nullptr; }         // from the server
    const Sale* getRunningSaleProduct() const { return nullptr; }  // built in

private:
    SalesManager() = default;
};

}  // namespace vorlane
