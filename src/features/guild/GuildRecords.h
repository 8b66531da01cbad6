// What guild screens list and send.
#pragma once

#include "features/guild/GuildInfoHelper.h"
#include "model/NotifyingRecord.h"

namespace Tolvane {

using Mirel::Data::Entity::GuildOperateEnum;
using Mirel::Data::Entity::GuildPrivilege;

// Times are server seconds since 1970.
class GuildMember : public NotifyingRecord {
 public:
  GuildMember() = default;
  explicit GuildMember(const Mirel::Data::Entity::GuildMemberInfo& member);

  NOTIFYING(int64_t, ID);  // role id
  NOTIFYING(std::string, Name);
  NOTIFYING(int, Level);
  NOTIFYING(double, CombatEffectiveness);
  NOTIFYING(int64_t, LastTime);  // online
  NOTIFYING(GuildPrivilege, Privilege);
  NOTIFYING(int64_t, EnterTime);
  NOTIFYING(int, TotalVitality);
  NOTIFYING(int, DailyVitality);
  NOTIFYING(int, Head);
  NOTIFYING(int, HeadBox);
  NOTIFYING(int, Title);
};

// Somebody who would like to join.
class RequestMember : public NotifyingRecord {
 public:
  RequestMember() = default;
  explicit RequestMember(const Mirel::Data::Entity::GuildMemberInfo& applicant);

  NOTIFYING(int64_t, ID);  // role id
  NOTIFYING(std::string, Name);
  NOTIFYING(int, Level);
  NOTIFYING(double, CombatEffectiveness);
  NOTIFYING(int64_t, RemainTime);  // when he applied
  NOTIFYING(int, Head);
  NOTIFYING(int, HeadBox);
  NOTIFYING(int, ServantCount);
  NOTIFYING(int, WeaponCount);
  NOTIFYING(int, Title);
};

struct GuildOpArgu {
  GuildOperateEnum OpType{};
  std::string Argu;  // the other player's role id, the new text or the buff; empty for the rest
};

// A guild to be founded. The parts of its emblem are rows of the table Emblem, the colours indexes from 0 to 7.
struct GuildCreateArgu {
  std::string Name, Slogan;
  int64_t emblem = 0, emblemborder = 0, emblembackground = 0;
  int emblemColor = 0, emblemborderColor = 0, emblembackgroundColor = 0;
};

}  // namespace Tolvane
