// What the details of one goods entry say, whatever kind of thing is sold.
#pragma once

#include "model/bag/LotteryLootData.h"
#include "ui/framework/KitColors.h"

namespace Tolvane::Mirel::View::Panel {

class UIShopItemData;

struct GoodsPage {
  explicit GoodsPage(const UIShopItemData& goods);

  struct Fact {
    std::string name, value;
    Color tint = Kit::kCream;
  };
  std::vector<Fact> facts;

  // From top to bottom: texts, headings without a value, attributes with their icon, and contents with their cell.
  struct Line {
    std::string text, value, icon;
    std::shared_ptr<LotteryLootData> loot;
    bool isHeading = false;
  };
  std::vector<Line> lines;

  // For chests
  static std::vector<LotteryLootData> GetBagItemDatas(int64_t itemId);
  static int64_t CheckTypeForNum(GlobalEnum::ResType type, int64_t num);  // 1 for what can be owned only once

  static std::string GetResouceTips(GlobalEnum::ResType type, int64_t id);  // the name of its kind

 private:
  void AddText(const std::string& text);
  void AddContents(int64_t chest);
  void DescribeEquip(const UIShopItemData& goods);
  void DescribeItem(const UIShopItemData& goods);
  void DescribeResource(const UIShopItemData& goods);
  void DescribeKeepsake(const UIShopItemData& goods);
  void DescribeMonthCard(const UIShopItemData& goods);
  void AddHeld(int64_t number);
  void AddStock(const UIShopItemData& goods);
  void AddWorth(int price);
};

}  // namespace Tolvane::Mirel::View::Panel
