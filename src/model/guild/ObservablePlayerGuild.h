// The player as a member of a guild.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "model/Properties.h"
#include "model/PropertyChangeedObservable.h"
#include "model/guild/GuildInfo.h"
#include "model/guild/GuildSimple.h"
#include "model/guild/MercenaryServant.h"

namespace guildmod {
class Guild;
class UserGuild;
}  // namespace guildmod

namespace Tolvane::Mirel::Data::Entity {

class ObservablePlayerGuild : public PropertyChangeedObservable {
 public:
  using GuildPtr = std::shared_ptr<Entity::GuildInfo>;
  using Mercenaries = std::vector<MercenaryServant>;

  ObservablePlayerGuild();  // of nobody
  ObservablePlayerGuild(const guildmod::Guild* commmonInfo, const guildmod::UserGuild& userInfo);
  void setContent(const ObservablePlayerGuild& guild);  // all but the hired servants and those for hire
  // Applies the reply to a guild operation; null: the reply has no such part.
  void UpdateContent(const guildmod::Guild* commmonInfo, const guildmod::UserGuild* userInfo);
  void UpdatePlayer(
      PropertyChangeedObservable& target);  // the player's record has changed: opens guilds at their level

  // Membership
  PUBLISHED(bool, IsOpen);          // the player's level is high enough
  PUBLISHED(int, GuildState);       // 1: in a guild
  PUBLISHED(std::string, GuildID);  // "": none
  PUBLISHED(GuildPrivilege, Privilege);
  PUBLISHED(GuildPtr, GuildInfo);  // never null
  PUBLISHED(int64_t, LastTimeLeaveGuild);
  PUBLISHED_LIST(GuildSimple, RequestGuildIDs);  // where he has applied
  PUBLISHED_LIST(GuildSimple, CacheGuildList);
  const GuildMemberInfo* GetMember(int64_t id) const;  // null: none

  // What he has given
  KEPT(int, DonateCount);  // today
  KEPT(int, TotalVitality);
  KEPT(int, DailyVitality);

  // Recalling the president
  KEPT(int64_t, CanRecallTime);
  KEPT(int64_t, RecallSuccessTime);
  void CaculateRecall();

  // Servants for hire, and those that he has hired for a play mode
  static constexpr int kExpedition = 0, kActivityPlay = 1;
  KEPT_LIST(MercenaryServant, GuildMercenaryList);
  KEPT_LIST(MercenaryServant, OwnGuildMercenaryList);
  KEPT_LIST(int, MercenaryRewards);
  std::map<int, Mercenaries>& HiredMercenaryList() { return hiredMercenaryList_; }
  Mercenaries* GetHiredMercenaryListByMode(int mode);  // null: none yet. So the others, and none is to be kept
  const MercenaryServant* GetHiredMercenaryByModeAndId(int mode, int64_t id) const;
  bool isHiredMercenaryListByMode(int mode, int64_t id) const;
  const MercenaryServant* GetMercenaryServantBySvIDAndRoleID(int64_t svID, int64_t rid) const;

  // Changes to the guild that the player sees at once
  void KickMember(int64_t id);
  void PromoteMember(int64_t id);
  void DemotionMember(int64_t id);
  void ResetPresident(int64_t id);
  void Approve(int64_t id);
  void Quit();
  void Disbanded();

  static void Describe(engine::TypeInfo<ObservablePlayerGuild>& type);

 private:
  void TakeMembership(const guildmod::UserGuild& userInfo);

  std::map<int, Mercenaries> hiredMercenaryList_;
};

}  // namespace Tolvane::Mirel::Data::Entity
