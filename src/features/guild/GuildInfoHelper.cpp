#include "features/guild/GuildInfoHelper.h"

#include <bit>

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvInstallation.h"
#include "core/GMath.h"
#include "core/GUtilTime.h"
#include "core/GlobalErrorCode.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "features/guild/GuildUserManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

ObservablePlayerGuild& Guild() { return CurrentUser().GetGuild(); }

int64_t SecondsSince(int64_t time) { return GMath::Difference(GUtilTime::toUtcTimestamp(), time); }

const TypeCsvInstallation& Limits() {
  static const TypeCsvInstallation none;
  const TypeCsvInstallation* row = GuildInfoHelper::GetInstance().GetGuildLevelCsv();
  return row ? *row : none;
}

}  // namespace

GuildInfoHelper& GuildInfoHelper::GetInstance() { return engine::Services::Get<GuildInfoHelper>(); }

const TypeCsvInstallation* GuildInfoHelper::GetGuildLevelCsv() const {
  return NeededRow(&ManagerCsv::GetInstallation, 1);
}

// Operations

std::string GuildInfoHelper::CheckPrivilege(GuildOperateEnum op) const {
  using enum GuildOperateEnum;
  using Operations = std::vector<GuildOperateEnum>;
  static const std::map<GuildPrivilege, Operations> GuildPrivilegeToOpType = {
      {GuildPrivilege::Member, {Quit, DonateGold, DonateDiamond, DismissPresident}},
      {GuildPrivilege::Admin,
       {Quit, DonateGold, DonateDiamond, DismissPresident, Approve, Disapprove, Kick, EditNotice, OpenBuff,
        EditSlogan}},
      {GuildPrivilege::President,
       {Quit, DonateGold, DonateDiamond, Approve, Disapprove, Kick, Demotion, Promote, Disbanded, ResetPresident,
        EditNotice, OpenBuff, EditSlogan}},
  };
  const auto office = GuildPrivilegeToOpType.find(Guild().Privilege());
  const bool may = office != GuildPrivilegeToOpType.end() && std::ranges::count(office->second, op);
  return may ? GlobalErrorCode::kAllowed : GlobalErrorCode::GUILD_NEED_PRIVILEGE;
}

namespace {

bool HasFreshBuff(const GuildInfo& guild) {
  const int pause = Constants::Number("GUILD_BUFF_CD");
  return std::ranges::any_of(
      guild.GuildBuffList, [&](const GuildBuff& buff) { return buff.IsOpen && SecondsSince(buff.StartTime) < pause; });
}

int BuffPrice(const std::string& id) {
  const int slot = engine::Text::ToInt(id).value_or(0);
  return slot <= GuildBuff::kCount ? Limits().buff_vitalities(slot) : 0;
}

}  // namespace

std::string GuildInfoHelper::CheckGuildOperation(GuildOperateEnum op, const std::string& argu) const {
  using enum GuildOperateEnum;
  const ObservablePlayerGuild& own = Guild();
  if (!own.IsOpen()) return GlobalErrorCode::GUILD_NOT_OPEN;
  if (own.GuildState() == 0) return GlobalErrorCode::GUILD_NOT_IN_GUILD;
  if (const std::string refusal = CheckPrivilege(op); refusal != GlobalErrorCode::kAllowed) return refusal;

  const GuildInfo& guild = *own.GuildInfo();
  const GuildMemberInfo* target = own.GetMember(engine::Text::ToInt64(argu).value_or(0));
  const bool needsMember = op == Kick || op == Promote || op == Demotion || op == ResetPresident;
  if (needsMember && !target) return GlobalErrorCode::GUILD_USER_NOT_IN_GUILD;

  switch (op) {
    case Promote:
      if (target->Privilege != GuildPrivilege::Member) return GlobalErrorCode::GUILD_USER_NOT_MEMBER;
      return std::ssize(guild.Admins) >= Limits().population_manager_upper_limit ? GlobalErrorCode::GUILD_ADMIN_OVER_MAX
                                                                                 : GlobalErrorCode::kAllowed;
    case Demotion:
      return target->Privilege != GuildPrivilege::Admin ? GlobalErrorCode::GUILD_USER_NOT_ADMIN
                                                        : GlobalErrorCode::kAllowed;
    case Disbanded:
      return guild.Members.size() >= 2 ? GlobalErrorCode::GUILD_USER_NOT_MEMBER : GlobalErrorCode::kAllowed;
    case Quit:
      return own.Privilege() == GuildPrivilege::President ? GlobalErrorCode::GUILD_PRESIDENT_CANNOT_LEAVE
                                                          : GlobalErrorCode::kAllowed;
    case Approve:
      return std::ssize(guild.Members) >= Limits().population_upper_limit ? GlobalErrorCode::GUILD_USER_OVER_MAX
                                                                          : GlobalErrorCode::kAllowed;
    case DonateDiamond:
      if (own.DonateCount() >= Limits().donate_times) return GlobalErrorCode::GUILD_DONATE_TIME_OVER_MAX;
      return CurrentPlayer().TotalDiamond() < Limits().donate_diamond ? GlobalErrorCode::GUILD_DONATE_DIAMOND_NOT_ENOUGH
                                                                      : GlobalErrorCode::kAllowed;
    case DonateGold:
      if (own.DonateCount() >= Limits().donate_times) return GlobalErrorCode::GUILD_DONATE_TIME_OVER_MAX;
      return CurrentPlayer().Gold() < Limits().donate_gold ? GlobalErrorCode::GUILD_DONATE_GOLD_NOT_ENOUGH
                                                           : GlobalErrorCode::kAllowed;
    case OpenBuff:
      if (HasFreshBuff(guild)) return GlobalErrorCode::GUILD_BUFF_IN_CD;
      return guild.Vitality < BuffPrice(argu) ? GlobalErrorCode::GUILD_VITALITIES_NOT_ENOUGH
                                              : GlobalErrorCode::kAllowed;
    default:
      return GlobalErrorCode::kAllowed;
  }
}

std::string GuildInfoHelper::CanCreateGuild() const {
  if (Guild().GuildState() == 1) return GlobalErrorCode::GUILD_ALREADY_IN_GUILD;
  if (CurrentPlayer().Level() < Constants::Number("ASSOCIATION_CREATE_LEVEL"))
    return GlobalErrorCode::GUILD_CREATE_GUILD_NEEW_LEVEL;
  if (CurrentPlayer().TotalDiamond() < Constants::Number("ASSOCIATION_CREATE_COST"))
    return GlobalErrorCode::GUILD_CREATE_GUILD_NEED_DIAMOND;
  return GlobalErrorCode::kAllowed;
}

std::string GuildInfoHelper::CanRequestGuild(const std::string& id) const {
  const ObservablePlayerGuild& own = Guild();
  if (own.GuildState() == 1) return GlobalErrorCode::GUILD_ALREADY_IN_GUILD;
  if (CurrentPlayer().Level() < Constants::Number("ASSOCIATION_ENTER_LEVEL"))
    return GlobalErrorCode::GUILD_REQUEST_NEEW_LEVEL;
  if (SecondsSince(own.LastTimeLeaveGuild()) < Constants::Number("ASSOCIATION_QUIT_TIME"))
    return GlobalErrorCode::GUILD_CREATE_GUILD_NEEW_WAIT;
  if (std::ssize(own.RequestGuildIDs()) > Constants::Number("ASSOCIATION_ADMITTANCE_NUMBER"))
    return GlobalErrorCode::GUILD_REQUEST_OVER_MAX;
  if (!CacheGuildUserManagerViewModel) return GlobalErrorCode::kAllowed;
  for (const GuildSimple& guild : CacheGuildUserManagerViewModel->CacheGuildList) {
    if (guild.ID == id && guild.Count >= Limits().population_upper_limit) return GlobalErrorCode::GUILD_USER_OVER_MAX;
  }
  return GlobalErrorCode::kAllowed;
}

bool GuildInfoHelper::CanSendGuildInvite() const {
  return Guild().GuildState() == 1 && Guild().Privilege() != GuildPrivilege::Member;
}

// Recalling the president

bool GuildInfoHelper::CanDismissPresident() const {
  const GuildInfo& guild = *Guild().GuildInfo();
  return guild.RecallTime == 0 && guild.RecallMember == 0 && GetCanDismissPresidentRemainSecond() < 0 &&
         CheckGuildOperation(GuildOperateEnum::DismissPresident, "") == GlobalErrorCode::kAllowed;
}

int64_t GuildInfoHelper::GetCanDismissPresidentRemainSecond() const { return -SecondsSince(Guild().CanRecallTime()); }

int64_t GuildInfoHelper::GetDismissPresidentSuccessRemainSecond() const {
  return -SecondsSince(Guild().RecallSuccessTime());
}

// Servants for hire

std::string GuildInfoHelper::CanHireServant(int mode, int64_t svid, int64_t rid) const {
  ObservablePlayerGuild& own = Guild();
  if (const auto* hired = own.GetHiredMercenaryListByMode(mode)) {
    if (std::ssize(*hired) > Constants::Number("CSC_MERCENARY_NUM")) return GlobalErrorCode::GUILD_MAX_HIRE;
    if (own.isHiredMercenaryListByMode(mode, svid)) return GlobalErrorCode::GUILD_AlREADY_HIRE;
  }
  if (mode != ObservablePlayerGuild::kExpedition) return GlobalErrorCode::kAllowed;
  Expedition& expedition = CurrentUser().GetExpedition();
  if (!expedition.IsOpen()) return "-1";
  if (std::ranges::count(expedition.ExpeditionServantInfo(), svid, &ExpeditionServant::ServantCardID))
    return GlobalErrorCode::GUILD_AlREADY_IN_EXPEDITION;
  return own.GetMercenaryServantBySvIDAndRoleID(svid, rid) ? GlobalErrorCode::kAllowed
                                                           : GlobalErrorCode::GUILD_MERCENARY_NOT_EXIST;
}

int GuildInfoHelper::CanRecallOwnServant(int64_t svid) const {
  const auto& servants = Guild().OwnGuildMercenaryList();
  const auto servant = std::ranges::find(servants, svid, &MercenaryServant::ServantCardID);
  if (servant == servants.end()) return 0;
  return SecondsSince(servant->AddTime) <= Constants::Number("MERCENARY_CD") ? -1 : 0;
}

// Buffs

std::vector<GuildBuffData> GuildInfoHelper::GetGuildBuffs() const {
  constexpr int kSlots = 10;
  const TypeCsvInstallation& row = Limits();
  std::vector<GuildBuffData> buffs;
  for (int i = 1; i <= kSlots; ++i) {
    if (row.buff(i) == 0) continue;
    buffs.emplace_back(row.buff(i), row.buff_vitalities(i), row.buff_icon(i), row.buff_name(i), row.buff_desc(i));
  }
  return buffs;
}

int GuildInfoHelper::GuildBuffBitToID(uint32_t state) {
  return std::has_single_bit(state) && state < 1u << GuildBuff::kCount ? std::bit_width(state) : 0;
}

// The log

std::vector<GuildLogAndTime> GuildInfoHelper::GetGuildLogContentList() const {
  std::vector<GuildLogAndTime> lines;
  for (const GuildLog& log : Guild().GuildInfo()->GuildLogs) lines.push_back({ConvertGuildLog(log), log.Time});
  return lines;
}

std::string GuildInfoHelper::ConvertGuildLog(const GuildLog& guildLog) const {
  constexpr size_t kGap = 3;  // characters of "@1@"
  const std::string text = GameTables().GetName(guildLog.StringID);
  std::string line;
  for (std::string_view rest = text; !rest.empty();) {
    const std::string name = GetGuildMemberName(guildLog.Argus, rest.substr(0, kGap));
    line += name.empty() ? rest.substr(0, 1) : name;
    rest.remove_prefix(name.empty() ? 1 : kGap);
  }
  return line;
}

std::string GuildInfoHelper::GetGuildMemberName(const std::vector<std::string>& input, std::string_view arguname) {
  if (arguname == "@1@" && input.size() >= 1) return input[0];
  if (arguname == "@2@" && input.size() >= 2) return input[1];
  return "";
}

}  // namespace Tolvane::Mirel::Data::Entity
