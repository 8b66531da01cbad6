#include "model/activities/ActivityPlay.h"

#include "config/NeededRow.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvInstanceSet.h"
#include "core/GUtilTime.h"
#include "core/GUtilUpdate.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "proto/Reading.h"
#include "proto/activity_play.pb.h"
#include "proto/timer.pb.h"

namespace Tolvane::Mirel::Data::Entity {

ActivityPlay::ActivityPlay() {
  GUtilUpdate::addUpdateDelat({this, &ActivityPlay::RefreshCurrentRemainSeconds}, 1, false);
}

// The time windows may arrive after the state, so the end is not kept.
void ActivityPlay::RefreshCurrentRemainSeconds() {
  if (!ActOpen_ || !CsvActivityGames_) return;
  const timermod::TimeData* time = TimeInfoHelper::GetTimeDatas(CsvActivityGames_->time_id);
  if (time && time->endtime() != 0 && GUtilTime::toUtcTimestamp() > time->endtime()) ActOpen_ = false;
}

// What replies say

namespace {

void Hire(const apmod::ActivityGameInstance::Mercenary& reply) {
  auto& hired = UserInfo::GetInstance().GetGuild().HiredMercenaryList()[ObservablePlayerGuild::kActivityPlay];
  hired.clear();
  for (int i = 0; i < reply.servantinstanceproto_size(); ++i)
    hired.emplace_back(reply.servantinstanceproto(i), proto::At(reply.weaponinstance(), i));
}

}  // namespace

ActivityPlay::ActivityPlay(const apmod::ActivityGameInstance& Act) {
  IsOpen_ = Act.isopen();
  ActOpen_ = Act.actopen();
  IsDelayOpen_ = Act.delayopen();
  ActivityStaminaInit_ = Act.activitystaminainit();
  ActivityStaminaDaily_ = Act.activitystaminadaily();
  Serial_ = Act.serial();
  if (!IsOpen_ && !ActOpen_ && !IsDelayOpen_) return;

  CsvActivityGames_ = ManagerCsv::GetInstance().GetActivityGames(Serial_);
  LastResetTime_ = Act.lastresettime();
  TotalCurrency_ = Act.totalcurrency();
  UnlockStory_ = Act.unlockstory();
  ConsumedStamina_ = Act.consumedstamina();

  AccelerateInstanceSet_ = Act.accset().setid();
  BattleCount_ = Act.accset().count();
  for (const apmod::AccSet::Level& level : Act.accset().levels())
    AccelerateInstanceList_.push_back({level.id(), level.sweep()});
  const auto* set =
      AccelerateInstanceSet_ != 0 ? NeededRow(&ManagerCsv::GetInstanceSet, AccelerateInstanceSet_) : nullptr;
  if (set) BattleMax_ = set->instance_set_enter_limit;
  if (!ActOpen_) return;

  Hire(Act.mercenaryinfo());
  ActivityAttribute_ = std::make_shared<Entity::ActivityAttribute>(
      Entity::ActivityAttribute{.LastTimeReset = Act.attributelastrest(),
                                .AttributePointNow = Act.attributepointnow(),
                                .AttributePointMax = Act.attributepointmax(),
                                .AttrResetCount = Act.attrresetcount(),
                                .AttributeLevel = {Act.attributelevel().begin(), Act.attributelevel().end()}});
}

void ActivityPlay::setContent(const ActivityPlay& Act) {
  using Self = ActivityPlay;
  const auto take = [&](auto... fields) { ((this->*fields = Act.*fields), ...); };
  take(&Self::IsOpen_, &Self::ActOpen_, &Self::IsDelayOpen_, &Self::Serial_, &Self::UnlockStory_);
  take(&Self::ActivityStaminaInit_, &Self::ActivityStaminaDaily_, &Self::ConsumedStamina_, &Self::TotalCurrency_);
  take(&Self::LastResetTime_, &Self::ActivityAttribute_);
  take(&Self::AccelerateInstanceSet_, &Self::AccelerateInstanceList_, &Self::BattleCount_, &Self::BattleMax_);
  const auto* row = Serial_ != 0 ? NeededRow(&ManagerCsv::GetActivityGames, Serial_) : nullptr;
  if (row) CsvActivityGames_ = row;
  if (!ActOpen_) UserInfo::GetInstance().GetPlayer().SetActivityStamina(0);
  SelfChange();
}

void ActivityPlay::SetSerial(int serial) {
  Serial_ = serial;
  CsvActivityGames_ = ManagerCsv::GetInstance().GetActivityGames(serial);
  SelfChange();
}

int64_t ActivityPlay::EndTimeToStamp(std::string_view timestring) {
  const auto date = engine::DateTime::Parse(timestring, "yyyyMMddHHmmss");
  return date ? date->Unix() : 0;
}

void ActivityPlay::Describe(engine::TypeInfo<ActivityPlay>& type) {
  using Self = ActivityPlay;
  type.Constructor<>();
  PROPERTY(IsOpen);
  PROPERTY(ActOpen);
  PROPERTY(IsDelayOpen);
  PROPERTY(Serial);
  PROPERTY(UnlockStory);
  PROPERTY(ActivityStaminaInit);
  PROPERTY(ActivityStaminaDaily);
  PROPERTY(ConsumedStamina);
  PROPERTY(TotalCurrency);
  PROPERTY(LastResetTime);
  PROPERTY(AccelerateInstanceSet);
  PROPERTY(BattleCount);
  PROPERTY(BattleMax);
  METHODS(IsFirstTimeEnter);
}

}  // namespace Tolvane::Mirel::Data::Entity
