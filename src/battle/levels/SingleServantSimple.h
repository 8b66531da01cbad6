// A servant before and after a battle.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

struct MercenaryServant;

struct SingleServantSimple {
  SingleServantSimple();                                     // nobody, which is logged
  explicit SingleServantSimple(int64_t uniqueID);            // one of the player's
  explicit SingleServantSimple(const MercenaryServant& sv);  // a hired one
  void Update(int64_t exp, int levelLimit);                  // what the battle's experience makes of it

  int64_t ID = 0, ServantID = 0;
  int ServantLevelBefore = 0, ServantLevelCurrent = 0;
  int64_t ServantExpBefore = 0, ServantExpCurrent = 0;
  std::string ServantWideIcon, ServantName;
  int ServantRank = 0, ServantStar = 0;
  bool IsMercenary = false;
  int64_t Rid = 0;  // the role that lends it; 0: the player's own

 private:
  void TakeRows(int rank, int star);
};

}  // namespace Tolvane::Mirel::Data::Entity
