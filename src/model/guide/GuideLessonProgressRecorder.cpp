#include "model/guide/GuideLessonProgressRecorder.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvLessonTrigger.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"
#include "model/progress/Quest.h"

namespace Tolvane::Mirel::Guide {

using DataModel::LessonTrigger;
using Event::UIEvtType;

namespace {

// Moments of a battle that has not been won yet.
constexpr UIEvtType kBeforeTheFirstWin[] = {UIEvtType::StoryLineInstanceOpenDetail, UIEvtType::PreCombatBegin,
                                            UIEvtType::PreCombatOver, UIEvtType::CoreCombatWinFinish,
                                            UIEvtType::CoreCombatLoseFinish};

bool IsLevelOpen(const std::string& levelID) {
  const auto* level = CurrentUser().GetProgress().GetLevelByID(engine::Text::ToInt64(levelID).value_or(0));
  return level && !level->IsClear();
}

}  // namespace

GuideLessonProgressRecorder& GuideLessonProgressRecorder::GetInstance() {
  return engine::Services::Get<GuideLessonProgressRecorder>();
}

// Building it anew

void GuideLessonProgressRecorder::ClearProgress() {
  recMap.clear();
  storyMap.clear();
  uiEvtMap.clear();
  task2triggerMap.clear();
}

void GuideLessonProgressRecorder::BuildProgressFromQuest() {
  ClearProgress();
  for (const TypeCsvLessonTrigger* row : GameTables().GetLessonTriggerAll()) {
    try {
      File(std::make_shared<LessonTrigger>(*row));
    } catch (const std::exception& fault) {
      engine::Log::Error("lesson trigger {} is left out: {}", row->recID, fault.what());
    }
  }
  mainRecID_ = LessonTrigger::MinMainRecID;
  if (IsProgresInfoReady()) UpdateMainRecID();
}

void GuideLessonProgressRecorder::File(const Trigger& trigger) {
  const TypeCsvLessonTrigger& row = trigger->rawData;
  if (!recMap.emplace(trigger->recID, trigger).second)
    return UtilLog::LogError("教学触发器表 存在重复id,recID={}", trigger->recID);
  for (int64_t quest : trigger->questList) task2triggerMap[quest] = trigger;
  if (!row.storyID.empty() && !storyMap.emplace(row.storyID, trigger).second)
    UtilLog::LogError("LessonTrigger内 storyID 配置错误，存在重复ID:" + row.storyID);
  uiEvtMap[trigger->uiEvtID].push_back(trigger);
  trigger->UpdateRecState();
}

void GuideLessonProgressRecorder::Pass(int recID) {
  const auto passed = recMap.extract(recID);
  if (!passed) return;
  const auto event = uiEvtMap.find(passed.mapped()->uiEvtID);
  std::erase(event->second, passed.mapped());
  if (event->second.empty()) uiEvtMap.erase(event);
}

// The forced chain

void GuideLessonProgressRecorder::UpdateMainRecID() {
  UtilLog::Log("=====================");
  UtilLog::Log("=== 强制引导进度扫描 currRecID:{}===", mainRecID_);
  while (mainRecID_ >= LessonTrigger::MinMainRecID && mainRecID_ < LessonTrigger::MaxMainRecID) {
    const int next = PassFinished(mainRecID_);
    if (next == mainRecID_) break;
    mainRecID_ = next;
  }
  PrintProgress();
}

// Passes the record if its quests are reached, and with it the automatic ones before it and those with ids in between.
// Returns the record that follows, or the same one while it is still to be played.
int GuideLessonProgressRecorder::PassFinished(int recID) {
  std::vector<int> chain;
  for (int each = recID; each != LessonTrigger::MaxMainRecID;) {
    const Trigger trigger = GetLessonTriggerByRecID(each);
    if (!trigger || std::ranges::count(chain, each) > 0) {
      UtilLog::LogError(" get trigger failed, recID:{}", each);
      return recID;
    }
    chain.push_back(each);
    each = trigger->rawData.nextID;
    if (trigger->allowAutoTrigger) continue;
    if (!trigger->isRecFinished()) return recID;
    for (int passed : chain) Pass(passed);
    for (int passed = recID; passed < trigger->recID; ++passed) Pass(passed);
    return each;
  }
  return recID;
}

void GuideLessonProgressRecorder::CheckAndUpdateRecState(int64_t questJobID) {
  const auto trigger = task2triggerMap.find(questJobID);
  if (trigger == task2triggerMap.end()) return;
  UtilLog::Log("== 强制引导 进度更新，任务编号:{}", questJobID);
  trigger->second->UpdateRecByQuestID(questJobID);
  UpdateMainRecID();
}

void GuideLessonProgressRecorder::UpdateMainRecIDWhenAutoTriggerFinish() {
  const Trigger trigger = GetLessonTriggerByRecID(mainRecID_);
  if (!trigger || !trigger->allowAutoTrigger) return;
  mainRecID_ = trigger->rawData.nextID;
  Pass(trigger->recID);
}

bool GuideLessonProgressRecorder::IsAllowEnterIntoGuideScene() const {
  return mainRecID_ < LessonTrigger::MainUIBegin_MainRecID && !isSkipAllGuide && recMap.contains(mainRecID_);
}

void GuideLessonProgressRecorder::PrintProgress() const {
  UtilLog::Log("<<<<<<<<< guide rec rebuild finish>>>>>>>>>");
  UtilLog::Log("mainRecID={}", mainRecID_);
  const Trigger trigger = GetLessonTriggerByRecID(mainRecID_);
  if (!trigger) {
    if (IsForceGuideFinish()) UtilLog::Log("强制引导 完成，已经Max");
    return;
  }
  for (int i = 0; i < trigger->maxRecState(); ++i) {
    const auto* job = CurrentUser().GetQuest().GetJobByID(trigger->questList[i]);
    if (job) UtilLog::Log("quest-{} status:{}", i + 1, job->Status() >= 1 ? "已完成" : "未完成");
  }
}

// Which lesson

GuideLessonProgressRecorder::Trigger GuideLessonProgressRecorder::GetLessonTriggerByRecID(int recID) const {
  const auto trigger = recMap.find(recID);
  return trigger == recMap.end() ? nullptr : trigger->second;
}

GuideLessonProgressRecorder::Trigger GuideLessonProgressRecorder::GetConditionPassedTriggerByUIEvt(
    const Event::GuideUIEvent& evt) const {
  const auto triggers = uiEvtMap.find(evt.GetUIEventID());
  if (triggers == uiEvtMap.end()) return nullptr;
  for (const Trigger& trigger : triggers->second) {
    if (trigger->isRecFinished() || trigger->isFinishedAccordingLocalPref()) continue;
    if (std::ranges::count(kBeforeTheFirstWin, evt.evtType) > 0 && !IsLevelOpen(evt.evtParam)) return nullptr;
    if (evt.evtType == UIEvtType::LevelUP && CurrentPlayer().GetCurrentLevel() != trigger->rawData.roleLvConstrain)
      continue;
    UtilLog::Log(" GetConditionPassedTriggerByUIEvt find recID:{} recState:{}", trigger->recID, trigger->recState());
    return trigger;
  }
  return nullptr;
}

}  // namespace Tolvane::Mirel::Guide
