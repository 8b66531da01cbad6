// The record behind every reward cell.
#pragma once

#include "model/bag/UIRawResData.h"

namespace Tolvane {

// Adds to a loot entry the weapon that comes with its servant, and the grade that the draw presentation plays.
class LotteryLootData : public Mirel::View::Panel::UILootItemData {
 public:
  enum class DisplayQuality { R, SR, SSR };

  LotteryLootData() = default;
  // A count of -1 shows no count.
  LotteryLootData(int64_t resID, int lootCount) : LotteryLootData(resID, ResType::Undefine, lootCount) {}
  LotteryLootData(ResType rType, int lootCount) : LotteryLootData(0, rType, lootCount) {}
  LotteryLootData(int64_t resID, ResType rType, int lootCount);
  LotteryLootData(int64_t resID, ResType resType, int64_t value, int num, bool isFirstGet);
  // Logs an error and stays empty if the weapon is not that servant's.
  LotteryLootData(int64_t svID, bool isSvFirstGet, int64_t weaponID, bool isWeaponFirstGet, bool haveKnifeStone);

  int64_t svID = 0;
  bool isSvFirstGet = false;
  int64_t weaponID = 0;
  bool isWeaponFirstGet = false;
  bool haveKnifeStone = false;  // the stones that come with a duplicate weapon are part of this reward
  DisplayQuality displayQuality = DisplayQuality::R;

  bool operator==(const LotteryLootData&) const = default;
  static void Describe(engine::TypeInfo<LotteryLootData>& type);

 private:
  void SetDisplayQuality();
};

}  // namespace Tolvane
