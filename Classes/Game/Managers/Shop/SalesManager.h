#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

struct Sale {
    std::string id;  // of the product
    int startTime = 0, endTime = 0;
};

// Sales: those that the server announces, and built-in ones. There are none.
class SalesManager {
public:
    static SalesManager* getInstance() {
        static auto* manager = new SalesManager;
        return manager;
    }

    const Sale* getCurrentSale() const { return nullptr; }         // from the server
    const Sale* getRunningSaleProduct() const { return nullptr; }  // built in

private:
    SalesManager() = default;
};

}  // namespace vorlane
