#include "features/guide/lesson/GuideRound.h"

#include "battle/levels/PlayModeMngr.h"
#include "core/EnumName.h"
#include "core/GuideEvents.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UiCamera.h"
#include "features/guide/GuideLessonTree.h"
#include "features/guide/Stage.h"
#include "features/guide/stage/ScreenMask.h"
#include "net/ProtocolManager.h"
#include "ui/framework/PreLoadingComp.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/layout/UIFocusHelper.h"

namespace Tolvane::Mirel::Guide {
namespace {

using Content::Stage;
using Data::NetIO::ProtocolManager;
using Event::ResponsiveEvtType;
using enum RoundExecState;

constexpr int kOpaqueScreenMask = -2;  // as triggerTypeKey
constexpr int kFirstFieldCode = 1000, kLastFieldCode = 9999;
constexpr int kMostFailures = 30;
constexpr int kPatienceAfterBattle = 60;  // steps

struct Trigger {
  Ref<SceneObject> object;
  Vec3 pos, scale;         // when it was looked at first
  int steps = 0;           // since then
  Ref<SceneObject> cover;  // the window that lies over it now
};
Trigger& Current() { return engine::Services::Get<Trigger>(); }

bool IsShown(const Ref<SceneObject>& object) { return object && object->ActiveInHierarchy(); }

// The registry also knows the buttons of hidden screens. Returns whether there is one to be seen.
bool LookUp(const std::string& triggerID) {
  const Ref<SceneObject> object = ButtonExRegCenter::GetInstance().GetBtnObj(triggerID, true);
  Current() = {.object = IsShown(object) ? object : nullptr, .cover = Current().cover};
  return static_cast<bool>(Current().object);
}

bool IsRequestPending() { return ProtocolManager::GetInstance().IsAngNormalMsgNotHandled(); }

bool IsPlayerAction(DataModel::ActionEvent event) {
  using enum DataModel::ActionEvent;
  return event == onclick || event == ondragfinish || event == onpressed;
}

// Only the hero's orders are given by drags that are reported.
bool CanBeDragged(UIBtnType type) {
  return type == UIBtnType::battleui_skillslots && Playmode::PlayModeMngr::IsPlayModeInCoreCombat();
}

Playmode::PlayModeState StateOfBattle() {
  const Playmode::IPlayMode* mode = Playmode::PlayModeMngr::CurrentMode();
  return mode ? mode->GetState() : Playmode::PlayModeState::Empty;
}

// It begins once, and brings nothing while it stands still for the lesson.
bool CanBattleBring(DataModel::ActionEvent event) {
  using enum Playmode::PlayModeState;
  const auto last = event == DataModel::ActionEvent::onbegin ? PreCombat : CoreCombat;
  return StateOfBattle() >= TryStart && StateOfBattle() <= last && !PausePool::SkillPaused();
}

// The player takes his time to pick a star. A draw that is refused leaves the stars.
bool CanDrawBring(DataModel::ActionEvent event) {
  using namespace View::UIFrame;
  return event == DataModel::ActionEvent::onguidedrawfinish &&
         UISceneManager::getInstance().CheckSceneIsShow(UISceneID::LOTTERY_UNIVERSE_SCENE);
}

bool IsIn(Ref<SceneObject> object, const Ref<SceneObject>& whole) {
  while (object && object != whole) object = object->Parent();
  return static_cast<bool>(object);
}

Ref<engine::Panel> PanelOf(const Ref<SceneObject>& object) { return object->GetInParents<engine::Panel>(); }

// Its overlay has a panel of its own, and closes by itself or by a tap.
bool IsOnStage(const Ref<SceneObject>& object) { return PanelOf(object) == PanelOf(Stage::GetInstance()->Owner()); }

// The window that a finger touches in place of the trigger: all that holds the one, but not the other. Null if it
// touches the same panel, or the lesson's own.
Ref<SceneObject> CoverOf(const Ref<SceneObject>& trigger, const Ref<SceneObject>& touched) {
  if (!touched || PanelOf(touched) == PanelOf(trigger) || touched->GetInParents<Stage>()) return nullptr;
  Ref<SceneObject> window = touched;
  while (window->Parent() && !IsIn(trigger, window->Parent())) window = window->Parent();
  return window;
}

bool IsInReach(const Ref<SceneObject>& trigger, const Ref<SceneObject>& touched) {
  const Ref<ButtonEx> button = trigger->Get<ButtonEx>();
  return button && button->IsEnabled() && touched && (IsOnStage(trigger) || !IsOnStage(touched));
}

ResponsiveEvtType EventOf(DataModel::ActionEvent action) {
  using enum DataModel::ActionEvent;
  switch (action) {
    case onwin:
      return ResponsiveEvtType::CombatWin;
    case onfinish:
      return ResponsiveEvtType::CombatFinish;
    case onunitcall:
      return ResponsiveEvtType::UnitCall;
    case onbegin:
      return ResponsiveEvtType::CombatBegin;
    case onguidedrawfinish:
      return ResponsiveEvtType::GuideDrawFinish;
    default:
      return ResponsiveEvtType::none;
  }
}

}  // namespace

// The trigger object

Ref<SceneObject> GuideRound::GetCurrTriggerObj() { return Current().object; }
void GuideRound::SetTriggerObjNull() { Current() = {}; }

bool GuideRound::IsOverTriggerObj(const Ref<SceneObject>& control) {
  return Current().cover && IsIn(control, Current().cover);
}

Vec3 GuideRound::GetCurrTriggerObjRelativeLocalPos() {
  if (const auto& object = Current().object) return UIFocusHelper::GetUIRoot_localPosByWorldPos(object->Position());
  UtilLog::LogError(" 调用时机错误，此时不存在");
  return {};
}

bool GuideRound::IsCatchStableTriggerObj(const std::string& triggerID) {
  if (IsShown(Current().object)) return IsTriggerObjStable();
  if (LookUp(triggerID)) IsTriggerObjStable();
  return false;
}

bool GuideRound::IsTriggerObjStable() {
  constexpr int kStepsToStand = 4;
  constexpr float kStandstill = 2;
  Trigger& trigger = Current();
  const Vec3 pos = trigger.object->LocalPosition(), scale = trigger.object->LocalScale();
  if (trigger.steps > 0 && trigger.steps < kStepsToStand) return ++trigger.steps, false;
  const Vec3 way = glm::abs(pos - trigger.pos);
  const bool stands = std::max({way.x, way.y, way.z}) < kStandstill && Vec2(scale) == Vec2(trigger.scale);
  if (trigger.steps == kStepsToStand && stands) return true;
  trigger.steps = trigger.steps == 0 ? 1 : 0;
  trigger.pos = pos;
  trigger.scale = scale;
  return false;
}

// What it is about

std::string GuideRound::triggerID() const {
  const std::string kind = EnumName(triggerType);
  return triggerTypeKey < 0 ? kind : kind + ButtonExRegCenter::TypeKeyJoinChar + std::to_string(triggerTypeKey);
}

std::string GuideRound::Info() const {
  std::string info = b4cmdList.actions.empty() ? "b4:0\n" : "";
  if (a4cmdList.actions.empty()) return info + b4cmdList.Info();
  if (!b4cmdList.actions.empty()) info = "b4: -----------\n" + b4cmdList.Info() + "\n";
  return info + "a4: -----------\n" + a4cmdList.Info();
}

bool GuideRound::IsTriggerAsButtonEx() const {
  return execRuntimeMode_ == RoundExecMode::basedOnUserAction && triggerType != UIBtnType::respevent &&
         IsPlayerAction(evtType);
}

// A run

void GuideRound::OnExecute() {
  TakeLists();
  Tree().ResetAction();
  const Ref<Stage> stage = Stage::GetInstance();
  stage->RoundReset();
  triggerID_ = triggerID();
  isA4CmdRunning_ = false;
  failures_ = idleSteps_ = 0;

  if (execRuntimeMode_ != RoundExecMode::skipUserAction) execRuntimeMode_ = execMode;
  if (execRuntimeMode_ >= RoundExecMode::basedOnUserAction) SetTriggerObjNull();
  if (execRuntimeMode_ == RoundExecMode::skipUserAction)
    execState_ = runA4CMD;
  else
    execState_ = execRuntimeMode_ == RoundExecMode::basedOnUserAction ? wait4Trigger : runB4CMD;
  if (triggerType == UIBtnType::screenmask) stage->ShowScreenMask(triggerTypeKey != kOpaqueScreenMask);
}

// Fields that are records of their own are not told whose they are.
void GuideRound::TakeLists() {
  for (GuideTaskList* list : {&b4cmdList, &a4cmdList}) {
    list->owner = owner;
    list->node = node;
    Adopt(*list, owner, node);
  }
}

void GuideRound::OnUpdate() {
  if (execState_ == wait4Trigger) Search4Trigger();
  if (execState_ == runB4CMD && IsDone(b4cmdList)) BeginWaitAction();
  if (execState_ == wait4Action) WaitAction();
  if (execState_ == runA4CMD) RunA4Cmd();
  const bool isPlayersTurn = execState_ == wait4Action && IsPlayerAction(waitActionEvnt_) && IsTriggerObjValid();
  if (State() == engine::Status::Running && !isPlayersTurn) StepAsideFor(Question());
}

// What has been asked or told meanwhile, unless the lesson is itself about the answer.
Ref<SceneObject> GuideRound::Question() const {
  const Ref<engine::Component> window = UIWindowsManager::GetInstance().TopWindow();
  return UIWindowsManager::OpensByItself(window) && !Tree().LeadsInto(*window->Owner()) ? window->Owner() : nullptr;
}

void GuideRound::StepAsideFor(const Ref<SceneObject>& window) {
  Current().cover = window;
  Stage::GetInstance()->SetAside(static_cast<bool>(window));
}

void GuideRound::OnStop() {
  b4cmdList.EndAction({});
  a4cmdList.EndAction({});
}

// One that fails starts again in the next step.
bool GuideRound::IsDone(GuideTaskList& list) {
  const engine::Status status = list.Execute(agent, *board);
  if (State() != engine::Status::Running) return false;  // one of its tasks has ended the lesson
  if (status != engine::Status::Failure) return status != engine::Status::Running;
  if (++failures_ < kMostFailures) return false;
  LogFault("its commands fail again and again");
  EndAction(false);
  return false;
}

void GuideRound::Search4Trigger() {
  if (IsRequestPending()) return;
  if (IsCatchStableTriggerObj(triggerID_)) {
    execState_ = runB4CMD;
    return;
  }
  const Ref<PreLoadingComp> loading = PreLoadingComp::GetInstance();
  WaitForLost(loading && !loading->IsFull(),
              triggerID_ + (IsTriggerObjValid() ? " never stands still" : " is not there"));
}

void GuideRound::BeginWaitAction() {
  Stage::GetInstance()->screenMask->EndScreenProtect();
  execState_ = execRuntimeMode_ == RoundExecMode::onlyCMDList ? runA4CMD : wait4Action;
  if (execState_ == runA4CMD) return;
  const std::string fault = BindAction();
  if (fault.empty()) return;
  LogFault(fault);
  execState_ = runA4CMD;
}

std::string GuideRound::BindAction() {
  using enum ActionEvent;
  if (execRuntimeMode_ == RoundExecMode::basedOnEvent && triggerType != UIBtnType::respevent)
    return "[G]Combat trigger string  invalid:" + triggerID_;
  if (evtType <= undef || evtType > oncombatfield) return "[G]参数无效 evtType=" + EnumName(evtType);
  if (IsPlayerAction(evtType)) {
    if (!IsTriggerObjValid()) return "no button for evtType=" + EnumName(evtType);
    BindTriggerObj();
  } else if (evtType != oncombatfield) {
    Tree().BindRespEventAction(static_cast<int>(EventOf(evtType)), *this);
  } else if (triggerTypeKey >= kFirstFieldCode && triggerTypeKey <= kLastFieldCode) {
    Tree().BindRespEventAction(static_cast<int>(triggerTypeKey), *this);
  } else {
    return " 使用 combatfield时，triggerTypeKey 必须符合特定要求(>1000  <9999)";
  }
  waitActionEvnt_ = evtType;
  return "";
}

void GuideRound::BindTriggerObj() { Tree().BindPlayerAction(Current().object.Id(), *this); }

void GuideRound::WaitAction() {
  Stage::GetInstance()->screenMask->EndScreenProtect();
  if (!IsPlayerAction(waitActionEvnt_))
    return WaitForLost(IsRequestPending() || CanBattleBring(waitActionEvnt_) || CanDrawBring(waitActionEvnt_),
                       "nothing can bring " + EnumName(waitActionEvnt_),
                       Playmode::PlayModeMngr::IsBattleDecided() ? kPatienceAfterBattle : kPatience);
  if (IsShown(Current().object)) return WaitForPlayer();

  // Its screen is filled anew.
  if (!LookUp(triggerID_)) return WaitForLost(IsRequestPending(), triggerID_ + " has gone");
  Tree().ResetAction();
  BindTriggerObj();
  Stage::GetInstance()->FollowTrigger(Current().object);
}

// The lesson steps aside for whatever has come over the awaited button. One of the stage's own is out of touch
// meanwhile, so all else seems to lie over it: only what made the lesson step aside keeps it there, while it exists.
void GuideRound::WaitForPlayer() {
  const Trigger& trigger = Current();
  const Ref<SceneObject> touched = engine::UiCamera::TouchedAt(*trigger.object);
  const bool isOut = Stage::GetInstance()->IsAside() && trigger.object->GetInParents<Stage>();
  const bool isBack = isOut && !IsIn(touched, trigger.cover);
  const Ref<SceneObject> cover = isBack ? nullptr : CoverOf(trigger.object, touched);
  StepAsideFor(cover ? cover : Question());  // which may lie below the stage
  const bool isReported = evtType != ActionEvent::ondragfinish || CanBeDragged(triggerType);
  WaitForLost(isReported && (IsRequestPending() || IsInReach(trigger.object, touched)),
              fmt::format("{} is not possible on {}", EnumName(evtType), triggerID_));
}

// The player can do nothing meanwhile, so the lesson must not wait for ever.
void GuideRound::WaitForLost(bool isUnderWay, std::string_view what, int patience) {
  idleSteps_ = isUnderWay || Current().cover ? 0 : idleSteps_ + 1;
  if (idleSteps_ < patience) return;
  LogFault(what);
  EndAction(false);
}

void GuideRound::EndWaitAction() {
  if (execState_ != wait4Action) return UtilLog::LogError("EndWaitAction 调用时机错误");
  execState_ = runA4CMD;
}

void GuideRound::RunA4Cmd() {
  if (!std::exchange(isA4CmdRunning_, true)) {
    const Ref<Stage> stage = Stage::GetInstance();
    stage->TryCancelAutoFocus();
    if (stage->GetCurrFocusStyle() == Stage::FocusStyle::Default) stage->screenMask->BeginScreenProtect();
  }
  if (IsDone(a4cmdList)) EndAction(true);
}

void GuideRound::SetExecModeAsOnlyRunA4Cmd() {
  execRuntimeMode_ = RoundExecMode::skipUserAction;
  execState_ = runA4CMD;
}

void GuideRound::RoundClear() {
  execRuntimeMode_ = execMode;
  if (execState_ == wait4Action) SetLatch(false);
  execState_ = unassign;
  if (node) node->Reset(false);
}

void GuideRound::LogFault(std::string_view fault) const {
  engine::Log::Error("lesson \"{}\", round {}: {}", owner->Name(), node->id, fault);
}

void GuideRound::Describe(engine::TypeInfo<GuideRound>& type) {
  FIELDS(execMode, evtType, triggerType, triggerTypeKey, b4cmdList, a4cmdList, recPoint, allowTriggerDelay);
}

}  // namespace Tolvane::Mirel::Guide
