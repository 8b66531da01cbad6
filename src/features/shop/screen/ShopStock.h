// What the shop screen asks of the player's shops before it shows them.
#pragma once

#include <cstdint>
#include <vector>

namespace Tolvane {
class ShopSet;
}

namespace Tolvane::ShopStock {

std::vector<ShopSet*> SetsIn(int64_t bigSet);  // those that the player's shops have; valid until the next reply
bool HasStopped(const ShopSet& set);           // its time is over
bool HasEnded(int64_t goods);                  // its sale is over

// Of a big set
bool IsNull(int64_t bigSet);     // there are no goods
bool IsSellOut(int64_t bigSet);  // nothing is left of them
bool IsOutTime(int64_t bigSet);  // all sales are over

}  // namespace Tolvane::ShopStock
