// What the player pays with in shops.
#pragma once

#include <cstdint>
#include <optional>

#include "core/Function.h"

namespace Tolvane::ShopPurse {

// What he has of a currency. `priceType` is a SHOP_PRICE_TYPE_, and `currencyId` the item for prices in items. Returns
// nothing for money and for an unknown type.
std::optional<int64_t> BalanceOf(int priceType, int64_t currencyId);

// Runs `pay` where the server takes money. A guest is asked first: what he buys is lost with the device.
void PayWithMoney(Function pay);

}  // namespace Tolvane::ShopPurse
