// What the player has of the currencies in which shops ask their prices.
#pragma once

#include <cstdint>
#include <optional>

namespace Tolvane::ShopPurse {

// `priceType` is a SHOP_PRICE_TYPE_, and `currencyId` the item for prices in items. Returns nothing for money and for
// an unknown type.
std::optional<int64_t> BalanceOf(int priceType, int64_t currencyId);

}  // namespace Tolvane::ShopPurse
