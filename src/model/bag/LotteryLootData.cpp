#include "model/bag/LotteryLootData.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/bag/Rarity.h"

namespace Tolvane {

LotteryLootData::LotteryLootData(int64_t resID, ResType rType, int lootCount)
    : UILootItemData(resID, rType, lootCount) {
  SetDisplayQuality();
}

LotteryLootData::LotteryLootData(int64_t resID, ResType resType, int64_t value, int num, bool isFirstGet)
    : UILootItemData(resID, resType, value, num) {
  this->isFirstGet = isFirstGet;
  SetDisplayQuality();
}

LotteryLootData::LotteryLootData(int64_t svID, bool isSvFirstGet, int64_t weaponID, bool isWeaponFirstGet,
                                 bool haveKnifeStone)
    : haveKnifeStone(haveKnifeStone) {
  const TypeCsvServantWeapon* weapon = GameTables().GetServantWeapon(weaponID);
  if (!weapon || weapon->servant_id != svID) {
    UtilLog::LogError("参数错误！");
    return;
  }
  this->svID = svID;
  this->isSvFirstGet = isSvFirstGet;
  this->weaponID = weaponID;
  this->isWeaponFirstGet = isWeaponFirstGet;
  isFirstGet = isWeaponFirstGet;
  Init(weaponID, ResType::WeaponAndServant);
  SetDisplayQuality();
}

void LotteryLootData::SetDisplayQuality() {
  const TypeCsvServantWeapon* weapon =
      rawType == ResType::WeaponAndServant ? GameTables().GetServantWeapon(weaponID) : nullptr;
  const int rare = weapon ? weapon->weapon_rare : 0;
  if (rare == Rarity::kRareSSR || Rarity::IsSoleItem(rawType))
    displayQuality = DisplayQuality::SSR;
  else
    displayQuality = rare == Rarity::kRareSR ? DisplayQuality::SR : DisplayQuality::R;
}

void LotteryLootData::Describe(engine::TypeInfo<LotteryLootData>& type) {
  type.Constructor<int64_t, int>()
      .Constructor<int64_t, ResType, int>()
      .Constructor<int64_t, ResType, int64_t, int, bool>();
  FIELDS(svID, isSvFirstGet, weaponID, isWeaponFirstGet, haveKnifeStone, displayQuality);
}

}  // namespace Tolvane
