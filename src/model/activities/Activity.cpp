#include "model/activities/Activity.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvActivity.h"
#include "core/GUtilTime.h"
#include "engine/types/TypeInfo.h"
#include "proto/activity.pb.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

constexpr int kDraws = 6, kFreeGoldTens = 23;  // types of activities

}  // namespace

// One activity

DrawActivityData::DrawActivityData(int64_t drawBaseID, int64_t drawActivityEndTime)
    : DrawBaseID(drawBaseID), DrawActivityEndTime(drawActivityEndTime) {
  const auto rows = ManagerCsv::GetInstance().GetActivitys(drawBaseID);
  if (!rows.empty()) CsvActivityData = rows[0];
}

bool DrawActivityData::isDrawActivityOpen() const {
  return DrawBaseID != 0 && DrawActivityEndTime != 0 && GUtilTime::toUtcTimestamp() <= DrawActivityEndTime;
}

// All that run

Activity::Activity(const Protos& running) {
  for (const activitymod::ActivityInstanceProto& activity : running) {
    ActIds.push_back(activity.baseid());
    if (activity.activitytype() == kDraws) DrawActivityDatas.emplace_back(activity.baseid(), activity.endtime());
    if (activity.activitytype() == kFreeGoldTens)
      SpFree10GoldDrawActivityDatas.emplace_back(activity.baseid(), activity.endtime());
  }
}

void Activity::setContent(const Activity& act) {
  DrawActivityDatas = act.DrawActivityDatas;
  SpFree10GoldDrawActivityDatas = act.SpFree10GoldDrawActivityDatas;
  ActIds = act.ActIds;
}

// Which are open

namespace {

using Activities = std::vector<DrawActivityData>;

bool AnyOpen(const Activities& activities) {
  return std::ranges::any_of(activities, &DrawActivityData::isDrawActivityOpen);
}

bool IsOpen(const Activities& activities, int64_t id) {
  return std::ranges::any_of(activities,
                             [&](const auto& each) { return each.DrawBaseID == id && each.isDrawActivityOpen(); });
}

int64_t FirstOpen(const Activities& activities, int TypeCsvActivity::* column, int value) {
  for (const DrawActivityData& each : activities) {
    const TypeCsvActivity* row = each.CsvActivityData;
    if (row && row->*column == value && each.isDrawActivityOpen()) return each.DrawBaseID;
  }
  return -1;
}

}  // namespace

bool Activity::IsDrawActivityOpen() const { return AnyOpen(DrawActivityDatas); }
bool Activity::IsDrawActivityOpen(int64_t actID) const { return IsOpen(DrawActivityDatas, actID); }
bool Activity::IsFreeGold10DrawActivityOpen() const { return AnyOpen(SpFree10GoldDrawActivityDatas); }
bool Activity::IsFreeGold10DrawActivityOpen(int64_t actID) const {
  return IsOpen(SpFree10GoldDrawActivityDatas, actID);
}

int64_t Activity::GetDrawActReplaceGoldDraw() const {
  return FirstOpen(DrawActivityDatas, &TypeCsvActivity::argument5, 2);
}
int64_t Activity::GetDrawActReplaceDiamondDraw() const {
  return FirstOpen(DrawActivityDatas, &TypeCsvActivity::argument5, 3);
}
int64_t Activity::GetDrawActFreeGoldTenDraw() const {
  return FirstOpen(SpFree10GoldDrawActivityDatas, &TypeCsvActivity::type, kFreeGoldTens);
}

void Activity::Describe(engine::TypeInfo<Activity>& type) {
  using Any = bool (Activity::*)() const;
  using One = bool (Activity::*)(int64_t) const;
  type.Constructor<>().Method("IsDrawActivityOpen", Any(&Activity::IsDrawActivityOpen));
  type.Method("IsDrawActivityOpen", One(&Activity::IsDrawActivityOpen));
  type.Method("IsFreeGold10DrawActivityOpen", Any(&Activity::IsFreeGold10DrawActivityOpen));
  type.Method("IsFreeGold10DrawActivityOpen", One(&Activity::IsFreeGold10DrawActivityOpen));
  METHODS(GetDrawActReplaceGoldDraw, GetDrawActReplaceDiamondDraw, GetDrawActFreeGoldTenDraw);
  FIELDS(ActIds);
}

}  // namespace Tolvane::Mirel::Data::Entity
