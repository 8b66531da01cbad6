#include "features/guide/Stage.h"

#include <ranges>

#include "audio/AudioManager.h"
#include "core/UtilLog.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Text.h"
#include "engine/content/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/conversation/IntroLayers.h"
#include "features/guide/conversation/StoryTransition.h"
#include "features/guide/hints/PhoneDialogLayer.h"
#include "features/guide/hints/PicLayer.h"
#include "features/guide/hints/PicTextLayer.h"
#include "features/guide/hints/TeachingLayer.h"
#include "features/guide/lesson/GuideLessonTreeController.h"
#include "features/guide/stage/FocusLayer.h"
#include "features/guide/stage/LogLayer.h"
#include "features/guide/stage/ScreenMask.h"

namespace Tolvane::Mirel::Guide::Content {

using Core::Manager::Audio::AudioManager;

Ref<Stage> Stage::GetInstance() {
  if (!instance_) UtilLog::Log("stage不存在 or 调用时机不正确");
  return instance_;
}

Ref<Stage> Stage::GetExistedInstance() { return instance_; }

void Stage::Awake() {
  if (!instance_) current = instance_ = this;
  Owner()->SetName("myStage" + std::to_string(stageNum));
}

void Stage::Init() {
  engine::Log::Info("stage starttime init");
  screenMask->Init();
  ForceClear();
  teachingLayer->Hide();
}

// Clearing

void Stage::ForceClear() {
  SetAside(false);
  ClearTemp();
  screenMask->Hide();
  focusLayer->Reset();
  if (conversationMngr->GetIsRunning()) conversationMngr->End();
  if (dialogLayer->GetIsRunning()) dialogLayer->End();
  if (bgIntroManager->GetIsRunning()) bgIntroManager->End();
  asideIntroLayer->End();
  logLayer->Clear();
}

void Stage::RoundReset() {
  SetAside(false);
  screenMask->Reset();
  focusLayer->Reset();
  TryCancelAutoFocus();
}

void Stage::SetAside(bool isAside) { Owner()->Get<engine::Panel>()->SetAlpha(isAside ? 0 : 1); }
bool Stage::IsAside() const { return Owner()->Get<engine::Panel>()->Alpha() == 0; }

void Stage::ClearTemp() {
  for (const Ref<SceneObject>& object : std::views::reverse(tempLayerTrans->Children())) engine::Destroy(object);
}

// Focus and masks

void Stage::FocusTrigger(Ref<SceneObject> trigger, const std::string& tipWord, FocusStyle style, int focusOffsetX,
                         int focusOffsetY) {
  currFocusStyle_ = style;
  focusOffsetX_ = focusOffsetX;
  focusOffsetY_ = focusOffsetY;
  focusLayer->isHiding = false;
  BeginAutoFocus(trigger);
  if (!tipWord.empty()) focusLayer->ShowTip(tipWord, focusOffsetX, focusOffsetY);
}

void Stage::BeginAutoFocus(Ref<SceneObject> trigger) {
  TryCancelAutoFocus();
  FocusLayer& layer = *focusLayer;
  if (trigger && trigger->Get<engine::Widget>()) {
    autoFocusCoroutine_ =
        StartRoutine(layer.AutoFocusOnUIWidget(trigger, currFocusStyle_, focusOffsetX_, focusOffsetY_));
  } else if (trigger && trigger->Get<engine::BoxCollider>()) {
    autoFocusCoroutine_ =
        StartRoutine(layer.AutoFocusOnCollider(trigger, currFocusStyle_, focusOffsetX_, focusOffsetY_));
  } else {
    UtilLog::LogError("{} 没有collider && widget对象，导致无法focus", trigger ? trigger->Name() : "null");
  }
}

void Stage::FollowTrigger(Ref<SceneObject> successor) {
  if (autoFocusCoroutine_) BeginAutoFocus(successor);
}

void Stage::TryCancelAutoFocus() {
  autoFocusCoroutine_.Stop();
  autoFocusCoroutine_ = {};
}

void Stage::LocateItemInScrollView(Ref<engine::ScrollView> scrollView, Vec3 triggerOrigPos,
                                   Ref<SceneObject> gridContainer) {
  if (!scrollView->CanMoveVertically() || scrollView->contentPivot != engine::Side::TopLeft) return;
  const Ref<engine::Panel> panel = scrollView->Owner()->Get<engine::Panel>();
  const Ref<SceneObject> first = gridContainer->Child(0);
  if (!panel || !first) return;
  const engine::Vec4 seen = panel->FinalRegion();
  const float itemY = gridContainer->LocalPosition().y + triggerOrigPos.y;
  if (std::abs(itemY - seen.y) <= seen.w / 2) return;

  // However far the player has scrolled: what the panel's clip has moved is the way from the content's top.
  const float way = first->LocalPosition().y - triggerOrigPos.y + panel->ClipOffset().y;
  scrollView->MoveRelative({0, way, 0});
  scrollView->RestrictWithinBounds(true);
}

void Stage::ShowScreenMask(bool useTransparentColor) { screenMask->Show(!useTransparentColor); }
void Stage::ShowExtraScreenMask() { screenMask->BeginScreenProtect(); }
void Stage::TryHideExtraScreenMask() { screenMask->EndScreenProtect(); }

// Sound

void Stage::PlaySpeech(int64_t speechId) {
  const auto clip = engine::Resources::Load<engine::AudioClip>("Speech/" + std::to_string(speechId));
  TryStopSpeech();
  if (!clip) return;
  SpeechPlayback->SetClip(clip);
  SpeechPlayback->Play();
}

void Stage::TryStopSpeech() {
  if (SpeechPlayback->IsPlaying()) SpeechPlayback->Stop();
}

void Stage::PlaySndEff(int64_t effResID) { currSndEff_ = AudioManager::PlaySound(effResID); }

void Stage::onWriterPlaying() {
  if (const auto sound = engine::Text::ToInt64(writerSoundID)) AudioManager::PlaySound(*sound);
}

// What runs

bool Stage::IsAnythingOnStageStillRunning() const {
  return conversationMngr->GetIsRunning() || dialogLayer->GetIsRunning();
}

bool Stage::IsAnythingOnStageStillRunningAnim() const {
  return conversationMngr->GetIsRunningAnim() || dialogLayer->GetIsRunningAnim() || picLayer->IsRunningAnim() ||
         bgIntroManager->GetIsRunningAnim() || asideIntroLayer->GetIsRunningAnim();
}

bool Stage::IsAnywordOnStageStillUnfinished() const { return conversationMngr->HasRemainingWord(); }
void Stage::LetNextWordContinue() { conversationMngr->ShowRemainingWord(); }
bool Stage::IsTransitionStillRunning() const { return storyTransition->GetIsRunning(); }

void Stage::LetInstantFinish() {
  if (conversationMngr->GetIsRunningAnim()) conversationMngr->LetInstantFinish();
  if (dialogLayer->GetIsRunningAnim()) dialogLayer->LetInstantFinish();
  if (bgIntroManager->GetIsRunningAnim()) bgIntroManager->LetInstantFinish();
  if (asideIntroLayer->GetIsRunningAnim()) asideIntroLayer->LetInstantFinish();
  if (currSndEff_) currSndEff_->JustStop();
}

void Stage::Describe(engine::TypeInfo<Stage>& type) {
  FIELDS(screenMask, focusLayer, conversationMngr, dialogLayer, teachingLayer, picLayer, picTextLayer, bgIntroManager,
         asideIntroLayer, storyTransition, logLayer, lessonTreeCtrl, tempLayerTrans, SpeechPlayback, writerSoundID);
}

}  // namespace Tolvane::Mirel::Guide::Content
