// What a servant would gain from experience items that the player has not spent yet.
#pragma once

#include "model/bag/UseItemArgus.h"

namespace Tolvane::Mirel::Data::Entity {

struct SvExpItemInfo {  // items that the bag offers
  int64_t ID = 0;
  int Num = 0;
  int Exp = 0;  // of each

  static void Describe(engine::TypeInfo<SvExpItemInfo>& type);
};

struct ExpDevelopInfo {
  ExpDevelopInfo() = default;
  explicit ExpDevelopInfo(int64_t servantCardID);
  ExpDevelopInfo Clone() const;  // for a trial: a plain copy shares the items that are offered

  std::string CanAddExp() const;  // kAllowed: yes; else the key of a text that says why not

  int64_t servantCardID = 0;
  int Level = 0;  // as it is
  int64_t Exp = 0;
  int LevelFake = 0;  // as it would be
  int64_t ExpFake = 0;
  int64_t ExpLimitFake = 0;  // ends that level
  int LevelLimit = 0;        // the player's level
  std::vector<std::shared_ptr<SvExpItemInfo>> itemList;
  UseItemArgus useItemArgus;

  static void Describe(engine::TypeInfo<ExpDevelopInfo>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
