#include "model/shop/RecycleShop.h"

#include "core/GMath.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/core/Log.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "proto/role_resource.pb.h"

namespace Tolvane::Mirel::Data::Entity {

void RecycleShop::UpdateRecycleShop(const resourcemod::RecycleInstance& RecycleInstance) {
  RecycleItems.clear();
  for (const resourcemod::RecycleItem& item : RecycleInstance.recycleitem())
    RecycleItems.push_back({item.id(), item.price(), std::max(item.num(), 0)});
  TotalPrice = RecycleInstance.totalprice();
}

RecycleItem* RecycleShop::GetItem(int64_t id) {
  const auto found = std::ranges::find(RecycleItems, id, &RecycleItem::ItemID);
  return found == RecycleItems.end() ? nullptr : &*found;
}

// Sales

namespace {

void Credit(int64_t price) {
  ObservablePlayer& player = UserInfo::GetInstance().GetPlayer();
  player.SetRecycleCurrency(GMath::Sum(player.RecycleCurrency(), price));
}

}  // namespace

void RecycleShop::SellAll() {
  Package& bag = UserInfo::GetInstance().GetPackage();
  for (const RecycleItem& item : std::exchange(RecycleItems, {})) bag.ChangeItemCount(item.ItemID, -item.Num);
  Credit(std::exchange(TotalPrice, 0));
}

void RecycleShop::SellItem(const std::string& itemsarg, const std::string& itemnumsarg) {
  const auto ids = engine::Text::Split(itemsarg, "|"), counts = engine::Text::Split(itemnumsarg, "|");
  for (size_t i = 0; i < ids.size(); ++i) {
    const auto id = engine::Text::ToInt64(ids[i]);
    if (!id) return UtilLog::LogError("RecycleItem :\"{}\" is no item", ids[i]);
    RecycleItem* item = GetItem(*id);
    if (!item) {
      UtilLog::LogError("Recycle Shop not contain {}", *id);
      continue;
    }
    const std::string text = i < counts.size() ? counts[i] : "";
    engine::Log::Error("itemnums[i]:{}", text);
    const auto count = engine::Text::ToInt(text);
    if (!count || *count < 0) return UtilLog::LogError("RecycleItem :no count for {}", *id);
    engine::Log::Error("sellNum:{}", *count);

    const int64_t price = int64_t{*count} * item->Price;
    item->Num -= *count;
    if (item->Num < 1) RecycleItems.erase(RecycleItems.begin() + (item - RecycleItems.data()));
    UserInfo::GetInstance().GetPackage().ChangeItemCount(*id, -*count);
    Credit(price);
    TotalPrice = std::max<int64_t>(TotalPrice - price, 0);
  }
}

void RecycleShop::Describe(engine::TypeInfo<RecycleShop>& type) {
  METHODS(SellAll, SellItem);
  FIELDS(TotalPrice);
}

}  // namespace Tolvane::Mirel::Data::Entity
