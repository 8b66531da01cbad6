#include "battle/levels/BasicPlayMode.h"

#include "battle/levels/PlayModeMngr.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "core/EventEngine.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"
#include "rules/ProgressInfoHelper.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using Data::Entity::ProgressInfoHelper;
using enum PlayModeState;

bool AnyFilled(const IPlayMode::Selection& slots) {
  return std::ranges::any_of(slots, [](int64_t id) { return id != 0; });
}

// A task runs on the manager, so it has to keep its mode alive by itself.
engine::Routine KeepingAlive(std::shared_ptr<BasicPlayMode> mode, engine::Routine task) { co_await task; }

}  // namespace

void BasicPlayMode::Renew(int64_t instID) {
  startTime = GUtilTime::toUtcTimestamp();
  SetInstance(instID);
  state = Empty;
  selectedSvCardIDArr = {};
  selectedSvBelongToRoleArr = {};
  selectedSvWeaponIDArr = {};
  Init();
}

void BasicPlayMode::Init() { InitAs(ModeType::basic); }

void BasicPlayMode::InitAs(ModeType kind) {
  modeType = kind;
  CacheLoad();
}

// The level

void BasicPlayMode::SetInstance(int64_t instID) { instTableData = GameTables().GetInstance(instID); }

int64_t BasicPlayMode::GetInstanceID() const { return instTableData ? instTableData->ID : 0; }
int64_t BasicPlayMode::GetChapterID() const { return instTableData ? instTableData->instance_set_attached : 0; }
int64_t BasicPlayMode::GetRestrictID() const { return instTableData ? instTableData->instance_restrict : 0; }

bool BasicPlayMode::IsFirstGuideBattle() const {
  constexpr int64_t kFirstGuideBattle = 3150001001;
  return GetInstanceID() == kFirstGuideBattle;
}

const Data::Entity::ObservableSingleLevel* BasicPlayMode::instProgress() const {
  return CurrentUser().GetProgress().GetLevelByID(GetInstanceID());
}

// Checks

ActionResult BasicPlayMode::IsAllow2Fight() const {
  if (state != ShowDetail) return ActionResult::playmodeStateCondFail;
  if (!instTableData) return ActionResult::undefinedException;
  const int limit = instTableData->instance_enter_limit;
  const bool isUnlimited =
      limit <= 0 || instTableData->instance_type == GlobalConstant::INSTANCE_TYPE_ACTIVITY_ACCELERATE;
  const int fought = instProgress() ? instProgress()->BattleCount() : 0;
  if (isUnlimited || fought < limit) return ActionResult::succButNeedMoreCheck;
  UtilLog::Log("instProgress.BattleCount={}", fought);
  UtilLog::Log("instTableData.instance_enter_limit={}", limit);
  return ActionResult::battleCountFail;
}

ActionResult BasicPlayMode::IsAble2SelectCard() const { return CheckEntry(CurrentPlayer().Stamina(), 1); }

ActionResult BasicPlayMode::CheckEntry(int stamina, int multiple) const {
  if (const ActionResult fight = IsAllow2Fight(); fight != ActionResult::succButNeedMoreCheck) return fight;
  if (!instTableData) return ActionResult::undefinedException;
  const int64_t cost = int64_t{instTableData->instance_stamina_enter} + instTableData->instance_stamina_victory;
  return stamina < cost * multiple ? ActionResult::staminaCondFail : ActionResult::succ;
}

ActionResult BasicPlayMode::IsAble2BeginGame() const {
  if (state != SelectCard) return ActionResult::playmodeStateCondFail;
  if (!AnyFilled(selectedSvCardIDArr) && !IsSelectCardRestricted()) return ActionResult::svSelectCondFail;
  return AnyFilled(selectedSvWeaponIDArr) ? ActionResult::succ : ActionResult::wpSelectCondFail;
}

ActionResult BasicPlayMode::IsAllowShowSweepGameOnce() const {
  return ProgressInfoHelper::IsAllowShowSweepGameOnce(GetInstanceID());
}

ActionResult BasicPlayMode::IsAllowShowSweepGameMultiTime() const {
  return ProgressInfoHelper::IsAllowShowSweepGameMultiTime(GetInstanceID());
}

ActionResult BasicPlayMode::IsAble2SweepGameOnce() const {
  return ProgressInfoHelper::IsAble2SweepGameOnce(GetInstanceID());
}

ActionResult BasicPlayMode::IsAble2SweepGameMultiTime() const {
  return ProgressInfoHelper::IsAble2SweepGameMultiTime(GetInstanceID());
}

// States

void BasicPlayMode::ExpectState(std::initializer_list<PlayModeState> expected, std::string_view complaint) const {
  if (isCheckPreState && std::ranges::count(expected, state) == 0) UtilLog::LogError("{}", complaint);
}

void BasicPlayMode::OnShowDetailReturn() {
  ExpectState({ShowDetail});
  state = Empty;
}

// The player also comes back to it from the archive of a card.
void BasicPlayMode::OnSelectCardBegin() {
  ExpectState({ShowDetail, SelectCard});
  state = SelectCard;
}

// The level's detail screen sets the state when it shows again.
void BasicPlayMode::OnSelectCardReturn() { ExpectState({SelectCard}); }

// Helpers of all stretches

engine::RoutineHandle BasicPlayMode::StartRunTask(engine::Routine task) {
  return mc.rootMono->StartRunTask(KeepingAlive(shared_from_this(), std::move(task)));
}

engine::RoutineHandle BasicPlayMode::StartTransit(engine::Routine task) {
  return mc.rootMono->StartTransit(KeepingAlive(shared_from_this(), std::move(task)));
}

void BasicPlayMode::FireGuideMoment(Guide::Event::UIEvtType moment) const {
  Framework::Event::EventEngine::FireEvent_UIGuide(Guide::Event::GuideUIEvent(moment, std::to_string(GetInstanceID())));
}

}  // namespace Tolvane::Mirel::Playmode
