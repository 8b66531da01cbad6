// The player's record, for scripts.
#include <map>

#include "engine/types/TypeInfo.h"
#include "engine/viewmodel/ViewModel.h"
#include "model/UserInfo.h"
#include "model/activities/Activity.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/bag/Package.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Achievement.h"
#include "model/progress/Progress.h"
#include "model/progress/Quest.h"
#include "model/progress/Story.h"
#include "model/servants/ServantCore.h"
#include "model/shop/OrderInfo.h"
#include "model/shop/RecycleShop.h"
#include "model/shop/ShopAllSets.h"
#include "proto/rate.pb.h"
#include "proto/timer.pb.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// What can be watched cannot be copied: scripts hand over one that they have made, or one that they were shown.
template <auto take, class Record>
void Take(UserInfo& info, const Value& record) {
  const auto made = record.As<std::shared_ptr<Record>>();
  (info.*take)(made ? *made : *record.As<Ref<Record>>());
}

// What a script subscribes is bound to the record from the start.
Value AlreadyBound(UserInfo&, const Value& binding) { return binding; }

// Scripts know no messages. They get maps of these, by id.

struct TimeWindow {
  int64_t StartTime = 0, EndTime = 0, CloseTime = 0;
  bool operator==(const TimeWindow&) const = default;

  static void Describe(engine::TypeInfo<TimeWindow>& type) {
    type.Constructor<>();
    FIELDS(StartTime, EndTime, CloseTime);
  }
};
using TimeWindows = std::map<int64_t, TimeWindow>;

TimeWindows WindowsOf(const UserInfo& info) {
  TimeWindows windows;
  if (!info.TimeDatas()) return windows;
  for (const auto& [id, time] : info.TimeDatas()->data())
    windows[id] = {time.starttime(), time.endtime(), time.closetime()};
  return windows;
}

void SetWindows(UserInfo& info, const TimeWindows& windows) {
  timermod::TimeDatas datas;
  for (const auto& [id, window] : windows) {
    timermod::TimeData& time = (*datas.mutable_data())[id];
    time.set_starttime(window.StartTime);
    time.set_endtime(window.EndTime);
    time.set_closetime(window.CloseTime);
  }
  info.SetTimeDatas(datas);
}

struct DrawRate {
  int64_t RateID = 0;
  int NextMainTarget = 0, TotalDrawNum = 0;
  bool FirstRestrict = false;
  bool operator==(const DrawRate&) const = default;

  static void Describe(engine::TypeInfo<DrawRate>& type) {
    type.Constructor<>();
    FIELDS(RateID, NextMainTarget, TotalDrawNum, FirstRestrict);
  }
};

using DrawRates = std::map<int64_t, DrawRate>;

DrawRates RatesOf(const UserInfo& info) {
  DrawRates rates;
  for (const auto& [id, rate] : info.RateInfos().ratemap())
    rates[id] = {rate.rateid(), rate.nextmaintarget(), rate.totaldrawnum(), rate.firstrestrict()};
  return rates;
}

void SetRates(UserInfo& info, const DrawRates& rates) {
  ratemod::RateInfos infos;
  for (const auto& [id, each] : rates) {
    ratemod::RateInfo& rate = (*infos.mutable_ratemap())[id];
    rate.set_rateid(each.RateID);
    rate.set_nextmaintarget(each.NextMainTarget);
    rate.set_totaldrawnum(each.TotalDrawNum);
    rate.set_firstrestrict(each.FirstRestrict);
  }
  info.SetRateInfos(infos);
}

}  // namespace

void UserInfo::Describe(engine::TypeInfo<UserInfo>& type) {
  STATICS(GetInstance, Dispose);
  METHODS(GetPlayer, GetServantInfo, GetPackage, GetProgress, GetMails, GetExpedition, GetAchievement, GetQuest,
          GetShopAllSets, GetRecycleShop, GetOrderInfo, getActivity, GetGuild, getActivityPlay, getStory);
  type.Method("AddBinding", &AlreadyBound);
  FIELDS(VmList);
  type.Method("SetObservablePlayer", &Take<&UserInfo::SetObservablePlayer, ObservablePlayer>);
  type.Method("SetPlayerGuild", &Take<&UserInfo::SetPlayerGuild, ObservablePlayerGuild>);
  type.Method("SetActivity", &Take<&UserInfo::SetActivity, Activity>);
  type.Method("SetActivityPlay", &Take<&UserInfo::SetActivityPlay, ActivityPlay>);
  type.Method("UpdatePlayer", &Take<&UserInfo::UpdatePlayer, ObservablePlayer>);
  METHODS(SetServantInfo, SetProgress, SetAchievement);
  type.Property("TimeDatas", &WindowsOf, &SetWindows).Property("RateInfos", &RatesOf, &SetRates);
  type.Property("FashionID", &UserInfo::FashionID, &UserInfo::SetFashionID);
  type.Property("LastTimeUserLevel", &UserInfo::LastTimeUserLevel, &UserInfo::SetLastTimeUserLevel);
  type.Property("LastTimeUserExp", &UserInfo::LastTimeUserExp, &UserInfo::SetLastTimeUserExp);
  FIELDS(CurrentCombatScoreBeforeBattle, UnLockChallenge, UnLockChapter, IsFirstRestrict, BattleSaveData, servantPower,
         test_code);
  METHODS(GetTestCode, SetExpedition, SetMailHaveReaded, RemoveMailHasAttach);
}

}  // namespace Tolvane::Mirel::Data::Entity
