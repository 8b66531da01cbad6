/*
 * Holds the player's guild standing and answers who can be or has been hired. setContent takes
 * over another record's fields and publishes once at the end. UpdatePlayer is handed the changed
 * player record and opens guilds when the level passes the required one. The lookups search the
 * hired servants, which are kept by mode, or the guild's own list.
 */
#include "model/ObservablePlayerGuild.h"

#include "config/Constants.h"
#include "model/ObservablePlayer.h"

namespace Tolvane::Mirel::Data::Entity {

ObservablePlayerGuild::ObservablePlayerGuild() : GuildInfo_(std::make_shared<Entity::GuildInfo>()) {}

void ObservablePlayerGuild::setContent(const ObservablePlayerGuild& guild) {
  using Self = ObservablePlayerGuild;
  // Assigns each named field in turn through its member pointer. A new field must be added to one
  // of the calls below, or it keeps its old value.
  const auto take = [&](auto... fields) { ((this->*fields = guild.*fields), ...); };
  take(&Self::IsOpen_, &Self::GuildState_, &Self::GuildID_, &Self::Privilege_, &Self::GuildInfo_);
  take(&Self::LastTimeLeaveGuild_, &Self::RequestGuildIDs_, &Self::CacheGuildList_);
  take(&Self::DonateCount_, &Self::TotalVitality_, &Self::DailyVitality_);
  take(&Self::CanRecallTime_, &Self::RecallSuccessTime_);
  SelfChange();
}

void ObservablePlayerGuild::UpdatePlayer(PropertyChangeedObservable& target) {
  // The target must be the player's record: a cast to a reference throws on any other kind.
  const engine::Property<int>& level = dynamic_cast<ObservablePlayer&>(target).ObservarLevel();
  // Without an earlier value there is no rise to judge, and an equal or lower level opens nothing.
  if (!level.LastValue() || *level.LastValue() >= level) return;
  const int opens = Constants::Number("ASSOCIATION_ENTER_LEVEL");
  // Only the step across the limit counts. With a limit of 10, going from 9 to 11 opens guilds,
  // going from 10 to 11 does not.
  if (*level.LastValue() < opens && level >= opens) SetIsOpen(true);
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

// Both ids must match, since different roles may offer the same servant.
const MercenaryServant* ObservablePlayerGuild::GetMercenaryServantBySvIDAndRoleID(int64_t svID, int64_t rid) const {
  for (const MercenaryServant& servant : GuildMercenaryList()) {
    if (servant.ServantCardID == svID && servant.RID == rid) return &servant;
  }
  return nullptr;
}

}  // namespace Tolvane::Mirel::Data::Entity
