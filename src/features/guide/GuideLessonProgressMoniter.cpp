#include "features/guide/GuideLessonProgressMoniter.h"

#include "config/TypeCsvLessonTrigger.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/TextInput.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/GuideScenePanel.h"
#include "features/lobby/MngrAntMethodData.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "model/player/ProtocolConstant.h"
#include "ui/framework/MngrAntMethod.h"

namespace Tolvane::Mirel::Guide {

using DataModel::LessonTrigger;
using Event::UIEvtType;
using Framework::Event::EventEngine;

namespace {

struct Switches {
  Ref<GuideLessonProgressMoniter> instance;
};
Switches& State() { return engine::Services::Get<Switches>(); }

// The moment that starts a lesson may come again before the lesson has ended.
bool IsUnderWay(const std::shared_ptr<LessonTrigger>& trigger) {
  const auto& lesson = GuideLessonExecutor::GetInstance().CurrentLessonTree;
  if (lesson && lesson->GetRecID() == trigger->recID) return true;
  return std::ranges::any_of(MngrAntMethod::instance()->GetCurrPlayList(), [&](const MngrAntMethod::Item& item) {
    const auto* queued = dynamic_cast<const MngrAntMethodData::IMngrAntMethod_ShowGuide*>(item.get());
    return queued && queued->trigger == trigger && !queued->hasStarted;
  });
}

// Rewards and level-ups come first. They wait for taps, so nothing may block the screen meanwhile.
void Queue(const std::shared_ptr<LessonTrigger>& trigger) {
  MngrAntMethod::instance()->AddAnt(std::make_shared<MngrAntMethodData::IMngrAntMethod_ShowGuide>(trigger));
}

void QueueForLevelUp(const std::shared_ptr<LessonTrigger>& trigger) {
  const std::string& notice = trigger->rawData.comment;
  if (!notice.empty() && !notice.starts_with('~')) {
    const UnlockNotificationPanelData data{notice, UnlockNotificationPanelData::EffectColor::Purple};
    MngrAntMethod::instance()->AddAnt(
        std::make_shared<MngrAntMethodData::IMngrAntMethod_ShowUnlockNotificationPanel>(data));
  }
  if (!trigger->rawData.fileSuffixName.empty()) Queue(trigger);
}

void StartNow(const LessonTrigger& trigger) {
  GuideLessonExecutor::GetInstance().StartForceGuideLesson(trigger.recID);
  if (trigger.allowAutoTrigger && trigger.recID < LessonTrigger::MaxMainRecID)
    GuideLessonProgressRecorder::GetInstance().UpdateMainRecIDWhenAutoTriggerFinish();
}

// Returns null unless the running lesson waits for this.
GuideLessonTree* TreeThatWaitsFor(DataModel::ActionEvent action) {
  GuideLessonTree* tree = GuideLessonExecutor::GetInstance().CurrentLessonTree.get();
  return tree && tree->GetIsWait4SpecifiedAction(action) ? tree : nullptr;
}

}  // namespace

Ref<GuideLessonProgressMoniter> GuideLessonProgressMoniter::GetInstance() { return State().instance; }
bool& GuideLessonProgressMoniter::isSkipAllGuide() { return GuideLessonProgressRecorder::GetInstance().isSkipAllGuide; }

void GuideLessonProgressMoniter::Awake() {
  if (State().instance) return;
  State().instance = this;
  Init();
}

void GuideLessonProgressMoniter::Init() {
  using enum DataModel::ActionEvent;
  EventEngine::NewListener_UIGuide<Event::GuideUIEvent>({this, &GuideLessonProgressMoniter::OnGuideUIEvent});
  Forward<Event::BtnClickUIEvent, onclick>();
  Forward<Event::BtnDragFinishUIEvent, ondragfinish>();
  Forward<Event::BtnPrseedUIEvent, onpressed>();
  Forward<Event::CombatUnitCallEvent, onunitcall>();
  Forward<Event::CombatWinEvent, onwin>();
  Forward<Event::CombatFinishEvent, onfinish>();
  Forward<Event::CombatBeginEvent, onbegin>();
  Forward<Event::GuideDrawFinishEvent, onguidedrawfinish>();
  Forward<Event::CombatFieldEvent, oncombatfield>();
  UtilLog::Log(" Guide init UI ");
}

template <class E, DataModel::ActionEvent action>
void GuideLessonProgressMoniter::Forward() {
  EventEngine::NewListener_UIGuide<E>({this, [](const E& evt) {
                                         GuideLessonTree* tree = TreeThatWaitsFor(action);
                                         if (!tree) return;
                                         if constexpr (std::is_base_of_v<Event::BtnUIEvent, E>)
                                           tree->OnBtnUIEvt(evt);
                                         else
                                           tree->OnResponsiveEvt(evt);
                                       }});
}

void GuideLessonProgressMoniter::OnGuideUIEvent(const Event::GuideUIEvent& evt) {
  const auto trigger = GuideLessonProgressRecorder::GetInstance().GetConditionPassedTriggerByUIEvt(evt);
  if (isSkipAllGuide()) {
    // What the player has skipped does not come at the next start instead.
    if (trigger && Data::NetIO::ProtocolConstant::Instance().IsCreateRoleSkipGuid) trigger->TrySave2LocalPrefAsFinish();
    return UtilLog::Log("skip uiEvt:" + evt.GetUIEventID());
  }
  if (!trigger || IsUnderWay(trigger)) return;
  if (trigger->recState() != 0) {
    if (trigger->recID > LessonTrigger::MaxMainRecID) return UtilLog::LogError("非强制引导  触发续播逻辑，配置错误");
    return GuideLessonExecutor::GetInstance().ContinueForceGuideLesson(*trigger);
  }
  if (trigger->recID == LessonTrigger::RenameMainRecID) return View::Panel::GuideScenePanel::ShowNewNamePanel();
  switch (trigger->uiEvtType) {
    case UIEvtType::EnterInitialGuideScene:
    case UIEvtType::EnterMainScene:
    case UIEvtType::CoreCombatWinReturn:
      return Queue(trigger);
    case UIEvtType::LevelUP:
      return QueueForLevelUp(trigger);
    default:
      return StartNow(*trigger);
  }
}

// The developers' input

void GuideLessonProgressMoniter::OnSubmit() {
  UtilLog::Log("click submit");
  const std::string suffix = engine::Text::Trim(subfixInput->Value());
  if (suffix.empty()) return;
  GuideLessonExecutor::GetInstance().TestLoadAndStartLesson(suffix);
  OnCancel();
}

void GuideLessonProgressMoniter::OnCancel() { subfixInput->Owner()->SetActive(false); }

void startTree::OnClick() {
  Owner()->SetActive(false);
  const auto moniter = GuideLessonProgressMoniter::GetInstance();
  if (moniter && moniter->subfixInput) moniter->subfixInput->Owner()->SetActive(true);
}

void GuideLessonProgressMoniter::Describe(engine::TypeInfo<GuideLessonProgressMoniter>& type) {
  OPTIONALS(subfixInput);
  METHODS(OnSubmit, OnCancel);
}

}  // namespace Tolvane::Mirel::Guide
