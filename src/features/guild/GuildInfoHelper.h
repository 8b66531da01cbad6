// Who may do what in a guild.
#pragma once

#include <string>
#include <vector>

#include "model/guild/GuildInfo.h"

namespace Tolvane {
struct TypeCsvInstallation;
class GuildUserManagerViewModel;
}  // namespace Tolvane

namespace Tolvane::Mirel::Data::Entity {

enum class GuildOperateEnum {
  Kick,
  Promote,
  Demotion,
  ResetPresident,
  DismissPresident,  // begins to recall him
  Disbanded,
  Quit,
  Approve,
  Disapprove,
  EditNotice,
  DonateDiamond,
  DonateGold,
  OpenBuff,
  EditSlogan
};

// Screens ask before they send a request. They return kAllowed, or the key of the text that gives the reason for the
// refusal.
class GuildInfoHelper {
 public:
  static GuildInfoHelper& GetInstance();

  std::string CheckPrivilege(GuildOperateEnum op) const;                                // only the office
  std::string CheckGuildOperation(GuildOperateEnum op, const std::string& argu) const;  // a role id, a text or a buff
  std::string CanCreateGuild() const;
  std::string CanRequestGuild(const std::string& id) const;
  bool CanSendGuildInvite() const;

  // Recalling the president; the times are seconds from now.
  bool CanDismissPresident() const;
  int64_t GetCanDismissPresidentRemainSecond() const;
  int64_t GetDismissPresidentSuccessRemainSecond() const;

  // Servants for hire; modes as in ObservablePlayerGuild
  std::string CanHireServant(int mode, int64_t svid, int64_t rid) const;
  int CanRecallOwnServant(int64_t svid) const;  // 0: yes, -1: not yet

  const TypeCsvInstallation* GetGuildLevelCsv() const;
  std::vector<GuildBuffData> GetGuildBuffs() const;
  static int GuildBuffBitToID(uint32_t state);  // 0: no single one

  std::vector<GuildLogAndTime> GetGuildLogContentList() const;
  std::string ConvertGuildLog(const GuildLog& guildLog) const;
  static std::string GetGuildMemberName(const std::vector<std::string>& input, std::string_view arguname);

  Ref<GuildUserManagerViewModel> CacheGuildUserManagerViewModel;  // the list of guilds that is on screen
};

}  // namespace Tolvane::Mirel::Data::Entity
