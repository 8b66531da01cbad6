// The player's record, for scripts.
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
void Take(Ref<UserInfo> info, const Value& record) {
  const auto made = record.As<std::shared_ptr<Record>>();
  ((*info).*take)(made ? *made : *record.As<Ref<Record>>());
}

// What a script subscribes is bound to the record from the start.
Value AlreadyBound(Ref<UserInfo>, const Value& binding) { return binding; }

// Scripts know no messages. They get lists of these, by id, which they may change and set again.

struct TimeWindow {
  int64_t ID = 0, StartTime = 0, EndTime = 0, CloseTime = 0;

  static void Describe(engine::TypeInfo<TimeWindow>& type) {
    type.Field("ID", &TimeWindow::ID).Field("StartTime", &TimeWindow::StartTime);
    type.Field("EndTime", &TimeWindow::EndTime).Field("CloseTime", &TimeWindow::CloseTime);
  }
};

std::vector<TimeWindow> WindowsOf(Ref<UserInfo> info) {
  std::vector<TimeWindow> windows;
  if (!info->TimeDatas()) return windows;
  for (const auto& [id, time] : info->TimeDatas()->data())
    windows.push_back({id, time.starttime(), time.endtime(), time.closetime()});
  std::ranges::sort(windows, {}, &TimeWindow::ID);
  return windows;
}

void SetWindows(Ref<UserInfo> info, const std::vector<TimeWindow>& windows) {
  timermod::TimeDatas datas;
  for (const TimeWindow& window : windows) {
    timermod::TimeData& time = (*datas.mutable_data())[window.ID];
    time.set_starttime(window.StartTime);
    time.set_endtime(window.EndTime);
    time.set_closetime(window.CloseTime);
  }
  info->SetTimeDatas(datas);
}

struct DrawRate {
  int64_t RateID = 0;
  int NextMainTarget = 0, TotalDrawNum = 0;
  bool FirstRestrict = false;

  static void Describe(engine::TypeInfo<DrawRate>& type) {
    type.Field("RateID", &DrawRate::RateID).Field("NextMainTarget", &DrawRate::NextMainTarget);
    type.Field("TotalDrawNum", &DrawRate::TotalDrawNum).Field("FirstRestrict", &DrawRate::FirstRestrict);
  }
};

std::vector<DrawRate> RatesOf(Ref<UserInfo> info) {
  std::vector<DrawRate> rates;
  for (const auto& [id, rate] : info->RateInfos().ratemap())
    rates.push_back({id, rate.nextmaintarget(), rate.totaldrawnum(), rate.firstrestrict()});
  std::ranges::sort(rates, {}, &DrawRate::RateID);
  return rates;
}

void SetRates(Ref<UserInfo> info, const std::vector<DrawRate>& rates) {
  ratemod::RateInfos infos;
  for (const DrawRate& each : rates) {
    ratemod::RateInfo& rate = (*infos.mutable_ratemap())[each.RateID];
    rate.set_rateid(each.RateID);
    rate.set_nextmaintarget(each.NextMainTarget);
    rate.set_totaldrawnum(each.TotalDrawNum);
    rate.set_firstrestrict(each.FirstRestrict);
  }
  info->SetRateInfos(infos);
}

}  // namespace

void UserInfo::Describe(engine::TypeInfo<UserInfo>& type) {
  type.Static("GetInstance", &UserInfo::GetInstance).Static("Dispose", &UserInfo::Dispose);
  type.Method("GetPlayer", &UserInfo::GetPlayer).Method("GetServantInfo", &UserInfo::GetServantInfo);
  type.Method("GetPackage", &UserInfo::GetPackage).Method("GetProgress", &UserInfo::GetProgress);
  type.Method("GetMails", &UserInfo::GetMails).Method("GetExpedition", &UserInfo::GetExpedition);
  type.Method("GetAchievement", &UserInfo::GetAchievement).Method("GetQuest", &UserInfo::GetQuest);
  type.Method("GetShopAllSets", &UserInfo::GetShopAllSets).Method("GetRecycleShop", &UserInfo::GetRecycleShop);
  type.Method("GetOrderInfo", &UserInfo::GetOrderInfo).Method("getActivity", &UserInfo::getActivity);
  type.Method("GetGuild", &UserInfo::GetGuild).Method("getActivityPlay", &UserInfo::getActivityPlay);
  type.Method("getStory", &UserInfo::getStory);
  type.Static("AddBinding", &AlreadyBound).Field("VmList", &UserInfo::VmList);

  type.Static("SetObservablePlayer", &Take<&UserInfo::SetObservablePlayer, ObservablePlayer>);
  type.Static("SetPlayerGuild", &Take<&UserInfo::SetPlayerGuild, ObservablePlayerGuild>);
  type.Static("SetActivity", &Take<&UserInfo::SetActivity, Activity>);
  type.Static("SetActivityPlay", &Take<&UserInfo::SetActivityPlay, ActivityPlay>);
  type.Static("UpdatePlayer", &Take<&UserInfo::UpdatePlayer, ObservablePlayer>);
  type.Method("SetServantInfo", &UserInfo::SetServantInfo).Method("SetProgress", &UserInfo::SetProgress);
  type.Method("SetAchievement", &UserInfo::SetAchievement);
  type.Static("TimeDatas", &WindowsOf).Static("SetTimeDatas", &SetWindows);
  type.Static("RateInfos", &RatesOf).Static("SetRateInfos", &SetRates);

  type.Property("FashionID", &UserInfo::FashionID, &UserInfo::SetFashionID);
  type.Property("LastTimeUserLevel", &UserInfo::LastTimeUserLevel, &UserInfo::SetLastTimeUserLevel);
  type.Property("LastTimeUserExp", &UserInfo::LastTimeUserExp, &UserInfo::SetLastTimeUserExp);
  type.Field("CurrentCombatScoreBeforeBattle", &UserInfo::CurrentCombatScoreBeforeBattle);
  type.Field("UnLockChallenge", &UserInfo::UnLockChallenge).Field("UnLockChapter", &UserInfo::UnLockChapter);
  type.Field("IsFirstRestrict", &UserInfo::IsFirstRestrict).Field("BattleSaveData", &UserInfo::BattleSaveData);
  type.Field("servantPower", &UserInfo::servantPower).Field("test_code", &UserInfo::test_code);
  type.Method("GetTestCode", &UserInfo::GetTestCode).Method("SetExpedition", &UserInfo::SetExpedition);
  type.Method("SetMailHaveReaded", &UserInfo::SetMailHaveReaded);
  type.Method("RemoveMailHasAttach", &UserInfo::RemoveMailHasAttach);
}

}  // namespace Tolvane::Mirel::Data::Entity
