// What screens hand to the commands that lend and hire servants of the guild.
#pragma once

#include <optional>
#include <vector>

#include "model/NotifyingRecord.h"
#include "model/guild/MercenaryServant.h"

namespace Tolvane {

namespace Mirel::Data::Entity {
class ObservableSingleServant;
}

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

// One whom the player has chosen for a team. He has one of the two records, or none once he is gone.
struct SelectedServant {
  using Own = Mirel::Data::Entity::ObservableSingleServant;
  using Mercenary = Mirel::Data::Entity::MercenaryServant;

  SelectedServant(int64_t sid, int64_t rid, int64_t time, const Own* sv, bool isConfirm)
      : sID(sid), rID(rid), addTime(time), servant(sv), isConfirm(isConfirm) {}
  SelectedServant(int64_t sid, int64_t rid, int64_t time, const Mercenary& sv, bool isConfirm)
      : sID(sid), rID(rid), addTime(time), mercenary(sv), isConfirm(isConfirm) {}

  int64_t sID;
  int64_t rID;      // of his owner; 0: the player's own
  int64_t addTime;  // since when he is for hire; 0 for an own one
  const Own* servant = nullptr;
  std::optional<Mercenary> mercenary;
  bool isConfirm;  // the saved team has him
};

}  // namespace Tolvane
