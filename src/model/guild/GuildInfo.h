// One guild, as the server last described it.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/GlobalEnum.h"

namespace guildmod {
class Guild;
}

namespace Tolvane::Mirel::Data::Entity {

using GuildPrivilege = GlobalEnum::GuildPrivilege;  // an office; GuildPrivilege(): none

struct GuildMemberInfo {  // or one who has applied
  int64_t Id = 0;
  std::string Name;
  int Head = 0, HeadBox = 0, Title = 0;
  GuildPrivilege Privilege{};  // none: has applied
  int Level = 0;
  double CombatEffectiveness = 0;
  int64_t Time = 0;  // last seen, or when he applied
  int64_t EnterTime = 0;
  int DailyVitality = 0, TotalVitality = 0;
  int ServantCount = 0, WeaponCount = 0;  // only of those who have applied

  static void Describe(engine::TypeInfo<GuildMemberInfo>& type);
};

struct GuildLog {
  int Id = 0;
  int64_t Time = 0;
  int StringID = 0;                // its text, with "@1@" and "@2@"
  std::vector<std::string> Argus;  // what stands there

  static void Describe(engine::TypeInfo<GuildLog>& type);
};

struct GuildLogAndTime {
  std::string GuidLogContent;  // the whole text
  int64_t Time = 0;
};

struct GuildBuff {
  static constexpr int kCount = 6;  // of kinds

  int ID = 0;  // its kind, from 1
  bool IsOpen = false;
  int64_t StartTime = 0;  // 0: closed

  static void Describe(engine::TypeInfo<GuildBuff>& type);
};

struct GuildBuffData {  // what the guild table offers
  GuildBuffData(int id, int buff_vitalities, std::string buff_icon, int64_t buff_name, int64_t buff_desc);  // text ids

  int id = 0;
  int buff_vitalities = 0;  // its price
  std::string buff_icon, buff_name, buff_desc;
};

// Never changed by replies: each brings a new one. An open buff closes at its time, and with the record goes that
// timer. All times are server seconds since 1970.
class GuildInfo : public engine::Object {
 public:
  GuildInfo() = default;  // of a player without a guild
  explicit GuildInfo(const guildmod::Guild& guild);

  std::string ID, Name, Slogan, Notice;
  std::string ConversationID;  // of its chat
  int64_t CombatEffectiveness = 0;
  int Vitality = 0;  // pays for buffs
  int64_t Emblem = 0, EmblemBorder = 0, EmblemBackground = 0;
  int EmblemColor = 0, EmblemBorderColor = 0, EmblemBackgroundColor = 0;

  int64_t President = 0;  // role ids
  std::vector<int64_t> Admins;
  std::vector<GuildMemberInfo> Members, Requests;
  void UpdateGuildMember(std::vector<GuildMemberInfo> members) { Members = std::move(members); }
  void UpdateGuildAdmin(std::vector<int64_t> admins) { Admins = std::move(admins); }
  bool ContainUser(int64_t id) const;         // as a member
  GuildPrivilege OfficeOf(int64_t id) const;  // of a member

  // A president who stays away can be recalled.
  int64_t PresidentLastOnline = 0;
  int64_t RecallTime = 0, RecallMember = 0;  // who began it when; 0: nobody

  std::vector<Entity::GuildBuff> GuildBuffList;  // all six
  void OpenBuff(int id, int64_t since);
  // they end
  void RefreshBuffAddGold();
  void RefreshBuffAddGuildCurrency();
  void RefreshBuffAddExpeditionCurrency();
  void RefreshBuffAddHP();
  void RefreshBuffAddATK();
  void RefreshBuffAddDEF();

  std::vector<GuildLog> GuildLogs;

  static void Describe(engine::TypeInfo<GuildInfo>& type);

 private:
  void OpenBuffs(uint32_t open, int64_t since);  // a bit for each buff
  void EndBuff(int id);
};

}  // namespace Tolvane::Mirel::Data::Entity
