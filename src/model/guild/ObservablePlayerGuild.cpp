#include "model/guild/ObservablePlayerGuild.h"

#include "config/Constants.h"
#include "core/GMath.h"
#include "core/GUtilTime.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "proto/Reading.h"
#include "proto/guild.pb.h"

namespace Tolvane::Mirel::Data::Entity {

ObservablePlayerGuild::ObservablePlayerGuild() : GuildInfo_(std::make_shared<Entity::GuildInfo>()) {}

ObservablePlayerGuild::ObservablePlayerGuild(const guildmod::Guild* commmonInfo, const guildmod::UserGuild& userInfo)
    : ObservablePlayerGuild() {
  UpdateContent(commmonInfo, &userInfo);
}

void ObservablePlayerGuild::setContent(const ObservablePlayerGuild& guild) {
  using Self = ObservablePlayerGuild;
  const auto take = [&](auto... fields) { ((this->*fields = guild.*fields), ...); };
  take(&Self::IsOpen_, &Self::GuildState_, &Self::GuildID_, &Self::Privilege_, &Self::GuildInfo_);
  take(&Self::LastTimeLeaveGuild_, &Self::RequestGuildIDs_, &Self::CacheGuildList_);
  take(&Self::DonateCount_, &Self::TotalVitality_, &Self::DailyVitality_);
  take(&Self::CanRecallTime_, &Self::RecallSuccessTime_);
  SelfChange();
}

void ObservablePlayerGuild::UpdateContent(const guildmod::Guild* commmonInfo, const guildmod::UserGuild* userInfo) {
  if (userInfo) TakeMembership(*userInfo);
  if (commmonInfo) GuildInfo_ = std::make_shared<Entity::GuildInfo>(*commmonInfo);
  const int64_t self = engine::Text::ToInt64(NetIO::ProtocolConstant::Instance().RoleID).value_or(0);
  Privilege_ = GuildID_.empty() ? GuildPrivilege() : GuildInfo_->OfficeOf(self);
  CaculateRecall();
  SelfChange();
}

// Membership

namespace {

GuildSimple AppliedTo(const guildmod::UserGuild::Guild& guild) {
  return {.ID = guild.id(),
          .Name = proto::Text(guild.name()),
          .Slogan = "待定字段",  // this and what follows the colours the server does not tell
          .Emblem = EmblemIcon(guild.emblem()),
          .EmblemBorder = EmblemIcon(guild.emblemborder()),
          .EmblemBackground = EmblemIcon(guild.emblembackground()),
          .emblemColor = guild.emblemcolor(),
          .emblemborderColor = guild.emblembordercolor(),
          .emblembackgroundColor = guild.emblembackgroundcolor(),
          .Count = 1,
          .CombatEffectiveness = 1,
          .PresidentName = "未知",
          .PresidentLevel = 1,
          .RequestTime = guild.time()};
}

bool IsToday(int64_t time) {
  const engine::DateTime local = engine::DateTime::FromUnix(time).AddSeconds(GUtilTime::HourOffset() * 3600);
  return local.DayNumber() == GUtilTime::serverTimeLocalTime().DayNumber();
}

}  // namespace

void ObservablePlayerGuild::TakeMembership(const guildmod::UserGuild& userInfo) {
  IsOpen_ = UserInfo::GetInstance().GetPlayer().Level() >= Constants::Number("ASSOCIATION_ENTER_LEVEL");
  GuildID_ = userInfo.belongto();
  GuildState_ = !GuildID_.empty();
  LastTimeLeaveGuild_ = userInfo.leavetime();
  RequestGuildIDs_.clear();
  for (const guildmod::UserGuild::Guild& guild : userInfo.requests()) RequestGuildIDs_.push_back(AppliedTo(guild));
  TotalVitality_ = userInfo.totalvitality();
  DailyVitality_ = userInfo.dailyvitality();
  DonateCount_ = IsToday(userInfo.lastdonate()) ? userInfo.donatecount() : 0;
}

void ObservablePlayerGuild::UpdatePlayer(PropertyChangeedObservable& target) {
  const engine::Property<int>& level = dynamic_cast<ObservablePlayer&>(target).ObservarLevel();
  if (!level.LastValue() || *level.LastValue() >= level) return;
  const int opens = Constants::Number("ASSOCIATION_ENTER_LEVEL");
  if (*level.LastValue() < opens && level >= opens) SetIsOpen(true);
}

namespace {

template <class Members>
auto Find(Members& members, int64_t id) {
  auto found = std::ranges::find(members, id, &GuildMemberInfo::Id);
  return found == members.end() ? nullptr : &*found;
}

}  // namespace

const GuildMemberInfo* ObservablePlayerGuild::GetMember(int64_t id) const { return Find(GuildInfo_->Members, id); }

// Recalling the president. Officers need not wait as long for it as others; he himself cannot begin it.

void ObservablePlayerGuild::CaculateRecall() {
  if (Privilege_ == GuildPrivilege::President) return;
  const Entity::GuildInfo& guild = *GuildInfo_;
  if (guild.RecallTime != 0 && guild.RecallMember != 0)
    RecallSuccessTime_ = GMath::Sum(guild.RecallTime, Constants::Number("ASSOCIATION_IMPEACHMENT_CONTINUE"));
  if (guild.RecallTime != 0 || guild.RecallMember != 0) return;
  int wait = 0;
  if (Privilege_ == GuildPrivilege::Admin) wait = Constants::Number("ASSOCIATION_IMPEACHMENT_TIME1");
  if (Privilege_ == GuildPrivilege::Member) wait = Constants::Number("ASSOCIATION_IMPEACHMENT_TIME2");
  CanRecallTime_ = GMath::Sum(guild.PresidentLastOnline, wait);
}

// Servants for hire

ObservablePlayerGuild::Mercenaries* ObservablePlayerGuild::GetHiredMercenaryListByMode(int mode) {
  auto found = hiredMercenaryList_.find(mode);
  return found == hiredMercenaryList_.end() ? nullptr : &found->second;
}

const MercenaryServant* ObservablePlayerGuild::GetHiredMercenaryByModeAndId(int mode, int64_t id) const {
  auto hired = hiredMercenaryList_.find(mode);
  if (hired == hiredMercenaryList_.end()) return nullptr;
  auto found = std::ranges::find(hired->second, id, &MercenaryServant::ServantCardID);
  return found == hired->second.end() ? nullptr : &*found;
}

bool ObservablePlayerGuild::isHiredMercenaryListByMode(int mode, int64_t id) const {
  return GetHiredMercenaryByModeAndId(mode, id) != nullptr;
}

const MercenaryServant* ObservablePlayerGuild::GetMercenaryServantBySvIDAndRoleID(int64_t svID, int64_t rid) const {
  for (const MercenaryServant& servant : GuildMercenaryList()) {
    if (servant.ServantCardID == svID && servant.RID == rid) return &servant;
  }
  return nullptr;
}

// Changes to the guild that the player sees at once

void ObservablePlayerGuild::KickMember(int64_t id) {
  auto& members = GuildInfo_->Members;
  if (const GuildMemberInfo* member = Find(members, id)) members.erase(members.begin() + (member - members.data()));
}

void ObservablePlayerGuild::PromoteMember(int64_t id) {
  GuildMemberInfo* member = Find(GuildInfo_->Members, id);
  if (!member) return;
  member->Privilege = GuildPrivilege::Admin;
  if (!std::ranges::count(GuildInfo_->Admins, id)) GuildInfo_->Admins.push_back(id);
}

void ObservablePlayerGuild::DemotionMember(int64_t id) {
  GuildMemberInfo* member = Find(GuildInfo_->Members, id);
  if (!member) return;
  member->Privilege = GuildPrivilege::Member;
  std::erase(GuildInfo_->Admins, id);
}

void ObservablePlayerGuild::ResetPresident(int64_t id) {
  if (GetMember(id)) GuildInfo_->President = id;
}

void ObservablePlayerGuild::Approve(int64_t id) {
  auto& requests = GuildInfo_->Requests;
  GuildMemberInfo* applicant = Find(requests, id);
  if (!applicant) return;
  GuildInfo_->Members.push_back(std::move(*applicant));
  requests.erase(requests.begin() + (applicant - requests.data()));
}

void ObservablePlayerGuild::Quit() { GuildState_ = 0; }
void ObservablePlayerGuild::Disbanded() { GuildState_ = 0; }

void ObservablePlayerGuild::Describe(engine::TypeInfo<ObservablePlayerGuild>& type) {
  using Self = ObservablePlayerGuild;
  type.Constructor<>();
  PROPERTY(IsOpen);
  PROPERTY(GuildState);
  PROPERTY(GuildID);
  PROPERTY(Privilege);
  PROPERTY(GuildInfo);
  PROPERTY(LastTimeLeaveGuild);
  PROPERTY(RequestGuildIDs);
  PROPERTY(CacheGuildList);
  PROPERTY(DonateCount);
  PROPERTY(TotalVitality);
  PROPERTY(DailyVitality);
  PROPERTY(CanRecallTime);
  PROPERTY(RecallSuccessTime);
  PROPERTY(GuildMercenaryList);
  PROPERTY(OwnGuildMercenaryList);
  PROPERTY(MercenaryRewards);
  METHODS(isHiredMercenaryListByMode);
}

}  // namespace Tolvane::Mirel::Data::Entity
