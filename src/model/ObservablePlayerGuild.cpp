#include "model/ObservablePlayerGuild.h"

#include "config/Constants.h"
#include "model/ObservablePlayer.h"

namespace Tolvane::Mirel::Data::Entity {

ObservablePlayerGuild::ObservablePlayerGuild() : GuildInfo_(std::make_shared<Entity::GuildInfo>()) {}

void ObservablePlayerGuild::setContent(const ObservablePlayerGuild& guild) {
  using Self = ObservablePlayerGuild;
  const auto take = [&](auto... fields) { ((this->*fields = guild.*fields), ...); };
  take(&Self::IsOpen_, &Self::GuildState_, &Self::GuildID_, &Self::Privilege_, &Self::GuildInfo_);
  take(&Self::LastTimeLeaveGuild_, &Self::RequestGuildIDs_, &Self::CacheGuildList_);
  take(&Self::DonateCount_, &Self::TotalVitality_, &Self::DailyVitality_);
  take(&Self::CanRecallTime_, &Self::RecallSuccessTime_);
  SelfChange();
}

void ObservablePlayerGuild::UpdatePlayer(PropertyChangeedObservable& target) {
  const engine::Property<int>& level = dynamic_cast<ObservablePlayer&>(target).ObservarLevel();
  if (!level.LastValue() || *level.LastValue() >= level) return;
  const int opens = Constants::Number("ASSOCIATION_ENTER_LEVEL");
  if (*level.LastValue() < opens && level >= opens) SetIsOpen(true);
}

}  // namespace Tolvane::Mirel::Data::Entity
