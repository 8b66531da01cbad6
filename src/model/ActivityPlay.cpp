#include "model/ActivityPlay.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGames.h"
#include "core/GUtilTime.h"
#include "core/GUtilUpdate.h"
#include "model/ObservablePlayer.h"
#include "model/UserInfo.h"
#include "proto/timer.pb.h"

namespace Tolvane::Mirel::Data::Entity {

ActivityPlay::ActivityPlay() {
  GUtilUpdate::addUpdateDelat({this, &ActivityPlay::RefreshCurrentRemainSeconds}, 1, false);
}

void ActivityPlay::RefreshCurrentRemainSeconds() {
  if (ActOpen_ && endTimeStamp_ != 0 && GUtilTime::toUtcTimestamp() > endTimeStamp_) ActOpen_ = false;
}

void ActivityPlay::setContent(const ActivityPlay& Act) {
  using Self = ActivityPlay;
  const auto take = [&](auto... fields) { ((this->*fields = Act.*fields), ...); };
  take(&Self::IsOpen_, &Self::ActOpen_, &Self::IsDelayOpen_, &Self::Serial_, &Self::UnlockStory_);
  take(&Self::ActivityStaminaInit_, &Self::ActivityStaminaDaily_, &Self::ConsumedStamina_, &Self::TotalCurrency_);
  take(&Self::LastResetTime_, &Self::ActivityAttribute_);
  take(&Self::AccelerateInstanceSet_, &Self::AccelerateInstanceList_, &Self::BattleCount_, &Self::BattleMax_);
  if (const TypeCsvActivityGames* row = Serial_ ? ManagerCsv::GetInstance().GetActivityGames(Serial_) : nullptr) {
    CsvActivityGames_ = row;
    const timermod::TimeData* time = TimeInfoHelper::GetTimeDatas(row->time_id);
    endTimeStamp_ = time ? time->endtime() : 0;
  }
  if (!ActOpen_) UserInfo::GetInstance().GetPlayer().SetActivityStamina(0);
  SelfChange();
}

}  // namespace Tolvane::Mirel::Data::Entity
