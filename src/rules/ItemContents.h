// What chests, packs and goods bring, and whether the player has room for it.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

namespace Tolvane {

struct TypeCsvGoods;
struct TypeCsvItem;

struct ItemContent {
  int type = 0;  // a GlobalEnum::ResType
  int64_t id = 0;
  int value = 0, num = 0;
};

// In its order, without the empty slots. Of a chest from which the player chooses, `choice` is the id of what he takes.
std::vector<ItemContent> ContentsOf(const TypeCsvItem& item, int64_t choice = 0);
std::vector<ItemContent> ContentsOf(const TypeCsvGoods& goods);

// What reaches the player when he buys it. Packs are opened at once, and so are those in them and in month cards.
std::vector<ItemContent> Unpacked(const ItemContent& bought);

// How often the player can take all of it. More would be lost: stacks have a limit, and so have stamina and the
// energies.
int TimesThatFit(const std::vector<ItemContent>& contents);
int TimesThatFit(const TypeCsvGoods& goods);  // Nobody buys a look twice.
bool HasRoomForItem(int64_t id);              // for one more

// Whether the player has one of its looks, such as avatars and titles, already. Returns nothing for goods without
// looks, and for month cards, which are renewed all the same.
std::optional<bool> OwnsLookOf(const TypeCsvGoods& goods);

}  // namespace Tolvane
