#pragma once

#include <functional>
#include <string>
#include <vector>

namespace sdk {

struct Product {
    std::string id, price, currency;
    float priceValue = 0;
};

struct Transaction {
    std::string id, productId;
    int state = 0;  // 0 purchased, 1 failed, 2 restored
};

// The shop's till. It takes no money: a purchase asks in an alert, yes delivers and no fails. Products stand in
// "store_products.json" of the shipped files. Unfinished transactions come again at the next start.
class Store {
public:
    static void requestProducts(const std::vector<std::string>& ids, std::function<void(const std::vector<Product>&)> answer);
    static void setObserver(std::function<void(const Transaction&)> observer);
    static void purchase(const std::string& productId, std::function<bool()> isWanted = nullptr);  // asked before it is paid
    static void finish(const Transaction& transaction);
    static void restore(std::function<void(bool)> end);
};

}  // namespace sdk
