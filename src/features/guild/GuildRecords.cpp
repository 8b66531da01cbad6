#include "features/guild/GuildRecords.h"

#include "core/GUtilTime.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"

namespace Tolvane {

using Mirel::Data::Entity::GuildMemberInfo;

GuildMember::GuildMember(const GuildMemberInfo& member)
    : ID_(member.Id),
      Name_(member.Name),
      Level_(member.Level),
      CombatEffectiveness_(member.CombatEffectiveness),
      LastTime_(member.Id == CurrentPlayer().RoleID() ? GUtilTime::toUtcTimestamp() : member.Time),
      Privilege_(member.Privilege),
      EnterTime_(member.EnterTime),
      TotalVitality_(member.TotalVitality),
      DailyVitality_(member.DailyVitality),
      Head_(member.Head),
      HeadBox_(member.HeadBox),
      Title_(member.Title) {}

RequestMember::RequestMember(const GuildMemberInfo& applicant)
    : ID_(applicant.Id),
      Name_(applicant.Name),
      Level_(applicant.Level),
      CombatEffectiveness_(applicant.CombatEffectiveness),
      RemainTime_(applicant.Time),
      Head_(applicant.Head),
      HeadBox_(applicant.HeadBox),
      ServantCount_(applicant.ServantCount),
      WeaponCount_(applicant.WeaponCount),
      Title_(applicant.Title) {}

}  // namespace Tolvane
