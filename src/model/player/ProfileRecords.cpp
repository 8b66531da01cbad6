#include "model/player/ProfileRecords.h"

#include "engine/types/TypeInfo.h"
#include "proto/vip.pb.h"

namespace Tolvane::Mirel::Data::Entity {

void HeadIcon::Describe(engine::TypeInfo<HeadIcon>& type) {
  type.Field("ID", &HeadIcon::ID).Field("Resource", &HeadIcon::Resource).Field("Name", &HeadIcon::Name);
  type.Field("Unlock", &HeadIcon::Unlock);
}

void HeadIconBox::Describe(engine::TypeInfo<HeadIconBox>& type) {
  type.Field("ID", &HeadIconBox::ID).Field("Resource", &HeadIconBox::Resource).Field("Name", &HeadIconBox::Name);
  type.Field("Unlock", &HeadIconBox::Unlock);
}

void UserTitle::Describe(engine::TypeInfo<UserTitle>& type) {
  type.Field("ID", &UserTitle::ID).Field("Icon", &UserTitle::Icon).Field("Name", &UserTitle::Name);
  type.Field("Activity_Game", &UserTitle::Activity_Game).Field("Unlock", &UserTitle::Unlock);
}

void BordAction::Describe(engine::TypeInfo<BordAction>& type) {
  type.Field("ID", &BordAction::ID).Field("Icon", &BordAction::Icon).Field("Name", &BordAction::Name);
  type.Field("Activity_Game", &BordAction::Activity_Game).Field("Unlock", &BordAction::Unlock);
}

void CharactorInteraction::Describe(engine::TypeInfo<CharactorInteraction>& type) {
  using Self = CharactorInteraction;
  type.Field("ID", &Self::ID).Field("Icon", &Self::Icon).Field("Name", &Self::Name);
  type.Field("Description", &Self::Description).Field("Unlock", &Self::Unlock);
}

void VipExp::Describe(engine::TypeInfo<VipExp>& type) {
  type.Field("Exp", &VipExp::Exp).Field("Source", &VipExp::Source);
}

DayVipExp DayVipExp::Of(const vipmod::OneDayVipExp& day) {
  DayVipExp record{.Exp = day.exp(), .TodayExpireVipExp = day.todayexpirevipexp()};
  for (const vipmod::VipExp& each : day.expbysource()) record.ExpBySource.push_back({each.exp(), each.source()});
  return record;
}

void DayVipExp::Describe(engine::TypeInfo<DayVipExp>& type) {
  type.Field("Exp", &DayVipExp::Exp).Field("ExpBySource", &DayVipExp::ExpBySource);
  type.Field("TodayExpireVipExp", &DayVipExp::TodayExpireVipExp);
}

void TimedRmb::Describe(engine::TypeInfo<TimedRmb>& type) {
  type.Field("Value", &TimedRmb::Value).Field("Time", &TimedRmb::Time);
}

}  // namespace Tolvane::Mirel::Data::Entity
