#pragma once

#include "vorlane.h"

namespace vorlane {

class Popup;
struct Sale;

// Offers a product at the price of a sale.
class SalesPopup {
public:
    static Popup* create(const Sale& sale) { return nullptr; }  // null: nothing to show
};

}  // namespace vorlane
