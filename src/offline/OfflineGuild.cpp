// What becomes of the guild when the player gives, leads or leaves.
#include "config/Constants.h"
#include "config/ManagerOfflineIO.h"
#include "config/TypeCsvInstallation.h"
#include "core/GMath.h"
#include "core/GUtilTime.h"
#include "engine/base/Text.h"
#include "features/guild/GuildInfoHelper.h"
#include "features/guild/GuildUserManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/NetIOErrorCode.h"
#include "net/NetMsgField.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/MercenaryRequests.h"
#include "offline/OfflineBooks.h"
#include "proto/guild.pb.h"
#include "proto/loot_info.pb.h"
#include "rules/UserCombatscoreHelper.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Entity::GuildMemberInfo;
using Entity::GuildPrivilege;
using Entity::MercenaryServant;
using Entity::ObservablePlayer;
using Field = NetMsgField;

Entity::ObservablePlayerGuild& Own() { return CurrentUser().GetGuild(); }
Entity::GuildInfo& Guild() { return *Own().GuildInfo(); }

int64_t Target(const NetMsgBase& request) { return Number(request, Field::targetid); }

std::string NameOf(int64_t member) {
  const GuildMemberInfo* info = Own().GetMember(member);
  return info ? info->Name : "";
}

enum LogText { kHasJoined = 760011, kWasSentAway, kHasDonated, kHasWokenBlessing, kIsOfficer };

void Log(LogText text, std::vector<std::string> names) {
  auto& log = Guild().GuildLogs;
  log.push_back({log.empty() ? 1 : log.back().Id + 1, GUtilTime::toUtcTimestamp(), text, std::move(names)});
}

// Members

// The guild is as strong as its members together.
void AddUpPower() {
  double power = 0;
  for (const GuildMemberInfo& member : Guild().Members) power += member.CombatEffectiveness;
  Guild().CombatEffectiveness = std::llround(power);
}

// The list shows the player as he is now.
void Introduce(const GetUserGuildInfo&) {
  const ObservablePlayer& player = CurrentPlayer();
  for (GuildMemberInfo& member : Guild().Members) {
    if (member.Id != player.RoleID()) continue;
    member.Name = player.Rolename();
    member.Level = player.Level();
    member.Head = player.CurHead();
    member.HeadBox = player.CurHeadBox();
    member.Title = player.CurTitle();
    member.CombatEffectiveness = static_cast<double>(Entity::UserCombatscoreHelper::GetTotalCombatscore());
  }
  AddUpPower();
  Own().SelfChange();
}

void Judge(const HandleGuildRequest& request) {
  const int64_t applicant = Target(request);
  if (Argument(request, Field::allow) != Field::approve) {
    std::erase_if(Guild().Requests, [&](const GuildMemberInfo& each) { return each.Id == applicant; });
    return;
  }
  Own().Approve(applicant);
  for (GuildMemberInfo& member : Guild().Members) {
    if (member.Id != applicant) continue;
    member.Privilege = GuildPrivilege::Member;
    member.EnterTime = GUtilTime::toUtcTimestamp();
    Log(kHasJoined, {member.Name});
  }
  AddUpPower();
}

void SendAway(const KickMember& request) {
  Log(kWasSentAway, {CurrentPlayer().Rolename(), NameOf(Target(request))});
  Own().KickMember(Target(request));
  AddUpPower();
}

void Appoint(const EditPrivilege& request) {
  if (Number(request, Field::targetposition) != static_cast<int>(GuildPrivilege::Admin))
    return Own().DemotionMember(Target(request));
  Own().PromoteMember(Target(request));
  Log(kIsOfficer, {NameOf(Target(request))});
}

void HandOver(const ChangePresident& request) {
  Own().ResetPresident(Target(request));
  std::erase(Guild().Admins, Target(request));
  for (GuildMemberInfo& member : Guild().Members) member.Privilege = Guild().OfficeOf(member.Id);
}

void Recall(const RecallPresident&) {
  Guild().RecallMember = CurrentPlayer().RoleID();
  Guild().RecallTime = GUtilTime::toUtcTimestamp();
}

// What it has

void Reword(const EditNotice& request) { Guild().Notice = Argument(request, Field::content); }
void Rename(const EditSlogan& request) { Guild().Slogan = Argument(request, Field::content); }

const TypeCsvInstallation* Row() { return Entity::GuildInfoHelper::GetInstance().GetGuildLevelCsv(); }

void Give(int vitality, int currency, int limit) {
  ObservablePlayer& player = CurrentPlayer();
  player.SetGuildCurrency(GMath::Sum(player.GuildCurrency(), Blessed(Blessing::GuildCoins, currency)));
  Own().SetDonateCount(Own().DonateCount() + 1);
  Own().SetDailyVitality(GMath::Sum(Own().DailyVitality(), vitality));
  Own().SetTotalVitality(GMath::Sum(Own().TotalVitality(), vitality));
  Guild().Vitality = std::min(GMath::Sum(Guild().Vitality, vitality), limit);
  for (GuildMemberInfo& member : Guild().Members) {
    if (member.Id != player.RoleID()) continue;
    member.DailyVitality = Own().DailyVitality();
    member.TotalVitality = Own().TotalVitality();
  }
  Log(kHasDonated, {player.Rolename()});
}

void GiveGold(const DonateGold&) {
  const TypeCsvInstallation* row = Row();
  if (!row) return;
  CurrentPlayer().SetGold(GMath::Difference(CurrentPlayer().Gold(), row->donate_gold));
  Give(row->gold_reward_vitalities, row->gold_reward_association, row->vitalities_upper_limit);
}

void GiveDiamonds(const DonateDiamond&) {
  const TypeCsvInstallation* row = Row();
  if (!row) return;
  CurrentPlayer().ConsumeDiamond(row->donate_diamond);
  Give(row->diamond_reward_vitalities, row->diamond_reward_association, row->vitalities_upper_limit);
}

// It takes the place of the one that is awake.
void WakeBlessing(const GuildOpenBuff& request) {
  const int buff = static_cast<int>(Number(request, Field::buffserial));
  if (const TypeCsvInstallation* row = Row())
    Guild().Vitality = GMath::Difference(Guild().Vitality, row->buff_vitalities(buff));
  for (Entity::GuildBuff& former : Guild().GuildBuffList) former = {former.ID};
  Guild().OpenBuff(buff, GUtilTime::toUtcTimestamp());
  Log(kHasWokenBlessing, {CurrentPlayer().Rolename()});
}

// Coming and going

void Found(const CreateGuild& request, guildmod::GuildInfo& reply) {
  guildmod::Guild& guild = *reply.mutable_commoninfo();
  guild.set_name(Argument(request, Field::guildName));
  guild.set_slogan(Argument(request, Field::guildSlogan));
  guild.set_emblem(Number(request, Field::emblem));
  guild.set_emblemborder(Number(request, Field::emblemborder));
  guild.set_emblembackground(Number(request, Field::emblembackground));
  guild.set_emblemcolor(static_cast<int>(Number(request, Field::emblemcolor)));
  guild.set_emblembordercolor(static_cast<int>(Number(request, Field::emblembordercolor)));
  guild.set_emblembackgroundcolor(static_cast<int>(Number(request, Field::emblembackgroundcolor)));
  for (guildmod::SimpleInfo& member : *guild.mutable_members()) {
    member.set_name(CurrentPlayer().Rolename());
    member.set_level(CurrentPlayer().Level());
    member.set_time(GUtilTime::toUtcTimestamp());
    member.set_entertime(GUtilTime::toUtcTimestamp());
  }
  for (auto& entry : *guild.mutable_logs()) {
    entry.set_time(GUtilTime::toUtcTimestamp());
    entry.add_vars(CurrentPlayer().Rolename());
  }
}

void TellOfLeaving(guildmod::GuildInfo& reply) { reply.mutable_userinfo()->set_leavetime(GUtilTime::toUtcTimestamp()); }
void Leave(const QuitGuild&, guildmod::GuildInfo& reply) { TellOfLeaving(reply); }
void Dissolve(const DissolveGuild&, guildmod::GuildInfo& reply) { TellOfLeaving(reply); }

// Its reply holds all guilds.
void Find(const SearchGuild& request, guildmod::AllGuildInfo& reply) {
  const std::string name = engine::Text::Lower(Argument(request, Field::content));
  auto& guilds = *reply.mutable_data();
  const auto isOther = [&](const auto& guild) {
    return engine::Text::Lower(guild.name()).find(name) == std::string::npos;
  };
  guilds.erase(std::remove_if(guilds.begin(), guilds.end(), isOther), guilds.end());
}

void Apply(const ApplyGuild& request, guildmod::GuildInfo& reply) {
  const auto bytes = ManagerOfflineIO::readData("Tolvane.Mirel.Data.NetIO.SearchGuild", "");
  const auto all = proto::Parse<guildmod::AllGuildInfo>(bytes.value_or(""));
  for (const auto& guild : all.data()) {
    if (guild.id() != Argument(request, Field::guildID)) continue;
    GuildSimple& application = Own().RequestGuildIDs().emplace_back(Listed(guild));
    application.RequestTime = GUtilTime::toUtcTimestamp();
    return;
  }
  reply.set_result(std::string("us#") + NetIOErrorCode::E36001);
}

// Servants that he lends

// They go on growing, and so do their weapons.
void ShowGrowth(MercenaryServant& lent, int64_t weapon) {
  const Entity::ServantCore& roster = CurrentUser().GetServantInfo();
  const auto* servant = roster.GetObservableServantsByID(lent.ServantCardID);
  const auto* carried = roster.GetObservableServantWeaponByID(lent.ServantCardID, weapon);
  if (!servant || !carried) return;
  lent.Level = servant->Level();
  lent.Rank = servant->Rank();
  lent.Star = servant->Star();
  lent.WeaponLevel = servant->WeaponLevel();
  lent.CurrentFashion = servant->CurrentImage();
  lent.ServantWeapons = std::make_shared<Entity::ObservableServantWeapon>(
      weapon, 0, true, carried->WaponSpellPromoteLv(), carried->WpSkins(), carried->WpCurSkin());
}

void Lend(const SendMercenary& request) {
  ForEach(request, Field::svid, Field::wpids, [](int64_t id, int64_t weapon) {
    if (!CurrentUser().GetServantInfo().GetObservableServantsByID(id)) return;
    MercenaryServant& lent = Own().OwnGuildMercenaryList().emplace_back();
    lent.ServantCardID = id;
    lent.RID = CurrentPlayer().RoleID();
    lent.RoleName = CurrentPlayer().Rolename();
    lent.AddTime = GUtilTime::toUtcTimestamp();
    ShowGrowth(lent, weapon);
  });
}

void ShowLent(const GetAllMercenariesList&) {
  for (MercenaryServant& lent : Own().OwnGuildMercenaryList()) {
    if (lent.ServantWeapons) ShowGrowth(lent, lent.ServantWeapons->WeaponCardID());
  }
}

void TakeBack(const RecallMercenary& request) {
  ObservablePlayer& player = CurrentPlayer();
  for (const MercenaryServant& servant : Own().OwnGuildMercenaryList()) {
    if (servant.ServantCardID != Number(request, Field::MercenaryServantid)) continue;
    player.SetGuildCurrency(GMath::Sum(player.GuildCurrency(), servant.TimeProfit));
    player.SetGold(GMath::Sum(player.Gold(), servant.EmployProfit));
  }
}

}  // namespace

int64_t Blessed(Blessing blessing, int64_t amount) {
  const bool isAwake = std::ranges::any_of(Guild().GuildBuffList, [blessing](const Entity::GuildBuff& each) {
    return each.IsOpen && each.ID == static_cast<int>(blessing);
  });
  return isAwake ? amount + amount / 10 : amount;
}

void Bless(Entity::LootObjects& reward) {
  using ResType = GlobalEnum::ResType;
  constexpr std::pair<ResType, Blessing> kCoins[] = {{ResType::Gold, Blessing::Gold},
                                                     {ResType::Guild, Blessing::GuildCoins},
                                                     {ResType::Csc, Blessing::ExpeditionCoins}};
  for (lootmod::LootObject& loot : reward) {
    for (const auto& [type, blessing] : kCoins) {
      if (loot.type() == static_cast<int>(type)) loot.set_value(Blessed(blessing, loot.value()));
    }
  }
}

void OfflineBooks::KeepGuild() {
  On(&Introduce);
  On(&Judge);
  On(&SendAway);
  On(&Appoint);
  On(&HandOver);
  On(&Recall);
  On(&Reword);
  On(&Rename);
  On(&GiveGold);
  On(&GiveDiamonds);
  On(&WakeBlessing);
  On(&Found);
  On(&Leave);
  On(&Dissolve);
  On(&Find);
  On(&Apply);
  On(&Lend);
  On(&ShowLent);
  On(&TakeBack);
}

}  // namespace Tolvane::Mirel::Data::NetIO
