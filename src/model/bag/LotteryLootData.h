// What a cell of reward and loot lists shows.
// Incomplete: only the fields that rules fill.
#pragma once

#include "model/bag/UIRawResData.h"

namespace Tolvane {

class LotteryLootData : public Mirel::View::Panel::UIRawResData {
 public:
  using ResType = GlobalEnum::ResType;

  LotteryLootData(int64_t resID, int lootCount)
      : UIRawResData{.OriginID = resID, .OriginNum = lootCount} {}  // -1: no count is shown
  LotteryLootData(ResType rType, int lootCount)
      : UIRawResData{.OriginType = rType, .OriginNum = lootCount} {}  // a currency
  LotteryLootData(int64_t resID, ResType resType, int64_t value, int num, bool isFirstGet)
      : UIRawResData{resID, resType, value, num}, isFirstGet(isFirstGet) {}
  // A servant that comes with its weapon
  LotteryLootData(int64_t svID, bool isSvFirstGet, int64_t weaponID, bool isWeaponFirstGet, bool haveKnifeStone)
      : UIRawResData{.OriginType = ResType::WeaponAndServant},
        svID(svID),
        weaponID(weaponID),
        isSvFirstGet(isSvFirstGet),
        isWeaponFirstGet(isWeaponFirstGet),
        haveKnifeStone(haveKnifeStone) {}

  bool isFirstGet = false;
  int64_t svID = 0, weaponID = 0;
  bool isSvFirstGet = false, isWeaponFirstGet = false;
  bool haveKnifeStone = false;  // the stones that come with a duplicate weapon are part of this

  bool operator==(const LotteryLootData&) const = default;
};

}  // namespace Tolvane
