#include "features/shop/goods/GoodsPage.h"

#include "config/NeededRow.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvHead.h"
#include "config/TypeCsvHeadBox.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvKanban.h"
#include "config/TypeCsvMonthCard.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantEquipClient.h"
#include "config/TypeCsvServantImage.h"
#include "config/TypeCsvSourceTips.h"
#include "config/TypeCsvTitle.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/bag/ItemInfoView.h"
#include "features/shop/goods/UIShopItemData.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "rules/ItemContents.h"
#include "rules/Possessions.h"
#include "rules/ShopInfoHelper.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using Data::Entity::UserInfoHelper;
using ResType = GlobalEnum::ResType;

constexpr int kEquipAttributes = 5;
constexpr int64_t kChestName = 10320;

const std::string& Name(int64_t id) { return GameTables().GetName(id); }

const TypeCsvSourceTips* KindOf(ResType type) {
  return NeededRow(&ManagerCsv::GetSourceTips, static_cast<int64_t>(type));
}

// The goods' own description goes first.
std::string Description(const UIShopItemData& goods, int64_t otherwise) {
  const int64_t own = goods.rawGoodData->good_desc;
  return Name(own != 0 ? own : otherwise);
}

// The activity that a keepsake comes from; 0 for none.
int64_t ActivityOf(const UIShopItemData& goods) {
  const auto activityIn = [](const auto* row) -> int64_t { return row ? row->activity_game : 0; };
  ManagerCsv& tables = GameTables();
  switch (goods.rawType) {
    case ResType::Avatar:
      return activityIn(tables.GetHead(goods.rawValue));
    case ResType::AvatarFrame:
      return activityIn(tables.GetHeadBox(goods.rawValue));
    case ResType::ServantDisplayGesture:
      return activityIn(tables.GetKanban(goods.rawValue));
    case ResType::ServantStandPaint:
      return activityIn(UITool::GetServantImageTableData(goods.rawID, static_cast<int>(goods.rawValue)));
    case ResType::Title:
      return activityIn(tables.GetTitle(goods.rawValue));
    default:
      return 0;
  }
}

}  // namespace

GoodsPage::GoodsPage(const UIShopItemData& goods) {
  facts.push_back({StaticText("Kind"), GetResouceTips(goods.rawType, goods.rawID)});
  switch (goods.rawType) {
    case ResType::Equip:
      DescribeEquip(goods);
      break;
    case ResType::Item:
      DescribeItem(goods);
      break;
    case ResType::Gold:
    case ResType::VipExp:
    case ResType::VipPoint:
    case ResType::ActivityStamina:
    case ResType::RealDiamond:
    case ResType::Diamond:
      DescribeResource(goods);
      break;
    case ResType::Avatar:
    case ResType::AvatarFrame:
    case ResType::CharacterGesture:
    case ResType::ServantDisplayGesture:
    case ResType::ServantStandPaint:
    case ResType::Title:
      DescribeKeepsake(goods);
      break;
    case ResType::MonthCard:
      DescribeMonthCard(goods);
      break;
    case ResType::BranchlineStoryCurrency:
    case ResType::RecycleCurrency:
      UtilLog::LogError("待增加处理");
      break;
    default:
      break;
  }
  AddStock(goods);
}

// Kinds

void GoodsPage::DescribeEquip(const UIShopItemData& goods) {
  const TypeCsvServantEquip* row = NeededRow(&ManagerCsv::GetServantEquip, goods.rawID);
  if (!row) return;
  const auto* client = NeededRow(&ManagerCsv::GetServantEquipClient, row->client_id);
  AddText(Description(goods, client ? client->description : 0));
  for (int i = 1; i <= kEquipAttributes; ++i) {
    const int attribute = row->attribute_type(i);
    if (attribute == 0) continue;
    lines.push_back({.text = UITool::GetAttributeIext(attribute),
                     .value = Grouped(row->attribute_value(i)),
                     .icon = UITool::GetAttributeIcon(attribute, "Attribute_Icon_", "_01")});
  }
  AddHeld(Possessions::AmountOf(ResType::Equip, goods.rawID));
  AddWorth(row->sell_price);
}

void GoodsPage::DescribeItem(const UIShopItemData& goods) {
  const TypeCsvItem* row = NeededRow(&ManagerCsv::GetItem, goods.rawID);
  if (!row) return;
  if (row->item_sub_type == GlobalConstant::ITEM_SUB_TYPE_CHEST) {
    lines.push_back({.text = StaticText("Inside"), .isHeading = true});
    return AddContents(goods.rawID);
  }
  const auto* client = NeededRow(&ManagerCsv::GetItemClient, row->item_client_id);
  const std::string text = Description(goods, client ? client->item_desc : 0);
  const std::string use = client ? Name(client->item_func_desc) : "";
  AddText(text);
  if (use != text) AddText(use);
  AddHeld(Possessions::AmountOf(ResType::Item, goods.rawID));
  AddWorth(row->sell_price);
}

void GoodsPage::DescribeResource(const UIShopItemData& goods) {
  const TypeCsvSourceTips* kind = KindOf(goods.rawType);
  const bool isPack = std::ranges::count(UserInfoHelper::GetGOODS_RMB_DIAMOND(), goods.goodID()) > 0;
  if (!isPack) AddText(Description(goods, kind ? kind->resource_desc : 0));
  AddHeld(goods.rawType == ResType::VipExp ? UserInfoHelper::GetTotalVipExp()
                                           : Possessions::AmountOf(goods.rawType, goods.rawID));
}

void GoodsPage::DescribeKeepsake(const UIShopItemData& goods) {
  const bool isOwned = goods.IsOwned();
  facts.push_back({StaticText("You have"), StaticText(isOwned ? ShopData::UnLockText : ShopData::LockText),
                   isOwned ? Kit::kMint : Kit::kCream});
  const int64_t activity = ActivityOf(goods);
  if (activity != 0 && !GameTables().GetActivityGames(activity))
    UtilLog::LogError("GetActivityGames is null : {}", activity);
  const TypeCsvSourceTips* kind = KindOf(goods.rawType);
  AddText(Description(goods, kind ? kind->resource_desc : 0));
  AddText(UITool::GetActivityDesc(activity));
}

// What it brings at once, and then every day.
void GoodsPage::DescribeMonthCard(const UIShopItemData& goods) {
  const TypeCsvMonthCard* card = NeededRow(&ManagerCsv::GetMonthCard, goods.rawID);
  if (!card) return;
  facts.push_back({StaticText("Lasts"), StaticText("{0} days", card->days)});
  const int left = CurrentPlayer().GetMonthCardDayById(static_cast<int>(goods.rawID));
  facts.push_back({StaticText("You have"), StaticText("{0} days", left)});
  if (card->buy_item_id != 0) {
    lines.push_back({.text = StaticText("MonthCard_Immediately"), .isHeading = true});
    AddContents(card->buy_item_id);
  }
  lines.push_back({.text = StaticText("MonthCard_Mail"), .isHeading = true});
  AddContents(card->item_id);
}

// Parts

void GoodsPage::AddText(const std::string& text) {
  if (!text.empty()) lines.push_back({.text = text});
}

void GoodsPage::AddContents(int64_t chest) {
  for (LotteryLootData& loot : GetBagItemDatas(chest)) {
    const int64_t number = CheckTypeForNum(loot.rawType, loot.rawNum);
    lines.push_back(
        {.text = loot.rawName, .value = CountText(number), .loot = std::make_shared<LotteryLootData>(std::move(loot))});
  }
}

void GoodsPage::AddHeld(int64_t number) { facts.push_back({StaticText("You have"), Grouped(number)}); }

void GoodsPage::AddStock(const UIShopItemData& goods) {
  if (goods.goodCount() < 0) return;
  const int full = Data::Entity::ShopInfoHelper::GetGoodNumInShop(goods.shopID, goods.goodID());
  const std::string left = std::to_string(goods.goodCount());
  facts.push_back({StaticText("In stock"), full < 0 ? left : fmt::format("{}/{}", left, full)});
}

void GoodsPage::AddWorth(int price) {
  facts.push_back(
      {StaticText("Sells for"), price > 0 ? Grouped(price) : StaticText(GlobalErrorCode::PACKAGE_CAN_NOT_SELL_LABEL)});
}

std::vector<LotteryLootData> GoodsPage::GetBagItemDatas(int64_t itemId) {
  std::vector<LotteryLootData> loots;
  const TypeCsvItem* chest = NeededRow(&ManagerCsv::GetItem, itemId);
  if (!chest) return loots;
  for (const ItemContent& content : ContentsOf(*chest))
    loots.emplace_back(content.id, static_cast<ResType>(content.type), content.value, content.num, false);
  return loots;
}

int64_t GoodsPage::CheckTypeForNum(ResType type, int64_t num) {
  const bool isSingle = type != ResType::Fashion && type != ResType::ServantWeaponFashion && UITool::IsSoleItem(type);
  return isSingle ? 1 : std::max<int64_t>(num, 1);  // a chest may leave the number out
}

std::string GoodsPage::GetResouceTips(ResType type, int64_t id) {
  if (type == ResType::Item) {
    const TypeCsvItem* item = GameTables().GetItem(id);
    const bool isLaterChest =
        item && item->item_sub_type == static_cast<int>(GlobalEnum::ResConsumableItemType::Chest2);
    return isLaterChest ? Name(kChestName) : ItemInfoView::GetResouceTips(id);
  }
  const TypeCsvSourceTips* kind = KindOf(type);
  return kind ? Name(kind->kind) : "";
}

}  // namespace Tolvane::Mirel::View::Panel
