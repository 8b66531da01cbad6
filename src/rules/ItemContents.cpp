#include "rules/ItemContents.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvMonthCard.h"
#include "core/GlobalConstant.h"
#include "core/GlobalEnum.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "rules/Possessions.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using Mirel::GlobalConstant;
using ResType = GlobalEnum::ResType;

std::vector<ItemContent> ContentsOf(const TypeCsvItem& item, int64_t choice) {
  constexpr int kSlots = 15;
  std::vector<ItemContent> contents;
  for (int i = 1; i <= kSlots; ++i) {
    if (item.item_set_type(i) != 0 && (choice == 0 || item.item_set_id(i) == choice))
      contents.push_back({item.item_set_type(i), item.item_set_id(i), item.item_set_value(i), item.item_set_num(i)});
  }
  return contents;
}

std::vector<ItemContent> ContentsOf(const TypeCsvGoods& goods) {
  return Unpacked({goods.type, goods.goods_id, goods.goods_value, 1});
}

namespace {

bool Is(const ItemContent& thing, ResType type) { return thing.type == static_cast<int>(type); }

const TypeCsvItem* PackIn(const ItemContent& thing) {
  const TypeCsvMonthCard* card = Is(thing, ResType::MonthCard) ? GameTables().GetMonthCard(thing.id) : nullptr;
  const int64_t id = card ? card->buy_item_id : Is(thing, ResType::Item) ? thing.id : 0;
  const TypeCsvItem* item = id != 0 ? GameTables().GetItem(id) : nullptr;
  return item && item->item_sub_type == GlobalConstant::ITEM_SUB_TYPE_CHEST ? item : nullptr;
}

// `open` are the packs around it, each in the one before.
void Unpack(const ItemContent& thing, std::vector<int64_t>& open, std::vector<ItemContent>& contents) {
  const TypeCsvItem* pack = PackIn(thing);
  if (!pack || Is(thing, ResType::MonthCard)) contents.push_back(thing);
  if (!pack) return;
  if (std::ranges::count(open, pack->ID) > 0) return UtilLog::LogError("pack {} lies in itself", pack->ID);
  open.push_back(pack->ID);
  for (const ItemContent& each : ContentsOf(*pack)) Unpack(each, open, contents);
  open.pop_back();
}

}  // namespace

std::vector<ItemContent> Unpacked(const ItemContent& bought) {
  std::vector<int64_t> open;
  std::vector<ItemContent> contents;
  Unpack(bought, open, contents);
  return contents;
}

namespace {

constexpr int64_t kNoLimit = std::numeric_limits<int64_t>::max();

// Only a stack that the player has already has a limit: a new one takes any number.
int64_t RoomIn(const Stacks::Stack& stack) { return stack ? stack->Max() - stack->Num() : kNoLimit; }

// How much more of it the player can have.
int64_t RoomFor(ResType type, int64_t id) {
  const Package& bag = CurrentUser().GetPackage();
  const auto below = [&](int cap) { return cap > 0 ? cap - Possessions::AmountOf(type, id) : kNoLimit; };
  switch (type) {
    case ResType::Item:
      return RoomIn(bag.GetObservableSingleItemByID(id));
    case ResType::Equip:
      return RoomIn(bag.GetObservableSingleEquipByID(id));
    case ResType::Stamina:
      return below(Constants::Number("STAMINA_CAP_INSIDE"));
    case ResType::VC_Red:
    case ResType::VC_Yellow:
    case ResType::VC_Blue:
    case ResType::VC_Green:
      return below(UserInfoHelper::ACTIVE_CURRENCY_MAX());
    default:
      return kNoLimit;
  }
}

int AmountOf(const ItemContent& thing) {
  return Is(thing, ResType::Item) || Is(thing, ResType::Equip) ? thing.num : thing.value;
}

}  // namespace

int TimesThatFit(const std::vector<ItemContent>& contents) {
  int64_t times = std::numeric_limits<int>::max();
  for (const ItemContent& each : contents) {
    int64_t amount = 0;  // It may come in several entries.
    for (const ItemContent& other : contents) {
      if (other.type == each.type && other.id == each.id) amount += AmountOf(other);
    }
    if (amount > 0) times = std::min(times, RoomFor(static_cast<ResType>(each.type), each.id) / amount);
  }
  return static_cast<int>(std::max<int64_t>(times, 0));
}

bool HasRoomForItem(int64_t id) { return RoomFor(ResType::Item, id) > 0; }

namespace {

// Goods and chests name a look by its value; a servant's picture by both id and value.
std::optional<bool> OwnsLook(const ItemContent& thing) {
  const ResType type = static_cast<ResType>(thing.type);
  switch (type) {
    case ResType::ServantStandPaint:
      return Possessions::Owns(type, thing.id, thing.value);
    case ResType::Avatar:
    case ResType::AvatarFrame:
    case ResType::CharacterGesture:
    case ResType::ServantDisplayGesture:
    case ResType::Title:
      return Possessions::Owns(type, thing.value, 0);
    default:
      return std::nullopt;
  }
}

}  // namespace

std::optional<bool> OwnsLookOf(const TypeCsvGoods& goods) {
  std::optional<bool> isOwned;
  if (goods.type == static_cast<int>(ResType::MonthCard)) return isOwned;
  for (const ItemContent& each : ContentsOf(goods)) {
    if (const std::optional<bool> look = OwnsLook(each)) isOwned = isOwned.value_or(false) || *look;
  }
  return isOwned;
}

int TimesThatFit(const TypeCsvGoods& goods) {
  const int times = TimesThatFit(ContentsOf(goods));
  const std::optional<bool> isOwned = OwnsLookOf(goods);
  return isOwned ? std::min(times, *isOwned ? 0 : 1) : times;
}

}  // namespace Tolvane
