#include "ui/framework/screens/ShopData.h"

#include "config/NeededRow.h"
#include "config/RowsForScripts.h"
#include "config/TypeCsvShopBigSet.h"
#include "config/TypeCsvShopStructure.h"
#include "core/UtilLog.h"
#include "engine/ui/ProgressBar.h"
#include "model/GameState.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane::Mirel::View::Panel {

std::string ShopData::IDShopStructure() const {
  if (!TargetIDShopStructure.empty()) return TargetIDShopStructure;
  const TypeCsvShopStructure* row = CsvShopStructure();
  return row ? row->ID : "";
}

const TypeCsvShopStructure* ShopData::CsvShopStructure() const {
  return TargetIDShopStructure.empty() ? GameTables().GetShopStructureIDByShopBigSetID(TargetShopArgu)
                                       : GameTables().GetShopStructure(TargetIDShopStructure);
}

std::string ShopData::GetTitleName(int64_t _bigSetID) {
  const TypeCsvShopBigSet* row = NeededRow(&ManagerCsv::GetShopBigSet, _bigSetID);
  return row ? GameTables().GetName(row->title) : "";
}

void ShopData::FindGoods(int64_t _bigSetID, int64_t _setID, int64_t _shopID, int64_t _goodsID) {
  auto& screens = UIFrame::UISceneManager::getInstance();
  auto goods = std::make_shared<ShopArug>(_setID, _shopID, _goodsID);
  screens.Goto(screens.GetCurrentUISceneState(),
               StateOf(UIFrame::UISceneID::SHOP_SCENE, std::make_shared<ShopData>(false, _bigSetID, std::move(goods))));
}

float ShopData::ScrollAmount(int _limit, int _index, int _gridMaxNum) {
  const int lines = _gridMaxNum > 0 ? _limit / _gridMaxNum : 0;
  if (lines == 0) return 0;  // all of it is in view
  const int line = (_index + 1) / _gridMaxNum;
  return std::min(static_cast<float>(line) / static_cast<float>(lines), 1.0f);
}

void ShopData::SetScrollView(Ref<engine::ScrollBar> _bar, int _limit, int _index, int _gridMaxNum) {
  _bar->SetValue(ScrollAmount(_limit, _index, _gridMaxNum));
}

int ShopData::SetDiscount(int _price, bool _isDiscount, int _Discount) {
  if (!_isDiscount) return _price;
  const int64_t share = int64_t{kWholePrice} - _Discount;
  if (share <= 0) UtilLog::LogError("error");
  return static_cast<int>(share * _price / kWholePrice);
}

void ShopArug::Describe(engine::TypeInfo<ShopArug>& type) {
  type.Constructor<int64_t, int64_t, int64_t>();
  FIELDS(setID, shopID, goodsID);
}

void ShopData::Describe(engine::TypeInfo<ShopData>& type) {
  using Self = ShopData;
  type.Constructor<bool, int64_t, std::shared_ptr<ShopArug>>();
  FIELDS(TargetShopArgu, TargetIDShopStructure, needRecord, arug);
  type.Property("IDShopStructure", &Self::IDShopStructure, nullptr);
  type.Property("CsvShopStructure", +[](const Self& self) { return ForScripts(self.CsvShopStructure()); }, nullptr);
  STATICS(GetTitleName, FindGoods, SetScrollView, SetDiscount, GetPositionXvalues);
  CONSTANTS(DiamondID, BagID, ResouceID, ItemID, Expedition2ID, Guild1ID, TaskID, LotteryID, VipID, ActivityID,
            Special1IDItem, Special2IDItem, ceshiID, RunAcitivtyID, FestivalID, CardID, DefaultID, ActionID, Star1ID,
            Star2ID, Activity3ID, Activity4ID, Expedition1ID, Guild2ID, Special1IDEquip, Special2IDEquip, TagDailyImg,
            TagVipImg, TagItemImg, UnLockText, LockText);
}

}  // namespace Tolvane::Mirel::View::Panel
