#include "model/player/ProfileRecords.h"

#include "engine/types/TypeInfo.h"
#include "proto/vip.pb.h"

namespace Tolvane::Mirel::Data::Entity {

void HeadIcon::Describe(engine::TypeInfo<HeadIcon>& type) { FIELDS(ID, Resource, Name, Unlock); }

void HeadIconBox::Describe(engine::TypeInfo<HeadIconBox>& type) { FIELDS(ID, Resource, Name, Unlock); }

void UserTitle::Describe(engine::TypeInfo<UserTitle>& type) { FIELDS(ID, Icon, Name, Activity_Game, Unlock); }

void BordAction::Describe(engine::TypeInfo<BordAction>& type) { FIELDS(ID, Icon, Name, Activity_Game, Unlock); }

void CharactorInteraction::Describe(engine::TypeInfo<CharactorInteraction>& type) {
  FIELDS(ID, Icon, Name, Description, Unlock);
}

void VipExp::Describe(engine::TypeInfo<VipExp>& type) { FIELDS(Exp, Source); }

DayVipExp DayVipExp::Of(const vipmod::OneDayVipExp& day) {
  DayVipExp record{.Exp = day.exp(), .TodayExpireVipExp = day.todayexpirevipexp()};
  for (const vipmod::VipExp& each : day.expbysource()) record.ExpBySource.push_back({each.exp(), each.source()});
  return record;
}

void DayVipExp::Describe(engine::TypeInfo<DayVipExp>& type) { FIELDS(Exp, ExpBySource, TodayExpireVipExp); }

void TimedRmb::Describe(engine::TypeInfo<TimedRmb>& type) { FIELDS(Value, Time); }

}  // namespace Tolvane::Mirel::Data::Entity
