// What screens hand to the commands that lend and hire servants of the guild.
#pragma once

#include "features/chapters/progress/LevelRecords.h"
#include "model/guild/MercenaryServant.h"

namespace Tolvane {

// A servant of a team.
class HireArgu : public NotifyingRecord {
 public:
  HireArgu(int64_t rid, int64_t sid, int64_t time) : SvID_(sid), RoleID_(rid), AddTime_(time) {}

  NOTIFYING(int64_t, SvID);
  NOTIFYING(int64_t, RoleID);   // of his owner; 0: the player's own
  NOTIFYING(int64_t, AddTime);  // since when he is for hire; 0 for an own one
};

class SelectSvGroup : public NotifyingRecord {
 public:
  SelectSvGroup(int mode, std::vector<HireArgu> sv) : Mode_(mode), Sv(std::move(sv)) {}

  NOTIFYING(int, Mode);  // as ObservablePlayerGuild has them
  std::vector<HireArgu> Sv;
};

// Own servants that the guild may hire, each with the weapon in the same place.
struct AddSvArgu {
  std::vector<int64_t> Servants, Weapons;
};

// One whom the player has chosen for a team.
struct SelectedServant {
  int64_t sID = 0;
  int64_t rID = 0;                                                 // of his owner; 0: the player's own
  int64_t addTime = 0;                                             // since when he is for hire
  std::optional<Mirel::Data::Entity::MercenaryServant> mercenary;  // none: the player's own
  bool isConfirm = false;                                          // the saved team has him
};

}  // namespace Tolvane
