#pragma once

#include <string>

#include "vorlane.h"

namespace vorlane {

struct ProductInfo;

// What shops show of a product: a picture, and what it holds. The pictures lie in the sheet of the shops.
namespace shopGoods {

std::string getPicture(const ProductInfo& product);  // its own, or that of its first goods
std::string getText(const ProductInfo& product);     // a line for each of its goods

}  // namespace shopGoods
}  // namespace vorlane
