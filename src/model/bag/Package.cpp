#include "model/bag/Package.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvServantEquip.h"
#include "core/GMath.h"
#include "core/GlobalVariable.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "proto/mosaic.pb.h"

namespace Tolvane::Mirel::Data::Entity {

Package::Package() {
  constexpr int64_t kKind = 710113001;
  struct Sample {
    int level, exp;
    bool locked;
    int breaks, promote;
  };
  constexpr Sample kFirst[] = {{1, 2, true, 1, 0}, {2, 4, true, 0, 10}, {3, 5, false, 1, 0}, {6, 7, true, 0, 1}};
  constexpr Sample kOther = {1, 2, false, 1, 0};
  for (int id = 1; id <= 25; ++id) {
    const size_t place = (id - 1) % 10;
    const auto& [level, exp, locked, breaks, promote] = place < std::size(kFirst) ? kFirst[place] : kOther;
    runes_.Add(std::make_shared<ObservableSingleRune>(id, kKind, level, exp, locked, breaks, promote));
  }
}

// What is in it

const Stacks::Stack& Stacks::Find(int64_t id) const {
  static const Stack kNone;
  auto found = of_.find(id);
  return found == of_.end() ? kNone : found->second;
}

int Stacks::NumOf(int64_t id) const {
  const Stack& stack = Find(id);
  return stack ? stack->Num() : 0;
}

void Stacks::OnChange(const engine::CollectionChange<Stack>& change) {
  for (const Stack& stack : change.removed) of_.erase(stack->ID());
  if (!change.removed.empty() && of_.size() + change.added.size() < size_t(std::ranges::distance(*this))) {
    for (const Stack& stack : *this) of_.emplace(stack->ID(), stack);  // a removed stack may leave another of its id
  }
  for (const Stack& stack : change.added) of_.emplace(stack->ID(), stack);
}

Package::RunePtr Package::GetObservableSingleRuneByID(int64_t ID) const {
  auto found = runeOf_.find(ID);
  return found == runeOf_.end() ? nullptr : found->second;
}

int Package::GetItemOrEquipNum(int64_t ID) const {
  return (ManagerCsv::GetInstance().GetItem(ID) ? items_ : equips_).NumOf(ID);
}

std::vector<Package::ItemPtr> Package::GetItemsBySubType(int subType) const {
  std::vector<ItemPtr> items;
  std::ranges::copy_if(items_, std::back_inserter(items), [&](const ItemPtr& item) {
    const TypeCsvItem* row = ManagerCsv::GetInstance().GetItem(item->ID());
    return row && row->item_sub_type == subType;
  });
  return items;
}

namespace {

constexpr int kMaxOfUnknown = 999;

}  // namespace

int Package::MaxOfItem(int64_t ID) {
  if (const TypeCsvItem* row = ManagerCsv::GetInstance().GetItem(ID)) return row->max_stack;
  UtilLog::LogError("物品id配置错误,packID:{}", ID);
  return kMaxOfUnknown;
}

int Package::MaxOfEquip(int64_t ID) {
  if (const TypeCsvServantEquip* row = ManagerCsv::GetInstance().GetServantEquip(ID)) return row->max_stack;
  UtilLog::LogError("装备id配置错误, svEquipID:{}", ID);
  return kMaxOfUnknown;
}

// Changes

void Package::AddItem(int64_t ID, int num) {
  items_.Add(std::make_shared<ObservableSingleItem>(ID, num, MaxOfItem(ID)));
}

void Package::AddEquip(int64_t ID, int num) {
  equips_.Add(std::make_shared<ObservableSingleItem>(ID, num, MaxOfEquip(ID)));
}

namespace {

void ChangeCount(Package& bag, Stacks& stacks, void (Package::*add)(int64_t, int), int64_t id, int num) {
  const Stacks::Stack stack = stacks.Find(id);
  const int64_t count = int64_t{stack ? stack->Num() : 0} + num;
  if (!stack && count < 1) return;

  if (!stack)
    (bag.*add)(id, num);
  else if (count < 1)
    stacks.Remove(stack);
  else  // A new stack may hold more than its maximum, and keeps that.
    stack->SetNum(static_cast<int>(std::min<int64_t>(count, std::max(stack->Num(), stack->Max()))));
  if (GlobalVariable::Instance().showAnalysisRoleInfoChangeLog)
    UtilLog::Log("ChangeItem ID:{} num : {} current: {}", id, num, stacks.NumOf(id));
}

}  // namespace

void Package::ChangeItemCount(int64_t ID, int num) {
  if (ID != 0) ChangeCount(*this, items_, &Package::AddItem, ID, num);
}
void Package::ChangeEquipCount(int64_t ID, int num) { ChangeCount(*this, equips_, &Package::AddEquip, ID, num); }

void Package::SellAllItemByType(int type) {
  int64_t price = 0;
  std::vector<int64_t> ids;
  std::vector<int> counts;
  for (const ItemPtr& item : GetItemsBySubType(type)) {
    price = GMath::Sum(price, int64_t{item->Num()} * ManagerCsv::GetInstance().GetItem(item->ID())->sell_price);
    ids.push_back(item->ID());
    counts.push_back(item->Num());
    items_.Remove(item);
  }
  if (ids.empty()) return;

  ObservablePlayer& player = UserInfo::GetInstance().GetPlayer();
  player.SetGold(GMath::Sum(player.Gold(), price));
  TellSold(ids, counts);
}

// From replies

namespace {

void Update(Stacks& stacks, int64_t id, int num, int max) {
  if (const Stacks::Stack stack = stacks.Find(id)) return stack->SetNum(num);
  stacks.Add(std::make_shared<ObservableSingleItem>(id, num, max));
}

}  // namespace

void Package::UpdateItem(int64_t ID, int num, int max) { Update(items_, ID, num, max); }
void Package::UpdateEquip(int64_t ID, int num, int max) { Update(equips_, ID, num, max); }

void Package::UpdateRuneByProto(const mosaicmod::MosaicRoleInfo& mosaicRoleInfo) {
  for (const mosaicmod::MosaicRune& rune : mosaicRoleInfo.runepage().runes()) UpdateRune(rune);
  for (const mosaicmod::ServantSlots& slots : mosaicRoleInfo.svruneinfos()) {
    for (const auto& ids : {slots.commonruneid(), slots.specialruneid()}) {
      for (int64_t id : ids) {
        const RunePtr rune = id > 0 ? GetObservableSingleRuneByID(id) : nullptr;
        if (rune) rune->SetSvID(slots.servantid());
      }
    }
  }
}

void Package::UpdateRuneByMosaicRunesInfo(const mosaicmod::MosaicRunesInfo& MosaicChanged) {
  for (const mosaicmod::MosaicRune& rune : MosaicChanged.runes()) UpdateRune(rune);
}

void Package::UpdateRune(const mosaicmod::MosaicRune& rune) {
  if (const RunePtr held = GetObservableSingleRuneByID(rune.runeid())) return held->UpdateObservableSingleRune(rune);
  const auto added = std::make_shared<ObservableSingleRune>(rune);
  runeOf_.emplace(added->ID(), added);
  runes_.Add(added);
}

void Package::UseRune(int ID, int) {
  auto rune = std::ranges::find(runes_, ID, &ObservableSingleRune::ID);
  if (ID == 0 || rune == runes_.end()) return;
  runeOf_.erase(ID);
  runes_.RemoveAt(static_cast<int>(rune - runes_.begin()));
}

void Package::Describe(engine::TypeInfo<Package>& type) {
  using Items = engine::Collection<ItemPtr>;
  type.Property("ObservableItems", +[](Package& bag) -> Items& { return bag.ObservableItems(); }, nullptr);
  type.Property("ObservableEquips", +[](Package& bag) -> Items& { return bag.ObservableEquips(); }, nullptr);
  type.Property("ObservableRunes", &Package::ObservableRunes, nullptr);
  METHODS(GetObservableSingleItemByID, GetObservableSingleEquipByID, GetObservableSingleRuneByID, GetItemNum,
          GetItemOrEquipNum, GetAllCount, GetItemsBySubType, ChangeItemCount, ChangeEquipCount, AddItem, AddEquip,
          UpdateItem, UpdateEquip, SellAllItemByType, UseRune);
}

}  // namespace Tolvane::Mirel::Data::Entity
