#include "features/guide/GuideLessonExecutor.h"

#include "assets/AssetsBundle.h"
#include "assets/AssetsManager.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/StoryModes.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvLessonTrigger.h"
#include "config/TypeCsvStory.h"
#include "core/EnumName.h"
#include "core/GlobalErrorCode.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "engine/scene/Scenes.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/StoryTransition.h"
#include "features/guide/hints/TeachingLayer.h"
#include "features/guide/lesson/GuideLessonTreeController.h"
#include "features/guide/lesson/GuideRound.h"
#include "features/guide/lesson/Holds.h"
#include "features/guide/lesson/LessonNames.h"
#include "features/guide/stage/ScreenMask.h"
#include "features/guide/tasks/GuideTasks.h"
#include "model/GameState.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetworkAlertUI.h"
#include "scripting/LuaManager.h"
#include "ui/framework/MngrAntMethod.h"
#include "ui/framework/UISceneManager.h"
#include "ui/widgets/ColorLayer.h"

namespace Tolvane::Mirel::Guide {
namespace {

using AssetsType = AssetsManager::AssetsType;
using ExtraAction = GuideLessonExecutor::ExtraAction;
using Content::Stage;
using Data::NetIO::ProtocolConstant;
using DataModel::LessonTrigger;
using View::UIFrame::StateOf, View::UIFrame::UISceneID, View::UIFrame::UISceneManager;

constexpr int kFromTheStart = -1;

std::string FileOf(const std::string& suffix) { return "guide/lesson/lesson" + suffix; }

Asset<engine::Graph> FindLesson(const std::string& suffix) {
  return IsAssetName(suffix) ? AssetsManager::LoadResources<engine::Graph>(FileOf(suffix), AssetsType::Guide) : nullptr;
}

// Each start runs a copy of its own.
std::shared_ptr<GuideLessonTree> Load(const std::string& suffix) {
  const std::string file = FileOf(suffix);
  UtilLog::Log("try start lesson:" + file);
  const auto graph = FindLesson(suffix);
  const auto tree = graph ? std::dynamic_pointer_cast<GuideLessonTree>(graph->Clone()) : nullptr;
  if (tree) return tree;
  UtilLog::LogError(file + " 无法找到 is null, 路径错误或 未设置AB");
  NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::STORY_NOT_EXIST);
  return nullptr;
}

// One lesson is about a feature that may be closed.
bool IsHeldByScripts(const std::string& suffix) {
  if (suffix != "00147") return false;
  const auto scripts = Lunvale::LuaManager::GetInstance();
  const auto answer = scripts ? scripts->CallFunction("UIActivitiesModel.IsHaveNurturanceRoad") : std::nullopt;
  return answer && !answer->empty() && answer->front() == Value(false);
}

template <class F>
void Guarded(F step) {
  try {
    step();
  } catch (...) {
    engine::Log::Caught();
  }
}

// The stage may have gone with its scene.
template <class F>
void OnStage(F step) {
  Guarded([&] {
    if (const Ref<Stage> stage = Stage::GetExistedInstance()) step(*stage);
  });
}

// A layer that never reports its end must not lock the client.
engine::Routine WaitWhile(bool (Stage::*isRunning)() const) {
  constexpr int kPatience = 150;  // steps, so five seconds
  const auto isBusy = [&] {
    bool busy = false;
    OnStage([&](const Stage& stage) { busy = (stage.*isRunning)(); });
    return busy;
  };
  for (int steps = 0; isBusy(); ++steps) {
    if (steps == kPatience) {
      engine::Log::Error("a lesson ends although its stage is still busy");
      co_return;
    }
    co_await engine::NextFrame();
  }
}

// The start of a battle is asked for by a level, and perhaps its team.
bool BeginBattle(UISceneID backTo, const GuideLessonExecutor::Args& args) {
  const auto level = args.empty() ? std::nullopt : engine::Text::ToInt64(args[0]);
  if (!level) return false;
  Playmode::GuideStoryMode& mode = Playmode::PlayModeMngr::GetInstance().GetNewGuideStory(*level);
  UISceneManager::getInstance().PushUiSceneStacks(StateOf(backTo));
  if (args.size() > 1) mode.ParseCardsSetting(args[1]);
  mode.OnTryStartBegin();
  return true;
}

bool IsBattle(ExtraAction action) {
  return action == ExtraAction::BeginGuideCombatBackGuide || action == ExtraAction::BeginGuideCombatBackMain;
}

// The next lesson is played behind the same curtain.
bool IsStory(ExtraAction action, const GuideLessonExecutor::Args& args) {
  if (action != ExtraAction::StartTargetLesson || args.empty()) return false;
  const int recID = engine::Text::ToInt(args[0]).value_or(-1);
  const auto trigger = GuideLessonProgressRecorder::GetInstance().GetLessonTriggerByRecID(recID);
  return trigger && !trigger->rawData.storyID.empty();
}

void CloseCurtain() {
  OnStage([](const Stage& stage) {
    if (stage.storyTransition->GetIsRunning()) stage.storyTransition->Close();
  });
}

void SetProtected(bool isProtected) {
  OnStage([&](const Stage& stage) {
    isProtected ? stage.screenMask->BeginScreenProtect() : stage.screenMask->EndScreenProtect();
  });
}

}  // namespace

GuideLessonExecutor& GuideLessonExecutor::GetInstance() {
  if (!executor) {
    const Ref<SceneObject> object = SceneObject::Create("_GuideLessonExecutor");
    object->KeepAcrossScenes();
    executor = object->Add<GuideLessonExecutor>();
  }
  return static_cast<GuideLessonExecutor&>(*executor);
}

// Which lesson

void GuideLessonExecutor::StartForceGuideLesson(int recID) {
  const auto trigger = GuideLessonProgressRecorder::GetInstance().GetLessonTriggerByRecID(recID);
  if (!trigger) {
    UtilLog::LogError("开启 强制引导Lesson失败, recID:{}", recID);
    return Refuse({});
  }
  const TypeCsvLessonTrigger& row = trigger->rawData;
  LoadAndStartLesson(row.fileSuffixName, RunningMode::normalMode, recID, row.storyID, {});
}

void GuideLessonExecutor::ContinueForceGuideLesson(const LessonTrigger& trigger) {
  if (trigger.recState() == 0) UtilLog::LogError("中断的 lesson，其recState不应该为0");
  const TypeCsvLessonTrigger& row = trigger.rawData;
  LoadAndContinueLesson(row.fileSuffixName, RunningMode::normalMode, trigger.recState(), trigger.recID, row.storyID);
}

void GuideLessonExecutor::StartStoryLesson(int64_t storyID, const Finish& finish) {
  const TypeCsvStory* story = GameTables().GetStory(storyID);
  if (!story) {
    UtilLog::LogError("开启 故事Lesson失败, storyID:{}", storyID);
    return Refuse(finish);
  }
  UtilLog::Log("LoadAndStartLesson");
  LoadAndStartLesson(story->file, RunningMode::storyPlayMode, -1, std::to_string(storyID), finish);
}

void GuideLessonExecutor::StartGuideTaskLesson(const std::string& suffix) {
  LoadAndStartLesson(suffix, RunningMode::guideTaskMode, -1, "", {});
}

void GuideLessonExecutor::StartDebugStoryLesson(const std::string& suffix) {
  LoadAndStartLesson(suffix, RunningMode::debugStoryMode, -1, "", {});
}

bool GuideLessonExecutor::TestLoadAndStartLesson(const std::string& suffix) {
  if (engine::Scenes::Active().find("NewGuideTreeTest") != std::string::npos)
    StartDebugStoryLesson(suffix);
  else
    UtilLog::Log("调用此 指令时 必须在 特定场景的界面中 才生效");
  return true;
}

bool GuideLessonExecutor::IsStoryExist(int64_t storyID) const {
  const TypeCsvStory* story = GameTables().GetStory(storyID);
  if (!story || !IsAssetName(story->file)) return false;
  const std::string bundle = AssetsManager::GetRealAssetBundleName(FileOf(story->file)).first;
  return AssetsBundle::GetInstance().Exists(bundle.substr(engine::Files::ShippedPath().size() + 1));
}

// The start

void GuideLessonExecutor::LoadAndStartLesson(const std::string& suffix, RunningMode mode, int recID,
                                             const std::string& storyID, const Finish& finish) {
  UtilLog::Log("TryStartLesson");
  Request({suffix, mode, recID, storyID, kFromTheStart, finish});
}

void GuideLessonExecutor::LoadAndContinueLesson(const std::string& suffix, RunningMode mode, int state, int recID,
                                                const std::string& storyID) {
  Request({suffix, mode, recID, storyID, state, {}});
}

void GuideLessonExecutor::Request(Start start) {
  if (CurrentLessonTree && !isStartEndLesson_) {
    UtilLog::LogError("[G]准备载入新引导时，发现有此前尚未结束掉的引导。 已经做了强制结束");
    Interrupt(false);
  }
  const auto older = std::exchange(waiting_, std::move(start));
  if (older) Guarded([&] { older->finish(false); });
  if (isCanStartNextLesson_) StartWaiting();
}

void GuideLessonExecutor::StartWaiting() {
  const auto start = std::exchange(waiting_, std::nullopt);
  if (start && !Begin(*start)) Refuse(start->finish);
}

bool GuideLessonExecutor::Begin(const Start& start) {
  const auto tree = Load(start.suffix);
  const Ref<Stage> stage = Stage::GetInstance();
  if (!tree || IsHeldByScripts(start.suffix) || !stage || !stage->lessonTreeCtrl) return false;

  CurrentLessonTree = tree;
  isLessonRunning = true;
  finish_ = start.finish;
  isInterrupted_ = false;
  UtilLog::Log("StartLesson");
  GuideLessonTreeController& player = *stage->lessonTreeCtrl;
  player.SetBehaviour(tree);
  const Finish ended{this, &GuideLessonExecutor::OnTreeStopped};
  bool hasStarted = false;
  Guarded([&] {
    hasStarted = start.state != kFromTheStart
                     ? player.ContinueLesson(start.recID, start.storyID, start.mode, start.state, ended)
                     : player.StartLesson(start.recID, start.storyID, start.mode, 0, ended);
  });
  if (!hasStarted) OnTreeStopped(false);  // its curtain may be open by now
  return true;
}

// The lesson before it may have left the curtain open.
void GuideLessonExecutor::Refuse(const Finish& finish) {
  if (!CurrentLessonTree) {
    SetProtected(false);
    CloseCurtain();
  }
  Guarded([&] { finish(false); });
}

// The end

void GuideLessonExecutor::EndAndClear(ExtraAction action, const Args& args) {
  if (!isCanStartNextLesson_) return UtilLog::Log("[G]===lesson EndAndClear is under way ===");
  UtilLog::Log("[G]===lesson EndAndClear 准备执行 ===");
  isCanStartNextLesson_ = false;
  isStartEndLesson_ = true;
  if (CurrentLessonTree) CurrentLessonTree->Stop(true);  // its tasks would go on while the stage is cleared
  StartRoutine(End(action, args));
}

void GuideLessonExecutor::TryEndLessonOnInterrupted() {
  if (isLessonRunning && CurrentLessonTree) Interrupt(false);
}

void GuideLessonExecutor::StopLessonTree() {
  if (CurrentLessonTree) Interrupt(true);
}

// Whoever waits for the lesson hears at once: what comes next may be a restart of the game.
void GuideLessonExecutor::Interrupt(bool success) {
  isStartEndLesson_ = true;
  if (CurrentLessonTree->IsRunning()) isInterrupted_ = !success;  // one that has ended only waits for its curtain
  CurrentLessonTree->Stop(success);
  EndAndClear(ExtraAction::Empty, {});
  Tell(success);
}

void GuideLessonExecutor::OnTreeStopped(bool success) {
  hasSucceeded_ = success;
  if (!Stage::GetExistedInstance()) isInterrupted_ = true;  // the program ends
  if (!isStartEndLesson_ && CurrentLessonTree) EndAndClear(ExtraAction::Empty, {});
}

void GuideLessonExecutor::Tell(bool success) {
  const Finish finish = std::exchange(finish_, {});
  Guarded([&] { finish(success); });
}

engine::Routine GuideLessonExecutor::End(ExtraAction action, Args args) {
  const bool wasInGame = ProtocolConstant::Instance().IsInGame;
  OnStage([](Stage& stage) { stage.ForceClear(); });
  SetProtected(true);
  co_await WaitWhile(&Stage::IsAnythingOnStageStillRunning);

  const auto tree = CurrentLessonTree;
  if (tree && tree->IsRunningStoryMode()) action = ExtraAction::Empty;
  const bool isInFrontOfBattle = IsBattle(action);  // whose loading screen comes before the curtain goes
  if (tree && tree->HasStoryConversation() && !isInFrontOfBattle && !IsStory(action, args)) {
    CloseCurtain();
    co_await WaitWhile(&Stage::IsTransitionStillRunning);
  }
  Close();
  if (isInFrontOfBattle) CloseCurtain();

  const Ref<MngrAntMethod> presentations = MngrAntMethod::instance();
  presentations->SetRun(false);
  SetProtected(false);
  if (const Ref<ColorLayer> layer = ColorLayer::GetInstance()) Guarded([&] { layer->Hide(); });
  UtilLog::Log("[G]===EndAndClear wait begin ===");
  co_await engine::NextFrame();  // the task that ended the lesson may still be under way
  UtilLog::Log("[G]===EndAndClear wait end  ===");

  CleanUp(tree);
  presentations->SetRun(true);
  Tell(hasSucceeded_);
  if (wasInGame && !ProtocolConstant::Instance().IsInGame) {  // the game has begun anew meanwhile
    const auto dropped = std::exchange(waiting_, std::nullopt);
    if (dropped) Guarded([&] { dropped->finish(false); });
  } else {
    Guarded([&] { DoExtraAction(action, args); });
    if (isCanStartNextLesson_) StartWaiting();
  }
  if (!CurrentLessonTree) Holds::GiveBack();
  UtilLog::Log("End lesson real end");
}

void GuideLessonExecutor::Close() {
  isLessonRunning = false;
  isStartEndLesson_ = false;
  const auto tree = std::exchange(CurrentLessonTree, nullptr);
  if (!tree) return;
  UtilLog::Log("[G]===lesson EndAndClear 执行完毕 ===");
  tree->CloseLesson();
  const auto trigger = GuideLessonProgressRecorder::GetInstance().GetLessonTriggerByRecID(tree->GetRecID());
  if (trigger && !isInterrupted_) trigger->TrySave2LocalPrefAsFinish();  // one that was broken off comes again
  Guarded([&] { tree->TryRecoverPreviousBGM(); });
}

void GuideLessonExecutor::CleanUp(const std::shared_ptr<GuideLessonTree>& tree) {
  if (tree) tree->ClearRounds();
  if (!hasSucceeded_) {  // nor does what it has begun end by itself
    OnStage([](Stage& stage) { stage.teachingLayer->Hide(); });
    Guarded(&LiftHandicaps);
    Guarded(&Holds::GiveBack);  // the next one must find the battle as it was
  }
  UtilLog::Log("[G]===lesson EndAndClear 善后阶段 ===");
  AssetsManager::UnloadType(AssetsType::Guide);
  isCanStartNextLesson_ = true;
  UtilLog::Log("[G]===lesson EndAndClear isCanStartNextLesson true  ===");
}

// What follows

void GuideLessonExecutor::DoExtraAction(ExtraAction action, const Args& args) {
  const std::string first = args.empty() ? "" : args[0];
  switch (action) {
    case ExtraAction::Empty:
      return;
    case ExtraAction::FireGuideEvent:
      if (const auto type = Event::UIEvtTypeOf(first))
        return Framework::Event::EventEngine::FireEvent_UIGuide(Event::GuideUIEvent(*type, ""));
      break;
    case ExtraAction::BeginGuideCombatBackGuide:
      if (BeginBattle(UISceneID::GUIDE_SCENE, args)) return;
      break;
    case ExtraAction::BeginGuideCombatBackMain:
      if (BeginBattle(UISceneID::MAIN_SCENE_NEW, args)) return;
      break;
    case ExtraAction::StartTargetLesson:
      if (const auto recID = engine::Text::ToInt(first)) return StartForceGuideLesson(*recID);
      break;
    case ExtraAction::Back2MainScene:
      return UISceneManager::getInstance().GoBackMainScene();
  }
  engine::Log::Error("a lesson cannot be followed by {} \"{}\"", EnumName(action), first);
}

void GuideLessonExecutor::TryExtraSwitch(const Args& args) {
  if (CurrentLessonTree && CurrentLessonTree->IsRunningStoryMode()) return;
  const auto level = args.empty() ? std::nullopt : engine::Text::ToInt64(args[0]);
  if (!level) return engine::Log::Error("a lesson leads to a level without an id");
  std::array<int64_t, 4> cards{}, roles{};
  const std::vector<std::string> pieces = engine::Text::Split(args.size() > 1 ? args[1] : "", "|");
  for (size_t i = 0; i < std::min(cards.size(), pieces.size()); ++i)
    cards[i] = engine::Text::ToInt64(pieces[i]).value_or(0);
  Playmode::PlayModeMngr::GetInstance().GetNewGuideStory(*level).SelectCards(cards, roles);
  UISceneManager& screens = UISceneManager::getInstance();
  screens.Goto(StateOf(UISceneID::MAIN_SCENE_NEW), StateOf(UISceneID::SELECT_HERO_SCENE));
  screens.PushUiSceneStacks(StateOf(UISceneID::MAIN_SCENE_NEW));
}

// What the rest of the game asks

bool GuideLessonExecutor::CompletesText() const {
  const Ref<Stage> stage = Stage::GetExistedInstance();
  if (!stage) return false;
  const bool moves = stage->IsAnythingOnStageStillRunningAnim();
  if (moves)
    stage->LetInstantFinish();
  else if (!stage->IsAnywordOnStageStillUnfinished())
    return false;
  else
    stage->LetNextWordContinue();
  return true;
}

bool GuideLessonExecutor::IsOverTriggerObj(const Ref<SceneObject>& control) const {
  return GuideRound::IsOverTriggerObj(control);
}

bool GuideLessonExecutor::IsValidButtonExObj(Ref<ButtonEx> button) const {
  return CurrentLessonTree && CurrentLessonTree->IsValidButtonExObj(button);
}

bool GuideLessonExecutor::IsTriggerReady() const { return CurrentLessonTree && GuideRound::IsTriggerObjValid(); }

bool GuideLessonExecutor::IsCurrTriggerAsButtonEx() const {
  const GuideRound* round = CurrentLessonTree ? CurrentLessonTree->CurrentRound() : nullptr;
  return round && round->IsTriggerAsButtonEx();
}

bool GuideLessonExecutor::IsEnableReadSelectedSvCache() const {
  return !CurrentLessonTree || CurrentLessonTree->IsAllowReadSelectedSvCache();
}

bool GuideLessonExecutor::IsIgnoreEmptySlotWarning() const {
  return CurrentLessonTree && CurrentLessonTree->IsIgnoreEmptySlotWarning();
}

}  // namespace Tolvane::Mirel::Guide
