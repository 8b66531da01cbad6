// The shop's argument records, and what its screens share.
#pragma once

#include <string>

#include "config/RowTypes.h"
#include "model/UIDataBase.h"

namespace engine {
class ScrollBar;
}

namespace Tolvane::Mirel::View::Panel {

// An entry of a shop.
struct ShopArug {
  ShopArug(int64_t setID, int64_t shopID, int64_t goodsID) : setID(setID), shopID(shopID), goodsID(goodsID) {}

  int64_t setID, shopID, goodsID;

  static void Describe(engine::TypeInfo<ShopArug>& type);
};

// Opens the shop on a big set, which is what one of its tabs shows:
//   screens.Goto(here, StateOf(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(true, ShopData::DiamondID)));
struct ShopData : UIDataBase {
  // The big sets
  static constexpr int64_t DiamondID = 47000001;
  static constexpr int64_t BagID = 47000002;
  static constexpr int64_t ResouceID = 47000003;
  static constexpr int64_t ItemID = 47000004;
  static constexpr int64_t Expedition2ID = 47000005;
  static constexpr int64_t Guild1ID = 47000006;
  static constexpr int64_t TaskID = 47000007;
  static constexpr int64_t LotteryID = 47000008;
  static constexpr int64_t VipID = 47000009;
  static constexpr int64_t ActivityID = 47000010;
  static constexpr int64_t Special1IDItem = 47000011;
  static constexpr int64_t Special2IDItem = 47000012;
  static constexpr int64_t ceshiID = 47000013;
  static constexpr int64_t RunAcitivtyID = 47000014;
  static constexpr int64_t FestivalID = 47000015;
  static constexpr int64_t CardID = 47000016;
  static constexpr int64_t DefaultID = 47000017;
  static constexpr int64_t ActionID = 47000018;
  static constexpr int64_t Star1ID = 47000019;
  static constexpr int64_t Star2ID = 47000020;
  static constexpr int64_t Activity3ID = 47000021;
  static constexpr int64_t Activity4ID = 47000022;
  static constexpr int64_t Expedition1ID = 47000023;
  static constexpr int64_t Guild2ID = 47000024;
  static constexpr int64_t Special1IDEquip = 47000025;
  static constexpr int64_t Special2IDEquip = 47000026;

  // The sprites on goods cells, by the goods' mark
  static constexpr const char* TagDailyImg = "Frame_Maze_Shop_Daily";      // 1
  static constexpr const char* TagVipImg = "Frame_caph_Shop_Daily";        // 2
  static constexpr const char* TagItemImg = "Frame_Resources_Shop_Daily";  // 3
  // The texts of goods that unlock something
  static constexpr const char* UnLockText = "OperateGift4";  // the player has it already
  static constexpr const char* LockText = "OperateGift5";

  static constexpr Color BuyUnLock{205 / 255.0f, 205 / 255.0f, 205 / 255.0f};  // a price that the player can pay
  static constexpr Color BuyLock{1, 0, 0};                                     // one that he cannot
  static constexpr Vec3 tabBtnPosition[] = {{-548, 0, 0}, {-380, 0, 0}, {-212, 0, 0}, {-44, 0, 0}};

  static constexpr int kWholePrice = 10'000;  // discounts are in ten-thousandths

  explicit ShopData(bool needRecord, int64_t targetShop = 0, std::shared_ptr<ShopArug> arug = nullptr)
      : TargetShopArgu(targetShop), needRecord(needRecord), arug(std::move(arug)) {}

  // The row that lists the tabs: the named one, else that of the big set
  std::string IDShopStructure() const;                   // empty when there is none
  const TypeCsvShopStructure* CsvShopStructure() const;  // null when there is none

  static std::string GetTitleName(int64_t _bigSetID);
  static void FindGoods(int64_t _bigSetID, int64_t _setID, int64_t _shopID, int64_t _goodsID);  // opens the shop there
  // How far to scroll a grid with `_gridMaxNum` cells in a line and `_limit` in all to the line of a cell, 0 to 1
  static float ScrollAmount(int _limit, int _index, int _gridMaxNum);
  static void SetScrollView(Ref<engine::ScrollBar> _bar, int _limit, int _index, int _gridMaxNum);
  static int SetDiscount(int _price, bool _isDiscount, int _Discount);  // rounded down
  // Where an icon meets the text beside it, when both together are centred.
  static float GetPositionXvalues(float _imgWidget, float _labelWidget) { return (_imgWidget - _labelWidget) / 2; }

  int64_t TargetShopArgu;             // the big set to open; 0 for the default one
  std::string TargetIDShopStructure;  // of its tabs; empty: found by the big set
  bool needRecord;                    // the screen that opens the shop stays on the back stack
  std::shared_ptr<ShopArug> arug;     // what to select there; may be null

  static void Describe(engine::TypeInfo<ShopData>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
