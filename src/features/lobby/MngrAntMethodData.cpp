#include "features/lobby/MngrAntMethodData.h"

#include "config/TypeCsvServantStarInfo.h"
#include "core/GlobalObjects.h"
#include "core/UtilLog.h"
#include "engine/base/DateTime.h"
#include "engine/ui/Widget.h"
#include "features/growth/development/SingleServantEvent.h"
#include "features/growth/equipment/RankUpPanelData.h"
#include "features/growth/favour/StarUpSuccPanel.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/lesson/GuideRound.h"
#include "features/lobby/UnlockNotificationPanel.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "model/guide/LessonTrigger.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane {
namespace {

using namespace Mirel::Guide;
using namespace Mirel::View::Panel;
using Items = MngrAntMethodData;
using AssetsType = AssetsManager::AssetsType;

std::string Now() { return engine::Time::ToLocal(engine::Time::Utc()).Format("yyyy-MM-dd HH:mm:ss"); }

Ref<UIPanelSingle> PanelOf(const Items::Loader& loader) {
  return GlobalObjects::MainUIRoot && loader ? loader->GetUIPanelSingle(AssetsType::UIPrefab) : nullptr;
}

// The table has ten-thousandths; one decimal is shown.
float Growth(int64_t value) { return static_cast<float>(value / 1000) / 10; }

}  // namespace

float Items::IMngrAntMethod_ShowGuide::SortID() const {
  constexpr int kUrgentLesson = 10;
  constexpr float kAfterLevelUps = 1000;
  return trigger && trigger->recID == kUrgentLesson ? 0 : kAfterLevelUps;
}

bool Items::IMngrAntMethod_ShowGuide::IsDoneOver() const {
  const GuideLessonExecutor& lessons = GuideLessonExecutor::GetInstance();
  return !trigger || !lessons.CurrentLessonTree || !lessons.isRunning();
}

bool Items::IMngrAntMethod_ShowGuide::WaitsFor(const IMngrAntMethod& other) const {
  const GuideLessonTree& lesson = *GuideLessonExecutor::GetInstance().CurrentLessonTree;
  const GuideRound* round = lesson.CurrentRound();
  return round && round->triggerType == UIBtnType::lootpanel_close &&
         dynamic_cast<const IMngrAntMethod_ShowAward*>(&other);
}

void Items::IMngrAntMethod_ShowGuide::Done() {
  if (!trigger || std::exchange(hasStarted, true)) return;
  GuideLessonExecutor::GetInstance().StartForceGuideLesson(trigger->recID);
  if (trigger->allowAutoTrigger && trigger->recID < DataModel::LessonTrigger::MaxMainRecID)
    GuideLessonProgressRecorder::GetInstance().UpdateMainRecIDWhenAutoTriggerFinish();
  UtilLog::LogWarning("trigger.recID >> {}", trigger->recID);
  UtilLog::LogWarning("引导动画{}   trigger.recID:{}", Now(), trigger->recID);
}

void Items::IMngrAntMethod_ShowRankUp::Done() {
  const Ref<UIPanelSingle> panel = PanelOf(loadingUIPanelSign);
  if (!panel) return;
  view = panel->Owner();
  panel->OpenPanel(data);
}

void Items::IMngrAntMethod_ShowStarUp::Done() {
  const Ref<StarUpSuccPanel> panel = data && beforedata ? PanelOf(loadingUIPanelSign).As<StarUpSuccPanel>() : nullptr;
  if (!panel) return;
  view = panel->Owner();
  const TypeCsvServantStarInfo& before = *beforedata;
  const int64_t servant = SingleServantEvent::GetInstance().servantInfo->id;
  panel->OpenPanel(
      servant, StarLevel, Growth(before.hp_grow), Growth(data->hp_grow), Growth(before.physical_attack_grow),
      Growth(data->physical_attack_grow), Growth(before.physical_defense_grow), Growth(data->physical_defense_grow),
      Growth(before.magical_attack_grow), Growth(data->magical_attack_grow), Growth(before.magical_defense_grow),
      Growth(data->magical_defense_grow), [] { SingleServantEvent::GetInstance().Rebind(); });
}

void Items::IMngrAntMethod_ShowUnlockNotificationPanel::Done() {
  const auto panel = m_Data ? UnlockNotificationPanel::GetInstance() : nullptr;
  if (!panel) return;
  const auto isOpen = std::make_shared<bool>(true);
  isOpen_ = isOpen;
  panel->OpenPanel(*m_Data, {}, [isOpen] { *isOpen = false; });
  UtilLog::LogWarning("解锁通知动画{}", Now());
}

bool Items::IMngrAntMethod_Sweep::IsDoneOver() const { return SweepPanel::IsClose(); }

void Items::IMngrAntMethod_Sweep::Done() {
  const auto panel = GlobalObjects::MainUIRoot ? SweepPanel::GetInstance() : nullptr;
  if (!panel) return;
  panel->OpenPanel(instanceID, sweepType, onCloseEvent);
  UtilLog::LogWarning("扫荡动画{}", Now());
}

}  // namespace Tolvane
