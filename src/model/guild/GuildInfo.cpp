#include "model/guild/GuildInfo.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "core/GMath.h"
#include "core/GUtilTime.h"
#include "core/GUtilUpdate.h"
#include "engine/types/TypeInfo.h"
#include "proto/Reading.h"
#include "proto/guild.pb.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

GuildMemberInfo Applicant(const guildmod::SimpleInfo& info) {
  return {.Id = info.id(),
          .Name = proto::Text(info.name()),
          .Head = info.head(),
          .HeadBox = info.headbox(),
          .Title = info.title(),
          .Level = info.level(),
          .CombatEffectiveness = info.ce(),
          .Time = info.time(),
          .ServantCount = info.servantcount(),
          .WeaponCount = info.weaponcount()};
}

GuildMemberInfo Member(const guildmod::SimpleInfo& info, GuildPrivilege office) {
  GuildMemberInfo member = Applicant(info);
  member.Privilege = office;
  member.EnterTime = info.entertime();
  member.DailyVitality = info.dailyvitality();
  member.TotalVitality = info.totalvitality();
  member.ServantCount = member.WeaponCount = 0;
  return member;
}

GuildLog Log(const guildmod::GuildLog& log) {
  GuildLog result{log.id(), log.time(), log.stringid(), {}};
  for (const std::string& value : log.vars()) result.Argus.push_back(proto::Text(value));
  return result;
}

}  // namespace

GuildInfo::GuildInfo(const guildmod::Guild& guild)
    : ID(guild.id()),
      Name(proto::Text(guild.name())),
      Slogan(proto::Text(guild.slogan())),
      Notice(proto::Text(guild.notice())),
      ConversationID(guild.conversationid()),
      CombatEffectiveness(guild.ce()),
      Vitality(guild.vitality()),
      Emblem(guild.emblem()),
      EmblemBorder(guild.emblemborder()),
      EmblemBackground(guild.emblembackground()),
      EmblemColor(guild.emblemcolor()),
      EmblemBorderColor(guild.emblembordercolor()),
      EmblemBackgroundColor(guild.emblembackgroundcolor()),
      President(guild.president()),
      Admins(guild.admins().begin(), guild.admins().end()),
      PresidentLastOnline(guild.presidentlastonline()),
      RecallTime(guild.recalltime()),
      RecallMember(guild.recallmember()) {
  for (const guildmod::SimpleInfo& info : guild.members()) Members.push_back(Member(info, OfficeOf(info.id())));
  for (const guildmod::SimpleInfo& info : guild.requests()) Requests.push_back(Applicant(info));
  for (const guildmod::GuildLog& log : guild.logs()) GuildLogs.push_back(Log(log));
  OpenBuffs(guild.buff(), guild.lastbufftime());
}

bool GuildInfo::ContainUser(int64_t id) const { return std::ranges::count(Members, id, &GuildMemberInfo::Id); }

GuildPrivilege GuildInfo::OfficeOf(int64_t id) const {
  if (id == President) return GuildPrivilege::President;
  return std::ranges::count(Admins, id) ? GuildPrivilege::Admin : GuildPrivilege::Member;
}

// Buffs

void GuildInfo::OpenBuffs(uint32_t open, int64_t since) {
  for (int id = 1; id <= GuildBuff::kCount; ++id) {
    GuildBuffList.push_back({id});
    if (open >> (id - 1) & 1) OpenBuff(id, since);
  }
}

void GuildInfo::OpenBuff(int id, int64_t since) {
  constexpr void (GuildInfo::* kEnds[])() = {&GuildInfo::RefreshBuffAddGold,
                                             &GuildInfo::RefreshBuffAddGuildCurrency,
                                             &GuildInfo::RefreshBuffAddExpeditionCurrency,
                                             &GuildInfo::RefreshBuffAddHP,
                                             &GuildInfo::RefreshBuffAddATK,
                                             &GuildInfo::RefreshBuffAddDEF};
  if (id < 1 || id > std::ssize(GuildBuffList)) return;
  GuildBuffList[id - 1] = {id, true, since};
  const Function end(this, kEnds[id - 1]);  // the scheduler drops it when the record goes
  GUtilUpdate::addUpdateCount(end, 1, false, Constants::Number("GUILD_BUFF_TIME"))
      ->setOffsetDelat(static_cast<double>(GMath::Difference(since, GUtilTime::toUtcTimestamp())));
}

void GuildInfo::EndBuff(int id) {
  if (id <= std::ssize(GuildBuffList)) GuildBuffList[id - 1] = {id};
}

void GuildInfo::RefreshBuffAddGold() { EndBuff(1); }
void GuildInfo::RefreshBuffAddGuildCurrency() { EndBuff(2); }
void GuildInfo::RefreshBuffAddExpeditionCurrency() { EndBuff(3); }
void GuildInfo::RefreshBuffAddHP() { EndBuff(4); }
void GuildInfo::RefreshBuffAddATK() { EndBuff(5); }
void GuildInfo::RefreshBuffAddDEF() { EndBuff(6); }

GuildBuffData::GuildBuffData(int id, int buff_vitalities, std::string buff_icon, int64_t buff_name, int64_t buff_desc)
    : id(id),
      buff_vitalities(buff_vitalities),
      buff_icon(std::move(buff_icon)),
      buff_name(ManagerCsv::GetInstance().GetName(buff_name)),
      buff_desc(ManagerCsv::GetInstance().GetName(buff_desc)) {}

// For scripts

void GuildMemberInfo::Describe(engine::TypeInfo<GuildMemberInfo>& type) {
  FIELDS(Id, Name, Head, HeadBox, Title, Privilege, Level, CombatEffectiveness, Time, EnterTime, DailyVitality,
         TotalVitality, ServantCount, WeaponCount);
}

void GuildLog::Describe(engine::TypeInfo<GuildLog>& type) { FIELDS(Id, Time, StringID, Argus); }

void GuildBuff::Describe(engine::TypeInfo<GuildBuff>& type) { FIELDS(ID, IsOpen, StartTime); }

void GuildInfo::Describe(engine::TypeInfo<GuildInfo>& type) {
  FIELDS(ID, Name, Slogan, Notice, ConversationID, CombatEffectiveness, Vitality, Emblem, EmblemBorder,
         EmblemBackground, EmblemColor, EmblemBorderColor, EmblemBackgroundColor, President, Admins, Members, Requests);
  METHODS(ContainUser);
  FIELDS(PresidentLastOnline, RecallTime, RecallMember, GuildBuffList, GuildLogs);
}

}  // namespace Tolvane::Mirel::Data::Entity
