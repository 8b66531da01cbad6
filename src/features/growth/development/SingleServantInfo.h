// The flat summary of a servant and its weapons, from which all growth screens draw.
#pragma once

#include <vector>

#include "model/bag/UIRawResData.h"

namespace Tolvane {
class CurrentServantWeaponInfoViewModel;
class SingleServantViewModel;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

// Its id is the weapon's.
struct SingleWeaponInfo : UIDataBase {
  // Without the view model, the summary tells of a weapon that the player does not have.
  SingleWeaponInfo(int64_t id, int weaponIndex, CurrentServantWeaponInfoViewModel* weaponViewModel = nullptr);
  void Bind(int64_t id, int weaponIndex, CurrentServantWeaponInfoViewModel* weaponViewModel);

  int64_t servantID = 0;
  bool canAwake = false;
  bool canCompound = false;
  int64_t level = 0;  // all weapons of a servant share level and experience
  int64_t exp = 0;
  int64_t expLimit = 0;  // ends the level; 0 for a locked weapon
  bool isUnlock = false;
  bool isAwake = false;
  int weaponIndex = 0;  // among the servant's weapons, from 1
  int awakeNeedRank = 0;
  int64_t awakeNeedGold = 0;
  NeedLootInfo composeItem1, composeItem2, composeItem3;
  NeedLootInfo awakeItem1, awakeItem2, awakeItem3;
  int currentSkinIndex = 1;
  int skinUnlockStates = 0;  // bit n - 1: the player has its skin n
  float patk = 0;            // physical and magical attack
  float matk = 0;

 private:
  void ReadState(CurrentServantWeaponInfoViewModel& weapons);
  void ReadTables();
};

// Its id is the servant's.
struct SingleServantInfo : UIDataBase {
  using WeaponPtr = std::shared_ptr<SingleWeaponInfo>;

  void Bind(SingleServantViewModel& servantViewModel, CurrentServantWeaponInfoViewModel& weaponViewModel);
  void Bind(int64_t servantID);                 // from the tables alone; leaves level, stars and so on as they are
  WeaponPtr GetWeapon(int64_t weaponID) const;  // null if the servant has no such weapon

  int64_t selectWeaponID = 0;  // on the pages of attributes and of the archive
  int64_t exp = 0;
  int64_t expLimt = 0;  // ends the level
  int level = 0;
  int64_t defaultWeapon = 0;           // its first
  std::vector<WeaponPtr> weaponInfos;  // in table order; each Bind makes new ones
  int star = 0;
  int rank = 0;
  bool canRankUp = false;
  bool canStarUp = false;
  int64_t currentWeaponID = 0;  // on the weapon screens
  int64_t favLv = 0;
  int64_t favExp = 0;
  int imageSerial = 1;

 private:
  void ReadWeapons(CurrentServantWeaponInfoViewModel* weaponViewModel);
};

}  // namespace Tolvane::Mirel::View::Panel
