#include "features/bag/PackageManager.h"

#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "core/GMath.h"
#include "core/GlobalEnum.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/shop/RecycleShop.h"
#include "net/ProtocolManager.h"
#include "net/requests/BagRequests.h"
#include "net/requests/ShopRequests.h"
#include "net/requests/TimeRequests.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;
namespace NetIO = Mirel::Data::NetIO;

Package& Bag() { return CurrentUser().GetPackage(); }
NetIO::ProtocolManager& Server() { return NetIO::ProtocolManager::GetInstance(); }

bool IsShown(int64_t id) {
  if (GameTables().GetServantEquip(id)) return true;
  const TypeCsvItem* item = NeededRow(&ManagerCsv::GetItem, id);
  if (!item) return false;
  // The other consumables are used where they are needed.
  constexpr int kShownConsumables[] = {0, 1, 2, 3, 4, 7, 10, 12, 13, 14, 15, 16};
  return item->item_type != static_cast<int>(GlobalEnum::ResItemType::Consumable) ||
         std::ranges::count(kShownConsumables, item->item_sub_type) != 0;
}

// Logs the reason if an item cannot be used.
bool MayUse(int64_t id, int num) {
  if (!GameTables().GetItem(id)) {
    UtilLog::LogError(" No such Item {}", id);
    return false;
  }
  const std::string answer = UserInfoHelper::CanUseItem(id, num);
  if (answer == GlobalErrorCode::kAllowed) return true;
  UtilLog::LogError(" UseItem error {}", answer);
  return false;
}

// The server's answer to the second request brings the stamina that was gained.
void SendUse(const std::vector<int64_t>& ids, const std::vector<int>& nums) {
  const auto text = [](const auto& values) { return NetIO::NetMsgBase::ArgumentText(values); };
  Server().SendNormalMessageSeq(
      {std::make_shared<NetIO::UseItem>(text(ids), text(nums), ""), std::make_shared<NetIO::GetServerTime>()});
}

bool AreNumbers(const std::string& list) {
  return std::ranges::all_of(engine::Text::Split(list, "|"),
                             [](const std::string& part) { return engine::Text::ToInt64(part).has_value(); });
}

}  // namespace

void PackageManagerController::Wire(ViewModel& vm) {
  using Self = PackageManagerController;
  On(vm.ChangeItem, &Self::ChangeItem);
  On(vm.SellItem, &Self::SellItem);
  On(vm.UseItem, &Self::UseItem);
  On(vm.UseSpStamina, &Self::UseSpStamina);
  On(vm.GetRecycleShop, &Self::GetRecycleShop);
  On(vm.SellRecycleItems, &Self::SellRecycleItems);
  On(vm.SellAllRecycle, &Self::SellAllRecycle);
  On(vm.OpenChest, &Self::OpenChest);
}

// The list follows the bag

void PackageManagerController::Initialize(ViewModel& vm) {
  using Self = PackageManagerController;
  for (Stacks* stacks : {&Bag().ObservableItems(), &Bag().ObservableEquips()})
    engine::BindCollection<Stacks::Stack>(*stacks, vm, {this, &Self::AddItem}, {this, &Self::RemoveItem});
  KeepWithPlayer(vm);
}

void PackageManagerController::AddItem(const std::shared_ptr<Stack>& stack) {
  if (!IsShown(stack->ID())) return;
  const auto item = itemController_->CreatePackageItem();
  item->ID = stack->ID();
  item->Num = stack->Num();
  item->Detail = PackageItemDetail(stack->ID());
  item->AddBinding(stack->Subscribe({this, &PackageManagerController::UpdateItem}));
  PackageManager->AllBag.Add(item);
}

void PackageManagerController::RemoveItem(const std::shared_ptr<Stack>& stack) {
  auto& bag = PackageManager->AllBag;
  const auto item = std::ranges::find(bag, stack->ID(), [](const auto& each) { return each->ID.Get(); });
  if (item != bag.end()) bag.RemoveAt(static_cast<int>(item - bag.begin()));
}

void PackageManagerController::UpdateItem(PropertyChangeedObservable& record) {
  const Stack& stack = static_cast<Stack&>(record);
  const auto& bag = PackageManager->AllBag;
  const auto found = std::ranges::find(bag, stack.ID(), [](const auto& each) { return each->ID.Get(); });
  if (found == bag.end() || (*found)->Num == stack.Num()) return;
  const ViewModel::ItemPtr item = *found;
  item->Num = stack.Num();
  PackageManager->ItemToRefresh = nullptr;
  PackageManager->ItemToRefresh = item;
}

void PackageManagerController::ChangeItem(ViewModel&, std::string change) {
  const std::vector<std::string> parts = engine::Text::Split(change, ",");
  const auto id = engine::Text::ToInt64(parts[0]);
  const auto num = parts.size() == 2 ? engine::Text::ToInt(parts[1]) : std::nullopt;
  if (!id || !num) return UtilLog::LogError("ChangeItem Arg error {}", change);
  Bag().ChangeItemCount(*id, *num);
}

// Sales and uses

void PackageManagerController::SellItem(ViewModel&, SellArgument sale) {
  const std::string id = std::to_string(sale.id());
  const std::string num = std::to_string(sale.num());
  const bool isEquip = sale.ItemType() != 0;
  if (isEquip)
    Bag().ChangeEquipCount(sale.id(), -sale.num());
  else
    Bag().ChangeItemCount(sale.id(), -sale.num());
  CurrentPlayer().SetGold(GMath::Sum(CurrentPlayer().Gold(), sale.addgold()));
  Server().SendNormalMassage(isEquip ? std::make_shared<NetIO::SellItemOrEquip>("", "", id, num)
                                     : std::make_shared<NetIO::SellItemOrEquip>(id, num, "", ""));
}

void PackageManagerController::UseItem(ViewModel&, SellArgument use) {
  if (!MayUse(use.id(), use.num())) return;
  Bag().ChangeItemCount(use.id(), -use.num());
  SendUse({use.id()}, {use.num()});
}

void PackageManagerController::UseSpStamina(ViewModel&, UseItemArgus uses) {
  if (!std::ranges::all_of(uses.Arugs, [](const UseItemArgu& use) { return MayUse(use.ID, use.Num); })) return;
  std::vector<int64_t> ids;
  std::vector<int> nums;
  for (const UseItemArgu& use : uses.Arugs) {
    Bag().ChangeItemCount(use.ID, -use.Num);
    ids.push_back(use.ID);
    nums.push_back(use.Num);
  }
  SendUse(ids, nums);
}

// Each reply books the chest of its own request, whatever the player has opened since.
void PackageManagerController::OpenChest(ViewModel&, SellArgument chest) {
  if (!GameTables().GetItem(chest.id())) return UtilLog::LogError(" No such Chest {}", chest.id());
  const std::string answer =
      UserInfoHelper::CanOpenChestItem(chest.id(), chest.num(), chest.ItemType(), chest.TargetItem);
  if (answer != GlobalErrorCode::kAllowed) return UtilLog::LogError(" OpenChest error {}", answer);
  const auto request = std::make_shared<NetIO::UseItem>(std::to_string(chest.id()), std::to_string(chest.num()),
                                                        std::to_string(chest.TargetItem));
  request->OnSuccessfulDelegate += {this, [this, chest] { AfterOpenChest(chest); }};
  Server().SendNormalMassage(request);
}

// The award is made up before its contents are booked, while it can still tell what is new.
void PackageManagerController::AfterOpenChest(const SellArgument& chest) {
  Bag().ChangeItemCount(chest.id(), -chest.num());
  PackageManager->OpenChestArgument = chest;
  PackageManager->FinishOpenChest();
  UserInfoHelper::AddOpenChestLoot(chest.ItemType(), chest.id(), chest.num(), chest.TargetItem);
}

// The recycle shop

void PackageManagerController::GetRecycleShop(ViewModel&) {
  const auto request = std::make_shared<NetIO::GetCycleShopInfo>();
  request->OnSuccessfulDelegate += {this, [this] { PackageManager->FinishGetRecycleShop(); }};
  Server().SendNormalMassage(request);
}

// An empty list would sell all that the shop takes.
void PackageManagerController::SellRecycleItems(ViewModel&, std::string sale) {
  const std::vector<std::string> parts = engine::Text::Split(sale, ",");
  if (parts.size() < 2 || !AreNumbers(parts[0]) || !AreNumbers(parts[1]))
    return UtilLog::LogError("SellRecycleItems Arg error");
  const auto request = std::make_shared<NetIO::CycleItem>(parts[0], parts[1]);
  request->OnSuccessfulDelegate += {this, [this] { PackageManager->FinishSellRecycleItems(); }};
  request->OnFailedDelegate += {this, [this](const std::string&) { PackageManager->FinishSellRecycleItems(); }};
  Server().SendNormalMassage(request);
}

void PackageManagerController::SellAllRecycle(ViewModel&) {
  if (CurrentUser().GetRecycleShop().RecycleItems.empty()) return;
  const auto request = std::make_shared<NetIO::CycleItem>("", "");
  request->OnSuccessfulDelegate += {this, [this] { PackageManager->FinishSellAllRecycle(); }};
  Server().SendNormalMassage(request);
}

}  // namespace Tolvane
