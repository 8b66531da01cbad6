#include "battle/levels/modes/BasicActivityPlayMode.h"

#include "battle/levels/ManagerCache.h"
#include "battle/levels/model/InstanceSettingData.h"
#include "battle/levels/modes/APInfoHelper.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "config/Constants.h"
#include "core/GUtilTime.h"
#include "engine/core/Services.h"
#include "engine/files/Settings.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/RankData.h"
#include "proto/activity_play.pb.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using Data::Entity::ActivityPlayModeData;
using Data::Entity::RankData;
using Mode = BasicActivityPlayMode;

struct Rankings {
  std::vector<Mode::RankPtr> all;
};

std::string MultiplierKey() { return "com.brevandor.ap3MultyTime_" + Data::NetIO::ProtocolConstant::Instance().RoleID; }

template <class T>
const T* ElementAt(const std::vector<T>& list, int index) {
  return index >= 0 && index < std::ssize(list) ? &list[index] : nullptr;
}

}  // namespace

// A team of an earlier activity may hold mercenaries that are no longer hired.
void Mode::Init() {
  InitAs(ModeType::activity);
  const ManagerCache::TypeCacheTeam* team = ManagerCache::getCacheTeam(static_cast<int>(modeType));
  if (team && team->serial != CurrentUser().getActivityPlay().Serial()) ClearCache();
}

// Where the player stands

const ActivityPlayModeData& Mode::Record() {
  static const ActivityPlayModeData kEmpty(Data::Entity::ActivityPlayModeType::ActivityPlayMode2);
  const ActivityPlayModeData::Ptr& record = CurrentUser().getActivityPlay().ActivityData();
  return record ? *record : kEmpty;
}

int Mode::GetCurrentFloor(int) const { return Record().Floor(); }
int Mode::GetMaxFloor(int) const { return Record().MaxFloor(); }
const Mode::Levels& Mode::LevelsOf(int) const { return GetCurrentFloorLevelInfo(); }
const Mode::Buffs& Mode::CurrentLevelBuff(int) const { return GetBuffStatus(); }
ActionResult Mode::CanGetReward(int) const { return ActionResult::succ; }
ActionResult Mode::CanGotoNextFloor(int) const { return ActionResult::succ; }

int64_t Mode::GetResetCD() const {
  constexpr int64_t kTicksPerSecond = 10'000'000;
  constexpr double kLongestWait = 1e9;  // seconds; keeps a wrong time of the server from overflowing
  const int64_t lastReset = CurrentUser().getActivityPlay().LastResetTime();
  if (lastReset == 0) return 0;
  const double end = static_cast<double>(lastReset) + Constants::Number("ACTIVITY_GAMES_RESET_CD");
  const double left = std::clamp(end - static_cast<double>(GUtilTime::toUtcTimestamp()), 0.0, kLongestWait);
  return static_cast<int64_t>(left) * kTicksPerSecond;
}

// The player's choice

void Mode::SetLevel(int levelIndex, int r5RoundType) {
  currentLevelIndex = levelIndex - 1;
  currentR5RoundType = r5RoundType;
  const auto* level = ElementAt(LevelsOf(r5RoundType), currentLevelIndex);
  SetInstance(level ? level->LevelId : 0);
}

void Mode::ChooseCurrentLevelAndBuff(int levelIndex, int buffIndex) {
  currentLevelIndex = levelIndex;
  currentBuffIndex = buffIndex;
}

int Mode::APMultTimes() const {
  const int times = engine::Settings::GetInt(MultiplierKey(), 1);
  return times > 1 && times <= Constants::Number("ACTIVITY_GAME_MAX_LOOT_MULTI") ? times : 1;
}

void Mode::SetAPMultTimes(int times) { engine::Settings::SetText(MultiplierKey(), std::to_string(times)); }

int64_t Mode::GetBuffID() const {
  const auto* buff = ElementAt(GetBuffStatus(), currentBuffIndex);
  return buff ? buff->BuffId : 0;
}

int Mode::GetR5DifficultByRoundType(int r5RoundType) const {
  if (RuleType != ActivityPlayModeRuleType::rule5 || r5RoundType < 1 || r5RoundType > 4) return -1;
  return r5RoundType <= 2 ? 1 : 2;
}

bool Mode::GetR5IsSpByType(int r5RoundType) const {
  return RuleType == ActivityPlayModeRuleType::rule5 && (r5RoundType == 2 || r5RoundType == 4);
}

// The start

ActionResult Mode::IsAllow2Fight() const {
  return state == PlayModeState::ShowDetail ? ActionResult::succButNeedMoreCheck : ActionResult::playmodeStateCondFail;
}

ActionResult Mode::IsAble2SelectCard() const {
  const int multiple = Data::Entity::APInfoHelper::GetCurrentApMultyTime(GetInstanceID());
  return CheckEntry(CurrentPlayer().ActivityStamina(), multiple);
}

IPlayMode::Request Mode::MakeStartRequest() const {
  using engine::Text::Of;
  const std::string buff = Of(GetBuffID());
  return std::make_shared<Data::NetIO::ActivityPlayStartBattle>(Of(GetInstanceID()), Of(GetFloor()), buff,
                                                                Of(GetR5DifficultByRoundType(currentR5RoundType)),
                                                                Of(GetR5IsSpByType(currentR5RoundType)), buff);
}

int Mode::MonsterLevel() const { return CurrentPlayer().Level(); }

void Mode::ParseInstanceSettingData(const std::string& jsonStr) {
  NormalMode::ParseInstanceSettingData(jsonStr);
  if (mc.eData) mc.eData->SetMonsterLevel(MonsterLevel());
}

// The rankings

const std::vector<Mode::RankPtr>& Mode::GetRankData() { return engine::Services::Get<Rankings>().all; }

Mode::RankPtr Mode::GetRankDataByType(int type) {
  const auto found = std::ranges::find(GetRankData(), type, &RankData::RankType);
  return found != GetRankData().end() ? *found : nullptr;
}

void Mode::SetRankDatas(const apmod::RankDatas& rawData) {
  auto& all = engine::Services::Get<Rankings>().all;
  all.clear();
  for (const apmod::RankData& data : rawData.datas()) {
    all.push_back(std::make_shared<RankData>(RankData::Of(data)));
    all.back()->RankPage = data.rankpage();
  }
}

}  // namespace Tolvane::Mirel::Playmode
